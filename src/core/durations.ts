import { durationParts, type DurationStyle } from '@/domain/durations'
import { t } from './labels'

/** A length of time in milliseconds as the user reads it: "2小时 5分钟". */
export const durationText = (length: number, style: DurationStyle) =>
  durationParts(length, style)
    .map(([figure, unit]) => `${figure}${t(unit)}`)
    .join(' ')
