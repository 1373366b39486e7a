/*
 * Files reports of trouble on a task and lists them. keepReport stores the report and then writes
 * an entry into the work log that carries the report's id, so the two can be linked. It leaves
 * checking the task to its caller, as saveAbnormalRptApi does with openTask.
 */
import { reportTypes } from '../../data/on-site/choices'
import type { Report } from '../../data/on-site/records'
import type { Task } from '../../data/tasks/work'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, post, type Call } from '../../operation'
import { memberName } from '../rows'
import { logWork } from '../tasks/work-log'
import { dashed, slashed } from '../times'
import { area, openTask } from './task'

/** Filed alone its times have slashes, with a new work order dashes. */
export const keepReport = (call: Call<object>, task: Task, sent: Partial<Report>, isAlone = false) => {
  // One choice serves both times of the report, so they always share a format.
  const timeOf = isAlone ? slashed : dashed
  const { types = '', reasons = '', predictEffect = '', remedy = '', temporaryCtl = '', notes = '' } = sent
  // A type that is not in reportTypes is refused just like a missing one, before anything is
  // stored.
  if (!reportTypes[types] || !reasons) throw new Refusal('报备类型和原因不能为空', 'The type or the reason is missing')
  const id = nextId('reports', call.data.reports)
  call.data.reports.push({
    id,
    taskId: task.id,
    types,
    reasons,
    predictEffect,
    remedy,
    temporaryCtl,
    notes,
    planFinishTime: timeOf(sent.planFinishTime),
    rptTime: timeOf(sent.rptTime),
    rptWorkcenterId: sent.rptWorkcenterId ?? '0',
    rptWcPeopleId: sent.rptWcPeopleId ?? '0',
  })
  // Follows the push because it needs the new id; the reasons double as the log entry's
  // description.
  logWork(call, task, { text: '&LBL_WO_BTN_DECLARE&', description: reasons, abnormalRptId: id })
}

export const operations = [
  get(area, 'getAbnormalRptApi', ofTask, ({ data, sent, user: { language } }) => {
    const rows = data.reports
      .filter(({ taskId }) => taskId === sent.woopId)
      .map((report) => ({
        ...report,
        rptWorkcenterName: data.workCentres.find(({ id }) => id === report.rptWorkcenterId)?.name[language] ?? '',
        rptWcPeopleName: memberName(data, report.rptWcPeopleId, language),
      }))
    // Every report of the task comes back without paging, so totalSize is simply the number of
    // rows.
    return { data: rows, totalSize: rows.length }
  }),

  post<Report & { woopId: string }>(area, 'saveAbnormalRptApi', (call) =>
    keepReport(call, openTask(call.data, call.sent.woopId), call.sent, true),
  ),
]
