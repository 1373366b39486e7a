/*
 * Replays what a user does to a plan, event by event, and compares the resulting ends, duration
 * and notice with one line of text. Small builders make the events, `after` folds them through
 * `nextPlan`, and `shown` shortens the last step to that text. Both tables of sequences share this
 * path: the first starts from a fresh plan, the second from one with stored ends. The remaining
 * tests cover the failure time, the limits of the pickers and the choice of plan types. The fixed
 * `now` is shared, so expected times depend on it.
 */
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

/**
 * The 45 seconds matter: plans hold whole minutes, so now counts as 12:00, and finished work may
 * end at 12:00 but not at 12:01.
 */
const now = serverTime('2025-03-10 12:00:45')
/** A time without a day is one of today. */
const at = (time: string) => `2025/03/${time.includes(' ') ? time : `10 ${time}`}`

const type = (type: PlanType): PlanEvent => ({ kind: 'type', type })
/**
 * An empty time goes through without a day in front of it, because `nextPlan` takes only an empty
 * text for a cleared field.
 */
const start = (time: string): PlanEvent => ({ kind: 'start', value: time && at(time) })
const finish = (time: string): PlanEvent => ({ kind: 'finish', value: time && at(time) })
const lasts = (value: number | null, unit: Plan['durationUom'] = 'HOUR'): PlanEvent => ({
  kind: 'duration',
  value,
  unit,
})

/**
 * Each event gets the plan that the one before it left, also where that one was refused. Only the
 * notice of the last event survives, so a row that expects a notice must end with the event that
 * causes it. The cast gives the running value its optional notice.
 */
const after = (events: PlanEvent[], plan = freshPlan(), failureTime = '') =>
  events.reduce((step, event) => nextPlan(step.plan, event, { now, failureTime }), { plan } as ReturnType<
    typeof nextPlan
  >)

/**
 * Times of the 10th lose their day, others keep it: "2025/03/11 09:00" becomes "11 09:00". A
 * missing end shows as "-", but a null duration leaves nothing, hence the two spaces in "- -
 * tooLong". The unit isn't shown, so a change from days to hours is seen only by its figure.
 */
const shown = ({ plan, notice }: ReturnType<typeof nextPlan>) =>
  [plan.schedualedStart || '-', plan.schedualedFinish || '-', plan.durationSchedualed, notice]
    .join(' ')
    .replaceAll(/2025\/03\/(10 )?/g, '')
    .trim()

