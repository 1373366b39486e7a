/*
 * Walks through the wide task page in a desktop frame, with mouse and keyboard in place of touch.
 * openWideTask finds the task by name and waits for its page; the tests then act in the frame and
 * read the operations that reached the sandbox. Keys and wheel turns go through the host's page,
 * because Playwright's keyboard and mouse belong to the page and not to a frame.
 */
import { expect, test } from 'vitest'
import { atRest, sandbox } from '../support'
import { actions, freeHands, operations, pump, reason, status } from '../tasks/task'
import { arrival, click, openWideTask } from './host'

const lathe = '数控车床更换主轴轴承'
const observed = '数控车床异常振动'
const unstaffed = '喷漆室滤网更换'

test('The task stands in two columns without a way out, its people in a table', async () => {
  const { host, app } = await openWideTask(pump)
  // The user comes from the host, so the app opens the task without sending a login.
  expect(await sandbox.sent('postLogin')).toEqual([])
  const about = (await app.locator('.about').boundingBox())!
  const progress = (await app.locator('.progress').boundingBox())!
  // Equal top and equal width mean that the columns stand side by side. With the desk 1280 wide, a
  // left edge beyond 600 puts the progress in the right part.
  expect([progress.y, progress.width]).toEqual([about.y, about.width])
  expect(progress.x).toBeGreaterThan(600)
  expect(await app.getByRole('button', { name: /^(close|back|more)$/ }).count()).toBe(0)
  expect((await app.locator('th').allInnerTexts()).slice(0, 3)).toEqual(['头像', '角色', '姓名'])

  await click(app, '创建维修方案')
  const { woId } = await sandbox.row('tasks', { name: pump })
  // The dialog is looked for in the host's page and not in the frame, since the host draws it
  // around the form.
  expect(await host.locator('dialog b').innerText()).toBe('创建维修方案')
  expect(await host.locator('dialog iframe').getAttribute('src')).toContain(
    `/ierp/index.html?formId=tova_wo_solution&source=tova_workorders_bd&sourceId=${woId}&hideExitBtn=true`,
  )
})

test.each([
  ['manager', true],
  ['clerk', false],
])('A task without a person may be dispatched by %s: %s', async (as, may) => {
  const { app } = await openWideTask(unstaffed, { as })
  await app.locator('.status-card').waitFor()
  expect((await actions(app)).includes('分派任务')).toBe(may)
})

test('A claim offers the start, which the modal’s confirming button takes', async () => {
  await freeHands()
  const { app } = await openWideTask(unstaffed)
  await click(app, '认领任务')
  await app.locator('.modal-confirm', { hasText: '立即开始' }).click()
  // This button is clicked directly, without the click helper that waits for rest, so the
  // operations are polled until the start has followed the claim.
  await expect.poll(async () => (await operations()).map(({ type }) => type)).toEqual(['claim', 'start'])
})

test('A task is started, recorded on and completed, and releases the one under observation', async () => {
  await freeHands()
  // Changed before the page opens, so that the task is loaded with this status.
  await sandbox.change('tasks', { name: lathe }, { status: 'APPROVED' })
  const { host, app } = await openWideTask(lathe)
  await click(app, '开始任务')
  await app.getByText('在这里添加任务日志及备注').click()
  await reason(app).fill('轴承已到货')
  await click(app, '确定')
  await sandbox.row('workLogs', { description: '轴承已到货' })

  await click(app, '标记任务完成')
  await app.getByRole('radio', { name: '释放' }).click()
  await reason(app).fill('已更换')
  await click(app, '确定')
  // Two confirmed dialogs after the start button give three operations in all: the completion also
  // sends the release that was chosen by the radio button, and sends it second.
  expect((await operations()).map(({ type }) => type)).toEqual(['start', 'complete', 'release_retain'])
  expect(await status(app)).toBe('工作完成')

  // The line is focused and opened with Enter, which shows that it can be reached without a mouse.
  await app.locator('.about .object-line', { hasText: observed }).focus()
  await host.keyboard.press('Enter')
  await app.getByRole('heading', { name: observed }).waitFor()
  // The note belongs to the lathe's task, so its absence shows that the logs have changed along
  // with the heading.
  expect(await app.getByText('轴承已到货').count()).toBe(0)
})

test('The keys stay in an open dialog, and Escape closes it', async () => {
  const { host, app } = await openWideTask(pump)
  await app.getByRole('button', { name: '改为其它状态' }).press('Enter')
  await atRest(app)
  for (let presses = 0; presses < 8; presses++) {
    await host.keyboard.press('Tab')
    // A count of zero would mean that the focus had left the dialog for the page behind it. It is
    // checked after each press, as a later Tab could bring the focus back in.
    expect(await app.locator('.overlay :focus').count()).toBe(1)
  }
  await host.keyboard.press('Escape')
  await app.locator('.overlay').waitFor({ state: 'detached' })
  // Escape must close the dialog alone, so the task still has to stand in front.
  await arrival(app, 'task-detail-wide')
})

test('A wheel turns by the mouse wheel and by the arrow keys', async () => {
  const { host, app } = await openWideTask(pump)
  await app.getByText('更新关停状态').click()
  await atRest(app)
  await app.locator('.overlay .wheel-picker').first().click()
  await atRest(app)
  const year = app.locator('.van-picker-column').first()
  // parseInt takes the leading digits and ignores any text after them.
  const shown = async () => parseInt(await year.locator('.van-picker-column__item--selected').innerText())
  const before = await shown()
  // A wheel event goes to whatever lies under the pointer, so the pointer must rest on the column
  // first.
  await year.hover()
  // A negative distance turns upwards, to the year before: 2024 would become 2023. The arrow down
  // then brings 2024 back.
  await host.mouse.wheel(0, -100)
  await expect.poll(shown).toBe(before - 1)
  await year.press('ArrowDown')
  await expect.poll(shown).toBe(before)
})

test('A closed task still takes a change of its downtime', async () => {
  const { app } = await openWideTask('堆垛机限位开关松动')
  await click(app, '更新关停状态')
  await app.getByRole('dialog').getByText('关停信息记录').waitFor()
})
