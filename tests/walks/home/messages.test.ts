/*
 * Walks through the message list: reading one message or all, paging, searching and coming back.
 * Each test starts from `openMessages`, which relies on the sandbox having five unread messages
 * for this user. The heading, the dots and the app badge must agree on the unread count, and the
 * sandbox log shows which calls were really made.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { holdBack, tapTwice } from '../steps'
import { openApp, sandbox } from '../support'

/**
 * The queries of all list calls, oldest first. Their values are text, since they come from the
 * address.
 */
const lists = async () =>
  (await sandbox.log()).filter(({ path }) => path.endsWith('GetMessageList')).map(({ query }) => query)

const openMessages = async () => {
  const { page } = await openApp({ as: 'tech' })
  await page.getByLabel('messages').tap()
  await page.getByText('消息（5未读）').waitFor()
  await page.locator('.message').first().waitFor()
  return page
}

const dots = (page: Page) => page.locator('.message .dot').count()
const title = (page: Page) => page.locator('[data-path$=message-list] h1').innerText()

test('An opened message loses its dot, and all can be marked as read at once', async () => {
  const page = await openMessages()
  // Replaces the badge functions of the browser with ones that note the last count on the window,
  // where the test can read it.
  await page.evaluate(() => {
    const shown = window as unknown as { badge?: number }
    Object.assign(navigator, {
      setAppBadge: async (count: number) => (shown.badge = count),
      clearAppBadge: async () => (shown.badge = 0),
    })
  })
  const badge = () => page.evaluate(() => (window as unknown as { badge?: number }).badge)

  // This message contains a bare percent sign, an ampersand and a line break. Decoding a text with
  // a bare percent sign as a URI component throws an error, and the other two are easily lost on
  // the way.
  await page.getByText('任务即将超时').first().tap()
  await page.getByText('请尽快处理，或联系 100% 授权的计划员。').last().waitFor()
  expect(await page.locator('[data-path$=message-detail]').innerText()).toContain(
    '将在 30 分钟后超时 & 影响服务承诺。\n请尽快',
  )
  await page.goBack()
  // One of the five is read now, so the heading, the dots and the badge must all come to four.
  await expect.poll(() => title(page)).toBe('消息（4未读）')
  await expect.poll(() => dots(page)).toBe(4)
  expect(await badge()).toBe(4)

  await page.getByText('全标已读').tap()
  await expect.poll(() => title(page)).toBe('消息')
  await expect.poll(() => dots(page)).toBe(0)
  expect(await badge()).toBe(0)
  expect(await page.getByText('全标已读').count()).toBe(0)
})

test('A double tap marks as read once, be it one message or all', async () => {
  const page = await openMessages()
  // The pattern fits the call for one message and the one for all; the empty array drops every
  // other path.
  const changes = async () =>
    (await sandbox.log()).flatMap(({ path }) => /Change\w*MessageStatus$/.exec(path)?.[0] ?? [])
  const doubleTap = async (text: string) => {
    // The answer is held until both taps have landed, so the second meets a change that is still
    // under way.
    const answer = await holdBack(page, /MessageStatus/)
    await tapTwice(page.getByText(text).first())
    await answer.asked
    answer.release()
  }
  await doubleTap('任务即将超时')
  await page.locator('[data-path$=message-detail]').waitFor()
  await page.goBack()
  await expect.poll(() => title(page)).toBe('消息（4未读）')
  await doubleTap('全标已读')
  await expect.poll(() => title(page)).toBe('消息')
  expect(await changes()).toEqual(['ChangeMessageStatus', 'ChangeAllMessageStatus'])
})

test('The list pages, searches as one types and comes back as long as it was', async () => {
  const page = await openMessages()
  expect(await lists()).toEqual([{ start: '0', limit: '20', title: '%%' }])
  // Reaching the end of the first 20 messages loads the next 20.
  await page.locator('.message').last().scrollIntoViewIfNeeded()
  await expect.poll(() => page.locator('.message').count()).toBe(40)
  // Index 30 lies in the second batch, so the list must be restored beyond its first page.
  await page.locator('.message').nth(30).tap()
  // A double tap leaves one page, not two.
  await tapTwice(page.locator('[data-path$=message-detail]').getByLabel('back'))
  await expect.poll(async () => (await lists()).at(-1)).toEqual({ start: '0', limit: '40', title: '%%' })

  await page.locator('input').fill('100%')
  // The typed text is sent between two percent signs, so the user's own one makes it `%100%%`. A
  // search also starts again with the first 20.
  await expect.poll(async () => (await lists()).at(-1)).toEqual({ start: '0', limit: '20', title: '%100%%' })
  await page.locator('input').fill('no such text')
  await page.getByText('未查询到相关数据').waitFor()
  await page.getByText('取消').tap()
  await expect.poll(() => page.locator('.message').count()).toBeGreaterThan(10)
})
