/*
 * Walks on cards of the task page: its faults, its map and its steps. Each opens a task by name
 * and reads what the page shows.
 */
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, sandbox } from '../support'
import { actions, openTask, pump } from './task'

test('A fault is added on the task and given its cause afterwards', async () => {
  const page = await openTask(pump)
  for (const name of ['添加故障', '密封件', '泄漏', '滴漏', '设备', '寿命到期', '确认提交']) await press(page, name)
  const fault = page.locator('.fault', { hasText: '密封件 / 泄漏' })
  await fault.getByRole('button').tap()
  for (const name of ['老化', '确认提交']) await press(page, name)
  await fault.getByText('老化').waitFor()
  // A cause that made an entry of its own would bring the count to two.
  expect(await fault.count()).toBe(1)
})

test('The map opens with its address in a line that can be read', async () => {
  const page = await openTask('新风机组安装')
  await page.locator('.tova-map .bubble button').tap()
  await atRest(page)
  const address = await page.getByRole('dialog').getByText('澄川路 18 号').boundingBox()
  // Text on one line is wider than high; broken into a narrow column it would be higher than wide.
  expect(address!.width).toBeGreaterThan(address!.height)
})

test('A task that cannot be worked here takes no tick of a step', async () => {
  // Set before openTask, which loads the task.
  await sandbox.rules({ path: 'getWoOperationDetailList', merge: { offlineStatus: 'OFFLINE' } })
  const page = await openTask(pump)
  expect(await actions(page)).toEqual([])
  expect(await page.getByRole('checkbox', { name: '更换损坏部件' }).isDisabled()).toBe(true)
})
