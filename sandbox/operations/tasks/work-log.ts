/*
 * Keeps the log of what happened to tasks and serves it. Other operations call logWork after their
 * own work, while the posting operation here uses it for entries typed by a user. Both end in the
 * same list of rows, with attached files linked to the row's id, and the reading operation joins
 * them again.
 */
import { byId } from '../../data'
import type { TaskStatus } from '../../data/statuses'
import type { Task } from '../../data/tasks/work'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, post, type Call } from '../../operation'
import { filesOn, linkFiles, type SentFile } from '../capture/files'

const area = 'tova_maint_pf'
/**
 * Files are linked and looked up under this name, so both sides must share it.
 */
const form = 'tova_wo_logs'

export type FileLogs = { attachmentInfo?: SentFile[] }[] | null

interface Entry {
  /** Label keys stand between "&" signs. */
  text: string
  description?: string | null
  /** Both are the task's status unless they are named. */
  from?: TaskStatus
  to?: TaskStatus
  files?: FileLogs
  manual?: boolean
  abnormalRptId?: string
  processId?: string
}

/** Writes into a task's log that the caller has just done something. */
export const logWork = (call: Call<object>, task: Task, { files, description, ...entry }: Entry) => {
  const id = nextId('workLogs', call.data.workLogs)
  // The entry is spread last to override the defaults. A member passed as an explicit undefined
  // would override them too, so leave it out instead. The status is read at this moment: a caller
  // that has changed it already must name "from".
  call.data.workLogs.push({
    id,
    taskId: task.id,
    time: clock(call.world.now()),
    personId: call.user.id,
    description: description ?? '',
    from: task.status,
    to: task.status,
    manual: false,
    abnormalRptId: '0',
    processId: '',
    ...entry,
  })
  // Null, a missing list and items without attachments all come down to an empty list.
  linkFiles(call, form, id, files?.flatMap(({ attachmentInfo = [] }) => attachmentInfo) ?? [])
}

export const operations = [
  get(area, 'getWoLogList', ofTask, (call) => {
    const { data, sent, user } = call
    // A task id narrows the log to that task; without one, the log covers all tasks of the order.
    const tasks = data.tasks.filter(({ id, woId }) => (sent.woopId ? id === sent.woopId : woId === sent.woId))
    // Rows are appended as things happen, so reversing puts the newest first.
    return data.workLogs
      .filter(({ taskId }) => tasks.some(({ id }) => id === taskId))
      .toReversed()
      .map((log) => ({
        id: log.id,
        logTime: log.time,
        logCreaterName: byId(data.people, log.personId).name[user.language],
        logText: log.text,
        description: log.description,
        createFlag: log.manual ? 'MANUAL' : 'AUTO',
        originalStatusCode: log.from,
        targetStatusCode: log.to,
        abnormalRptId: log.abnormalRptId,
        proinstid: log.processId,
        attachments: filesOn(call, form, log.id),
      }))
  }),

  post<{ woopId: string; logText: string; description: string; fileLogs: FileLogs }>(
    area,
    'postWoLogSaveOne',
    (call) => {
      const { woopId, logText = '', description, fileLogs } = call.sent
      const task = call.data.tasks.find(({ id }) => id === woopId)
      // An unknown task is refused with the same words as a closed one.
      if (!task || task.status === 'CLOSED')
        throw new Refusal('任务已结束，不能再记录', 'The task has ended: nothing more can be recorded')
      logWork(call, task, { text: logText, description, files: fileLogs, manual: true })
    },
  ),

  /** The sandbox knows an approval by the id of its work order or request. */
  get('tova_base_data', 'getWorkFlowProcInst', ['id'], ({ data, sent }) =>
    [...data.workLogs, ...data.requestLogs].some(({ processId }) => processId === sent.id)
      ? [{ proInstId: sent.id, operation: 'submit' }]
      : [],
  ),
]
