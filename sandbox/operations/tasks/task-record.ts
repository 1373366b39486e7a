/*
 * Builds the flat record that describes one task to one user, joining the task with its work
 * order, the order's type and the other rows both point to. The user decides two things here: the
 * language of names, and the standing, from which the approval flag follows. The task's place
 * among its order's tasks comes from the same list that tasksOf gives to callers. Values are laid
 * over one another from general to specific, so the order of the spreads is part of the result.
 */
import { byId, type Data } from '../../data'
import type { Person } from '../../data/people/people'
import { choices } from '../../data/tables'
import type { Task, WorkOrder } from '../../data/tasks/work'
import type { Words } from '../../data/values'
import { checkFieldsOf } from '../checks/rows'
import { memberName, orderStatus, taskRow } from '../rows'

/** What a user is to a task: the person of its order, a planner of its work centre, its own person, or anyone else. */
export const standing = (data: Data, task: Task, user: Person) => {
  // One person can have several member rows, so the checks below ask whether some row fits and
  // never rely on a single one.
  const own = data.members.filter(({ personId }) => personId === user.id)
  const order = byId(data.workOrders, task.woId)
  // The first fit wins, so the order of the checks is the order of rank. A planner named on the
  // order gets WO_MGR even if they also plan the task's centre; a member named there without the
  // planner mark falls through to the next checks. Both manager values end in "_MGR", which
  // taskRecord tests for hasApproval.
  if (own.some(({ id, planner }) => planner && id === order.memberId)) return 'WO_MGR'
  if (own.some(({ workCentreId, planner }) => planner && workCentreId === task.workCentreId)) return 'TASK_MGR'
  return own.some(({ id }) => id === task.memberId) ? 'TASK_OWNER' : 'VIEWER'
}

/**
 * Keeps the order of data.tasks, and placeAmong reads first and last from it.
 */
export const tasksOf = (data: Data, order: WorkOrder) => data.tasks.filter(({ woId }) => woId === order.id)

/**
 * Compares by identity, so the task must be the very object in the list; a copy would come out as
 * CENTER. Three tasks give START, CENTER and FINISH, and a lone one gives ONLY rather than START.
 */
const placeAmong = (tasks: Task[], task: Task) => {
  if (tasks.length === 1) return 'ONLY'
  return task === tasks[0] ? 'START' : task === tasks.at(-1) ? 'FINISH' : 'CENTER'
}

/**
 * Copied by name from the rules of the order's type; a rule that the type lacks comes out as
 * undefined.
 */
const typeMembers = [
  'woTypeClosedRules',
  'woTypeBasicType',
  'woTypeProject',
  'woTypeCustomerConfig',
  'woTypeBackupAsset',
  'woTypeCreateAsset',
  'woTypeAttClassList',
  'isLeaveSign',
  'isFailureType',
  'malFailureRequiredCode',
  'shutdownTimeCtl',
  'objectCheckFlag',
  'materialCheck',
]

