/*
 * Words the fixed values of two fields about outsourcing in Chinese and English, under keys of
 * table and field.
 */
import { words } from '../values'

export const choices = {
  'tova_wo_solution//tova_outsource_req': {
    NONE: words('无需委外', 'No outsourcing'),
    SINGLE: words('单一服务商', 'One supplier'),
    MULTI: words('多家服务商', 'Several suppliers'),
  },
  'tova_outsource_req//tova_type': {
    protocol: words('框架协议', 'Agreement'),
    single: words('单次采购', 'Single purchase'),
    Sourcing: words('寻源比价', 'Sourcing'),
  },
}
