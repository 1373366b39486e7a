/*
 * Builds the paged queries behind the home page's lists of tasks, work orders and requests. A
 * curried builder takes the operation and its fixed parameters first, then page, size and filter
 * at the call, so the service can hold ready-made functions. The order lists take the user's
 * places in work centres between size and filter. Tasks to accept and tasks to dispatch come from
 * one operation, told apart by the fixed `assignMethod`. The alerts go by POST to another area,
 * with the whole query as one object.
 */
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { AssetAlertRow, SrRow, TaskRow, WoRow } from '../home/home'

const area = '/kapi/app/tova_maint_pf'

interface Orders {
  orderBy: string
  sorter: 'asc' | 'desc'
}

/** Several ids are joined by ",". What is absent is not sent; an empty text is. */
type Filter<Key extends string> = Partial<Record<Key | 'siteIds' | 'classIds' | 'typeIds', string>> & {
  /**
   * A single order here, while the alerts take an array of them.
   */
  orders?: Orders
}

type WorkKey = 'priorityIds' | 'actTypeIds' | 'woNumber' | 'woName' | 'locationId' | 'schedualedStart' | 'schedualedEnd'

export type TaskFilter = Filter<WorkKey | 'woopWorkcenterIds' | 'woopPeopleIds'>
export type OrderFilter = Filter<WorkKey | 'workcenterIds'>
export type RequestFilter = Filter<
  'srPriorityId' | 'srWorkCenterId' | 'srWorkCenterPeopleId' | 'srNumber' | 'createTimeStart' | 'createTimeEnd'
>

interface AlertQuery {
  page: number
  size: number
  orders?: Orders[]
  alertTypeIds?: string[]
  status?: string[]
}

/**
 * The filter is spread last, so a key in it would win over a fixed parameter, `page` or `size` of
 * the same name. An absent filter adds nothing.
 */
const list =
  <Row, Sent extends object>(operation: string, fixed: object = {}) =>
  (page: number, size: number, filter?: Sent) =>
    http.get<PagedData<Row>>(`${area}/${operation}`, { page, size, ...fixed, ...filter })

/**
 * This only binds the row and filter types; the operation is still to be given.
 */
const tasks = list<TaskRow, TaskFilter>
const requests = list<SrRow, RequestFilter>

/** `workcenterPeopleIds`: the user's places in work centres. */
const orders =
  <Row>(operation: string) =>
  (page: number, size: number, workcenterPeopleIds?: string, filter?: OrderFilter) =>
    list<Row, OrderFilter>(operation, { workcenterPeopleIds })(page, size, filter)

/** The list of tasks under way names its columns after the work order. */
const byOrderColumns = ({ orders, ...filter }: TaskFilter = {}): TaskFilter => ({
  ...filter,
  orders: orders && { ...orders, orderBy: orders.orderBy.replace('workorder_operations.woop_', 'wo_') },
})

/** The lists behind the cards of the home page. */
export const classificationListService = {
  // A sort by "workorder_operations.woop_number" goes out as "wo_number"; names without that
  // prefix pass unchanged.
  getWoopGoingList: (page: number, size: number, filter?: TaskFilter) =>
    tasks('getWoopGoingList')(page, size, byOrderColumns(filter)),
  getWoopBeacceptedList: tasks('getWoopBeacceptedList', { assignMethod: 'SELF' }),
  getWoopDispatchingList: tasks('getWoopBeacceptedList', { assignMethod: 'MANUAL' }),
  getWoopNeedAssignList: tasks('GetWoopWRDList'),
  getWoopReportListApi: tasks('GetWoopReportListApi'),
  getWaitAcceptanceWoList: tasks('getConfirmedByMaintConfigApi'),
  getWoopParticipantsPageApi: tasks('getWoopParticipantsPageApi'),
  getMultiWoopList: orders<TaskRow>('getMultiWoopList'),
  getWaitCloseWoList: orders<WoRow>('GetWaitCloseWoList'),
  getSrPendingStatusList: requests('getSrPendingStatusList'),
  getSrByCurrentUserList: requests('getSrByCurrentUserList'),
  getAssetAlertListPage: (query: AlertQuery) =>
    http.post<PagedData<AssetAlertRow>>('/kapi/app/tova_iot_platform/getAssetAlertListPage', query),
}
