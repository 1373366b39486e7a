import type { Dayjs } from 'dayjs'
import { serverTime } from '../server-time'

export interface SlaRule {
  duration?: number | string | null
  durationUom?: string | null
}

const minutes: Record<string, number> = { HOUR: 60, MIN: 1 }

/** The day on which the longest rule runs out, when the planned finish lies beyond it; else empty. */
export const overrunLimit = (rules: readonly SlaRule[], finish: string, now: Dayjs) => {
  if (!rules.length) return ''
  const lengths = rules.map(({ duration, durationUom }) => (Number(duration) || 0) * (minutes[durationUom ?? ''] ?? 0))
  const limit = now.add(Math.max(0, ...lengths), 'minute')
  return serverTime(finish).isAfter(limit) ? limit.format('YYYY.MM.DD') : ''
}
