/*
 * Tests the rules by which an order's form is filled, checked and turned into a record, and those
 * for reassigning a task. Its formOf takes a type with the switches of an order, after which the
 * tests drive the form through the same functions as the screens' choices: plan, faults, lines and
 * carried data. Results are read from the form, from orderRecord and draftRecord, or as the first
 * gap of a list of checks. The tables at the top level call single rules for warranty, service
 * time and assignment directly.
 */
import { describe, expect, test } from 'vitest'
import type { AttachmentRecord } from '../capture/attachments'
import { newCost } from '../on-site/costs'
import { newTool } from '../on-site/tools'
import { firstGap } from '../ordered-checks'
import { serverTime } from '../server-time'
import type { TaskRecord } from '../tasks/task-record'
import { addressOf } from './address'
import { assignmentOf, proposedAssignment, storedAssignment, unassigned } from './assignment'
import { formChecks } from './checks'
import {
  changePlan,
  dropFoundWarranty,
  dropType,
  layCarried,
  proposeCountry,
  setFaults,
  takeActivity,
  takeType,
} from './choices'
import { readEntry, sourceEntry } from './entry'
import { fieldsAtCreation } from './fields'
import { freshForm, type CreationForm } from './form'
import { addIssues, dropMaterial, storedReturn } from './lines'
import { draftRecord, orderRecord } from './order-record'
import { overrunLimit } from './overrun'
import { freshPlan, permittedPlanTypes, type PlanType } from './plan'
import { reassignChecks, reassignedShutdown, reassignmentOf } from './reassignment'
import { switchesOf, type FormType } from './switches'
import { warrantyOf } from './warranty'

const now = serverTime('2025-03-10 12:00:00')
const creator = { id: 'user' }

/**
 * The type is taken at once, so each test starts from a form that already has its name, switches
 * and plan.
 */
const formOf = (members: Partial<FormType> = {}) => {
  const form = freshForm(permittedPlanTypes(''))
  const type = { id: 'type', name: 'Repair', ...members }
  takeType(form, type, switchesOf(type), now)
  return form
}

const plan = (form: CreationForm, type: PlanType) => changePlan(form, { kind: 'type', type }, now)

