/*
 * Checks which scanned codes name the task's object, and when the finished ways of signing in
 * satisfy a level of control.
 */
import { expect, test } from 'vitest'
import { parseScanCode } from '../capture/scan-code'
import { isSignedIn, scannedMark } from './sign-in'

/**
 * The empty nameplate equals the '' that `scannedMark` reads for an absent key; its closing
 * `find(Boolean)` keeps that match from counting as a mark.
 */
const task = { woopAssetNumber: 'A 1/2', woopAssetNameplate: '', woopLocationNameplate: '水泵房' }

test.each([
  ['A 1/2', 'A 1/2'],
  ['水泵房', '水泵房'],
  ['{asset_number:X,location_nameplate:水泵房}', '水泵房'],
  ['https://plant.example/a?asset_number=A%201%2F2', 'A 1/2'],
  ['location_number=A 1/2', undefined],
  ['assetNumber=A 1/2', undefined],
  ['asset_number=100%', undefined],
  ['B-7', undefined],
])('The code %s names %s', (code, mark) => expect(scannedMark(parseScanCode(code), task)).toBe(mark))

test.each([
  ['NO_REQUIRED', [false], true],
  ['ANY', [false, false], false],
  ['UNNECESSARY', [false, true], true],
  ['NECESSARY', [true, false], false],
  ['NECESSARY', [true, true], true],
  ['OTHER', [true], false],
])('%s with %j: %s', (control, done, enough) => expect(isSignedIn(control, done)).toBe(enough))
