/*
 * Feeds stays on a fixed day through the summary and then into the panel's rows. The clock stands
 * at 11:10 and reads times with the same parser as the stays, so the expected lengths don't depend
 * on the time zone.
 */
import { expect, test } from 'vitest'
import { serverTime } from '../server-time'
import { labourRows, summariseLabour } from './labour'

const at = (time: string) => time && `2025-03-05 ${time}:00`
const instant = (text: string) => serverTime(text).valueOf()
const clock = { now: instant(at('11:10')), instant }
const stay = (workCenterPeopleId: string, from: string, to = '') => ({
  woLaborId: from,
  workCenterPeopleId,
  startTime: at(from),
  endTime: at(to),
})

// Closed stays add up, 30 + 60 = 90 minutes; a running one counts alone, 11:00 to 11:10, wherever
// it stands in the list.
test.each([
  [[stay('1', '10:30', '11:00'), stay('1', '09:00', '10:00')], 90, '10:30', '11:00'],
  [[stay('1', '09:00', '10:00'), stay('1', '11:00')], 10, '11:00', ''],
  [[stay('1', '11:00'), stay('1', '09:00', '10:00')], 10, '11:00', ''],
])('Stays count alike in whatever order the server sends them: %#', (stays, minutes, entered, left) => {
  expect(summariseLabour(stays, clock)).toMatchObject([
    {
      presentFlag: !left,
      timeSummay: minutes * 60_000,
      recentEnterDateTime: at(entered),
      recentExitDateTime: at(left),
    },
  ])
})

test("The task's person is no co-worker, and shows only once he has entered", () => {
  const lines = ['1', '2', '3'].map((id) => ({ id, workCenterPeopleId: id }))
  const { owners, others } = labourRows('1', summariseLabour([stay('3', '09:00')], clock), lines)
  // Owners come from the summaries, so person 1 without a stay is in neither list.
  expect(owners).toEqual([])
  expect(others.map(({ workCenterPeopleId, record }) => [workCenterPeopleId, !!record])).toEqual([
    ['2', false],
    ['3', true],
  ])
})
