/*
 * Fixes by example how a single node treats its values: how they are judged, chosen, preset, read
 * from a sensor and taken from storage. Each test builds a bare node and calls one or two
 * functions on it, without a run or rules. The values are texts throughout, with the empty text
 * for no answer.
 */
import { expect, test } from 'vitest'
import { noReadings } from '../capture/sensor'
import { defaultOf, isChosen, judge, storedValues, tapped, type CheckTreeNode } from './items'
import { sensorValues } from './sensor-values'

const node = (valueType: string, more: Partial<CheckTreeNode> = {}): CheckTreeNode => ({
  woChecklistId: '1',
  sourceStdChecklistId: '1',
  name: '',
  valueType,
  ...more,
})

/**
 * One bound is a number and the other a text, as both forms must work.
 */
const oneToTen = { minRangeValue: 1, maxRangeValue: '10' }
const several = { multiSelect: true, checkValueList: [{}, {}] }
/**
 * "A" is an error and also a part of "AB", so a search within the text would judge "AB" wrongly.
 */
const chooseRanges = [{ chooseValue: 'A', chooseError: true }, { chooseValue: 'AB' }]

// Both bounds belong to the range, an empty or null bound is open, and a maximum of 0 is a real
// bound. Of several entries the empty ones do not count, and one bad entry makes the whole
// abnormal: 5 and 11 give "false".
test.each<[string, Partial<CheckTreeNode>, string[], string]>([
  ['NUM', oneToTen, ['1'], 'true'],
  ['NUM', oneToTen, ['10'], 'true'],
  ['NUM', oneToTen, ['10.1'], 'false'],
  ['NUM', oneToTen, ['0'], 'false'],
  ['NUM', oneToTen, ['much'], 'false'],
  ['NUM', oneToTen, [''], ''],
  ['NUM', { minRangeValue: 1 }, ['999'], 'true'],
  ['METER', { minRangeValue: '', maxRangeValue: null }, ['-5'], 'true'],
  ['NUM', { maxRangeValue: 0 }, ['0.1'], 'false'],
  ['NUM', { ...oneToTen, ...several }, ['5', ''], 'true'],
  ['NUM', { ...oneToTen, ...several }, ['5', '11'], 'false'],
  ['Y/N', several, ['Y', 'N'], 'false'],
  ['Y/N', several, ['', ''], ''],
  ['SINGLE', { chooseRanges }, ['A'], 'false'],
  ['MUTI', { chooseRanges, ...several }, ['AB', ''], 'true'],
  ['MUTI', { chooseRanges }, ['AB;A'], 'false'],
  ['TEXT', {}, ['N'], 'true'],
])('%s with %j judges %j as "%s"', (type, more, values, flag) => {
  expect(judge(node(type, more), values)).toBe(flag)
})

test('choices are compared whole, and a second tap takes one back', () => {
  const item = node('MUTI', { chooseRanges })
  expect(isChosen(item, 'AB', 'A')).toBe(false)
  expect(tapped(item, 'AB', 'A')).toBe('AB;A')
  expect(tapped(item, 'AB;A', 'AB')).toBe('A')
  expect(tapped(node('Y/N'), 'Y', 'Y')).toBe('')
})

/**
 * Both are marked as default: a single choice takes the first, a multiple choice joins them with a
 * semicolon.
 */
const preferred = ['a', 'b'].map((chooseValue) => ({ chooseValue, chooseDefault: true }))

test.each<[string, Partial<CheckTreeNode>, string]>([
  ['NUM', { defaultLong: 0 }, ''],
  ['NUM', { defaultLong: '2x' }, ''],
  ['NUM', { defaultLong: 2.5 }, '2.5'],
  ['METER', { defaultLong: 2 }, ''],
  ['METER', { defaultLong: 2, ...several }, '2'],
  ['DATE', { defaultDate: '2025-03-04 00:00:00' }, '2025/03/04'],
  ['SINGLE', { chooseRanges: preferred }, 'a'],
  ['MUTI', { chooseRanges: preferred }, 'a;b'],
])('the default of %s with %j is "%s"', (type, more, value) => {
  expect(defaultOf(node(type, more))).toBe(value)
})

test('a sensor fills what its code measures', () => {
  const readings = { ...noReadings(), currentTemperature: 41.5, currentRotateSpeed: 1450 }
  readings.currentResonanceValue.Z.SPEED = '2.8'
  // Only the second entry names a direction and a parameter, so the reading must land at index 1.
  const axes = { multiSelect: true, checkValueList: [{}, { directionCode: 'Z', parameterCode: 'SPEED' }] }
  const filled = (sensorConfParam: string, more = {}) =>
    sensorValues(node('NUM', { sensorConfParam, ...more }), readings)
  expect(filled('10')).toEqual([[0, '41.5']])
  expect(filled('79')).toEqual([[0, '1450']])
  expect(filled('20', axes)).toEqual([[1, '2.8']])
  // Without an entry that names an axis, code "20" has nowhere to put its value.
  expect([filled('20'), filled('40', axes)]).toEqual([[], []])
})

// The stored list has two values for three entries. The empty text at the second place is kept and
// does not fall back to "2"; only the third, which the list lacks, takes its own "3".
test('an entry that the list of answers does not reach has its own value', () => {
  const checkValueList = ['1', '2', '3'].map((value) => ({ value }))
  expect(storedValues(node('NUM', { multiSelect: true, checkValueList, actualValues: ['7', ''] }))).toEqual([
    '7',
    '',
    '3',
  ])
  expect(storedValues(node('NUM', { multiSelect: true, checkValueList }))).toEqual(['1', '2', '3'])
})
