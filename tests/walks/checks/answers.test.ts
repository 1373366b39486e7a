/*
 * Follows the answers of a check group from the first tap to what the sandbox stores. A test opens
 * a group, answers items by name, submits, and compares saves with what was entered; progress
 * tells how many items are open. Rules from the server hide and show items, and those hidden are
 * reported in a call of their own. The other cases are a refused save, a failed load, defaults,
 * and two users in one group.
 */
import { expect, test } from 'vitest'
import { atRest, done, openApp, sandbox } from '../support'
import {
  enter,
  item,
  line,
  openGroup,
  openTask,
  press,
  progress,
  pump,
  saves,
  start,
  submit,
  submitButton,
  tap,
  type,
} from './checks'

test('A group is answered, survives a refusal, and only its changes are saved', async () => {
  const page = await openTask(pump)
  const group = line(page, '水泵运行检查')
  await group.getByText('共4项内容需要确认，尚未录入任何值').waitFor()
  await group.getByText('录入结果').waitFor()
  await enter(page, '水泵运行检查')

  // Kept for comparison: a second tap on the same answer takes it back, and the text has to return
  // to this.
  const untouched = await progress(page)
  await tap(item(page, '轴封无泄漏'), '正常')
  await expect.poll(() => progress(page)).toBe('还剩3项内容待确认，完成1项')
  await tap(item(page, '轴封无泄漏'), '正常')
  await expect.poll(() => progress(page)).toBe(untouched)

  const pressure = item(page, '出口压力')
  await type(pressure, '10')
  // Both locators must match the same row, so this says that 10 counts as normal. 10.1 doesn't,
  // and brings up the question about a repair.
  await pressure.and(page.locator('.normal')).waitFor()
  await type(pressure, '10.1')
  await pressure.getByText('是否修复:').waitFor()
  await tap(pressure, '已修复')
  // Typing the same value again must not undo the repair; isRecovered is still Y in what is saved.
  await type(pressure, '10.1')

  await sandbox.rules({
    path: 'PostCheckListRecAndLineBatchSave',
    times: 1,
    answer: { success: true, errorCode: 'busy' },
  })
  // Still being typed when the button is tapped.
  await item(page, '其他发现').getByRole('textbox').fill('护罩 100% 松动')
  await tap(page, '确认提交')
  await page.getByText('保存失败').waitFor()
  // After a refusal the entry has to be there still, since the next submit sends it.
  expect(await pressure.getByRole('textbox').first().inputValue()).toBe('10.1')

  await submit(page)
  await group.getByText('完成2项').waitFor()
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2003' })
  // Index 0 holds the refused attempt, so this is the second. Two lines for four items: the answer
  // taken back and the untouched item aren't sent.
  expect((await saves())[1]).toMatchObject({
    assetId,
    locationId: null,
    checklistRecLines: [
      { value: '10.1', normalFlag: 'false', isRecovered: 'Y', isTrack: 'N', assetId },
      { value: '护罩 100% 松动', normalFlag: 'true' },
    ],
  })
  const writes = (await sandbox.log())
    .map(({ path }) => path.split('/').at(-1))
    .filter((name) => /BatchSave|Visable/.test(name!))
  // The first write is the refused save and is cut off. The report of hidden items has to follow
  // the save.
  expect(writes.slice(1)).toEqual(['PostCheckListRecAndLineBatchSave', 'uptWoChecklistVisable'])

  await tap(group, '查看异常项')
  await page.getByText('共有1项异常').waitFor()
  await pressure.waitFor()
  expect(await page.locator('.check-row').count()).toBe(1)
  // The list of abnormal items is for reading only, with one row and nothing to submit.
  expect(await submitButton(page).count()).toBe(0)
})

