/*
 * Puts together what is shown around a service request: its details, its time line, the work
 * orders that came from it, the fields of its form and the contract prices. requestRecord builds
 * the details in layers, where a later layer replaces an earlier one, and adds the readable texts
 * at the end. The detail comes as a list, which is empty for an external user who did not report
 * the request. Orders are found through the origins kept in books, either one step down or through
 * the whole chain.
 */
import { byId, type Data } from '../../data'
import type { Entry } from '../../data/base/catalogue'
import type { Person } from '../../data/people/people'
import { requestFields, requestRules } from '../../data/requests/request-types'
import type { ServiceRequest } from '../../data/requests/requests'
import { solutionFields } from '../../data/solutions/solutions'
import type { WorkOrder } from '../../data/tasks/work'
import { inLanguage, text } from '../../data/texts'
import { words, type Words } from '../../data/values'
import { get, paged } from '../../operation'
import { has } from '../look-ups'
import { memberName, orderRow, requestRow } from '../rows'
import { standing } from '../tasks/task-record'
import { linesOf, ordersFrom, overseerOf } from './books'

const area = 'tova_maint_pf'

/**
 * Readable names for the codes in warranty, maintenanceTime and appointmentCode, which share this
 * one table. The keys have to match the stored codes letter for letter, 'unknow' included; a code
 * that is not listed gives undefined.
 */
const texts: Record<string, Words> = {
  yes: words('保内', 'Under warranty'),
  no: words('保外', 'Out of warranty'),
  unknow: words('不确定', 'Not sure'),
  ANY: words('任意时间', 'Any time'),
  DESIGNATED: words('指定时间', 'At a set time'),
  point: words('时间点', 'At a time'),
  section: words('时间段', 'Within a period'),
}

const requestRecord = (data: Data, request: ServiceRequest, user: Person) => {
  const { language } = user
  // Gives an empty text for an id that is missing or not in the rows, so optional parts such as
  // customer or asset may hold '0' without harm.
  const nameOf = (rows: Pick<Entry, 'id' | 'name'>[], wanted?: string) =>
    rows.find(({ id }) => id === wanted)?.name[language] ?? ''
  // A request need not have an asset; the numbers below are then empty.
  const asset = data.assets.find(({ id }) => id === request.assetId)
  const reporter = byId(data.people, request.reporterId)
  const lines = linesOf(data, request.id)
  // Set when the user plans for a centre above one that answers for the request, and not when he
  // merely belongs to such a centre.
  const overseer = overseerOf(data, request, user)
  // The form stores srOrgId only when one was sent; otherwise the reporter's department stands in
  // for it.
  const orgId = String(request.more?.srOrgId ?? reporter.departmentId)
  // The order of the spreads matters. The rules of the type replace values of the row, and
  // request.more comes last to replace the defaults just before it. A request appointed for a
  // period, for example, starts with 'point' here and ends with the stored 'section'. A key in
  // request.more that shares its name with one above therefore wins.
  const record = {
    ...requestRow(data, request, user),
    ...requestRules[request.typeId],
    statusCode: request.status,
    description: request.description,
    creatorId: reporter.id,
    creatorName: reporter.name[language],
    srReporterId: reporter.id,
    mobile: reporter.phone,
    srOrgId: orgId,
    srOrgName: nameOf(data.departments, orgId),
    srTypeId: request.typeId,
    srTypeName: nameOf(data.requestTypes, request.typeId),
    professionalClassId: lines[0]?.classId ?? '0',
    professionalClassName: nameOf(data.classes, lines[0]?.classId),
    srSiteId: request.siteId,
    srSiteName: nameOf(data.sites, request.siteId),
    srPriorityId: request.priorityId,
    srPriorityName: nameOf(data.priorities, request.priorityId),
    srLocationId: request.locationId,
    srLocationName: nameOf(data.locations, request.locationId),
    srAssetId: request.assetId,
    srAssetName: nameOf(data.assets, request.assetId),
    srAssetDisplayName: nameOf(data.assets, request.assetId),
    srAssetNumber: asset?.number ?? '',
    srAssetDisplayNumber: asset?.number ?? '',
    assetLocationId: '0',
    customerId: request.customerId ?? '0',
    customerName: nameOf(data.customers, request.customerId),
    workCenterId: request.workCentreId,
    workCenterName: nameOf(data.workCentres, request.workCentreId),
    workCenterPeopleId: request.memberId ?? '0',
    workCenterPeopleName: memberName(data, request.memberId ?? '0', language),
    isUserSubWoCenter: !!overseer,
    userSubWoCenterId: overseer?.workCentreId ?? '0',
    srAcceptList: lines.map((line) => ({
      srAcceptId: line.id,
      statusCode: line.status,
      professionalClassId: line.classId,
      professionalClassName: nameOf(data.classes, line.classId),
      workcenterId: line.workCentreId,
      workcenterName: nameOf(data.workCentres, line.workCentreId),
      workcenterPeopleId: line.memberId,
      workcenterPeopleName: memberName(data, line.memberId, language),
    })),
    maintenanceTime: request.appointedTime ? 'DESIGNATED' : 'ANY',
    appointmentCode: request.appointedTime ? 'point' : '',
    startTime: request.appointedTime ?? '',
    needShut: !!request.needShut,
    shutdownTime: request.downtimeStart ?? '',
    warranty: '',
    mapLocation: { country: null },
    ...request.more,
  }
  // The texts are looked up in the finished record, after request.more has had its say; taken
  // earlier, an appointment for a period would read 'At a time'. The map is named as the source
  // only where a country was stored, since the default location has none.
  return {
    ...record,
    warrantyText: texts[record.warranty],
    maintenanceTimeText: texts[record.maintenanceTime],
    appointmentName: texts[record.appointmentCode],
    mapLocSourceName: record.mapLocation?.country ? text('地图位置', 'From the map') : '',
  }
}

