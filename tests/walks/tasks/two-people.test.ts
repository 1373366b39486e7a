/*
 * Keeps a technician's and a manager's page open at once over the same sandbox rows, to prove that
 * neither writes back what it read on opening. The order matters: a page is opened first, the data
 * changes behind it, and only then does the page act. The results are read from the rows, not from
 * the screen.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press } from '../steps'
import { sandbox } from '../support'
import { explain, openTask, operations, pump } from './task'

const conveyor = '皮带输送机跑偏调整'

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

  // This page was opened before the permit was submitted. If it sent back its own older `more` as
  // a whole, 动火 would be lost.
  await unfold(technician)
  const finding = technician.getByRole('textbox', { name: '现场情况' })
  await finding.fill('有油迹')
  // No button follows: leaving the field is what saves it.
  await finding.blur()
  expect(await sandbox.row('workOrders', { name: pump })).toMatchObject({
    more: { tova_ext_permits: '动火', tova_ext_finding: '有油迹' },
  })
})

test('A completion begins with the downtime, and a reassignment with the plan, that somebody else has corrected', async () => {
  const [recorded, corrected] = ['2026-12-20 08:00:00', '2026-12-20 07:00:00']
  await sandbox.change('workOrders', { name: pump }, { downtimeStart: recorded, downtimeFinish: '2026-12-20 10:00:00' })
  const technician = await openTask(pump)
  const manager = await openTask(conveyor, { as: 'manager' })
  // The technician's page opened on 08:00, so a completion that wrote this back would undo the
  // 07:00 set here.
  await sandbox.change('workOrders', { name: pump }, { downtimeStart: corrected })
  const plannedStart = '2027-01-04 08:00:00'
  await sandbox.change('tasks', { name: conveyor }, { plannedStart, plannedFinish: '2027-01-04 10:00:00' })

  await explain(technician, '标记任务完成', '已更换')
  expect(await sandbox.row('workOrders', { name: pump })).toMatchObject({
    status: 'COMPLETED',
    downtimeStart: corrected,
  })

  await press(manager, '改派人员或时间')
  await manager.getByRole('textbox', { name: '改派说明' }).fill('换个时间')
  await press(manager, '确认提交')
  expect((await operations()).at(-1)).toMatchObject({ type: 'reassign' })
  expect(await sandbox.row('tasks', { name: conveyor })).toMatchObject({ plannedStart })
})
