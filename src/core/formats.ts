import { storage } from '@/runtime/storage'
import { presentMoment } from '@/runtime/ticker'
import { dayStep, serverInstant, userClock, wallClock, type WallClock } from './clock'
import { locale, t } from './labels'

type ServerDate = string | null | undefined

const two = (figure: number) => String(figure).padStart(2, '0')

const year = (date: WallClock) => String(date.getUTCFullYear()).padStart(4, '0')
const shortYear = (date: WallClock) => year(date).slice(2)

const writers: Record<string, (date: WallClock) => string | number> = {
  yyyy: year,
  yyy: year,
  yy: shortYear,
  y: shortYear,
  MM: (date) => two(date.getUTCMonth() + 1),
  M: (date) => date.getUTCMonth() + 1,
  dd: (date) => two(date.getUTCDate()),
  d: (date) => date.getUTCDate(),
  HH: (date) => two(date.getUTCHours()),
  H: (date) => date.getUTCHours(),
  // Noon stays 12 and midnight 0, since no AM or PM stands beside it.
  hh: (date) => two(date.getUTCHours() > 12 ? date.getUTCHours() - 12 : date.getUTCHours()),
  h: (date) => (date.getUTCHours() > 12 ? date.getUTCHours() - 12 : date.getUTCHours()),
  mm: (date) => two(date.getUTCMinutes()),
  m: (date) => date.getUTCMinutes(),
  ss: (date) => two(date.getUTCSeconds()),
  s: (date) => date.getUTCSeconds(),
  fff: (date) => date.getUTCMilliseconds(),
}
// Case counts only where it tells month from minute, and the 24-hour from the 12-hour clock.
const tokens = /[yY]{1,4}|MM?|[dD]{1,2}|HH?|hh?|mm?|[sS]{1,2}|[fF]{3}/g

const write = (date: WallClock, pattern: string) =>
  pattern.replace(tokens, (token) => String(writers[/[YDSF]/i.test(token) ? token.toLowerCase() : token]!(date)))

/** A server time or a date object by a pattern such as "yyyy/MM/dd HH:mm:ss"; '' for no date. */
export const dateFormat = (value: ServerDate | Date, pattern?: string | null): string => {
  const date = wallClock(value)
  return date ? write(date, pattern?.trim() || 'yyyy-MM-dd') : ''
}

/** How much of a server time a view shows; "task-line" is relative to now. */
export type DateMode =
  | 'task-line'
  | 'woop-list'
  | 'month-day'
  | 'hh-mm'
  | 'YYYY-MM-DD'
  | 'YYYY-MM-DD hh:mm'
  | 'MM-DD hh:mm'

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/** The user's date format: the date with and without its year, in lists in the words of each language. "#": month. */
const datePatterns: Record<string, Record<'plain' | 'zh-Hans' | 'en', readonly [full: string, short: string]>> = {
  'yyyy-mm-dd': { plain: ['yyyy-MM-dd', 'MM-dd'], 'zh-Hans': ['yy年M月d日', 'M月d日'], en: ['yy # d', '# d'] },
  'mm/dd/yyyy': { plain: ['MM/dd/yyyy', 'MM/dd'], 'zh-Hans': ['M月d日yy年', 'M月d日'], en: ['# d, yy', '# d'] },
  'dd/mm/yyyy': { plain: ['dd/MM/yyyy', 'dd/MM'], 'zh-Hans': ['d日M月yy年', 'd日M月'], en: ['d #, yy', 'd #'] },
}

const timeText = (date: WallClock) => {
  if (storage.get('time-format') !== 'hh:mm:ss') return write(date, 'HH:mm')
  const morning = date.getUTCHours() < 12
  const time = `${two(date.getUTCHours() % 12)}:${two(date.getUTCMinutes())}`
  return locale.value === 'en' ? `${time} ${morning ? 'AM' : 'PM'}` : `${morning ? '上午' : '下午'} ${time}`
}

const dateText = (date: WallClock, length: 'full' | 'short', words: 'plain' | 'zh-Hans' | 'en') => {
  const pattern = datePatterns[storage.get<string>('date-format') || 'yyyy-mm-dd']?.[words][length === 'full' ? 0 : 1]
  return write(date, pattern ?? '').replace('#', months[date.getUTCMonth()] ?? '')
}

const relativeText = (value: ServerDate, date: WallClock) => {
  const passed = Math.trunc((presentMoment() - serverInstant(value)) / 1000)
  const minutes = Math.trunc(Math.abs(passed) / 60)
  if (minutes < 1) return t('tova.justNow')
  if (minutes < 60) return `${minutes} ${t(passed > 0 ? 'tova.minutesAgo' : 'tova.minutesAfter')}`
  const today = userClock()
  const days = Math.abs(dayStep(date, today))
  if (days === 0) return `${t('LBL_DATETIME_TODAY_SHORT')} ${timeText(date)}`
  if (days === 1) {
    return `${t(passed > 0 ? 'LBL_DATETIME_YEST_SHORT' : 'LBL_DATETIME_TOMORROW_SHORT')} ${timeText(date)}`
  }
  return dateText(date, date.getUTCFullYear() === today.getUTCFullYear() ? 'short' : 'full', locale.value)
}

