/*
 * Covers requests that reach the server while the phone gets no answer, or a refusal. The
 * sandbox's rules bend one coming request, so each rule is set just before the action that sends
 * it. Afterwards the log of writes and the server's rows show whether the app made up for the lost
 * answer without doing anything twice.
 */
import { expect, test } from 'vitest'
import { enter, pump } from '../checks/checks'
import { atRest, openApp, sandbox } from '../support'
import * as offline from './offline'

const { back, openStored, save, sees, verdict } = offline

// A lost answer leaves the lock in doubt, so the next start sends ONLINE. After a refusal the lock
// may belong to someone else, so nothing follows the OFFLINE.
test.each([
  ['is lifted at the next start when its answer was lost', { lose: true }, ['OFFLINE', 'ONLINE']],
  ['is not touched when it was refused', { answer: { success: false, message: '任务已被他人离线下载' } }, ['OFFLINE']],
])('A lock %s', async (_, bend, writes) => {
  const { page, context, address } = await openApp({ as: 'tech', at: offline.downloadPage })
  await offline.download(page, pump)
  await sandbox.rules({ path: 'postWoopOfflineStatusApi', times: 1, ...bend })
  await offline.confirmEntering(page, 1)
  await sees(page, 'lose' in bend ? '请检查网络是否正常！' : '任务已被他人离线下载')
  await page.close()

  const next = await context.newPage()
  await next.goto(`${address}/?as=tech`)
  await next.getByText('任务', { exact: true }).first().waitFor()
  await atRest(next)
  await expect.poll(() => offline.writes()).toEqual(writes)
  expect(await offline.isLocked(pump)).toBe(false)
})

test('A queue whose answer was lost goes again with what was added, and stands in the books once', async () => {
  const { page } = await offline.takeAlong([pump])
  await openStored(page, pump)
  await enter(page, '水泵运行检查')
  await verdict(page, '轴封无泄漏', '异常')
  await save(page)
  await offline.writeNote(page, '第一条')
  await sees(page, '第一条')
  await offline.step(page, '标记任务完成', '等待确认工作完成')
  await back(page)
  // The server takes this queue but its answer never arrives, so the phone has to count the task
  // as failed.
  await sandbox.rules({ path: 'offlineWoSave', times: 1, lose: true })
  await offline.upload(page, '成功0条，失败1条')

  await openStored(page, pump)
  await offline.writeNote(page, '第二条')
  await atRest(page)
  await back(page)
  await offline.upload(page, '成功1条，失败0条')
  // The second queue repeats the step and the first note and adds the second note: one step and
  // one note, then one step and two notes.
  expect(
    (await offline.queues()).map(({ woOperationList, woLogs }) => [woOperationList.length, woLogs.length]),
  ).toEqual([
    [1, 1],
    [1, 2],
  ])
  const { id: taskId, status } = await sandbox.row('tasks', { name: pump })
  expect(status).toMatch(/COMPLETED|CLOSED/)
  expect(await offline.isLocked(pump)).toBe(false)
  const logs = await sandbox.rows('workLogs', { taskId })
  // Although both queues held the step, the server's log has the change from INPRG to COMPLETED
  // once.
  expect(logs.filter(({ from, to }) => from === 'INPRG' && to === 'COMPLETED')).toHaveLength(1)
  expect(logs.flatMap(({ description }) => /^第.条$/.exec(description) ?? [])).toEqual(['第一条', '第二条'])
})
