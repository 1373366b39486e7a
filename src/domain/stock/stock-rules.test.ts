/*
 * Pins the planning week, the completeness of requisition lines and the two sides of a transfer.
 * Requisition cases go from a demand through requisitionLine into isComplete or sentLine, so they
 * cover the conversion as well as the rule. Transfer cases start from one complete form and change
 * a single thing, so a changed outcome points to that change.
 */
import dayjs from 'dayjs'
import { describe, expect, it } from 'vitest'
import type { WoMaterialType } from '../materials/material-types'
import { plannedWithin } from './demands'
import { isComplete, requisitionLine, sentLine, type RequestedDemand } from './requisition-lines'
import { invChoice } from './storerooms'
import {
  freshLine,
  freshTransfer,
  isIncomplete,
  transferQuantity,
  transferRequest,
  type TransferForm,
  type TransferLine,
} from './transfer-form'

// A Monday just after midnight and a Sunday just before it must fall in the same week. Friday 1
// January 2027 goes back (5 + 6) % 7 = 4 days, across the year's end.
it.each([
  ['2026-03-02 00:10', '2026-03-02', '2026-03-08'],
  ['2026-03-08 23:50', '2026-03-02', '2026-03-08'],
  ['2027-01-01 12:00', '2026-12-28', '2027-01-03'],
])('the week of %s runs from %s to %s', (now, monday, sunday) => {
  // Object.values follows the order of the properties, so the start has to stay before the finish
  // in plannedWithin.
  expect(Object.values(plannedWithin('theWeek', dayjs(now)))).toEqual([`${monday} 00:00:00`, `${sunday} 23:59:59`])
})

describe('a line of a requisition', () => {
  // Type 3 asks for a storeroom just as type 2 does, but its REWORK source cancels that.
  const types: WoMaterialType[] = [
    { id: '1', name: 'any' },
    { id: '2', name: 'from a store', tova_warehouse_input: '01' },
    { id: '3', name: 'rework', tova_warehouse_input: '01', tova_input_source_ctl: 'REWORK' },
  ]
  // By default 5 are needed and 2 issued, so 3 are lacking and the line is complete as it stands.
  const line = (demand: Partial<RequestedDemand>) =>
    requisitionLine({ woMaterialId: '9', itemsId: '7', mtlTypeId: '1', needQty: 5, issueQty: 2, ...demand }, types)
  // With 2 issued, 2.5 leaves only 0.5 to ask for, yet the serials are counted over the whole 2.5,
  // which takes three. Repeated and blank numbers are dropped before counting, so such a list
  // falls short.
  const counted = (...numbers: string[]) => ({
    enableserial: true,
    needQty: 2.5,
    uomPrecision: 1,
    serials: numbers.map((number) => ({ number })),
  })

  // Type 8 is not among the offered ones, so it is kept without rules and asks for no storeroom.
  // The two cases with nothing left to issue allow excess, so they fail on the quantity itself and
  // not on the upper limit.
  it.each<[string, Partial<RequestedDemand>, boolean]>([
    ['what is still lacking', {}, true],
    ['no type', { mtlTypeId: '0' }, false],
    ['a type that is no longer offered', { mtlTypeId: '8' }, true],
    ['no storeroom where its type needs one', { mtlTypeId: '2' }, false],
    ['that storeroom', { mtlTypeId: '2', warehouseId: '4' }, true],
    ['rework, without a storeroom', { mtlTypeId: '3' }, true],
    ['nothing lacking', { issueQty: 5, excess: true }, false],
    ['more issued than needed', { issueQty: 6, excess: true }, false],
    ['serials for the whole demand', counted('a', 'b', 'c'), true],
    ['serials for the quantity only', counted('a'), false],
    ['a serial twice', counted('a', 'b', 'a'), false],
    ['an empty serial', counted('a', 'b', ' '), false],
  ])('with %s', (_, demand, complete) => expect(isComplete(line(demand))).toBe(complete))

  it('may exceed what is lacking only where the demand allows it', () => {
    // Asks for 4 where 3 are lacking.
    expect([false, true].map((excess) => isComplete({ ...line({ excess }), practicalDemandNum: 4 }))).toEqual([
      false,
      true,
    ])
  })

  it('sends null for no place, and no id for a typed serial', () => {
    // An id of "0" counts as none, so the serial goes out as a typed one.
    expect(sentLine(line({ warehouseId: '', serials: [{ serialId: '0', number: 'a' }] }))).toMatchObject({
      qty: 3,
      warehouseId: null,
      locationId: null,
      serials: [{ serialId: '', number: 'a' }],
    })
  })
})

describe('a transfer', () => {
  // Without `as const` the ways would widen to string and no longer fit TransferForm.
  const blank = { ways: { in: 'blank', out: 'blank' } } as const
  // `more` is spread last so that a case can replace a side or the direction. Only the other side
  // has a locator, which shows where each side ends up.
  const form = (more: Partial<TransferForm>, line: Partial<TransferLine> = {}): TransferForm => ({
    ...freshTransfer(),
    direction: 'in',
    own: invChoice({ id: '1', name: 'van' }),
    other: invChoice({ id: '2', name: 'store' }, { id: '3', name: 'rack' }),
    lines: [{ ...freshLine('k'), masterId: '7', ...line }],
    ...more,
  })

  // The expected value is true when something is missing. A lot is demanded only when material
  // goes out.
  it.each<[string, TransferForm, boolean]>([
    ['both sides and a material', form({}), false],
    ['no other side', form({ other: invChoice() }), true],
    ['sides left open', form({ ...blank, own: invChoice(), other: invChoice() }), false],
    ['no material', form({}, { masterId: '' }), true],
    ['no quantity', form({}, { qty: 0 }), true],
    ['no serial', form({}, { enableSerial: true }), true],
    ['no lot, coming in', form({}, { enablelot: true }), false],
    ['no lot, going out', form({ direction: 'out' }, { enablelot: true }), true],
  ])('with %s', (_, transfer, incomplete) => expect(isIncomplete(transfer)).toBe(incomplete))

  // For "in" the user's own storeroom receives, and for "out" it gives. In the blank case
  // storeroom 2 is still chosen on the form but must not be sent.
  it.each<[Partial<TransferForm>, object]>([
    [{}, { inWarehouseId: '1', inLocatorId: '', outWarehouseId: '2', outLocatorId: '3' }],
    [{ direction: 'out' }, { inWarehouseId: '2', inLocatorId: '3', outWarehouseId: '1', outLocatorId: '' }],
    [blank, { inWarehouseId: '1', outWarehouseId: '', outWarehouseName: '', outLocatorId: '' }],
  ])('sends the sides that the form shows: %j', (more, sides) => {
    expect(transferRequest(form(more)).transferApplicationLineDTOList).toMatchObject([sides])
  })

  it('keeps two decimals, and takes anything else for 1', () => {
    // `map` also passes the index, which does no harm because transferQuantity takes the text
    // alone.
    expect(['3.14159', '0', '', '-2', 'x'].map(transferQuantity)).toEqual([3.14, 1, 1, 1, 1])
  })
})
