/*
 * Opens single records through a link and checks what the host's parameters change in them:
 * language, permitted actions, and the way out. Records are looked up in the sandbox by name,
 * because the link needs their ids. What leaves the app is read from the host's output or from the
 * address of the inner frame.
 */
import { expect, test } from 'vitest'
import { front } from '../steps'
import { sandbox } from '../support'
import { pump } from '../tasks/task'
import { arrival, click, heard, openLink } from './host'

test('A request opens in the language of the host’s user, and its cross closes the frame', async () => {
  const { id } = await sandbox.row('requests', { name: '二号空压机加装流量计' })
  const { host, app } = await openLink({ page: 'sr-detail', id }, { language: 'en_US' })
  await arrival(app, 'sr-detail')
  // The pattern [^]* also runs across line breaks, so the name must begin the header while the
  // label may follow on a later line.
  expect(await app.locator('.object-header').innerText()).toMatch(/^Flow meter for screw compressor 2[^]*Priority/)
  await app.getByRole('button', { name: 'close', exact: true }).click()
  await expect.poll(() => heard(host)).toBe('closeWindow')
})

test('A work order leads to its task, whose menu opens the host’s outsourcing form', async () => {
  const { id, woId } = await sandbox.row('tasks', { name: pump })
  const { app } = await openLink({ page: 'wo-detail', id: woId })
  await app.locator('.order-task').press('Enter')
  await arrival(app, 'task-detail')
  await app.locator('.corner').getByRole('button', { name: 'more' }).click()
  await click(app, '创建委外申请')
  // The form gets both ids: that of the order as woId and that of the task as woopId.
  expect(await front(app).locator('iframe').getAttribute('src')).toContain(
    `/ierp/index.html?formId=tova_outsource_req&woId=${woId}&woopId=${id}`,
  )
})

test('A task that is not operable only shows', async () => {
  const { id } = await sandbox.row('tasks', { name: pump })
  // Parameters of a link are text, so the page receives the word false and not a boolean.
  const { app } = await openLink({ page: 'task-detail', id, operable: 'false' })
  await arrival(app, 'task-detail')
  await app.getByRole('heading', { name: pump }).waitFor()
  expect(await app.locator('.action-buttons button, .corner').count()).toBe(0)
})

test('An opportunity opens without its bar, after a failed load was tried again', async () => {
  const { id, name } = (await sandbox.rows('opportunities'))[0]!
  // The rule holds for one request: the first load fails with 502, and the retry gets the
  // sandbox's usual answer.
  await sandbox.rules({ path: 'getUserInfo', times: 1, status: 502 })
  const { app } = await openLink({ page: 'opportunitie-detail', id }, { as: 'sales' })
  await click(app, '重试')
  await app.getByRole('heading', { name }).waitFor()
  expect(await app.locator('.nav-bar').count()).toBe(0)
})
