import { isRecord } from './request'

/** One request to the app's servers as a test reads it back. */
export interface Logged {
  n: number
  method: string
  path: string
  query: Record<string, string | string[]>
  body: unknown
  headers: Record<string, string>
}

/** How the server shall misbehave for the requests whose address contains `path`. */
export interface Rule {
  path?: string
  times?: number
  delayMs?: number
  status?: number
  drop?: boolean
  /** The request is taken, and its answer breaks off after the headers. */
  lose?: boolean
  answer?: unknown
  /** Members laid over the true answer's record, or over each of its list. */
  merge?: object
}

/** Reads one table of the sandbox's data: the rows that have the members of `where`, after `set` has changed them. */
export interface Entry {
  table: string
  where?: object
  set?: object
  add?: object[]
}

type Row = Record<string, unknown>

/** Inner records are changed member by member; lists are replaced. */
const change = (row: Row, values: object) => {
  for (const [key, value] of Object.entries(values)) {
    const old = row[key]
    row[key] = isRecord(old) && isRecord(value) ? change({ ...old }, value) : value
  }
  return row
}

export const openBooks = (books: Row, { table, where = {}, set, add = [] }: Entry) => {
  const rows = books[table] as Row[]
  rows.push(...(add as Row[]))
  const found = rows.filter((row) => Object.entries(where).every(([key, value]) => row[key] === value))
  if (set && !found.length) throw new Error(`No row of ${table} has ${JSON.stringify(where)}`)
  if (set) found.forEach((row) => change(row, set))
  return found
}

/** What tests see and steer: the log of requests and the rules that bend the answers. */
export const createBench = () => {
  let log: Logged[] = []
  let faults: string[] = []
  let rules: (Rule & { left: number })[] = []

  return {
    note: (request: Omit<Logged, 'n'>) => log.push({ n: log.length + 1, ...request }),
    since: (n: number) => log.slice(n),
    /** What the sandbox itself lacks or did wrong. */
    noteFault: (text: string) => void faults.push(text),
    faults: () => faults,
    setRules: (next: Rule[]) => {
      rules = next.map((rule) => ({ ...rule, left: rule.times ?? Infinity }))
    },
    /** The first rule that still holds for an address; taking it counts. */
    takeRule: (address: string): Rule | undefined => {
      const rule = rules.find(({ path = '', left }) => left > 0 && address.includes(path))
      if (rule) rule.left -= 1
      return rule
    },
    reset: () => {
      log = []
      faults = []
      rules = []
    },
  }
}
