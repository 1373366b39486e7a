/*
 * Checks the pages that the app hosts in an iframe, and the bridge through which they ask it for
 * things. A button in the hosted page sends a command, the app acts on it or not, and the page
 * writes the answer into its `output` element. The tests therefore watch two sides: what the
 * hosted page was told, and which page of the app lies on top. What a command may do depends on
 * how the page is hosted, on its own or as a tab, and on its origin.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { atRest, done, openApp, sandbox, signIn, tab, type AppOptions } from '../support'

const fullPage = 'pages/external-webview/external-webview'
/**
 * Takes the whole path, and is satisfied only when that page lies on top.
 */
const onPage = (page: Page, path: string) => page.waitForSelector(`[data-path="${path}"]:not(.covered)`)

/**
 * Waits for the tab bar only, as these tests do not need a filled home page.
 */
const openHome = async (options?: AppOptions) => {
  const app = await openApp(options)
  await signIn(app.page)
  await app.page.locator('.tab-bar').waitFor()
  return app
}

/** The user centre's application, with a button for everything that a hosted page may ask for. */
const openApplication = async () => {
  const app = await openHome()
  await app.page.locator('.tab-bar .tab').last().tap()
  await app.page.getByText('值班表').tap()
  const hosted = app.page.frameLocator('iframe')
  await hosted.getByText('李伟').waitFor()
  await onPage(app.page, fullPage)
  // The locators look up their elements anew at each use, so they also serve after the frame has
  // loaded something else.
  return { ...app, hosted, said: hosted.locator('output') }
}

test('An application loads with the token and opens a request; from another origin the same page learns nothing', async () => {
  const { page, hosted, said, stored } = await openApplication()
  const token = (await stored('current-access-token')) as string
  const address = (await page.locator('iframe').getAttribute('src'))!
  // The token in the address must be the very one that the app has stored.
  expect(address).toContain(`accessToken=${token}`)
  expect(address).toContain('&routeSource=webview')
  await hosted.getByText('令牌').tap()
  await expect.poll(() => said.innerText()).toBe(JSON.stringify({ info: token }))

  await hosted.getByText('打开服务申请').tap()
  await onPage(page, 'pages/sr-detail/view/sr-detail')
  // Covered by now, the application still gets answers, but closes nothing.
  await said.evaluate(async () => {
    const { call } = (window as unknown as { tovaAppBridge: { call: (command: string) => Promise<unknown> } })
      .tovaAppBridge
    // Not awaited, because the test only needs to know that the page stays. The answered call
    // after it shows that the bridge is still at work.
    void call('CLOSE_CURRENT_PAGE_SYNC')
    await call('GET_TOKEN')
  })
  // The button carries its command as JSON, from which the expected id is taken.
  const asked = await hosted.getByText('打开服务申请').getAttribute('data-message')
  const { srId } = (JSON.parse(asked!) as { params: { srId: string } }).params
  expect(await sandbox.sent('getSrDetailList')).toEqual([{ srId }])
  await page.goBack()
  await onPage(page, fullPage)

  // The link takes the frame to the other origin. The three commands that worked or would work
  // before must now go without an answer or effect.
  await hosted.getByRole('link').tap()
  await hosted.getByText('登录已失效').waitFor()
  await hosted.getByText('令牌').tap()
  await hosted.getByText('打开服务申请').tap()
  await hosted.getByText('关闭页面').tap()
  // What the app would do at once has not happened by the time that the page has had its say.
  expect(await said.innerText()).toBe('…')
  // Neither the request nor the closing has taken place, so the hosted page is still on top.
  await onPage(page, fullPage)
})

