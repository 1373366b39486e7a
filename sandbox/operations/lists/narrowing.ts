import { byId, type Data } from '../../data'
import type { Task, WorkOrder } from '../../data/tasks/work'
import { paged, type Asked, type Call } from '../../operation'
import { among, holds, orderOf, pageOf, sorted, within, type Order, type Paged } from '../lists'
import { taskRow } from '../rows'

/**
 * What tasks and work orders may be narrowed by, in the names of the home page's lists; the other lists have their
 * queries put into these. Several ids are joined by ",".
 */
export const workQuery = [
  'siteIds',
  'classIds',
  'typeIds',
  'priorityIds',
  'actTypeIds',
  'woNumber',
  'woName',
  'locationId',
  'schedualedStart',
  'schedualedEnd',
] as const

/** One page of a list in the order that the caller wants. */
export const inPages = ['orders', ...paged] as const

export type InPages = Paged & { orders: unknown }

type WorkQuery = Asked<typeof workQuery> & InPages

export const taskQuery = ['woopWorkcenterIds', 'woopPeopleIds', ...workQuery] as const

export type TaskQuery = Asked<typeof taskQuery> & InPages

/** A place holds the work in all places under it. */
const isAt = (data: Data, placeId: string, locationId: string): boolean => {
  const location = data.locations.find(({ id }) => id === locationId)
  return !!location && (location.id === placeId || isAt(data, placeId, location.parentId))
}

export const suits = (data: Data, order: WorkOrder, sent: Partial<WorkQuery>) =>
  among(sent.siteIds, order.siteId) &&
  among(sent.classIds, order.classId) &&
  among(sent.typeIds, order.typeId) &&
  among(sent.priorityIds, order.priorityId) &&
  among(sent.actTypeIds, order.activityId) &&
  (!sent.locationId || isAt(data, sent.locationId, order.locationId)) &&
  holds(order.number, sent.woNumber) &&
  holds(order.name, sent.woName)

export const slaEnd = (data: Data, woId: string) =>
  data.commitments.findLast(({ originWoId }) => originWoId === woId)?.targetFinishTime ?? ''

/** The number of a record that another refers to; none where it refers to none. */
export const numberOf = (rows: { id: string; number: string }[], id: string) =>
  rows.find((row) => row.id === id)?.number ?? ''

export type Columns<Row> = Record<string, (row: Row, data: Data) => string>

/** Without an order the rows stay as the books have them. A column that the list lacks is a fault of the caller. */
export const ordered = <Row>(data: Data, rows: Row[], columns: Columns<Row>, { orderBy, sorter }: Partial<Order>) => {
  if (!orderBy) return rows
  const read = columns[orderBy.replace(/^workorder_operations\.woop_|^wo_/, '')]
  if (!read) throw new Error(`No column ${orderBy}`)
  return sorted(rows, (row) => read(row, data), sorter)
}

const orderOfTask = (task: Task, data: Data) => byId(data.workOrders, task.woId)

const taskColumns: Columns<Task> = {
  priority: (task, data) => numberOf(data.priorities, orderOfTask(task, data).priorityId),
  number: (task, data) => `${orderOfTask(task, data).number}-${task.number}`,
  type: (task, data) => numberOf(data.workOrderTypes, orderOfTask(task, data).typeId),
  schedualed_start: (task) => task.plannedStart,
  schedualed_finish: (task) => task.plannedFinish,
  actual_finish: (task) => task.actualFinish,
  sla_finish_time: (task, data) => slaEnd(data, task.woId),
}

export const narrowedTasks = (data: Data, tasks: Task[], sent: Partial<TaskQuery>) =>
  ordered(
    data,
    tasks.filter(
      (task) =>
        suits(data, orderOfTask(task, data), sent) &&
        among(sent.woopWorkcenterIds, task.workCentreId) &&
        among(sent.woopPeopleIds, task.memberId) &&
        within(task.plannedStart, sent.schedualedStart, sent.schedualedEnd),
    ),
    taskColumns,
    orderOf(sent.orders),
  )

/** One page of records, each as its list shows it. */
export const shownPage = <Row, Shown>(rows: Row[], sent: Partial<Paged>, show: (row: Row) => Shown) => {
  const { data, totalSize } = pageOf(rows, sent)
  return { data: data.map(show), totalSize }
}

export const taskPage = ({ data, user, sent }: Pick<Call<TaskQuery>, 'data' | 'user' | 'sent'>, tasks: Task[]) =>
  shownPage(narrowedTasks(data, tasks, sent), sent, (task) => taskRow(data, task, user))
