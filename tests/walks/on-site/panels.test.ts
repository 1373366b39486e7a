import { expect, test } from 'vitest'
import { front } from '../steps'
import { sandbox } from '../support'
import { openTask, press, pump } from './on-site'

test('An unticked step outlasts a restart, for its user alone, and is saved with the completion', async () => {
  await sandbox.change('workOrders', { name: pump }, { needShut: false, downtimeStart: '' })
  await sandbox.change('tasks', { name: pump }, { status: 'APPROVED' })
  const { page } = await openTask(pump)
  const address = page.url()
  const step = page.getByRole('checkbox', { name: '更换损坏部件' })
  const startAgainAs = (user: string) => page.goto(address.replace(/\bas=\w+/, `as=${user}`))
  // Ticked by mistake before the start, and back: it counts as done like the others.
  const last = page.getByRole('checkbox', { name: '试运行并清理现场' })
  await last.tap()
  await last.tap()
  await sandbox.change('tasks', { name: pump }, { status: 'INPRG' })
  await startAgainAs('tech')
  await step.tap()
  await startAgainAs('manager')
  expect(await step.isChecked()).toBe(true)
  await startAgainAs('tech')
  expect(await step.isChecked()).toBe(false)
  await press(page.locator('.cost-tab'), '添加费用')
  await press(front(page), '取消')
  expect(await step.isChecked()).toBe(false)

  await page.locator('.labours-tab .panel-row', { hasText: '李伟' }).tap()
  await press(front(page), '报告完工并离场')
  await press(page, '确定')
  const completion = page.getByRole('dialog', { name: '确认完工信息' })
  await completion.getByRole('textbox').fill('轴承无需更换')
  await press(completion, '确定')
  await expect
    .poll(() => sandbox.sent('updateWoStepEntry'))
    .toMatchObject([{ WoStepEntryDTOList: ['YES', 'YES', 'NO', 'YES'].map((acValue) => ({ acValue })) }])
  await sandbox.change('steps', { name: '更换损坏部件' }, { acValue: 'YES' })
  await startAgainAs('tech')
  expect(await step.isChecked()).toBe(true)
})

test('Ticked demand lines go to a new requisition', async () => {
  const { page } = await openTask(pump)
  await press(page, '选择并创建领料申请')
  expect(await page.getByRole('button', { name: '创建申请' }).isDisabled()).toBe(true)
  await page.getByRole('checkbox', { name: '机械密封' }).tap()
  await press(page, '创建申请')
  await front(page).locator('.material-tab').waitFor({ state: 'detached' })
  await page.goBack()
  await page.getByRole('checkbox', { name: '机械密封', checked: true }).waitFor()
})

test('A pending acceptance is asked for again with every tap', async () => {
  const { page, task } = await openTask('一号螺杆空压机换油')
  await page.getByText('王芳已确认完成').waitFor()
  await press(page, '点击重发短信通知')
  await press(page, '点击重发短信通知')
  expect(await sandbox.sent('pushMobileMsg')).toMatchObject(Array(2).fill({ woId: task.woId, woopId: task.id }))
})
