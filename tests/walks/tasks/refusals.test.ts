/*
 * Walks in which the server refuses a request, fails or loses its answer. The rules are set before
 * the action that they hit, and most strike once, so that the same action can be repeated and
 * succeed. What was sent shows every attempt, the refused ones too, while the rows and the status
 * show what took effect. Between them they tell whether the input was kept, whether the rest
 * waited its turn and whether anything went twice.
 */
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { front, press, refusal } from '../steps'
import { sandbox } from '../support'
import { dismiss, explain, openTask, operations, pump, reason, status } from './task'

const operation = 'PostWorkOrderOperationUpdateApi'
const lathe = '数控车床更换主轴轴承'
const observed = '数控车床异常振动'

test('A refused pause keeps its text and photos, on a task whose knowledge cannot be loaded', async () => {
  // The articles fail throughout the walk, while the operation is refused once: the second try
  // below is taken.
  await sandbox.rules(refusal(operation, '稍后再试'), { path: 'postKbArticlePage', status: 500 })
  const page = await openTask(pump)
  await page.getByText('相关知识加载失败').waitFor()
  await press(page, '暂离任务(未完成)')
  await reason(page).fill('等轴承')
  await pick(page.getByRole('dialog'), await photo(page, 'bearing.jpg'))
  // The photo is uploaded when it is picked, before the reason is confirmed.
  await expect.poll(async () => (await sandbox.sent('uploadFile.do')).length).toBe(1)
  await press(page, '确定')
  await dismiss(page, '稍后再试')
  await press(page, '确定')

  const [refused, taken] = await operations()
  // Nothing was typed or picked between the two tries, so equal bodies show that the dialog kept
  // both the text and the photo.
  expect(taken).toEqual(refused)
  expect(taken!.woopData).toMatchObject({
    logDescription: '等轴承',
    fileLogs: [{ attachmentInfo: [{ type: 'image' }] }],
  })
  expect(await status(page)).toBe('暂停作业')
  await front(page).locator('.task-time-line img').waitFor()
})

test('A reason does not go without its photo unless the user says so', async () => {
  await sandbox.rules({ path: 'uploadFile.do', times: 1, status: 500 })
  const page = await openTask(pump)
  await press(page, '暂离任务(未完成)')
  await reason(page).fill('等轴承')
  await pick(page.getByRole('dialog'), await photo(page, 'bearing.jpg'))
  await page.getByRole('alertdialog').waitFor()
  // The first tap closes the message about the upload, the second confirms the reason. That brings
  // the question whether to go without the photo, and cancelling it sends nothing.
  await press(page, '确定', '确定')
  await page.getByText('有照片或视频未能上传').waitFor()
  await press(page, '取消')
  expect(await operations()).toEqual([])
  await press(page, '确定', '确定')
  // Now the user agreed, so the text goes alone and fileLogs is null.
  expect(await operations()).toMatchObject([{ woopData: { logDescription: '等轴承', fileLogs: null } }])
})

test('A refused completion leaves the observed task alone; an accepted one releases it', async () => {
  await sandbox.change('tasks', { name: lathe }, { status: 'INPRG' })
  await sandbox.rules(refusal(operation, '不能完工'))
  const page = await openTask(lathe)
  await press(page, '标记任务完成')
  await page.getByRole('radio', { name: '释放' }).tap()
  await reason(page).fill('已更换')
  await press(page, '确定')
  await dismiss(page, '不能完工')
  // Only the completion was tried. The release of the observed task waits until that is accepted.
  expect(await operations()).toHaveLength(1)

  await press(page, '确定')
  const { id, status: sourceStatus } = await sandbox.row('tasks', { name: observed })
  // The release goes through the same operation as the completion, with the id of the observed
  // task, so it is the last in the list.
  expect((await operations()).at(-1)).toEqual({ type: 'release_retain', woopData: { id, logDescription: '' } })
  expect([sourceStatus, await status(page)]).toEqual(['APPROVED', '工作完成'])
  // Confirming twice recorded the shutdown once.
  expect(await sandbox.sent('saveShutdownRecordInfo')).toHaveLength(1)
})

