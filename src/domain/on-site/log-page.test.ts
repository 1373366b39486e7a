/*
 * Checks how two starts of one task are told apart, in the log's wording and in the search for
 * sign-ins.
 */
import { expect, test } from 'vitest'
import { anyStart } from '../tasks/sign-ins'
import { logEntries, signedStart } from './log-page'

const start = (time: string) => ({
  logTime: `2025-03-05 ${time}:00`,
  logText: 'own',
  originalStatusCode: 'APPROVED',
  targetStatusCode: 'INPRG',
})
/**
 * Newest first, as logEntries takes the first match for the newest.
 */
const [newer, older] = [start('10:30'), start('09:20')]

test('Only the newer of two starts is measured against the plan', () => {
  const [first, second] = logEntries([newer, older], { woopSchedualedStart: '2025/03/05 09:00:00' })
  expect(first).toMatchObject({ logText: '开始执行任务', late: { delay: { figure: 1.5, unit: 'hour' } } })
  expect(second).toEqual(older)
  expect(logEntries([newer], {})[0]!.late).toBeUndefined()
})

test('Each start finds its own sign-ins; an only one finds all', () => {
  const signIns = [{ type: 'SCAN', seq: '0' }]
  // Starts are numbered from the oldest, so seq "0" belongs to the 09:20 one and the newer finds
  // none.
  expect([newer, older].map((entry) => signedStart(entry, [newer, older], signIns))).toEqual([undefined, 0])
  expect(signedStart(older, [older], signIns)).toBe(anyStart)
})
