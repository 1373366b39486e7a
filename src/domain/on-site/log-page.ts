import { delayOf, type Delay } from '../durations'
import { serverTime } from '../server-time'
import { anyStart, type SignInRecord } from '../tasks/sign-ins'
import type { TaskRecord } from '../tasks/task-record'
import { startsOf, type WorkLog } from '../tasks/work-logs'

/** The changes of status that the whole log tells in its own words, each with the plan that it is measured against. */
const milestones = [
  { from: 'DRAFT', to: 'APPROVED', text: '&LBL_PROGRESS_RELEASE_WO&&LBL_THIS_TASK&' },
  { from: 'APPROVED', to: 'INPRG', text: '开始执行任务', plan: 'woopSchedualedStart', against: '比计划开始' },
  { from: 'INPRG', to: 'COMPLETED', text: '完成任务', plan: 'woopSchedualedFinish', against: '比计划完成' },
] as const

export interface LogEntry extends WorkLog {
  late?: { against: string; planned: string; delay: Delay }
}

type Plan = Pick<TaskRecord, 'woopSchedualedStart' | 'woopSchedualedFinish'>

/** The log, newest first. Of each kind of milestone only the newest counts; label keys stay between their "&". */
export const logEntries = (logs: readonly WorkLog[], task: Plan): LogEntry[] =>
  logs.map((log) => {
    const milestone = milestones.find(
      ({ from, to }) => log === logs.find((each) => each.originalStatusCode === from && each.targetStatusCode === to),
    )
    if (!milestone) return log
    const entry = { ...log, logText: milestone.text }
    if (!('plan' in milestone)) return entry
    const planned = task[milestone.plan] ?? ''
    const delay = delayOf(serverTime(log.logTime).diff(serverTime(planned)))
    return delay ? { ...entry, late: { against: milestone.against, planned, delay } } : entry
  })

/** Under which number the sign-ins of an entry are found; undefined where it is no start, or has none. */
export const signedStart = (entry: WorkLog, logs: readonly WorkLog[], signIns: readonly SignInRecord[]) => {
  const starts = startsOf(logs)
  const start = starts.indexOf(entry)
  if (!signIns.some(({ seq }) => String(seq) === String(start))) return undefined
  return starts.length === 1 ? anyStart : start
}

/** Notes are added by those who answer for the task, until it or its order is closed. */
export const takesNotes = ({ woopStatusCode, woStatusCode, userRestrict }: TaskRecord) =>
  woopStatusCode !== 'CLOSED' &&
  woStatusCode !== 'CLOSED' &&
  ['TASK_OWNER', 'TASK_MGR', 'WO_MGR'].includes(userRestrict ?? '')
