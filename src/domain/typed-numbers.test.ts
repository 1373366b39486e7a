import { expect, it } from 'vitest'
import { durationOf } from './creation/plan'
import { typedQuantity } from './materials/units'
import { positive } from './sales/amounts'
import { plainFigures, typedNumber } from './typed-numbers'

it.each<[typed: unknown, number: number | undefined]>([
  ['1,000', 1000],
  ['1,234,567.89', 1234567.89],
  ['¥ 600,000.00', 600_000],
  ['￥６００，０００．５', 600_000.5],
  ['-$1,000', -1000],
  ['5 €', 5],
  ['2,5', 2.5],
  ['0,125', 0.125],
  ['1２。５', 12.5],
  ['.5', 0.5],
  [' 7. ', 7],
  ['0E-10', 0],
  [3, 3],
  ['', undefined],
  [null, undefined],
  ['1.2.3', NaN],
  ['1,2,3', NaN],
  ['1,000,00', NaN],
  ['1.000,50', NaN],
  ['1 000', NaN],
  ['12a', NaN],
  ['0x10', NaN],
])('reads %j as %s', (typed, number) => expect(typedNumber(typed)).toBe(number))

it('keeps the places of a reading, and a text that is no number', () => {
  expect(['１,000.50', '007', '5.', '1.2.3'].map(plainFigures)).toEqual(['1000.50', '007', '5', '1.2.3'])
})

it.each([
  ['1,000', 1000, 1000, 1000],
  ['2,5', 2.5, 2.5, 2.5],
  ['0', '', 1, 0],
  ['-2', '', 1, null],
  ['', '', 1, null],
  ['1.2.3', NaN, NaN, null],
])('%j is the amount %s, the quantity %s and the duration %s', (typed, amount, quantity, duration) => {
  expect([positive(typed), typedQuantity(typed, { uomPrecision: 2 }), durationOf(typed)]).toEqual([
    amount,
    quantity,
    duration,
  ])
})
