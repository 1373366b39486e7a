/** What the company prints around its codes, and the user's scanner takes off again. */
export interface ScanRule {
  prefix?: string
  suffix_flag?: boolean
  /** Counts while `suffix_flag` is on. */
  suffix?: string
  fixed_len?: boolean
  /** How many characters stay while `fixed_len` is on. */
  length?: number | string
}

const prefixOf = (rule: ScanRule) => rule.prefix ?? ''
const suffixOf = (rule: ScanRule) => (rule.suffix_flag ? (rule.suffix ?? '') : '')

/** A prefix or suffix that is the whole code is no part of it. */
const fits = (code: string, rule: ScanRule) => {
  const prefix = prefixOf(rule)
  const suffix = suffixOf(rule)
  return (
    (!prefix || (code.length > prefix.length && code.startsWith(prefix))) &&
    (!suffix || (code.length > suffix.length && code.endsWith(suffix)))
  )
}

/** The code without what the first fitting rule takes off; rules with longer prefixes are tried first. */
export const applyScanRules = (code: string, rules: readonly ScanRule[] | null = []): string => {
  const ordered = [...(rules ?? [])].sort((one, other) => prefixOf(other).length - prefixOf(one).length)
  const rule = code && ordered.find((each) => fits(code, each))
  if (!rule) return code
  // Where prefix and suffix overlap nothing is left.
  const inner = code.slice(prefixOf(rule).length, Math.max(prefixOf(rule).length, code.length - suffixOf(rule).length))
  const length = rule.fixed_len ? Number(rule.length) : 0
  return length > 0 ? inner.slice(0, length) : inner
}
