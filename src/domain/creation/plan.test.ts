import { describe, expect, test } from 'vitest'
import { serverTime } from '../server-time'
import {
  freshPlan,
  nextPlan,
  offeredPlanTypes,
  permittedPlanTypes,
  planLimits,
  type Plan,
  type PlanEvent,
  type PlanType,
} from './plan'

const now = serverTime('2025-03-10 12:00:45')
const at = (time: string) => `2025/03/10 ${time}`

const type = (type: PlanType): PlanEvent => ({ kind: 'type', type })
const start = (time: string): PlanEvent => ({ kind: 'start', value: time && at(time) })
const finish = (time: string): PlanEvent => ({ kind: 'finish', value: time && at(time) })
const lasts = (value: number | null, unit: Plan['durationUom'] = 'HOUR'): PlanEvent => ({
  kind: 'duration',
  value,
  unit,
})

const after = (events: PlanEvent[], plan = freshPlan(), failureTime = '') =>
  events.reduce((step, event) => nextPlan(step.plan, event, { now, failureTime }), { plan } as ReturnType<
    typeof nextPlan
  >)

const shown = ({ plan, notice }: ReturnType<typeof nextPlan>) =>
  [plan.schedualedStart.slice(11) || '-', plan.schedualedFinish.slice(11) || '-', plan.durationSchedualed, notice]
    .join(' ')
    .trim()

describe('Duration, start and finish stay in step', () => {
  test.each<[string, PlanEvent[], string]>([
    ['work at once begins now', [type('immediate')], '12:00 12:00 0'],
    ['and keeps a duration', [type('undetermined'), lasts(2), type('immediate')], '12:00 14:00 2'],
    ['a duration after the start gives the finish', [type('arrange'), start('09:00'), lasts(2)], '09:00 11:00 2'],
    [
      'a new duration leaves a picked start alone',
      [type('arrange'), lasts(2), start('09:00'), lasts(3)],
      '09:00 12:00 3',
    ],
    ['where both ends were picked, too', [type('arrange'), start('14:00'), finish('16:00'), lasts(5)], '14:00 19:00 5'],
    [
      'finished work that would end after now began earlier',
      [type('supplement'), finish('12:00'), start('10:00'), lasts(5)],
      '07:00 12:00 5',
    ],
    [
      'for as long as it is that long',
      [type('supplement'), start('10:00'), lasts(30), lasts(30, 'MINUTE')],
      '10:00 10:30 30',
    ],
    [
      'and counts from what was picked, whatever stood there before',
      [type('supplement'), start('10:00'), lasts(1), lasts(5)],
      '07:00 12:00 5',
    ],
    [
      'a later start takes the finish along',
      [type('arrange'), finish('09:00'), lasts(1), start('14:00')],
      '14:00 15:00 1',
    ],
    ['a finish moves the start', [type('arrange'), lasts(0.5), finish('09:00')], '08:30 09:00 0.5'],
    ['two ends give the duration', [type('arrange'), start('09:00'), finish('10:30')], '09:00 10:30 1.5'],
    [
      'finished work is measured, rounded down',
      [type('supplement'), lasts(5), start('04:00'), finish('05:20')],
      '04:00 05:20 1.3',
    ],
    ['a cleared start takes the duration along', [type('arrange'), lasts(2), start('09:00'), start('')], '- 11:00'],
    [
      'a start after the finish is dropped',
      [type('arrange'), finish('09:00'), start('09:01')],
      '- 09:00 0 startAfterFinish',
    ],
    [
      'a finish before the start too',
      [type('arrange'), start('09:00'), finish('08:00')],
      '09:00 - 0 finishBeforeStart',
    ],
    ['36,500 days pass', [type('undetermined'), lasts(36_500, 'DAY')], '- - 36500'],
    ['one more does not', [type('arrange'), start('09:00'), lasts(36_501, 'DAY')], '- -  tooLong'],
  ])('%s', (_, events, expected) => expect(shown(after(events))).toBe(expected))

  test('a new duration keeps the start of a stored plan', () => {
    const stored: Plan = {
      ...freshPlan(),
      workPlanType: 'arrange',
      schedualedStart: at('09:00'),
      schedualedFinish: at('10:00'),
    }
    expect(shown(after([lasts(2)], stored))).toBe('09:00 11:00 2')
  })

  test('finished work may begin in the minute of its failure, but not before', () => {
    const began = (hours: number) =>
      shown(after([type('supplement'), finish('10:30'), lasts(hours)], undefined, '2025-03-10 08:30:40'))
    expect([began(2), began(3)]).toEqual(['08:30 10:30 2', '- 10:30  beforeFailure'])
  })
})

test('A plan lies ahead, finished work between its failure and now', () => {
  const limits = (kind: PlanType) => planLimits(after([type(kind)]).plan, { now, failureTime: '2025-03-10 08:30:00' })
  expect(limits('arrange')).toEqual({ start: at('12:00'), end: '2100/01/01 00:00' })
  expect(limits('supplement')).toEqual({ start: at('08:30'), end: at('12:00') })
})

test.each([
  ['', 'ASAP_ONLY', ['immediate', 'supplement']],
  ['IMMEDIATE,ARRANGE', 'SKD_REQUIRED', ['arrange']],
  ['', 'APPT_REQUIRED', []],
  [[], 'SKD_REQUIRED', ['arrange', 'undetermined', 'supplement']],
])('A user with "%s" and a type with %s leave %j', (permitted, mode, expected) =>
  expect(offeredPlanTypes(permittedPlanTypes(permitted), mode)).toEqual(expected),
)
