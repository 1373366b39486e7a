import { byId, type Data } from '../../data'
import type { Alert, ServiceRequest } from '../../data/requests/requests'
import { endedStatuses } from '../../data/statuses'
import { clock } from '../../data/values'
import type { Task, WorkOrder } from '../../data/tasks/work'
import { get, post, type Call } from '../../operation'
import { dutiesOf, type Duties } from './duties'
import { among, orderOf, pageOf, sorted, type Paged } from '../lists'
import { alertRow, orderRow, requestRow, taskRow } from '../rows'

/** What a list of tasks or work orders may be narrowed by; several ids are joined by ",". */
interface WorkQuery extends Paged {
  siteIds: string
  classIds: string
  typeIds: string
  priorityIds: string
  actTypeIds: string
  woNumber: string
  woName: string
  locationId: string
  schedualedStart: string
  schedualedEnd: string
  orders: unknown
}

interface TaskQuery extends WorkQuery {
  woopWorkcenterIds: string
  woopPeopleIds: string
  assignMethod: 'SELF' | 'MANUAL'
}

interface OrderQuery extends WorkQuery {
  workcenterIds: string
  workcenterPeopleIds: string
}

interface RequestQuery extends Paged {
  siteIds: string
  classIds: string
  typeIds: string
  srPriorityId: string
  srWorkCenterId: string
  srNumber: string
  createTimeStart: string
  createTimeEnd: string
  orders: unknown
}

const area = 'tova_maint_pf'

const holds = (text: string, part = '') => text.toLowerCase().includes(part.trim().toLowerCase())

/** Pickers write dates with slashes. */
const within = (time: string, start = '', end = '') =>
  (!start || time >= start.replaceAll('/', '-')) && (!end || time <= end.replaceAll('/', '-'))

const suits = (order: WorkOrder, sent: Partial<WorkQuery>) =>
  among(sent.siteIds, order.siteId) &&
  among(sent.classIds, order.classId) &&
  among(sent.typeIds, order.typeId) &&
  among(sent.priorityIds, order.priorityId) &&
  among(sent.actTypeIds, order.activityId) &&
  among(sent.locationId, order.locationId) &&
  holds(order.number, sent.woNumber) &&
  holds(order.name, sent.woName)

const slaEnd = (data: Data, woId: string) =>
  data.commitments.findLast(({ originWoId }) => originWoId === woId)?.targetFinishTime ?? ''

/** Columns that lists are ordered by. The list of tasks under way names them after the work order. */
const taskColumns: Record<string, (data: Data, task: Task) => string> = {
  schedualed_start: (_, task) => task.plannedStart,
  schedualed_finish: (_, task) => task.plannedFinish,
  actual_finish: (_, task) => task.actualFinish,
  sla_finish_time: (data, task) => slaEnd(data, task.woId),
}

const column = (orderBy = '') => orderBy.replace(/^workorder_operations\.woop_|^wo_/, '')

const taskPage = ({ data, user, sent }: Call<TaskQuery>, tasks: Task[]) => {
  const chosen = tasks.filter(
    (task) =>
      suits(byId(data.workOrders, task.woId), sent) &&
      among(sent.woopWorkcenterIds, task.workCentreId) &&
      among(sent.woopPeopleIds, task.memberId) &&
      within(task.plannedStart, sent.schedualedStart, sent.schedualedEnd),
  )
  const { orderBy, sorter } = orderOf(sent.orders)
  const read = taskColumns[column(orderBy)]
  const { data: rows, totalSize } = pageOf(read ? sorted(chosen, (task) => read(data, task), sorter) : chosen, sent)
  return { data: rows.map((task) => taskRow(data, task, user)), totalSize }
}

const orderColumns: Record<string, (data: Data, order: WorkOrder) => string> = {
  schedualed_start: (_, order) => order.plannedStart,
  schedualed_finish: (_, order) => order.plannedFinish,
  actual_finish: (data, order) => data.tasks.findLast(({ woId }) => woId === order.id)?.actualFinish ?? '',
  sla_finish_time: (data, order) => slaEnd(data, order.id),
}

const orderPage = ({ data, user, sent }: Call<OrderQuery>, orders: WorkOrder[]) => {
  const chosen = orders.filter(
    (order) =>
      suits(order, sent) &&
      among(sent.workcenterIds, order.workCentreId) &&
      among(sent.workcenterPeopleIds, order.memberId) &&
      within(order.plannedStart, sent.schedualedStart, sent.schedualedEnd),
  )
  const { orderBy, sorter } = orderOf(sent.orders)
  const read = orderColumns[column(orderBy)]
  const { data: rows, totalSize } = pageOf(read ? sorted(chosen, (order) => read(data, order), sorter) : chosen, sent)
  return { data: rows.map((order) => orderRow(data, order, user)), totalSize }
}

