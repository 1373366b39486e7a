/*
 * Moves tasks through their statuses and lets the work order follow them. The steps table says
 * where each step may start, where it leads and who may take it; takeStep checks a call against
 * it, does the step's own work, and hands over to move, which writes the log and sets the status.
 * followTasks then works out the order's status from its tasks, stops its clocks and may close it.
 * Rework and closing start from the order instead, but change their tasks through the same move.
 */
import { byId, type Data } from '../../data'
import { taskStatuses, type TaskStatus } from '../../data/statuses'
import { statusText } from '../../data/tasks/history'
import { orderStatusOf, type Task, type WorkOrder } from '../../data/tasks/work'
import { text } from '../../data/texts'
import { clock } from '../../data/values'
import { Refusal } from '../../envelope'
import { post, type Call } from '../../operation'
import { hasOpenChecks } from '../checks/rows'
import { enter, leave } from '../on-site/labour'
import { followOrder, stopClocks } from '../requests/books'
import { receiverName } from '../rows'
import { slashed } from '../times'
import { standing, tasksOf } from './task-record'
import { logWork, type FileLogs } from './work-log'

const area = 'tova_maint_pf'

/**
 * Which parts count depends on the step: claim reads the member, assign the centre and the member,
 * reassign also the plan, duration and priority. Description and files go to the log with whatever
 * step is taken.
 */
interface TaskData {
  id: string
  logDescription?: string | null
  /** Of a step taken offline. The phone has judged its checks: only it knows which items the rules have hidden. */
  logTime?: string
  fileLogs?: FileLogs
  woopWorkcenterId?: string
  woopWorkcenterPeopleId?: string | null
  priority?: string
  skdStatus?: string
  woopDurationSchedualed?: number | null
  woopDurationUom?: string
  woopSchedualedStart?: string
  woopSchedualedFinish?: string
}

/**
 * What a step's functions are given. The time is read once in takeStep, so the times that one step
 * writes on the task agree.
 */
interface Taken {
  call: Call<object>
  data: Data
  task: Task
  order: WorkOrder
  sent: TaskData
  now: string
}

/**
 * takeStep works out to before it calls run, and both before the status changes, so each still
 * sees the status the task is leaving.
 */
interface Step {
  from: TaskStatus[]
  /** Without it the status stays. */
  to?: TaskStatus | ((taken: Taken) => TaskStatus)
  /** Who may take it; without it, all but onlookers. */
  by?: 'manager' | 'anyone'
  /** Refuses or changes what else belongs to the step; may answer with the text for the log. */
  run?: (taken: Taken) => string | void
}

const waiting: TaskStatus[] = ['APPROVED', 'WSCH', 'DEPART', 'PAUSE', 'WPCOND', 'REWORK', 'RETAINING', 'RETAINED']
/**
 * SUBMITTED, REJECTED, COMPLETED and PRECLOSED are not among these; a step that may start there
 * has to name them itself.
 */
const open: TaskStatus[] = [...waiting, 'INPRG', 'WRD', 'PRECANCEL']

/** A request that is turned down leaves the task where it stood before. */
const formerStatus = ({ data, task }: Taken) =>
  data.workLogs.findLast(({ taskId, from, to }) => taskId === task.id && from !== to)?.from ?? 'APPROVED'

/** Answers with the line for the log, which begins with a label. */
const giveOut = ({ data, task, sent }: Taken, log: string) => {
  const centre = data.workCentres.find(({ id }) => id === sent.woopWorkcenterId)
  // Refused before the task is touched, so a call without a known centre leaves the old assignment
  // standing.
  if (!centre) throw new Refusal('请选择工作中心', 'Please choose a work centre')
  task.workCentreId = centre.id
  // '0' stands for nobody: the task then belongs to the centre, and a member can claim it.
  task.memberId = sent.woopWorkcenterPeopleId || '0'
  // Has to come after both assignments, since the name is looked up from the task.
  const name = receiverName(data, task)
  return text(`${log}${name.zh_CN}`, `${log}${name.en_US}`)
}

