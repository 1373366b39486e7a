import { dashed, serverTime } from '../server-time'

export interface CalendarDay {
  /** "YYYY-MM-DD" */
  fulldate: string
  date: number
  /** It belongs to the month before or after. */
  disable: boolean
}

/** "YYYY-MM" of a day. */
export const monthOf = (day: string) => day.slice(0, 7)

export const monthsFrom = (month: string, count: number) =>
  serverTime(`${month}-01`).add(count, 'month').format('YYYY-MM')

/** The weeks that hold days of a month, each from Sunday. */
export const weeksOf = (month: string): CalendarDay[][] => {
  const first = serverTime(`${month}-01`)
  const before = first.day()
  return Array.from({ length: Math.ceil((before + first.daysInMonth()) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const day = first.add(week * 7 + weekday - before, 'day')
      return { fulldate: day.format(dashed.day), date: day.date(), disable: day.month() !== first.month() }
    }),
  )
}
