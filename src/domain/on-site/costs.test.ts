/*
 * Runs cost lines through the editing functions and compares the rounded results, with no server
 * involved. One builder makes a type, the other a priced line; each editing step returns a new
 * line, so the tests chain them or spread over the result.
 */
import { expect, test } from 'vitest'
import {
  amountText,
  costToEdit,
  costToSend,
  costTotals,
  newCost,
  withCostType,
  withPrice,
  withQuantity,
  withService,
  type CostType,
} from './costs'

const type = (code: string, uomPrecision: number, needs = {}): CostType => ({
  code,
  name: code,
  unit: { uomId: 'u', uomName: 'u', uomPrecision, precisionProcess: '3' },
  needs: { serviceRequired: 'NONE', supplierRequired: 'NONE', timeRequired: 'SPOT', ...needs },
})

/**
 * The type goes first because it brings the unit that the quantity is then rounded to.
 */
const line = (price: number, qty: number) =>
  withQuantity(withPrice(withCostType(newCost('2025-03-05'), type('A', 3)), price), qty)

test('A typed figure rounds the total to the nearest, another unit rounds it up, both in exact decimals', () => {
  // The product is 3.33333, so 3.33 to the nearest and 3.34 up.
  expect(line(10.01, 0.333).total).toBe(3.33)
  expect(withCostType(line(10.01, 0.333), type('B', 3)).total).toBe(3.34)
  // Binary floating point makes 1.1 × 3 slightly more than 3.3, which rounding up would turn into
  // 3.31.
  expect(withCostType(line(1.1, 3), type('B', 3)).total).toBe(3.3)
  expect(amountText(1.005)).toBe('1.01')
})

test('A service brings its price and unit; another type drops what it does not use', () => {
  const row = { id: 's', name: 'Lifting', 'tova_uom.precision': 0, 'tova_uom.precisionaccount': '3', tova_price: '450' }
  const served = { ...withService(line(1, 1.2), row), supplierId: 'v', timeFinish: '2025-03-06' }
  // Precision 0 with process "3" lifts 1.2 to 2, and 2 × 450 is 900.
  expect(served).toMatchObject({ qty: 2, total: 900 })
  const kept = withCostType(served, type('B', 0, { supplierRequired: 'OPTIONAL', timeRequired: 'PERIOD' }))
  expect(kept).toMatchObject({ serviceItemId: null, supplierId: 'v', timeFinish: '2025-03-06', unitPrice: 450 })
  expect(withCostType(served, undefined)).toMatchObject({ typeCode: null, supplierId: null, timeFinish: null })
})

test('A stored line goes back with its unit, its date, and all that the editor does not know', () => {
  const stored = {
    ...line(1, 1),
    uomId: undefined,
    coUomId: 'kg',
    timeStart: '2025-03-05 00:00:00',
    currencyCode: 'EUR',
  }
  // Opening copies coUomId into uomId and sending copies it back, so "kg" survives; a SPOT line
  // sends its start as its finish.
  expect(costToSend(costToEdit(stored, [type('A', 0)]))).toMatchObject({
    coUomId: 'kg',
    timeStart: '2025-03-05',
    timeFinish: '2025-03-05',
    currencyCode: 'EUR',
  })
})

// A server precision of 0 counts as told and beats the type's 2; "kg" is not the type's unit, so
// no precision is found.
test.each([
  ['as its type does', 'u', undefined, 3.55],
  ['as the server tells', 'u', 0, 4],
  ['not at all in a unit of its own', 'kg', undefined, 3.546],
])('A corrected quantity is rounded %s', (_how, coUomId, uomPrecision, qty) => {
  const stored = { ...newCost('2025-03-05'), typeCode: 'A', coUomId, uomPrecision, precisionProcess: undefined }
  expect(withQuantity(costToEdit(stored, [type('A', 2)]), 3.546).qty).toBe(qty)
})

// Two lines are one kind of cost yet not single; a budget alone marks outsourcing but adds nothing
// to the total.
test.each([
  [[], 0, {}, { empty: true, single: true, total: 0 }],
  [[], 1, {}, { empty: false, single: true, total: 50 }],
  [[], 2, {}, { single: false, total: 100 }],
  [[], 0, { budgetExpenses: 9 }, { empty: false, outsourced: true, total: 0 }],
  [[-20], 1, { amountAndTax: '0.1' }, { material: -20, single: false, total: 30.1 }],
])('Returns %j, %d lines and %j total %j', (returned, lines, woSubCost, totals) => {
  const woopMaterialSum = returned.map((price) => ({ qty: 1, price, type: '2' }))
  expect(costTotals({ woopMaterialSum, woSubCost, taskCostList: Array(lines).fill(line(50, 1)) })).toMatchObject(totals)
})