const steps: Record<string, Step> = {
  claim: {
    from: waiting,
    by: 'anyone',
    run({ data, task, sent, call }) {
      // Of two people who claim the same task, the second ends here, because the first has already
      // replaced the '0'.
      if (task.memberId !== '0') throw new Refusal('任务已被他人认领', 'Somebody else has accepted the task')
      const member = data.members.find(({ id }) => id === sent.woopWorkcenterPeopleId)
      // A member id that is not found gives undefined, which differs from the caller's id as well,
      // so it is refused in the same way.
      if (member?.personId !== call.user.id)
        throw new Refusal('只能为自己认领任务', 'You can accept tasks for yourself only')
      task.memberId = member.id
      return '&LBL_WORKLOG_ACCEPTED_TASK&'
    },
  },
  assign: {
    from: [...waiting, 'WRD'],
    // A task that has begun keeps its status: one in PAUSE stays there under its new member, while
    // one in DEPART that never started goes back to APPROVED.
    to: ({ task }) => (task.actualStart ? task.status : 'APPROVED'),
    by: 'manager',
    run: (taken) => giveOut(taken, '&LBL_WORKLOG_ASSIGNED_TASK_TO&'),
  },
  reassign: {
    from: [...waiting, 'WRD', 'PRECANCEL', 'COMPLETED'],
    to: 'APPROVED',
    run(taken) {
      const { task, order, sent } = taken
      // Goes first because it can refuse; the plan must not change if it does.
      const line = giveOut(taken, '&LBL_WORKLOG_REASSIGNED_TASK_TO&')
      task.plannedStart = slashed(sent.woopSchedualedStart)
      task.plannedFinish = slashed(sent.woopSchedualedFinish)
      const { woopDurationSchedualed, woopDurationUom } = sent
      // A duration means nothing without its unit, so the two are stored together or not at all.
      if (woopDurationUom) task.more = { ...task.more, woopDurationSchedualed, woopDurationUom }
      // The task may have been COMPLETED and now has to be done again, so its old finish no longer
      // holds.
      task.actualFinish = ''
      order.priorityId = sent.priority || order.priorityId
      // A value other than these three becomes RELEASED. The choice matters for start, which
      // refuses an order that is PENDING or FIXED.
      if (sent.skdStatus)
        order.scheduling = ({ ASAP: 'ASAP', FIXED: 'FIXED', PENDING: 'PENDING' } as const)[sent.skdStatus] ?? 'RELEASED'
      return line
    },
  },
  depart: { from: ['APPROVED', 'PAUSE'], to: 'DEPART' },
  start: {
    from: [...waiting, 'WRD', 'PRECANCEL'],
    to: 'INPRG',
    run({ data, task, order, now, sent }) {
      if (task.memberId === '0') throw new Refusal('任务还没有负责人', 'Nobody has the task yet')
      if (['PENDING', 'FIXED'].includes(order.scheduling))
        throw new Refusal('计划暂未发布，不能开始任务', 'The task cannot start before its plan is released')
      // A logTime marks a step taken offline, whose checks the phone has judged already, so they
      // are not judged again here.
      if (!sent.logTime && hasOpenChecks(data, task.id, ['WOOP_START']))
        throw new Refusal('开工前检查项尚未完成', 'The checks before the start are not done yet')
      // Keeps the first start: a task begun at 08:00 and resumed at 10:00 after a pause still
      // shows 08:00. assign also reads this to see whether the work has begun.
      task.actualStart ||= now
      // The counterpart is leave, which move calls as soon as the task goes to a status other than
      // INPRG.
      enter(data, task, task.memberId, now)
    },
  },
  join_start: { from: ['INPRG'], by: 'anyone', run: () => '&LBL_WORKLOG_JOIN_TASK&' },
  pause: { from: ['INPRG'], to: 'PAUSE' },
  afk: { from: ['INPRG'], to: 'WPCOND' },
  complete: {
    from: ['INPRG', 'RETAINED'],
    to: 'COMPLETED',
    run({ data, task, now, sent }) {
      if (!sent.logTime && hasOpenChecks(data, task.id, ['WOOP_FINISH']))
        throw new Refusal('完工前检查项尚未完成', 'The checks before completion are not done yet')
      task.actualFinish = now
    },
  },
  'need-assign': { from: [...open, 'COMPLETED', 'PRECLOSED'], to: 'WRD' },
  reject: { from: ['WRD'], to: formerStatus, by: 'manager', run: () => '&LBL_WORKLOG_CHANGED_PEOPLE_WF_OUT_REJECT&' },
  precancel: { from: [...open, 'REJECTED'], to: 'PRECANCEL' },
  cancel: { from: [...open, 'REJECTED'], to: 'CANCEL', by: 'manager' },
  unable: { from: open, to: 'UNABLE' },
  applying_task: { from: ['INPRG', 'PAUSE'], to: 'RETAINING' },
  keeping_task: { from: ['RETAINING'], to: 'RETAINED', by: 'manager' },
  release_retain: { from: ['RETAINED'], to: 'APPROVED' },
  wo_pass: { from: ['SUBMITTED'], to: 'APPROVED', by: 'manager', run: () => '&LBL_WORKLOG_SR_APPROVED&' },
  wo_reject: { from: ['SUBMITTED'], to: 'REJECTED', by: 'manager', run: () => '&LBL_WORKLOG_REJECTED_STH&' },
}

