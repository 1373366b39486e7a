/*
 * Builds the opening data of a creation form out of a task. The tables pair form members with task
 * members, and `copied` and `addressOf` read them group by group. Drafts and rejected orders take
 * nearly everything through `wholeOrder`, while related records and those offered by a check rule
 * take only the groups that the type's switches let through. Nothing is kept between calls, and
 * keys for the configured fields come from the caller's `newKey`.
 */
import type { FollowUpOffer } from '../checks/rules'
import {
  configuredMember,
  creationStage,
  stageRule,
  withDescription,
  type ConfiguredField,
  type FieldDescription,
} from '../configured-fields'
import type { FaultLine } from '../faults/fault-line'
import type { MapLocation, RelatedType, TaskRecord } from '../tasks/task-record'
import type { Text } from '../texts'

/** The `sourceData` with which a task opens a creation form: to go on with its own order, or to begin a related record. */

/** Members of the form, each with that of the task that fills it. */
const members = {
  site: { siteId: 'woSiteId', siteName: 'woSiteName' },
  identity: {
    billno: 'woNumber',
    status: 'woStatusCode',
    name: 'name',
    woTypeId: 'woTypeId',
    woTypeName: 'woTypeName',
  },
  priority: { priorityId: 'woPriorityId', priorityName: 'woPriorityName', priorityDesc: 'woPriorityDescription' },
  project: {
    projectId: 'woProjectId',
    projectName: 'woProjectName',
    projectTaskId: 'woProjectTaskId',
    projectTaskName: 'woProjectTaskName',
  },
  customer: { userOrgId: 'customerId', userOrgName: 'customerName' },
  contact: { contacts: 'woContacts', contactMobile: 'woContactMobile' },
  contactOther: { contactOther: 'woContactOther' },
  asset: {
    assetId: 'woAssetId',
    assetName: 'woAssetName',
    assetNameplate: 'woAssetNameplate',
    treeAssetDisplay: 'treeAssetDisplay',
  },
  assetDisplay: {
    assetNumber: 'woopAssetNumber',
    assetDisplayName: 'assetDisplayName',
    assetDisplayNumber: 'assetDisplayNumber',
  },
  location: { locationId: 'woLocationId', locationName: 'woLocationName' },
  locationDisplay: { locationMainDisplay: 'woopLocationMainDisplay', locationAuxDisplay: 'woopLocationAuxDisplay' },
  plan: {
    schedualedStart: 'woSchedualedStart',
    schedualedFinish: 'woSchedualedFinish',
    durationSchedualed: 'woDurationSchedualed',
    durationUom: 'woDurationUom',
  },
  terms: {
    warranty: 'warranty',
    needShut: 'woNeedShut',
    downtimeStart: 'woDowntimeStart',
    skdStatus: 'skdStatusValue',
  },
  orderStaff: {
    workcenterId: 'woWorkcenterId',
    workcenterName: 'woWorkcenterName',
    workcenterPeopleId: 'woWorkcenterPeopleId',
    workcenterPeopleName: 'woWorkcenterPeopleName',
  },
  taskStaff: {
    workcenterId: 'woopWorkcenterId',
    workcenterName: 'woopWorkcenterName',
    workcenterPeopleId: 'woopWorkcenterPeopleId',
    workcenterPeopleName: 'woopWorkcenterPeopleName',
  },
  class: { managementClassId: 'professionalClassId', managementClassName: 'professionalClassName' },
  draft: { onlyRecorded: 'onlyRecorded', extFieldList: 'extFieldList' },
} as const satisfies Record<string, Record<string, keyof TaskRecord>>

/**
 * The form's name stands on the left, the map location's on the right. `satisfies` makes the
 * compiler reject a source that `MapLocation` doesn't have.
 */
const addressMembers = {
  address: 'addressName',
  longitude: 'mapLng',
  latitude: 'mapLat',
  countryName: 'country',
  provinceName: 'province',
  cityName: 'city',
  addressDesc: 'addressDesc',
  customerAddId: 'customerAddId',
} as const satisfies Record<string, keyof MapLocation>

/**
 * Only null and undefined give way to `none`; 0, false and an empty text are kept. Each member of
 * the table gets an entry even without a value, so when spread it also overwrites an earlier
 * member of that name.
 */
const filled = <Source extends object>(from: Source, table: Readonly<Record<string, keyof Source>>, none?: null | '') =>
  Object.entries(table).map(([member, source]) => [member, from[source] ?? none] as const)

/**
 * A group may be false, which lets callers write a condition in front of its name. Where two
 * groups fill the same member the later one wins: `orderStaff` and `taskStaff` share all their
 * members, so take just one of them.
 */
const copied = (task: TaskRecord, groups: readonly (keyof typeof members | false)[], none?: null) =>
  Object.fromEntries(groups.flatMap((group) => (group ? filled(task, members[group], none) : [])))

