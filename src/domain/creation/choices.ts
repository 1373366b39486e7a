import type { Dayjs } from 'dayjs'
import { defaultCountry } from '../customers/address'
import type { FaultLine } from '../faults/fault-line'
import { dashed } from '../server-time'
import {
  addressAmong,
  addressOf,
  mainContact,
  regionText,
  streetOf,
  type CustomerContact,
  type CustomerInfo,
} from './address'
import { isEntered, storedAssignment, unassigned, type StandardActivity } from './assignment'
import { setFields, setReferences } from './fields'
import { cameWithRequest, isScanLocked, planTypesOf, type CreationForm, type Named, type Priority } from './form'
import { isStored } from './lines'
import { generateCreateName, nameByFault } from './naming'
import { assetNameDisplay, objectOf, type WorkObject } from './object'
import { durationOf, freshPlan, nextPlan, planTypeOf, unitOf, type Plan, type PlanEvent } from './plan'
import { countryMembers } from './regions'
import { chooseShutdown, isSameShutdown, isYes, noShutdown } from './shutdown'
import { shows, switchesOf, type FormType } from './switches'
import { noWarranty } from './warranty'

/** What each choice changes on a form. Nothing here asks the server; the session knows what to ask after which. */

const rename = (form: CreationForm) => void (form.params.name = generateCreateName(form.params))

/** The fault lines stay; whoever replaces the object drops those of the last one, too. */
export const takeObject = (form: CreationForm, object: WorkObject) => {
  const named = (one: WorkObject) => [one.assetId, assetNameDisplay(one), one.locationId, one.locationName].join()
  const isOther = named(object) !== named(form.params)
  Object.assign(form.params, object)
  if (isOther) rename(form)
  if (object.assetId || object.locationId) return
  // What belongs to an object can no longer be seen, and must not be sent.
  Object.assign(form, { assetMalRelation: false, malRelationFlag: false, showStandardOperation: false })
  takeActivityName(form)
}

export const takeClass = (form: CreationForm, chosen?: Named) => {
  Object.assign(form.params, { managementClassId: chosen?.id ?? '', managementClassName: chosen?.name ?? '' })
  if (!chosen) form.managementClassArray = []
}

/** Objects are offered by class. */
export const dropClass = (form: CreationForm) => {
  takeClass(form)
  if (!isScanLocked(form)) takeObject(form, objectOf())
}

export const takeSite = (form: CreationForm, site: Named, keepsObject: boolean) => {
  Object.assign(form.params, { siteId: site.id, siteName: site.name })
  form.assignment = unassigned()
  if (keepsObject) return
  takeObject(form, objectOf())
  takeClass(form)
  form.needSaveMal = []
}

const dropWarranty = (form: CreationForm) => {
  Object.assign(form.params, noWarranty)
  form.warrantyDisabled = false
}

/** What the last asset has brought goes with it; what somebody has chosen stays. */
export const dropFoundWarranty = (form: CreationForm) => {
  const { warranty } = form.params
  if (warranty === form.workedOutWarranty && warranty !== form.ownWarranty) dropWarranty(form)
}

/** Priority, activity, faults, lines, fields, assignment and customer outlast their type. */
export const dropType = (form: CreationForm, keepsObject = false) => {
  if (!keepsObject && (form.pkId || !isScanLocked(form))) dropClass(form)
  if (form.pkId) Object.assign(form, { pkId: '', attachList: [] })
  Object.assign(form.params, { typeId: '', typeName: '' })
  Object.assign(form, { switches: switchesOf(), skdMode: '', priorityList: [] })
  dropWarranty(form)
  rename(form)
}

/** Materials come from the site's own storerooms. */
const dropMaterials = (form: CreationForm) => {
  form.materialsDemand = form.materialsDemand.filter(isStored)
  form.materialsReturn = form.materialsReturn.filter(isStored)
}

export const dropSite = (form: CreationForm) => {
  Object.assign(form.params, { siteId: '', siteName: '' })
  Object.assign(form, { pkId: '', attachList: [], needSaveMal: [], assignment: unassigned(), typeList: [] })
  dropMaterials(form)
  dropType(form)
}

export const failureBound = ({ switches, params }: CreationForm) => (switches.isFailureType ? params.failureTime : '')

/** Work that is done at once leaves nothing to plan. */
const keepPlan = (form: CreationForm, plan: Plan) => {
  form.plan = plan
  if (plan.workPlanType !== 'immediate') form.ownPlans[plan.workPlanType] = plan
}