describe('Duration, start and finish stay in step', () => {
  // Every row begins with a type, which empties the ends or, for work at once, sets them from now.
  // The titles read on from row to row, so a row put between two others can break the sentence.
  // For the rounding, 04:00 to 05:20 is 80 minutes or 1.33 hours, cut to 1.3.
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
    [
      'a finish leaves a picked start alone',
      [type('arrange'), lasts(1), start('09:00'), finish('15:00')],
      '09:00 15:00 6',
    ],
    [
      'a corrected day may last some hours',
      [type('arrange'), lasts(1, 'DAY'), start('09:00'), finish('11:00')],
      '09:00 11:00 2',
    ],
    [
      'a start takes the finish along to the minute',
      [type('arrange'), start('09:00'), finish('15:20'), start('10:00')],
      '10:00 16:20 6.3',
    ],
    [
      'back to an earlier day, too',
      [type('arrange'), start('11 09:00'), finish('11 11:00'), start('09:00')],
      '09:00 11:00 2',
    ],
    [
      'a start that was only worked out moves with each finish',
      [type('arrange'), lasts(2), finish('15:00'), finish('11:00')],
      '09:00 11:00 2',
    ],
    ['finished work ends by now', [type('supplement'), lasts(2), start('11:00')], '11:00 12:00 1'],
    ['until its start is corrected', [type('supplement'), lasts(2), start('11:00'), start('10:00')], '10:00 12:00 2'],
    ['to whatever it is', [type('supplement'), lasts(2), start('07:00'), start('09:00')], '09:00 11:00 2'],
    ['36,500 days pass', [type('undetermined'), lasts(36_500, 'DAY')], '- - 36500'],
    ['one more does not', [type('arrange'), start('09:00'), lasts(36_501, 'DAY')], '- -  tooLong'],
  ])('%s', (_, events, expected) => expect(shown(after(events))).toBe(expected))

  // No row has a type event, as that would wipe the stored ends. With 09:00 to 17:00 stored, a
  // finish on the 11th at 12:00 first puts the start at 04:00, eight hours earlier. Correcting it
  // to 17:00 gives 09:00 again, since the stored plan is kept as the basis.
  test.each<[string, string, string, PlanEvent[], string]>([
    ['a new duration keeps its start', '09:00', '10:00', [lasts(2)], '09:00 11:00 2'],
    ['so does a finish on the same day', '09:00', '17:00', [finish('12:00')], '09:00 12:00 3'],
    ['but not before it', '09:00', '17:00', [finish('08:00')], '09:00 17:00  finishBeforeStart'],
    ['work of one day moves to a later one', '09:00', '17:00', [finish('11 17:00')], '11 09:00 11 17:00 8'],
    ['also late work', '09 09:00', '09 11:00', [finish('22:00')], '20:00 22:00 2'],
    ['also work of a night', '22:00', '11 02:00', [finish('12 02:00')], '11 22:00 12 02:00 4'],
    ['or of 24 hours', '09 09:00', '09:00', [finish('12 09:00')], '11 09:00 12 09:00 24'],
    [
      'to the day set last',
      '09:00',
      '17:00',
      [finish('12:00'), finish('12 17:00'), finish('11 17:00')],
      '11 09:00 11 17:00 8',
    ],
    [
      'where a finish leaves its start alone',
      '09:00',
      '17:00',
      [finish('11 17:00'), finish('11 12:00')],
      '11 09:00 11 12:00 3',
    ],
    [
      'at its own hour, whatever stood there before',
      '09:00',
      '17:00',
      [finish('11 12:00'), finish('11 17:00')],
      '11 09:00 11 17:00 8',
    ],
    ['also once it was shortened', '09:00', '17:00', [finish('12:00'), finish('11 12:00')], '11 09:00 11 12:00 3'],
    [
      'work of several days does not move',
      '09:00',
      '11 17:00',
      [finish('17:00'), finish('12 17:00')],
      '09:00 12 17:00 56',
    ],
  ])('of a stored plan, %s', (_, schedualedStart, schedualedFinish, events, expected) => {
    const ends = { schedualedStart: at(schedualedStart), schedualedFinish: at(schedualedFinish) }
    // Without `picked` the ends count as stored, which lets a finish on a later day move the whole
    // work. The type must replace the fresh plan's "immediate", whose start a new duration would
    // set to now.
    expect(shown(after(events, { ...freshPlan(), workPlanType: 'arrange', ...ends }))).toBe(expected)
  })

  test('finished work may begin in the minute of its failure, but not before', () => {
    // The failure's 40 seconds are cut off, so two hours back from 10:30 just reach 08:30 and
    // pass. Three hours reach 07:30: the start and the duration are emptied, the picked finish
    // stays.
    const began = (hours: number) =>
      shown(after([type('supplement'), finish('10:30'), lasts(hours)], undefined, '2025-03-10 08:30:40'))
    expect([began(2), began(3)]).toEqual(['08:30 10:30 2', '- 10:30  beforeFailure'])
  })
})

test('A plan lies ahead, finished work between its failure and now', () => {
  // The same failure time goes to both types, which shows that planned work ignores it and starts
  // its range at now.
  const limits = (kind: PlanType) => planLimits(after([type(kind)]).plan, { now, failureTime: '2025-03-10 08:30:00' })
  expect(limits('arrange')).toEqual({ start: at('12:00'), end: '2100/01/01 00:00' })
  expect(limits('supplement')).toEqual({ start: at('08:30'), end: at('12:00') })
})

// The user's types are filtered first, then those that the mode rules out are taken away. In the
// second row "immediate" and "arrange" are permitted, and SKD_REQUIRED removes the former. The
// lists may come as text or as an array, and the result keeps the order of `planTypes`.
test.each([
  ['', 'ASAP_ONLY', ['immediate', 'supplement']],
  ['IMMEDIATE,ARRANGE', 'SKD_REQUIRED', ['arrange']],
  ['', 'APPT_REQUIRED', []],
  [[], 'SKD_REQUIRED', ['arrange', 'undetermined', 'supplement']],
])('A user with "%s" and a type with %s leave %j', (permitted, mode, expected) =>
  expect(offeredPlanTypes(permittedPlanTypes(permitted), mode)).toEqual(expected),
)
