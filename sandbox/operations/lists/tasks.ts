/*
 * Serves the task lists: the home page cards, the planner's list, the user's own list, the search
 * and the calendar of days with work. Each operation first picks tasks, by the user's duties, by a
 * group of statuses or by the people named on them. The shared helpers of the narrowing module
 * then filter, sort and cut the page, so a request with filter names of its own is first
 * translated into the names that they read. What counts as the user's own is decided once, in
 * ownTasks, for the planner's list, the own list and the calendar alike.
 */
import { byId, type Data } from '../../data'
import type { Person } from '../../data/people/people'
import type { TaskStatus } from '../../data/statuses'
import type { Task } from '../../data/tasks/work'
import { get, post, searched, type Asked } from '../../operation'
import { dutiesOf, type Duties } from '../home/duties'
import { holds, type Order } from '../lists'
import { taskRow } from '../rows'
import { inPages, narrowedTasks, shownPage, taskPage, taskQuery, type TaskQuery } from './narrowing'

const area = 'tova_maint_pf'

const cardQuery = ['assignMethod', ...taskQuery, ...inPages] as const

/**
 * The pick sees the caller's duties and the query, and only has to choose the tasks; taskPage
 * applies the filters and paging of cardQuery to whatever it returns. A new card therefore needs
 * no more than a name and a pick.
 */
const cardList = (name: string, pick: (duties: Duties, sent: Partial<Asked<typeof cardQuery>>) => Task[]) =>
  get(area, name, cardQuery, (call) => taskPage(call, pick(dutiesOf(call.data, call.user), call.sent)))

const isIn =
  (...statuses: TaskStatus[]) =>
  (task: Task) =>
    statuses.includes(task.status)

/**
 * The statuses are listed one by one, so a status that is missing here counts as not open. It then
 * drops out of unassigned, assigned and assignedAll in the planner's list.
 */
const isOpen = isIn(
  'APPROVED',
  'WSCH',
  'DEPART',
  'INPRG',
  'PAUSE',
  'WPCOND',
  'WRD',
  'PRECANCEL',
  'REWORK',
  'RETAINING',
  'RETAINED',
)

/** How the planner's list groups the tasks; each is in one group. */
const taskTypes: Record<string, (task: Task) => boolean> = {
  allWoop: () => true,
  unsubmitted: isIn('DRAFT', 'REJECTED'),
  unaudited: isIn('SUBMITTED'),
  // A memberId of '0' means that nobody has the task. This group and the next two split the open
  // tasks without overlap: WSCH with '0' falls here, WSCH with a member under assignedUnDate, and
  // INPRG with a member under assigned.
  unassigned: (task) => isOpen(task) && task.memberId === '0',
  assignedUnDate: (task) => task.status === 'WSCH' && task.memberId !== '0',
  assigned: (task) => isOpen(task) && task.status !== 'WSCH' && task.memberId !== '0',
  completePendingClose: isIn('COMPLETED', 'PRECLOSED'),
  completeAll: isIn('CLOSED', 'CANCEL', 'UNABLE'),
}

/** The columns that the planner's list and that of the user's own tasks have other names for. */
const columnNames: Record<string, string> = {
  plan_start: 'schedualed_start',
  plan_end: 'schedualed_finish',
  actual_end: 'actual_finish',
  WOOP_PRIORITY_VALUE: 'priority',
  WOOP_WORKORDER_NUMBER: 'number',
  WOOP_WORKORDER_TYPE: 'type',
  WOOP_SCHEDUALED_START_TIME: 'schedualed_start',
  WOOP_SCHEDUALED_FINISH_TIME: 'schedualed_finish',
  WOOP_ACTUAL_FINISH_TIME: 'actual_finish',
}

/**
 * A column without an entry in columnNames keeps its name, and the direction is put in lower case.
 * For example, 'plan_end' and 'DESC' give orderBy 'schedualed_finish' and sorter 'desc'.
 */
const orderBy = (column = '', direction = 'asc') =>
  ({ orderBy: columnNames[column] ?? column, sorter: direction.toLowerCase() }) as Order

const plannerQuery = [
  'taskType',
  'orderField',
  'orderDirection',
  'type',
  'priority',
  'siteIds',
  'number',
  'name',
  'locationName',
  'professionalClass',
  'actType',
  'workCenter',
  'workCenterPeople',
  'woopSchedualedStartStartTime',
  'woopSchedualedStartEndTime',
  ...searched,
] as const

