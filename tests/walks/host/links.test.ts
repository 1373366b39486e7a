import { expect, test } from 'vitest'
import { openApp, sandbox } from '../support'
import { pump } from '../tasks/task'
import { arrival, click, front, heard, openLink, rest } from './host'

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

test('A request opens in the language of the host’s user, and its cross closes the frame', async () => {
  const { id, name } = await sandbox.row('requests', { name: '二号空压机加装流量计' })
  const { host, app } = await openLink({ page: 'sr-detail', id }, { language: 'en_US' })
  await arrival(app, 'sr-detail')
  expect(await app.locator('.object-header').innerText()).toMatch(new RegExp(`${name}[^]*Priority`))
  await app.getByRole('button', { name: 'close' }).click()
  await expect.poll(() => heard(host)).toBe('closeWindow')
})

test('A work order leads to its task, whose menu opens the host’s outsourcing form', async () => {
  const { id, woId } = await sandbox.row('tasks', { name: pump })
  const { app } = await openLink({ page: 'wo-detail', id: woId })
  await app.locator('.order-task').press('Enter')
  await arrival(app, 'task-detail')
  await click(app, 'more')
  await click(app, '创建委外申请')
  expect(await front(app).locator('iframe').getAttribute('src')).toContain(
    `/ierp/index.html?formId=tova_outsource_req&woId=${woId}&woopId=${id}`,
  )
})

test('A task that is not operable only shows', async () => {
  const { id } = await sandbox.row('tasks', { name: pump })
  const { app } = await openLink({ page: 'task-detail', id, operable: 'false' })
  await arrival(app, 'task-detail')
  await app.getByRole('heading', { name: pump }).waitFor()
  expect(await app.locator('.action-buttons button, .corner').count()).toBe(0)
})

test('An opportunity opens without its bar, after a failed load was tried again', async () => {
  const [{ id, name }] = (await sandbox.rows('opportunities')) as [{ id: string; name: string }, ...never[]]
  await sandbox.rules({ path: 'getUserInfo', times: 1, status: 502 })
  const { app } = await openLink({ page: 'opportunitie-detail', id }, { as: 'sales' })
  await click(app, '重试')
  await app.getByRole('heading', { name }).waitFor()
  expect(await app.locator('.nav-bar').count()).toBe(0)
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
