import type { PagedData } from './envelope'
import { http } from './http'

const area = '/kapi/app/tova_base_data'
export const commonDataUrl = `${area}/getCommonDataList`

/** An entry of a drop-down list. */
export interface DropDownOption {
  name: string
  value: string
  checked: boolean
}

/** A query of the rows of any ERP form; only `formId` is always sent. */
export interface CommonDataListQuery {
  formId: string
  /** The fields to return, joined by ","; `select` is the same under the name that query filters ask for. */
  needRes?: string
  select?: string
  filter?: string
  filters?: string[]
  filterType?: 'AND'
  isQFilter?: boolean
  orderBy?: string
  /** The professional classes are asked for in this spelling. */
  orderby?: string
  /** From 0; -2 asks for all rows at once. */
  page?: number
  size?: number
  keyword?: string
}

export type BaseDataRow = Record<string, unknown> & { id: string }

/** Reference data that forms, filters and pickers need everywhere. */
export const commonApi = {
  /** The fixed values of a form's field; `entryMark` names the sub-table that holds it, '' for the head. */
  async getDownListDefault(fromMark: string, entryMark: string, fieldMark: string): Promise<DropDownOption[]> {
    const query = { type: 'DOWN', fromMark, entryMark, fieldMark }
    const { success, data } = await http.get<Record<string, string> | null>(`${area}/getDownListDefault`, query)
    return success ? Object.entries(data ?? {}).map(([value, name]) => ({ name, value, checked: false })) : []
  },

  /** Answers the rows themselves for page -2, else a page of them. */
  getCommonDataList: <Row = BaseDataRow>(query: CommonDataListQuery) =>
    http.post<Row[] | PagedData<Row>>(commonDataUrl, query),

  /** All rows, read by GET, which some forms ask for. */
  getAllCommonData: async (query: { formId: string; select: string; filter?: string }) =>
    rowsOf((await http.get<BaseDataRow[] | null>(commonDataUrl, { ...query, page: -2 })).data),
}

/** The rows of an answer, whichever of its two forms it has. */
export const rowsOf = <Row>(data: Row[] | PagedData<Row> | null | undefined): Row[] =>
  Array.isArray(data) ? data : (data?.data ?? [])