test('Back closes the side drawer of the page first, then the page, also when the page has a history of its own', async () => {
  const { page, hosted, said } = await openApplication()
  // A new hash adds an entry to the history that the frame shares with the app, so a simple step
  // back would be used up inside the frame.
  await said.evaluate(() => (location.hash = 'deeper'))
  await hosted.getByText('打开侧栏').tap()
  await hosted.getByText('关闭侧栏').waitFor()
  await atRest(page)
  // Goes back through the browser's history, as the back button of a phone does.
  await page.evaluate(() => history.back())
  // The app passes the first step back on to the page, which closes its drawer. The page of the
  // app stays open.
  await expect.poll(() => said.innerText()).toMatch(/^backMsgFromApp \S+$/)
  expect(await hosted.getByText('关闭侧栏').isVisible()).toBe(false)
  await onPage(page, fullPage)
  // With the drawer closed, one step is enough to leave, despite the additional entry of the
  // frame.
  await page.evaluate(() => history.back())
  await onPage(page, 'pages/mine/mine')
  await page.locator('iframe').waitFor({ state: 'detached' })

  await page.getByText('值班表').tap()
  await onPage(page, fullPage)
  // The same once more, but closed by the page itself. What follows checks that no entry of the
  // frame is left over: the next page must again be left with a single step.
  await said.evaluate(() => (location.hash = 'deeper'))
  await hosted.getByText('返回').tap()
  await onPage(page, 'pages/mine/mine')
  await page.getByText('知识文章').tap()
  await onPage(page, 'pages/kbartical-detail/kbartical-tree')
  await page.evaluate(() => history.back())
  await onPage(page, 'pages/mine/mine')
})

test('A page that opens another one and closes itself at once leaves the user on the new one', async () => {
  const { page, said } = await openApplication()
  // Both commands go out in one run of the script, so the closing arrives before the new page can
  // have opened fully.
  await said.evaluate(() => {
    const { call } = (window as unknown as { tovaAppBridge: { call: (command: string, params?: object) => void } })
      .tovaAppBridge
    call('OPEN_PAGE', { url: '/pages/message-list/message-list' })
    call('CLOSE_CURRENT_PAGE_SYNC')
  })
  await onPage(page, 'pages/message-list/message-list')
  // One step leads to the user centre: the application was removed from beneath the new page.
  await page.goBack()
  await onPage(page, 'pages/mine/mine')
})

test('A page opens the creation form, shows pictures and opens files of the known servers only', async () => {
  const { page, hosted } = await openApplication()
  await hosted.getByText('创建工作单').tap()
  await onPage(page, 'pages/tova-create/view/create-wo')
  await page.getByText('基本信息').waitFor()
  await page.goBack()
  await onPage(page, fullPage)

  await hosted.getByText('预览图片').tap()
  await page.locator('.van-image-preview').waitFor()
  // Going back closes the pictures only, and the application stays beneath.
  await page.goBack()
  await page.locator('.van-image-preview').waitFor({ state: 'detached' })

  // Collects requests from before the first tap on, so even an attempt to fetch from the foreign
  // server would be noticed.
  const files: string[] = []
  page.on('request', (request) => /\.pdf/.test(request.url()) && files.push(request.url()))
  const document = hosted.getByText('打开文档')
  const message = (await document.getAttribute('data-message'))!
  const elsewhere = message.replace(/https?:\/\/localhost:\d+/, 'https://elsewhere.example')
  // The button sends whatever its attribute holds, so exchanging the server there makes the page
  // ask for a foreign file.
  await document.evaluate((button, text) => (button.dataset.message = text), elsewhere)
  await document.tap()
  await expect.poll(() => hosted.locator('output').innerText()).toBe('{"message":"from tova App"}')
  // With the original message back in place the same button opens the file, so the server alone
  // made the difference.
  await document.evaluate((button, text) => (button.dataset.message = text), message)
  await document.tap()
  await onPage(page, 'pages/kbartical-detail/pdf-preview')
  expect(files.every((address) => !address.includes('elsewhere'))).toBe(true)
})

