import { expect, it } from 'vitest'
import { planDelays, type PlannedWork } from './work-plan'

const now = 100

it.each<[string, PlannedWork, string[]]>([
  ['no dates', {}, []],
  ['not started, finish passed as well', { plannedStart: 50, plannedFinish: 90 }, ['outTimeNotStart']],
  ['started in time', { plannedStart: 50, actualStart: 50, plannedFinish: 100 }, []],
  [
    'started late and still at it',
    { plannedStart: 50, actualStart: 51, plannedFinish: 99 },
    ['outTimeStart', 'outTimeNotFinish'],
  ],
  ['finished late, long ago', { plannedFinish: 20, actualStart: 10, actualFinish: 21 }, ['outTimeFinish']],
  ['finished, without a start', { plannedStart: 10, actualFinish: 20 }, []],
  ['a start that can not be read', { plannedStart: NaN, plannedFinish: 50 }, []],
])('%s', (_case, work, delays) => {
  expect(Object.entries(planDelays(work, now)).flatMap(([flag, late]) => (late ? [flag] : []))).toEqual(delays)
})
