import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, sandbox } from '../support'
import { openTask, pump } from './task'

const unfold = (page: Page) =>
  page
    .locator('.card-detail', { hasText: '描述信息' })
    .getByRole('button', { name: /更多|展开/ })
    .tap()

test('A manager and a technician change different fields of one task, and both changes stay', async () => {
  const technician = await openTask(pump)
  const manager = await openTask(pump, { as: 'manager' })
  await unfold(manager)
  await manager.getByText('作业许可').tap()
  await manager.getByRole('dialog').getByText('动火').tap()
  await press(manager, '确认提交')

  await unfold(technician)
  const finding = technician.getByRole('textbox', { name: '现场情况' })
  await finding.fill('有油迹')
  await finding.blur()
  await atRest(technician)
  expect(await sandbox.row('workOrders', { name: pump })).toMatchObject({
    more: { tova_ext_permits: '动火', tova_ext_finding: '有油迹' },
  })
})
