import type { AttachmentRecord } from '../capture/attachments'
import type { Text } from '../texts'
import type { TaskRecord } from './task-record'
import type { WorkLog } from './work-logs'

export type TaskOperationType =
  | 'claim'
  | 'depart'
  | 'wo_reject'
  | 'wo_pass'
  | 'afk'
  | 'start'
  | 'join_start'
  | 'complete'
  | 'pause'
  | 'assign'
  | 'reassign'
  | 'need-assign'
  | 'precancel'
  | 'cancel'
  | 'unable'
  | 'applying_task'
  | 'keeping_task'
  | 'reject'
  | 'release_retain'

export type FileLogs = { attachmentInfo: readonly AttachmentRecord[] }[] | null

/** Every change of a task's status. */
export interface TaskOperationRequest {
  type: TaskOperationType
  /** The status that the user had before him. */
  woopNowStatus?: Text
  woopData: {
    id: string
    logDescription?: Text
    /** When a step was taken that is sent later. */
    logTime?: Text
    fileLogs?: FileLogs
    woopWorkcenterId?: Text
    woopWorkcenterPeopleId?: Text
  }
  workcenterId?: Text
  workcenterPeopleId?: Text
}

/** A person, or a whole work centre. */
export interface Assignee {
  workCenterId?: Text
  workCenterPeopleId?: Text
}

export interface OperationDetails {
  /** Who claims or starts. */
  actingPersonId?: string
  assignee?: Assignee
  text?: Text
  /** Left out where files are no part of the request. */
  files?: readonly AttachmentRecord[]
}

/** The statuses into which those steps lead on which other saves wait. */
export const outcomes: { [Type in TaskOperationType]?: string } = {
  start: 'INPRG',
  complete: 'COMPLETED',
  cancel: 'CANCEL',
}

/** Whether an entry of the log tells that the user of that name has taken the step. */
export const tellsStep = (log: WorkLog, { type, woopNowStatus }: TaskOperationRequest, userName: string) =>
  log.targetStatusCode === outcomes[type] && log.originalStatusCode === woopNowStatus && log.logCreaterName === userName

export const fileLogsOf = (files: readonly AttachmentRecord[] = []): FileLogs =>
  files.length ? [{ attachmentInfo: files }] : null

export const taskOperationRequest = (
  type: TaskOperationType,
  task: Pick<TaskRecord, 'woopId' | 'woopWorkcenterId'> & { woopStatusCode?: Text },
  { actingPersonId, assignee, text, files }: OperationDetails = {},
): TaskOperationRequest => ({
  type,
  woopNowStatus: task.woopStatusCode,
  woopData: {
    id: task.woopId,
    logDescription: text,
    ...(files && { fileLogs: fileLogsOf(files) }),
    ...(type === 'claim' && { woopWorkcenterPeopleId: actingPersonId }),
    ...((type === 'assign' || type === 'reassign') && {
      woopWorkcenterId: assignee?.workCenterId,
      woopWorkcenterPeopleId: assignee?.workCenterPeopleId || null,
    }),
  },
  ...((type === 'start' || type === 'join_start') && {
    workcenterId: task.woopWorkcenterId,
    workcenterPeopleId: actingPersonId,
  }),
})

/** An entry of the work log that somebody writes himself. */
export const manualLog = (
  task: TaskRecord,
  entry: { userId?: string; title: string; text: string; files?: readonly AttachmentRecord[] },
) => ({
  woId: task.woId,
  woopId: task.woopId,
  originalStatus: task.woopStatusCode,
  targetStatus: task.woopStatusCode,
  logCreater: entry.userId,
  logText: entry.title,
  type: 'WOOP',
  description: entry.text,
  createFlag: 'MANUAL',
  fileLogs: fileLogsOf(entry.files),
})

export type ManualLog = ReturnType<typeof manualLog>
