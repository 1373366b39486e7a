import { http } from '@/core/http'
import { saves } from '@/core/saves'

const area = '/kapi/app/tova_maint_pf'

/** A question of an evaluation sheet, with its answer. */
export interface SheetLine {
  woAppraisalLinesId: string
  lineName: string
  valueType: 'STAR' | 'LIST' | 'TEXT'
  requiredFlag?: boolean
  /** It asks about the whole, and stands before the questions about details. */
  mainFlag?: boolean
  starMax?: number | string | null
  actualValue?: string | number | null
  /** The entries of a choice; `isActive` marks the chosen ones on the screen. */
  woAppraisalLists?: { woAppraisalListId: string; name: string; isActive?: boolean }[] | null
}

export interface AppraisalSheet {
  woAppraisalLines?: SheetLine[] | null
  /** The evaluation is closed. */
  finished?: boolean
}

export interface AppraisalRecord {
  objectType: string
  objectId: string
  appraisalLineId: string
  value: string | number | null | undefined
}

/** What an evaluation is about; the id "0" means none. */
export interface AppraisalResult {
  woId: string
  woopId: string
  woSiteId?: string | null
  woopAssetId?: string | null
}

export const getAppraisalResults = (query: { id: string }) =>
  http.get<AppraisalResult | null>(`${area}/getAppraisalResults`, query)

export const getWoAppraisal = (query: { woId: string }) =>
  http.get<AppraisalSheet | null>(`${area}/GetWoAppraisal`, query)

export const getSrAppraisal = <Answer = AppraisalSheet>(query: { srId: string }) =>
  http.get<Answer | null>(`${area}/GetSrAppraisal`, query)

/** The answers by the places of their questions on the sheet. */
export const postAppraisalRecordBatchSave = (answers: Record<string, AppraisalRecord>) =>
  saves.post(`${area}/PostAppraisalRecordBatchSave`, answers)