const move = (call: Call<object>, task: Task, to: TaskStatus, text: string, said: Partial<TaskData> = {}) => {
  // Must come before the status is set: the log is handed only the new status, so the old one has
  // to be read from the task. reject depends on these entries: after INPRG to WRD it finds INPRG
  // and goes back there, passing over entries that changed no status.
  logWork(call, task, { text, to, description: said.logDescription, files: said.fileLogs })
  // A start has already entered the member by the time it gets here, so leaving on INPRG would end
  // the labour it has just begun. Somebody joining also keeps INPRG and disturbs nobody's time.
  if (to !== 'INPRG') leave(call.data, task, clock(call.world.now()))
  task.status = to
}

/**
 * Two values matter here: AUTO closes an order once it is completed, MANUAL leaves closing to its
 * manager.
 */
const closingOf = (data: Data, { typeId }: WorkOrder) => byId(data.workOrderTypes, typeId).rules.woTypeClosedRules

const closeOrder = (call: Call<object>, order: WorkOrder, text: string) => {
  order.status = 'CLOSED'
  for (const task of tasksOf(call.data, order)) {
    // Cancelled tasks and those that could not be done keep their status, so the closed order
    // still tells how each one ended.
    if (['COMPLETED', 'PRECLOSED'].includes(task.status)) move(call, task, 'CLOSED', text)
  }
  followOrder(call, order.id)
}

/** A work order stands where its tasks have brought it; its service clocks stop with the last of them. */
const followTasks = (call: Call<object>, order: WorkOrder) => {
  // Read afresh from all tasks, so this must run after the last of them has moved.
  order.status = orderStatusOf(tasksOf(call.data, order))
  const cancelled = order.status === 'CANCEL' || order.status === 'UNABLE'
  // The flag tells the clocks whether the work was given up or done; those of a cancelled order
  // end as CANCEL.
  if (cancelled || order.status === 'COMPLETED') stopClocks(call, order.id, cancelled)
  // Comes after the clocks have been stopped, because closeOrder replaces the COMPLETED that they
  // are judged by.
  if (order.status === 'COMPLETED' && closingOf(call.data, order) === 'AUTO')
    closeOrder(call, order, '&LBL_WORKLOG_CLOSED_AUTO&')
  followOrder(call, order.id)
}

/**
 * Builds the refusal but does not throw it; that is left to the caller.
 */
const wrongStatus = (status: TaskStatus) =>
  new Refusal(
    `当前状态为“${taskStatuses[status].zh_CN}”，不能执行此操作`,
    `This cannot be done in the status “${taskStatuses[status].en_US}”`,
  )

