import { commonApi } from '@/core/base-data'
import { containsAny, queryFilter } from '@/core/filter'
import { http } from '@/core/http'
import { pageOf, type PageAnswer } from '../lists/usePagedList'

/** A row as the server or the caller gives it. */
export type PickerRow = Record<string, unknown>

/** Where a picker's rows come from: a page of those that fit the keyword, which is '' for all. */
export type PickerSource = (
  page: number,
  size: number,
  keyword: string,
) => PageAnswer<PickerRow> | Promise<PageAnswer<PickerRow>>

/** The same rows, each changed on its way. */
export const changed =
  (source: PickerSource, change: (row: PickerRow) => PickerRow): PickerSource =>
  async (...query) => {
    const page = pageOf(await source(...query))
    return { ...page, data: page.data.map(change) }
  }

/** Calls an operation that a picker's parent names. */
export const callOperation = (method: string, url: string, params: object) =>
  method.toLowerCase() === 'post' ? http.post<PickerRow[]>(url, params) : http.get<PickerRow[]>(url, params)

const searchSize = 1000

interface FormQuery {
  formId: string
  fields: readonly string[]
  /** The fields that a keyword is looked for in. */
  searchFields: readonly string[]
  /** Holds whatever is searched. */
  filter: string
  isQFilter: boolean
}

/** The rows of an ERP form. */
export const formSource =
  ({ formId, fields, searchFields, filter, isQFilter }: FormQuery): PickerSource =>
  (page, size, keyword) => {
    const names = fields.join(',')
    const search = containsAny(searchFields, keyword)
    return commonApi.getCommonDataList<PickerRow>({
      page,
      size: search ? searchSize : size,
      formId,
      ...(isQFilter
        ? { select: names, filter: queryFilter(filter, searchFields, keyword), isQFilter }
        : { needRes: names, filters: [search, filter].filter(Boolean), filterType: 'AND' }),
    })
  }

/** Rows that are read whole, once, and then paged and searched here. */
export const wholeSource = (
  read: () => readonly PickerRow[] | Promise<readonly PickerRow[]>,
  searchFields: readonly string[] = [],
): PickerSource => {
  let rows: readonly PickerRow[] | undefined
  const fits = (row: PickerRow, keyword: string) =>
    !searchFields.length || searchFields.some((field) => String(row[field] ?? '').includes(keyword))

  return async (page, size, keyword) => {
    rows ??= await read()
    const found = rows.filter((row) => fits(row, keyword))
    const end = (page + 1) * size
    return { data: found.slice(end - size, end), nextPage: end < found.length ? page + 1 : -1 }
  }
}

/** How a picker's rows look, and how they are told apart. */
export interface RowLook {
  showKey: string
  /** The member on a second line. */
  descKey?: string
  /** The member that makes rows of different lists the same; without it each is only itself. */
  rowKey?: string
  /** Colour of the marks; the theme's without it. */
  markColor?: string
  /** Drags across the rows only scroll them and never close the sheet. */
  keepsDrags?: boolean
}
