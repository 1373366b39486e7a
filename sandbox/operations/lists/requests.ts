/*
 * Lists service requests and asset alerts for the home page cards and the request list. Card lists
 * start from what dutiesOf finds for the user, while the request list starts from all requests
 * that its status group and the user's rights allow. Requests are then filtered and ordered by
 * narrowed, whatever names the query used, and cut into pages by shownPage.
 */
import type { Data } from '../../data'
import type { Alert, ServiceRequest } from '../../data/requests/requests'
import type { RequestStatus } from '../../data/statuses'
import { get, paged, post, type Asked } from '../../operation'
import { dutiesOf, type Duties } from '../home/duties'
import { among, holds, orderOf, within, type Paged } from '../lists'
import { alertRow, requestRow } from '../rows'
import { inPages, numberOf, ordered, shownPage, type Columns, type InPages } from './narrowing'

const area = 'tova_maint_pf'

const requestQuery = [
  'siteIds',
  'classIds',
  'typeIds',
  'srPriorityId',
  'srWorkCenterId',
  'srWorkCenterPeopleId',
  'srNumber',
  'createTimeStart',
  'createTimeEnd',
] as const

type RequestQuery = Asked<typeof requestQuery> & InPages

/**
 * The keys are the column names a caller may order by; ordered throws on a name that is not here.
 */
const columns: Columns<ServiceRequest> = {
  create_time: ({ reportTime }) => reportTime,
  report_date: ({ reportTime }) => reportTime,
  maintenance_time: ({ appointedTime }) => appointedTime ?? '',
  priority: ({ priorityId }, data) => numberOf(data.priorities, priorityId),
  number: ({ number }) => number,
  type: ({ typeId }, data) => numberOf(data.requestTypes, typeId),
}

const narrowed = (data: Data, requests: ServiceRequest[], sent: Partial<RequestQuery>) => {
  // A request without a known asset counts as class '0', and one without a member as member '0'.
  // They pass while nothing is asked for and drop out once a real id is.
  const chosen = requests.filter(
    (request) =>
      among(sent.siteIds, request.siteId) &&
      among(sent.classIds, data.assets.find(({ id }) => id === request.assetId)?.classId ?? '0') &&
      among(sent.typeIds, request.typeId) &&
      among(sent.srPriorityId, request.priorityId) &&
      among(sent.srWorkCenterId, request.workCentreId) &&
      among(sent.srWorkCenterPeopleId, request.memberId ?? '0') &&
      holds(request.number, sent.srNumber) &&
      within(request.reportTime, sent.createTimeStart, sent.createTimeEnd),
  )
  // Newest first unless the caller says otherwise. A member that is present but undefined still
  // replaces the default, and without orderBy the rows keep their stored order.
  return ordered(data, chosen, columns, { orderBy: 'create_time', sorter: 'desc', ...orderOf(sent.orders) })
}

const cardList = (name: string, pick: (duties: Duties) => ServiceRequest[]) =>
  get(area, name, [...requestQuery, ...inPages], ({ data, user, sent }) =>
    shownPage(narrowed(data, pick(dutiesOf(data, user)), sent), sent, (request) => requestRow(data, request, user)),
  )

/**
 * A type that is not listed here, or none at all, lets every status through.
 */
const srTypes: Record<string, RequestStatus[] | undefined> = {
  unassignedSr: ['SUBMITTED', 'APPROVED'],
  unCompletedSr: ['ACCEPTED'],
  completedAllSr: ['COMPLETED', 'CLOSED'],
}

const listQuery = [
  'srType',
  'orderField',
  'orderDirection',
  'type',
  'priority',
  'siteIds',
  'professionalClass',
  'workCenter',
  'workCenterPeople',
  'srNumber',
  'createtimeStartTime',
  'createtimeEndTime',
  ...paged,
] as const

interface AlertQuery extends Paged {
  alertTypeIds: string[]
  status: Alert['status'][]
  orders: unknown
}

const alertColumns: Columns<Alert> = {
  tova_event_time: ({ eventTime }) => eventTime,
  tova_latest_time: ({ latestTime, eventTime }) => latestTime ?? eventTime,
}

export const operations = [
  cardList('getSrPendingStatusList', (duties) => duties.openRequests),
  cardList('getSrByCurrentUserList', (duties) => duties.ownRequests),

  get(area, 'getSrTaskPage', listQuery, ({ data, user, sent }) => {
    // An external user sees just the requests they reported.
    const seen = data.requests.filter(
      ({ status, reporterId }) =>
        (srTypes[sent.srType ?? '']?.includes(status) ?? true) && (!user.external || reporterId === user.id),
    )
    // Translates this list's query into the names that narrowed reads; siteIds and srNumber
    // already match and come with the spread. Both members of orders are always set, so the
    // newest-first default does not apply here.
    const requests = narrowed(data, seen, {
      ...sent,
      typeIds: sent.type,
      srPriorityId: sent.priority,
      classIds: sent.professionalClass,
      srWorkCenterId: sent.workCenter,
      srWorkCenterPeopleId: sent.workCenterPeople,
      createTimeStart: sent.createtimeStartTime,
      createTimeEnd: sent.createtimeEndTime,
      orders: { orderBy: sent.orderField, sorter: sent.orderDirection },
    })
    return shownPage(requests, sent, (request) => {
      const row = requestRow(data, request, user)
      // The same values go out a second time under the names that this list uses.
      return {
        ...row,
        srStatus: row.srStatusCode,
        srStatusText: row.srStatusName,
        srPriorityBgColor: row.srPriorityColor,
        reportTime: row.srReportTime,
        srtypeIcon: row.srTypeIcon,
        srtypeIconType: row.srTypeIconType,
        assetDisplayName: row.srAssetDisplayName,
      }
    })
  }),

  post<AlertQuery>('tova_iot_platform', 'getAssetAlertListPage', ({ data, user, sent }) => {
    // The two filters treat an empty list differently: an empty status list lets nothing pass,
    // while empty alertTypeIds join to '' and let all pass. Closed alerts are already gone from
    // the duties, so asking for them finds none.
    const chosen = dutiesOf(data, user).alerts.filter(
      ({ status, typeId }) =>
        (!sent.status || sent.status.includes(status)) && among(sent.alertTypeIds?.join(), typeId),
    )
    // An order that names just a column keeps the descending direction.
    const order = { orderBy: 'tova_event_time', sorter: 'desc' as const, ...orderOf(sent.orders) }
    return shownPage(ordered(data, chosen, alertColumns, order), sent, (alert) => alertRow(data, alert, user))
  }),
]
