import type { Dayjs } from 'dayjs'
import { serverTime } from '../server-time'
import type { Text } from '../texts'

export interface DateMark {
  text: string
  red?: boolean
}

/** How long ago a record was changed, in whole days of the calendar. */
export const updateMark = (updateTime: Text | undefined, now: Dayjs): DateMark | undefined => {
  const changed = serverTime(updateTime)
  if (!changed.isValid()) return undefined
  const days = now.startOf('day').diff(changed.startOf('day'), 'day')
  return days > 3 ? { text: `${days}天前更新` } : { text: days ? '近日更新' : '今日更新', red: true }
}

/** How near a bidding date is; nothing for one beyond the quarter. Forms write midnight, so today's has expired. */
export const biddingMark = (biddingDate: Text | undefined, now: Dayjs): DateMark | undefined => {
  const date = serverTime(biddingDate)
  if (!date.isValid()) return undefined
  if (date.isBefore(now)) return { text: '已过期' }
  const nextSunday = now.startOf('day').add(7 - now.day(), 'day')
  if (date.isBefore(nextSunday)) return { text: '本周', red: true }
  const months = date.startOf('month').diff(now.startOf('month'), 'month')
  if (months === 0) return { text: '本月', red: true }
  if (months === 1) return { text: '下月' }
  return (now.month() % 3) + months < 3 ? { text: '本季度' } : undefined
}

/** A list shows a far date itself. */
export const listedBiddingMark = (biddingDate: Text | undefined, now: Dayjs): DateMark | undefined => {
  const date = serverTime(biddingDate)
  return date.isValid() ? (biddingMark(biddingDate, now) ?? { text: date.format('YYYY-MM-DD') }) : undefined
}
