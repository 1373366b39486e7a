/*
 * Builds a maintenance scheme inside a frame, as a host application would embed it, and checks
 * both the stored scheme and the call back to the host. The app is first opened alone to obtain
 * its address, then loaded again in a small host page that counts the calls of its refresh
 * function. From there on everything goes through the frame.
 */
import { expect, test } from 'vitest'
import { pump } from '../on-site/on-site'
import { atRest, openApp, sandbox } from '../support'

test('In a frame of the host a scheme is built, and the host reads its page again once', async () => {
  const task = await sandbox.row('tasks', { name: pump })
  const sourceData = { woId: task.woId, woNumber: 'WO1', woopId: task.id, woopNumber: task.number }
  const { page } = await openApp({ as: 'tech', at: '/pages/maint-scheme/view/create-scheme', query: { sourceData } })
  await page.getByText('基于工单').waitFor()
  const address = page.url()
  // The host page is served under the app's own origin, which lets the frame reach the function of
  // its parent. Quotes in the address are escaped, since the scheme's data could otherwise end the
  // src attribute early.
  await page.route('**/host-page', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<meta name="viewport" content="width=device-width"><script>refreshed = 0; forceRefreshPageData = () => refreshed++</script>
        <iframe style="position: fixed; inset: 0; width: 100%; height: 100%; border: 0" src="${address.replaceAll('"', '%22')}"></iframe>`,
    }),
  )
  await page.goto(new URL('/host-page', address).href)
  const app = page.frameLocator('iframe')
  const tap = async (name: string | RegExp) => {
    await app.getByRole('button', { name }).last().tap()
    // Frame 0 is the host page and frame 1 the app, whose rest is what matters here.
    await atRest(page.frames()[1]!)
  }

  await tap('确认提交')
  await app.getByText('请输入维修方案名称').waitFor()
  await tap('确定')
  await app.getByLabel('名称').fill('更换轴承')
  await app.getByText('引用价目表').tap()
  await app.getByRole('radio', { name: '协议价目表' }).tap()
  await tap(/^确[定认]/)

  await tap('添加备件耗材')
  await app.getByText('M-1001').last().tap()
  await app.locator('[data-field=uomName]').tap()
  await app.getByRole('radio', { name: '套' }).tap()
  await tap('确认提交')
  // Matches the button while it is disabled: it must appear for 1.2.3 and vanish for 1,000.
  const add = app.locator('.tab-end .tova-button.disabled')
  await app.getByLabel('单价').fill('1.2.3')
  await add.waitFor()
  await app.getByLabel('单价').fill('1,000')
  await add.waitFor({ state: 'detached' })
  // The comma and the unit are dropped, so the price is stored as the text 1000 and the total as
  // the number 1000.
  await app.getByLabel('单价').fill('1,000元')

  await tap('确认提交')
  await app.getByText('创建成功').waitFor()
  // The message alone must not refresh the host; the call comes with its confirmation, and once.
  expect(await page.evaluate('refreshed')).toBe(0)
  await tap('确定')
  expect(await page.evaluate('refreshed')).toBe(1)
  expect(await sandbox.row('solutions', { name: '更换轴承' })).toMatchObject({
    totalAmount: 1000,
    wsInvMaterialData: [{ itemNumber: 'M-1001', uomName: '套', price: '1000' }],
  })
})
