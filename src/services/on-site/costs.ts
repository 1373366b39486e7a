/*
 * Reads the costs of a task or a whole work order, the cost types and the attached files, and
 * saves cost lines. The lists of a task and of an order share one address: the first is a GET with
 * both ids, the second a POST with the order's id alone.
 */
import { commonApi } from '@/core/base-data'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { ServerFile } from '@/domain/capture/attachments'
import { costTypeOf, type SubCost, type WoCost } from '@/domain/on-site/costs'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'

export const getWoCostList = ({ woId, woopId }: TaskIds) =>
  http.get<WoCost[] | null>(`${area}/getWoCostList`, { woId, woopId })

/** The cost lines of all tasks of a work order. */
export const getOrderCostList = <Line = WoCost>(woId: string) =>
  http.post<Line[] | null>(`${area}/getWoCostList`, { woId })

export const getWoSubCost = (woId: string) => http.get<SubCost | null>(`${area}/getWoSubCost`, { woId })

export const getCostTypeList = async () => {
  // A further field that costTypeOf is to read has to be named here as well.
  const select =
    'id,name,number,tova_dft_uom.id,tova_dft_uom.name,tova_dft_uom.precision,tova_dft_uom.precisionaccount,' +
    'tova_supplier_require,tova_time_requirment,tova_request_service_req'
  return (await commonApi.getAllCommonData({ formId: 'tova_wo_costtype', select })).map(costTypeOf)
}

export const getCostFiles = (pkId: string) =>
  http.post<ServerFile[] | null>('/kapi/app/tova_base_data/getAttachFieldFileApi', {
    pkId,
    formId: 'tova_workorders',
    tName: 'tk_tova_wo_costs_atts',
  })

export const saveCostRecord = (line: WoCost) => saves.post(`${area}/postWoCostOne`, line)

/**
 * This is a POST like the saving of a new line; only the operation differs.
 */
export const updateCostRecord = (line: WoCost) => saves.post(`${area}/putWoCostOne`, line)
