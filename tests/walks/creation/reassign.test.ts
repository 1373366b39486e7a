/*
 * Reassigns an existing task as a manager, first to a work centre alone and then together with a
 * change of the shutdown state. The page stores a shutdown and the reassignment by separate calls,
 * so one can succeed while the other fails. The second walk goes through that case and then
 * through the states in turn, each starting from what the one before has stored.
 */
import { expect, test } from 'vitest'
import { press, refusal } from '../steps'
import { openApp, sandbox } from '../support'
import { field, goDown, textOf } from './form'

test('A task is handed to a work centre without a person, but not without a reason', async () => {
  const task = await sandbox.row('tasks', { name: '皮带输送机跑偏调整' })
  const at = '/pages/task-detail/view/task-operation/reassign-task'
  const { page } = await openApp({ as: 'manager', at, query: { woopId: task.id } })
  await page.getByText('更换').tap()
  await goDown(page, '设备维修部', '电气维修班')
  // Confirmed at the level of the work centre, so the person stays open: 待定 on the page, and an
  // explicit null in the request.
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

test('A shutdown that is chosen with it is stored, once, and can be taken back', async () => {
  const { id: woopId, woId } = await sandbox.row('tasks', { name: '皮带输送机跑偏调整' })
  const { page } = await openApp({ as: 'manager', at: '/pages/task-detail/view/task-detail', query: { woopId } })
  const reassign = async (choice: string) => {
    await press(page, '改派人员或时间', choice)
    await page.getByLabel('改派说明').fill('换班')
    await press(page, '确认提交')
  }
  // Waits for the message of success before reading, as the row could otherwise still hold the old
  // state. The start is reduced to whether there is one, since its exact time is not known
  // beforehand.
  const stored = async () => {
    await page.getByText('保存成功').waitFor()
    await press(page, '确定')
    const { needShut, downtimeStart } = await sandbox.row('workOrders', { id: woId })
    return [needShut, !!downtimeStart]
  }

  // The shutdown is stored first and the reassignment is then refused. Sending again must repeat
  // only the refused part, so a single saveShutdownRecordInfo is expected after both attempts.
  await sandbox.rules(refusal('PostWorkOrderOperationUpdateApi', '稍后再试'))
  await reassign('处理时关停')
  await page.getByText('已完成：关停状态').waitFor()
  await press(page, '确定', '确定', '确认提交')
  expect(await stored()).toEqual([true, false])
  expect(await sandbox.sent('saveShutdownRecordInfo')).toHaveLength(1)

  await reassign('已停用')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 关停开始时间 确定')
  await press(page, '确定')
  await field(page, 'downtimeStart').tap()
  await press(page, '确定', '确认提交')
  expect(await stored()).toEqual([true, true])

  // Running on takes back both values: the flag becomes false and the start that was stored a
  // moment ago is emptied.
  await reassign('保持运行')
  expect(await stored()).toEqual([false, false])
})
