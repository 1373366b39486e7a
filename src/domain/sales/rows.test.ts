/*
 * Pins the rounding down: 0.075 is 7.5 percent and reads 7%.
 */
import { expect, test } from 'vitest'
import { percentText } from './rows'

test.each([
  [0.29, '29%'],
  ['0.57', '57%'],
  [0.075, '7%'],
  [1, '100%'],
  [null, '0%'],
])('a probability of %s reads %s', (probability, text) => {
  expect(percentText(probability)).toBe(text)
})
