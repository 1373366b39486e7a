import type { CheckRecord } from '../checks/changes'
import type { LaborTrans } from '../on-site/labour'
import type { ManualLog, TaskOperationRequest } from '../tasks/task-operation'
import type { TaskRecord } from '../tasks/task-record'
import type { WorkLog } from '../tasks/work-logs'
import type { Text } from '../texts'
import type { TaskPack } from './pack'

export type UploadStatus = 'notUploaded' | 'uploaded' | 'uploadErr'

/** How many steps, notes and saves of check groups a task has had. */
export interface Counts {
  steps: number
  notes: number
  saves: number
}

/** All that was done to a task on the phone, but for its answers. One change is one write of this. */
export interface Journal {
  woOperationList: TaskOperationRequest[]
  woLogs: (ManualLog & { logTime: string })[]
  /** What the server has taken: it is never sent again. */
  taken: Counts
  /** Missing while nothing has happened. */
  local_uploadStatus?: UploadStatus
  /** The status that the last step has led to. */
  status?: { code: string; text: { zh_CN: string; en_US: string } }
  /** When the task was first started, and completed, where that was on the phone. */
  actual?: Pick<TaskRecord, 'woopActualStart' | 'woopActualFinish'>
  /** The log's new lines, newest first. */
  lines: WorkLog[]
  /** All stays on site, once a step has changed them. */
  stays?: LaborTrans[]
}

export const emptyJournal = (): Journal => ({
  woOperationList: [],
  woLogs: [],
  taken: { steps: 0, notes: 0, saves: 0 },
  lines: [],
})

/** Who makes a change, and when. */
export interface Author {
  name: string
  places: readonly {
    workcenterId: string
    workcenterName?: Text
    workcenterPeopleId: string
    workcenterPeopleName?: Text
  }[]
  /** In the user's zone. */
  now: string
  newId: () => string
}

/** The task's record as its journal leaves it; the work order moves with its task. */
export const recordNow = ({ local_TaskDetail: task }: TaskPack, { status, actual }: Journal): TaskRecord =>
  status
    ? {
        ...task,
        ...actual,
        woopStatusCode: status.code,
        woStatusCode: status.code,
        woopStatus: status.text,
        woStatus: status.text,
      }
    : task

const withLine = (journal: Journal, task: TaskRecord, { name, now, newId }: Author, line: WorkLog) => [
  {
    id: newId(),
    logTime: now,
    logCreaterName: name,
    originalStatusCode: task.woopStatusCode,
    targetStatusCode: task.woopStatusCode,
    ...line,
  },
  ...journal.lines,
]

type Stays = (stays: LaborTrans[], task: TaskRecord, author: Author) => LaborTrans[]

const enter: Stays = (stays, { woopId, woopWorkcenterId }, { places, now, newId }) => {
  const place = places.find(({ workcenterId }) => workcenterId === woopWorkcenterId)
  if (!place) return stays
  const stay = {
    woLaborId: newId(),
    woopId,
    workCenterId: place.workcenterId,
    workCenterName: place.workcenterName,
    workCenterPeopleId: place.workcenterPeopleId,
    workCenterPeopleName: place.workcenterPeopleName,
    startTime: now,
    endTime: null,
  }
  return [...stays, stay]
}

const leave: Stays = (stays, _task, { now }) => stays.map((stay) => ({ ...stay, endTime: stay.endTime || now }))

const steps: Record<string, { code: string; text: string; logged: string; stays?: Stays } | undefined> = {
  depart: { code: 'DEPART', text: '已出发', logged: 'LBL_WO_DEPART' },
  start: { code: 'INPRG', text: '处理中', logged: 'LBL_WO_INPRG', stays: enter },
  complete: { code: 'COMPLETED', text: '离线标记完工', logged: 'LBL_WO_CLOSED', stays: leave },
}

/** Queues a step, and does to the task what the server will. */
export const withStep = (journal: Journal, pack: TaskPack, request: TaskOperationRequest, author: Author): Journal => {
  const entry = { ...request, woopData: { ...request.woopData, logTime: author.now } }
  const queued: Journal = {
    ...journal,
    woOperationList: [...journal.woOperationList, entry],
    local_uploadStatus: 'notUploaded',
  }
  const step = steps[request.type]
  if (!step) return queued
  const task = recordNow(pack, journal)
  return {
    ...queued,
    status: { code: step.code, text: { zh_CN: step.text, en_US: step.text } },
    actual: {
      woopActualStart: task.woopActualStart || (request.type === 'start' ? author.now : null),
      woopActualFinish: request.type === 'complete' ? author.now : null,
    },
    stays: step.stays?.(journal.stays ?? pack.local_TaskLabourList, task, author) ?? journal.stays,
    lines: withLine(journal, task, author, {
      targetStatusCode: step.code,
      logText: `&LBL_WORKLOG_CHANGED_STATUS_TO&&${step.logged}&`,
      createFlag: 'AUTO',
    }),
  }
}

/** A note's files travel in the queue only. */
export const withNote = (journal: Journal, pack: TaskPack, note: ManualLog, author: Author): Journal => {
  const { logText, description, createFlag } = note
  return {
    ...journal,
    woLogs: [...journal.woLogs, { ...note, logTime: author.now }],
    local_uploadStatus: 'notUploaded',
    lines: withLine(journal, recordNow(pack, journal), author, { logText, description, createFlag }),
  }
}

/** The body of one task's upload. */
export interface UploadDatas extends Pick<Journal, 'woOperationList' | 'woLogs'> {
  woCheckListRecMap: Record<string, CheckRecord[]>
}

/** What the server lacks, with the counts that hold once it has taken that; undefined when it lacks nothing. */
export const queueOf = (
  woopId: string,
  { woOperationList, woLogs, taken }: Journal,
  groups: readonly { save: number; record: CheckRecord }[],
) => {
  const records = groups.filter(({ save }) => save > taken.saves).map(({ record }) => record)
  const body: UploadDatas = {
    woOperationList: woOperationList.slice(taken.steps),
    woCheckListRecMap: { [woopId]: records },
    woLogs: woLogs.slice(taken.notes),
  }
  if (!body.woOperationList.length && !records.length && !body.woLogs.length) return undefined
  const saves = Math.max(0, ...groups.map(({ save }) => save))
  return { body, taken: { steps: woOperationList.length, notes: woLogs.length, saves } }
}
