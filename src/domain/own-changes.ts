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
export const isSame = (one: unknown, other: unknown): boolean => {
  if (isBlank(one) || isBlank(other)) return isBlank(one) && isBlank(other)
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((each, at) => isSame(each, other[at]))
  if (isRow(one) && isRow(other)) return Object.keys({ ...one, ...other }).every((key) => isSame(one[key], other[key]))
  return String(one) === String(other)
}

/** A flag that goes to another row, and what only his picker adds, are no changes of a row. */
const isTouched = (row: Row, old: Row, { only }: ListRule) =>
  Object.keys(old).some((key) => key !== only && key in row && !isSame(old[key], row[key]))

/**
 * Each row with the one among `others` that it is. Where one of them has no id, all that it says tells, or its likeness.
 * In another state of the same list (`byPlace`) what is left over stands where it stood, unless a row has come or gone.
 */
const paired = (rows: readonly Row[], others: readonly Row[], rule: ListRule, byPlace = false) => {
  const { id, like } = rule
  const idOf = (row: Row) => id.every((key) => hasId(row[key] as Text)) && JSON.stringify(id.map((key) => row[key]))
  const pairs = new Map<Row, Row>()
  const free = new Set(others)
  const pairBy = (isOne: (row: Row, other: Row) => unknown) => {
    for (const row of rows) {
      const found = pairs.has(row) ? undefined : [...free].find((other) => isOne(row, other))
      if (found && free.delete(found)) pairs.set(row, found)
    }
  }
  /** A reference to nothing is stored as "0". */
  const isAlike = (one: unknown, other: unknown) => isSame(one, other) || !(hasId(one as Text) || hasId(other as Text))

  pairBy((row, other) => idOf(row) && idOf(row) === idOf(other))
  pairBy((row, other) => !(idOf(row) && idOf(other)) && !isTouched(row, other, rule))
  if (like)
    pairBy((row, other) => !(idOf(row) && idOf(other)) && like.every((member) => isAlike(row[member], other[member])))
  if (byPlace && rows.length === others.length)
    pairBy((row, other) => !idOf(row) && !idOf(other) && rows.indexOf(row) === others.indexOf(other))
  return pairs
}

const layRows = (seen: readonly Row[], mine: readonly Row[], now: readonly Row[], rule: ListRule) => {
  const { only } = rule
  const [before, known] = [paired(mine, seen, rule, true), paired(now, seen, rule, true)]
  const current = new Map([...known].map(([row, old]) => [old, row]))
  const theirs = now.filter((row) => !known.has(row))
  // An earlier try of the same save may have stored what is new.
  const added = mine.filter((row) => !before.has(row))
  const stored = paired(added, theirs, rule)
  const chosen = only && mine.find((row) => row[only] && !before.get(row)?.[only])

  const own = mine.flatMap((row) => {
    const old = before.get(row)
    const there = old ? current.get(old) : stored.get(row)
    // Somebody else has removed it. It stands again only where this user has just changed or chosen it.
    if (old && !there && row !== chosen && !isTouched(row, old, rule)) return []
    return [{ row: there ? layMembers(old ?? {}, row, there, {}) : row, there, isChosen: row === chosen }]
  })
  const taken = new Set(stored.values())
  const others = theirs.filter((row) => !taken.has(row)).map((row) => ({ row, there: row, isChosen: false }))
  const all = [...own, ...others]
  if (!only || !mine.some((row) => row[only])) return all.map(({ row }) => row)

  // He has left the list with a main row, and so it stays, whatever the others have done to theirs.
  if (!all.length) return mine.filter((row) => row[only])
  const main =
    all.find(({ isChosen }) => isChosen) ??
    all.find(({ row, there }) => there && row[only]) ??
    all.find(({ row }) => row[only]) ??
    all[0]
  return all.map((each) => ({ ...each.row, [only]: each === main }))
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

/** A picker makes its rows anew, and knows less of them than is stored. */
const filledUp = (rows: readonly Row[], stored: readonly Row[], rule: ListRule) => {
  const pairs = paired(rows, stored, rule)
  return rows.map((row) => ({ ...pairs.get(row), ...row }))
}

/**
 * What a user wants stored of a record that stands as `now`. Where it still stands as he has `seen` it, that is `mine`, as
 * his form has it, with what the form lacks. Else it is that in which `mine` differs from `seen`, laid over what others
 * have made of the record. Lists without a rule count as one value.
 */
export const withOwnChanges = <Whole extends object>(
  seen: Partial<Whole>,
  mine: Whole,
  now: Whole,
  lists: ListRules<Whole> = {},
) => {
  const rules = lists as Record<string, ListRule>
  if (!isSame(seen, now)) return layMembers(seen as Row, mine as Row, now as Row, rules) as Whole
  const whole = { ...now, ...mine } as Record<string, readonly Row[] | null | undefined>
  for (const [key, rule] of Object.entries(rules))
    if (whole[key]) whole[key] = filledUp(whole[key], (now as typeof whole)[key] ?? [], rule)
  return whole as Whole
}
