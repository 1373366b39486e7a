import type { Dayjs } from 'dayjs'
import { isRecord } from '../json'
import { textOf } from '../texts'
import { onlyFloor } from './address'
import { ruledAssignment, unassigned, type Assignment, type ClassLine, type RuleRow } from './assignment'
import { proposeCountry, takePriority, takesContactOf } from './choices'
import { readEntry, recordIn, type Entry } from './entry'
import { isCopyLocked, isScanLocked, needsClass, type CreationForm } from './form'
import { noShutdown, reportedShutdown } from './shutdown'
import { switchesOf, shows, type FormType, type Switches } from './switches'
import { noWarranty, warrantyOf, type WarrantyPeriod } from './warranty'

/** What a service request does otherwise than an order with its entry and its choices. */

/** A user whom new requests take as their reporter and contact. */
export interface Reporter {
  id: string
  name: string
  phone: string
  orgId: string
  orgName: string
}

const filled = <Values extends object>(values: Values) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value)) as Partial<Values>

/** Causes and remedies of another record are none of this one. */
const unsolved = { causeId: null, causeName: '', causeManual: '', remedyId: null, remedyName: '', remedyManual: '' }

/**
 * Empty values make room for the defaults, and so does a name, unless a fault has given it. Nothing of an order is read.
 */
export const readRequestEntry = ({ checkData, sourceData }: Readonly<Record<string, string | undefined>>): Entry => {
  const entry = readEntry({ checkData, sourceData })
  const given = entry.carries && recordIn(sourceData)?.createWoParam
  const { srId, name, contacts = '', contactMobile = '' } = entry.params
  return {
    ...entry,
    shutdown:
      isRecord(given) && given.siteId ? reportedShutdown(given.needShut, textOf(given.shutdownTime)) : undefined,
    woId: '',
    sourceType: entry.carries ? '' : entry.sourceType,
    params: {
      ...filled({ ...entry.params, name: srId && entry.faults.length ? name : '' }),
      // Half a contact is not made whole with the user's own.
      ...(srId && (contacts || contactMobile) && { contacts, contactMobile }),
    },
    assignment: filled(entry.assignment),
    faults: entry.faults.map((line) => ({ ...line, assetId: entry.params.assetId, ...(!srId && unsolved) })),
  }
}

export const requestSwitches = (type: FormType): Switches => ({
  ...switchesOf(type),
  isFailureType: !!type.isFailure,
  workCenterByGis: type.workcenterByGis ? 'GIS_Only' : 'NONE',
  takesTypedCode: true,
  needsStreetAbroad: true,
  allAttachmentList: [],
})

export const comesFromCheck = ({ entry }: CreationForm) => entry.sources[0]?.sourceType === 'CLL'

export const offersRequestDraft = (form: CreationForm) =>
  !!form.params.typeId && !comesFromCheck(form) && (!form.params.srId || form.params.status === 'DRAFT')

export const takesSeveralClasses = ({ switches }: CreationForm) => switches.professionalConfig === 'REQUIRED_ITEMS'

export const fixedRequestChoices = (form: CreationForm, objectKeptFrom: readonly string[]) => {
  const { entry, params } = form
  const isChecksSite = !entry.carries && params.siteId === entry.params.siteId
  return {
    site: isChecksSite || (isScanLocked(form) && !objectKeptFrom.includes(entry.fromFormId)),
    type: entry.carries && params.typeId === entry.params.typeId,
  }
}

/** One line for each chosen class; one that was there stays. Where nobody may be picked, each has those that were copied. */
export const openClassLines = (form: CreationForm) => {
  const { managementClassId: ids, managementClassName: names } = form.params
  const before = new Map(form.managementClassArray.map((line) => [line.managementClassId, line.assignment]))
  form.managementClassArray = (ids ? ids.split(',') : []).map((id, at) => ({
    managementClassId: id,
    managementClassName: form.professionalList.find((one) => one.id === id)?.name ?? names.split(',')[at] ?? '',
    assignment: isCopyLocked(form) ? { ...form.assignment } : (before.get(id) ?? unassigned()),
  }))
}

/** Nobody sees any more whom the user has chosen. Whoever came with the form stays. */
const dropChosenCustomer = (form: CreationForm) => {
  if (form.params.customerId === (form.entry.params.customerId ?? '')) return
  Object.assign(form.params, { customerId: '', customerName: '' })
  const isHisAddress = !!form.addressDetail.customerAddId
  Object.assign(
    form,
    { customerContacts: [], customerAddressList: [] },
    isHisAddress && { addressDetail: onlyFloor(form.addressDetail) },
  )
  proposeCountry(form)
}

