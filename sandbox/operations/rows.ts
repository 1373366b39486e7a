/*
 * Turns stored tasks, work orders, requests and alerts into the flat rows that lists show, with
 * ids resolved to names. The place and the tags are built by shared helpers and spread into the
 * larger rows, so the order of the spreads decides which value a repeated member ends up with.
 * Rows of work orders contain the rows of their tasks. Lookups made with `find` put up with a
 * missing row and give an empty text or undefined. The functions only read the data.
 */
import { byId, type Data } from '../data'
import type { Person } from '../data/people/people'
import type { Alert, ServiceRequest } from '../data/requests/requests'
import { alertStatuses, requestStatuses, taskStatuses } from '../data/statuses'
import type { Task, WorkOrder } from '../data/tasks/work'
import type { Language } from '../data/values'

/** Where something stands, as lists show it. */
const placeOf = ({ assets, locations }: Data, assetId: string, locationId: string, language: Language) => {
  // An id that matches nothing gives empty texts instead of an error, while `assetId` and
  // `locationId` are passed on as they came.
  const asset = assets.find(({ id }) => id === assetId)
  const location = locations.find(({ id }) => id === locationId)
  // Only the direct parent is shown. A location "Room 2" under "Hall A" reads "Hall A / Room 2";
  // without a parent the filter drops the gap and "Room 2" stands alone.
  const parent = locations.find(({ id }) => id === location?.parentId)
  return {
    assetId,
    assetName: asset?.name[language] ?? '',
    assetDisplayName: asset ? `${asset.name[language]} ${asset.number}` : '',
    icon: asset ? `icon-${asset.icon}` : '',
    locationId,
    locationName: location?.name[language] ?? '',
    locationMainDisplay: location ? [parent?.name[language], location.name[language]].filter(Boolean).join(' / ') : '',
    locationAuxDisplay: location?.number ?? '',
  }
}

/**
 * The id is that of a membership, not of a person, so the name is reached in two steps. An id
 * without a member, such as a '0' that no member bears, gives an empty text.
 */
export const memberName = ({ members, people }: Data, memberId: string, language: Language) => {
  const member = members.find(({ id }) => id === memberId)
  return member ? byId(people, member.personId).name[language] : ''
}

/** Who gets a task or a request: a person, or else a work centre. */
export const receiverName = (data: Data, { memberId, workCentreId }: Pick<Task, 'memberId' | 'workCentreId'>) => {
  // Returns the name in all its languages, unlike `memberName`, because log texts need the Chinese
  // and the English form at once. The work centre is looked up only when no member is found.
  const member = data.members.find(({ id }) => id === memberId)
  return member ? byId(data.people, member.personId).name : byId(data.workCentres, workCentreId).name
}

/** A work order that waits to be closed has a code of its own. */
export const orderStatus = ({ status }: WorkOrder) => (status === 'PRECLOSED' ? 'PRECLOSE' : status)

/** What the tags of a row tell: parts, shutdown, schedule. */
const tagsOf = (order: WorkOrder) => ({
  materialUpstatusCode: order.materialStatus,
  needShut: order.needShut,
  downtimeStart: order.downtimeStart,
  downtimeFinish: order.downtimeFinish,
  skdStatusCode: order.scheduling,
})

/** A task joined with its work order, as the lists of tasks show it. */
export const taskRow = (data: Data, task: Task, { language }: Person) => {
  // Place, type, priority and tags come from the order; the members that begin with `woop` come
  // from the task itself.
  const order = byId(data.workOrders, task.woId)
  const type = data.workOrderTypes.find(({ id }) => id === order.typeId)
  const priority = data.priorities.find(({ id }) => id === order.priorityId)
  // The order names a project task, and that task names its project. Without a project task both
  // names are empty and no project is looked up.
  const projectTask = data.projectTasks.find(({ id }) => id === order.projectTaskId)
  // `multiwoopFlag` counts this task too: an order with one task gives false, with two gives true.
  // For an order that is PRECLOSED, `woStatus` is sent as PRECLOSE, but its text is looked up
  // under the stored status, so the two must not be derived from each other.
  return {
    ...placeOf(data, order.assetId, order.locationId, language),
    ...tagsOf(order),
    woopId: task.id,
    woopNumber: task.number,
    woopName: task.name,
    woopStatus: task.status,
    woopStatusText: taskStatuses[task.status],
    woopWorkcenterId: task.workCentreId,
    woopWorkcenterPeopleId: task.memberId,
    woopSchedualedStart: task.plannedStart,
    woopSchedualedFinish: task.plannedFinish,
    woopActualStart: task.actualStart,
    woopActualFinish: task.actualFinish,
    multiwoopFlag: data.tasks.filter(({ woId }) => woId === order.id).length > 1,
    woId: order.id,
    woNumber: order.number,
    woName: order.name,
    woStatus: orderStatus(order),
    woStatusText: taskStatuses[order.status],
    woSchedualedStart: order.plannedStart,
    priorityBgColor: priority?.color,
    woPriorityBgColor: priority?.color,
    workordertypesIcon: type?.icon,
    workordertypesIconType: 'ICON',
    woTypeIcon: type?.icon,
    woTypeIconType: 'ICON',
    projectName: projectTask ? byId(data.projects, projectTask.projectId).name[language] : '',
    projectTastName: projectTask?.name[language] ?? '',
    actTypeName: data.activities.find(({ id }) => id === order.activityId)?.name[language],
    assembleFlag: order.assembly,
    appraisalResultsId: order.appraisalId,
  }
}