test('A reading must be a number, rules hide and show items, and dates and entries are saved with them', async () => {
  await start(press)
  const page = await openGroup(press, '液压机点检')
  expect(await submitButton(page).isDisabled()).toBe(true)
  await type(item(page, '油温'), '55')
  // Two dots make it no number. Submitting stops with a dialog that names the item, and emptying
  // the field clears the way.
  await type(item(page, '振动速度'), '9..8')
  await tap(page, '确认提交')
  const gap = page.getByRole('alertdialog').filter({ hasText: '请输入数字' })
  await gap.getByText('振动速度').waitFor()
  await tap(gap, '确定')
  await type(item(page, '振动速度'), '')
  await tap(item(page, '设备状态'), '停机')
  await item(page, '停机原因').waitFor()
  // Stopping the machine hides both readings, also the one that was filled in.
  expect(await item(page, '油温').or(item(page, '振动速度')).count()).toBe(0)

  await tap(item(page, '油液外观'), '无乳化')
  expect(await item(page, '油液外观').getByRole('button', { pressed: true }).allInnerTexts()).toEqual(['无乳化'])
  // Only the rear side is answered. The saved values keep a place for each side, so the first
  // stays empty.
  await tap(item(page, '安全光幕').getByRole('group', { name: '后侧' }), '正常')
  await tap(item(page, '上次换油日期'), '请选择')
  await tap(page, '确定')
  await item(page, '上次换油日期').getByText('重新选择').waitFor()
  await submit(page)

  // Four lines and no more: the 55 typed for the hidden oil temperature isn't among them.
  expect((await saves())[0]!.checklistRecLines).toMatchObject([
    { value: '停机' },
    { value: '无乳化', normalFlag: 'true' },
    { values: ['', 'Y'] },
    { value: expect.stringMatching(/^\d{4}\/\d\d\/\d\d$/) },
  ])
  const [hidden] = await sandbox.sent<{ stdchecklistIds: string[] }>('uptWoChecklistVisable')
  expect(hidden!.stdchecklistIds).toHaveLength(2)

  // Opened again after saving, the group must still be able to show what the rule had hidden.
  await enter(page, '液压机点检')
  await tap(item(page, '设备状态'), '运行')
  await item(page, '振动速度').waitFor()
})

test('Defaults wait for the user, and Back drops them', async () => {
  await start(press)
  const page = await openGroup(press, '完工清场')
  // Defaults count as completed on the screen though nothing has been saved.
  expect(await progress(page)).toBe('还剩0项内容待确认，完成2项')
  await tap(page, 'back')
  await line(page, '完工清场').getByText('尚未录入任何值').waitFor()
  // Leaving sends nothing and asks nothing, so the group still reads as not filled in.
  expect(await saves()).toEqual([])
})

test('A failed load can be tried again; a broken rule and a missing group are told', async () => {
  // The first load fails once, which the retry gets past. The rule text is cut off and can't be
  // parsed, yet the items have to appear with the message.
  await sandbox.rules(
    { path: 'GetWoCheckListTreeApi', times: 1, status: 502 },
    { path: 'getStdCheckRuleList', answer: done([{ rule: '[{', hideFieldIds: '1' }]) },
  )
  const page = await openTask(pump)
  await atRest(page)
  await line(page, '水泵运行检查').getByText('录入结果').tap()
  await tap(page, '重试')
  await page.getByText('部分检查规则无法识别').waitFor()
  await item(page, '出口压力').waitFor()

  // Opens the page directly with the id of a group the task doesn't have.
  const { id: woopId } = await sandbox.row('tasks', { name: pump })
  const at = '/pages/task-detail/view/task-operation/edit-inspection-item'
  const other = await openApp({ as: 'tech', at, query: { woopId, woChecklistGroupId: '1' } })
  await other.page.getByText('该检查项组已不存在').waitFor()
})

test('Two people answer one group: what the first has hidden and chosen outlasts the second', async () => {
  // Both open the group before either saves, so the first page knows nothing of the colleague's
  // asset or hidden items when it submits later.
  await start(press)
  const page = await openGroup(press, '液压机点检')
  const colleague = await openGroup(press, '液压机点检', { as: 'manager' })
  await tap(colleague, '无法识别，手动录入条码')
  await colleague.getByPlaceholder(/\.\.\.$/).fill('A-1003')
  await tap(colleague, '确定')
  await colleague.getByRole('dialog').getByText('主电机').first().waitFor()
  await tap(colleague, '确定')
  await tap(item(colleague, '设备状态'), '停机')
  await submit(colleague)

  // The colleague's answer has just hidden this item, but this page still shows it.
  await type(item(page, '油温'), '55')
  await tap(item(page, '管路无渗漏'), '正常')
  await submit(page)

  const { id: taskId } = await sandbox.row('tasks', { name: press })
  const { id: assetId } = await sandbox.row('assets', { number: 'A-1003' })
  const groups = await sandbox.rows('checkGroups', { taskId, assetId })
  // One group with the asset and two hidden items: the later save must not have reset either.
  expect(groups).toMatchObject([{ hiddenIds: [expect.any(String), expect.any(String)] }])
  // Items without an answer drop out here, which leaves the colleague's 停机 and the two answers of
  // the second save.
  const answers = (await sandbox.rows('checkItems', { groupId: groups[0]!.id })).flatMap(({ answer }) => answer ?? [])
  expect(answers.map(({ value }) => value)).toEqual(['停机', 'Y', '55'])
})
