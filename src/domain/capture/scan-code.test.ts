/*
 * Checks how the text of a scanned label becomes named keys or, when it holds none of them, a
 * search word.
 */
import { expect, it } from 'vitest'
import { parseScanCode, type ScanCodeResult } from './scan-code'

/**
 * Drops null and empty values, so each row lists just what was found.
 */
const found = (result: ScanCodeResult) => Object.fromEntries(Object.entries(result).filter(([, value]) => value))

// Whether a code has keys is decided by exact case, so "ASSET_NUMBER=P1" alone is a search word;
// once one key matches, the others are found in any case, as "ASSETNUMBER=Q" shows. Values stay
// encoded as read.
it.each<[string, Partial<ScanCodeResult>]>([
  ['PUMP-01', { keyword: 'PUMP-01' }],
  ['A 1/2', { keyword: 'A 1/2' }],
  ['泵 1%', { keyword: '泵 1%' }],
  ['ASSET_NUMBER=P1', { keyword: 'ASSET_NUMBER=P1' }],
  ['{asset_number:P1,location_number:L2}', { asset_number: 'P1', location_number: 'L2' }],
  ['asset_number:P1,asset_nameplate:N7', { asset_number: 'P1', asset_nameplate: 'N7' }],
  ['assetNumber=P1&locationNumber=L2', { assetNumber: 'P1', locationNumber: 'L2' }],
  ['http://x.example/a?asset_number=P1&location_number=L2', { asset_number: 'P1', location_number: 'L2' }],
  ['http://x.example/a?asset_number=P%201#f', { asset_number: 'P%201#f' }],
  ['http://x.example/asset_number:P1', {}],
  ['asset_number=P1&ASSETNUMBER=Q', { asset_number: 'P1', assetNumber: 'Q' }],
  ['asset_number=&location_number=L1', { location_number: 'L1' }],
  ['my asset_number is 5', {}],
  ['{"asset_number":"P1"}', {}],
  ['{asset_number:A|B}', {}],
  ['asset_number:A|B,location_number:L', { asset_number: 'A|B', location_number: 'L' }],
  ['asset_number:P1&location_number=L2', { asset_number: 'P1&location_number=L2', location_number: 'L2' }],
  ['asset_number: P1', { asset_number: ' P1' }],
  ['x?asset_number=P1&location_number=L2', { location_number: 'L2' }],
])('%s', (code, expected) => {
  expect(found(parseScanCode(code))).toEqual(expected)
})

// Null means that other keys were present; an empty string means that the whole code went into the
// keyword.
it('tells a key that the code lacks from a code without keys', () => {
  expect(parseScanCode('asset_number=P1').location_number).toBeNull()
  expect(parseScanCode('P1').location_number).toBe('')
})
