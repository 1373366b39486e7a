/*
 * Walks on what the task page shows and saves: tabs that follow the scrolling, a running clock,
 * added fields, and pages that lie over one another. The sandbox is prepared first, and results
 * are compared with its rows, with the requests sent or with the text on the screen. What moves by
 * itself, such as a scroll, a clock or a change of page, is polled until it arrives.
 */
import { expect, test } from 'vitest'
import { clock } from '../../../sandbox/data/values'
import { button, front, holdBack, press } from '../steps'
import { atRest, done, everythingStored, sandbox } from '../support'
import { openFinding, openTask, pump, title } from './task'

test('The tabs are those of the type; a tap leads to its section, and scrolling moves the mark', async () => {
  const page = await openTask('冲压线点检')
  expect(await page.getByRole('tab').allInnerTexts()).toEqual(['基本', '检查项', '人员', '步骤'])
  // A function, so that a poll reads the selected tab anew at each try.
  const marked = () => page.getByRole('tab', { selected: true }).innerText()
  await page.getByRole('tab', { name: '步骤' }).tap()
  await expect.poll(async () => (await page.locator('[data-section=WoopStepTab]').boundingBox())!.y).toBeLessThan(115)
  expect(await marked()).toBe('步骤')
  await page.locator('[data-section=ChecklistTab]').evaluate((section) => section.scrollIntoView())
  await expect.poll(marked).toBe('检查项')
})

test('A running clock counts, and passes its target', async () => {
  const { id: originWoId } = await sandbox.row('workOrders', { name: pump })
  // Ten minutes ahead, so the row starts out counting the minutes that remain.
  const target = Date.now() + 600_000
  await sandbox.change('commitments', { originWoId }, { targetFinishTime: clock(new Date(target)) })
  const page = await openTask(pump)
  const row = () => page.locator('.sla-row').innerText()
  const first = await row()
  expect(first).toMatch(/剩余.*\d分钟/s)
  await expect.poll(row).not.toBe(first)
  // Fixes the date that the page reads at two hours past the target while its timers keep running,
  // so the row redraws itself and must say 2小时.
  await page.clock.setFixedTime(target + 2 * 3_600_000)
  await expect.poll(row).toMatch(/已超出.*2小时/s)
})

test("Added fields are saved without touching the order's description", async () => {
  // The task's own text differs from the order's. If a save carried it along, the order's
  // description would no longer be the pump's name below.
  await sandbox.change('tasks', { name: pump }, { more: { woopDescription: '只属于这项任务' } })
  const page = await openTask(pump)
  const finding = await openFinding(page)
  // The second text equals the first and needs no saving, so three fills make two requests.
  for (const text of ['有油迹', '有油迹', '油迹已清']) {
    await finding.fill(text)
    await finding.blur()
    await atRest(page)
  }
  expect(await sandbox.sent('PostWorkOrderUpdateApi')).toHaveLength(2)

  await page.getByText('费用归属项目').tap()
  await page.getByRole('dialog').getByText('年度大修').tap()
  await press(page, '确认提交')
  await page.locator('.configured-field', { hasText: '年度大修' }).waitFor()
  // The meter reading was not touched by this walk and has to survive the saves of the fields
  // beside it.
  expect(await sandbox.row('workOrders', { name: pump })).toMatchObject({
    description: pump,
    more: { tova_ext_finding: '油迹已清', tova_ext_meter: '18250' },
  })
})

test('A saved field leaves alone the reference beside it that has no picker', async () => {
  const [project] = await sandbox.rows('projects')
  const extFieldList = [{ fieldKey: 'tova_ext_project', id: project!.id, name: '年度大修' }]
  await sandbox.change('workOrders', { name: pump }, { more: { extFieldList } })
  // With an empty answer here the project has no picker on the page, though the order still holds
  // a reference to it.
  await sandbox.rules({ path: 'GetExtFeildByFormApi', answer: done([]) })
  const page = await openTask(pump)
  const finding = await openFinding(page)
  await finding.fill('有油迹')
  await finding.blur()
  expect(await sandbox.row('workOrders', { name: pump })).toMatchObject({
    more: { tova_ext_finding: '有油迹', extFieldList: [{ id: project!.id }] },
  })
})

