/** A condition set against a row: which field, how compared, with what. */
type Test = (read: (field: string) => string[]) => boolean

const operators = ['NEQ', 'EQ', 'CS', 'LIKE', 'IN', 'GT', 'LT', 'GE', 'LE'] as const
type Operator = (typeof operators)[number]

const isNumber = (text: string) => /^-?\d{1,15}(\.\d+)?$/.test(text)

/** Numbers by size, everything else as text, without regard to case. */
export const compare = (a: string, b: string) =>
  isNumber(a) && isNumber(b) ? Number(a) - Number(b) : a.toLowerCase().localeCompare(b.toLowerCase(), 'zh')

const same = (a: string, b: string) => a.toLowerCase() === b.toLowerCase()

/** One "%" at either end stands for any text; a "%" elsewhere is a character like others. */
const like = (text: string, pattern: string) => {
  const open = pattern.startsWith('%')
  const openEnd = pattern.length > 1 && pattern.endsWith('%')
  const part = pattern.slice(open ? 1 : 0, openEnd ? -1 : undefined).toLowerCase()
  const whole = text.toLowerCase()
  if (open && openEnd) return whole.includes(part)
  if (open) return whole.endsWith(part)
  return openEnd ? whole.startsWith(part) : whole === part
}

const trimmed = (pattern: string) => pattern.replace(/^%/, '').replace(/%$/, '')

const compares: Record<Exclude<Operator, 'IN'>, (text: string, value: string) => boolean> = {
  EQ: same,
  NEQ: (text, value) => !same(text, value),
  CS: (text, value) => like(text, `%${trimmed(value)}%`),
  LIKE: like,
  GT: (text, value) => compare(text, value) > 0,
  LT: (text, value) => compare(text, value) < 0,
  GE: (text, value) => compare(text, value) >= 0,
  LE: (text, value) => compare(text, value) <= 0,
}

/** Tells where a filter text cannot be read. */
export class FilterError extends Error {}

/**
 * Reads a filter text:
 *
 *     filter    = [ "and" ] group { "and" group }
 *     group     = part { "or" part }          "or" binds tighter: a search keeps the fixed filter before it
 *     part      = "(" filter ")" | condition
 *     condition = field operator value
 *     value     = 'quoted, '' for a quote' | bare text up to the next connector or ")"
 *
 * Words of the grammar may stand in any case. Inside quotes nothing is one.
 */
export const parseFilter = (source: string): Test => {
  let rest = source.trim()

  const take = (pattern: RegExp) => {
    const found = pattern.exec(rest)
    if (found) rest = rest.slice(found[0].length)
    return found
  }
  const need = (pattern: RegExp) => {
    const found = take(pattern)
    if (!found) throw new FilterError(rest || source)
    return found
  }

  const value = () => {
    const quoted = take(/^'((?:[^']|'')*)'\s*/)
    if (quoted) return quoted[1]!.replaceAll("''", "'")
    if (rest.startsWith("'")) need(/^$/)
    return need(/^(.*?)(?=\s+(?:and|or)\s|\s*\)|\s*$)/is)[1]!.trim()
  }

  const list = () => {
    if (!take(/^\(\s*/))
      return value()
        .split(',')
        .map((each) => each.trim())
    const values: string[] = []
    do {
      const quoted = take(/^'((?:[^']|'')*)'\s*/)
      values.push(quoted ? quoted[1]!.replaceAll("''", "'") : need(/^([^,)]*)/)[1]!.trim())
    } while (take(/^,\s*/))
    need(/^\)\s*/)
    return values
  }

  const condition = (): Test => {
    const field = need(/^([\w.]+)\s+/)[1]!
    const operator = need(new RegExp(`^(${operators.join('|')})(?:\\s+|(?=['(])|$)`, 'i'))[1]!.toUpperCase() as Operator
    if (operator === 'IN') {
      const values = list()
      return (read) => read(field).some((text) => values.some((each) => same(text, each)))
    }
    const wanted = value()
    const holds = compares[operator]
    if (operator === 'NEQ') return (read) => read(field).every((text) => holds(text, wanted))
    return (read) => read(field).some((text) => holds(text, wanted))
  }

  const part = (): Test => {
    if (!take(/^\(\s*/)) return condition()
    const inner = filter()
    need(/^\)\s*/)
    return inner
  }

  const chain = (next: () => Test, connector: RegExp) => {
    const tests = [next()]
    while (take(connector)) tests.push(next())
    return tests
  }

  const group = (): Test => {
    const tests = chain(part, /^\s*or\s+/i)
    return (read) => tests.some((test) => test(read))
  }

  const filter = (): Test => {
    const tests = chain(group, /^\s*and\s+/i)
    return (read) => tests.every((test) => test(read))
  }

  if (!rest) return () => true
  take(/^and\s+/i)
  const all = filter()
  need(/^\s*$/)
  return all
}
