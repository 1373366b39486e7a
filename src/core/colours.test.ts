/*
 * Runs checkIsColor over valid notations and near misses: capital letters, a channel of 256, five
 * hex digits, and further CSS behind a name.
 */
import { expect, test } from 'vitest'
import { checkIsColor } from './colours'

test.each([
  ['#1a2b3c', true],
  ['rgb(0, 128, 255)', true],
  ['rgba(0, 0, 0, 0.5)', true],
  ['hsl(330, 50%, 50%)', true],
  ['RGB(0,128,255)', false],
  ['rgb(0, 128, 256)', false],
  ['#12345', false],
  ['red; background: url(x)', false],
])('%s is a colour: %s', (text, valid) => expect(checkIsColor(text)).toBe(valid))
