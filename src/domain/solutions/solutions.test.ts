/*
 * Pins the rules by which a solution and its outsourcing application are filled in, priced,
 * checked and sent. Blank forms come from newSolution, newPurchase and newService, and each test
 * overrides just the fields its rule depends on. The results are then read at the end of the path,
 * as totals, as the first gap that firstGap reports, or as the record built for the server. The
 * tests share no state, so they can run in any order.
 */
import { expect, it } from 'vitest'
import { firstGap } from '../ordered-checks'
import { isFilled, sumOf } from './amounts'
import { applicationOf, applicationRecord } from './outsourcing'
import { areComplete, mayDecide, newItemLine, pricedBy } from './scheme'
import {
  defaultsOf,
  fieldsOf,
  newSolution,
  solutionChecks,
  solutionRecord,
  withPrices,
  type Offers,
  type TemplateRow,
} from './solution-form'
import { newPurchase, newService, withStandardService } from './solution-lines'

// Text and number differ on purpose: a typed "0" counts as filled while the number 0 does not.
// "2." passes, so a figure still being typed is not refused.
it.each([
  ['0', true],
  [0, false],
  ['', false],
  ['1.2.3', false],
  ['-1', false],
  ['2.', true],
  [null, false],
])('%j is filled: %s', (figure, filled) => {
  expect(isFilled(figure)).toBe(filled)
})

it('rounds the total of a standard service as money, not by its unit', () => {
  // The two precisions disagree so that the wrong one shows: rounding by the unit's 0 would give
  // 13, while the account's 3, which comes as text, leaves 12.6.
  const service = { tova_price: 12.6, 'tova_uom.precision': 0, 'tova_uom.precisionaccount': '3' }
  expect(withStandardService(newService(), service).totalAmount).toBe(12.6)
})

it('reprices only what a list has a price for, by its last price, and sums exactly', () => {
  const line = (itemId: string) => ({ ...newPurchase(), itemId, qty: 3, price: 1, totalAmount: 3 })
  // For "a" the later entry wins, giving 3 × 0.1 = 0.3 and not 15. Plain floating-point
  // multiplication would yield 0.30000000000000004, which toEqual rejects. "b" has a null price
  // and "c" has no entry, so both keep their total of 3.
  const prices = [
    { itemId: 'a', price: 5 },
    { itemId: 'a', price: 0.1 },
    { itemId: 'b', price: null },
  ]
  // Materials going out are repriced too, and 0.25 × 0.1 must keep its third decimal, 0.025.
  const wsOutMaterialData = [{ ...line('a'), qty: 0.25 }]
  const form = { ...newSolution(), wsInvMaterialData: ['a', 'b', 'c'].map(line), wsOutMaterialData }
  const repriced = withPrices(form, prices)
  expect(repriced.wsInvMaterialData.map(({ totalAmount }) => totalAmount)).toEqual([0.3, 3, 3])
  expect(repriced.wsOutMaterialData[0]!.totalAmount).toBe(0.025)
  expect(sumOf([{ totalAmount: 0.1 }, { totalAmount: 0.2 }, { totalAmount: null }])).toBe(0.3)
})

it.each<[TemplateRow, Offers, string | undefined]>([
  [{ fieldLogo: 'item', fieldRequired: 'Required' }, { material: true }, '请维护库存物料'],
  [{ fieldLogo: 'item', fieldRequired: 'Required' }, {}, undefined],
  [{ fieldLogo: 'out_line_type', fieldRequired: 'Required' }, { material: true }, undefined],
  [{ fieldLogo: 'dignosis', fieldRequired: 'Required', fieldLabel: '原因' }, { fault: true }, '请填写原因'],
])('asks only for what shows: %j with %j', (row, offers, title) => {
  // These fields are filled so that the row under test is the only thing that can be missing.
  const form = { ...newSolution(), name: '方案', outsourceReq: 'SINGLE', priceListId: '1' }
  // The supplier is hidden, so it is not asked for although the form is for a single one.
  const template = [{ fieldLogo: 'supllier', fieldVisible: 'Hide' }, row]
  expect(firstGap(form, solutionChecks(fieldsOf(template, offers, form)))?.title).toBe(title)
})

it('fills defaults only into single values that are untouched', () => {
  // "dignosis" is skipped because it was touched, and "item" because it stands for lines and not
  // for a single value.
  const template = ['dignosis', 'other_notes', 'item'].map((fieldLogo) => ({ fieldLogo, fieldDefault: '无' }))
  expect(defaultsOf(template, new Set(['dignosis']))).toEqual({ otherNotes: '无' })
})

it('keeps the applicant and unknown entries of an application that is saved again', () => {
  const entryList = ['labour', 'material', 'service'].map((entryType) => ({ entryType, key: '' }))
  const form = applicationOf(
    { id: '1', sourceLineList: [{ userId: '7' }], entryList },
    { id: '8', name: '李伟' },
    () => 'key',
  )
  // The stored user 7 must survive although user 8 saves it. The unknown "labour" entry came first
  // and is kept, but moves behind the known ones.
  const record = applicationRecord(form, 'A', { sourceId: '2' })
  expect(record.sourceLineList).toEqual([{ sourceId: '2', userId: '7' }])
  expect(record.entryList.map(({ entryType }) => entryType)).toEqual(['service', 'material', 'labour'])
})

it.each([
  ['protocol', 'contract', 'supplier'],
  ['single', '', 'supplier'],
  ['Sourcing', '', ''],
])(
  'hands in an application of type %s with the contract "%s" and the supplier "%s"; its draft keeps both',
  (type, ...sent) => {
    // Both ids are set in each case, so an empty one in the result was dropped by the type and was
    // not absent from the start.
    const chosen = { contractId: 'contract', supplierId: 'supplier' }
    const form = applicationOf({ type, ...chosen }, { name: '' }, String)
    const { contractId, supplierId } = applicationRecord(form, 'B', {})
    expect([contractId, supplierId]).toEqual(sent)
    expect(applicationRecord(form, 'A', {})).toMatchObject(chosen)
  },
)

it.each([
  ['SINGLE', 'supplier'],
  ['MULTI', null],
])('sends a solution for %s with the supplier %s', (outsourceReq, supllierId) => {
  // The supplier is chosen in both cases; for MULTI it must still go out as null.
  const form = { ...newSolution(), outsourceReq, supllierId: 'supplier' }
  expect(solutionRecord(form, undefined, '', []).supllierId).toBe(supllierId)
})

// A named reporter outranks the flag: with reporter 8, user 7 is refused even where the flag says
// "true". The text "null" counts as no reporter, which leaves the decision to the flag.
it.each([
  [{ srReporterId: '7' }, true],
  [{ srReporterId: '8', taskCenterPeopleIsUser: 'true' }, false],
  [{ srReporterId: 'null', taskCenterPeopleIsUser: 'true' }, true],
  [{ woCenterPeopleIsUser: 'false' }, false],
])('with %j user 7 may decide: %s', (query, may) => {
  expect(mayDecide(query, '7')).toBe(may)
})

it('leaves a line that its list prices at 0 unfinished until a price is typed', () => {
  // A 0 taken from the list does not complete the line, but the same figure typed as "0" does.
  const line = pricedBy(
    { ...newItemLine('k'), itemsId: 'a', uomId: 'u' },
    { id: '1', name: '', lines: [{ itemsId: 'a', price: 0 }] },
  )
  expect([areComplete([line]), areComplete([{ ...line, price: '0' }])]).toEqual([false, true])
})