/**
 * Spreading null, undefined or false gives an empty object, so without a place the result still
 * has all the address members, each set to `none`.
 */
const addressOf = (place?: MapLocation | null | false, none?: null | '') =>
  Object.fromEntries(filled({ ...place } as MapLocation, addressMembers, none))

/**
 * The picture is the last two characters of the name: "Martin" gives "in", and no person gives an
 * empty text. Pass the same person whose staff members are copied, or picture and name disagree.
 */
const shownTexts = (task: TaskRecord, person?: Text) => ({
  description: task.woDescription ?? '',
  warrantyText: task.warrantyText?.zh_CN,
  userPictureType: 'text',
  userPicture: (person ?? '').slice(-2),
})

/**
 * The stage rule is spread last and so overrides the field's own settings. The fields are copied,
 * which leaves those of the task unchanged.
 */
const forCreation = <Field extends FieldDescription>(fields: readonly Field[], newKey: () => string) =>
  fields.map((field) => ({ ...field, key: newKey(), ...stageRule(field, creationStage) }))

/**
 * Staff and picture are both those of the order, not of the task. An empty `failureTime` becomes
 * undefined too, whereas `actId` keeps an empty text.
 */
const wholeOrder = (task: TaskRecord) => ({
  ...copied(task, ['identity', 'site', 'priority', 'project', 'customer', 'contact', 'asset', 'location']),
  ...copied(task, ['class', 'contactOther', 'terms', 'orderStaff']),
  // A plan without a duration stays so.
  ...copied(task, ['plan'], null),
  actId: task.actId ?? undefined,
  // An order without one starts with the present time, as a new one does.
  failureTime: task.failureTime || undefined,
  ...shownTexts(task, task.woWorkcenterPeopleName),
})

/** To go on with a draft: the former entries under the form's own names. */
export const draftRequest = (
  task: TaskRecord,
  parts: { faults: readonly FaultLine[]; fields: readonly FieldDescription[] },
  { descriptionLabel, newKey }: { descriptionLabel: string; newKey: () => string },
) => {
  // `configuredMember` looks values up in this copy, which also holds the description under the
  // form's name for it.
  const record = { ...task, description: task.woDescription ?? '' }
  // The value is set after `forCreation`, so the task's own entry replaces any that the field
  // brought along. Each fault is given the order's asset, and missing address parts become empty
  // texts.
  return {
    createWoParam: { ...wholeOrder(task), ...copied(task, ['draft']) },
    woId: task.woId,
    woopId: task.woopId,
    addressDetail: addressOf(task.mapLocation, ''),
    sourceMalfunction: parts.faults.map((fault) => ({ ...fault, assetId: task.woAssetId })),
    extendedFields: forCreation(withDescription(parts.fields, descriptionLabel), newKey).map((field) => ({
      ...field,
      value: configuredMember(record, field.fieldLogo),
    })),
  }
}

/**
 * The lists are read-only here, so the builders below hand on new arrays; the fault lines inside
 * them are still the same objects.
 */
interface OpenTask {
  taskDetailData: TaskRecord
  taskMalfunction: readonly FaultLine[]
  extendedFields: readonly ConfiguredField[]
}

/** To mend a rejected work order. What follows the first "&" of its description is the server's own addition. */
export const editRequest = ({ taskDetailData: task, ...parts }: OpenTask, newKey: () => string) => ({
  createWoParam: { ...wholeOrder(task), description: (task.woDescription ?? '').split('&')[0] },
  woId: task.woId,
  addressDetail: addressOf(task.mapLocation),
  sourceMalfunction: [...parts.taskMalfunction],
  extendedFields: forCreation(parts.extendedFields, newKey),
})

/** The switches of the type that is to be created. */
export type TargetType = Partial<
  Record<
    | 'id'
    | 'location_config'
    | 'asset_config'
    | 'addressConfig'
    | 'customerConfig'
    | 'project_config'
    | 'failure_required',
    Text
  >
>

/**
 * Any other order type is treated as a work order.
 */
export const leadsToRequest = ({ orderType }: Pick<RelatedType, 'orderType'>) =>
  orderType === 'tova_servicerequesttypes'

