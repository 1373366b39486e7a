/*
 * Walks the creation form from its first choice to the stored order, including refused, delayed
 * and failing answers of the server. The walks drive the page by what it shows and then ask the
 * sandbox what was sent or stored. Order matters in them: a rule or a held request has to be in
 * place before the tap that triggers the call, and it is lifted only when the walk has reached the
 * state it wants to see.
 */
import { expect, test } from 'vitest'
import { clickTwice, holdBack, press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { field, front, goDown, openForm, ownRepair, saves, textOf } from './form'

test('The only site and type are chosen, the gaps are named one by one, and the name is made of asset and type', async () => {
  // The new names make the composed order name easy to read: asset P-101 and type Repair must give
  // P-101：Repair in the save.
  const [repair] = await sandbox.change('workOrderTypes', { number: 'REPAIR' }, { name: { zh_CN: 'Repair' } })
  await sandbox.change('assets', { number: 'A-3001' }, { name: { zh_CN: 'P-101' } })
  const page = await openForm({ defaultWoTypeIds: [{ id: repair!.id, name: 'Repair' }] }, { as: 'manager' })
  expect(await textOf(page.getByRole('group'))).toBe('类型* Repair')

  await field(page, 'asset').tap()
  await goDown(page, '办公楼', '屋面', 'P-101')
  await press(page, '确定', '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 优先级 确定')
  await press(page, '确定')
  expect(await page.locator('.gap').getAttribute('data-field')).toBe('priority')
  // The box is measured from the top of the viewport, so a y under 600 shows that the form has
  // moved to the gap. It is polled because scrolling may take a moment.
  await expect.poll(async () => (await field(page, 'priority').boundingBox())!.y).toBeLessThan(600)

  await press(page, '普通')
  expect(await page.locator('.gap').count()).toBe(0)
  await press(page, '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 分派至 确定')
  await press(page, '确定', '分派至')
  await goDown(page, '设备维修部', '机械维修班', '王芳')
  await press(page, '确定', '确认提交')
  await page.getByText('创建成功').waitFor()
  expect(await saves()).toMatchObject([
    { name: 'P-101：Repair', status: 'APPROVED', warranty: 'unknow', skdStatus: 'ASAP' },
  ])
})

test('Two quick taps save one order, whose task its own person starts at once', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  // With the answer held, the second tap falls while the first save is still under way, which is
  // the moment a double order could arise.
  const saving = await holdBack(page, /PostWorkOrderSave/)
  await page.getByRole('button', { name: '确认提交' }).evaluate(clickTwice)
  saving.release()
  await press(page, '立即开始')
  await page.locator('[data-path="pages/task-detail/view/task-detail"]').getByText('消防泵：故障维修').first().waitFor()
  // He is at work elsewhere already.
  await page.getByRole('checkbox', { name: '可并行处理当前任务' }).tap()
  await press(page, '开始当前任务')
  await expect.poll(async () => (await sandbox.row('tasks', { name: '消防泵：故障维修' })).status).toBe('INPRG')
  expect(await saves()).toHaveLength(1)

  const list = await openApp({ as: 'tech', at: '/pages/woop-list/view/woop-list' })
  await list.page.getByText('消防泵：故障维修').first().waitFor()
})

test('A refused save can be sent again; an order whose task does not load is still told as saved', async () => {
  // The refusal counts for one save only, so the second 确认提交 goes through. The failing detail list
  // stays in force and hits the step after the save.
  await sandbox.rules(
    { path: 'PostWorkOrderSave', times: 1, answer: { success: false, message: '编号规则未配置' } },
    { path: 'getWoOperationDetailList', status: 500 },
  )
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '确认提交', '确定', '确认提交')
  await page.getByText('创建成功').waitFor()
  await press(page, '确定')
  await expect.poll(() => front(page).getAttribute('data-path')).toBe('pages/main/main')
  // One row proves that the refused attempt left nothing behind and that the failed loading did
  // not undo the order.
  expect(await sandbox.rows('workOrders', { name: '消防泵：故障维修' })).toHaveLength(1)
})

test('Neither a late answer of the rules nor the next one replaces whom the user has chosen', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  // Held before the priority is tapped, so that the answer belonging to 紧急 arrives only after the
  // user has removed the proposal and picked 王芳.
  const rules = await holdBack(page, /getMaintAssignedRuleLineInfoOne/)
  await page.getByRole('button', { name: '紧急' }).tap()
  await field(page, 'workcenter').getByLabel('删除').tap()
  await page.getByRole('button', { name: '分派至' }).tap()
  // The rows are tapped directly because goDown ends in atRest, which this walk calls only after
  // the held answer is released.
  for (const name of ['机械维修班', '王芳']) await page.locator('.drill-row', { hasText: name }).first().tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await field(page, 'workcenter').getByText('机械维修班').waitFor()
  rules.release()
  await atRest(page)
  // Another priority asks the rules afresh; this second answer must leave 王芳 in place as well.
  await press(page, '高')
  expect(await textOf(field(page, 'workcenter'))).toContain('王芳')

  // What is not chosen yet is left out; only the category is always named.
  const [query] = await sandbox.sent('getMaintAssignedRuleLineInfoOne')
  expect(Object.entries(query!).filter(([, value]) => !value)).toEqual([['assetCategoryId', '']])
})

test('What a type brings and could not be loaded is asked for in place, and nothing is saved before', async () => {
  const site = (await sandbox.row('sites', { number: 'S1' })).name.zh_CN
  await sandbox.rules({ path: 'tova_warranty', status: 500 })
  const page = await openForm()
  // These two loads follow the choice of a type, so their failures are set when the form is
  // already open but no type has been tapped.
  await sandbox.rules({ path: 'getInterfaceTempByWoType', status: 502 }, { path: 'getPriorityByType', status: 502 })
  await press(page, site, '故障维修', '确认提交')
  expect(await page.getByRole('alertdialog').count()).toBe(0)
  // Called without arguments it lifts the failures, so that the retry in the form can succeed.
  await sandbox.rules()
  await press(page, '加载失败，点击重试')
  await press(page, '普通')
  expect(await page.getByText('加载失败').count()).toBe(0)
  expect(await saves()).toEqual([])
})
