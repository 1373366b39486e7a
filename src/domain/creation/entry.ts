import { referenceKey, stageRule, type ConfiguredField } from '../configured-fields'
import { collectionMembers, faultTypes, type FaultLine } from '../faults/fault-line'
import { isRecord, type Json } from '../json'
import { emptyTexts, textOf } from '../texts'
import { addressMembers, type AddressDetail } from './address'
import { storedAssignment, type Assignment, type ClassLine } from './assignment'
import type { Conversion } from './conversion'
import { paramMembers, type Params } from './params'
import { durationOf, minuteText, unitOf, type Plan } from './plan'
import { storedShutdown, type Shutdown } from './shutdown'
import { allTexts, givenTexts } from './texts'

/**
 * How a form was opened. Its query may come from a web page or a link, so nothing is taken as it stands: only the
 * members named here are read, each as the kind of value that it is.
 */

const settings = [
  /** The stored order that is edited, and its task. */
  'woId',
  'woopId',
  'sourceType',
  'sourceId',
  'relatedTypeCode',
  'copyObjects',
  'createMode',
  'fromFormId',
  'basicType',
] as const

const sourceMembers = ['sourceType', 'sourceReference', 'sourceCode', 'woChecklistId', 'woChecklistGroupId'] as const
const assignmentMembers = ['workcenterId', 'workcenterName', 'workcenterPeopleId', 'workcenterPeopleName'] as const
const faultMembers = [
  ...Object.values(collectionMembers),
  ...faultTypes.flatMap((level) => [`${level}Id`, `${level}Name`, `${level}Manual`]),
  ...['assetId', 'failuresetRelationId', 'bomLineId', 'bomLineName', 'description', 'woFailureId'],
]
const fieldMembers = [
  'fieldLogo',
  'fieldName',
  'fieldLabel',
  'fieldDefault',
  'fieldValueType',
  'tips',
  'value',
] as const

/** A configured field is sent under its own name, so one from outside must not bear that of a member that steers. */
const steering =
  /^(id|woId|billno|status|statusCode|woopStatus|saveWay|createrId|reporterId|participantIds|srAcceptList|orgId|siteId|(wo|sr)TypeId|__proto__)$/

export interface Entry extends Record<(typeof settings)[number], string> {
  /** False where the entry only proposes: what the lists don't offer is dropped, and the rest follows the choices. */
  carries: boolean
  params: Partial<Params>
  assignment: Partial<Assignment>
  /** The acceptance lines of a stored request. */
  classLines: ClassLine[]
  plan: Partial<Plan>
  shutdown?: Shutdown
  /** The order records finished work. */
  onlyRecorded: boolean
  addressDetail: Partial<AddressDetail>
  faults: FaultLine[]
  extendedFields?: ConfiguredField[]
  extFieldList: Record<'fieldKey' | 'id' | 'name' | 'number', string>[]
  sources: Partial<Record<(typeof sourceMembers)[number], string>>[]
  /** The request that the order is made of. */
  conversion?: Conversion
  /** The only types that may be chosen; empty for all. */
  defaultWoTypes: Record<'id' | 'name', string>[]
}

export const plainEntry = (): Entry => ({
  ...emptyTexts(settings),
  carries: false,
  params: {},
  assignment: {},
  classLines: [],
  plan: {},
  onlyRecorded: false,
  addressDetail: {},
  faults: [],
  extFieldList: [],
  sources: [],
  defaultWoTypes: [],
})

const recordOf = (value: unknown) => (isRecord(value) ? value : {})
const recordsOf = (value: unknown) => (Array.isArray(value) ? value.filter(isRecord) : [])