/**
 * Lists each order directly before those that came from it. If a request leads to W1 and W3, and
 * W1 to W2, the result is W1, W2, W3. The recursion ends at orders without followers, so origins
 * must not run in a circle.
 */
const furtherDown = (data: Data, sourceId?: string): WorkOrder[] =>
  ordersFrom(data, sourceId).flatMap((order) => [order, ...furtherDown(data, order.id)])

const hour = text('小时', 'hour')

/**
 * Rows by group, with the group's name in both languages as the key. Names must differ, as a
 * repeated key would replace the earlier group. The operation turns the keys into the user's
 * language and hands the rows on as they are.
 */
const contractPrices = {
  [text('人工', 'Labour')]: [
    {
      lineName: text('机械维修工时', 'Mechanic'),
      lineNumber: 'L-01',
      price: 120,
      unit: hour,
      desc: text('工作日白班，夜班另加五成', 'On working days; half as much again at night'),
    },
    { lineName: text('电气维修工时', 'Electrician'), lineNumber: 'L-02', price: 130, unit: hour, desc: '' },
  ],
  [text('外协', 'Outside services')]: [
    {
      lineName: text('起重吊装', 'Lifting'),
      lineNumber: 'S-01',
      price: 400,
      unit: hour,
      desc: text('25 吨以内，含司机', 'Up to 25 tonnes, with a driver'),
    },
  ],
  '': [
    {
      lineName: text('市内交通', 'Travel in town'),
      lineNumber: 'T-01',
      price: 25.5,
      unit: text('次', 'times'),
      desc: '',
    },
  ],
}

/** One request with everything around it. */
export const operations = [
  get(area, 'getSrDetailList', ['srId'], ({ data, user, sent }) =>
    data.requests
      .filter(({ id, reporterId }) => id === sent.srId && (!user.external || reporterId === user.id))
      .map((request) => ({
        ...requestRecord(data, request, user),
        // The name comes in every language where the request has a customer.
        ...(has(data.customers, request.customerId) && {
          srName: { zh_CN: request.name, en_US: inLanguage(request.name, 'en_US') },
        }),
      })),
  ),

  get(area, 'getSrLogList', ['srId'], ({ data, user, sent }) =>
    data.requestLogs
      .filter(({ srId }) => srId === sent.srId)
      .map((log) => ({
        logText: log.text,
        logTime: log.time,
        logCreaterName: byId(data.people, log.personId).name[user.language],
        originalStatus: log.from,
        targetStatus: log.to,
        description: log.description,
      })),
  ),

  get(area, 'getWoListBySourceId', ['sourceType', 'sourceId', 'recursiveFlag', ...paged], ({ data, user, sent }) =>
    (sent.recursiveFlag ? furtherDown : ordersFrom)(data, sent.sourceId).map((order) => {
      // Brings the tasks along, which are widened below by the name of the person assigned and by
      // what the user's standing on each task is.
      const row = orderRow(data, order, user)
      const workOrderOperationDTOList = row.workOrderOperationDTOList.map((task) => ({
        ...task,
        woopWorkcenterPeopleName: memberName(data, task.woopWorkcenterPeopleId, user.language),
        userRestrict: standing(data, byId(data.tasks, task.woopId), user),
      }))
      // The widened tasks must come after the spread, or the row's own list would replace them.
      return { ...row, workOrderOperationDTOList }
    }),
  ),

  get(
    area,
    'getInterfaceTempByTypeAndDistrType',
    ['distrType', 'distrTypeTwo', 'woTypeId', 'mgmtClassId'],
    ({ sent }) => ({
      fieldRowDTOList:
        sent.distrType === 'tova_wo_solution' ? solutionFields : (requestFields[sent.woTypeId ?? ''] ?? []),
    }),
  ),

  get('tova_sr', 'getPriceRowList', ['assetId', 'siteId'], ({ user }) =>
    Object.fromEntries(Object.entries(contractPrices).map(([group, rows]) => [inLanguage(group, user.language), rows])),
  ),
]
