import { hasId } from './ids'
import type { Text } from './texts'

type Row = Record<string, unknown>

/** How the rows of a list are told apart. */
interface ListRule {
  /** The members that make up the id. */
  id: readonly string[]
  /** By these a row that has no id yet is known again once it is stored. Without them it is like no other. */
  like?: readonly string[]
  /** A flag that only one row may have. */
  only?: string
}

export type ListRules<Whole> = { [Key in keyof Whole]?: ListRule }

const isRow = (value: unknown): value is Row => typeof value === 'object' && value !== null && !Array.isArray(value)
const isBlank = (value: unknown) =>
  value === undefined || value === null || value === '' || value === false || (Array.isArray(value) && !value.length)

/** Forms write an empty value, and a number, in more ways than one. */
const isSame = (one: unknown, other: unknown): boolean => {
  if (isBlank(one) || isBlank(other)) return isBlank(one) && isBlank(other)
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((each, at) => isSame(each, other[at]))
  if (isRow(one) && isRow(other)) return Object.keys({ ...one, ...other }).every((key) => isSame(one[key], other[key]))
  return String(one) === String(other)
}

const layRows = (seen: readonly Row[], mine: readonly Row[], now: readonly Row[], { id, like, only }: ListRule) => {
  const idOf = (row: Row) => id.every((key) => hasId(row[key] as Text)) && JSON.stringify(id.map((key) => row[key]))
  const isOne = (row: Row, other: Row) =>
    idOf(row) && idOf(other) ? idOf(row) === idOf(other) : !!like?.every((key) => isSame(row[key], other[key]))
  const find = (rows: readonly Row[], row: Row) => rows.find((other) => other === row || isOne(row, other))

  const laid = mine.flatMap((row) => {
    const [before, current] = [find(seen, row), find(now, row)]
    if (current) return [layMembers(before ?? {}, row, current, {})]
    // Somebody else has removed it. It stands again only where this user has just changed it.
    return before && isSame(before, row) ? [] : [row]
  })
  const rows = [...laid, ...now.filter((row) => !find(seen, row) && !find(mine, row))]
  const chosen = only && mine.find((row) => row[only] && !find(seen, row)?.[only])
  return chosen ? rows.map((row) => ({ ...row, [only]: isOne(row, chosen) || row === chosen })) : rows
}

const layMembers = (seen: Row, mine: Row, now: Row, lists: Record<string, ListRule>): Row => {
  const lay = (key: string) => {
    const [before, own, current] = [seen[key], mine[key], now[key]]
    if (isSame(before, own)) return key in now ? current : own
    const rule = lists[key]
    const rows = (value: unknown) => (value ?? []) as readonly Row[]
    if (rule) return layRows(rows(before), rows(own), rows(current), rule)
    return isRow(before) && isRow(own) && isRow(current) ? layMembers(before, own, current, {}) : own
  }
  return { ...now, ...Object.fromEntries(Object.keys(mine).map((key) => [key, lay(key)])) }
}

/**
 * A record as it stands `now`, with only what a user has changed of it: that in which `mine` differs from what he has
 * `seen`. Lists without a rule count as one value.
 */
export const withOwnChanges = <Whole extends object>(
  seen: Partial<Whole>,
  mine: Whole,
  now: Whole,
  lists: ListRules<Whole> = {},
) => layMembers(seen as Row, mine as Row, now as Row, lists as Record<string, ListRule>) as Whole