test('A form that lacks everything is told its gaps one by one, in their order', () => {
  const required = [
    'professionalConfig',
    'customerConfig',
    'project_config',
    'asset_config',
    'location_config',
    'addressConfig',
    'shutdownTimeCtl',
  ]
  // The attachment class asks for exactly two files, which gives two gaps in turn: none at all,
  // then too few.
  const form = formOf({
    ...Object.fromEntries(required.map((member) => [member, 'REQUIRED'])),
    failure_required: '3',
    isFailureType: true,
    itemReturn: 'MUST_RETURN',
    wotype_att_class: [
      { att_type_id: 'a', att_type_name: '照片', required_flag: 1, qty_ctl: 'EQUAL_TO', qty_attach: 2 },
    ],
  })
  // Work recorded afterwards asks for both planned times, the end of the shutdown and the returned
  // material, so this plan reaches the later checks.
  plan(form, 'supplement')
  Object.assign(form, { malRelationFlag: true, overTimeReportTimeStamp: '2025.03.10' })
  form.params.failureTime = ''
  form.extendedFields = fieldsAtCreation(
    [{ fieldLogo: 'shift', fieldName: '班次', fieldsVisible: '1', fieldsRequired: '1' }],
    '',
  )
  const set = (holder: object, member: string) => () => Object.assign(holder, { [member]: 'x' })
  // The files are stored under "a", the id of the attachment class above, and each call replaces
  // the earlier list.
  const files =
    (...uids: string[]) =>
    () =>
      (form.files.a = uids.map((uid) => ({ uid }) as AttachmentRecord))

  // Each row holds the gap expected next and the step that closes it; some steps close one gap
  // only to open the next. An empty fault is enough for the first fault check but not for the
  // second. A country of "中国" still needs the rest of the address, while "德国" alone suffices for
  // an order, unlike for a request. The planned start of 08:00 lies before the failure at 08:30; a
  // failure at 08:00:40 passes, so seconds do not count.
  const gaps: [field: string | undefined, words: string, mend: () => unknown][] = [
    [undefined, 'LBL_PRO_CLASSIFICATION', set(form.params, 'managementClassId')],
    ['contacts', 'LBL_CONTACT', set(form.params, 'contacts')],
    ['contactMobile', 'LBL_CONTACT', set(form.params, 'contactMobile')],
    ['project', 'LBL_PROJECT_SINGLE', set(form.params, 'projectId')],
    ['projectTask', 'LBL_TASKS', set(form.params, 'projectTaskId')],
    ['customer', 'LBL_ACCOUNT', set(form.params, 'customerId')],
    ['location', 'LBL_REFERENCE_OBJ', set(form.params, 'locationId')],
    ['asset', 'LBL_REFERENCE_OBJ', set(form.params, 'assetId')],
    ['malfunction', 'LBL_FAILURE', () => form.needSaveMal.push({})],
    ['malfunctionNoOver', '完工补单类型故障未填完整', () => (form.needSaveMal = [{ isOver: true }])],
    ['address', 'LBL_ADDRESS_MAIN_INFOR', () => (form.addressDetail.countryName = '中国')],
    ['address', 'LBL_ADDRESS_ADDITIONAL', () => (form.addressDetail.countryName = '德国')],
    ['failureTime', 'LBL_FAILURE_OCC_TIME', () => (form.params.failureTime = '2025-03-10 08:30:00')],
    ['extendedFields0', '请填写班次', set(form.extendedFields[0]!, 'value')],
    ['attachment', 'LBLADD_ATTACHMENT', files('1')],
    ['attachment', '请在【照片】中添加附件', files('1', '2')],
    ['priority', 'LBL_PRIORITY', set(form.params, 'priorityId')],
    ['schedualedStart', 'LBL_DATE_PLANNED_START', () => (form.plan.schedualedStart = '2025/03/10 08:00')],
    ['schedualedFinish', 'LBL_DATE_PLANNED_END', set(form.plan, 'schedualedFinish')],
    ['failureTime', '计划开始时间不能小于故障发生时间', () => (form.params.failureTime = '2025-03-10 08:00:40')],
    ['needShut', 'LBL_SHUTDOWN_STATUS', () => (form.shutdown.choice = '0')],
    ['downtimeStart', 'LBL_SHUTDOWN_START', set(form.shutdown, 'downtimeStart')],
    ['downtimeFinish', 'LBL_SHUTDOWNLBL_END_TIME', set(form.shutdown, 'downtimeFinish')],
    ['workcenter', 'LBL_DISPATCH_INFORMATION', set(form.assignment, 'workcenterId')],
    ['materialsReturn', '请填写退料信息', () => form.materialsReturn.push({})],
    ['overtimeReport', '故障报备', set(form, 'overtimeReport')],
  ]
  // Object.values keeps the order in which formChecks defines its members, so this also pins that
  // order.
  const checks = Object.values(formChecks((key) => key))
  for (const [field, words, mend] of gaps) {
    const gap = firstGap(form, checks)
    // A check without a text of its own is known by its title.
    expect([gap?.field, gap?.text ?? gap?.title]).toEqual([field, words])
    mend()
  }
  expect(firstGap(form, checks)).toBeUndefined()
})

// First and last day both belong to a period, and a missing end leaves it open. An ended period
// beside an undated one gives "no", as does one that starts tomorrow: a date outweighs the
// configured answer. That answer counts only where no period has a date.
test.each([
  [[{ effectiveStartDate: '2023-01-01', endDate: '2023-12-31' }, { effectiveStartDate: '2024-01-01' }], 'OUT', 'yes'],
  [[{ endDate: '2025-03-10' }], 'OUT', 'yes'],
  [[{ endDate: '2025-03-09' }, {}], 'UNKNOW', 'no'],
  [[{ effectiveStartDate: '2025-03-11' }], 'UNKNOW', 'no'],
  [[{}], 'UNKNOW', 'unknow'],
  [[], 'EMPTY', ''],
])('The periods %j under %s give the warranty "%s"', (periods, config, expected) =>
  expect(warrantyOf(periods, config, now).warranty).toBe(expected),
)

