/*
 * Walks through the sign-in: the form, the data centres offered for a name, the calls that follow
 * a login, and what the user reads when one of them fails. A test sets its sandbox rules before
 * signing in, because a rule has to be there when its call arrives. Reaching the home page is the
 * sign of success. Where the screen can not tell, the logged requests do: a second postLogin, for
 * example, reveals a sign-in that the app made by itself.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Rule } from '../../../sandbox/testing'
import { asked, seen } from '../steps'
import { atOnce, atRest, done, everythingStored, openApp, password, sandbox, signIn, tab } from '../support'

const firstTab = '[data-path="pages/main/main"]'

/** The data centres are asked for when the name is complete. */
const typeName = async (page: Page, user: string) => {
  await page.fill('input[name=username]', user)
  await page.focus('input[name=password]')
}

const tabNames = (page: Page) => page.locator('.tab-bar .tab').allInnerTexts()

test('A first start opens the login page with the defaults in place', async () => {
  const { page, stored } = await openApp({ locale: 'en-US' })
  await seen(page, 'Log in')
  // The browser's en-US is reduced to the app's own short name for the language.
  expect(await stored('locale')).toBe('en')
  expect(await stored('themeStyle')).toBe('DEFAULT')
  // Order and number of the tabs must match, while other fields of each tab are left open.
  expect(await stored('inventoryTabConfig')).toMatchObject(
    ['需求', '申请', '库存', '随身库'].map((tabName) => ({ tabName })),
  )
  // Label keys begin with LBL_, as LBL_HOME does, so one on the page would be a text that was not
  // translated.
  expect(await page.innerText('body')).not.toContain('LBL_')
})

test('The user name decides which data centres are offered', async () => {
  const { page } = await openApp()
  await typeName(page, 'nobody')
  await seen(page, '用户名/相关身份信息不存在')
  // The form is not sent in between: a new name in the same field is enough to have the centres
  // asked for again.
  await typeName(page, 'both')
  await seen(page, '可访问多个数据中心，请选择其一')
})

test('Who has typed his name without a network can sign in when it is back', async () => {
  const { page, context } = await openApp()
  await page.waitForSelector('input[name=username]')
  // The first loading has to be over before the network goes, or the app's own start would fail
  // instead of the calls under test.
  await atRest(page)
  await context.setOffline(true)
  // The code of the home page is asked for with the first letter, and fails too.
  const failed = [/getTenantList/, /\/assets\/.*\.js/].map((address) =>
    page.waitForEvent('requestfailed', (request) => address.test(request.url())),
  )
  // Not awaited here, because the sign-in can not finish offline. It goes on while the test waits
  // for both failures and then brings the network back.
  const signedIn = signIn(page)
  await Promise.all(failed)
  await context.setOffline(false)
  await signedIn
  await page.waitForSelector(firstTab)
})

test('Name, Tab, password, Enter: so people sign in at a desk', async () => {
  const { page } = await openApp()
  await page.focus('input[name=username]')
  await page.keyboard.type('tech')
  await page.keyboard.press('Tab')
  await page.keyboard.type(password)
  await page.keyboard.press('Enter')
  await page.waitForSelector(firstTab)
})

test('Where a server fails to list the data centres it is asked again, and the user can sign in', async () => {
  const { page } = await openApp()
  // Just the first call gets the 502. The sign-in can succeed only if the app asks for the list
  // once more.
  await sandbox.rules({ path: 'getTenantList', times: 1, status: 502 })
  await signIn(page)
  await page.waitForSelector(firstTab)
})

