/*
 * Pins down how server times, names and amounts are written for the user. Server times carry no
 * zone, so the tests vary three things separately: the present moment, the device's zone in TZ,
 * and the user's zone. Language and stored formats are set through the settings helper. All of
 * this is shared state, which is put back after each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { serverTime } from '@/domain/server-time'
import { storage } from '@/runtime/storage'
import { serverInstant } from './clock'
import {
  dateFilter,
  dateFormat,
  dateFormatFilter,
  i18nLabelFilter,
  splitMoney,
  timeZoneDateFilter,
  type DateMode,
} from './formats'
import { setCatalogueLocale } from './labels'
import { zonedNow } from './times'
import { setUserZone } from './zone'

/**
 * This is 04:30 UTC, since now() reads it at +08:00.
 */
const noon = '2024-03-05 12:30:00'

/** Sets the clock: a time by the clocks of Shanghai, where this device stands. */
const now = (text: string) => vi.setSystemTime(new Date(`${text.replace(' ', 'T')}+08:00`))

// Storage stands in memory here and says so.
vi.spyOn(console, 'warn').mockReturnValue()

// Only Date is faked, so timers and promises run as usual.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  now(noon)
})

/**
 * The writes are not awaited, as the tests read the formats straight afterwards; the catch keeps a
 * refused write from becoming an unhandled rejection.
 */
const settings = (language: string, date = '', time = '') => {
  setCatalogueLocale(language)
  storage.set('date-format', date).catch(() => undefined)
  storage.set('time-format', time).catch(() => undefined)
}

// Without this a zone, language or format set by one test would change the results of the next.
afterEach(() => {
  process.env.TZ = 'Asia/Shanghai'
  setUserZone(undefined)
  settings('zh-Hans')
  vi.useRealTimers()
})

// Case separates months (MM) from minutes (mm), while years and days may be written either way. A
// small h counts by twelve but leaves midnight and noon alone: 14 becomes 02, 00:15 stays 00:15
// and 12:30 stays 12. The text "null" counts as no date, like null itself.
it.each([
  ['2024-03-05 14:07:09.0', 'yyyy/MM/dd HH:mm:ss', '2024/03/05 14:07:09'],
  ['2024/03/05 14:07:09', 'YYYY-MM-DD HH:mm', '2024-03-05 14:07'],
  ['2024-03-05 14:07:09', 'M/d/yy', '3/5/24'],
  ['2024-03-05 14:07:09', 'MM月dd日 hh:mm', '03月05日 02:07'],
  ['2024-03-05', '', '2024-03-05'],
  ['2024-03-05 00:15:00', 'hh:mm', '00:15'],
  ['2024-03-05 12:30:00', 'h:m:s fff', '12:30:0 0'],
  [new Date(2024, 0, 2, 3, 4, 5, 6), 'yyyy-MM-dd H:mm:ss fff', '2024-01-02 3:04:05 6'],
  ['null', 'yyyy', ''],
  ['', '', ''],
  [null, '', ''],
])('writes %s by the pattern "%s" as "%s"', (value, pattern, text) => {
  expect(dateFormat(value, pattern)).toBe(text)
})

