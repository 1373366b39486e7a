/*
 * Walks through the user centre, the last tab after a sign-in: what it lists, where its rows lead,
 * and how signing out behaves. openUserCentre signs in and returns once the version is shown.
 * Rules set before it shape the sign-in, while those set after it hit later calls. The sign-out
 * tests compare storage and logged logins, since a leftover token or a silent new login would not
 * show on the page.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { asked, onPage } from '../steps'
import { atRest, done, everythingStored, openApp, sandbox, signIn, tab, type AppOptions } from '../support'

const rowsOf = (page: Page) => page.locator('[data-path="pages/mine/mine"] .row')

const openUserCentre = async (options?: AppOptions) => {
  const app = await openApp(options)
  const { page } = app
  await signIn(page)
  await page.locator('.tab-bar .tab').last().tap()
  await page.locator('.version').waitFor()
  return app
}

test('The launcher shows what rights and configuration allow, in its order, with the web applications below', async () => {
  // Later keys win in the spread, so a single module can add to these defaults or override them.
  const module = (appCode: string, seq: number, more = {}) => ({
    appCode,
    baseApp: appCode,
    appName: `我的${appCode}`,
    seq,
    visible: true,
    myVisable: true,
    ...more,
  })
  // The & and # have a meaning of their own in an address, so a name put there without encoding
  // would be cut.
  const defWoType = [{ id: '1900000000000000001', name: 'R&D #2' }]
  const picturefield = 'https://elsewhere.example/me.png'
  const user = {
    id: '1',
    name: { zh_CN: '李伟', en_US: 'Wei Li' },
    picturefield,
    userAccessInfo: ['SR', 'WO_MAINT', 'LEADS'].map((appCode) => ({ appCode, permission: { view: true } })),
    configEntry: [module('SR', 3), module('ASSET', 2), module('LEADS', 2), module('WO_MAINT', 1, { defWoType })],
  }
  await sandbox.rules({ path: 'getUserInfo', answer: done(user) })
  const { page } = await openUserCentre({ locale: 'en-US' })

  await page.getByText('李伟').waitFor()
  const rows = await rowsOf(page).allInnerTexts()
  // ASSET is configured without a right to view it and stays out, as LEADS does. The others follow
  // seq, so WO_MAINT with 1 comes before SR with 3.
  expect(rows.map((row) => row.split(/\s*\n\s*/))).toEqual([
    ['我的WO_MAINT', '我的SR'],
    ['Duty Roster'],
    ['Get update', '设置/Setup', 'Logout'],
  ])

  await page.getByText('我的WO_MAINT').tap()
  await onPage(page, 'pages/task-list/view/task-list')
  await page.goBack()
  await page.getByText('Duty Roster').tap()
  await onPage(page, 'pages/external-webview/external-webview')
  await page.goBack()

  await page.locator('.tab-bar .tab').first().tap()
  // The picture is expected on the return to the tab, so the wait must start before that tap.
  const picture = page.waitForRequest(/elsewhere/)
  await page.locator('.tab-bar .tab').last().tap()
  expect((await picture).url()).toBe(picturefield)
})

test('Without the configuration the user still reaches his modules, the settings and the sign-out', async () => {
  const { page } = await openUserCentre()
  // The user centre is already open, so the failure hits the next time the configuration is asked
  // for.
  await sandbox.rules({ path: 'getAppGlobalConfig', status: 502 })
  await page.getByText('设置/Setup').tap()
  await onPage(page, 'pages/setup/setup')
  await page.goBack()
  await page.getByText('系统正在维护，请稍后再试').waitFor()
  await page.getByText('退出登录').tap()
  await onPage(page, 'pages/tova-login/view/tova-login')
})

test('Signing out unregisters the phone and leaves neither token nor password behind', async () => {
  const bAppGlobalConfigEntryDTOS = [tab(1, 'HOME'), tab(2, 'ROSTER', 'web/roster'), tab(3, 'USER')]
  await sandbox.rules({ path: 'getAppGlobalConfig', answer: done({ bAppGlobalConfigEntryDTOS }) })
  const { page, stored } = await openUserCentre()
  const token = (await stored('current-access-token')) as string
  // The token must be found here first. Otherwise its absence after the sign-out would prove
  // nothing.
  expect(await everythingStored(page)).toContain(token)
  await page.getByText('设备/资产').tap()
  await onPage(page, 'pages/external-webview/external-webview')
  await page.goBack()

  await page.getByText('退出登录').tap()
  await onPage(page, 'pages/tova-login/view/tova-login')
  expect((await asked('postSaveMDeviceUsers')).at(-1)?.body).toMatchObject({ type: 'logout' })
  const kept = await everythingStored(page)
  // The address of the web tab may stay, as it names no user. Token and name must be gone.
  expect(kept).toContain('web%2Froster')
  expect(kept).not.toContain(token)
  expect(kept).not.toContain('李伟')

  await page.reload()
  await onPage(page, 'pages/tova-login/view/tova-login')
  expect(await page.inputValue('input[name=username]')).toBe('')
  // Still one login after the reload: nothing was left with which the app could sign in by itself.
  expect(await asked('postLogin')).toHaveLength(1)
})

test('Signing out with a login that has expired does not sign in again', async () => {
  const { page, stored } = await openUserCentre()
  await sandbox.rules({
    path: 'postSaveMDeviceUsers',
    answer: { success: false, error_code: 1, message: '', data: null },
  })
  await page.getByText('退出登录').tap()
  await page.locator('.modal-confirm').tap()
  await onPage(page, 'pages/tova-login/view/tova-login')
  // A new login might follow a little later, so the count is taken when the app has come to rest.
  await atRest(page)
  expect(await stored('current-access-token')).toBeFalsy()
  expect(await asked('postLogin')).toHaveLength(1)
})

test('While the server can not be reached, the user stays signed in', async () => {
  const { page, stored } = await openUserCentre()
  // The sign-out call gets no answer, so the user must see the network message and keep both page
  // and token.
  await sandbox.rules({ path: 'postSaveMDeviceUsers', drop: true })
  await page.getByText('退出登录').tap()
  await page.getByText('请检查网络是否正常！').waitFor()
  expect(await page.locator('.version').isVisible()).toBe(true)
  expect(await stored('current-access-token')).toBeTruthy()
})
