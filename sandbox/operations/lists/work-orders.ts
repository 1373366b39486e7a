/*
 * Serves the lists of work orders: two cards that show what the user has to close or issue, and
 * the full list, by GET and by POST. Each hands its orders to orderPage, which filters them, sorts
 * them by the request's column and builds the rows. The full list starts from a reversed copy, so
 * the stored order isn't touched.
 */
import type { WorkOrder } from '../../data/tasks/work'
import { get, post, type Asked, type Call } from '../../operation'
import { dutiesOf, type Duties } from '../home/duties'
import { among, orderOf, within } from '../lists'
import { orderAsTaskRow, orderRow } from '../rows'
import { inPages, ordered, shownPage, slaEnd, suits, workQuery, type Columns } from './narrowing'

const area = 'tova_maint_pf'

const orderQuery = ['workcenterIds', 'workcenterPeopleIds', ...workQuery, ...inPages] as const

type OrderQuery = Asked<typeof orderQuery>

const columns: Columns<WorkOrder> = {
  schedualed_start: (order) => order.plannedStart,
  schedualed_finish: (order) => order.plannedFinish,
  // The finish comes from the order's last task in stored order, which need not be the one
  // finished latest. An order without tasks gives an empty text.
  actual_finish: (order, data) => data.tasks.findLast(({ woId }) => woId === order.id)?.actualFinish ?? '',
  sla_finish_time: (order, data) => slaEnd(data, order.id),
}

/**
 * An order must pass all the filters at once. The row builder can be swapped, as getMultiWoopList
 * does, without a change to filtering or sorting.
 */
const orderPage = ({ data, user, sent }: Call<OrderQuery>, orders: WorkOrder[], row = orderRow) => {
  const chosen = orders.filter(
    (order) =>
      suits(data, order, sent) &&
      among(sent.workcenterIds, order.workCentreId) &&
      among(sent.workcenterPeopleIds, order.memberId) &&
      within(order.plannedStart, sent.schedualedStart, sent.schedualedEnd),
  )
  return shownPage(ordered(data, chosen, columns, orderOf(sent.orders)), sent, (order) => row(data, order, user))
}

const cardList = (name: string, pick: (duties: Duties) => WorkOrder[], row?: typeof orderRow) =>
  get(area, name, orderQuery, (call) => orderPage(call, pick(dutiesOf(call.data, call.user)), row))

export const operations = [
  cardList('GetWaitCloseWoList', (duties) => duties.toClose),
  cardList('getMultiWoopList', (duties) => duties.toIssue, orderAsTaskRow),
  post<OrderQuery>(area, 'getWoList', (call) => orderPage(call, call.data.workOrders.toReversed())),
  get(area, 'getWoList', orderQuery, (call) => orderPage(call, call.data.workOrders.toReversed())),
]
