/*
 * Checks the date and time wheels without any view: their order, the moment they open on, and what
 * limits leave on each. Apart from the order, the cases run through `wheels`, which opens them,
 * applies turns in sequence and reports text and range. The present moment is a constant, so
 * results don't depend on the clock.
 */
import { describe, expect, it } from 'vitest'
import {
  openWheels,
  pickedText,
  turnWheel,
  wheelEntries,
  wheelOrder,
  type WheelField,
  type WheelType,
} from './date-wheels'

interface Case {
  type?: WheelType
  twelveHours?: boolean
  value?: string
  start?: string
  end?: string
}

/**
 * Cases without a value open here, and without limits the years run 60 to both sides of it.
 */
const now = '2024-05-10 15:45'

/** Opens wheels, turns some of them, and tells what they show. */
const wheels = ({ type = 'datetime', twelveHours = false, ...texts }: Case, ...turns: [WheelField, number][]) => {
  const { rules, picked: opened } = openWheels({ type, twelveHours, now, ...texts })
  // Each turn settles the fields before the next one starts, so the order of turns matters: the
  // half has to be chosen before an hour within it.
  const picked = turns.reduce((held, [field, entry]) => turnWheel(held, field, entry, rules), opened)
  const range = (field: WheelField) => {
    // Entries are consecutive numbers, so the first and last describe the whole wheel.
    const entries = wheelEntries(field, picked, rules)
    return [entries[0], entries.at(-1)]
  }
  return { text: pickedText(picked, type), range, picked }
}

describe('order of the wheels', () => {
  // An unknown format falls back to year, month, day. The half stands last here, although limits
  // are worked out with it before the hour.
  it.each<[WheelType, string, boolean, string]>([
    ['date', 'yyyy-mm-dd', false, 'year month day'],
    ['date', 'mm/dd/yyyy', false, 'month day year'],
    ['datetime', 'dd/mm/yyyy', false, 'day month year hour minute'],
    ['datetime', 'unknown', true, 'year month day hour minute half'],
    ['time', 'dd/mm/yyyy', true, 'hour minute half'],
  ])('%s, %s, 12 hours: %s', (type, format, twelveHours, order) => {
    expect(wheelOrder(type, format, twelveHours).join(' ')).toBe(order)
  })
})

describe('the moment on which the wheels open', () => {
  // The text "null" holds no date and counts as no value. A date as end is read as 00:00 for
  // opening but as 23:59 for the last entry offered, hence the opening at 00:00. Wheels of type
  // date compare days alone, so a start at 14:30 doesn't matter to them.
  it.each<[Case, string]>([
    [{}, '2024/05/10 15:45'],
    [{ value: 'null' }, '2024/05/10 15:45'],
    [{ value: '2023/01/02 03:04:05' }, '2023/01/02 03:04'],
    [{ value: '2023-01-02', type: 'date' }, '2023/01/02'],
    [{ type: 'time', value: '07:08' }, '07:08'],
    [{ type: 'time', value: '07:08', start: '09:30' }, '09:30'],
    [{ value: '2024-05-10 12:15', twelveHours: true }, '2024/05/10 12:15'],
    [{ value: '2024-05-10 00:15', twelveHours: true }, '2024/05/10 00:15'],
    [{ value: '2024-05-09 20:00', start: '2024-05-10 14:30' }, '2024/05/10 14:30'],
    [{ value: '2024-05-12 09:00', end: '2024-05-10 14:30', twelveHours: true }, '2024/05/10 14:30'],
    [{ value: '2024-05-12 09:00', end: '2024-05-10' }, '2024/05/10 00:00'],
    [{ type: 'date', value: '2024-05-10', start: '2024-05-10 14:30' }, '2024/05/10'],
  ])('%o: %s', (opening, text) => {
    expect(wheels(opening).text).toBe(text)
  })
})

describe('what the limits leave', () => {
  const afternoon = { start: '2024-05-10 14:30' }
  // In 12-hour fields this runs from half 0, hour 10 to half 1, hour 1. The present 15:45 lies
  // behind it, so the wheels open on 13:20.
  const aroundNoon = { start: '2024-05-10 10:30', end: '2024-05-10 13:20', twelveHours: true }

  it.each<[string, Case, [WheelField, number][], WheelField, [number, number]]>([
    ['60 years to both sides', {}, [], 'year', [1964, 2084]],
    ['from the start hour', afternoon, [], 'hour', [14, 23]],
    ['from the start minute in that hour', afternoon, [['hour', 14]], 'minute', [30, 59]],
    ['all minutes of later hours', afternoon, [['hour', 15]], 'minute', [0, 59]],
    ['all hours of the next day', afternoon, [['day', 11]], 'hour', [0, 23]],
    ['a date as end leaves its whole day', { end: '2024-05-10' }, [], 'hour', [0, 23]],
    ['a leap day', { value: '2024-02-01' }, [], 'day', [1, 29]],
    ['12 hours: the afternoon alone', { ...afternoon, twelveHours: true }, [], 'half', [1, 1]],
    ['12 hours: both halves of a day that starts before noon', aroundNoon, [], 'half', [0, 1]],
    ['12 hours: what is left of the morning', aroundNoon, [['half', 0]], 'hour', [10, 11]],
    ['12 hours: what is left of the afternoon', aroundNoon, [['half', 1]], 'hour', [0, 1]],
    [
      '12 hours: minutes before the end',
      aroundNoon,
      [
        ['half', 1],
        ['hour', 1],
      ],
      'minute',
      [0, 20],
    ],
    ['12 hours: a morning end', { end: '2024-05-10 09:00', twelveHours: true }, [], 'half', [0, 0]],
    ['limits that exclude each other', { start: '2024-05-11', end: '2024-05-10 10:00' }, [], 'day', [11, 11]],
  ])('%s', (_, opening, turns, field, range) => {
    expect(wheels(opening, ...turns).range(field)).toEqual(range)
  })

  // Fields settle from the year down. Day 31 isn't in February's 1 to 29 and becomes 1, not 29; on
  // the start day hour 8 becomes 14, and only then minute 10 becomes 30.
  it.each<[Case, [WheelField, number][], string]>([
    [{ value: '2024-03-31 08:00' }, [['month', 2]], '2024/02/01 08:00'],
    [{ value: '2024-05-11 08:10', ...afternoon }, [['day', 10]], '2024/05/10 14:30'],
    [aroundNoon, [['half', 0]], '2024/05/10 10:30'],
  ])('a choice that its wheel no longer offers takes the first entry: %o', (opening, turns, text) => {
    expect(wheels(opening, ...turns).text).toBe(text)
  })
})
