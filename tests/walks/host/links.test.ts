import { expect, test } from 'vitest'
import { openApp, sandbox } from '../support'
import { arrival, heard, openLink, rest } from './host'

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

test.each([
  ['An unknown page', 'constructor', 'tech'],
  ['A host without a user', 'wo-list', 'nobody'],
])('%s leads to the login form', async (_case, page, as) => {
  const { app } = await openLink({ page }, { as })
  await app.locator('input[name=username]').waitFor()
  await rest(app)
  expect(await sandbox.sent('getUserInfo')).toEqual([])
})

test('A link outside a frame leads to the login form', async () => {
  const { page } = await openApp({ path: '/?page=wo-list' })
  await page.locator('input[name=username]').waitFor()
})