test('A password manager that fills both fields without a touch leaves the form ready', async () => {
  const { page } = await openApp()
  await page.waitForSelector('input[name=username]')
  // The function runs inside the browser and can not see the variables of the test, so the
  // password is handed over as an argument.
  await page.evaluate((secret) => {
    for (const [name, value] of [
      ['username', 'tech'],
      ['password', secret],
    ] as const) {
      const field = document.querySelector<HTMLInputElement>(`input[name=${name}]`)!
      field.value = value
      // Setting a value by script fires no event, so input is sent by hand. Focus and key events
      // stay out, and the form must manage without them.
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
  }, password)
  await page.tap('.tova-button.primary')
  await page.waitForSelector(firstTab)
})

test('A wrong password shows the words of the server, and the next try works', async () => {
  const { page, stored } = await openApp()
  await signIn(page, 'tech', 'wrong')
  await seen(page, '错误')
  expect(await stored('current-access-token')).toBeFalsy()
  await page.getByText('确定').tap()
  await signIn(page)
  await page.waitForSelector(firstTab)
})

test('The sign-in loads what the app needs in its order, and keeps the password sealed', async () => {
  const { page } = await openApp()
  await signIn(page)
  await page.waitForSelector(firstTab)

  const calls = (await sandbox.log()).map(({ path }) => path.split('/').at(-1))
  const order = ['postLogin', 'getUserInfo', 'GetLanguageConfig', 'getAppGlobalConfig']
  // Filtering keeps the order of arrival, so equality proves both the sequence and that each of
  // the four calls came once.
  expect(calls.filter((call) => order.includes(call ?? ''))).toEqual(order)
  expect(calls.indexOf('getWorkOrderType')).toBeLessThan(calls.indexOf('GetLanguageConfig'))
  const [login] = await asked('postLogin')
  expect(login?.body).toMatchObject({ username: 'tech', password, language: 'zh_CN' })

  const kept = await everythingStored(page)
  // Finding the user name shows that the search really reaches the stored login. Without that, the
  // missing password would prove little.
  expect(kept).toContain('tech')
  expect(kept).not.toContain(password)

  await page.reload()
  await page.waitForSelector(firstTab)
  // The form was not filled in after the reload, so the second login must have used the password
  // that was kept in sealed form.
  expect(await asked('postLogin')).toHaveLength(2)
})

test('A browser that keeps nothing lets the user sign in all the same', async () => {
  const { page } = await openApp()
  // An init script runs when a document loads, so it takes effect with the reload below. From then
  // on opening a database throws straight away.
  await page.addInitScript(() => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('refused', 'SecurityError')
    }
  })
  await page.reload()
  await signIn(page)
  await page.waitForSelector(firstTab)
})

test('A stand-alone server gets the password encrypted', async () => {
  const { page, address } = await openApp()
  const [account] = (await (await fetch(`${address}/ierp/auth/getAllDatacenters.do`)).json()) as { accountId: string }[]
  // A second app starts with these values already stored, as if the stand-alone server had been
  // set up earlier. The first one was needed for the address, from which the account id was
  // fetched.
  const { page: alone } = await openApp({
    storage: {
      'deployment-way': 'private',
      'login-type': 'alone',
      'alone-api': encodeURIComponent(`${address}/ierp`),
      accountId: account!.accountId,
    },
  })
  await page.close()
  await signIn(alone)
  await alone.waitForSelector(firstTab)
  const [login] = await asked('userLogin')
  expect(login?.headers).toMatchObject({ accountid: account!.accountId })
  // Searching the body as text finds the password at whatever depth it might stand.
  expect(JSON.stringify(login?.body)).not.toContain(password)
})

test('Configured applications become tabs, and their stored addresses hold no token', async () => {
  const { page, stored } = await openApp()
  // The entries are out of order on purpose: the numbers 3, 1, 2 must lead to tabs in the order 1,
  // 2, 3.
  const bAppGlobalConfigEntryDTOS = [
    tab(3, 'USER', '', '我的'),
    tab(1, 'HOME', '', '主页'),
    tab(2, 'ROSTER', 'web/roster', '值班表'),
  ]
  await sandbox.rules({ path: 'getAppGlobalConfig', answer: done({ bAppGlobalConfigEntryDTOS }) })
  await signIn(page)
  await page.waitForSelector(firstTab)
  expect(await tabNames(page)).toEqual(['主页', '值班表', '我的'])
  await page.getByText('值班表').tap()
  await page.waitForSelector('[data-path="pages/external-webview/webview-tab-1"]')
  const token = (await stored('current-access-token')) as string
  // The address is stored encoded. Decoding it first means that a token with escaped characters
  // would be found as well.
  const webTab = decodeURIComponent((await stored('webview-tab-url-1')) as string)
  expect(webTab).toContain('/web/roster?')
  expect(webTab).not.toContain(token)
})

