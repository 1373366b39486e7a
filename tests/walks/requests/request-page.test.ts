/*
 * Walks through the pages of a request and of an alert, as different users see them. The tests set
 * failing, late or incomplete answers in the sandbox and check that the page still shows the right
 * content. For steps that can't be undone lightly they also check that nothing is sent before the
 * user confirms.
 */
import { expect, test } from 'vitest'
import { press, pump } from '../on-site/on-site'
import { front, holdBack } from '../steps'
import { atRest, done, openApp, sandbox } from '../support'
import { actionsOn, curtain, leak, meter, openRequest } from './request-page'

test('A request shows its work order, its time line and exact costs; the price list fails alone and comes again', async () => {
  // The price list fails only once, so a tap on its failure message loads it again and succeeds,
  // while the rest of the page has been usable all along.
  await sandbox.rules(
    { path: 'getPriceRowList', times: 1, answer: { success: false, message: '价目表不可用' } },
    {
      path: 'getWoCostList',
      answer: done([
        { id: '1', typeName: '差旅费', total: 0.1 },
        { id: '2', typeName: '外协', total: 0.2, unitPrice: 120, standardPrice: 100 },
      ]),
    },
  )
  const { page } = await openRequest(leak, 'clerk')
  await press(page, '确定')
  await page.getByText('已经开始处理任务，等待任务完成').waitFor()
  await page.getByText(/创建了.+，优先级为紧急/).waitFor()
  // Added as floating point numbers, 0.1 and 0.2 make 0.30000000000000004. The pattern ends right
  // after 0.3, so such a tail would fail it.
  expect(await page.locator('.expenses .total').innerText()).toMatch(/¥0\.3$/)
  // The mark comes from the second cost, whose unit price of 120 lies above the standard price of
  // 100.
  await page.getByText('（超出）').waitFor()

  await press(page, '参考价目表加载失败')
  await press(page, '参考价目表')
  await page.getByText('其他价目:').waitFor()
  await page.getByPlaceholder('按价目名称或编码搜索').fill('T-0')
  await expect
    .poll(() => page.locator('.price-list td').allInnerTexts())
    .toEqual([expect.stringContaining('市内交通'), 'T-01', '¥25.50 / 次'])
  expect(await page.locator('.price-list caption').count()).toBe(0)
  await page.keyboard.press('Escape')
  await atRest(page)

  await page.locator('.connected-orders').getByText(pump).tap()
  await page.locator('.task-detail .status-card').waitFor()
})

test('A late answer for one request never fills the page of another', async () => {
  const late = await sandbox.row('requests', { name: meter })
  const { page } = await openApp({ as: 'clerk', at: '/pages/sr-list/view/sr-list' })
  // Matches the id of the first request, so the second one can load while this answer is held. It
  // must be in place before the tap that asks.
  const answer = await holdBack(page, new RegExp(`getSrDetailList.srId=${late.id}`))
  await page.getByText(meter).tap()
  await page.locator('.sr-detail.loading').waitFor()
  // Going back sooner could leave before the request was sent, and then no answer would come late.
  await answer.asked
  await page.goBack()
  await front(page).getByText(curtain).tap()
  await page.locator('.request-time-line').waitFor()
  // Let go only when the second request is drawn, so that the late answer has a wrong page it
  // could fill.
  answer.release()
  expect(await front(page).locator('h1').innerText()).toBe(curtain)
})

test('The bar over a scrolled request names its number and its type', async () => {
  const { page, request } = await openRequest(leak, 'clerk')
  // void keeps the assigned number from being returned to the test.
  await front(page)
    .locator('.page-scroller')
    .evaluate((scroller) => void (scroller.scrollTop = 200))
  const type = await sandbox.row('requestTypes', { id: request.typeId })
  await expect.poll(() => page.locator('.compact small').innerText()).toBe(`${request.number} ${type.name.zh_CN}`)
})

test('An alert is closed only after a question', async () => {
  const { id } = await sandbox.row('alerts', { name: '空压机出口压力低' })
  const { page } = await openApp({ as: 'manager', at: '/pages/asset-alert/view/asset-alert', query: { id } })
  await press(page, '直接关闭')
  await page.getByText('确认直接关闭').waitFor()
  // The question is on the screen, and until it is answered the operation must not have been sent.
  expect(await sandbox.sent('postInvokeBillOperation')).toEqual([])
  await press(page, '确定')
  await page.locator('.object-header').getByText('已关闭').waitFor()
  expect(await page.locator('.action-buttons').count()).toBe(0)
})

test.each([
  ['生成工作单', '.task-detail'],
  ['生成服务申请单', '.sr-detail'],
])('"%s" opens what was made of an alert, which then lists it', async (button, opened) => {
  const { id, name } = await sandbox.row('alerts', { name: '主电机轴承温度 92 ℃' })
  const { page } = await openApp({ as: 'manager', at: '/pages/asset-alert/view/asset-alert', query: { id } })
  await press(page, button)
  await page.locator(`${opened} h1`, { hasText: name }).waitFor()
  await page.goBack()
  // Seen from the alert again, the new object must be listed without the page being opened afresh.
  await front(page).getByText('点击可查看明细').waitFor()
})

test('A user without work centres may open his request', async () => {
  // The list is null here, not empty, so code that reads it without a check would break the page.
  await sandbox.rules({ path: 'getUserInfo', merge: { workcenters: null } })
  const { page } = await openRequest(curtain, 'clerk')
  expect(await actionsOn(page)).toContain('撤回')
})
