/*
 * Checks the plan card's three decisions: how the planned times are laid out, how late the task
 * is, and which state it names. The current year and the time elapsed are passed in, so no result
 * depends on the day of the run.
 */
import { expect, test } from 'vitest'
import { planLateness, planLayout, planStage } from './plan'

const times = (plannedStart: string, plannedFinish: string, actualStart = '') => ({
  plannedStart,
  plannedFinish,
  actualStart,
  actualFinish: '',
})

// Hours are rounded to tenths: 24 h 3 min is 24.05, shown as 24.1. The finish year is compared
// with the start's, not with this year, so 2025 appears after 2024.
test.each([
  ['2025/03/05 09:00:00', '2025/03/05 17:30:00', { single: false, sameDay: true, hours: 8.5, finishYear: undefined }],
  ['2025/03/05 09:00:00', '2025-03-06 09:03:00', { sameDay: false, hours: 24.1, finishYear: undefined }],
  ['2024/12/31 09:00:00', '2025/01/01 09:00:00', { startYear: 2024, finishYear: 2025 }],
  ['2025-03-05 09:00:00', '2025-03-05 09:00:30', { single: true }],
  ['', '2025-03-05 09:00:00', { single: true, finishYear: 2025 }],
])('The plan from "%s" to "%s"', (start, finish, layout) => {
  expect(planLayout(times(start, finish), 2025)).toMatchObject(layout)
})

test('Before the start only the start is late; after it, the finish', () => {
  const plan = ['2025-03-05 09:00', '2025-03-05 10:00'] as const
  const since = (time: string) => (time === plan[0] ? 90 : 30) * 60_000
  expect(planLateness(times(...plan), since)).toEqual({ start: { figure: 1.5, unit: 'hour' } })
  expect(planLateness(times(...plan, '2025-03-05 09:01'), since)).toEqual({
    start: 'startedLate',
    finish: { figure: 30, unit: 'minute' },
  })
})

test.each([
  ['APPROVED', { claimable: true }, { started: false, before: '待认领' }],
  ['APPROVED', {}, { started: false }],
  ['CANCEL', {}, { started: false, before: '取消' }],
  ['CANCEL', { hasStarted: true }, { started: true, during: '取消' }],
  ['DEPART', {}, undefined],
])('The plan card of %s with %j', (status, more, stage) => {
  // toEqual ignores undefined properties, so an approved task that is neither claimable nor own
  // matches without "before".
  expect(planStage({ status, hasStarted: false, claimable: false, own: false, ...more })).toEqual(
    stage && { line: 'running', ...stage },
  )
})