/** A task joined with all of its work order. Orders that somebody has only begun to write lack much. */
export const taskRecord = (data: Data, task: Task, user: Person) => {
  const { language } = user
  const order = byId(data.workOrders, task.woId)
  const type = byId(data.workOrderTypes, order.typeId)
  // For links that may be absent: a missing id or row gives undefined, which name() turns into an
  // empty text.
  const find = <Row extends { id: string }>(rows: Row[], id?: string) => rows.find((row) => row.id === id)
  const name = (row?: { name: Words }) => row?.name[language] ?? ''
  const priority = find(data.priorities, order.priorityId)
  const asset = find(data.assets, order.assetId)
  const location = find(data.locations, order.locationId)
  const projectTask = find(data.projectTasks, order.projectTaskId)
  // An order has no link to a project of its own; it is reached through the project task, so
  // without that task the project stays empty too.
  const project = find(data.projects, projectTask?.projectId)
  const customer = find(data.customers, order.customerId)
  const reporter = byId(data.people, order.reporterId)
  const row = taskRow(data, task, user)
  const warranties = choices.get('tova_workorders//tova_warranty')!
  // The fallback is also a key into the choices table below, so its spelling has to stay that of
  // the table.
  const warranty = String(order.more?.warranty ?? 'unknow')
  // The task's own warranty wins, then the order's, then the fallback.
  const woopWarranty = String(task.more?.woopWarranty ?? warranty)
  // An order that can still be changed gives back whom it was meant for.
  const answerable = ['DRAFT', 'REJECTED'].includes(order.status) ? task : order
  // Later members win: the shared row comes first, and the "more" of order and task come last, so
  // they can replace even computed values. The task's planned duration is in hours with one
  // decimal: 08:00 to 09:30 is 5,400,000 ms, 15 after the rounded division, then 1.5. Both times
  // get a "Z" so that the machine's time zone plays no part, and an unreadable time gives NaN,
  // which becomes 0.
  return {
    ...row,
    ...Object.fromEntries(typeMembers.map((member) => [member, type.rules[member]])),
    name: order.name,
    woDescription: order.description,
    woopDescription: '',
    woopStatusCode: task.status,
    woStatusCode: orderStatus(order),
    userRestrict: standing(data, task, user),
    hasApproval: standing(data, task, user).endsWith('_MGR'),
    taskOrder: placeAmong(tasksOf(data, order), task),
    onlyRecorded: 'false',
    woPriorityId: order.priorityId,
    woPriorityName: name(priority),
    woPriorityDescription: name(priority),
    woPriorityColor: priority?.color ?? '',
    woTypeId: type.id,
    woTypeName: name(type),
    woTypeIsFailure: true,
    actId: order.activityId,
    woSiteId: order.siteId,
    woSiteName: name(find(data.sites, order.siteId)),
    woProjectId: project?.id ?? '0',
    woProjectName: name(project),
    woProjectNumber: projectTask?.number ?? '',
    woProjectTaskId: order.projectTaskId,
    woProjectTaskName: name(projectTask),
    customerId: customer?.id ?? '0',
    customerName: name(customer),
    customerNumber: customer?.number ?? '',
    professionalClassId: order.classId,
    professionalClassName: name(find(data.classes, order.classId)),
    woAssetId: order.assetId,
    woAssetName: name(asset),
    woAssetNameplate: asset?.nameplate ?? '',
    woopAssetId: order.assetId,
    woopAssetName: row.assetName,
    woopLocationName: row.locationName,
    woopAssetMapLocationId: '0',
    woopAssetNumber: asset?.number ?? '',
    woopAssetNameplate: asset?.nameplate ?? '',
    woopLocationNumber: location?.number ?? '',
    toolInputCtl: 'ALL',
    assetDisplayName: name(asset),
    assetDisplayNumber: asset?.number ?? '',
    treeAssetDisplay: 'NUMBER_NAME',
    woLocationId: order.locationId,
    woLocationName: name(location),
    woopLocationId: order.locationId,
    woopLocationMainDisplay: row.locationMainDisplay,
    woopLocationAuxDisplay: row.locationAuxDisplay,
    woopLocationCount: data.assets.filter(({ locationId }) => locationId === order.locationId).length,
    woSchedualedFinish: order.plannedFinish,
    woDurationSchedualed: 1,
    woDurationUom: 'HOUR',
    woopDurationSchedualed:
      Math.round((Date.parse(`${task.plannedFinish}Z`) - Date.parse(`${task.plannedStart}Z`)) / 360_000) / 10 || 0,
    woopDurationUom: 'HOUR',
    woContacts: name(reporter),
    woContactMobile: reporter.phone,
    woWorkcenterId: answerable.workCentreId,
    woWorkcenterName: name(find(data.workCentres, answerable.workCentreId)),
    woWorkcenterPeopleId: answerable.memberId,
    woWorkcenterPeopleName: memberName(data, answerable.memberId, language),
    woopWorkcenterName: name(find(data.workCentres, task.workCentreId)),
    woopWorkcenterPeopleName: memberName(data, task.memberId, language),
    warranty,
    warrantyText: warranties[warranty],
    woopWarranty,
    woopWarrantyText: warranties[woopWarranty],
    woNeedShut: order.needShut,
    woDowntimeStart: order.downtimeStart,
    skdStatusValue: order.scheduling,
    woSign: 'NO_REQUIRED',
    woSignMethods: [],
    offlineStatus: '',
    extFieldList: [],
    ...checkFieldsOf(data, order, language),
    ...order.more,
    ...task.more,
  }
}