test('The longest service time counts, and one in an unknown unit counts nothing', () => {
  // Four hours outweigh ninety minutes, so from 12:00 the limit is 16:00: 15:00 is within it and
  // 17:00 is not. Had the shorter rule counted, 15:00 would be late too.
  const rules = [
    { duration: 4, durationUom: 'HOUR' },
    { duration: 90, durationUom: 'MIN' },
  ]
  expect(['15:00', '17:00'].map((time) => overrunLimit(rules, `2025/03/10 ${time}`, now))).toEqual(['', '2025.03.10'])
  // Nine of an unknown unit add nothing, so the limit is 12:00 itself and one minute later is
  // already over it.
  expect(overrunLimit([{ duration: 9, durationUom: 'DAY' }], '2025/03/10 12:01', now)).toBe('2025.03.10')
})

const centre = { workCenterId: 'c' }
const person = { ...centre, workCenterPeopleId: 'p' }

// A single row is taken as it is; of several, only one marked as default, so two unmarked rows
// propose nothing. A person id of "0" stands for nobody. Under "ORG_REQUIRED" the person is left
// out and the crew stays, while under "PEOPLE_REQUIRED" a crew without a person is no proposal.
test.each([
  [[person], 'NO_CONTROL', 'c p'],
  [[person, centre], 'NO_CONTROL', ''],
  [[person, { workCenterId: 'd', workCenterPeopleId: '0', woWcDefault: true }], 'NO_CONTROL', 'd'],
  [[person], 'ORG_REQUIRED', 'c'],
  [[centre], 'PEOPLE_REQUIRED', ''],
])('The rules %j under %s propose "%s"', (rows, control, expected) => {
  const { workcenterId, workcenterPeopleId } = proposedAssignment(unassigned(), rows, control)
  expect(`${workcenterId} ${workcenterPeopleId}`.trim()).toBe(expected)
})

/**
 * Has both a crew and a person, so the control decides below whether it may stay.
 */
const picked = assignmentOf({ ...person, workCenterId: 'own' })

// What is kept depends on how the assignment arose and not only on its ids. The same crew "own"
// stays when picked by hand under "ORG_REQUIRED" but yields when it was merely stored. An earlier
// proposal yields too, so that new rules can replace old ones. A picked person yields where the
// type takes crews only.
test.each([
  ['whom the user has picked', '', picked, 'own'],
  ['a crew that he has picked', 'ORG_REQUIRED', assignmentOf({ workCenterId: 'own' }), 'own'],
  ['who came with the form', '', storedAssignment({ workcenterId: 'own', workcenterPeopleId: 'p' }), 'own'],
  ['but not a mere crew that came with it', '', storedAssignment({ workcenterId: 'own' }), 'ruled'],
  ['nor whom they have proposed before', '', proposedAssignment(unassigned(), [person], ''), 'ruled'],
  ['nor whom the type does not take', 'ORG_REQUIRED', picked, 'ruled'],
])('The rules leave %s', (_, control, before, expected) =>
  expect(proposedAssignment(before, [{ workCenterId: 'ruled' }], control).workcenterId).toBe(expected),
)

test('What somebody has planned outlasts type and activity, and is there again when its plan type is', () => {
  const form = formOf()
  plan(form, 'arrange')
  changePlan(form, { kind: 'start', value: '2025/03/11 08:00' }, now)
  const planned = form.plan
  // The mode is read from the type handed to takeType; the switches here are those of no
  // particular type.
  const choose = (skdMode: string) => takeType(form, { id: 'type', name: 'Repair', skdMode }, switchesOf(), now)
  choose('SKD_REQUIRED')
  // The standard duration of the activity must not alter a plan that somebody has made.
  takeActivity(form, { durationStandard: 5 }, true, now)
  expect(form.plan).toEqual(planned)
  // This type permits no arranged plan, so the form falls back to immediate work while the
  // arranged one is kept aside.
  choose('ASAP_ONLY')
  expect(form.plan.workPlanType).toBe('immediate')
  // The detour over another plan type shows that the arranged plan comes back with its start, and
  // not as a fresh one.
  plan(form, 'supplement')
  plan(form, 'arrange')
  expect(form.plan).toEqual(planned)
})

test('A schedule state that came with the form without a plan asks for none under another type', () => {
  const form = formOf()
  // Only the state is carried, without any planned time. It opens an arranged plan, but nobody has
  // planned anything, so the next type may drop it.
  form.entry = sourceEntry({ createWoParam: { skdStatus: 'RELEASED' } })
  layCarried(form, now)
  expect(form.plan.workPlanType).toBe('arrange')
  takeType(form, { id: 'other', name: 'Inspection' }, switchesOf(), now)
  expect(form.plan.workPlanType).toBe('immediate')
})

