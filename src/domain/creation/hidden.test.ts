/*
 * Checks what orders, requests and their drafts send when a choice on the form hides part of it. A
 * test fills a form, changes its type, object, plan or source through the domain functions, and
 * then builds the records anew from that same form. Comparing records, not the form, shows both
 * what is held back and what the form still keeps for later. Cases with a source first lay its
 * values on the form, because a hidden value may be sent if it came from there.
 */
import { expect, test } from 'vitest'
import { newCost } from '../on-site/costs'
import { newTool } from '../on-site/tools'
import { serverTime } from '../server-time'
import { changePlan, layCarried, takeObject, takeType } from './choices'
import { sourceEntry } from './entry'
import { freshForm, type CreationForm } from './form'
import { objectOf } from './object'
import { draftRecord, orderRecord } from './order-record'
import { permittedPlanTypes, type PlanType } from './plan'
import { requestSwitches, selectMaintenanceTimeType } from './request-choices'
import { requestDraft, requestRecord } from './sent-request'
import { switchesOf, type FormType, type Switches } from './switches'

const now = serverTime('2025-03-10 12:00:00')
const creator = { id: 'user' }

/**
 * Together with an asset on the form, these rules bring up every block that the tests hide. A case
 * spreads this type and overrides one rule, so a difference in the record can come from that rule
 * alone.
 */
const showsAll: FormType = {
  id: 'all',
  name: 'Repair',
  customerConfig: 'NOT_REQUIRED',
  project_config: 'NOT_REQUIRED',
  failure_required: '1',
  appointment: true,
  warrenty_source: 'ASSET',
  tabConfig: { expense: true, tool: true },
}
const hidesAll: FormType = {
  id: 'none',
  name: 'Repair',
  shutdownTimeCtl: 'INVISIBLE',
  failure_required: '0',
}

/**
 * Laid on `params` as they are, so the names are those of the form; the spreads merely group them
 * by block.
 */
const values = {
  ...{ customerId: 'customer', contacts: 'Li', contactMobile: '139', contactOther: 'Gate 3' },
  ...{ projectId: 'project', projectTaskId: 'task', assetId: 'pump' },
  ...{ warranty: 'yes', maintenanceTime: 'DESIGNATED', appointmentCode: 'section' },
  ...{ startTime: '2025/03/11 08:00', finishTime: '2025/03/11 10:00' },
}
/**
 * One shared object on purpose: `withoutHidden` looks a hidden fault up among the source's faults
 * by identity, so an equal copy would not count as the same.
 */
const fault = { partName: 'Seal' }
const down = { choice: '0', downtimeStart: '2025/03/10 11:00', downtimeFinish: '' } as const

type Form = (type: FormType) => Switches
/**
 * Orders and requests read a type's rules differently, so request tests must pass
 * `requestSwitches` here and to `filled`; the default is the reading for orders.
 */
const choose = (form: CreationForm, type: FormType, switches: Form = switchesOf) =>
  takeType(form, type, switches(type), now)
const plan = (form: CreationForm, type: PlanType) => changePlan(form, { kind: 'type', type }, now)

/** Filled in by hand, under a type that shows all. */
const filled = (switches?: Form) => {
  // The type is taken first, so the values assigned afterwards overwrite whatever taking it has
  // put into `params`. `assetMalRelation` has to be true as well: the fault doesn't come from a
  // request, so without it `showsFaults` would be false even under the type that shows all.
  const form = freshForm(permittedPlanTypes(''))
  choose(form, showsAll, switches)
  Object.assign(form.params, values)
  return Object.assign(form, { needSaveMal: [fault], shutdown: down, assetMalRelation: true })
}

/**
 * The customer's id goes out under two names and turns to null, while the contact texts are sent
 * as they are and so turn to ''.
 */
const noPeople = { customer: null, usingOrg: null, contacts: '', contactMobile: '', contactOther: '' }
const noTimes = { appointmentCode: '', startTime: null, finishTime: null }
const noProject = { projectId: null, projectTaskId: null }

// Each row has the block's name, the rule that hides it and the members that must differ.
// `toEqual` treats an undefined member like an absent one, which is how `woFailures: undefined`
// stands for a record without that member.
test.each<[string, Partial<FormType>, object]>([
  ['customer and contact', { customerConfig: 'INVISIBLE' }, noPeople],
  ['project', { project_config: 'INVISIBLE' }, noProject],
  ['shutdown', { shutdownTimeCtl: 'INVISIBLE' }, { needShut: null, downtimeStart: null }],
  ['faults', { failure_required: '0' }, { woFailures: undefined }],
  ['warranty', { warrenty_source: 'INVISIBLE' }, { warranty: '' }],
])('An order and its draft leave a hidden %s alone behind; the former type has it again', (_, rules, left) => {
  const form = filled()
  const records = () => [orderRecord(form, creator), draftRecord(form, creator)]
  const sent = records()
  choose(form, { ...showsAll, ...rules })
  // Spreading `left` over the earlier records checks both directions: the hidden members are
  // emptied, and no other member has changed.
  expect(records()).toEqual(sent.map((record) => ({ ...record, ...left })))
  // This would fail if hiding had cleared the form itself and not just the copy that is sent.
  choose(form, showsAll)
  expect(records()).toEqual(sent)
})