test('A field that was not saved says so, and Back keeps what is being typed', async () => {
  const page = await openTask(pump)
  const finding = await openFinding(page)
  // Fails once only, so the tap on the retry goes through.
  await sandbox.rules({ path: 'PostWorkOrderUpdateApi', times: 1, status: 502 })
  await finding.fill('有油迹')
  await finding.blur()
  await press(page, '确定', '未保存，点击重试')
  expect(await page.getByText('未保存').count()).toBe(0)
  await finding.fill('油迹已清')
  // There is no blur before leaving: the text is still being typed, and going back has to save it.
  // The row is polled because the page may be gone before the save is through.
  await page.keyboard.press('Escape')
  await expect
    .poll(() => sandbox.row('workOrders', { name: pump }))
    .toMatchObject({ more: { tova_ext_finding: '油迹已清' } })
})

test('A task stays whole under another, and late answers show on no other task', async () => {
  const page = await openTask(pump)
  const { id } = await sandbox.row('tasks', { name: '二号循环水泵对中' })
  // Asks for the page in front at each call, because another one lies on top after each step.
  const row = (name: string) => front(page).locator('.record-line', { hasText: name })
  await row('空压站管路改造').tap()
  await row('安装新管路').tap()
  await expect.poll(() => title(page)).toBe('安装新管路')
  await atRest(page)
  // Two tasks were opened over the pump's, so it takes two steps back to reach it.
  await press(page, 'back')
  await press(page, 'back')
  expect(await title(page)).toBe(pump)

  // Holds back the log of this one task, told by its id. The dot in the pattern matches the
  // question mark of the address.
  const late = await holdBack(page, new RegExp(`getWoLogList.woopId=${id}`))
  await row('二号循环水泵对中').tap()
  await expect.poll(() => title(page)).toBe('二号循环水泵对中')
  // These texts belong to the pump task. They would show here if the new page began with what the
  // one below it had loaded.
  expect(await front(page).innerText()).not.toMatch(/更换驱动端轴承|四小时内恢复.*剩余|已经开始处理任务/s)
  // The request has to be under way before the page is left; otherwise no answer could come late.
  await late.asked
  await button(page, 'back').tap()
  await expect.poll(() => title(page)).toBe(pump)
  late.release()
  expect(await title(page)).toBe(pump)
  // The late log tells of a completion, which must not appear in the pump's own log.
  expect(await front(page).locator('.task-time-line').innerText()).not.toContain('完成任务')
})

test('A related work order begins with what the task is about', async () => {
  const page = await openTask(pump)
  await press(page, '创建相关申请/工作单')
  await page.getByRole('dialog').getByText('计划保养').tap()
  await page.locator('[data-path$="create-wo"]').getByText('一号循环水泵').first().waitFor()
})

test("An approval's chart opens, and its address is stored nowhere", async () => {
  const page = await openTask('办公楼照明改造', { as: 'manager' })
  await press(page, '查看审批流程')
  await page.locator('iframe[src*="accessTokenLogin.do"]').waitFor()
  // The frame was waited for, so the address is in use by now. The search covers local and session
  // storage, cookies and IndexedDB.
  expect(await everythingStored(page)).not.toContain('accessTokenLogin')
})

test('A tab that is pushed out of sight hands its mark on, and the page follows', async () => {
  const page = await openTask(pump, { viewport: { width: 320, height: 640 } })
  // Moves the row of tabs along. The selected tab leaves the narrow screen, so the mark passes to
  // 人员 and the page scrolls to that section.
  await page.getByRole('button', { name: 'right' }).tap()
  await expect.poll(() => page.getByRole('tab', { selected: true }).innerText()).toBe('人员')
  await expect.poll(async () => (await page.locator('[data-section=LaborTab]').boundingBox())!.y).toBeLessThan(115)
})
