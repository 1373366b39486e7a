/*
 * Runs a request through the whole conversion, from conversionEntry over the type's switches to
 * conversionRecord, and checks what would be sent to the server. The formOf helper builds a new
 * form for each call, and tests then alter that form before they build a record or run checks. The
 * domain functions are real, not mocked, so a change in faults, plans or material lines can show
 * here too. Type limits, rule agreement and the order of checks are tested beside the record.
 */
import { expect, test } from 'vitest'
import { lineKinds, newLine, type FormRules } from '../materials/form-line'
import { switchRecycling, takeBomPosition, takeMaterial, takeReturnMaterial } from '../materials/line-edits'
import { typeRules } from '../materials/material-types'
import { handedLine } from '../materials/save-requests'
import { firstGap } from '../ordered-checks'
import type { RequestRecord } from '../requests/request-record'
import { serverTime } from '../server-time'
import { changePlan, dropAddedFaults, layCarried, takeType } from './choices'
import {
  allowedTypes,
  conversionChecks,
  conversionEntry,
  conversionSwitches,
  fitToType,
  typeByRules,
} from './conversion'
import { conversionRecord } from './conversion-record'
import { freshForm } from './form'
import { permittedPlanTypes } from './plan'
import type { FormType } from './switches'

const now = serverTime('2025-03-10 12:00:00')
const creator = { id: 'user' }

/**
 * The second line's class '0' does not count as an id, so that line can be chosen and still leave
 * the class to the form.
 */
const request: RequestRecord = {
  srId: 'sr',
  statusCode: 'ACCEPTED',
  srName: 'Leak',
  srAssetId: 'pump',
  srAssetDisplayName: 'P-101',
  srLocationId: 'hall',
  srLocationMainDisplay: 'Hall',
  warranty: 'no',
  shutdownTime: '2025-03-09 15:40:00',
  srAcceptList: [
    { srAcceptId: 'first', professionalClassId: 'mechanical' },
    { srAcceptId: 'second', professionalClassId: '0' },
  ],
}

/**
 * Members vary the type, source varies what the host hands over; source is spread last and so can
 * override the defaults.
 */
const formOf = (members: Partial<FormType> = {}, source: object = {}) => {
  const form = freshForm(permittedPlanTypes(''))
  const sourceMalfunction = [{ riskName: 'Leak', causeName: 'Age' }]
  form.entry = conversionEntry({ sourceType: 'SR', sourceId: 'sr', sourceMalfunction, ...source }, request)
  layCarried(form, now)
  const type = { id: 'type', name: 'Repair', ...members }
  takeType(form, type, conversionSwitches(type), now)
  // Comes last because it reads both form.switches and the conversion kept in form.entry.
  fitToType(form)
  return form
}

// With the asset hidden, fitToType takes the object again from the location members alone, so the
// name begins with Hall instead of P-101. The request's warranty 'no' is sent only where the
// type's source equals the exact text MAUNAL.
test.each<[string, Partial<FormType>, object]>([
  ['that shows all', {}, { name: 'P-101：Repair', needShut: 1, downtimeStart: '2025/03/09 15:40:00', warranty: '' }],
  ['without asset', { asset_config: 'INVISIBLE' }, { name: 'Hall：Repair', assetId: null, locationId: 'hall' }],
  ['without shutdown', { shutdownTimeCtl: 'INVISIBLE' }, { needShut: null, downtimeStart: null }],
  ['whose warranty is set by hand', { warrenty_source: 'MAUNAL' }, { warranty: 'no' }],
])('A type %s', (_, type, sent) => expect(conversionRecord(formOf(type), creator)).toMatchObject(sent))

// Index 0 must survive as the text '0' and not pass for a missing one. 'length' turns into NaN,
// which finds no line, rather than reading the array's own length.
test.each([
  [0, 'first', 'mechanical'],
  [1, 'second', 'chosen'],
  [undefined, undefined, 'chosen'],
  ['length', undefined, 'chosen'],
])('Line %s is sent as %s with the class %s', (srAcceptListIndex, srAcceptId, professionalClassId) => {
  const form = formOf({ professionalConfig: 'REQUIRED' }, { srAcceptListIndex })
  // Set after the form is built, so it competes with the line's class: 'mechanical' wins for index
  // 0, and 'chosen' stays where the line has no class id.
  form.params.managementClassId = 'chosen'
  expect(conversionRecord(form, creator)).toMatchObject({ srAcceptId, professionalClassId })
})