/** Answers with what the user has to be told. What belongs to another plan stays on the form, and isn't sent. */
export const changePlan = (form: CreationForm, event: PlanEvent, now: Dayjs) => {
  const own = event.kind === 'type' && form.ownPlans[event.type]
  if (own) return void (form.plan = own)
  // A shutdown that came with the form has no end, which nobody shall have to find out.
  if (event.kind === 'type' && event.type === 'supplement' && isSameShutdown(form.shutdown, form.entry.shutdown))
    form.shutdown = noShutdown()
  const { plan, notice } = nextPlan(form.plan, event, { now, failureTime: failureBound(form) })
  keepPlan(form, plan)
  return notice
}

/** Somebody has planned the work, in a way that the type offers. */
const isPlanned = (form: CreationForm) => {
  const { workPlanType } = form.plan
  return form.plan === form.ownPlans[workPlanType] && planTypesOf(form).some((type) => type === workPlanType)
}

const chooseFirstPlan = (form: CreationForm, now: Dayjs) => {
  const [type] = planTypesOf(form)
  if (type) form.plan = nextPlan(form.plan, { kind: 'type', type }, { now }).plan
}

export const takeType = (form: CreationForm, type: FormType, switches: CreationForm['switches'], now: Dayjs) => {
  const { params } = form
  Object.assign(params, { typeId: type.id, typeName: type.name })
  form.switches = switches
  params.description = (form.entry.params.description || type.descDefaultText) ?? ''
  if (switches.isFailureType) params.failureTime ||= now.format(dashed.second)
  rename(form)
  if (form.entry.woId) return

  form.skdMode = type.skdMode ?? ''
  // Nothing on the form can change the plan of a type that takes appointments only.
  if (form.skdMode === 'APPT_REQUIRED') form.plan = { ...freshPlan(), skdStatus: 'PENDING' }
  if (!isPlanned(form)) chooseFirstPlan(form, now)
}

export const takePriority = (form: CreationForm, priority?: Priority) => {
  const { id = '', name = '', description } = priority ?? {}
  Object.assign(form.params, { priorityId: id, priorityName: name, priorityDesc: description ?? '' })
}

/** Of a new list: the first of the wanted ones that it has, or its only one. */
export const priorityAmong = (list: readonly Priority[], ...wanted: (string | null | undefined)[]) =>
  list.length === 1 ? list[0] : wanted.map((id) => list.find((priority) => priority.id === id)).find(Boolean)

export const takeProject = (form: CreationForm, { id = '', name = '' }: Partial<Named>) => {
  Object.assign(form.params, { projectId: id, projectName: name, projectTaskId: '', projectTaskName: '' })
}

export const takeActivityName = (form: CreationForm, activity?: StandardActivity) => {
  Object.assign(form.params, { actId: activity?.actId ?? '', actName: activity?.name ?? '' })
}

/** A standard activity brings its priority, its duration, its people and its need for a shutdown. */
export const takeActivity = (form: CreationForm, activity: StandardActivity, changeWorkCenter: boolean, now: Dayjs) => {
  takeActivityName(form, activity)
  const priority = form.priorityList.find(({ id }) => id === activity.priorityId)
  if (priority && !form.ownPriorityId) takePriority(form, priority)
  if (!isPlanned(form)) {
    const durationSchedualed = durationOf(activity.durationStandard)
    form.plan = { ...form.plan, durationSchedualed, durationUom: unitOf(activity.durationUom, 'DAY') }
    chooseFirstPlan(form, now)
  }
  if (changeWorkCenter && !isEntered(form.assignment, form.switches.workCenterControl))
    form.assignment = { ...storedAssignment(activity), isProposed: true }
  if (shows(form.switches.shutdownTimeCtl)) return
  if (isYes(activity.needShut)) form.switches.shutdownTimeCtl = ''
  form.shutdown = chooseShutdown(form.shutdown, isYes(activity.needShut) ? '1' : '2')
}

export const takeCustomerContact = ({ params }: CreationForm, { contactName, contactPhone }: CustomerContact) => {
  Object.assign(params, { contacts: contactName ?? '', contactMobile: contactPhone ?? '', contactMainOrg: '' })
}

/** Whom the app has found makes room for somebody else's contact. Whom the user has typed stays. */
export const takesContactOf = ({ params, foundContacts }: CreationForm, ownerId: string) => {
  const contact = params.contacts || params.contactMobile
  return !contact || ![undefined, ownerId].includes(foundContacts.get(contact))
}

export const takeContact = (form: CreationForm, info: CustomerInfo) => {
  const { customerId } = form.params
  const contact = mainContact(info)
  if (contact && takesContactOf(form, customerId)) {
    takeCustomerContact(form, contact)
    form.params.reporterId = ''
  }
  for (const { contactName, contactPhone } of info.contacts ?? [])
    for (const text of [contactName, contactPhone]) if (text) form.foundContacts.set(text, customerId)
}