/**
 * Filters that can hold several values arrive here as arrays, while the narrowing helpers take
 * them as text joined by commas.
 */
type OwnQuery = Pick<TaskQuery, 'page' | 'size' | 'woName' | 'locationId' | 'schedualedStart' | 'schedualedEnd'> &
  Record<'woTypeIds' | 'woPriorityIds' | 'woSiteIds' | 'skdStatus' | 'woopStatusList' | 'orderList', string[]> &
  Record<
    'professionalClassId' | 'actTypeId' | 'workCenterId' | 'workCenterPeopleId' | 'billno' | 'calendarDate',
    string
  >

/**
 * A task is the user's own if its member or at least one of its participants is among the ids in
 * mine, so the same task can be in the lists of several people.
 */
export const ownTasks = (data: Data, user: Person) => {
  const { mine } = dutiesOf(data, user)
  return data.tasks.filter(({ memberId, participants }) => [memberId, ...participants].some((id) => mine.has(id)))
}

/** The work order's own place on the map, or that of its location: these lie some hundred metres apart. */
const positionOf = ({ locations, workOrders }: Data, task: Task) => {
  const { locationId, more } = byId(workOrders, task.woId)
  const own = more?.mapLocation as { mapLat?: unknown; mapLng?: unknown } | undefined
  // Only the latitude is tested: without one, the work order's own place is ignored and the
  // location decides.
  if (own?.mapLat) return { mapLat: own.mapLat, mapLng: own.mapLng }
  const at = locations.findIndex(({ id }) => id === locationId)
  // Locations are laid out in a grid of four columns by their index in the data. Index 5 is row 1,
  // column 1, which gives 28.2278 and 112.939. Inserting a location moves all those after it. An
  // unknown location gives no coordinates at all.
  return at < 0 ? {} : { mapLat: 28.226 + Math.floor(at / 4) * 0.0018, mapLng: 112.937 + (at % 4) * 0.002 }
}

/** A task as the user's own list and the search show it. */
export const ownRow = (data: Data, task: Task, user: Person) => {
  // The row of taskRow is kept whole, and some of its values are repeated under the other names
  // that these lists use. A change in taskRow thus reaches both names.
  const row = taskRow(data, task, user)
  return {
    ...row,
    ...positionOf(data, task),
    mapName: row.locationName,
    woopStatusCode: row.woopStatus,
    woopStatusName: row.woopStatusText,
    woPriorityColor: row.priorityBgColor,
    woopAssetName: row.assetName,
    woopAssetDisplayName: row.assetDisplayName,
    woopLocationName: row.locationName,
    woopLocationMainDisplay: row.locationMainDisplay,
    woopLocationAuxDisplay: row.locationAuxDisplay,
  }
}

