/*
 * Reaches the work order form from a task, an abnormal check, a check rule, a scan and plain
 * source data. The walks first look at what the form has chosen by itself, then submit and compare
 * the order that was sent with the data it came from. The last ones cover broken input, a failed
 * load, the wide layout and the scroll to a missing field. A rule for a failing path is set before
 * the app opens, since the form loads its data at once.
 */
import { expect, test } from 'vitest'
import { item, openGroup, pump, tap } from '../checks/checks'
import { press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { field, front, openForm, ownRepair, saves, sourceOf, textOf, turnTo } from './form'

const chosenType = (page: Parameters<typeof front>[0]) => textOf(page.getByRole('group', { name: '类型' }))

test("A task's related order starts with its object and its people, and names its source", async () => {
  const order = await sandbox.row('workOrders', { name: '一号循环水泵轴承异响' })
  const task = await sandbox.row('tasks', { woId: order.id })
  const { page } = await openApp({ as: 'tech', at: '/pages/task-detail/view/task-detail', query: { woopId: task.id } })
  await page.getByRole('button', { name: '创建相关' }).first().tap()
  await page.getByRole('dialog').getByText('计划保养').tap()
  expect(await chosenType(page)).toContain('计划保养')
  expect(await textOf(field(page, 'asset'))).toContain('一号循环水泵')
  expect(await textOf(field(page, 'workcenter'))).toContain('李伟')
  await press(page, '存为草稿', '确定')
  // Neither the priority nor the source was entered; both have come over from the order behind the
  // task.
  expect(await saves()).toMatchObject([
    { priorityId: order.priorityId, workOrderSources: [{ sourceReference: order.id }] },
  ])
})

test("An abnormal check raises an order that can't be put aside, and names its task as the source", async () => {
  const page = await openGroup(pump, '水泵运行检查')
  await tap(item(page, '运转声音'), '严重异响')
  await tap(page, '创建后续工单/服务申请')
  expect(await chosenType(page)).toContain('故障维修')
  expect(await textOf(field(page, 'asset'))).toContain('一号循环水泵')
  // An order raised by an abnormal check has to be submitted, so the form offers no draft.
  expect(await page.getByText('存为草稿').count()).toBe(0)

  const { woId: sourceReference } = await sandbox.row('tasks', { name: pump })
  await press(page, '确认提交')
  // The form closes straight onto the check it was opened from, without the message of success
  // that other orders get.
  await item(page, '运转声音').waitFor()
  expect(await saves()).toMatchObject([{ workOrderSources: [{ sourceType: 'CLL', sourceReference }] }])
  expect(await page.getByText('创建成功').count()).toBe(0)
  await front(page).getByRole('button', { name: 'back' }).tap()
  // One page further back, the new order has to be visible under its generated name.
  await front(page).getByText('一号循环水泵：故障维修').waitFor()
})

test('What a check rule proposes is chosen without a tap, and the order names the check item', async () => {
  // Takes the site and the type out under the names that check data uses and drops the asset. What
  // remains, among it the priority and the person, is passed on as the rule's proposal.
  const {
    siteId,
    woTypeId: typeId,
    assetId: _,
    ...proposed
  } = (await ownRepair()).createWoParam as Record<string, string>
  const { id: sourceReference } = await sandbox.row('workOrders', { name: '一号循环水泵轴承异响' })
  // The two checklist ids must come back unchanged in the saved order, because they tie it to the
  // check item.
  const workOrderSources = [{ sourceType: 'CLL', sourceReference, woChecklistId: '7', woChecklistGroupId: '8' }]
  const page = await openForm({ checkData: { siteId, typeId, ...proposed, workOrderSources } })
  // The single tap of the walk: if any proposed value were not taken over, the form would refuse
  // to submit.
  await press(page, '确认提交')
  const { priorityId, workcenterPeopleId } = proposed
  expect(await saves()).toMatchObject([{ woTypeId: typeId, priorityId, workcenterPeopleId, workOrderSources }])
  expect(await page.getByText('创建成功').count()).toBe(0)
})

test('The priority that a check rule proposes makes room for that of another type', async () => {
  const { siteId, woTypeId: typeId } = (await ownRepair()).createWoParam as Record<string, string>
  const { id: priorityId } = await sandbox.row('priorities', { number: 'P1' })
  const page = await openForm({ checkData: { siteId, typeId, priorityId } })
  // A locator is looked up anew at each use, so the same one reads the priority before and after
  // the change of type.
  const chosen = field(page, 'priority').locator('[aria-pressed=true]')
  expect(await textOf(chosen)).toBe('紧急')
  await press(page, '重新选择', '计划保养')
  // The proposed P1, shown as 紧急, belongs to the first type and must not survive into the second.
  expect(await textOf(chosen)).toBe('普通')
})

test('A scanned asset comes with the form and stays', async () => {
  const query = { scanResult: { assetNumber: 'A-2005' }, targetType: 'ASSET' }
  const { page } = await openApp({ as: 'tech', at: '/pages/scan-result/scan-result', query })
  await press(page, '新增工作单', '故障维修')
  // Tapping a scanned asset must open no picker. The pause gives a dialog time to appear before
  // the count of zero is taken.
  await field(page, 'asset').tap()
  await atRest(page)
  expect([await textOf(field(page, 'asset')), await page.getByRole('dialog').count()]).toEqual([
    expect.stringContaining('消防泵'),
    0,
  ])
})

test('An installation is sent with its region, its street and their coordinates', async () => {
  const page = await openForm({ sourceData: await sourceOf('INSTALL') })
  await page.getByText('所在地区').tap()
  await turnTo(page, ['中国', '浙江省', '宁波市'])
  await page.getByLabel('详细地址').fill('港口路 1 号')
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  // Country, province, city and street are joined without the spaces that were typed: 港口路 1 号 goes
  // out as 港口路1号.
  expect(await sandbox.sent('GetGeoProxyApi')).toEqual([{ address: '中国浙江省宁波市港口路1号' }])
  expect(await saves()).toMatchObject([{ city: '宁波市', latitude: '28.228000', skdStatus: 'PENDING' }])
})

test('Broken data gets a message and an empty form; a failed load can be tried again', async () => {
  // Fails once, so the retry below gets the real list of sites.
  await sandbox.rules({ path: 'getSiteList', times: 1, status: 500 })
  const { page } = await openApp({
    as: 'tech',
    at: '/pages/tova-create/view/create-wo',
    query: { sourceData: '{"a":' },
  })
  // The message about the data comes first; the failed load shows up behind it once it is
  // dismissed.
  await page.getByText('传入的数据无法读取').waitFor()
  await press(page, '确定', '加载失败，点击重试')
  await page.getByRole('group', { name: '服务区域' }).waitFor()
})

test('The wide form waits for its type, and checks what is folded away', async () => {
  const page = await openForm({ isPC: 'yes' }, { as: 'manager', viewport: { width: 1100, height: 800 } })
  expect(await page.getByRole('button', { name: '确认提交' }).isDisabled()).toBe(true)
  // Chooses the type, which enables the button, then folds the group that holds the required
  // asset.
  await press(page, '计划保养', '工作对象')
  expect(await page.getByText('设备/资产').isVisible()).toBe(false)
  await press(page, '确认提交')
  // A folded group is still checked, otherwise an order without its object could slip through.
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 工作对象 确定')
})

test('A missing asset brings its whole card up under the bar', async () => {
  const page = await openForm({ sourceData: await sourceOf('MAINT') })
  await press(page, '确认提交', '确定')
  // Picks the card that contains the marked field, since the heading of the card has to be in view
  // as well.
  const card = front(page).locator('.create-card', { has: page.locator('[data-field=asset].gap') })
  // 55 pixels from the top is just under the bar. The value is rounded because a scrolled position
  // can be a fraction, and polled until the scrolling ends.
  await expect.poll(async () => Math.round((await card.boundingBox())!.y)).toBe(55)
})
