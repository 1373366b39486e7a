import { durationParts, type DurationPart } from '../durations'
import type { SlaClock } from './task-parts'

type Instant = (time: string | null | undefined) => number

export const isRunning = ({ status }: SlaClock) => status === 'START' || status === 'DONE'

/** A clock at a moment: a running one that has reached its target is "DONE", and counts on. */
export const slaAt = (clock: SlaClock, now: number, instant: Instant): { status: string; distance: DurationPart[] } => {
  const left = instant(clock.targetFinishTime) - (isRunning(clock) ? now : instant(clock.actualFinishTime))
  return {
    status: clock.status === 'START' && left <= 0 ? 'DONE' : clock.status,
    distance: Number.isNaN(left) ? [] : durationParts(left, 'countdown'),
  }
}
