/*
 * Walks through the filter panels of the lists: what confirming, cancelling, clearing and going
 * back do to the marks, and which query reaches the server. openPanel brings a panel up, tap works
 * within it or within a picker above it, and lastSent reads the query. The counter on the page
 * shows how many filters are set, even before they are confirmed.
 */
import { expect, test } from 'vitest'
import { lastSent } from '../steps'
import { atRest, done, sandbox } from '../support'
import { cardList, names, openList, openPanel, tap, taskList } from './steps'

const operation = 'getWoopTaskPage'

test('Cancel takes back the chips but not the typed text; Back closes a panel and stays', async () => {
  const page = await openList(taskList)
  const panel = await openPanel(page, 'more')
  for (const chip of ['澄川一厂', '巡检', '紧急']) await tap(page, chip, panel)
  await panel.getByRole('textbox', { name: '工作单名称' }).fill('水泵')
  // Three chips and the typed name make four. Cancelling drops the chips and leaves the name,
  // hence one.
  expect(await page.locator('.count').innerText()).toBe('4')

  await tap(page, '取消', panel)
  expect(await page.locator('.count').innerText()).toBe('1')
  await openPanel(page, 'more')
  expect(await panel.locator('[aria-pressed=true]').count()).toBe(0)
  await page.goBack()
  await panel.waitFor({ state: 'detached' })
  await openPanel(page, 'order')
  // The page's own arrow must close the panel too, as the browser's Back did above, and must not
  // leave the list.
  await page.getByLabel('back').tap()
  await panel.waitFor({ state: 'detached' })
  await tap(page, '计划开始时间 晚到早', await openPanel(page, 'order'))
  // The one query is from opening the list. Cancelling, going back and tapping this order have
  // sent none.
  expect(await sandbox.sent(operation)).toHaveLength(1)

  await tap(page, '优先级', await openPanel(page, 'order'))
  // The typed name goes along although the panel was cancelled, while the chips' fields are empty
  // again.
  expect(await lastSent(operation)).toMatchObject({ name: '水泵', orderField: 'priority', type: '', siteIds: '' })
})

test('A range of the user’s own needs both ends', async () => {
  const page = await openList(taskList)
  const panel = (await openPanel(page, 'more')).first()
  const confirm = panel.getByRole('button', { name: '确定' })
  const pick = async (end: string) => {
    await tap(page, end + '*')
    // The picker lies above the panel, so it is the last dialog. It is confirmed with the time it
    // offers.
    await tap(page, '确定', page.getByRole('dialog').last())
  }
  await tap(page, '自定义')
  await pick('开始时间')
  // With a beginning and no end the range is incomplete, and the panel cannot be confirmed.
  expect(await confirm.isDisabled()).toBe(true)
  await pick('结束时间')
  await tap(page, '确定', panel)
  const time = expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:00$/) as string
  expect(await lastSent(operation)).toMatchObject({
    woopSchedualedStartStartTime: time,
    woopSchedualedStartEndTime: time,
  })

  await tap(page, '清除已有筛选条件', await openPanel(page, 'more'))
  // Clearing sends a query at once, without the range, and leaves the panel open.
  expect(await lastSent(operation)).not.toHaveProperty('woopSchedualedStartStartTime')
  expect(await panel.isVisible()).toBe(true)
})

test('Of nine sites eight show, until all are asked for', async () => {
  // One more than the panel shows at first, the smallest number at which the rest is held back.
  const sites = Array.from({ length: 9 }, (_, n) => ({ id: String(n + 1), name: `厂区 ${n + 1}` }))
  await sandbox.rules({ path: 'getSiteList', answer: done(sites) })
  const page = await openList('/pages/sr-list/view/sr-list')
  const chips = (await openPanel(page, 'more')).getByText(/^厂区/)
  expect(await chips.count()).toBe(8)
  await tap(page, '查看全部')
  expect(await chips.count()).toBe(9)
})

test('The pickers of the panel narrow the list', async () => {
  const page = await openList(taskList)
  const panel = (await openPanel(page, 'more')).first()
  // A locator is resolved anew at each use, so this one finds the picker once it is open, although
  // none is at this point.
  const sheet = page.getByRole('dialog').last()
  const pick = async (line: string, ...steps: string[]) => {
    await tap(page, line, panel)
    for (const step of steps) await tap(page, step, sheet)
    await sheet.locator('.tova-button').last().tap()
    await atRest(page)
  }
  await pick('专业归类', '机械')
  await pick('标准作业类型', '润滑')
  await pick('位置', '动力站')
  await pick('任务负责人', '设备维修部', '机械维修班', '李伟')
  // Four picks count as five, so the number of filters need not equal the number of lines used.
  expect(await page.locator('.count').innerText()).toBe('5')
  await tap(page, '确定', panel)

  expect(await lastSent(operation)).toMatchObject({ locationName: '动力站' })
  expect(await names(page)).toEqual(['一号循环水泵轴承异响'])
})

test('The list of work orders picks a work centre without people', async () => {
  const page = await openList(cardList('wo'), { query: { selectList: 'WAITASSIGNWO' } })
  const panel = (await openPanel(page, 'more')).first()
  const sheet = page.getByRole('dialog').last()
  await tap(page, '工作中心', panel)
  await tap(page, '设备维修部', sheet)
  await tap(page, '电气维修班', sheet)
  // The person's absence is read with the work centre already chosen, where the next step would
  // otherwise list its people.
  expect(await sheet.getByText('黄涛').count()).toBe(0)
  await sheet.locator('.tova-button').last().tap()
  await atRest(page)
  await tap(page, '确定', panel)

  const { id } = await sandbox.row('workCentres', { number: 'WC-EL' })
  expect(await lastSent('getMultiWoopList')).toMatchObject({ workcenterIds: id })
  await page.getByText('减少范围限制，并深度重新查询').waitFor()
})

// The ids are numbers here, while the query joins them as text. As 7 is also the beginning of 71,
// taking 71 off must compare whole ids: 7,71 becomes 7.
test('A quick chip whose type has a number for its id comes off again', async () => {
  await sandbox.rules({ path: 'getWorkOrderType', answer: done([7, 71].map((id) => ({ id, name: `类型 ${id}` }))) })
  const page = await openList(taskList)
  const chip = page.locator('.quick').getByText('类型 71')
  await tap(page, '类型 7', page.locator('.quick'))
  await chip.tap()
  expect(await lastSent(operation)).toMatchObject({ type: '7,71' })
  await chip.tap()
  expect(await lastSent(operation)).toMatchObject({ type: '7' })
})