test('A type that takes appointments only begins with a fresh plan', () => {
  const form = formOf()
  // Starts from another plan type to show that nothing of it remains except what a fresh plan has,
  // with the state "PENDING".
  plan(form, 'supplement')
  const type = { id: 'install', name: 'Installation', skdMode: 'APPT_REQUIRED' }
  takeType(form, type, switchesOf(type), now)
  expect(form.plan).toEqual({ ...freshPlan(), skdStatus: 'PENDING' })
})

test('A fault names the order after its place where there is no asset, and the type does again when it has gone', () => {
  const form = formOf()
  // With no asset named, the location leads the name. The separator between part and risk is the
  // one passed in, blanks included.
  form.params.locationName = 'Roof'
  setFaults(form, [{ partName: 'Fan', riskName: 'Noise' }], ' / ')
  expect(form.params.name).toBe('Roof：Fan / Noise')
  // With the last fault gone the name is built from the place and the type again, not left as it
  // was.
  setFaults(form, [], '/')
  expect(form.params.name).toBe('Roof：Repair')
})

test('Under a type without faults an order is not named after one', () => {
  const form = formOf({ failure_required: '0' })
  // The name uses the typeName in the params, which is why "Upkeep" appears and not the "Repair"
  // that formOf took.
  Object.assign(form.params, { typeId: 'upkeep', typeName: 'Upkeep', locationName: 'Roof' })
  setFaults(form, [{ partName: 'Fan', riskName: 'Noise' }], ' / ')
  expect(form.params.name).toBe('Roof：Upkeep')
})

// Only a warranty worked out from the asset goes with it. In the second row the worked out value
// equals the chosen one, and the user's choice wins. In the third nothing was worked out, so the
// value has another source and is left.
test.each([
  ["was the last asset's goes with it", 'yes', '', ''],
  ['the user has chosen stays', 'yes', 'yes', 'yes'],
  ['came from elsewhere stays', '', '', 'yes'],
])('A warranty that %s', (_, workedOutWarranty, ownWarranty, expected) => {
  const form = formOf()
  Object.assign(form, { workedOutWarranty, ownWarranty })
  form.params.warranty = 'yes'
  dropFoundWarranty(form)
  expect(form.params.warranty).toBe(expected)
})

