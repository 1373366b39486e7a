import type { AttachmentRecord } from '../capture/attachments'
import { serverTime } from '../server-time'
import type { Text } from '../texts'
import type { TaskRecord } from './task-record'

export interface WorkLog {
  id?: string
  logTime?: Text
  logCreaterName?: Text
  /** May hold label keys between "&" signs. */
  logText?: Text
  description?: Text
  /** "MANUAL" for one that somebody wrote. */
  createFlag?: Text
  originalStatusCode?: Text
  targetStatusCode?: Text
  abnormalRptId?: Text
  abnormalRptTypes?: Text
  proinstid?: Text
  attachments?: Pick<AttachmentRecord, 'type' | 'url'>[] | null
  /** It is a milestone of the short time line. */
  mainLogsFlag?: boolean
  /** How much earlier or later than planned it came. */
  timeDesc?: string
}

export interface TaskWorkLogs {
  /** Both lists have the newest first. */
  allLogs: WorkLog[]
  mainLogs: WorkLog[]
  existEllipsis: boolean
}

const distance = (milliseconds: number) => {
  const minutes = Math.floor(milliseconds / 60_000)
  const hours = Math.floor(minutes / 6) / 10
  const days = Math.floor(hours / 24)
  if (days >= 1) return `晚 ${days}天`
  if (hours >= 1) return `晚 ${hours}小时`
  if (minutes > 0) return `晚 ${minutes}分钟`
  if (days < -1) return `早 ${-days}天`
  if (hours <= -1) return `早 ${-hours}小时`
  return minutes < 0 ? `早 ${-minutes}分钟` : undefined
}

const lateness = (against: string, time?: Text, planned?: Text) => {
  const plan = serverTime(planned)
  const text = distance(serverTime(time).diff(plan))
  return text && `${against} ${plan.format('YYYY-MM-DD HH:mm')} ${text}`
}

type Plan = Pick<TaskRecord, 'skdStatusValue' | 'woopSchedualedStart' | 'woopSchedualedFinish'>

const longestTail = 3

/**
 * The log with its short time line: the release, the first start, the completion that still stands, and until then what
 * has happened last. `translate` puts texts in the place of label keys.
 */
export const workLogsOf = (rows: readonly WorkLog[], task: Plan, translate: (text: string) => string): TaskWorkLogs => {
  const allLogs = rows.map<WorkLog>((row) => ({ ...row, logText: translate(row.logText ?? ''), mainLogsFlag: false }))
  const planned = task.skdStatusValue !== 'ASAP'
  let release: WorkLog | undefined
  let start: WorkLog | undefined
  let completion: WorkLog | undefined

  for (const log of allLogs.toReversed()) {
    const goes = (from: string, to: string) => log.originalStatusCode === from && log.targetStatusCode === to
    if (!release && goes('DRAFT', 'APPROVED')) {
      release = log
      log.logText = translate('&LBL_PROGRESS_RELEASE_WO&&LBL_THIS_TASK&')
    } else if (!start && goes('APPROVED', 'INPRG')) {
      start = log
      log.logText = translate('&LBL_WO_BTN_START&')
      if (planned) log.timeDesc = lateness('比计划开始', log.logTime, task.woopSchedualedStart)
    } else if (goes('INPRG', 'COMPLETED')) {
      completion = log
      log.logText = '完成任务'
      if (planned) log.timeDesc = lateness('比计划完成', log.logTime, task.woopSchedualedFinish)
    }
    if (log.targetStatusCode === 'REWORK' || (start && log.targetStatusCode === 'INPRG')) completion = undefined
  }

  const milestones = allLogs.filter((log) => log === release || log === start || log === completion)
  milestones.forEach((log) => (log.mainLogsFlag = true))
  const since = completion ? [] : allLogs.slice(0, milestones[0] && allLogs.indexOf(milestones[0]))
  const existEllipsis = since.length > longestTail
  return { allLogs, mainLogs: [...(existEllipsis ? [{ logText: '......' }] : since), ...milestones], existEllipsis }
}

/** How many entries the short time line leaves out. */
export const hiddenLogs = ({ allLogs, mainLogs, existEllipsis }: TaskWorkLogs) =>
  allLogs.length - mainLogs.length + Number(existEllipsis)

/** The entries that began work, oldest first: a sign-in names its start by its position here. */
export const startsOf = (allLogs: readonly WorkLog[]) =>
  allLogs.filter(({ targetStatusCode }) => targetStatusCode === 'INPRG').toReversed()