/** To begin a request or a work order that follows from a task. Of a type that is not found, no switch is on. */
export const relatedRequest = (
  { taskDetailData: task, taskMalfunction, extendedFields }: OpenTask,
  entry: RelatedType,
  target: TargetType | undefined,
  newKey: () => string,
  /** A work order also takes over description, priority, terms, faults and fields, even where the entry doesn't say. */
  copiesWork = true,
) => {
  const isRequest = leadsToRequest(entry)
  // The entry's own word comes first. If it is empty, a work order that takes over work counts as
  // "DEFAULT" and copies, while a request, or an order with `copiesWork` false, copies nothing.
  // "NONE" is not in the list and so stops copying for both.
  const copies = ['EQUAL', 'DEFAULT'].includes(entry.copyObjects || (isRequest || !copiesWork ? '' : 'DEFAULT'))
  // A switch that is missing from a known type counts as on, since only "INVISIBLE" turns it off.
  const takes = (part: keyof TargetType) => copies && !!target && target[part] !== 'INVISIBLE'
  // The site is taken over even when nothing else is copied.
  const objects = copied(task, [
    'site',
    ...(takes('location_config') ? (['location', 'locationDisplay'] as const) : []),
    ...(takes('asset_config') ? (['asset', 'assetDisplay'] as const) : []),
  ])
  // `copyObjects` goes on as the entry has it, without the default worked out above.
  const common = {
    addressDetail: addressOf(takes('addressConfig') && task.mapLocation, null),
    relatedTypeCode: entry.type,
    copyObjects: entry.copyObjects,
  }
  const sources = [{ sourceType: 'WO', sourceReference: task.woId, sourceCode: entry.type }]

  // The customer is set whatever `copies` says, and no switch is asked. Contacts and the task's
  // staff come along only when copying.
  if (isRequest) {
    const type = { srTypeId: entry.orderTypeId, srTypeName: entry.orderTypeName }
    const customer = { customerId: task.customerId, customerName: task.customerName }
    const people = copied(task, copies ? ['contact', 'taskStaff'] : [])
    return { ...common, createWoParam: { ...objects, ...type, ...customer, ...people }, srSources: sources }
  }

  // The customer lands in `userOrgId` here, not in `customerId` as for a request. Staff follow
  // `copies` alone, but priority, terms, description and picture need `copiesWork` as well.
  const createWoParam = {
    ...objects,
    woTypeId: entry.orderTypeId,
    woTypeName: entry.orderTypeName,
    ...copied(task, takes('customerConfig') ? ['customer', 'contact'] : []),
    ...copied(task, [takes('project_config') && 'project']),
    ...copied(task, [copies && 'taskStaff']),
    ...(copies &&
      copiesWork && {
        ...copied(task, ['priority', 'terms']),
        ...shownTexts(task, task.woopWorkcenterPeopleName),
      }),
  }
  // Faults belong to the asset, so they are dropped when it isn't taken, even if the type allows
  // faults. A missing `failure_required` lets them through; only "0" stops them.
  return {
    ...common,
    createWoParam,
    workOrderSources: sources,
    sourceMalfunction:
      copiesWork && takes('asset_config') && target?.failure_required !== '0' ? [...taskMalfunction] : [],
    extendedFields: copies && copiesWork ? forCreation(extendedFields, newKey) : [],
  }
}

/**
 * Picks the members by name so that nothing else of the rule gets into the form, and renames
 * `priority` to what the form calls it.
 */
const ruleProposal = (rule: FollowUpOffer) => {
  const { priority: priorityId, workcenterId, workcenterName, workcenterPeopleId, workcenterPeopleName } = rule
  return { priorityId, workcenterId, workcenterName, workcenterPeopleId, workcenterPeopleName }
}

/** To begin the work order that a rule offers for a check item. The switches are those of the task's own type. */
export const checkOrderRequest = (
  { taskDetailData: task, taskMalfunction, extendedFields }: OpenTask,
  rule: FollowUpOffer,
  type: TargetType,
  newKey: () => string,
) => {
  // Without an id the type counts as unknown and every switch as off.
  const takes = (part: keyof TargetType) => !!type.id && type[part] !== 'INVISIBLE'
  // Priority and staff come from the rule, never from the task, and the picture is cut from the
  // rule's person to match. Site, terms and configured fields are taken whatever the switches say.
  return {
    createWoParam: {
      ...copied(task, ['site', 'terms', takes('project_config') && 'project']),
      ...copied(task, takes('location_config') ? ['location', 'locationDisplay'] : []),
      ...copied(task, takes('asset_config') ? ['asset', 'assetDisplay'] : []),
      ...copied(task, takes('customerConfig') ? ['customer', 'contact'] : []),
      ...ruleProposal(rule),
      ...shownTexts(task, rule.workcenterPeopleName),
      woTypeId: rule.woTypeId,
      woTypeName: rule.woType,
    },
    addressDetail: addressOf(takes('addressConfig') && task.mapLocation, null),
    copyObjects: '',
    sourceMalfunction: takes('asset_config') && type.failure_required !== '0' ? [...taskMalfunction] : [],
    extendedFields: forCreation(extendedFields, newKey),
    sourceType: 'CLL',
    workOrderSources: [{ sourceType: 'CLL', sourceReference: task.woId }],
  }
}

/** The `checkData` that begins the request which a rule offers for a check item. */
export const checkServiceRequest = (
  task: TaskRecord,
  rule: FollowUpOffer,
  source: { woChecklistId: string; woChecklistGroupId: string },
) => ({
  ...ruleProposal(rule),
  siteId: task.woSiteId,
  typeId: rule.srTypeId,
  srSources: [{ sourceType: 'CLL', sourceReference: task.woId, ...source }],
})