const takeReporterAsContact = (form: CreationForm, { id, name, phone, orgName }: Reporter) => {
  const { params, foundContacts } = form
  if (takesContactOf(form, id)) Object.assign(params, { contacts: name, contactMobile: phone })
  if (params.contacts === name) params.contactMainOrg = orgName
  foundContacts.set(name, id)
}

/** What is sent as the description while the form has no field for one. */
const describeByType = ({ entry, params, typeList }: CreationForm) => {
  const type = typeList.find(({ id }) => id === params.typeId)
  params.description = (entry.params.description ?? '') + (type?.descDefaultText ?? '')
}

/** The shutdown is asked anew under the next type. */
export const dropRequestType = (form: CreationForm) => void (form.shutdown = noShutdown())

export const takeRequestType = (form: CreationForm, reporter?: Reporter) => {
  describeByType(form)
  if (!shows(form.switches.customerConfig)) {
    dropChosenCustomer(form)
    if (reporter) takeReporterAsContact(form, reporter)
  }
  if (needsClass(form) && !form.managementClassArray.length) openClassLines(form)
}

/** The rules fill the line of each class, or else the request's one assignment. */
export const applyRequestRules = (form: CreationForm, rows: readonly RuleRow[], ofLines: readonly Assignment[]) => {
  const candidates = rows.length === 1 ? rows : rows.filter(({ srWcDefault }) => srWcDefault)
  if (!candidates[0]) return
  if (!needsClass(form)) {
    form.assignment = ruledAssignment(form.assignment, candidates[0], form.switches.workCenterControl)
    return
  }
  for (const line of form.managementClassArray) {
    const row = candidates.find(({ mgmtClassId }) => mgmtClassId === line.managementClassId)
    if (row && ofLines.includes(line.assignment)) line.assignment = ruledAssignment(line.assignment, row, '')
  }
}

/** What a request is sent with. Under a type that asks for no class, its one assignment is the first line's. */
export const acceptanceLines = (form: CreationForm): ClassLine[] => {
  const { managementClassArray: lines, params, switches, assignment } = form
  if (needsClass(form) && lines.length) return lines
  const managementClassId = shows(switches.professionalConfig) ? params.managementClassId : ''
  const [first = { managementClassId, managementClassName: '' }, ...others] = lines
  return [{ ...first, assignment }, ...others]
}

/** A period that runs now decides, else the last one, but not over what the user has chosen where he may. */
export const reworkWarranty = (form: CreationForm, periods: readonly WarrantyPeriod[], now: Dayjs) => {
  const { params, switches } = form
  const states = periods.map((period) => warrantyOf([period], switches.warrentyConfig, now))
  const state = states.find(({ warranty }) => warranty === 'yes') ?? states.at(-1)
  const isOwn = !!params.warranty && params.warranty === form.ownWarranty && switches.warrentySource !== 'LOCKED'
  if (!isOwn && (state || params.warranty === form.workedOutWarranty)) Object.assign(params, state ?? noWarranty)
  form.workedOutWarranty = state?.warranty ?? ''
  form.warrantyDisabled =
    switches.warrentySource === 'LOCKED' && periods.some((period) => period.effectiveStartDate || period.endDate)
}

/** The list begins with "any time" and "a set time"; what follows are the kinds of a set time. */
export const selectMaintenanceTimeType = (
  { params, maintenanceTimeList: [any, designated] }: CreationForm,
  value: string,
) =>
  Object.assign(
    params,
    value === any?.value
      ? { maintenanceTime: value, appointmentCode: '' }
      : { maintenanceTime: designated?.value ?? '', appointmentCode: value },
  )

export const asksForStart = ({ params, switches }: CreationForm) =>
  switches.appointment && params.maintenanceTime === 'DESIGNATED'

export const asksForFinish = (form: CreationForm) => asksForStart(form) && form.params.appointmentCode === 'section'

/** The end of the load: the carried lines, and the defaults for what is still empty. */
export const completeRequest = (form: CreationForm, reporter?: Reporter) => {
  const { entry, params } = form
  const [first] = entry.classLines
  if (first) {
    form.managementClassArray = entry.classLines.map((line) => ({ ...line }))
    form.assignment = { ...first.assignment }
  } else if (needsClass(form) && isCopyLocked(form)) openClassLines(form)

  if (params.typeId && !form.priorityList.some(({ id }) => id === params.priorityId)) takePriority(form)
  params.maintenanceTime ||= 'ANY'
  describeByType(form)
  if (!reporter) return
  params.orgId ||= reporter.orgId
  // A customer's contact reports for himself; and one that was carried is not of the user's department.
  if (!form.customerContacts.some(({ contactName }) => contactName === params.contacts))
    params.reporterId ||= reporter.id
  if (params.contacts !== reporter.name) params.contactMainOrg = ''
}
