/*
 * Shows what the app does when the line fails during or after a save. fillCost prepares a form up
 * to its last button, send submits it, and keepsForm proves that the typed text survived. The
 * sandbox counts the writes it received, which tells a repeated save from one that was only
 * offered.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openTask, press, pump } from '../on-site/on-site'
import { button, front, holdBack, onPage } from '../steps'
import { atOnce, atRest, openApp, sandbox } from '../support'

/** A cost, all but sent. */
const fillCost = async () => {
  const { page } = await openTask(pump)
  await press(page.locator('.cost-tab'), '添加费用')
  await press(front(page), '差旅费')
  await page.locator('[data-field=unitPrice]').tap()
  await press(page.locator('.keypad'), '5')
  await press(page.locator('.keypad'), '完成')
  await page.getByLabel('详细描述').fill('高铁票')
  return page
}
const send = (page: Page) => front(page).getByRole('button', { name: '确认提交' }).tap()
/**
 * Counts the writes that were sent, including those whose answer was lost or an error.
 */
const costs = async () => (await sandbox.row('tasks', { name: pump })) && (await sandbox.sent('postWoCostOne')).length
const keepsForm = async (page: Page) => {
  expect(await page.getByLabel('详细描述').inputValue()).toBe('高铁票')
}

const unsure = '可能已经保存'
const again = '现在提交这一次的内容吗'

test.each([
  ['the answer lost', { lose: true }],
  ["a network's own page", { answer: '<html>Log in to the Wi-Fi</html>' }],
  ['a server error', { status: 500 }],
])('A save with %s may be stored, and goes again only if the user says so', async (_, fault) => {
  const page = await fillCost()
  // The fault strikes once, so the second real submit can succeed.
  await sandbox.rules({ path: 'postWoCostOne', times: 1, ...fault })
  await send(page)
  await page.getByText(unsure).waitFor()
  await button(page, '确定').tap()
  await keepsForm(page)

  await send(page)
  await page.getByText(again).waitFor()
  await button(page, '取消').tap()
  await keepsForm(page)
  // Cancelling the question sends nothing: the count stays at 1, and only the explicit choice
  // below makes it 2.
  expect(await costs()).toBe(1)

  await send(page)
  await button(page, '仍要提交').tap()
  await page.getByText('保存成功').waitFor()
  expect(await costs()).toBe(2)
})

test('A save holds Back until it has ended, and Back ends one whose answer does not come', async () => {
  const page = await fillCost()
  await holdBack(page, /postWoCostOne/)
  const now = Date.now()
  // Fixing the time changes what the page reads as now while its timers run on. The test can thus
  // jump nine seconds ahead without waiting.
  await page.clock.setFixedTime(now)
  await send(page)
  await page.getByRole('status').waitFor()
  // An ordinary key press would wait for the mask to go, which it can't while the answer is held
  // back.
  await atOnce(() => page.keyboard.press('Escape'))
  await page.evaluate(() => history.back())
  await page.clock.setFixedTime(now + 9000)
  // Neither the key nor the browser's Back has left the form, though both came during the save.
  await onPage(page, 'add-cost')
  await atOnce(() => page.keyboard.press('Escape'))
  // The write may have reached the server before it was given up, so the app must not call it
  // failed.
  await page.getByText(unsure).waitFor()
  await button(page, '确定').tap()
  await keepsForm(page)
})

test('What was taken but could not be read again says so, and shows it at one tap', async () => {
  const { id } = await sandbox.row('tasks', { name: pump })
  const { page } = await openApp({ as: 'tech', at: '/pages/task-detail/view/task-detail', query: { woopId: id } })
  await page.locator('.status-card').waitFor()
  // Otherwise the page's first load could use up the single failure meant for the reading after
  // the write.
  await atRest(page)
  await sandbox.rules({ path: 'getWoOperationDetailList', times: 1, status: 502 })
  await press(page, /暂离任务/)
  await page.getByRole('dialog').getByRole('textbox').fill('等待备件')
  await press(page, '确定')
  const notice = page.locator('.unread', { hasText: '已提交成功' })
  await notice.waitFor()
  // The page has been scrolled, and no bar may lie over it.
  const isInSight = (element: Element) => {
    // Asks which element lies on top at the middle of the notice. Were a bar over it, that element
    // would not be inside the notice.
    const { left, top, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(left + width / 2, top + height / 2))
  }
  await expect.poll(() => notice.evaluate(isInSight)).toBe(true)
  // The failure is used up, so this tap reads the task again and the paused state appears.
  await notice.tap()
  await page.getByText('已提交成功').first().waitFor({ state: 'detached' })
  await page.locator('.object-header .pill', { hasText: '暂停' }).waitFor()
})