const requestPage = ({ data, user, sent }: Call<RequestQuery>, requests: ServiceRequest[]) => {
  const chosen = requests.filter(
    (request) =>
      among(sent.siteIds, request.siteId) &&
      among(sent.classIds, byId(data.assets, request.assetId).classId) &&
      among(sent.typeIds, request.typeId) &&
      among(sent.srPriorityId, request.priorityId) &&
      among(sent.srWorkCenterId, request.workCentreId) &&
      holds(request.number, sent.srNumber) &&
      within(request.reportTime, sent.createTimeStart, sent.createTimeEnd),
  )
  const { data: rows, totalSize } = pageOf(
    sorted(chosen, ({ reportTime }) => reportTime, orderOf(sent.orders).sorter ?? 'desc'),
    sent,
  )
  return { data: rows.map((request) => requestRow(data, request, user)), totalSize }
}

const taskList = (name: string, pick: (duties: Duties, sent: Partial<TaskQuery>) => Task[]) =>
  get<TaskQuery>(area, name, (call) => taskPage(call, pick(dutiesOf(call.data, call.user), call.sent)))

const orderList = (name: string, pick: (duties: Duties) => WorkOrder[]) =>
  get<OrderQuery>(area, name, (call) => orderPage(call, pick(dutiesOf(call.data, call.user))))

const requestList = (name: string, pick: (duties: Duties) => ServiceRequest[]) =>
  get<RequestQuery>(area, name, (call) => requestPage(call, pick(dutiesOf(call.data, call.user))))

interface AlertQuery extends Paged {
  alertTypeIds: string | string[]
  status: Alert['status'][]
  orders: unknown
}

/** The user's own tasks of a day: left over from earlier, still to do, done. */
const dayOf = ({ data, user, world }: Pick<Call, 'data' | 'user' | 'world'>) => {
  const today = clock(world.now()).slice(0, 10)
  const { mine } = dutiesOf(data, user)
  const own = data.tasks.filter(({ memberId }) => mine.has(memberId))
  const open = own.filter(({ status }) => !endedStatuses.includes(status) && status !== 'WSCH')
  const finished = own.filter(({ actualFinish }) => actualFinish.startsWith(today))
  const late = open.filter(({ plannedFinish }) => plannedFinish.slice(0, 10) < today)
  const due = open.filter(({ plannedFinish }) => plannedFinish.startsWith(today))
  return { DELAY_FINISH: late, UNFINISHED: due, FINISHED: finished, ALL: [...late, ...due, ...finished] }
}

interface DayQuery extends Paged {
  type: keyof ReturnType<typeof dayOf>
  orders: unknown
}

/** The home page: what waits for the user, counted and listed, and the tasks of the day. */
export const operations = [
  get<{ workcenterPeopleIds: string }>(area, 'getCardSumNum', ({ data, user }) => {
    const duties = dutiesOf(data, user)
    return {
      woopGoingNum: duties.underWay.length,
      selfNum: duties.toTake.length,
      woopWrdNum: duties.toReassign.length,
      srSpendingNum: duties.openRequests.length,
      waitCloseNum: duties.toClose.length,
      manualNum: duties.toGiveOut.length,
      woopReportNum: duties.reported.length,
      srByCurrentNum: duties.ownRequests.length,
      draftTaskNum: duties.toAppraise.length,
      multiTaskNum: duties.toIssue.length,
      assetAlertNum: duties.alerts.filter(({ status }) => status === 'PENDING').length,
      woopParticipantsNum: duties.joined.length,
      totalSize: duties.underWay.length,
    }
  }),

  taskList('getWoopGoingList', (duties) => duties.underWay),
  taskList('getWoopBeacceptedList', (duties, { assignMethod }) =>
    assignMethod === 'MANUAL' ? duties.toGiveOut : duties.toTake,
  ),
  taskList('GetWoopWRDList', (duties) => duties.toReassign),
  taskList('GetWoopReportListApi', (duties) => duties.reported),
  taskList('getConfirmedByMaintConfigApi', (duties) => duties.toAppraise),
  taskList('getWoopParticipantsPageApi', (duties) => duties.joined),
  orderList('GetWaitCloseWoList', (duties) => duties.toClose),
  orderList('getMultiWoopList', (duties) => duties.toIssue),
  requestList('getSrPendingStatusList', (duties) => duties.openRequests),
  requestList('getSrByCurrentUserList', (duties) => duties.ownRequests),

  post<AlertQuery>('tova_iot_platform', 'getAssetAlertListPage', ({ data, user, sent }) => {
    const types = ([] as string[]).concat(sent.alertTypeIds ?? []).join(',')
    const chosen = dutiesOf(data, user).alerts.filter(
      ({ status, typeId }) => (sent.status ?? ['PENDING']).includes(status) && among(types, typeId),
    )
    const { data: rows, totalSize } = pageOf(
      sorted(chosen, ({ eventTime }) => eventTime, orderOf(sent.orders).sorter ?? 'desc'),
      sent,
    )
    return { data: rows.map((alert) => alertRow(data, alert, user)), totalSize }
  }),

  get(area, 'getWoopTodayCount', (call) => {
    const day = dayOf(call)
    return {
      total: day.ALL.length,
      delayFinish: day.DELAY_FINISH.length,
      unfinished: day.UNFINISHED.length,
      finished: day.FINISHED.length,
    }
  }),

  post<DayQuery>(area, 'getWoopTodayPage', (call) => taskPage(call, dayOf(call)[call.sent.type ?? 'ALL'])),

  // The real server keeps a user's answers for a while; here every answer is fresh.
  get('tova_base_data', 'userCache/remove', () => null),
]
