/*
 * Follows an abnormal answer to the request or work order that comes out of it. The first test
 * lets a rule create the request from the task page; the other two start from the button in the
 * editor, which saves the answers before a form opens. What was sent is then compared with the
 * sandbox's rows, so that the new document is tied to the right task or item.
 */
import { expect, test } from 'vitest'
import { fillContact, submits } from '../creation/request-form'
import { sandbox } from '../support'
import { front, item, line, openGroup, press, pump, saves, start, submit, tap } from './checks'

test('A rule promises a request, which is created once however often the user taps', async () => {
  // The delay keeps the first creation under way while the further clicks arrive.
  await sandbox.rules({ path: 'PostWoTriggerExecApi', delayMs: 500 })
  const page = await openGroup(pump, '水泵运行检查')
  await tap(item(page, '轴封无泄漏'), '异常')
  await page.getByText('将会创建 故障报修 以进行后续跟踪').waitFor()
  await submit(page)

  const group = line(page, '水泵运行检查')
  // The three clicks run in one script inside the page. Separate taps would leave time between
  // them for the button to change or vanish.
  await group.getByText('立刻创建').evaluate((button: HTMLElement) => [1, 2, 3].forEach(() => button.click()))
  await group.getByText('报修/工作申请单').waitFor()
  expect(await sandbox.sent('PostWoTriggerExecApi')).toHaveLength(1)
  // The number on the task must be that of the stored request, which is looked up by task and item
  // name.
  await group.getByText((await sandbox.row('requests', { name: `${pump}：轴封无泄漏` })).number).waitFor()
})

test('The one manual rule saves the answers and opens the form of a work order', async () => {
  const page = await openGroup(pump, '水泵运行检查')
  await tap(item(page, '运转声音'), '严重异响')
  await tap(page, '创建后续工单/服务申请')
  // The form has to show the site of the work order that bears the task's name, so the expected
  // text is read from the data.
  const { siteId } = await sandbox.row('workOrders', { name: pump })
  await front(page)
    .getByText((await sandbox.row('sites', { id: siteId })).name.zh_CN)
    .first()
    .waitFor()
  await front(page).getByText('故障维修').first().waitFor()
  // An array here must match in length too: one save with one line, though other fields may be
  // present.
  expect(await saves()).toMatchObject([{ checklistRecLines: [{ value: '严重异响' }] }])
})

test('Of several manual rules the user chooses one; a request names its item', async () => {
  await start(press)
  const page = await openGroup(press, '液压机点检')
  await tap(item(page, '油液外观'), '有杂质')
  await tap(page, '创建后续工单/服务申请')
  await page.getByText('创建工作单').waitFor()
  await page.getByRole('button', { name: '故障报修' }).tap()
  // The save runs after the choice, so it is polled for before the form is filled in.
  await expect.poll(saves).toHaveLength(1)
  await fillContact(page)
  // The service area is already given and cannot be chosen again, and the next check finds no way
  // to keep a draft.
  expect(await front(page).getByRole('group', { name: '服务区域' }).innerText()).not.toContain('重新选择')
  expect(await page.getByText('存为草稿').count()).toBe(0)
  await front(page).getByRole('button', { name: '确认提交' }).tap()
  await item(page, '油液外观').waitFor()
  // The id sent with the saved line must return in the request's source, which links the request
  // to this item and not just to the task.
  const { woChecklistId } = (await saves())[0]!.checklistRecLines[0]!
  await expect.poll(submits).toMatchObject([{ srSources: [{ sourceType: 'CLL', woChecklistId }] }])
  await page.locator('[data-path$=create-sr]').waitFor({ state: 'detached' })
})