describe('Lines', () => {
  // The serial has an id and a key besides its number, to show which of them each record passes
  // on.
  const issue = {
    itemsId: 'new',
    materialName: 'Pump',
    needQty: 1,
    serials: [{ id: 's', key: 'k', number: 'SN' }],
    invOnhandStatusId: 'good',
  }
  // One row that describes both the new part and the old one that comes back for it.
  const withReturn = {
    ...issue,
    returnItemsId: 'old',
    returnItemsName: 'Old pump',
    returnInvStatusId: 'worn',
    returnQty: 2,
  }

  // Expenses and tools are sent only under a type with these tabs and a plan for finished work.
  const finishable = { id: 'type', name: 'Repair', tabConfig: { expense: true, tool: true } }
  // The lines are added as a demand brings them, and the counter gives each a key of its own.
  const finished = (...lines: object[]) => {
    const form = formOf(finishable)
    plan(form, 'supplement')
    let keys = 0
    addIssues(form, { materialDemandDTOList: lines }, () => String(++keys))
    return form
  }

  test('a returned part is a line of its own with its own stock status; a save leaves the lines as they are', () => {
    const form = finished(withReturn)
    // A copy is needed, since comparing the list with itself would prove nothing after the save.
    const held = structuredClone(form.materialsDemand)
    // One held row becomes two sent ones: the return takes its item, its quantity of 2 and its
    // stock status from the return members. Work recorded afterwards is sent as "CLOSED".
    const { woMaterials, woReturnMaterials, status } = orderRecord(form, creator)
    expect(status).toBe('CLOSED')
    expect(woMaterials).toMatchObject([{ itemsId: 'new', materialName: '', invOnhandStatusId: 'good' }])
    expect(woMaterials[0]).not.toHaveProperty('returnItemsId')
    expect(woMaterials[0]!.serials).toEqual([{ number: 'SN' }])
    expect(woReturnMaterials).toMatchObject([{ itemsId: 'old', needQty: 2, invOnhandStatusId: 'worn' }])
    expect(form.materialsDemand).toEqual(held)
    // A draft also sends the id of the serial, as serialId, which the order leaves out.
    expect(draftRecord(form, creator).woMaterials[0]!.serials).toEqual([{ number: 'SN', serialId: 's' }])
  })

  test('a recycled part is no issue, and goes with the line before it', () => {
    // The third line is marked needReturn and so lands among the returns, tied to the issue just
    // before it. Dropping that return takes the issue "new" along, and only "other" remains.
    const form = finished({ itemsId: 'other' }, issue, { itemsId: 'old', needReturn: true })
    expect(form.materialsDemand).toHaveLength(2)
    dropMaterial(form, form.materialsReturn[0]!)
    expect([form.materialsDemand, form.materialsReturn]).toMatchObject([[{ itemsId: 'other' }], []])
  })

  test('they outlast plan and type, under which only those that the server has are sent: materials, with their ids', () => {
    const form = finished(issue)
    // Each list gets a line that the server already has beside a new one, so that the record shows
    // which of the two is sent.
    form.materialsDemand.push({ woMaterialId: 'm' })
    form.materialsReturn.push(storedReturn({ id: 'r' }))
    form.WoCostList.push({ ...newCost(''), id: 'c' }, newCost(''))
    form.woToolEntryDTOList.push({ id: 't', needQty: 1 }, newTool('INPUT', ''))
    const sent = orderRecord(form, creator)
    // Matching arrays also compares their length: both materials are sent, but of the two costs
    // and the two tools only one each, the new cost being the one without an id.
    expect(sent).toMatchObject({
      woMaterials: [{}, {}],
      WoCostList: [{ id: null }],
      woToolEntryDTOList: [{ guid: '' }],
    })
    // Neither step deletes lines. They only narrow what is sent: new materials are held back,
    // while those with an id still go out.
    plan(form, 'arrange')
    dropType(form)
    const left = { woMaterials: [{ woMaterialId: 'm' }], woReturnMaterials: [{ id: 'r' }] }
    expect(orderRecord(form, creator)).toMatchObject({ ...left, WoCostList: [], woToolEntryDTOList: [] })
    // With type and plan restored the same lines are sent as before, which shows that they were
    // kept all along.
    takeType(form, finishable, switchesOf(finishable), now)
    plan(form, 'supplement')
    const { woMaterials, WoCostList, woToolEntryDTOList } = sent
    expect(orderRecord(form, creator)).toMatchObject({ woMaterials, WoCostList, woToolEntryDTOList })
  })
})

