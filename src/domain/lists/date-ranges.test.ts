/*
 * Checks the first and last second of each quick pick.
 */
import { expect, test } from 'vitest'
import { serverTime } from '../server-time'
import { rangeOf } from './date-ranges'

// 18 May 2024 is a Saturday and gives the week around it; the 19th, a Sunday, already gives the
// week from the 20th.
test.each([
  ['当天', '2024-02-29 23:59:58', '2024-02-29', '2024-02-29'],
  ['本周', '2024-05-15 10:00:00', '2024-05-13', '2024-05-19'],
  ['本周', '2024-05-18 10:00:00', '2024-05-13', '2024-05-19'],
  ['本周', '2024-05-19 10:00:00', '2024-05-20', '2024-05-26'],
  ['本月', '2024-02-10 00:00:00', '2024-02-01', '2024-02-29'],
] as const)('%s at %s runs from %s to %s', (pick, now, first, last) => {
  expect(rangeOf(pick, serverTime(now))).toEqual({ start: `${first} 00:00:00`, end: `${last} 23:59:59` })
})
