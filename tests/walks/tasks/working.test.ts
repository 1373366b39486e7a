/*
 * Takes single tasks through their steps as a technician or a manager, and compares what the page
 * shows with what reached the sandbox. A test opens a task, presses an action, gives a reason
 * where one is asked for, and then reads the status, the timeline or the recorded operations. A
 * row changed before the page opens sets the scene; one changed afterwards puts the page out of
 * date.
 */
import { expect, test } from 'vitest'
import { front, press } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { actions, choosePerson, dismiss, explain, freeHands, openTask, operations, pump, status } from './task'

const filter = '喷漆室滤网更换'

test('A technician claims, departs, starts, pauses, goes on and completes', { timeout: 90_000 }, async () => {
  await freeHands()
  const page = await openTask(filter)
  await press(page, '认领任务')
  await page.getByText('是否开始任务？').waitFor()
  // Claiming offers to start at once; declining keeps the departure as a step of its own.
  await press(page, '暂不开始')
  await press(page, '标记为已出发')
  await press(page, '确定')
  expect(await status(page)).toBe('已出发')
  await press(page, '开始任务')
  await explain(page, '暂离任务(未完成)', '去取滤网')
  expect(await status(page)).toBe('暂停作业')
  await sandbox.row('workLogs', { description: '去取滤网', from: 'INPRG', to: 'PAUSE' })
  await press(page, '继续处理当前任务')
  await explain(page, '标记任务完成', '滤网已换')
  expect(await status(page)).toBe('工作完成')
  await front(page).locator('.task-time-line').getByText('完成任务').waitFor()

  // Each operation carries the status it sets out from, not the one it leads to: departing still
  // says APPROVED after the claim, and going on is a second start, this time from PAUSE.
  expect((await operations()).map(({ type, woopNowStatus }) => `${type} ${woopNowStatus}`)).toEqual([
    'claim APPROVED',
    'depart APPROVED',
    'start DEPART',
    'pause INPRG',
    'start PAUSE',
    'complete INPRG',
  ])
  // The array must match in length too, so the shutdown record was sent just once.
  expect(await sandbox.sent('saveShutdownRecordInfo')).toMatchObject([{ needShut: false }])
  expect(await sandbox.row('workOrders', { name: filter })).toMatchObject({ status: 'COMPLETED' })
})

test('The home page shows what was done on the task', async () => {
  const { page } = await openApp({ as: 'tech' })
  const row = page.locator('.record-line', { hasText: pump }).first()
  await row.tap()
  await explain(page, '暂离任务(未完成)', '等轴承')
  await front(page).locator('.task-time-line').getByText('等轴承').waitFor()
  await press(page, 'back')
  // The locator is looked up anew, so this is the row as the home page draws it after the return.
  await row.getByText('暂停作业').waitFor()
})

test('A manager gives a task out, with a reason', async () => {
  const page = await openTask(filter, { as: 'manager' })
  await press(page, '分派任务')
  await choosePerson(page, '王芳')
  await press(page, '确定')
  await page.getByText('请填写说明').waitFor()
  await page.getByRole('dialog').getByRole('textbox').fill('今天换')
  await press(page, '确定')
  await front(page).getByText('等待王芳开始任务').waitFor()
  expect(await operations()).toMatchObject([{ type: 'assign', woopData: { logDescription: '今天换', fileLogs: null } }])
})

test('A manager approves without a word', async () => {
  const page = await openTask('办公楼照明改造', { as: 'manager' })
  await explain(page, '通过', '')
  expect(await status(page)).toBe('待处理')
})

test('A step from a status that the task has left is refused', async () => {
  const name = '一号螺杆空压机换油'
  const page = await openTask(name, { as: 'manager' })
  await explain(page, '返工', '油位偏低')
  expect(await status(page)).toBe('需返工')
  await front(page).getByText('存在返工').waitFor()

  // The page still shows 需返工 while the row is already closed, so the next step sets out from a
  // status that no longer holds.
  await sandbox.change('tasks', { name }, { status: 'CLOSED' })
  await press(page, '改为其它状态')
  await page.getByRole('dialog').getByText('取消', { exact: true }).first().tap()
  await atRest(page)
  await explain(page, '确认提交', '不做了')
  await dismiss(page, '不能执行此操作')
})

test('A warning at the closing is asked about, and sent again to be ignored', async () => {
  const name = '二号循环水泵对中'
  await sandbox.change('workOrders', { name }, { materialStatus: 'ISAPPLIED' })
  const page = await openTask(name, { as: 'manager' })
  await front(page).locator('.status-card').getByText('当前任务已报告为完工').waitFor()
  await press(page, '最终归档并关闭')
  await dismiss(page, '已申请的物料尚未发放是否关闭工单？')
  const { id: woId } = await sandbox.row('workOrders', { name })
  // The first request goes without the flag; the second, sent once the warning is answered,
  // repeats it with isIgnoreValidation.
  expect(await sandbox.sent('postWorkOrderCloseApi')).toEqual([{ woId }, { woId, isIgnoreValidation: true }])
  expect([await status(page), await actions(page)]).toEqual(['已结束', []])
})
