import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { front } from '../steps'
import { atRest, sandbox } from '../support'
import { dismiss } from '../tasks/task'
import { openTask, press, pump } from './on-site'

const panel = (page: Page) => page.locator('.labours-tab')
const row = (page: Page, name: string) => panel(page).locator('.panel-row', { hasText: name }).last()

test('Of nine co-workers eight show until the list is unfolded', async () => {
  const task = await sandbox.row('tasks', { name: pump })
  const others = (await sandbox.rows('members')).filter(({ id }) => id !== task.memberId).slice(0, 9)
  await sandbox.change('tasks', { id: task.id }, { participants: others.map(({ id }) => id) })
  const { page } = await openTask(pump)
  const coWorkers = panel(page).locator('h4:has-text("其它参与人") ~ .panel-row')
  await expect.poll(() => coWorkers.count()).toBe(8)
  await press(panel(page), '展开')
  expect(await coWorkers.count()).toBe(9)
  await press(panel(page), '收起')
})

const enter = async (page: Page, ...names: string[]) => {
  await press(panel(page), '记录人员入场')
  for (const name of ['机械维修班', ...names]) await page.locator('.drill-row', { hasText: name }).last().tap()
  await press(page, `确定(${names.length})`)
}

test('Helpers who report their own times are only put on the list, one request each', async () => {
  const { page } = await openTask(pump)
  await enter(page, '赵强', '陈静')
  const [first, second] = await sandbox.sent('postWoLaborEnter')
  expect(first).toMatchObject({
    actualInvest: 'N',
    startTime: expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:00$/),
  })
  expect(second).toMatchObject({ actualInvest: 'N', startTime: first!.startTime })
  await row(page, '赵强').getByText('暂未入场').waitFor()
})

test('A refusal ends the batch, and who went through before it shows', async () => {
  const { page, task } = await openTask(pump)
  await panel(page).waitFor()
  const { id: memberId } = await sandbox.row('members', {
    personId: (await sandbox.row('people', { login: 'manager' })).id,
    workCentreId: task.workCentreId,
  })
  await sandbox.add('stays', { id: '1', taskId: task.id, memberId, start: task.actualStart, end: '' })
  await enter(page, '赵强', '陈静', '刘洋')
  await page.getByText('该人员已在场').waitFor()
  await row(page, '赵强').waitFor()
  expect(await sandbox.sent('postWoLaborEnter')).toHaveLength(2)
})

test('Who comes again is entered anew, also when the answer to his first entry was lost', async () => {
  const { typeId } = await sandbox.row('workOrders', { id: (await sandbox.row('tasks', { name: pump })).woId })
  await sandbox.change('workOrderTypes', { id: typeId }, { rules: { assistWhRule: 'PRINCIPAL' } })
  const { page, task } = await openTask(pump)
  await panel(page).waitFor()
  await sandbox.rules(
    { path: 'postWoLaborEnter', times: 1, lose: true },
    { path: 'getLaborTransList', times: 1, status: 502 },
  )
  const confirmTimes = () => press(page, '确定(1)')
  await enter(page, '赵强')
  await confirmTimes()
  await dismiss(page, '可能已经保存')
  await press(page, 'close')
  await row(page, '赵强').tap()
  await press(front(page), '离场')
  await press(page, '确定')

  await enter(page, '赵强')
  await confirmTimes()
  await press(page, '仍要提交')
  const stays = await sandbox.rows('stays', { taskId: task.id })
  expect(stays.slice(-2).map(({ end }) => !!end)).toEqual([true, false])
})

test('Who is marked as gone reads so, and his newest stay can be deleted', async () => {
  const { page, task } = await openTask(pump)
  await row(page, '李伟').tap()
  await front(page).getByText('未离场').waitFor()
  await press(front(page), '标记人员离场')
  await page.getByText('确认离场？').waitFor()
  await press(page, '确定')
  expect(await sandbox.sent('postWoLaborExit')).toEqual([
    { woId: task.woId, woopId: task.id, workCenterPeopleId: task.memberId, needLog: true },
  ])

  await row(page, '李伟').tap()
  await front(page).getByText('已离开').waitFor()
  await atRest(page)
  await press(front(page), '删除')
  await press(page, '确定')
  await expect.poll(() => panel(page).getByText('任务负责人').count()).toBe(0)
})

test('A stay is measured in the zone of the user, not of the device', async () => {
  const task = await sandbox.row('tasks', { name: pump })
  const query = { workCenterPeopleId: task.participants[0] }
  const { page } = await openTask(pump, { operation: 'labours-detail', query, timezone: 'America/New_York' })
  await page.getByText('合计: 2小时 5分钟').waitFor()
})