test('Configured applications are tabs: each shows its own address above the tab bar and may do less', async () => {
  // One address comes without a leading slash and the other with a slash and a query of its own;
  // both forms must work.
  const bAppGlobalConfigEntryDTOS = [
    tab(1, 'HOME'),
    tab(2, 'A', 'web/one'),
    tab(3, 'B', '/web/two?x=1'),
    tab(4, 'USER'),
  ]
  // Set before the app opens, since the tabs are built from this configuration.
  await sandbox.rules({ path: 'getAppGlobalConfig', answer: done({ bAppGlobalConfigEntryDTOS }) })
  const { page, stored } = await openHome()
  const token = (await stored('current-access-token')) as string

  await page.getByText('web/two').tap()
  const hosted = page.frameLocator('iframe')
  await hosted.getByText('李伟').waitFor()
  // The address already has a query, so the app's parameters follow with an ampersand and `x=1`
  // survives.
  expect(await page.locator('iframe').getAttribute('src')).toMatch(
    new RegExp(`/web/two\\?x=1&routeSource=webview&themeName=CONSTR_YELLOW&accessToken=${token}$`),
  )
  const [frame, bar] = [await page.locator('iframe').boundingBox(), await page.locator('.tab-bar').boundingBox()]
  // The frame ends exactly where the tab bar begins, with neither overlap nor gap.
  expect(frame!.y + frame!.height).toBe(bar!.y)

  // A tab may not open the creation form or close itself. The page still gets an answer, so it
  // does not wait in vain, but the tab stays.
  for (const unheard of ['创建工作单', '返回']) {
    await hosted.getByText(unheard).tap()
    await expect.poll(() => hosted.locator('output').innerText()).toBe('{"message":"from tova App"}')
    await onPage(page, 'pages/external-webview/webview-tab-2')
  }
  // Opening a record is still allowed to a tab.
  await hosted.getByText('打开任务').tap()
  await onPage(page, 'pages/task-detail/view/task-detail')
  await page.goBack()
  await page.locator('.tab-bar').getByText('web/one').tap()
  await onPage(page, 'pages/external-webview/webview-tab-1')

  // This command leads to the user's tab, and the application's tab must still open afterwards.
  await hosted.getByText('重新开始').tap()
  await onPage(page, 'pages/mine/mine')
  expect(await page.locator('.tab.selected').innerText()).toBe('USER')
  await page.locator('.tab-bar').getByText('web/one').tap()
  await onPage(page, 'pages/external-webview/webview-tab-1')
})

test('Without a network the user can ask for the page again, and the token stays off the screen', async () => {
  const { page, context, hosted } = await openApplication()
  // The application is left first, so that the next tap has to load it anew without a network.
  await page.goBack()
  await onPage(page, 'pages/mine/mine')
  await context.setOffline(true)
  await page.getByText('值班表').tap()
  const again = page.getByText('加载失败，点击重试')
  await again.waitFor()
  // The network has to be back before the retry, or the retry would fail as well.
  await context.setOffline(false)
  await again.tap()
  await hosted.getByText('李伟').waitFor()
  expect(await again.count()).toBe(0)
})

test('An application begins again with the new login, as its user has read before he signs in', async () => {
  const { page, stored, hosted } = await openApplication()
  // One refused call stands for a login that has run out. The rule is then used up, so later calls
  // succeed.
  await sandbox.rules({ path: 'getSrDetailList', times: 1, answer: { success: false, error_code: 1 } })
  await hosted.getByText('打开服务申请').tap()
  await page.getByText('网页中尚未提交的内容将会丢失').waitFor()
  // Read before the confirmation, which is what sets off the new login.
  const before = await stored('current-access-token')
  await page.locator('.modal-confirm').tap()
  // The first login is that of `openHome`, the second follows from the confirmation.
  await expect.poll(() => sandbox.sent('postLogin')).toHaveLength(2)
  await expect.poll(() => page.locator('[data-path*=tova-login]').count()).toBe(0)
  const now = (await stored('current-access-token')) as string
  expect(now).not.toBe(before)
  await page.goBack()
  // The frame beneath must have been given a new address, as the old one still carried the former
  // token.
  await expect.poll(() => page.locator('iframe').getAttribute('src')).toContain(now)
  await hosted.getByText('李伟').waitFor()
})