// A request has its own empty forms: its fault list stays as [] where an order drops the member,
// and a hidden appointment falls back to 'ANY' with its code and times emptied.
test.each<[string, Partial<FormType>, object]>([
  ['customer', { customerConfig: 'INVISIBLE' }, { customerId: null }],
  ['appointment', { appointment: false }, { maintenanceTime: 'ANY', ...noTimes }],
  ['warranty', { warrenty_source: 'INVISIBLE' }, { warranty: '' }],
  ['shutdown', { shutdownTimeCtl: 'INVISIBLE' }, { needShut: null, shutdownTime: null }],
  ['faults', { failure_required: '0' }, { srFailureDTOList: [] }],
])('A request and its draft leave a hidden %s alone behind', (_, rules, left) => {
  const form = filled(requestSwitches)
  const records = () => [requestRecord(form, creator), requestDraft(form, creator)]
  const sent = records()
  choose(form, { ...showsAll, ...rules }, requestSwitches)
  expect(records()).toEqual(sent.map((record) => ({ ...record, ...left })))
})

const unseen = { ...noPeople, ...noProject, needShut: null, downtimeStart: null }
/**
 * The start was given as '2025/03/10 11:00' and is expected with ':00' added, since times are sent
 * with seconds.
 */
const kept = {
  ...{ customer: 'customer', contacts: 'Li', contactMobile: '139', contactOther: 'Gate 3' },
  ...{ projectId: 'project', projectTaskId: 'task', woFailures: [fault] },
  ...{ needShut: 1, downtimeStart: '2025/03/10 11:00:00' },
}

// A source with a status is a stored record, and counts only under its own type. In the third row
// the record is of type 'all' but 'none' is chosen, so its values are treated as leftovers and
// emptied. A link has no status and counts under whichever type is chosen.
test.each<[string, object, FormType, object]>([
  ['a link', {}, hidesAll, kept],
  ['a rejected order', { status: 'REJECTED', woTypeId: hidesAll.id }, hidesAll, kept],
  ['a rejected order of another type', { status: 'REJECTED', woTypeId: showsAll.id }, hidesAll, unseen],
  ['a draft', { status: 'DRAFT', woTypeId: hidesAll.id }, hidesAll, kept],
])('What came with %s', (_, given, type, sent) => {
  const form = filled()
  // The source carries the customer as `userOrgId`, not under the form's own name.
  const { customerId: userOrgId, ...others } = values
  const createWoParam = { ...others, userOrgId, needShut: 1, downtimeStart: down.downtimeStart, ...given }
  form.entry = sourceEntry({ createWoParam, sourceMalfunction: [fault] })
  layCarried(form, now)
  choose(form, type)
  expect(orderRecord(form, creator)).toMatchObject(sent)
  // 'Wang' is no longer the source's 'Li', so under a type that hides the contact it must not be
  // sent.
  form.params.contacts = 'Wang'
  expect(orderRecord(form, creator).contacts).toBe('')
})

test('What somebody has taken out of a draft is not sent, though the draft had it', () => {
  const createWoParam = { ...values, status: 'DRAFT', needShut: 1, shutdownTime: down.downtimeStart }
  // The draft's values are the same as those on the form, so the changes below are the sole reason
  // for a member to be emptied.
  const open = (switches?: Form) => {
    const form = filled(switches)
    form.entry = sourceEntry({ createWoParam })
    layCarried(form, now)
    return form
  }
  const request = open(requestSwitches)
  request.maintenanceTimeList = [{ value: 'ANY', name: 'any time' }]
  selectMaintenanceTimeType(request, 'ANY')
  expect(requestRecord(request, creator)).toMatchObject({ maintenanceTime: 'ANY', ...noTimes })

  const order = open()
  expect(orderRecord(order, creator)).toMatchObject({ needShut: 1 })
  // Without an asset the shutdown doesn't show, and it no longer counts as the draft's own either,
  // because that was for 'pump'.
  takeObject(order, objectOf({ locationId: 'hall' }))
  expect(orderRecord(order, creator)).toMatchObject({ needShut: null, downtimeStart: null })
})

test('Lines of finished work are sent with no other plan, but come back with theirs; stored ones stay in sight', () => {
  const form = filled()
  // Counts in the order issues, returns, costs, tools; `sent` gives them for the order and then
  // for its draft.
  const linesOf = ({
    woMaterials,
    woReturnMaterials,
    WoCostList,
    woToolEntryDTOList,
  }: ReturnType<typeof draftRecord>) =>
    [woMaterials, woReturnMaterials, WoCostList, woToolEntryDTOList].map(({ length }) => length)
  const sent = () => [linesOf(orderRecord(form, creator)), linesOf(draftRecord(form, creator))]
  plan(form, 'supplement')
  // The first issue is new; `woMaterialId` marks the second as one that the server has.
  form.materialsDemand = [{ itemsId: 'seal' }, { woMaterialId: 'stored' }]
  form.materialsReturn = [{ itemsId: 'old seal' }]
  form.WoCostList = [newCost('')]
  form.woToolEntryDTOList = [newTool('INPUT', '')]
  expect(sent()).toEqual([
    [2, 1, 1, 1],
    [2, 1, 1, 1],
  ])
  plan(form, 'undetermined')
  // With no finished work to report, only the stored issue passes: one of the two issues, and none
  // of the new lines.
  expect(sent()).toEqual([
    [1, 0, 0, 0],
    [1, 0, 0, 0],
  ])
  plan(form, 'supplement')
  expect(sent()[0]).toEqual([2, 1, 1, 1])
})
