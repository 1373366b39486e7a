/*
 * Walks on actions beside the main course of a task: switching to a backup asset, recording a
 * downtime, entering labour and claiming. Several are made of two requests, where the second
 * depends on the first. Rules make one of them fail, and the counts of what was sent show that
 * only the failed part is repeated.
 */
import { expect, test } from 'vitest'
import { press, refusal } from '../steps'
import { sandbox } from '../support'
import { dismiss, freeHands, openTask, operations, pump, status } from './task'

test('A backup asset is switched to once the server agrees, and back', async () => {
  await sandbox.rules(refusal('saveBackUpAssetSwitchInfo', '备用泵检修中'))
  const page = await openTask(pump)
  await press(page, '执行切换')
  await dismiss(page, '备用泵检修中')
  await press(page, '执行切换')
  // This button is offered after a switch that succeeded, so pressing it also proves that the
  // second try was taken.
  await press(page, '复原设备')
  await page.getByText('过程中切换到以下设备，现已还原').waitFor()
})

test('A stock entry that fails after a switch is named, and can be sent again', async () => {
  await sandbox.rules(
    { path: 'getWoopBackUpAssetInfo', merge: { downItemId: '7' } },
    refusal('saveImOtherInBillInfo', '库存已锁定'),
  )
  const page = await openTask(pump)
  await press(page, '执行切换')
  await dismiss(page, '库存已锁定')
  await page.getByText('以下内容未能保存：换下的设备入库').waitFor()
  await press(page, '再次提交')
  expect(await sandbox.sent('saveImOtherInBillInfo')).toHaveLength(2)
  // The switch had been saved, so sending again repeats the stock entry alone.
  expect(await sandbox.sent('saveBackUpAssetSwitchInfo')).toHaveLength(1)
  await page.getByRole('button', { name: '复原设备' }).waitFor()
})

test('A stock entry without an answer is not said to have failed', async () => {
  await sandbox.rules(
    { path: 'getWoopBackUpAssetInfo', merge: { downItemId: '7' } },
    { path: 'saveImOtherInBillInfo', times: 1, lose: true },
  )
  const page = await openTask(pump)
  await press(page, '执行切换')
  await dismiss(page, '可能已经保存')
  await page.getByText('以下内容未能确认：换下的设备入库').waitFor()
})

test('A downtime is recorded from the start of the work', async () => {
  const name = '加工中心主轴漏油'
  const page = await openTask(name)
  await press(page, '更新关停状态')
  await page.getByRole('dialog').getByRole('switch').tap()
  // Switched on without a time, the downtime is not accepted yet.
  await press(page, '确定')
  await dismiss(page, '请选择停机时间')
  await page.getByRole('button', { name: /^设定为开始作业时间/ }).tap()
  await press(page, '确定')
  const { actualStart } = await sandbox.row('tasks', { name })
  // The start equals the actualStart of the task's row, and the end stays empty because the
  // downtime still lasts.
  expect(await sandbox.sent('saveShutdownRecordInfo')).toMatchObject([
    { needShut: true, startTime: actualStart, endTime: '', shutType: 'FAULT', shutSorce: 'WO' },
  ])
  await page.locator('.shutdown.down').waitFor()
})

test('A helper on a task without sign-in enters his time and joins', async () => {
  const name = '液压机主油泵振动偏大'
  await sandbox.change('tasks', { name }, { more: { woSign: 'NO_REQUIRED' } })
  await sandbox.rules(refusal('postWoLaborEnter', '稍后再试'))
  const page = await openTask(name)
  await press(page, '填写工时投入')
  await press(page, '确定')
  await dismiss(page, '稍后再试')
  // Joining comes after the labour entry; while that is refused, no operation may go out.
  expect(await operations()).toEqual([])
  await press(page, '确定')
  expect(await operations()).toMatchObject([{ type: 'join_start' }])
  expect(await page.getByRole('button', { name: '填写工时投入' }).count()).toBe(0)
})

test.each([
  ['立即开始', '处理中'],
  ['Escape', '待处理'],
])('After a claim, %s leaves the task %s', async (answer, next) => {
  // With no other task in progress, the immediate start goes through without a question about
  // parallel work.
  await freeHands()
  const page = await openTask('装配机器人二轴报警')
  await press(page, '认领任务')
  // Escape is a key and not a button, so it needs a call of its own.
  await (answer === 'Escape' ? page.keyboard.press(answer) : press(page, answer))
  expect(await status(page)).toBe(next)
})