test("A link can't make the conversion change a stored order", () => {
  // The page 'kav' is what lets createWoParam in at all; under another page the status would be
  // ignored and the test would prove nothing.
  const form = formOf({}, { sourcePage: 'kav', woId: 'other', createWoParam: { status: 'CLOSED', onlyRecorded: true } })
  const record = conversionRecord(form, creator)
  expect([record.status, record.woId, record.saveWay]).toEqual(['APPROVED', undefined, undefined])
})

test("The request's faults outlast the object, without a cause, and are not sent under a type without faults", () => {
  const form = formOf()
  form.needSaveMal.push({ riskName: 'Noise' })
  dropAddedFaults(form)
  // Matching an array also compares its length, so this shows that Noise is gone. The cause 'Age'
  // from formOf was blanked by requestFault.
  expect(conversionRecord(form, creator).woFailures).toMatchObject([{ riskName: 'Leak', causeName: '' }])
  expect(conversionRecord(formOf({ failure_required: '0' }), creator).woFailures).toBeUndefined()
})

test('A required reference stops the save; neither a failure time nor a return does', () => {
  // Both members would ask for more on an ordinary order: conversionSwitches turns isFailureType
  // off, and conversionChecks leaves out the failure time and returns checks.
  const form = formOf({ isFailureType: true, itemCtl: 'MUST_RETURN' })
  changePlan(form, { kind: 'type', type: 'supplement' }, now)
  Object.assign(form.plan, { schedualedStart: '2025/03/10 08:00', schedualedFinish: '2025/03/10 09:20' })
  form.params.priorityId = form.assignment.workcenterId = 'set'
  const checks = conversionChecks(String)
  expect(firstGap(form, checks)).toBeUndefined()
  const lookUp = { key: 'k', baseDataType: 'contracts', hostSelect: [], searchFilters: [] }
  // The field has no id, so it counts as an empty reference once fieldsRequired is set.
  form.extContractFields = [{ ...lookUp, fieldKey: 'tova_contract', fieldName: '合同', fieldsRequired: '1' }]
  expect(firstGap(form, checks)?.title).toBe('请填写合同')
})

test("The request's type limits the types of its own site, and the rules choose only when they agree", () => {
  const types = ['a', 'b'].map((id) => ({ id, name: id }))
  const requestType = { id: 'fault', srSite: [{ siteId: 'north', woType: [{ id: 'b' }] }] }
  // North lists only 'b', which leaves one type; south has no entry, and an empty list means no
  // limit, so both stay.
  expect(['north', 'south'].map((site) => allowedTypes(types, requestType, site).length)).toEqual([1, 2])
  const chosen = (...ids: string[]) => typeByRules(ids.map((srWoTypeId) => ({ srWoTypeId })))
  expect([chosen('a', '', 'a'), chosen('a', 'b'), chosen()]).toEqual(['a', undefined, undefined])
})

test.each(['own', 'fitted', 'chosen'])('An issue and the %s part that it takes back name their own records', (part) => {
  const rules: FormRules = {
    ...typeRules({ id: 'issue', name: 'Issue' }, true, { userWarehouseIds: '', onhandInvList: [] }),
    ...{ issuing: true, newInv: false, returnSwitch: true, showConnectConfig: true, briefLines: true, task: {} },
  }
  const material = (id: string) => ({ id, name: id, materialInventoryInfoId: `${id} record`, quantity: 1 })
  const line = newLine('key', lineKinds.stock, rules)
  takeMaterial(line, material('own'), rules)
  line.serials = [{ id: 'serial', number: 'S-1' }]
  // A fitted part is taken before recycling is switched on, a chosen one after it; 'own' does
  // neither and takes back the issued material.
  if (part === 'fitted') takeBomPosition(line, { ...material(part), itemId: part })
  switchRecycling(line, true)
  if (part === 'chosen') takeReturnMaterial(line, material(part), rules)

  const form = formOf()
  changePlan(form, { kind: 'type', type: 'supplement' }, now)
  form.materialsDemand = [handedLine(line, rules)]
  // The serial belongs to the issued entry only, since the entry taken back has its serials from
  // returnItemsSerials.
  expect(conversionRecord(form, creator).woMaterials).toMatchObject([
    { itemsId: 'own', materialInventoryId: 'own record', needReturn: false, serials: [{ serialId: 'serial' }] },
    { itemsId: part, materialInventoryId: `${part} record`, needReturn: true, serials: [] },
  ])
})
