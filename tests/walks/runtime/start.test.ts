import { expect, test } from 'vitest'
import { openApp } from '../support'

test.each([
  ['has read the storage before the script comes', true],
  ['has not', false],
])('When the document %s, the app starts with what is stored, and what it stores lasts', async (_, ahead) => {
  const { page, address, stored } = await openApp({
    path: '/static/icon.svg',
    storage: { user: 'clerk', homePageScrollTop: 300 },
  })
  if (ahead) {
    await page.route(/assets\/index-.*\.js/, async (route) => {
      await page.waitForFunction(() => 'storageAhead' in window)
      await route.continue()
    })
  } else {
    await page.addInitScript(() => Object.defineProperty(window, 'storageAhead', { set() {} }))
  }
  await page.goto(address)

  expect(await page.inputValue('input[name=username]')).toBe('clerk')
  await expect.poll(() => stored('homePageScrollTop')).toBe(0)
})

test('An English browser starts in Chinese when the address asks for it, and stays so for the next account', async () => {
  const { page, address } = await openApp({ as: 'tech', locale: 'en-US' })
  await page.getByRole('button', { name: 'Search' }).waitFor()

  for (const path of ['/?as=tech&lang=zh', '/?as=manager']) {
    await page.goto(address + path)
    await page.getByRole('button', { name: '搜索' }).waitFor()
    expect(await page.locator('.tab-bar').innerText()).toContain('任务')
  }
})
