import { http } from '@/core/http'

const area = '/kapi/app/tova_maint_pf'

/** The server leaves out what it does not know, or sends null. */
type Text = string | null

/** A task with all of its work order. */
export interface TaskRecord {
  woId: string
  woopId: string
  woTypeId?: Text
  professionalClassId?: Text
  [member: string]: unknown
}

/** A field that the company has added to the forms of a work-order type; `fieldLogo` names the record's member. */
export interface ExtendedField {
  fieldLogo: string
  [member: string]: unknown
}

export const taskDetailService = {
  getTaskDetail: (woopId: string) => http.get<TaskRecord[] | null>(`${area}/getWoOperationDetailList`, { woopId }),
  getMalfunction: (woopId: string) =>
    http.get<Record<string, unknown>[] | null>(`${area}/GetWoFailuresList`, { woopId }),
  getExtendedFields: (query: { woTypeId?: Text; mgmtClassId?: Text }) =>
    http.get<{ fieldRowDTOList?: ExtendedField[] | null } | null>(
      '/kapi/app/tova_setup/getInterfaceTempByWoType',
      query,
    ),
}
