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

/** Each row with the one among `others` that it is. Where one of them has no id yet, its likeness tells. */
const paired = (rows: readonly Row[], others: readonly Row[], { id, like }: ListRule) => {
  const idOf = (row: Row) => id.every((key) => hasId(row[key] as Text)) && JSON.stringify(id.map((key) => row[key]))
  const pairs = new Map<Row, Row>()
  const free = new Set(others)
  const pairBy = (isOne: (row: Row, other: Row) => unknown) => {
    for (const row of rows) {
      const found = pairs.has(row) ? undefined : [...free].find((other) => isOne(row, other))
      if (found && free.delete(found)) pairs.set(row, found)
    }
  }
  pairBy((row, other) => row === other || (idOf(row) && idOf(row) === idOf(other)))
  if (like)
    pairBy((row, other) => !(idOf(row) && idOf(other)) && like.every((member) => isSame(row[member], other[member])))
  return pairs
}

const layRows = (seen: readonly Row[], mine: readonly Row[], now: readonly Row[], rule: ListRule) => {
  const { only } = rule
  const [before, current, known] = [paired(mine, seen, rule), paired(mine, now, rule), paired(now, seen, rule)]
  /** A flag that goes to another row, and what only his picker adds, are no changes of a row. */
  const isTouched = (row: Row, old: Row) =>
    Object.keys(old).some((key) => key !== only && key in row && !isSame(old[key], row[key]))
  const chosen = only && mine.find((row) => row[only] && !before.get(row)?.[only])
  const flagged = (row: Row, isChosen: boolean) => (chosen ? { ...row, [only!]: isChosen } : row)

  const own = mine.flatMap((row) => {
    const [old, there] = [before.get(row), current.get(row)]
    // Somebody else has removed it. It stands again only where this user has just changed it.
    if (!there && old && !isTouched(row, old)) return []
    return [flagged(there ? layMembers(old ?? {}, row, there, {}) : row, row === chosen)]
  })
  const taken = new Set(current.values())
  const theirs = now.filter((row) => !taken.has(row) && !known.has(row))
  return [...own, ...theirs.map((row) => flagged(row, false))]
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
