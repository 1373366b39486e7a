import { hasId } from '../ids'
import type { WorkflowProcess } from '../tasks/task-parts'
import type { Text } from '../texts'
import type { ConnectedOrder, ConnectedTask, RequestRecord } from './request-record'

export interface RequestLog extends Partial<
  Record<
    'logText' | 'logTime' | 'logCreaterName' | 'originalStatus' | 'targetStatus' | 'description' | 'timeDesc',
    Text
  >
> {
  /** The approval that the entry links to. */
  attr?: Text
  /** The work order that the entry names. */
  connectTask?: ConnectedOrder[]
}

interface Around {
  orders: readonly ConnectedOrder[]
  workflow: readonly (WorkflowProcess & { operation?: Text })[]
  /** Puts texts in the place of label keys between "&" signs. */
  translate: (text: string) => string
  created: (order: ConnectedOrder) => string
}

const creations: Record<string, string | undefined> = {
  APPROVED: '&LBL_WORKLOG_CREATED_STH&&LBL_SR_SINGLE&',
  SUBMITTED: '&LBL_WORKLOG_CREATED_STH&&LBL_SR_SINGLE& &LBL_WO_FILTER_STATUS_2APPR&',
}

const isOfApproval = ({ originalStatus: from, targetStatus: to }: RequestLog) =>
  to === 'SUBMITTED' || (from === 'SUBMITTED' && (to === 'APPROVED' || to === 'REJECTED'))

/** The log as the time line tells it: the newest first, and one link for each approval. */
export const requestLogs = (rows: readonly RequestLog[], { orders, workflow, translate, created }: Around) => {
  const process = workflow.find(({ operation }) => operation === 'submit')?.proInstId
  const linked = new Set<Text | undefined>()
  return rows.toReversed().map((row): RequestLog => {
    const text = translate((row.originalStatus === 'DRAFT' && creations[row.targetStatus ?? '']) || (row.logText ?? ''))
    const order = orders.find(({ woNumber }) => woNumber && text.includes(woNumber))
    const link = row.attr || (isOfApproval(row) ? process : '')
    const attr = linked.has(link) ? '' : link
    linked.add(link)
    return { ...row, logText: order ? created(order) : text, connectTask: order ? [order] : [], attr }
  })
}

/** Whom the request waits for, as told to those who don't answer for it themselves. */
export const waitingText = ({ statusCode, needAcceptFlag, srAcceptList }: RequestRecord) => {
  if (statusCode !== 'APPROVED' && statusCode !== 'ACCEPTED') return ''
  const toAccept = statusCode === 'APPROVED' && needAcceptFlag
  const names = (srAcceptList ?? []).map(({ workcenterName, workcenterPeopleId, workcenterPeopleName }) => {
    const named = hasId(workcenterPeopleId)
    const who = `${workcenterName ?? ''}${named ? `-${workcenterPeopleName ?? ''}` : ''}`
    return toAccept ? who : `${who}${named ? '创建工作单' : '明确任务负责人'}`
  })
  return `等待${names.join('/')}${toAccept ? '受理' : ''}`
}

const titles: Record<string, string | undefined> = {
  INPRG: 'LBL_PROGRESS_STARTED_WORK',
  DEPART: 'LBL_PROGRESS_GOTO_WORK',
  WPCOND: 'LBL_PROGRESS_NO_WORK_CONDITION',
  WRD: 'LBL_PROGRESS_REQUESTED_REARRANGE',
  REWORK: '等待返工，重新修正任务。',
  PAUSE: 'LBL_PROGRESS_BACK_TO_RESTRT',
  PRECANCEL: 'LBL_PROGRESS_REQUESTED_CANCEL',
  COMPLETED: 'LBL_PROGRESS_AWITING_COMPLETION',
  PRECLOSED: 'LBL_PROGRESS_AWITING_CLOSE',
  RETAINING: 'LBL_PROGRESS_REQUESTED_OBSERVATION',
  RETAINED: 'LBL_PROGRESS_OBSERVING_FAILURE',
}

/** The label of what the request's first task waits for; its {A} is the task's person. */
export const lastTimeLineTitle = (task: ConnectedTask | undefined, acceptances: readonly { status?: Text }[]) => {
  if (task?.woopStatus === 'APPROVED') {
    if (!hasId(task.woopWorkcenterPeopleId)) return 'LBL_PROGRESS_AWAITING_DISPATCH'
    const unplanned = task.skdStatusCode === 'PENDING' || task.skdStatusCode === 'FIXED'
    return unplanned ? 'LBL_PROGRESS_AWITING_SCHEDULE' : 'LBL_PROGRESS_AWAITING_WO_START'
  }
  const toAppraise = task?.woopStatus === 'COMPLETED' && acceptances.some(({ status }) => status === 'DRAFT')
  return toAppraise ? 'LBL_PROGRESS_WAITING_EVALUATION' : (titles[task?.woopStatus ?? ''] ?? '')
}