test('What is refused after a completion is named, and goes again at one tap', async () => {
  // Without a downtime the completion does not ask for its end, as it does in a later walk.
  await sandbox.change('workOrders', { name: pump }, { needShut: false, downtimeStart: '' })
  const { id: taskId } = await sandbox.row('tasks', { name: pump })
  const group = await sandbox.row('checkGroups', { taskId })
  const { followUps: rules } = await sandbox.row('standards', { id: group.standardId })
  const { id: itemId } = await sandbox.row('checkItems', { groupId: group.id })
  // An empty docNumber means that the follow-up has no document yet. The walk ends by finding one
  // there.
  const followUp = { ruleId: rules[0]!.id, itemId, docId: '', docNumber: '' }
  await sandbox.change('checkGroups', { id: group.id }, { followUps: [followUp] })
  await sandbox.rules(refusal('updateWoStepEntry', '步骤被锁定'), refusal('PostWoTriggerExecApi', '稍后再试'))
  const page = await openTask(pump)
  await explain(page, '标记任务完成', '已更换')
  await dismiss(page, '稍后再试')
  await dismiss(page, '步骤被锁定')
  // The last button of this summary sends the failed parts again, and dismiss taps the last
  // button. Hence the steps were sent twice: refused once, then taken.
  await dismiss(page, '以下内容未能保存：步骤、检查项')
  expect(await status(page)).toBe('工作完成')
  expect(await sandbox.row('checkGroups', { id: group.id })).toMatchObject({
    followUps: [{ docNumber: expect.stringMatching(/./) }],
  })
  expect(await sandbox.sent('updateWoStepEntry')).toHaveLength(2)
})

// The second value holds further rules for the sandbox. With the log readable the page finds out
// by itself that the completion was saved; with it failing, the user is told and taps once.
test.each([
  ['at once', []],
  ['at one tap, when the log is silent', [{ path: 'getWoLogList', times: 1, status: 502 }]],
])('A completion whose answer is lost brings what follows it %s', async (_, silence) => {
  await sandbox.change('tasks', { name: lathe }, { status: 'INPRG' })
  const page = await openTask(lathe)
  await press(page, '标记任务完成')
  await page.getByRole('radio', { name: '释放' }).tap()
  await reason(page).fill('已更换')
  await sandbox.rules({ path: operation, times: 1, lose: true }, ...silence)
  await press(page, '确定')
  if (silence.length) {
    await dismiss(page, '可能已经保存')
    await dismiss(page, '以下内容未能保存：被观察工作单')
  }
  // The completion stands here once: a lost answer must not make the page send it again.
  await expect.poll(async () => (await operations()).map(({ type }) => type)).toEqual(['complete', 'release_retain'])
  expect(await status(page)).toBe('工作完成')
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('A recorded downtime needs its end before the task is complete', async () => {
  const page = await openTask(pump)
  await explain(page, '标记任务完成', '已更换')
  // The pump's downtime has a start but no end, and its switch is locked, so it cannot be turned
  // off to get past the question.
  await dismiss(page, '请选择停机时间')
  expect(await page.getByRole('dialog').getByRole('switch').isDisabled()).toBe(true)
  expect(await operations()).toEqual([])
})

test('The word that there is no fault shows only once it is saved', async () => {
  const { id: woId } = await sandbox.row('workOrders', { name: lathe })
  // The fault list is emptied so that the order can be said to have no fault.
  await sandbox.rules(refusal('PostWorkOrderUpdateApi', '不能修改'), {
    path: 'GetWoFailuresList',
    answer: { data: [] },
  })
  const page = await openTask(lathe)
  const none = page.locator('[data-field=failure]').getByRole('switch')
  await none.tap()
  await dismiss(page, '不能修改')
  // The switch falls back after the refusal instead of showing what was not saved.
  expect(await none.isChecked()).toBe(false)
  await none.tap()
  await expect.poll(() => page.getByRole('button', { name: '添加故障' }).isDisabled()).toBe(true)
  // The refused request is in the list too, so the last one is compared.
  expect((await sandbox.sent('PostWorkOrderUpdateApi')).at(-1)).toEqual({
    type: 0,
    id: woId,
    attrs: [{ key: 'tova_if_failure', val: false }],
  })
})
