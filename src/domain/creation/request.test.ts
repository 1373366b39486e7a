/*
 * Tests a service request from the data it is opened with to the record it is sent as. The helper
 * formOf runs the load steps in order: read the entry, take the type with the request's switches,
 * lay what was carried, then complete the defaults. The tests change the form as a user would and
 * look at requestRecord, requestDraft or the first gap. All of them share one fixed time and one
 * user, so that reporter, contact and time limits can be foretold.
 */
import { expect, test } from 'vitest'
import { firstGap } from '../ordered-checks'
import { serverTime } from '../server-time'
import { assignmentOf } from './assignment'
import { layCarried, takeClass, takeType } from './choices'
import { fieldsAtCreation } from './fields'
import { freshForm, type CreationForm } from './form'
import { requestChecks } from './request-checks'
import {
  applyRequestRules,
  completeRequest,
  openClassLines,
  readRequestEntry,
  requestSwitches,
  reworkWarranty,
  takeRequestType,
} from './request-choices'
import { requestDraft, requestRecord } from './sent-request'
import { chooseShutdown } from './shutdown'
import type { FormType } from './switches'

const now = serverTime('2025-03-10 12:00:00')
const user = { id: 'user', name: 'Min', phone: '138', orgId: 'desk', orgName: 'Desk' }

/** A form as its load leaves it. */
const formOf = (members: Partial<FormType> = {}, sourceData?: object) => {
  // The type list must be there before takeRequestType, which looks up the type's default text in
  // it. completeRequest comes last because it fills only what is still empty after the carried
  // values are laid.
  const form = freshForm()
  const type = { id: 'type', name: 'Fault', ...members }
  // Without data JSON.stringify gives undefined, so the entry is read as one that carries nothing.
  form.entry = readRequestEntry({ sourceData: JSON.stringify(sourceData) })
  form.typeList = [type]
  Object.assign(form.params, form.entry.params)
  takeType(form, type, requestSwitches(type), now)
  takeRequestType(form, user)
  if (sourceData) layCarried(form, now)
  completeRequest(form, user)
  return form
}

const chooseClasses = (form: CreationForm, ids: string) => {
  // The class ids are joined by ","; openClassLines splits them again and opens a line for each.
  takeClass(form, { id: ids, name: ids })
  openClassLines(form)
}

/**
 * Read from the sent record and not from the form, so a line without a work centre shows as null.
 */
const centresOf = (form: CreationForm) => requestRecord(form, user).srAcceptList.map((line) => line.workcenterId)

test('A request that lacks everything is told its gaps one by one, in their order', () => {
  // As the customer is shown here, takeRequestType does not make the user the contact, and both
  // contact members begin as gaps.
  const required = ['customerConfig', 'asset_config', 'location_config', 'addressConfig', 'shutdownTimeCtl']
  const form = formOf({
    ...Object.fromEntries(required.map((member) => [member, 'REQUIRED'])),
    professionalConfig: 'REQUIRED_ITEMS',
    failure_required: '2',
    isFailure: true,
    appointment: true,
  })
  const { params, addressDetail, shutdown } = form
  form.malRelationFlag = true
  form.extendedFields = fieldsAtCreation(
    [{ fieldLogo: 'shift', fieldName: '班次', fieldsVisible: '1', fieldsRequired: '1' }],
    '',
  )
  // The failure time is emptied to make it a gap. "DESIGNATED" asks for the start of the
  // appointment, and "section" for its finish as well.
  Object.assign(params, { failureTime: '', maintenanceTime: 'DESIGNATED', appointmentCode: 'section' })
  // The change is made only when the returned function is called. It writes to the very object
  // taken from the form above, so a step that replaced params or shutdown would leave the later
  // gaps open.
  const set =
    (holder: object, member: string, value = 'x') =>
    () =>
      Object.assign(holder, { [member]: value })
  // The line is looked up when the step runs, since the class lines exist only after the first gap
  // is mended.
  const assign = (at: number) => () => (form.managementClassArray[at]!.assignment = assignmentOf({ workCenterId: 'c' }))

  // Each row holds the gap expected next and the step that closes it. Two classes give two work
  // centre gaps in turn. The shutdown start is first set to 12:01, which is filled but a minute
  // after the fixed time, so the last check still objects until it becomes 12:00.
  const gaps: [field: string | undefined, words: string, mend: () => unknown][] = [
    [undefined, 'LBL_PRO_CLASSIFICATION', () => chooseClasses(form, 'a,b')],
    ['contacts', 'LBL_INPUT_GENERAL_HINT', set(params, 'contacts')],
    ['contactMobile', '请填写联系人号码', set(params, 'contactMobile')],
    ['customer', 'LBL_REFERENCE_OBJ', set(params, 'customerId')],
    ['location', 'LBL_REFERENCE_OBJ', set(params, 'locationId')],
    ['asset', 'LBL_REFERENCE_OBJ', set(params, 'assetId')],
    ['malfunction', 'LBL_FAILURE', () => form.needSaveMal.push({})],
    ['address', 'LBL_ADDRESS_MAIN_INFOR', set(addressDetail, 'countryName', '德国')],
    ['address', 'LBL_ADDRESS_ADDITIONAL', set(addressDetail, 'address')],
    ['failureTime', 'LBL_FAILURE_OCC_TIME', set(params, 'failureTime')],
    ['extendedFields0', '请填写班次', set(form.extendedFields[0]!, 'value')],
    ['priority', 'LBL_PRIORITY', set(params, 'priorityId')],
    ['maintenanceStartTime', 'LBL_APPOINTMENT_TYPE', set(params, 'startTime')],
    ['maintenanceFinishTime', 'LBL_APPOINTMENT_TYPE', set(params, 'finishTime')],
    ['needShut', 'LBL_SHUTDOWN_STATUS', set(shutdown, 'choice', '0')],
    ['downtimeStart', 'LBL_SHUTDOWN_START', set(shutdown, 'downtimeStart', '2025/03/10 12:01')],
    ['workcenter', 'LBL_ASSIGNED_TO', assign(0)],
    ['workcenter', 'LBL_ASSIGNED_TO', assign(1)],
    ['downtimeStart', '请选择小于当前时间的关停开始时间', set(shutdown, 'downtimeStart', '2025/03/10 12:00')],
  ]
  // With String as the label function the keys come back unchanged and can be compared directly.
  const checks = requestChecks(String, () => now)
  for (const [field, words, mend] of gaps) {
    const gap = firstGap(form, checks)
    // A check without a text of its own is known by its title.
    expect([gap?.field, gap?.text ?? gap?.title]).toEqual([field, words])
    mend()
  }
  expect(firstGap(form, checks)).toBeUndefined()
})

