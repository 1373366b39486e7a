/*
 * Checks that handedRecord returns JSON objects only, and undefined for lists, plain values,
 * broken or absent text.
 */
import { expect, it } from 'vitest'
import { handedRecord } from './json'

it.each([
  ['{"id":"7"}', { id: '7' }],
  ['{}', {}],
  ['[]', undefined],
  ['null', undefined],
  ['"a"', undefined],
  ['{"id":', undefined],
  [undefined, undefined],
])('reads the record of a query from %s', (text, record) => expect(handedRecord(text)).toEqual(record))
