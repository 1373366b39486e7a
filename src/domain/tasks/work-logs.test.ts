import { expect, test } from 'vitest'
import { hiddenLogs, workLogsOf } from './work-logs'

/** The log of a task that went through these statuses from its draft; each entry's text is its number. */
const logOf = (road: string, plan = {}, logTime?: string) => {
  const statuses = ['DRAFT', ...road.split(' ')]
  const rows = statuses
    .slice(1)
    .map((targetStatusCode, n) => ({ id: String(n), logTime, originalStatusCode: statuses[n], targetStatusCode }))
  return workLogsOf(rows.toReversed(), plan, (text) => text)
}

test.each([
  ['APPROVED INPRG INPRG COMPLETED CLOSED', '3 1 0', 2],
  ['APPROVED INPRG COMPLETED REWORK INPRG', '4 3 2 1 0', 0],
  ['APPROVED INPRG COMPLETED INPRG COMPLETED', '4 1 0', 2],
  ['APPROVED INPRG PAUSE INPRG PAUSE INPRG', '...... 1 0', 4],
  ['SUBMITTED REJECTED', '1 0', 0],
])('%s shows the entries %s and hides %i', (road, shown, hidden) => {
  const logs = logOf(road)
  expect([logs.mainLogs.map(({ id, logText }) => id ?? logText).join(' '), hiddenLogs(logs)]).toEqual([shown, hidden])
})

test.each([
  ['2024-05-06 09:30:00', '晚 1.5小时'],
  ['2024-05-06 07:20:00', '早 40分钟'],
  ['2024-05-07 14:00:00', '晚 1天'],
  ['2024-05-05 02:00:00', '早 2天'],
  ['2024-05-05 08:00:00', '早 24小时'],
  ['2024-05-06 08:00:30', undefined],
])('A start at %s is %s', (time, distance) => {
  const plan = { woopSchedualedStart: '2024/05/06 08:00:00' }
  expect(logOf('APPROVED INPRG', plan, time).mainLogs[0]!.timeDesc).toBe(
    distance && `比计划开始 2024-05-06 08:00 ${distance}`,
  )
  expect(logOf('APPROVED INPRG', { ...plan, skdStatusValue: 'ASAP' }, time).mainLogs[0]!.timeDesc).toBeUndefined()
})