describe('What a form is opened with', () => {
  const opened = (data: Record<string, unknown>, type?: Partial<FormType>) => {
    const form = formOf(type)
    // What was carried is laid before the usual country is proposed, because the proposal must see
    // whether an address came along.
    form.entry = sourceEntry(data)
    form.countryList = [{ id: '1', name: '中国', number: 'China' }]
    layCarried(form, now)
    proposeCountry(form)
    return form
  }

  test('only known members are read, and no field can steer the save', () => {
    // An id of "0" counts as none, and a description that is not text is dropped. Creator and
    // status are set by the save itself. Configured fields are sent under their fieldLogo, so one
    // called woId could otherwise pass for the order's id.
    const form = opened({
      createWoParam: { contacts: 'Li', createrId: 'boss', status: 'CLOSED', assetId: '0', description: { html: 1 } },
      extendedFields: [
        { fieldLogo: 'woId', value: '7' },
        { fieldLogo: 'shift', value: 'late' },
      ],
    })
    const record = orderRecord(form, creator)
    expect(record).toMatchObject({
      contacts: 'Li',
      createrId: 'user',
      status: 'APPROVED',
      assetId: null,
      description: null,
      shift: 'late',
    })
    expect(record).not.toHaveProperty('woId')
  })

  test('it may be encoded once more, or be the word "undefined"; what is broken is refused', () => {
    // The bare "%" matters: decoding the plain text would fail, so it has to be read as it stands,
    // and decoded only in its encoded form.
    const sourceData = JSON.stringify({ createWoParam: { name: '50% R&D' } })
    for (const text of [sourceData, encodeURIComponent(sourceData)])
      expect(readEntry({ sourceData: text }).params.name).toBe('50% R&D')
    expect(readEntry({ sourceData: 'undefined' }).carries).toBe(false)
    // An unfinished object, a list instead of a record and a malformed escape all throw, rather
    // than opening an empty form.
    for (const text of ['{"a":', '[1]', '%E0']) expect(() => readEntry({ sourceData: text })).toThrow()
  })

  test('the usual country fills only an address that has none', () => {
    expect(opened({}).addressDetail.countryName).toBe('中国')
    // A carried country is not overwritten by the only one on the list, and a city name of "[]"
    // counts as empty.
    expect(opened({ addressDetail: { countryName: '德国', cityName: '[]' } }).addressDetail).toEqual(
      addressOf({ countryName: '德国' }),
    )
  })

  // The mark onlyRecorded comes as text and turns work at once into work recorded afterwards.
  // Where the type requires a schedule, "ASAP" cannot stand and becomes an arranged plan with
  // "RELEASED".
  test.each([
    [{ skdStatus: 'FIXED' }, '', 'arrange FIXED'],
    [{ skdStatus: 'ASAP', onlyRecorded: 'true' }, '', 'supplement ASAP'],
    [{ skdStatus: 'ASAP' }, 'SKD_REQUIRED', 'arrange RELEASED'],
  ])('%j under "%s" opens as %s', (createWoParam, skdMode, expected) => {
    const { workPlanType, skdStatus } = opened({ createWoParam }, { skdMode }).plan
    expect(`${workPlanType} ${skdStatus}`).toBe(expected)
  })
})

// A duration of 0 counts as given, so the third case goes on to the missing end. The finished task
// is not even asked for its priority, which "0" leaves unset.
test.each([
  ['work at once needs no duration', { skdStatusValue: 'ASAP' }, undefined],
  ['a plan does', { skdStatusValue: 'FIXED' }, 'LBL_DURATION_HINT'],
  [
    'and both ends',
    { skdStatusValue: 'RELEASED', woopDurationSchedualed: 0, woopSchedualedStart: '2025-03-10 09:00:00' },
    'LBL_DATE_PLANNED_END',
  ],
  [
    'nothing is asked of a finished task',
    { skdStatusValue: 'RELEASED', woPriorityId: '0', woopActualFinish: '2025-03-10' },
    undefined,
  ],
  ['open checks hold a waiting task', { skdStatusValue: 'ASAP', woopStatusCode: 'WSCH' }, '存在未检的检查项'],
  [
    'unless it goes on waiting',
    { skdStatusValue: 'PENDING', woopDurationSchedualed: 1, woopStatusCode: 'WSCH' },
    undefined,
  ],
])('Reassigning: %s', (_, members, expected) => {
  const task = { woPriorityId: 'p', ...members } as TaskRecord
  // The reason is filled in so that it is never the gap, and each case shows only what its own
  // members cause.
  const form = { ...reassignmentOf(task, [{ id: 'p', name: 'High' }]), logDescription: 'Ill' }
  // The open check is present in every case, but it belongs to "WOOP_WSCH" and holds only a task
  // in that status whose schedule is not "PENDING".
  const gap = firstGap({ ...form, task, checkGroups: [{ scenario: 'WOOP_WSCH', uncheckNeedQty: 1 }] }, reassignChecks)
  expect(gap?.text ?? gap?.title).toBe(expected)
})

// The recorded end of 10:00 is kept only if it lies after the new start: 08:30 keeps it, 11:00
// does not. Both choices, "0" with a start and "1" without, are sent as a shutdown.
test.each([
  ['2026/12/20 08:30', '2026-12-20 10:00:00', 'a recorded end stays'],
  ['2026/12/20 11:00', '', 'but not that of an earlier shutdown'],
  ['', '', 'and none without a start'],
])('Reassigning with a shutdown from "%s" sends the end "%s": %s', (downtimeStart, endTime) => {
  const shutdown = { choice: downtimeStart ? '0' : '1', downtimeStart, downtimeFinish: '' } as const
  const sent = reassignedShutdown({} as TaskRecord, shutdown, { endTime: '2026-12-20 10:00:00' })
  expect(sent).toMatchObject({ needShut: true, endTime })
})
