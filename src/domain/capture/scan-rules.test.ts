/*
 * Checks which rule strips a scanned code, and what remains of it.
 */
import { expect, it } from 'vitest'
import { applyScanRules, type ScanRule } from './scan-rules'

/**
 * Prefix and suffix must both fit before anything is cut: "P-12345678#" becomes "12345678", then
 * "1234", but without the "#" it stays whole.
 */
const wrapped: ScanRule = { prefix: 'P-', suffix_flag: true, suffix: '#', fixed_len: true, length: '4' }
const short: ScanRule = { prefix: 'AB' }
const long: ScanRule = { prefix: 'ABC' }
const cut: ScanRule = { fixed_len: true, length: 3 }

// Longer prefixes win whatever the list order; a rule without a prefix, like the cutting one,
// comes last.
it.each<[string, readonly ScanRule[] | undefined, string]>([
  ['P-12345678#', [wrapped], '1234'],
  ['P-1#', [wrapped], '1'],
  ['P-', [wrapped], 'P-'],
  ['P-12345678', [wrapped], 'P-12345678'],
  ['ABC123', [short, long], '123'],
  ['ABC123', [long, short], '123'],
  ['ABX9', [long, short], 'X9'],
  ['12345', [cut, short], '123'],
  ['AB12345', [cut, short], '12345'],
  ['AXA', [{ prefix: 'AX', suffix_flag: true, suffix: 'XA' }], ''],
  ['12#', [{ suffix: '#' }], '12#'],
  ['12345', [{ fixed_len: true }], '12345'],
  ['12345', undefined, '12345'],
  ['', [cut], ''],
])('%s by %j gives %s', (code, rules, expected) => {
  expect(applyScanRules(code, rules)).toBe(expected)
})
