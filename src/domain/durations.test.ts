/*
 * Checks how lengths in milliseconds are split into labelled parts for each style tested, and how
 * a delay is cut to one unit.
 */
import { expect, test } from 'vitest'
import { delayOf, durationParts, type DurationStyle } from './durations'

const [s, m, h, d] = [1000, 60_000, 3_600_000, 86_400_000]

test.each<[DurationStyle, number, string]>([
  ['worked', 59_999, 'LESS_THAN_1_MIN'],
  ['worked', h, '1HOUR'],
  ['worked', 26 * h + 5 * m, '26HOUR 5MINITE'],
  ['worked', -m, 'LESS_THAN_1_MIN'],
  ['stay', d + h + m + s, '1DAY 1HOUR 1MINITE'],
  ['stay', 2 * d + 30 * m, '2DAYS 30MINITE'],
  ['stay', 100 * d + h, '99+DAYS'],
  ['stay', -m, ''],
  ['total', -m, 'LESS_THAN_1_MIN'],
  ['distance', d + 2 * h + 3 * m + 4 * s, '1DAY 2HOUR 3MINITE 04SECOND'],
  ['distance', -2 * d, '2DAYS'],
  ['distance', 999, ''],
  ['distance', NaN, ''],
])('%s: %d ms are "%s"', (style, length, text) => {
  // Strips the label keys to their core, so "LBL_TIME_HOUR_SHORT" reads "HOUR".
  const parts = durationParts(length, style).map(([figure, unit]) => figure + unit.replace(/LBL_(TIME_)?|_SHORT/g, ''))
  expect(parts.join(' ')).toBe(text)
})

// Hours are cut to tenths: 119 minutes hold 19 full tenths, thus 1.9 and not 2.
test.each([
  [59, 59, 'minute'],
  [60, 1, 'hour'],
  [119, 1.9, 'hour'],
  [1439, 23.9, 'hour'],
  [2879, 1, 'day'],
])('A delay of %d minutes is cut to %d %s', (minutes, figure, unit) => {
  expect(delayOf(minutes * m)).toEqual({ figure, unit })
})

// NaN fails every comparison and so ends as undefined.
test.each([30 * s, -h, NaN])('%d ms are no delay', (length) => expect(delayOf(length)).toBeUndefined())