/** Web pages encode their JSON once more. Throws for what is none. */
const parsed = (text: string): unknown => JSON.parse(/^\s*[[{]/.test(text) ? text : decodeURIComponent(text))

/** The record in a value of the query; undefined when the query has none. Throws when it is broken. */
export const recordIn = (text: string | undefined) => {
  if (!text || text === 'undefined') return undefined
  const value = parsed(text)
  if (!isRecord(value)) throw new SyntaxError('No record')
  return value
}

const paramsOf = (given: Json) =>
  givenTexts(paramMembers, {
    ...given,
    status: given.status ?? given.statusCode,
    typeId: given.woTypeId ?? given.srTypeId,
    typeName: given.woTypeName ?? given.srTypeName,
    customerId: given.userOrgId ?? given.customerId,
    customerName: given.userOrgName ?? given.customerName,
  })

const classLineOf = (line: Json): ClassLine => {
  const texts = allTexts(['professionalClassId', 'professionalClassName', ...assignmentMembers], line)
  return {
    managementClassId: texts.professionalClassId,
    managementClassName: texts.professionalClassName,
    assignment: storedAssignment(texts),
  }
}

const planOf = (given: Json): Partial<Plan> => ({
  ...(!!textOf(given.skdStatus) && { skdStatus: textOf(given.skdStatus) }),
  ...('durationSchedualed' in given && { durationSchedualed: durationOf(given.durationSchedualed) }),
  ...('durationUom' in given && { durationUom: unitOf(given.durationUom) }),
  ...('schedualedStart' in given && { schedualedStart: minuteText(textOf(given.schedualedStart)) }),
  ...('schedualedFinish' in given && { schedualedFinish: minuteText(textOf(given.schedualedFinish)) }),
})

const addressIn = (given: Json) =>
  givenTexts(
    addressMembers,
    Object.fromEntries(Object.entries(given).map(([key, value]) => [key, value === '[]' ? '' : value])),
  )

const faultOf = (line: Json): FaultLine => {
  const { bomId, bomName } = givenTexts(['bomId', 'bomName'], line)
  return {
    ...givenTexts(faultMembers, line),
    // The server takes an empty list for none.
    ...(bomId !== undefined && { bomId: bomId || [], bomName: bomName || [] }),
    ...(line.isOver === true && { isOver: true }),
  }
}

const fieldOf = (given: Json): ConfiguredField => {
  const texts = allTexts([...fieldMembers, 'fieldsVisible', 'fieldsRequired', 'fieldsAvailable'], given)
  const byStage = stageRule(texts, '1')
  return {
    ...texts,
    key: texts.fieldLogo,
    fieldRowValueList: recordsOf(given.fieldRowValueList).map((choice) => allTexts(['lineName'], choice)),
    fieldVisible: (given.fieldVisible ?? byStage.fieldVisible) === 'Visible' ? 'Visible' : 'Hide',
    fieldRequired: (given.fieldRequired ?? byStage.fieldRequired) === 'Required' ? 'Required' : 'Optional',
    fieldEditable: (given.fieldEditable ?? byStage.fieldEditable) === true,
  }
}

/** A task's page hands its references over within their fields. */
const referencesIn = (data: Json) =>
  recordsOf(data.extendedFields)
    .filter(({ valueText }) => valueText)
    .map((field) => ({
      fieldKey: referenceKey(fieldOf(field)),
      id: field.value,
      name: field.valueText,
      number: field.valueNumber,
    }))

const sourcesOf = (data: Json) =>
  recordsOf(data.workOrderSources ?? data.srSources).map((source) => givenTexts(sourceMembers, source))

/** What another page, a web page or a link of the host hands over as `sourceData`. */
export const sourceEntry = (data: Json): Entry => {
  const given = recordOf(data.createWoParam)
  const fields = recordsOf(data.extendedFields)
    .map(fieldOf)
    .filter(({ fieldLogo }) => fieldLogo && !steering.test(fieldLogo))
  return {
    ...plainEntry(),
    ...givenTexts(settings, data),
    carries: true,
    params: paramsOf(given),
    assignment: givenTexts(assignmentMembers, given),
    classLines: recordsOf(given.managementClassArray).map(classLineOf),
    plan: planOf(given),
    shutdown: storedShutdown(given.needShut, textOf(given.downtimeStart ?? given.shutdownTime)),
    onlyRecorded: String(given.onlyRecorded) === 'true',
    addressDetail: addressIn(recordOf(data.addressDetail)),
    faults: recordsOf(data.sourceMalfunction).map(faultOf),
    extendedFields: fields.length ? fields : undefined,
    extFieldList: [...recordsOf(given.extFieldList), ...referencesIn(data)].map((value) =>
      allTexts(['fieldKey', 'id', 'name', 'number'], value),
    ),
    sources: sourcesOf(data),
  }
}

/** What the rule of an abnormal check item proposes as `checkData`. */
export const checkEntry = (data: Json): Entry => ({
  ...plainEntry(),
  sourceType: 'CLL',
  params: givenTexts(['siteId', 'typeId', 'priorityId'], data),
  assignment: givenTexts(assignmentMembers, data),
  sources: sourcesOf(data),
})

/** Throws when the query is broken. */
export const readEntry = (query: Readonly<Record<string, string | undefined>>): Entry => {
  const check = recordIn(query.checkData)
  const source = check ? undefined : recordIn(query.sourceData)
  const types = query.defaultWoTypeIds ? recordsOf(parsed(query.defaultWoTypeIds)) : []
  return {
    ...(check ? checkEntry(check) : source ? sourceEntry(source) : plainEntry()),
    defaultWoTypes: types.map((type) => allTexts(['id', 'name'], type)),
  }
}

export interface CheckedItem {
  woChecklistId: string
  name: string
  normalFlag?: string | null
  valueType?: string | null
  subCheckList?: CheckedItem[] | null
}

/** The abnormal items of a check group, those of its sub-groups included. */
export const abnormalItems = (items: readonly CheckedItem[]): { value: string; text: string }[] =>
  items.flatMap((item) => {
    if (item.valueType === 'CLASS') return abnormalItems(item.subCheckList ?? [])
    return item.normalFlag === 'false' ? [{ value: item.woChecklistId, text: item.name }] : []
  })
