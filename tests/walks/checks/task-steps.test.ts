/*
 * Shows how checks guard the two changes of a task's status. Starting or completing it is refused
 * while the checks for that stage are open, and goes through after the groups have been entered
 * and saved. Results are read from the sandbox as well as from the page, and the last test covers
 * the offer to complete that follows a save.
 */
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { located } from '../steps'
import { sandbox } from '../support'
import { enter, item, line, openGroup, openTask, press, pump, start, submit, tap } from './checks'

const statusOf = async (name: string) => (await sandbox.row('tasks', { name })).status

test('Open checks hold up the start; answered ones let it through', async () => {
  const page = await openTask(press)
  await tap(page, '开始任务')
  await page.getByText('存在未检的开工前检查项').waitFor()
  await page.keyboard.press('Escape')

  await enter(page, '开工前安全确认')
  await tap(item(page, '已通知操作人员'), '正常')
  await tap(item(page, '防护用品齐全'), '正常')
  await submit(page)
  await tap(page, '开始任务')
  await page.getByText('确认，可并行处理当前任务').tap()
  await tap(page, '开始当前任务')
  // The tap returns before the new status is stored, so it is polled for.
  await expect.poll(() => statusOf(press)).toBe('INPRG')
})

test('Open checks hold up the completion; once it is through, their follow-ups are created', async () => {
  await start(press)
  const page = await openTask(press)
  await tap(page, '标记任务完成')
  await page.getByText('存在未检的完工前检查项').waitFor()
  await page.keyboard.press('Escape')

  await enter(page, '液压机点检')
  await tap(item(page, '设备状态'), '运行')
  // The abnormal answer is what gives the completion a follow-up to create.
  await tap(item(page, '管路无渗漏'), '异常')
  await submit(page)
  await enter(page, '完工清场')
  // This group is saved without touching an item; submitting it is enough to let the completion
  // through.
  await submit(page)
  await tap(page, '标记任务完成')
  await page.getByPlaceholder('请在此输入明细事由').fill('点检完成')
  await tap(page, '确定')
  // The number appears on the group once the work order exists, which also means that the status
  // below is read late enough.
  await line(page, '液压机点检')
    .getByText(/工作单WO\d+/)
    .waitFor()
  expect(await statusOf(press)).not.toBe('INPRG')
})

test('After a photo in the editor the task still offers its completion', async () => {
  await sandbox.rules({ path: 'getWoOperationDetailList', merge: { materialCheck: '', malFailureRequiredCode: '1' } })
  const page = await openGroup(pump, '水泵运行检查', located)
  await tap(item(page, '轴封无泄漏'), '展开')
  await pick(item(page, '轴封无泄漏'), [await photo(page, 'a.jpg')])
  // `submit` would close the offer with Escape, and the offer is what this test looks for.
  await tap(page, '确认提交')
  await page.getByText('是否标记任务完成？').waitFor()
})