/** Takes one step of a task's life for the caller, or refuses it. */
export const takeStep = (call: Call<object>, type: string, sent: TaskData, seenStatus?: string | null) => {
  const { data, user } = call
  const task = data.tasks.find(({ id }) => id === sent.id)
  const step = steps[type]
  if (!task || !step) throw new Refusal('任务或操作不存在', 'The task or the step does not exist')
  // While a phone has the task, online steps are refused, so that the two cannot change it side by
  // side.
  if (task.more?.offlineStatus === 'OFFLINE')
    throw new Refusal(
      '任务已被离线下载，不能在线操作',
      'The task has been taken offline and cannot be worked on online',
    )
  // seenStatus is what the client had on its screen. If it showed APPROVED and somebody has since
  // paused the task, the step is refused, even one that PAUSE would allow. Without it only the
  // table decides.
  if ((seenStatus && seenStatus !== task.status) || !step.from.includes(task.status)) throw wrongStatus(task.status)
  const role = standing(data, task, user)
  // Three cases: a manager's step needs a role that ends in _MGR, a step without by turns away
  // onlookers, and 'anyone' passes with whatever role.
  if (step.by === 'manager' ? !role.endsWith('_MGR') : !step.by && role === 'VIEWER') {
    throw new Refusal('您没有执行此操作的权限', 'You have no right to do this')
  }
  const taken = { call, data, task, order: byId(data.workOrders, task.woId), sent, now: clock(call.world.now()) }
  const to = typeof step.to === 'function' ? step.to(taken) : (step.to ?? task.status)
  // run is called while the arguments are being worked out, so a refusal inside it comes before
  // the log and the new status. If it answers nothing, the log gets the usual text for the status.
  move(call, task, to, step.run?.(taken) ?? statusText(to), sent)
  followTasks(call, taken.order)
}

const orderIn = ({ data, user }: Call<object>, woId: unknown, statuses: TaskStatus[]) => {
  const order = data.workOrders.find(({ id }) => id === woId)
  if (!order) throw new Refusal('工作单不存在', 'The work order does not exist')
  if (!statuses.includes(order.status)) throw wrongStatus(order.status)
  // A part in one task is enough to act on the whole order; whoever reported it may do so as well,
  // without any task.
  const concerned = tasksOf(data, order).some((task) => standing(data, task, user) !== 'VIEWER')
  if (!concerned && order.reporterId !== user.id)
    throw new Refusal('您没有执行此操作的权限', 'You have no right to do this')
  return order
}

/** How tasks and work orders move through their statuses. */
export const operations = [
  post<{ type: string; woopNowStatus: string; woopData: TaskData }>(area, 'PostWorkOrderOperationUpdateApi', (call) =>
    takeStep(call, call.sent.type ?? '', call.sent.woopData ?? { id: '' }, call.sent.woopNowStatus),
  ),

  post<{ woId: string; woStatus: string } & TaskData>(area, 'postReworkWoAction', (call) => {
    const again = call.sent.woStatus === 'SUBMITTED'
    // A resubmission must start from a rejected order. Rework also accepts INPRG, as one task may
    // be finished and sent back while another is still being worked on.
    const order = orderIn(call, call.sent.woId, again ? ['REJECTED'] : ['REJECTED', 'COMPLETED', 'PRECLOSED', 'INPRG'])
    const to = again ? 'SUBMITTED' : 'REWORK'
    for (const task of tasksOf(call.data, order)) {
      // Tasks that are cancelled or still under way stay as they are.
      if (!['REJECTED', 'COMPLETED', 'PRECLOSED'].includes(task.status)) continue
      task.actualFinish = ''
      move(call, task, to, again ? '&LBL_WORKLOG_RESUBMIT_STH&' : statusText('REWORK'), call.sent)
    }
    // Once, after the loop, so the order is not judged while only some of its tasks have moved.
    followTasks(call, order)
  }),

  post<{ woId: string; isIgnoreValidation: boolean }>(area, 'postWorkOrderCloseApi', (call) => {
    const order = orderIn(call, call.sent.woId, ['COMPLETED', 'PRECLOSED'])
    const { data, user } = call
    // An order that nobody answers for has the member '0'; the MANUAL rule then has no manager to
    // wait for, and those concerned may close it.
    const leftToManager = closingOf(data, order) === 'MANUAL' && order.memberId !== '0'
    // Stricter than the steps for managers, which accept any role that ends in _MGR.
    if (leftToManager && standing(data, tasksOf(data, order)[0]!, user) !== 'WO_MGR')
      throw new Refusal('只有工作单负责人可以关闭工作单', 'Only who answers for the work order may close it')
    // Sending the same call again with isIgnoreValidation closes the order in spite of the
    // materials; the error code lets a client recognise this case.
    if (order.materialStatus === 'ISAPPLIED' && !call.sent.isIgnoreValidation) {
      throw new Refusal('已申请的物料尚未发放', 'Some of the requested materials have not been issued yet', {
        success: true,
        errorCode: '10000',
      })
    }
    closeOrder(call, order, '&LBL_WORKLOG_CLOSED_TASK&')
  }),
]
