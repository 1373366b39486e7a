import { expect, test } from 'vitest'
import { press } from '../steps'
import { openApp, sandbox } from '../support'
import { goDown, textOf } from './form'

test('A task is handed to a work centre without a person, but not without a reason', async () => {
  const task = await sandbox.row('tasks', { name: '皮带输送机跑偏调整' })
  const at = '/pages/task-detail/view/task-operation/reassign-task'
  const { page } = await openApp({ as: 'manager', at, query: { woopId: task.id } })
  await page.getByText('更换').tap()
  await goDown(page, '设备维修部', '电气维修班')
  await press(page, '确定')
  expect(await textOf(page.locator('.owner'))).toBe('? 待定 电气维修班 更换')

  await press(page, '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请填写相关信息 改派说明 确定')
  await press(page, '确定')
  await page.getByLabel('改派说明').fill('属于电气故障')
  await press(page, '确认提交')
  await page.getByText('保存成功').waitFor()
  const { id: woopWorkcenterId } = await sandbox.row('workCentres', { number: 'WC-EL' })
  expect(await sandbox.sent('PostWorkOrderOperationUpdateApi')).toMatchObject([
    { type: 'reassign', woopData: { id: task.id, woopWorkcenterId, woopWorkcenterPeopleId: null, skdStatus: 'ASAP' } },
  ])
})