/** A server time in the user's date and time format; never converted between time zones. */
export const timeZoneDateFilter = (value: ServerDate, mode: DateMode = 'task-line'): string => {
  const date = wallClock(value)
  if (!date) return ''
  switch (mode) {
    case 'task-line':
      return relativeText(value, date)
    case 'woop-list':
      return dateText(date, 'full', locale.value)
    case 'month-day':
      return dateText(date, 'short', locale.value)
    case 'hh-mm':
      return timeText(date)
    case 'YYYY-MM-DD':
      return dateText(date, 'full', 'plain')
    case 'YYYY-MM-DD hh:mm':
      return `${dateText(date, 'full', 'plain')} ${timeText(date)}`
    case 'MM-DD hh:mm':
      return `${dateText(date, 'short', 'plain')} ${timeText(date)}`
    default:
      return ''
  }
}

const minute = 60
const hour = 60 * minute
const day = 24 * hour

/** Seconds since a time in the device's time zone, and the calendar days from it to today. */
interface Passed {
  seconds: number
  days: number
}

const since = (date: WallClock): Passed => {
  const now = new Date(presentMoment())
  // Without its "Z" the text is parsed in the device's time zone.
  const instant = Date.parse(date.toISOString().slice(0, -1))
  return { seconds: (now.getTime() - instant) / 1000, days: dayStep(date, wallClock(now) ?? date) }
}

const specialDate = (date: WallClock, { seconds, days }: Passed) => {
  const time = write(date, 'HH:mm')
  const ahead = -seconds
  if (seconds >= 0) {
    if (seconds < day) return `${days > 0 ? '昨天' : '今天'}${time}`
    if (seconds < 2 * day && days <= 1) return `昨天 ${time}`
  } else {
    if (ahead < hour) return `${Math.trunc(ahead / minute)} 分钟后`
    if (ahead < day && days === 0) return `今天${time}`
    if (ahead < 2 * day && days >= -1) return `明天 ${time}`
  }
  return write(date, 'MM月dd日 HH:mm')
}

const overTime = ({ seconds }: Passed) => {
  if (seconds <= 0) return ''
  if (seconds >= day) return `已延迟${Math.trunc(seconds / day)}天`
  if (seconds >= hour) return `已延迟${Math.trunc((seconds * 10) / hour) / 10}小时`
  return `已延迟${Math.trunc(seconds / minute)}分钟`
}

const essentialDate = (date: WallClock, { seconds, days }: Passed) => {
  if (seconds === 0) return '刚刚'
  const distance = Math.abs(seconds)
  const past = seconds > 0
  if (distance < hour) return `${Math.trunc(distance / minute)}${past ? '分钟前' : ' 分钟后'}`
  if (distance < day) return `${Math.trunc(distance / hour)} ${past ? '小时前' : '小时后'}`
  if (distance < 4 * day && Math.abs(days) <= 3) return `${Math.max(1, Math.abs(days))} ${past ? '天前' : '天后'}`
  return write(date, distance < 365 * day ? 'MM-dd' : 'yyyy-MM')
}

const fixedPatterns = {
  intactDate: 'yyyy-MM-dd HH:mm:ss',
  MonthDay: 'MM-dd yyyy',
  DayHours: 'MM-dd HH:mm',
  YearMonthDay: 'yyyy年MM月dd日 HH:mm',
  MonthDayHourM: 'MM月dd日 HH:mm',
}

/** A server time in fixed Chinese words, in the device's time zone. */
export const dateFilter = (
  value: ServerDate,
  mode: keyof typeof fixedPatterns | 'specialDate' | 'overTime' | 'essentialDate',
): string => {
  const date = wallClock(value)
  if (!date) return ''
  switch (mode) {
    case 'specialDate':
      return specialDate(date, since(date))
    case 'overTime':
      return overTime(since(date))
    case 'essentialDate':
      return essentialDate(date, since(date))
    default:
      return write(date, fixedPatterns[mode] ?? '')
  }
}

/** As `dateFormat`, but a time of today reads "今天 09:05". */
export const dateFormatFilter = (value: ServerDate | Date, pattern?: string): string => {
  const date = wallClock(value)
  const today = wallClock(new Date(presentMoment()))
  return date && today && dayStep(date, today) === 0 ? `今天 ${write(date, 'HH:mm')}` : dateFormat(value, pattern)
}

/** The Chinese text of a name in two languages, in every locale; `multilingual` follows the locale. */
export const i18nLabelFilter = (value: unknown): unknown =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && 'zh_CN' in value ? value.zh_CN : value

/** An amount with thousands separators: 1,234,567.89. */
export const splitMoney = (amount: number | string | null = 0, places = 2): string => {
  const [whole = '', fraction] = Number(amount).toFixed(places).split('.')
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',')
  return fraction ? `${grouped}.${fraction}` : grouped
}
