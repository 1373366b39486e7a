import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setUserZone } from '@/core/zone'
import { dateRange } from './date-range'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  setUserZone(undefined)
})

/** The user's clock in Shanghai, eight hours ahead of universal time. */
const at = (time: string) => vi.setSystemTime(`${time}+08:00`)

it.each([
  [
    '2024-05-02T09:00',
    '2024-05-01 08:00:00',
    '2024-05-01 10:30:00',
    '5月1日（昨天） 08:00 | 2.5小时 | 5月1日（昨天） 10:30',
  ],
  ['2024-03-01T09:00', '2023-12-31 08:00:00', '', '2023年12月31日 08:00 | 0小时 |  '],
  [
    '2024-01-02T00:10',
    '2023-12-31 23:50:00',
    '2024-01-08 07:00:00',
    '2023年12月31日（2天前） 23:50 | 175.2小时 | 1月8日（6天后） 07:00',
  ],
  [
    '2024-05-01T23:59',
    '2024-05-02 09:00:00',
    '2024-05-01 07:30:00',
    '5月2日（明天） 09:00 | -25.5小时 | 5月1日（今天） 07:30',
  ],
  ['2024-05-01T12:00', '2024-05-09 09:00:00', '2024-05-09 09:02:00', '5月9日 09:00 | 0小时 | 5月9日 09:02'],
  ['2024-05-01T12:00', 'null', 'null', '  | 0小时 |  '],
])('seen at %s, %s to %s reads %s', (now, start, end, text) => {
  at(now)
  const range = dateRange(start, end)
  expect(`${range.start_date} ${range.start_time} | ${range.date_range} | ${range.end_date} ${range.end_time}`).toBe(
    text,
  )
})

it("counts the days by the user's calendar, not by the device's", () => {
  at('2024-05-02T09:00')
  setUserZone('America/New_York')
  expect(dateRange('2024-05-01 21:00:00', '').start_date).toBe('5月1日（今天）')
})