describe("a server time in the user's format", () => {
  // The two texts after the language are the stored date and time formats; without them the time
  // follows the mode. A stored hh:mm:ss switches to twelve hours with a mark for the half day,
  // before the time in Chinese and after it in English. Noon is hour 00 here, so 12:30 reads 00:30
  // PM.
  it.each<[string, DateMode, language: string, date: string, time: string, string]>([
    ['2024-03-05 14:07:00', 'YYYY-MM-DD hh:mm', 'zh-Hans', '', '', '2024-03-05 14:07'],
    ['2024-03-05 14:07:00', 'YYYY-MM-DD hh:mm', 'en', 'mm/dd/yyyy', 'hh:mm:ss', '03/05/2024 02:07 PM'],
    ['2024-03-05 14:07:00', 'YYYY-MM-DD hh:mm', 'zh-Hans', 'yyyy-mm-dd', 'hh:mm:ss', '2024-03-05 下午 02:07'],
    ['2024-03-05 12:30:00', 'hh-mm', 'en', '', 'hh:mm:ss', '00:30 PM'],
    ['2024-03-05 00:30:00', 'hh-mm', 'zh-Hans', '', 'hh:mm:ss', '上午 00:30'],
    ['2024-03-05 14:07:00', 'MM-DD hh:mm', 'en', 'dd/mm/yyyy', 'HH:mm:ss', '05/03 14:07'],
    ['2024-03-05 14:07:00', 'woop-list', 'zh-Hans', 'dd/mm/yyyy', '', '5日3月24年'],
    ['2024-03-05 14:07:00', 'woop-list', 'en', 'yyyy-mm-dd', '', '24 Mar 5'],
    ['2024-05-05 14:07:00', 'woop-list', 'en', 'mm/dd/yyyy', '', 'May 5, 24'],
    ['2024-12-05 14:07:00', 'woop-list', 'en', 'dd/mm/yyyy', '', '5 Dec, 24'],
    ['null', 'YYYY-MM-DD', 'en', '', '', ''],
  ])('%s, %s, %s, "%s", "%s" reads %s', (value, mode, language, date, time, text) => {
    settings(language, date, time)
    expect(timeZoneDateFilter(value, mode)).toBe(text)
  })

  // Without a mode the distance is put into words. Yesterday and tomorrow go by calendar days, not
  // by 24 hours: 23:00 seen at 01:00 is only two hours back and still yesterday, and 23:00 on the
  // next day is over 34 hours ahead and still tomorrow. The year appears only when it is another
  // one.
  it.each([
    [noon, '2024-03-05 12:29:30', '刚刚'],
    [noon, '2024-03-05 12:25:00', '5 分钟前'],
    [noon, '2024-03-05 13:29:00', '59 分钟后'],
    [noon, '2024-03-05 10:30:00', '今天 10:30'],
    ['2024-03-05 01:00:00', '2024-03-04 23:00:00', '昨天 23:00'],
    [noon, '2024-03-06 23:00:00', '明天 23:00'],
    [noon, '2024-03-02 12:00:00', '3月2日'],
    [noon, '2023-12-30 12:00:00', '23年12月30日'],
  ])('seen at %s, %s is %s', (at, value, text) => {
    now(at)
    expect(timeZoneDateFilter(value)).toBe(text)
  })

  it("counts from the user's clocks, wherever the device is", () => {
    process.env.TZ = 'America/New_York'
    // With no user zone set, Shanghai's 12:30 counts, though the device's own clock shows 23:30 of
    // the day before.
    expect(timeZoneDateFilter('2024-03-05 12:25:00')).toBe('5 分钟前')
    setUserZone('Hawaii')
    // Hawaii is ten hours behind UTC, so its clocks show 18:30 on 4 March at this moment.
    expect(timeZoneDateFilter('2024-03-04 18:25:00')).toBe('5 分钟前')
    expect(zonedNow().format('YYYY-MM-DD HH:mm:ss')).toBe('2024-03-04 18:30:00')
    // This zone ends up on Shanghai time: 12:25 is again five minutes ago, whereas a clock at
    // +5:30 would show 10:00.
    setUserZone('GMT+5:30')
    expect(timeZoneDateFilter('2024-03-05 12:25:00')).toBe('5 分钟前')
  })

  it('shows and reckons with an hour that the clocks of the device skip', () => {
    process.env.TZ = 'America/New_York'
    // New York's clocks jump from 02:00 to 03:00 on this day, so a local Date cannot hold 02:30
    // and would move it. The text must come out unchanged, and one hour more must give 03:30.
    const skipped = '2024-03-10 02:30:00'
    expect(timeZoneDateFilter(skipped, 'YYYY-MM-DD hh:mm')).toBe('2024-03-10 02:30')
    expect(dateFormat(skipped, 'yyyy/MM/dd HH:mm:ss')).toBe('2024/03/10 02:30:00')
    expect(serverTime(skipped).add(1, 'hour').format('YYYY-MM-DD HH:mm')).toBe('2024-03-10 03:30')
  })

  // The New York rows lie on both sides of the jump, one real minute apart, and show why
  // serverInstant asks for the offset twice. For 03:00 the first offset is still -5 hours and
  // leads to 08:00 UTC; there the offset is -4, which gives the right 07:00.
  it.each([
    ['GMT+8', '2024-03-05 12:00:00', '2024-03-05T04:00:00Z'],
    ['America/New_York', '2024-03-10 01:59:00', '2024-03-10T06:59:00Z'],
    ['America/New_York', '2024-03-10 03:00:00', '2024-03-10T07:00:00Z'],
    ['Asia/Kolkata', '2024-03-05 12:00:00', '2024-03-05T06:30:00Z'],
    ['Europe/London', '2024-01-05 12:00:00', '2024-01-05T12:00:00Z'],
  ])('finds the instant in %s of %s', (zone, text, instant) => {
    setUserZone(zone)
    expect(new Date(serverInstant(text))).toEqual(new Date(instant))
  })
})