test('A server label takes the place of the built-in one after the sign-in', async () => {
  const { page } = await openApp()
  const row = { languageLabel: 'LBL_HOME', stdName: { zh_CN: '首页', en_US: 'Start' } }
  await sandbox.rules(
    { path: 'GetLanguageConfig', answer: done([row]) },
    { path: 'getAppGlobalConfig', answer: done({}) },
  )
  await signIn(page)
  await page.waitForSelector(firstTab)
  expect(await tabNames(page)).toContain('首页')
})

test('Two calls that come back expired give one dialog, then the app signs in again', async () => {
  const { page } = await openApp()
  const answer = { success: false, errorCode: 'fail', error_code: 1, message: 'expired', data: null }
  await sandbox.rules(
    { path: 'getUserInfo', times: 1, answer },
    { path: 'getWorkOrderType', times: 1, delayMs: 200, answer },
  )
  await signIn(page)
  const dialog = page.getByText('登录已失效，请重新登录！')
  await dialog.waitFor()
  expect(await dialog.count()).toBe(1)
  await page.locator('.modal-confirm').tap()
  await page.waitForSelector(firstTab)
  // Layers may take a moment to go, hence the poll. One left behind would cover the page.
  await expect.poll(() => page.locator('.modal, .overlay, .loading-layer').count()).toBe(0)
})

test('Whose every login counts as expired can still choose another account', async () => {
  const { page } = await openApp()
  await sandbox.rules({
    path: 'getUserInfo',
    answer: { success: false, error_code: 1, message: 'expired', data: null },
  })
  await signIn(page)
  // Each round waits for its own getUserInfo before confirming. The check after the loop finds
  // still two, so the second confirmation did not start a third attempt.
  for (const time of [1, 2]) {
    await expect.poll(() => asked('getUserInfo')).toHaveLength(time)
    await page.locator('.modal-confirm').tap()
  }
  expect(await asked('getUserInfo')).toHaveLength(2)
  await sandbox.rules()
  // More than one page can be in the DOM, and covered ones may hold the same fields. The filter
  // picks the form on top.
  const form = page.locator('.page-frame:not(.covered)')
  await form.locator('input[name=username]').fill('guest')
  await form.locator('input[name=password]').fill(password)
  await form.locator('.tova-button.primary').tap()
  await page.waitForSelector(firstTab)
})

test.each<[string, Rule, string]>([
  ['a dropped sign-in', { path: 'postLogin', drop: true }, '登录失败'],
  ['a dropped call', { path: 'getUserInfo', drop: true }, '请检查网络是否正常！'],
  ['a server in maintenance', { path: 'getUserInfo', status: 502 }, '系统正在维护，请稍后再试'],
  ['a server that takes too long', { path: 'getUserInfo', delayMs: 20_000 }, '请求超时，请稍后再试'],
])('After %s the user reads why, and can go on', async (_case, rule, text) => {
  const { page } = await openApp()
  await page.clock.install()
  await sandbox.rules(rule)
  await signIn(page)
  if (rule.delayMs) {
    // The clock may move only when the request is out, since a time limit not yet running would
    // not be reached. The jump of 50 seconds then spares the test the real wait.
    await expect.poll(() => atOnce(() => asked(rule.path ?? ''))).toHaveLength(1)
    await page.clock.fastForward(50_000)
  }
  await seen(page, text)
  await page.getByText('确定').last().tap()
  // The message alone is not enough: the button must be usable again, or the user could not go on.
  await expect.poll(() => page.locator('.tova-button.primary').isEnabled()).toBe(true)
})
