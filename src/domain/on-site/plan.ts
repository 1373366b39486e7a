import { delayOf, type Delay } from '../durations'
import { serverTime } from '../server-time'

type Text = string | null | undefined

/** The server also writes the word "null" for no time. */
export const timeOrNone = (text: Text) => (text && serverTime(text).isValid() ? text : '')

/** The four times of a task; empty for none. */
export interface TaskTimes {
  plannedStart: string
  plannedFinish: string
  actualStart: string
  actualFinish: string
}

/** How the planned times are laid out: as one moment, or as two with the hours between them. */
export const planLayout = ({ plannedStart, plannedFinish }: TaskTimes, thisYear: number) => {
  const [start, finish] = [serverTime(plannedStart), serverTime(plannedFinish)]
  const both = !!plannedStart && !!plannedFinish
  return {
    single: !both || start.isSame(finish, 'minute'),
    startYear: plannedStart && start.year() !== thisYear ? start.year() : undefined,
    finishYear: plannedFinish && finish.year() !== start.year() ? finish.year() : undefined,
    sameDay: both && start.isSame(finish, 'day'),
    hours: both ? Math.round(finish.diff(start) / 360_000) / 10 : 0,
  }
}

/** How late a task that is not finished is; `since` tells the milliseconds from a time to now. */
export const planLateness = (
  { plannedStart, plannedFinish, actualStart }: TaskTimes,
  since: (time: string) => number,
): { start?: Delay | 'startedLate'; finish?: Delay } => {
  if (!actualStart) return plannedStart ? { start: delayOf(since(plannedStart)) } : {}
  if (!plannedFinish) return {}
  const startedLate = serverTime(actualStart).isAfter(serverTime(plannedStart))
  return { start: startedLate ? 'startedLate' : undefined, finish: delayOf(since(plannedFinish)) }
}

interface Standing {
  status: string
  hasStarted: boolean
  /** The user could claim it, or has it. */
  claimable: boolean
  own: boolean
}

const endings: Record<string, string> = { PRECANCEL: 'LBL_WO_BTN_RQST_CANCEL', CANCEL: '取消', UNABLE: '无法执行' }
const running: Record<string, string> = { INPRG: '执行中', PAUSE: '暂停' }

/** Which line the plan card draws, and the bubble that names the state before the start or over the duration. */
export const planStage = ({ status, hasStarted, claimable, own }: Standing) => {
  if (status === 'COMPLETED' || status === 'CLOSED') return { line: 'finished', started: true } as const
  const during = running[status] ?? (hasStarted ? endings[status] : undefined)
  if (during) return { line: 'running', started: true, during } as const
  const waiting = status === 'WRD' ? '需改派' : claimable ? '待认领' : own ? '待开始' : undefined
  if (status === 'WRD' || status === 'APPROVED') return { line: 'running', started: false, before: waiting } as const
  return endings[status] ? ({ line: 'running', started: false, before: endings[status] } as const) : undefined
}
