/*
 * Walks everything that adds to a checklist: whole groups, the assets of a finding, and single
 * standard items. Most tests call start for the task, open it or one of its groups, tap through
 * the sheets and compare the screen with what saves or the sandbox holds. Sandbox rules stand in
 * for a server that refuses or never answers. The tests on items also watch over answers not yet
 * saved, since adding an item can require saving them first.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { located } from '../steps'
import { atRest, sandbox } from '../support'
import { enter, item, line, openGroup, openTask, press, saves, start, submit, tap, type } from './checks'

/**
 * Goes down three levels, one row each, to the same conveyor every time, and confirms with the
 * last button. Calling it twice is how a test chooses an asset that is already taken.
 */
const pickPress = async (page: Page) => {
  const sheet = page.getByRole('dialog').last()
  for (const name of ['一号厂房', '装配线', '皮带输送机']) {
    await atRest(page)
    await sheet.locator('.drill-row', { hasText: name }).first().tap()
  }
  await atRest(page)
  await sheet.locator('.tova-button').last().tap()
}

test('Groups are added by hand, bound to an asset by its number, and deleted', async () => {
  await start(press)
  const page = await openTask(press)
  await tap(page, '添加检查项表单')
  await atRest(page)
  await page.getByRole('checkbox', { name: '电机检查' }).tap()
  await tap(page, '下一步')
  await page.locator('.number-box input').fill('3')
  await tap(page, '确认提交')
  const motors = line(page, '电机检查')
  await motors.getByText('(3)').waitFor()

  // Counting starts at 0, so this is the second of the three copies. The check after submitting
  // looks at the same position.
  await enter(page, '电机检查', 1)
  await tap(page, '无法识别，手动录入条码')
  await page.getByPlaceholder(/\.\.\.$/).fill('A-1003')
  await tap(page, '确定')
  await page.getByRole('dialog').getByText('主电机').first().waitFor()
  await tap(page, '确定')
  await page.locator('.about').getByText('A-1003').first().waitFor()
  await submit(page)
  await motors.locator('.check-group').nth(1).getByText('A-1003').waitFor()

  // The first copy is deleted, which leaves two.
  await enter(page, '电机检查', 0)
  await tap(page, '删除')
  await tap(page, '确定')
  await motors.getByText('(2)').waitFor()
})

test('A finding names an asset only once', async () => {
  await start(press)
  const page = await openGroup(press, '液压机点检')
  const pipes = item(page, '管路无渗漏')
  await tap(pipes, '异常')
  // A further asset can't be added while the first is still to be chosen.
  expect(await pipes.getByRole('button', { name: '新增位置/设备' }).isDisabled()).toBe(true)
  await pipes.getByText('异常位置/设备').tap()
  await pickPress(page)
  await tap(pipes, '新增位置/设备')
  await atRest(page)
  await pipes.getByText('异常位置/设备').nth(1).tap()
  await pickPress(page)
  await page.getByText('该设备已绑定,不可重复添加').waitFor()
  await tap(page, '确定')
  await submit(page)
  const { id } = await sandbox.row('assets', { number: 'A-1005' })
  // toMatchObject compares the length of arrays, so the refused second choice must not have left a
  // line behind.
  expect((await saves())[0]!.checklistRecLines).toMatchObject([{ assetId: id }])
})

test('A standard item goes under the sub-group that was tapped, once the answers are saved', async () => {
  await start(press)
  // The answer says success and still carries an error code; the app has to take that as a failed
  // save.
  await sandbox.rules({
    path: 'PostCheckListRecAndLineBatchSave',
    times: 1,
    answer: { success: true, errorCode: 'busy' },
  })
  const page = await openGroup(press, '液压机点检')
  await tap(item(page, '设备状态'), '运行')
  await tap(item(page, '主油泵'), '插入下级')
  await tap(page, '保存并继续')
  await page.getByText('保存失败').waitFor()
  // As the save failed, the choice of a group must not open.
  expect(await page.getByText('选择检查项组').count()).toBe(0)

  // The rule is used up, so the same two taps now save and go on.
  await tap(item(page, '主油泵'), '插入下级')
  await tap(page, '保存并继续')
  await tap(page, '电机检查')
  await page.getByRole('radio', { name: '绝缘电阻' }).tap()
  await tap(page, '确认提交')
  // The number shows the place of the new item below the sub-group that was tapped.
  await item(page, '绝缘电阻').getByText('3.4.2.').waitFor()
  expect(await item(page, '设备状态').getByRole('button', { pressed: true }).innerText()).toBe('运行')
})

test('Who will not save his answers adds no item, and keeps them; defaults alone ask nothing', async () => {
  await start(press)
  const page = await openGroup(press, '完工清场', located)
  // The group holds nothing but its defaults here, so the choice of a group comes without a
  // question.
  await tap(page, '新增检查项')
  await page.getByText('选择检查项组').waitFor()
  await tap(page, 'back')

  const tools = item(page, '工具已清点')
  await tap(tools, '展开')
  await type(tools, '少一把扳手')
  await pick(tools, [await photo(page, 'a.jpg')])
  const question = page.getByRole('alertdialog').filter({ hasText: '有未保存的修改项' })
  // The button and Back both count as a no. They are kept as functions so that each runs only
  // after its question has appeared.
  for (const decline of [() => tap(question, '取消'), () => page.goBack()]) {
    await tap(page, '新增检查项')
    await question.waitFor()
    await decline()
  }
  await submit(page)
  // Text and photo must both have outlasted the two refusals.
  expect((await saves())[0]!.checklistRecLines[0]).toMatchObject({
    actualDescription: '少一把扳手',
    fileLogs: [{ attachmentInfo: [{}] }],
  })
})

test('An item whose adding got no answer is there when the user comes back', async () => {
  await start(press)
  const page = await openGroup(press, '液压机点检')
  await tap(item(page, '主油泵'), '插入下级')
  await tap(page, '电机检查')
  await page.getByRole('radio', { name: '绝缘电阻' }).tap()
  // The request gets no answer, so the app can't know the outcome and says it may have been saved.
  // Going back has to show the item.
  await sandbox.rules({ path: 'postWoChecklists', times: 1, lose: true })
  await tap(page, '确认提交')
  await tap(page.getByRole('alertdialog').filter({ hasText: '可能已经保存' }), '确定')
  await page.goBack()
  await item(page, '绝缘电阻').waitFor()
})