/** A work order with its tasks, as the lists of work orders show it. */
export const orderRow = (data: Data, order: WorkOrder, user: Person) => {
  // The whole user is kept as a parameter, not just the language, because `taskRow` takes it for
  // each task of the order.
  const { language } = user
  const type = data.workOrderTypes.find(({ id }) => id === order.typeId)
  const priority = data.priorities.find(({ id }) => id === order.priorityId)
  // `placeOf` comes first so that the `icon` further down, the one of the work order's type,
  // replaces the icon of the asset. `orderAsTaskRow` spreads the place once more at the end to get
  // the asset's icon back. Several values are sent under two names, such as `name` and `woName`,
  // and have to be changed in pairs.
  return {
    ...placeOf(data, order.assetId, order.locationId, language),
    ...tagsOf(order),
    woId: order.id,
    woNumber: order.number,
    name: order.name,
    woName: order.name,
    statusCode: orderStatus(order),
    statusName: taskStatuses[order.status],
    woStatus: orderStatus(order),
    woStatusText: taskStatuses[order.status],
    woTypeName: type?.name[language],
    // Work orders name the type's icon where tasks name the asset's.
    icon: type?.icon,
    iconType: 'ICON',
    workordertypesIcon: type?.icon,
    workordertypesIconType: 'ICON',
    priorityName: priority?.name[language],
    priorityColor: priority?.color,
    priorityBgColor: priority?.color,
    schedualedStart: order.plannedStart,
    woSchedualedStart: order.plannedStart,
    workcenterId: order.workCentreId,
    workcenterName: data.workCentres.find(({ id }) => id === order.workCentreId)?.name[language],
    workcenterPeopleId: order.memberId,
    workcenterPeopleName: memberName(data, order.memberId, language),
    assembleFlag: order.assembly,
    workOrderOperationDTOList: data.tasks
      .filter(({ woId }) => woId === order.id)
      .map((task) => taskRow(data, task, user)),
  }
}

/** A work order in a list of tasks: it names the icon of its asset, as they do. */
export const orderAsTaskRow = (data: Data, order: WorkOrder, user: Person) => ({
  ...orderRow(data, order, user),
  ...placeOf(data, order.assetId, order.locationId, user.language),
})

/**
 * Request rows use names of their own for the place, so single members of `placeOf` are copied
 * instead of spreading it. The type's icon is read directly, so the type has to exist, whereas a
 * missing priority only leaves the colour undefined.
 */
export const requestRow = (data: Data, request: ServiceRequest, { language }: Person) => {
  const place = placeOf(data, request.assetId, request.locationId, language)
  const type = byId(data.requestTypes, request.typeId)
  return {
    srId: request.id,
    srNumber: request.number,
    srName: request.name,
    srStatusCode: request.status,
    srStatusName: requestStatuses[request.status],
    srPriorityColor: data.priorities.find(({ id }) => id === request.priorityId)?.color,
    srReportTime: request.reportTime,
    srTypeIcon: type.icon,
    srTypeIconType: 'ICON',
    srAssetDisplayName: place.assetDisplayName,
    icon: place.icon,
    srLocationMainDisplay: place.locationMainDisplay,
    srLocationAuxDisplay: place.locationAuxDisplay,
  }
}

/**
 * The status name is already reduced to the user's language here, while request and task rows pass
 * on the entry of their status table whole. As with requests, the place is copied member by member
 * under the names this list uses.
 */
export const alertRow = (data: Data, alert: Alert, { language }: Person) => {
  const place = placeOf(data, alert.assetId, alert.locationId, language)
  const type = byId(data.alertTypes, alert.typeId)
  return {
    id: alert.id,
    number: alert.number,
    name: alert.name,
    status: alert.status,
    statusName: alertStatuses[alert.status][language],
    eventTime: alert.eventTime,
    alertTypeIcon: type.icon,
    alertTypeIconType: 'ICON',
    alertTypeGbColor: type.color,
    assetDisplayName: place.assetDisplayName,
    assetIcon: place.icon,
    locationMainDisplay: place.locationMainDisplay,
    locationAuxDisplay: place.locationAuxDisplay,
  }
}