/** A region or a street of the user's own: neither a customer's, nor the country that every address starts with. */
const hasOwnAddress = ({ addressDetail, countryList }: CreationForm) => {
  const place = regionText(addressDetail) + addressDetail.address
  return !addressDetail.customerAddId && !!place && place !== defaultCountry(countryList)?.name
}

/** They are kept under a type that hides the address, too: the next type may show it. */
export const takeCustomerAddresses = (form: CreationForm, { addresses }: CustomerInfo) => {
  const isOwn = hasOwnAddress(form)
  form.customerAddressList = (!isOwn && addresses) || []
  if (!isOwn) form.addressDetail = addressAmong(form.customerAddressList, form.addressDetail)
}

/** An order that comes from a request keeps its name, and a type without faults is named after none. */
export const setFaults = (form: CreationForm, lines: FaultLine[], separator: ' / ' | '/') => {
  form.needSaveMal = lines
  if (form.entry.sourceType === 'SR') return
  const takesNone = form.params.typeId && form.switches.addMalfunctionFlag === '0'
  if (lines[0] && !takesNone) form.params.name = nameByFault(form.params, lines[0], separator)
  else rename(form)
}

/** The faults of another object go, but for those of the request that the order is made of. */
export const dropAddedFaults = (form: CreationForm) => {
  const ofRequest = form.needSaveMal.filter(cameWithRequest)
  const added = form.needSaveMal.filter((line) => !cameWithRequest(line))
  if (!added.length) return
  const stays = ({ assetId }: FaultLine) => !!assetId && assetId === form.params.assetId
  setFaults(form, added.filter(stays), ' / ')
  form.needSaveMal.unshift(...ofRequest)
}

/** Only an order that says so records finished work, although that has the schedule state of work done at once. */
const layPlan = (form: CreationForm, now: Dayjs) => {
  const { plan, onlyRecorded } = form.entry
  const offered = planTypesOf(form)
  const ahead = offered.filter((type) => type !== 'supplement')
  const type = onlyRecorded ? 'supplement' : offered.length > 1 && planTypeOf(plan.skdStatus ?? '', ahead)
  if (type) form.plan = nextPlan(form.plan, { kind: 'type', type }, { now }).plan
  // A state that none of the offered plan types stands for would be sent unseen.
  Object.assign(form.plan, plan, offered.length > 1 && !type && { skdStatus: form.plan.skdStatus })
  // A mere state is no plan that somebody has made.
  if (plan.durationSchedualed) keepPlan(form, form.plan)
}

/** A carried address that is none of the customer's is shown, and can be changed, as one that was typed. */
const layAddress = (form: CreationForm) => {
  const carried = addressOf(form.entry.addressDetail)
  if (!carried.countryName && !carried.address) return
  const listed = form.customerAddressList.find(
    (one) => one.addressId === carried.customerAddId || (!!carried.address && streetOf(one) === carried.address),
  )
  form.addressDetail = { ...carried, customerAddId: listed?.addressId ?? '' }
  if (!listed) form.customerAddressList = []
}

/** An address without a country is taken to be at home; a foreign one stays foreign. */
export const proposeCountry = ({ countryList, addressDetail, customerAddressList }: CreationForm) => {
  const home = defaultCountry(countryList)
  if (home && !addressDetail.countryName && !customerAddressList.length)
    Object.assign(addressDetail, countryMembers(home))
}

/** The last step of a load: what the entry carries wins over all that types and rules have proposed. */
export const layCarried = (form: CreationForm, now: Dayjs) => {
  const { entry, params } = form
  const { siteId, siteName, typeId, typeName, name } = params
  // Site and type count only where the lists offer them, and by the names that these give them.
  Object.assign(params, entry.params, { siteId, siteName, typeId, typeName, name: entry.params.name || name })
  const priority = form.priorityList.find(({ id }) => id === params.priorityId)
  if (priority) takePriority(form, priority)
  // What it brings is in the carried values, as the user has left it.
  const activity = form.activityList.find(({ actId }) => actId === params.actId)
  if (activity) takeActivityName(form, activity)
  if ('workcenterId' in entry.assignment) form.assignment = storedAssignment(entry.assignment)
  if (entry.shutdown) form.shutdown = { ...entry.shutdown }
  if (entry.extendedFields) setFields(form, entry.extendedFields)
  form.needSaveMal = [...entry.faults]
  setReferences(form, entry.extFieldList)
  layPlan(form, now)
  layAddress(form)
}
