import type { Dayjs } from 'dayjs'
import { dashed } from '../server-time'

/** The quick picks of a range of dates; with the last one the user names both ends himself. */
export const datePicks = ['当天', '本周', '本月', '自定义'] as const
export type DatePick = (typeof datePicks)[number]
export const customPick = '自定义' satisfies DatePick

const written = (start: Dayjs, end: Dayjs) => ({
  start: start.format(dashed.second),
  end: end.format(dashed.second),
})

/** A week runs from Monday to Sunday, but is found from the Sunday before it: on a Sunday it is the coming one. */
export const rangeOf = (pick: Exclude<DatePick, typeof customPick>, now: Dayjs) => {
  if (pick === '本周') return written(now.startOf('week').add(1, 'day'), now.endOf('week').add(1, 'day'))
  const unit = pick === '当天' ? 'day' : 'month'
  return written(now.startOf(unit), now.endOf(unit))
}
