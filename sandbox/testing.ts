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
  answer?: unknown
}

/** What tests see and steer: the log of requests and the rules that bend the answers. */
export const createBench = () => {
  let log: Logged[] = []
  let rules: (Rule & { left: number })[] = []

  return {
    note: (request: Omit<Logged, 'n'>) => log.push({ n: log.length + 1, ...request }),
    since: (n: number) => log.slice(n),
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
      rules = []
    },
  }
}
