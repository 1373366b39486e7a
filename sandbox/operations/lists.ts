import { inLanguage } from '../data/texts'
import { compare } from '../filter'
import { anyTime } from './times'

export interface Paged {
  page: string | number
  size: string | number
}

const defaultSize = 20

/** One page of a list, counted from 0, with the number of all rows. */
export const pageOf = <Row>(rows: Row[], { page, size }: Partial<Paged>) => {
  const count = Number(size) || defaultSize
  const start = (Number(page) || 0) * count
  return { data: rows.slice(start, start + count), totalSize: rows.length }
}

export interface Order {
  orderBy: string
  sorter: 'asc' | 'desc'
}

/** The order that a list asks for: a record, a list of one, or the JSON text of either. */
export const orderOf = (sent: unknown): Partial<Order> => {
  const value = typeof sent === 'string' && sent ? (JSON.parse(sent) as unknown) : sent
  return ((Array.isArray(value) ? value[0] : value) as Partial<Order> | undefined) ?? {}
}

/** Rows without a value come last, whichever way the others go. */
export const sorted = <Row>(rows: Row[], read: (row: Row) => string, direction = 'asc') =>
  rows.toSorted((a, b) => {
    const [left, right] = [read(a), read(b)]
    if (!left || !right) return left === right ? 0 : left ? -1 : 1
    return direction.toLowerCase() === 'desc' ? compare(right, left) : compare(left, right)
  })

/** Whether an id is among those joined by ","; nothing asked for lets all pass. */
export const among = (ids: string | undefined, id: string) => !ids || ids.split(',').includes(id)

/** Whether a text holds the words, in either language and any case; no words let all pass. */
export const holds = (text: string, part = '') =>
  [text, inLanguage(text, 'en_US')].some((each) => each.toLowerCase().includes(part.trim().toLowerCase()))

/** Whether any of a record's texts holds the keyword. */
export const anyHolds = (keyword: string | undefined, ...texts: string[]) => texts.some((text) => holds(text, keyword))

/** Whether a time lies in a range whose ends may be open. */
export const within = (time: string, start = '', end = '') =>
  (!start || time >= anyTime(start)) && (!end || time <= anyTime(end))
