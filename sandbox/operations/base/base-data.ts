/*
 * Answers list requests over the rows of any form, and requests for the fixed choices of one form
 * field. `list` works in a set order: find the form, filter, sort, cut each row down to the wanted
 * fields, then page. Filtering and sorting look at the raw row through `read`, which gives a
 * field's texts in both languages, while the answer goes through `shown`, which gives the user's
 * language only.
 */
import type { FormRow } from '../../data/base/forms'
import { choices, forms } from '../../data/tables'
import { inLanguage } from '../../data/texts'
import type { Language, Words } from '../../data/values'
import { Refusal, Unknown } from '../../envelope'
import { FilterError, parseFilter } from '../../filter'
import { get, paged, post, type Asked, type Call } from '../../operation'
import { sorted } from '../lists'

const listQuery = ['formId', 'needRes', 'select', 'filter', 'orderBy', 'orderby', ...paged] as const

interface ListQuery extends Asked<typeof listQuery> {
  filters: string[]
}

const area = 'tova_base_data'
/**
 * As `page` this switches paging off: the answer is then the bare array of rows, without
 * `nextPage` and `totalSize`.
 */
const everything = -2
const last = -1

type Value = FormRow[string] | undefined

const isWords = (value: Value): value is Words => typeof value === 'object' && 'zh_CN' in value

const texts = (value: Value): string[] => {
  if (isWords(value)) return [value.zh_CN, value.en_US]
  const text = String(value ?? '')
  return [text, inLanguage(text, 'en_US')]
}

/** A field of the row itself, or of each row of the sub-table that its name begins with. */
const read = (row: FormRow, field: string): string[] => {
  // For `lines.name` this collects the texts of `name` from each entry if `row.lines` is an array.
  // Otherwise the whole dotted name is the key in the row.
  const [table = '', ...rest] = field.split('.')
  const entries = row[table]
  return Array.isArray(entries) ? entries.flatMap((entry) => texts(entry[rest.join('.')] as Value)) : texts(row[field])
}

const shown = (value: Value, language: Language) => (isWords(value) ? value[language] : (value ?? ''))

/** Forms whose names travel in every language at once. */
const multilingual = ['bos_adminorg']

const picked = (row: FormRow, fields: string[], language: Language, formId: string) => {
  const result: Record<string, unknown> = { id: row.id }
  for (const field of fields) {
    const [table = '', ...rest] = field.split('.')
    const entries = row[table]
    if (!Array.isArray(entries)) {
      result[field] = multilingual.includes(formId) ? row[field] : shown(row[field], language)
      continue
    }
    const name = rest.join('.')
    // The first field of a sub-table creates one empty object per entry, and later fields fill the
    // same objects by index. `lines.a,lines.b` on two entries thus gives two objects with both
    // keys, not four.
    const lines = (result[table] ??= entries.map(() => ({}))) as Record<string, unknown>[]
    entries.forEach((entry, n) => (lines[n]![name] = shown(entry[name], language)))
  }
  return result
}

const matching = (rows: FormRow[], conditions: string[]) => {
  try {
    const tests = conditions.map(parseFilter)
    return rows.filter((row) => tests.every((test) => test((field) => read(row, field))))
  } catch (error) {
    throw error instanceof FilterError
      ? new Refusal(`过滤条件无法识别：${error.message}`, `This filter cannot be read: ${error.message}`)
      : error
  }
}

const list = ({ data, user, sent }: Call<ListQuery>) => {
  const { formId = '', filter = '', filters = [], page = '0', size = '20' } = sent
  const form = forms.get(formId)
  if (!form) throw new Unknown(`未知表单 ${formId}`, `Unknown form ${formId}`)

  const [column, direction] = (sent.orderBy ?? sent.orderby ?? '').trim().split(/\s+/)
  const found = matching(form(data), [filter, ...filters])
  // Sorting uses the first text, which is the Chinese one for `Words`, whatever the user's
  // language. The empty text stands in for a sub-table without entries.
  const ordered = column ? sorted(found, (row) => read(row, column)[0] ?? '', direction) : found
  const fields = (sent.needRes ?? sent.select ?? 'id,number,name').split(',').map((field) => field.trim())
  const rows = ordered.map((row) => picked(row, fields, user.language, formId))

  if (Number(page) === everything) return rows
  // With 45 rows and size 20, page 0 gives rows 0 to 19 and `nextPage` 1; page 2 has end 60, gives
  // the remaining five and `nextPage` -1.
  const end = (Number(page) + 1) * Number(size)
  return {
    data: rows.slice(end - Number(size), end),
    nextPage: end < rows.length ? Number(page) + 1 : last,
    totalSize: rows.length,
  }
}

interface Field {
  fromMark: string
  entryMark: string
  fieldMark: string
}

const values = ({ sent, user }: Call<Field>) => {
  const { fromMark = '', entryMark = '', fieldMark = '' } = sent
  const field = choices.get(`${fromMark}/${entryMark}/${fieldMark}`)
  if (!field)
    throw new Unknown(
      `未知字段 ${fromMark} ${entryMark} ${fieldMark}`,
      `Unknown field ${fromMark} ${entryMark} ${fieldMark}`,
    )
  return Object.fromEntries(Object.entries(field).map(([key, name]) => [key, name[user.language]]))
}

/** Reference data: rows of any form, and the fixed values of form fields. */
export const operations = [
  get(area, 'getCommonDataList', listQuery, list),
  post<ListQuery>(area, 'getCommonDataList', list),
  get(area, 'getDownListDefault', ['type', 'fromMark', 'entryMark', 'fieldMark'], values),
]
