import { rowsOf, type BaseDataRow } from '@/core/base-data'
import { http, saves } from '@/core/http'
import type { ServerFile } from '@/domain/capture/attachments'
import { costTypeOf, type SubCost, type WoCost } from '@/domain/on-site/costs'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'
const baseData = '/kapi/app/tova_base_data'

export const getWoCostList = ({ woId, woopId }: TaskIds) =>
  http.get<WoCost[] | null>(`${area}/getWoCostList`, { woId, woopId })

/** The cost lines of all tasks of a work order. */
export const getOrderCostList = (woId: string) => http.post<WoCost[] | null>(`${area}/getWoCostList`, { woId })

export const getWoSubCost = (woId: string) => http.get<SubCost | null>(`${area}/getWoSubCost`, { woId })

export const getCostTypeList = async () => {
  const { data } = await http.get<BaseDataRow[] | null>(`${baseData}/getCommonDataList`, {
    formId: 'tova_wo_costtype',
    select:
      'id,name,number,tova_dft_uom.id,tova_dft_uom.name,tova_dft_uom.precision,tova_dft_uom.precisionaccount,' +
      'tova_supplier_require,tova_time_requirment,tova_request_service_req',
    page: -2,
  })
  return rowsOf(data).map(costTypeOf)
}

export const getCostFiles = (pkId: string) =>
  http.post<ServerFile[] | null>(`${baseData}/getAttachFieldFileApi`, {
    pkId,
    formId: 'tova_workorders',
    tName: 'tk_tova_wo_costs_atts',
  })

export const saveCostRecord = (line: WoCost) => saves.post(`${area}/postWoCostOne`, line)

export const updateCostRecord = (line: WoCost) => saves.post(`${area}/putWoCostOne`, line)
