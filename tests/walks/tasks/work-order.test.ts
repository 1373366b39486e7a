/*
 * Works on a whole order from the manager's page: tasks given out in bulk, steps that move the
 * order's status, and a step that is refused. Each test opens the page by the order's name, and a
 * refusal is set up as a sandbox rule before the button that meets it is pressed.
 */
import { expect, test } from 'vitest'
import { press, refusal } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { choosePerson, dismiss, operations, status } from './task'

const openOrder = async (name: string) => {
  const { id: woId } = await sandbox.row('workOrders', { name })
  const { page } = await openApp({ as: 'manager', at: '/pages/wo-detail/view/wo-detail', query: { woId } })
  await page.getByText('任务列表').waitFor()
  await atRest(page)
  return page
}

test('All tasks but the running one are given out in order; a refused one holds up no other, and stays chosen', async () => {
  await sandbox.change('tasks', { name: '检查电气柜' }, { status: 'INPRG' })
  await sandbox.rules(refusal('PostWorkOrderOperationUpdateApi', '任务被锁定'))
  const page = await openOrder('冲压线年度大修')
  await press(page, '选择并分配任务')
  await press(page, '全选')
  await press(page, '分派任务')
  await choosePerson(page, '王芳')
  await dismiss(page, '任务被锁定')

  const [first, last] = await Promise.all(['更换油滤', '精度测试'].map((name) => sandbox.row('tasks', { name })))
  // The ids come from the last task's row as it stands after the assignment; both operations must
  // carry this same pair.
  const { workCentreId: woopWorkcenterId, memberId: woopWorkcenterPeopleId } = last!
  // An exact match: two operations in this order, and none for 检查电气柜, which is running.
  expect(await operations()).toEqual(
    [first!, last!].map(({ id }) => ({
      type: 'assign',
      woopNowStatus: 'WSCH',
      woopData: { id, logDescription: null, woopWorkcenterId, woopWorkcenterPeopleId },
    })),
  )
  // Two were sent and one was refused, which leaves one box checked.
  expect(await page.getByRole('checkbox', { checked: true }).count()).toBe(1)
})

test.each([
  ['空压站管路改造', '最终归档并关闭', '已结束'],
  ['增设检修平台', '提交', '待审核'],
])('%s: "%s" leads to "%s"', async (name, action, next) => {
  const page = await openOrder(name)
  await press(page, action)
  expect(await status(page)).toBe(next)
})

test('A refused step shows what somebody else has made of the order', async () => {
  const name = '增设检修平台'
  const page = await openOrder(name)
  await sandbox.change('workOrders', { name }, { name: '增设检修平台与护栏' })
  await sandbox.rules(refusal('postReworkWoAction', '工单已变更'))
  await press(page, '提交')
  await dismiss(page, '工单已变更')
  // The new name contains the old one, so only the longer text proves that the page has read the
  // order again.
  await page.getByText('增设检修平台与护栏').first().waitFor()
})
