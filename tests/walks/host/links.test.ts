/*
 * Checks where the app's frame ends up for a given link: at one page, back with the host, or at
 * the login form. Tests that need nothing beforehand enter through openLink and wait with arrival;
 * those that need an earlier login start with openApp and signIn and then go to the host's address
 * in the same browser page. The sandbox records what the app has asked of the server, so the tests
 * let the frame come to rest before they read it.
 */
import { expect, test } from 'vitest'
import { atRest, openApp, sandbox, signIn } from '../support'
import { arrival, heard, openLink } from './host'

// Each row holds the page named in the link, the end of the path that must arrive, and the user.
// The two names can differ: assemble arrives as assemble-wo-list.
test.each([
  ['woop-list', 'woop-list', 'tech'],
  ['task-list', 'task-list', 'tech'],
  ['wo-list', 'wo-list', 'manager'],
  ['sr-list', 'sr-list', 'clerk'],
  ['assemble', 'assemble-wo-list', 'tech'],
  ['lead-list', 'lead-list', 'sales'],
])('The link %s opens its list, alone in the stack', async (page, path, as) => {
  const { app } = await openLink({ page }, { as })
  await arrival(app, path)
  await app.getByRole('link').first().waitFor()
  expect(await app.locator('.page-frame').count()).toBe(1)
})

test('The arrow of a list in a web view asks that to go back', async () => {
  const { host, app } = await openLink({ page: 'wo-list', routeSource: 'webview' })
  await arrival(app, 'wo-list')
  await app.getByRole('button', { name: 'back' }).click()
  await expect.poll(() => heard(host)).toBe('goBack')
})

/** Runs in the frame: it steps back, and on again. An entry that it added there the browser's next Back would pass over. */
const pressBack = () =>
  new Promise<void>((pressed, fail) => {
    // The replacement stays in the frame's window after the call, and a rejection here makes the
    // evaluate of the test fail.
    history.pushState = () => fail(new Error('The frame has added an entry without a click'))
    let steps = 0
    // The first popstate comes from the step back, the second from the step on again, so the
    // promise waits for both. Each call counts for itself; a listener left by an earlier press has
    // passed two and does nothing more.
    addEventListener('popstate', () => ++steps === 2 && pressed())
    parent.history.back()
  })

test('Back closes one page after the other and stays in the frame: what stands in the host’s other frames is kept', async () => {
  const { host, app } = await openLink({ page: 'sr-list' }, { as: 'clerk' })
  await arrival(app, 'sr-list')
  await host.evaluate(() => {
    // The typed text lives in this inner document alone, so a reload of the host's page would lose
    // it.
    document.querySelector('header')!.append(Object.assign(document.createElement('iframe'), { srcdoc: '<input>' }))
  })
  const form = host.frameLocator('header iframe').locator('input')
  await form.fill('half an order')
  await app.getByRole('link').first().click()
  await arrival(app, 'sr-detail')
  // The first press closes the detail page. The other three find the list by itself and must leave
  // it standing.
  for (let press = 0; press < 4; press++) {
    await app.evaluate(pressBack)
    await arrival(app, 'sr-list')
  }
  expect(await form.inputValue()).toBe('half an order')
})

// Plain JavaScript objects inherit a property called constructor, so a bare lookup by that name
// finds something although no such page exists.
test.each([
  ['An unknown page', 'constructor', 'tech'],
  ['A host without a user', 'wo-list', 'nobody'],
])('%s leads to the login form', async (_case, page, as) => {
  const { app } = await openLink({ page }, { as })
  await app.locator('input[name=username]').waitFor()
  await atRest(app)
  expect(await sandbox.sent('getUserInfo')).toEqual([])
})

test('A link outside a frame leads to the login form', async () => {
  const { page } = await openApp({ path: '/?page=wo-list' })
  await page.locator('input[name=username]').waitFor()
})

test('The form in a frame knows nobody: not who used it outside, nor does it keep who uses it there', async () => {
  const { page, address } = await openApp()
  await signIn(page, 'manager')
  await page.locator('.tab-bar').waitFor()
  await page.goto(`${address}/host/?as=nobody&open=page%3Dwo-list`)
  const [, app] = page.frames()
  await app!.locator('input[name=username]').waitFor()
  await atRest(app!)
  expect(await app!.inputValue('input[name=username]')).toBe('')
  expect(await app!.inputValue('input[name=password]')).toBe('')

  await signIn(app!, 'clerk')
  await app!.locator('.tab-bar').waitFor()
  await page.goto(address)
  await page.locator('.tab-bar').waitFor()
  const names = (await sandbox.sent('postLogin')).map(({ username }) => username)
  // The second manager comes without anyone filling in the form: opened outside the frame, the app
  // logs him in again, and the clerk's login in the frame has not taken his place.
  expect(names).toEqual(['manager', 'clerk', 'manager'])
})

test('Who has lost his login in the host reads so, and is nobody else afterwards', async () => {
  const { page, address } = await openApp()
  await signIn(page, 'manager')
  await page.locator('.tab-bar').waitFor()
  // Set after the manager's login, so that it is the frame's question about its user that fails.
  await sandbox.rules({
    path: 'getUserInfo',
    answer: { success: false, error_code: 1, message: 'expired', data: null },
  })
  await page.goto(`${address}/host/?as=tech&open=page%3Dwo-list`)
  const [, app] = page.frames()
  await app!.getByRole('button', { name: '确定' }).click()
  await app!.locator('input[name=username]').waitFor()
  await atRest(app!)
  // The one login is the manager's from before, so the frame did not fall back on it.
  expect(await sandbox.sent('postLogin')).toHaveLength(1)
})