export const operations = [
  cardList('getWoopGoingList', (duties) => duties.underWay),
  cardList('getWoopBeacceptedList', (duties, { assignMethod }) =>
    assignMethod === 'MANUAL' ? duties.toGiveOut : duties.toTake,
  ),
  cardList('GetWoopWRDList', (duties) => duties.toDecide),
  cardList('GetWoopReportListApi', (duties) => duties.reported),
  cardList('getConfirmedByMaintConfigApi', (duties) => duties.toAppraise),
  cardList('getWoopParticipantsPageApi', (duties) => duties.joined),

  get(area, 'getWoopTaskPage', plannerQuery, ({ data, user, sent }) => {
    // The type assignedAll depends on the user, which a predicate in taskTypes doesn't get, so it
    // is handled here. Without a type the request gets all tasks.
    const ofType =
      sent.taskType === 'assignedAll'
        ? ownTasks(data, user).filter(isOpen)
        : data.tasks.filter(taskTypes[sent.taskType ?? 'allWoop']!)
    // The keywords may match the task's name or the number of its work order. The location is
    // compared with the text shown in the row, so that row is built for the test, but only when a
    // location was asked for.
    const tasks = ofType
      .filter(({ name, woId }) => [name, byId(data.workOrders, woId).number].some((text) => holds(text, sent.keywords)))
      .filter((task) => !sent.locationName || holds(taskRow(data, task, user).locationMainDisplay, sent.locationName))
    // taskPage knows the filters by these names; a filter that the planner's list sends has no
    // effect there until it is carried over here.
    const query = {
      page: sent.page,
      size: sent.size,
      siteIds: sent.siteIds,
      typeIds: sent.type,
      priorityIds: sent.priority,
      classIds: sent.professionalClass,
      actTypeIds: sent.actType,
      woopWorkcenterIds: sent.workCenter,
      woopPeopleIds: sent.workCenterPeople,
      woNumber: sent.number,
      woName: sent.name,
      schedualedStart: sent.woopSchedualedStartStartTime,
      schedualedEnd: sent.woopSchedualedStartEndTime,
      orders: orderBy(sent.orderField, sent.orderDirection),
    }
    const page = taskPage({ data, user, sent: query }, tasks)
    // In this list skdStatus holds the code, so the value that taskPage put there is overwritten
    // last.
    return { ...page, data: page.data.map((row) => ({ ...row, skdStatus: row.skdStatusCode })) }
  }),

  post<OwnQuery>(area, 'getWoOperationList', ({ data, user, sent }) => {
    // The calendar date works as a prefix of the planned start: a whole date picks one day, and an
    // empty one lets each task pass. A status list that is left out doesn't filter, but an empty
    // list matches nothing.
    const own = ownTasks(data, user).filter(
      (task) =>
        task.plannedStart.startsWith(sent.calendarDate ?? '') &&
        (sent.woopStatusList?.includes(task.status) ?? true) &&
        (sent.skdStatus?.includes(byId(data.workOrders, task.woId).scheduling) ?? true),
    )
    // The renamed filters come after the spread, and lists are joined, so ['3', '7'] becomes
    // '3,7'. Only the first entry of orderList counts: 'plan_end DESC' is split at the space into
    // column and direction. Without an entry the tasks are sorted by planned start, ascending.
    const tasks = narrowedTasks(data, own, {
      ...sent,
      siteIds: sent.woSiteIds?.join(),
      typeIds: sent.woTypeIds?.join(),
      priorityIds: sent.woPriorityIds?.join(),
      classIds: sent.professionalClassId,
      actTypeIds: sent.actTypeId,
      woopWorkcenterIds: sent.workCenterId,
      woopPeopleIds: sent.workCenterPeopleId,
      woNumber: sent.billno,
      orders: orderBy(...(sent.orderList?.[0] ?? 'plan_start').split(' ')),
    })
    // The size stands before the spread, so it is only a default: a request without a size gets
    // all its tasks on one page.
    return shownPage(tasks, { size: tasks.length, ...sent }, (task) => ownRow(data, task, user))
  }),

  // The search goes through everybody's tasks.
  get(area, 'getWoOperationList', searched, ({ data, user, sent }) => {
    const found = data.tasks.filter((task) => {
      // Besides the two names, the search looks at the combined number: order 1001 with task 2 is
      // found by '1001-2'.
      const order = byId(data.workOrders, task.woId)
      return [task.name, order.name, `${order.number}-${task.number}`].some((text) => holds(text, sent.keywords))
    })
    return shownPage(found, sent, (task) => ownRow(data, task, user))
  }),

  get('tova_assets', 'GetWoCalendarList', ['year', 'month'], ({ data, user, sent: { year, month } }) => {
    // The first ten characters of a planned start are its date, and they must equal the text of
    // the days built below.
    const busy = new Set(ownTasks(data, user).map(({ plannedStart }) => plannedStart.slice(0, 10)))
    // Day 0 of a month is the last day of the month before. Date.UTC counts months from 0, so the
    // month as sent, counted from 1, already points to the next one: 2024 and 2 give 29. Using UTC
    // on both sides keeps the time zone from shifting the day.
    const length = new Date(Date.UTC(Number(year), Number(month), 0)).getUTCDate()
    // Only the day is padded here. The month goes in as it was sent, so it needs its leading zero
    // for the dates to be found in busy.
    const days = Array.from({ length }, (_, at) => `${year}-${month}-${String(at + 1).padStart(2, '0')}`)
    return { woCalendarResultList: days.map((date) => ({ date, hasWo: busy.has(date) ? '1' : '0' })) }
  }),
]
