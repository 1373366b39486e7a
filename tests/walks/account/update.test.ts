/*
 * Walks through the offer of a new version: taking it, declining it, being forced, and a package
 * that can not be fetched or installed. latest decides what the server reports and has to run
 * before openHome or a reload, because the offer appears once the home page is there.
 */
import { expect, test } from 'vitest'
import { holdBack, seen } from '../steps'
import { atRest, openApp, sandbox, signIn } from '../support'

const latest = (data: object) => sandbox.rules({ path: 'getAppLastVersion', answer: { success: true, data } })

const openHome = async () => {
  const app = await openApp()
  await signIn(app.page)
  await app.page.waitForSelector('[data-path="pages/main/main"]')
  return app
}

test('A release is offered above the first tab, and comes from the store', async () => {
  await latest({ versionNumber: '1.4.0', updateType: 'HOT_UPDATE', appstoreUrl: 'https://store.example/' })
  const { page, context } = await openHome()
  await seen(page, '发现可升级至新版本:1.4.0')
  // The wait is set up before the tap, so that a request sent at once is not missed.
  const opened = context.waitForEvent('request', (request) => request.url() === 'https://store.example/')
  await page.getByText('立刻升级').tap()
  await opened
  await page.getByText('立刻升级').waitFor({ state: 'detached' })
})

test('An offer can be declined; past a forced one neither the mask nor Back leads', async () => {
  await latest({ versionNumber: '1.4.0', appstoreUrl: 'https://store.example/' })
  const { page } = await openHome()
  await page.getByText('暂不升级').tap()
  await page.getByText('立刻升级').waitFor({ state: 'detached' })

  await latest({ versionNumber: '1.4.0', forceUpdate: true, appstoreUrl: 'https://store.example/' })
  // The new answer counts only when the app asks again, which the reload brings about.
  await page.reload()
  await seen(page, '立刻升级')
  // The offer has to be settled before the tap beside it and Escape, or its staying would say
  // nothing about them.
  await atRest(page)
  await page.touchscreen.tap(195, 40)
  await page.keyboard.press('Escape')
  expect(await page.getByText('立刻升级').isVisible()).toBe(true)
  expect(await page.getByText('暂不升级').count()).toBe(0)
})

test('A package that a browser can not install leads to the store', async () => {
  await latest({
    versionNumber: '1.3.43',
    updateType: 'HOT_UPDATE',
    resource: 'https://packages.example/1.3.43.wgt',
    appstoreUrl: 'https://store.example/',
  })
  const { page, context } = await openHome()
  // The reply is 100,000 zero bytes, which is no package, and the header lets the page read it
  // from another origin. So the download succeeds and the installation fails.
  await page.route('https://packages.example/**', (route) =>
    route.fulfill({ headers: { 'access-control-allow-origin': '*' }, body: Buffer.alloc(100_000) }),
  )
  // Holding the download leaves time to send it to the background. The failure must be reported
  // even with the dialog closed.
  const update = await holdBack(page, /packages\.example/)
  await page.getByText('立刻升级').tap()
  await seen(page, '准备下载...')
  await page.getByText('后台下载').tap()
  await page.getByText('升级APP').waitFor({ state: 'detached' })
  update.release()
  await seen(page, '更新失败，请下载最新安装包进行更新')
  const opened = context.waitForEvent('request', (request) => request.url() === 'https://store.example/')
  await page.getByText('确定').tap()
  await opened
})

test('A package over http is not fetched', async () => {
  await latest({ versionNumber: '1.3.43', updateType: 'HOT_UPDATE', resource: 'http://packages.example/1.3.43.wgt' })
  const { page } = await openHome()
  const asked: string[] = []
  // Listening starts before the tap, so an empty list at the end means that the package was not
  // requested.
  page.on('request', (request) => asked.push(request.url()))
  await page.getByText('立刻升级').tap()
  await seen(page, '文件下载失败...')
  await page.getByText('关闭', { exact: true }).tap()
  await page.getByText('升级APP').waitFor({ state: 'detached' })
  expect(asked.filter((url) => url.includes('packages.example'))).toEqual([])
})

test('Who asks by hand learns that there is nothing new', async () => {
  const { page } = await openHome()
  await page.getByText('我的').tap()
  await page.getByText('版本更新').tap()
  await seen(page, '已经是最新版本，暂无更新版本')
})
