/*
 * Names the options of some fields in both languages, by the field's path and then by the option's
 * code; both handling fields share one set.
 */
import { words, type Words } from '../values'

const handlings = { NONE: words('留在现场', 'Leave on site'), INV: words('退回仓库', 'Take into stock') }

export const choices: Record<string, Record<string, Words>> = {
  'tova_wo_material_types//tova_rp_asset_handle': handlings,
  'tova_wo_material_types//tova_r_rp_asset_hd': handlings,
  'tova_rework_parts/tova_sns/tova_sn_rules': {
    REP: words('同返修件编码', 'Same as the part number'),
    SNUMBER: words('按编码规则生成', 'By the numbering rule'),
    HANDWORK: words('手工录入', 'Typed by hand'),
  },
}
