/*
 * Checks the app's start from the first document to the first page: stored values, language, and
 * what is shown when a script fails or the engine is too old. Tests that interfere with the start
 * open a static picture first, so that storage, routes and init scripts are in place before the
 * app's own address is loaded.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { expectFault, openApp } from '../support'

const appScript = '**/assets/first-*.js'

test.each([
  ['has read the storage before the script comes', true],
  ['has not', false],
])('When the document %s, the app starts with what is stored, and what it stores lasts', async (_, ahead) => {
  const { page, address, stored } = await openApp({
    path: '/static/icon.svg',
    storage: { user: 'clerk', homePageScrollTop: 300 },
  })
  if (ahead) {
    await page.route(appScript, async (route) => {
      // Holds the script back until the document has put its `storageAhead` on the window.
      await page.waitForFunction(() => 'storageAhead' in window)
      await route.continue()
    })
  } else {
    // A setter that does nothing swallows the document's assignment, so the app reads undefined
    // and has to get the stored values itself.
    await page.addInitScript(() => Object.defineProperty(window, 'storageAhead', { set() {} }))
  }
  await page.goto(address)

  expect(await page.inputValue('input[name=username]')).toBe('clerk')
  await expect.poll(() => stored('homePageScrollTop')).toBe(0)
})

test('An English browser starts in Chinese when the address asks for it, and stays so for the next account', async () => {
  const { page, address } = await openApp({ as: 'tech', locale: 'en-US' })
  await page.getByRole('button', { name: 'Search' }).waitFor()

  // The second address names no language, so Chinese there must come from what the first one left
  // behind, not from the English browser.
  for (const path of ['/?as=tech&lang=zh', '/?as=manager']) {
    await page.goto(address + path)
    await page.getByRole('button', { name: '搜索' }).waitFor()
    expect(await page.locator('.tab-bar').innerText()).toContain('任务')
  }
})

/** What stands on the screen while the app does not. */
const sentence = (page: Page) => page.getByRole('alert').innerText()

test.each([
  ['does not come', { status: 404 }],
  ['is broken', { contentType: 'text/javascript', body: 'throw new Error("broken")' }],
])("When the app's script %s, a sentence says so in both languages, and a later start works", async (_, answer) => {
  expectFault(/broken/)
  const { page, address } = await openApp({ path: '/static/icon.svg' })
  await page.route(appScript, (route) => route.fulfill(answer), { times: 1 })
  await page.goto(address)
  // The `s` flag lets `.*` run across line breaks between the two languages.
  expect(await sentence(page)).toMatch(/Orvane 未能启动.*Orvane could not start/s)
  await page.getByRole('button', { name: 'Retry' }).tap()
  await page.locator('input[name=username]').waitFor()
})

test('An engine that is too old for the app says so', async () => {
  expectFault(/at is not a function/)
  const { page, address } = await openApp({ path: '/static/icon.svg' })
  // Runs before the page's own scripts, which then meet an engine without `at`, as Chromium was
  // before version 92.
  await page.addInitScript('delete Array.prototype.at')
  await page.goto(address)
  expect(await sentence(page)).toMatch(/内核太旧.*too old.*Chromium 92/s)
})

test('A first page whose code is refused is told, and opens at the next try', async () => {
  const { page, address } = await openApp({ path: '/static/icon.svg' })
  await page.route('**/registry-*.js', (route) => route.abort(), { times: 1 })
  await page.goto(`${address}/?as=tech`)
  await page.getByText('请检查网络是否正常！').waitFor()
  // Retry is the only button, for there is no earlier page to return to.
  expect(await page.getByRole('alertdialog').getByRole('button').allInnerTexts()).toEqual(['重试'])
  await page.getByRole('button', { name: '重试' }).tap()
  await page.getByText('今日任务').waitFor()
})
