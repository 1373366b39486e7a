import { dayStep, serverInstant, userClock, wallClock } from '@/core/clock'
import { dateFormat } from '@/core/formats'

const hour = 3_600_000

const nearDays: Record<string, string> = { '-1': '（昨天）', 0: '（今天）', 1: '（明天）' }

const relativeDay = (days: number) => {
  if (Math.abs(days) > 6) return ''
  return nearDays[days] ?? `（${Math.abs(days)}${days < 0 ? '天前' : '天后'}）`
}

const dateLine = (text: string) => {
  const date = wallClock(text)
  if (!date) return ''
  const today = userClock()
  const thisYear = date.getUTCFullYear() === today.getUTCFullYear()
  return dateFormat(text, thisYear ? 'M月d日' : 'yyyy年M月d日') + relativeDay(dayStep(today, date))
}

const length = (start: string, end: string) => {
  const hours = (serverInstant(end) - serverInstant(start)) / hour
  return `${Math.round((hours || 0) * 10) / 10}小时`
}

/** The texts of a time window in server times; a date that is missing, or the word "null", leaves its texts empty. */
export const dateRange = (start: string, end: string) => ({
  start_date: dateLine(start),
  start_time: dateFormat(start, 'HH:mm'),
  date_range: length(start, end),
  end_date: dateLine(end),
  end_time: dateFormat(end, 'HH:mm'),
})
