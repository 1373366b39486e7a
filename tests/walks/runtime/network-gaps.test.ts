/*
 * Checks what the user meets when the code of a page he opens fails to come: refused, replaced,
 * cut off by a lost network, or slow and no longer wanted. Each obstacle is set up before the tap
 * that asks for the file. The refusals and the 404 hold for one request only, so the next try gets
 * the real file.
 */
import { expect, test } from 'vitest'
import { holdBack } from '../steps'
import { atOnce, atRest, openApp } from '../support'

const messages = '[data-path="pages/message-list/message-list"]'

test.each(['js', 'css'])('A page whose %s file was refused opens at the next try', async (kind) => {
  const { page } = await openApp({ as: 'tech' })
  await page.route(`**/MessageList-*.${kind}`, (route) => route.abort(), { times: 1 })
  await page.getByLabel('messages').tap()
  await page.getByText('请检查网络是否正常！').waitFor()
  await page.getByRole('button', { name: '重试' }).tap()
  await page.locator(`${messages} .message`).first().waitFor()
})

test('Where a new build has replaced the files of this one, the user can start it', async () => {
  const { page } = await openApp({ as: 'tech' })
  // An answered 404, unlike an aborted request, has to be taken for a new build and lead to a
  // reload instead of a retry.
  await page.route('**/MessageList-*.js', (route) => route.fulfill({ status: 404 }), { times: 1 })
  await page.getByLabel('messages').tap()
  await page.getByText('应用已更新').waitFor()
  expect(await page.getByRole('alertdialog').count()).toBe(1)
  // The wait for `load` begins before the tap, so a quick reload is not missed.
  await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: '重新加载' }).tap()])
  await page.getByLabel('messages').tap()
  await page.locator(`${messages} .message`).first().waitFor()
})

test('Who does without the page for now gets it at his next tap', async () => {
  const { page, context } = await openApp({ as: 'tech' })
  await page.getByLabel('messages').waitFor()
  await atRest(page)
  await context.setOffline(true)
  await page.getByLabel('messages').tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await context.setOffline(false)
  await atRest(page)
  await page.getByLabel('messages').tap()
  await page.locator(`${messages} .message`).first().waitFor()
})

test('A page that is given up while its file is on the way stays away, without an error', async () => {
  const { page } = await openApp({ as: 'tech' })
  await page.locator('.tab-bar .tab').last().tap()
  await page.locator('.version').waitFor()
  const code = await holdBack(page, /KbTree-.*\.js/)
  await page.getByText('知识文章').tap()
  // Escape has to fall between the request for the file and its release; otherwise the page would
  // not be given up halfway.
  await code.asked
  await atOnce(() => page.keyboard.press('Escape'))
  code.release()
  expect(await page.locator('.page-frame').count()).toBe(1)
})