test('A request leaves out object, class and address that its type hides', () => {
  // Only the asset is hidden by name; class and address are hidden because the type configures
  // neither.
  const form = formOf(
    { asset_config: 'INVISIBLE' },
    { createWoParam: { assetId: 'pump', managementClassId: 'a' }, addressDetail: { countryName: '德国' } },
  )
  const left = { country: null, mapLocSource: '', srAcceptList: [{ professionalClassId: null }] }
  for (const record of [requestRecord(form, user), requestDraft(form, user)])
    expect(record).toMatchObject({ ...left, assetId: null, professionalClassId: null })
})

test('A stored request keeps its people, its times and its faults', () => {
  const given = { contacts: 'Anna', contactMobile: '139', orgId: 'sales', failureTime: '2025-03-01 09:20:00' }
  // The name "Old" is kept because there is an srId together with a fault. The carried woId is
  // dropped, and the asset of the request is put on the fault.
  const form = formOf(
    { isFailure: true },
    {
      woId: 'order',
      createWoParam: { ...given, srId: 'sr', name: 'Old', assetId: 'pump', priorityId: 'withdrawn' },
      sourceMalfunction: [{ partName: 'Seal', causeId: 'c', causeName: 'Wear' }],
      extendedFields: [{ fieldLogo: 'statusCode', value: 'CLOSED' }],
    },
  )
  expect([form.entry.woId, form.params.contactMainOrg]).toEqual(['', ''])
  // The priority "withdrawn" is in no list of the form, so it gives way to null. The field called
  // statusCode must not replace the status of the record.
  expect(requestRecord(form, user)).toMatchObject({
    ...given,
    id: 'sr',
    name: 'Old',
    statusCode: 'APPROVED',
    priorityId: null,
    srFailureDTOList: [{ assetId: 'pump', partName: 'Seal', causeId: 'c', causeName: 'Wear', failureSourceCode: 'SR' }],
  })
  expect(requestDraft(form, user)).toMatchObject({ ...given, id: 'sr', statusCode: 'DRAFT' })
})

test("Another record's faults come without cause and remedy, and half a stored contact is not completed", () => {
  const sourceMalfunction = [{ partName: 'Seal', causeId: 'c', remedyName: 'Replaced' }]
  // Without an srId the causes and remedies are blanked when the entry is read.
  expect(formOf({}, { sourceMalfunction }).needSaveMal).toMatchObject([
    { partName: 'Seal', causeId: null, remedyName: '' },
  ])
  // The srId keeps the empty number beside "Anna" instead of the user's "138". With no fault the
  // stored name is dropped, and the type names the request.
  const stored = formOf({}, { createWoParam: { srId: 'sr', contacts: 'Anna', contactMobile: '' } })
  expect(requestDraft(stored, user)).toMatchObject({ name: 'Fault', contacts: 'Anna', contactMobile: '' })
})

