/*
 * Gives each task tag its glyph, its colour and, for some, a badge. The table is typed over
 * TaskTag, so a tag added there does not compile until it has a look here, while the lookup takes
 * any string and falls back to an empty look.
 */
import type { TaskTag } from '@/domain/tasks/task-tags'

/** A glyph in its colour; some tags carry a smaller one at its lower right corner. */
interface TaskTagLook {
  /**
   * Optional because the look of an unknown tag has no members.
   */
  glyph?: string
  color?: string
  badge?: { glyph: string; color: string }
}

/**
 * The badges are shared objects: a change to one would show on each tag that uses it.
 */
const done = { glyph: 'icon-check-bold', color: 'var(--Stat-Success)' }
const missed = { glyph: 'icon-close-thick', color: 'var(--Stat-Error)' }
const waiting = { glyph: 'icon-clock', color: 'var(--Stat-Alert)' }
const hidden = { glyph: 'icon-eye-off-outline', color: 'var(--Stat-Alert)' }

/**
 * Dims the main glyph of the tags with a badge, so that the badge carries the state: the calendar
 * of OnSchedule and Overdue differs only by check and cross.
 */
const faint = 'var(--Stat-Second)'

const looks: Readonly<Record<TaskTag, TaskTagLook>> = {
  Parts: { glyph: 'icon-parts', color: 'var(--Stat-Waiting)' },
  PartsSend: { glyph: 'icon-parts', color: faint, badge: done },
  NeedHalt: { glyph: 'icon-arrow-down-bold', color: faint, badge: waiting },
  Halting: { glyph: 'icon-arrow-down-bold', color: 'var(--Stat-Error)' },
  HaltRecovery: { glyph: 'icon-arrow-down-bold', color: faint, badge: done },
  Fast: { glyph: 'icon-clock-fast', color: 'var(--Stat-Special)' },
  Planned: { glyph: 'icon-calendar-today', color: 'var(--Stat-Normal)' },
  Planing: { glyph: 'icon-calendar-today', color: faint, badge: hidden },
  OnSchedule: { glyph: 'icon-calendar-today', color: faint, badge: done },
  Overdue: { glyph: 'icon-calendar-today', color: faint, badge: missed },
  SLATrack: { glyph: 'icon-clock-alert-outline', color: 'var(--Stat-Waiting)' },
  SLACompleted: { glyph: 'icon-clock-alert-outline', color: faint, badge: done },
  SLADelay: { glyph: 'icon-clock-remove-outline', color: faint, badge: missed },
}

/** An unknown tag keeps its place and stays empty. */
export const taskTagLook = (tag: string): TaskTagLook => looks[tag as TaskTag] ?? {}
