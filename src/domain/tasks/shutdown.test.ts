/*
 * Checks the length of a downtime at one fixed moment, the empty result without a record, and the
 * times that are sent. The table runs the measuring and the splitting into parts together.
 */
import { describe, expect, it } from 'vitest'
import { getShutdownDuration, shutdownParts, type ShutdownRecord } from './shutdown'
import { shutdownResult } from './shutdown-entry'

/** Reads the texts as universal times, which is all that the rule has to know of them. */
const read = {
  // A missing text becomes "undefinedZ", which parses to NaN, the sign for no date.
  instant: (text: string | null | undefined) => Date.parse(`${text?.replace(' ', 'T')}Z`),
  format: (text: string | null | undefined, pattern: string) => (text ? `${pattern} of ${text}` : ''),
}

/**
 * The 700 ms show that moments are cut to whole seconds before they are subtracted: a start at
 * 14:30:03 has lasted 0 seconds.
 */
const now = Date.parse('2024-05-10T14:30:03.700Z')
const measured = (record: ShutdownRecord | undefined) => getShutdownDuration(record, now, read)
/**
 * Of a unit's label only the first letter after LBL_TIME_ is left, so days read "D".
 */
const shown = (record: ShutdownRecord) =>
  shutdownParts(measured(record))
    .map(([figure, unit]) => `${figure}${unit.replace(/LBL_TIME_(\w)\w*/, '$1')}`)
    .join(' ')

describe('the length of a downtime', () => {
  // From 13:25:00 on the 8th it is 49 h 5 min 3 s; from 48 hours on days split off, which leaves
  // 2D 1H.
  it.each<[string, ShutdownRecord, string]>([
    ['lasts 49 h 5 min 3 s', { startTime: '2024-05-08 13:25:00' }, '2D 1H 5M 3S'],
    ['lasts 48 hours', { startTime: '2024-05-08 14:30:03' }, '2D 0H 0M'],
    ['stays in hours below two days', { startTime: '2024-05-09 08:30:03' }, '30H 0M'],
    ['has no hours yet', { startTime: '2024-05-10 14:29:00' }, '1M 3S'],
    ['ended, whatever the time now', { startTime: '2024-05-01 08:00:00', endTime: '2024-05-01 08:00:45' }, '45S'],
    ['begins this second', { startTime: '2024-05-10 14:30:03' }, ''],
    ['has an end alone', { endTime: '2024-05-10 14:00:00' }, ''],
  ])('%s', (_case, record, text) => {
    expect(shown(record)).toBe(text)
  })
})

it('tells a planned downtime from one that has begun, also when its end is set', () => {
  // This start lies 300 ms after now; one second earlier it has begun.
  const planned = { startTime: '2024-05-10 14:30:04', endTime: '2024-05-10 16:00:00' }
  expect(measured(planned).isFuture).toBe(true)
  expect(measured({ ...planned, startTime: '2024-05-10 14:30:03' }).isFuture).toBe(false)
})

it('has no figures without a record', () => {
  expect(measured(undefined)).toEqual({
    ...{ startDate: '', startTime: '', endDate: '', endTime: '', isFuture: false },
    ...{ day: '', hh: '', mm: '', ss: '', nozeromm: '', nozeross: '' },
  })
})

it('is sent with dashes, also where the wheels have written slashes', () => {
  expect(shutdownResult({ on: true, start: '2026-12-27 08:10', end: '2026/12/27 08:11' })).toEqual({
    assetNeedShut: true,
    startDateTime: '2026-12-27 08:10:00',
    endDateTime: '2026-12-27 08:11:00',
  })
})
