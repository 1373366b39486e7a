import { expect, test } from 'vitest'
import { atRest, done, openApp, sandbox } from '../support'
import { cardList, front, lastSent, names, onPage, openList, openPanel, row, tap } from './steps'

test.each([
  ['tech', 'woopGoingNum', '正在执行中的任务', '一号循环水泵轴承异响'],
  ['tech', 'selfNum', '待接事项', '装配机器人二轴报警'],
  ['manager', 'woopWrdNum', '待协调确认事项', '客梯门机故障'],
  ['manager', 'manualNum', '待分派事项', '配电室红外测温'],
  ['tech', 'woopReportNum', '我提报的工作单', '减速机油封漏油'],
  ['clerk', 'draftTaskNum', '待验收确认事项', '收货区卷帘门卡滞'],
  ['tech', 'woopParticipantsNum', '我参与的工单', '液压机主油泵振动偏大'],
  ['clerk', 'srSpendingNum', '待处理的服务申请', '客梯停在二层不动'],
  ['tech', 'srByCurrentNum', '我提报的报修/工作申请单', '装配线照明闪烁'],
  ['manager', 'multiTaskNum', '待下发事项', '冲压线年度大修'],
  ['manager', 'waitCloseNum', '待确认的完工事项', '空压站管路改造'],
  ['manager', 'assetAlertNum', '设备/资产监控异常列表', '回火炉超温'],
])('%s: the card of %s leads to "%s"', async (as, count, title, record) => {
  await sandbox.rules({ path: 'getCardSumNum', answer: done({ [count]: 77 }) })
  const { page } = await openApp({ as })
  await page.getByText('77', { exact: true }).tap()
  await front(page).locator('h1', { hasText: title }).waitFor()
  await row(page, record).waitFor()
})

test('A work order to be closed opens its only task, or itself when it has three', async () => {
  const task = await sandbox.row('tasks', { name: '安装新管路' })
  await sandbox.add('tasks', { ...task, id: '93', number: '30', name: '试压' })
  const page = await openList(cardList('wo'), {
    query: { selectList: 'WAITCONFIRM', workCenterPeopleIdList: (await sandbox.rows('members')).map(({ id }) => id).join() },
  })
  await row(page, '二号循环水泵对中').tap()
  await onPage(page, 'task-detail')
  await atRest(page)
  await page.goBack()
  await row(page, '空压站管路改造').tap()
  await onPage(page, 'wo-detail')
})

test('Tasks under way are ordered by the work order’s columns, and an assembly opens as such', async () => {
  const page = await openList(cardList('task'), { as: 'both', query: { selectList: 'BEEXECUTING' } })
  const before = await names(page)
  await tap(page, '计划完成时间 早到晚', await openPanel(page, 'order'))
  expect((await lastSent('getWoopGoingList'))!.orders).toBe('{"orderBy":"wo_schedualed_finish","sorter":"asc"}')
  expect(await names(page)).not.toEqual(before)
  expect(await row(page, '真空吸吊机安装').innerText()).toContain('尽快')
  await row(page, '真空吸吊机安装').tap()
  await onPage(page, 'assemble-wo')
})

test('The request list opens on those to be assigned, and counts two types', async () => {
  const page = await openList('/pages/sr-list/view/sr-list', { as: 'clerk' })
  expect(await page.locator('.head.status').innerText()).toContain('待分派')
  expect(await lastSent('getSrTaskPage')).toMatchObject({ srType: 'unassignedSr', orderField: 'report_date' })
  const panel = await openPanel(page, 'more')
  for (const text of ['服务申请', '搬迁安装', '确定']) await tap(page, text, panel)
  expect(await page.locator('.count').innerText()).toBe('2')
  expect(await page.locator('.quick button').allInnerTexts()).toEqual(['服务申请', '搬迁安装', '故障报修'])
  expect(await names(page)).toContain('收货区地磅校准')
  expect(await names(page)).not.toContain('客梯停在二层不动')
})

test('Somebody from outside is offered the open sites and their types alone', async () => {
  const page = await openList(cardList('sr'), { as: 'guest', query: { selectList: 'MYSR' } })
  const { id } = await sandbox.row('sites', { number: 'S1' })
  expect(await sandbox.sent('getSrType')).toMatchObject([{ siteIds: id }])
  expect(await sandbox.sent('getSiteList')).toHaveLength(1)
  expect(await (await openPanel(page, 'more')).getByText(/^澄川/).allInnerTexts()).toEqual(['澄川一厂'])
})

test('The alert list asks for the three open states until one is chosen', async () => {
  const page = await openList(cardList('asset-alert'))
  expect(await lastSent('getAssetAlertListPage')).toEqual({
    page: 0,
    size: 20,
    orders: [{ orderBy: 'tova_event_time', sorter: 'desc' }],
    status: ['WO', 'PENDING', 'SR'],
  })
  const panel = await openPanel(page, 'more')
  expect(await panel.getByText('已关闭').count()).toBe(0)
  for (const text of ['已转服务申请', '确定']) await tap(page, text, panel)
  expect(await names(page)).toEqual(['冷却塔风机振动'])
})

test('The plain list of work orders opens a draft’s only task on its page', async () => {
  const draft = await sandbox.row('workOrders', { name: '减速机油封漏油' })
  await sandbox.add('workOrders', { ...draft, id: '91', name: '新草稿' })
  await sandbox.change('tasks', { woId: draft.id }, { woId: '91' })
  const page = await openList('/pages/wo-list/wo-list')
  await row(page, '新草稿').tap()
  await onPage(page, 'task-detail')
})
