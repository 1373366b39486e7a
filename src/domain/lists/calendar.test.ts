/*
 * Checks the weeks of a month and the steps between months.
 */
import { expect, test } from 'vitest'
import { monthsFrom, weeksOf } from './calendar'

// The count covers the days before the 1st too: August 2025 starts on a Friday, so 5 + 31 = 36
// days need 6 weeks.
test.each([
  ['2026-02', 4, '2026-02-01', '2026-02-28'],
  ['2024-02', 5, '2024-01-28', '2024-03-02'],
  ['2025-08', 6, '2025-07-27', '2025-09-06'],
])('%s has %i weeks, from %s to %s', (month, count, first, last) => {
  const days = weeksOf(month).flat()
  expect([days.length / 7, days[0]!.fulldate, days.at(-1)!.fulldate]).toEqual([count, first, last])
  expect(days.every(({ fulldate, disable }) => disable !== fulldate.startsWith(month))).toBe(true)
})

test('months go on over the end of a year', () => {
  expect([monthsFrom('2024-12', 1), monthsFrom('2024-01', -1)]).toEqual(['2025-01', '2023-12'])
})