describe('a server time in fixed words', () => {
  // Each row gives the mode, the present moment, the value and the expected text. In specialDate
  // the blank after "yesterday" matters: 13 hours 20 minutes back has none, 24 hours 20 minutes
  // back has one. In overTime 95 minutes read as 1.5 hours, cut and not rounded to 1.6, and a time
  // still ahead gives nothing. In essentialDate three days and half an hour still count as days,
  // while half an hour short of four days gives the date.
  it.each([
    ['specialDate', noon, '2024-03-05 09:30:00', '今天09:30'],
    ['specialDate', noon, '2024-03-04 23:10:00', '昨天23:10'],
    ['specialDate', '2024-03-01 23:30:00', '2024-02-29 23:10:00', '昨天 23:10'],
    ['specialDate', noon, '2024-03-03 23:10:00', '03月03日 23:10'],
    ['specialDate', noon, '2024-03-05 12:30:30', '0 分钟后'],
    ['specialDate', noon, '2024-03-05 15:00:00', '今天15:00'],
    ['specialDate', noon, '2024-03-06 08:00:00', '明天 08:00'],
    ['specialDate', noon, '2024-03-06 13:00:00', '明天 13:00'],
    ['specialDate', noon, '2024-03-07 08:00:00', '03月07日 08:00'],
    ['specialDate', noon, '2024-03-08 12:30:00', '03月08日 12:30'],
    ['overTime', noon, '2024-03-05 10:55:00', '已延迟1.5小时'],
    ['overTime', noon, '2024-03-05 10:30:00', '已延迟2小时'],
    ['overTime', noon, '2024-03-05 11:45:00', '已延迟45分钟'],
    ['overTime', noon, '2024-03-02 12:00:00', '已延迟3天'],
    ['overTime', noon, '2024-03-05 12:31:00', ''],
    ['essentialDate', noon, noon, '刚刚'],
    ['essentialDate', noon, '2024-03-05 12:10:00', '20分钟前'],
    ['essentialDate', noon, '2024-03-05 14:30:00', '2 小时后'],
    ['essentialDate', noon, '2024-03-02 12:00:00', '3 天前'],
    ['essentialDate', noon, '2024-03-01 13:00:00', '03-01'],
    ['essentialDate', noon, '2023-01-05 12:00:00', '2023-01'],
    ['YearMonthDay', noon, noon, '2024年03月05日 12:30'],
    ['specialDate', noon, '', ''],
  ] as const)('%s, seen at %s: %s is "%s"', (mode, at, value, text) => {
    now(at)
    expect(dateFilter(value, mode)).toBe(text)
  })

  // Today's word and the time replace the pattern, even one without hours; the pattern applies to
  // other days.
  it('names today', () => {
    expect(dateFormatFilter('2024-03-05 09:05:00', 'YYYY-MM-DD')).toBe('今天 09:05')
    expect(dateFormatFilter('2024-03-04 09:05:00', 'YYYY-MM-DD HH:mm')).toBe('2024-03-04 09:05')
    expect(dateFormatFilter('')).toBe('')
  })
})

// A plain text and null have no translations and pass through unchanged.
it('takes the Chinese text of a name in every language', () => {
  setCatalogueLocale('en')
  expect([{ zh_CN: '设备', en_US: 'Device' }, 'P-1', null].map(i18nLabelFilter)).toEqual(['设备', 'P-1', null])
})

// Two places are the default and a missing amount counts as zero. Halves round away from zero, so
// -1234.5 gives -1,235; 1.005 gives 1.00 because its binary value lies just below the half. With
// -123456 no comma may follow the minus sign.
it.each([
  [1234567.891, undefined, '1,234,567.89'],
  [-1234.5, 0, '-1,235'],
  [-123456, 0, '-123,456'],
  [999, undefined, '999.00'],
  [1.005, 2, '1.00'],
  [undefined, undefined, '0.00'],
])('splits %s with %s places as %s', (amount, places, text) => {
  expect(splitMoney(amount, places)).toBe(text)
})