// The time parts the first two rows: 1 with a time marks "0", true without one marks "1", and both
// send 1. A plain 0 marks "2" although a time came with it. Null also marks "2" but is sent as
// null, so an unanswered question stays unanswered.
test.each([
  [1, '2025-03-01 09:20:00', '0', 1],
  [true, null, '1', 1],
  [0, '2025-03-01 09:20:00', '2', 0],
  [null, null, '2', null],
])('A carried shutdown %s since %s marks "%s", and sends %s', (needShut, shutdownTime, choice, sent) => {
  // The shutdown is read only when the carried data has a siteId.
  const form = formOf({}, { createWoParam: { siteId: 'north', assetId: 'pump', needShut, shutdownTime } })
  expect([form.shutdown.choice, requestRecord(form, user).needShut]).toEqual([choice, sent])
  form.shutdown = chooseShutdown(form.shutdown, '0')
  expect(requestRecord(form, user).needShut).toBe(1)
})

test("Without fields, the type's text is sent after the description that was carried", () => {
  // The text is put together twice during the load, each time from the description in the entry,
  // so " To:" is added once.
  const form = formOf({ descDefaultText: ' To:' }, { createWoParam: { description: 'Move it.' } })
  expect(requestRecord(form, user).description).toBe('Move it. To:')
})

test('The rules fill the line of each class, but not one that somebody has filled, which outlasts another choice', () => {
  const form = formOf({ professionalConfig: 'REQUIRED_ITEMS' })
  chooseClasses(form, 'a,b,c')
  // The rules may fill only the assignments held here, compared as objects. The one put on the
  // second line afterwards is another object and is left alone.
  const asked = form.managementClassArray.map(({ assignment }) => assignment)
  form.managementClassArray[1]!.assignment = assignmentOf({ workCenterId: 'own' })
  // Of several rows only the defaults count, so "c" gets nothing. The rows stand in reverse to
  // show that they are matched by class and not by position.
  const rows = ['c', 'b', 'a'].map((id) => ({ mgmtClassId: id, workCenterId: `crew ${id}`, srWcDefault: id !== 'c' }))
  applyRequestRules(form, rows, asked)
  expect(centresOf(form)).toEqual(['crew a', 'own', null])
  // Class "b" keeps its line because openClassLines finds it by id, while "d" starts unassigned.
  chooseClasses(form, 'b,d')
  expect(centresOf(form)).toEqual(['own', null])
})

test('A class that came with the form has its line, with the people of a copied task', () => {
  // The crew is carried by the request and not by a class, yet it has to reach the line of class
  // "a".
  const createWoParam = { managementClassId: 'a', workcenterId: 'crew' }
  expect(centresOf(formOf({ professionalConfig: 'REQUIRED' }, { createWoParam, copyObjects: 'EQUAL' }))).toEqual([
    'crew',
  ])
})

/**
 * It ends on the day of the fixed time, and that day still counts.
 */
const running = { endDate: '2025-03-10' }
const ended = { endDate: '2024-12-31' }

// A running period wins wherever it stands in the list; otherwise the last one decides. So an
// ended period followed by an undated one gives "unknow", but the end date of the first still
// locks the field. With no periods the "yes" of the former asset is taken back.
test.each([
  [[ended, {}], 'unknow', true],
  [[running, ended], 'yes', true],
  [[{}], 'unknow', false],
  [[], '', false],
])('After an asset under warranty, the periods %j give "%s"', (periods, warranty, locked) => {
  const form = formOf({ warrenty_source: 'LOCKED', warrenty_config: 'UNKNOW' })
  reworkWarranty(form, [running], now)
  reworkWarranty(form, periods, now)
  expect([form.params.warranty, form.warrantyDisabled]).toEqual([warranty, locked])
})

test.each([
  [[], 'ASSET', 'no'],
  [[running], 'ASSET', 'no'],
  [[running], 'LOCKED', 'yes'],
])('Of a warranty that was chosen by hand, the periods %j under "%s" leave "%s"', (periods, source, expected) => {
  // A choice counts as the user's own only while warranty and ownWarranty are equal, so both are
  // set.
  const form = formOf({ warrenty_source: source })
  form.params.warranty = form.ownWarranty = 'no'
  reworkWarranty(form, periods, now)
  expect(form.params.warranty).toBe(expected)
})
