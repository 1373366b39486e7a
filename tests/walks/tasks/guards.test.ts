/*
 * Tries to start or finish a task while something stands in the way: a missing photo, a limit,
 * checks that did not load, a plan not released, an offline state. The obstacle is set in the
 * sandbox first, and openTask then loads a page that meets it. Whether an action got through is
 * read from the requests that operations returns or from the status pill.
 */
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { front, press } from '../steps'
import { atRest, sandbox } from '../support'
import { actions, dismiss, freeHands, openTask, operations, pump, status, title } from './task'

test('A missing start photo stops the start and is scrolled to; one that is added counts, until it is deleted', async () => {
  await freeHands()
  const page = await openTask('新风机组安装', { viewport: { width: 390, height: 600 } })
  await press(page, '开始任务')
  await dismiss(page, '请在【开工照片】中添加附件')
  const files = front(page).locator('[data-field=attachment].lacking')
  await expect.poll(async () => (await files.boundingBox())!.y).toBeGreaterThan(99)
  // The photo is checked before anything is sent, so the stopped start leaves no request.
  expect(await operations()).toEqual([])

  const panel = front(page).locator('.tova-attachment', { hasText: '开工照片' })
  await pick(panel, await photo(page, 'roof.jpg'))
  await page.getByRole('button', { name: '管理附件' }).waitFor()
  await press(page, '开始任务')
  expect(await status(page)).toBe('处理中')

  await press(page, '管理附件')
  await page.getByRole('dialog').locator('.file').tap()
  await press(page, '删除')
  await press(page, '确定')
  expect(await panel.locator('img').count()).toBe(0)
  // The deleted photo is missing again, and completing meets the same message as the start did.
  await press(page, '标记任务完成')
  await dismiss(page, '请在【开工照片】中添加附件')
})

test('With a limit of one, another task in progress forbids the start, and can be turned to', async () => {
  // The pump task is left as it is, so it alone uses up the limit of 1.
  await freeHands(pump)
  await sandbox.rules({ path: 'getUserInfo', merge: { limit_inprg_woop: 1 } })
  const page = await openTask('皮带输送机跑偏调整')
  await press(page, '开始任务')
  await page.getByText('不能同时开展多项任务!').waitFor()
  await page.getByRole('dialog').getByText(pump).tap()
  await expect.poll(() => title(page)).toBe(pump)
  await press(page, 'back')
  expect(await title(page)).toBe('皮带输送机跑偏调整')
  expect(await operations()).toEqual([])
})

test('Checks that could not be loaded do not count as none', async () => {
  await freeHands()
  // The first two requests for the count fail and the third is answered. By the second press the
  // page knows of the unchecked items, and neither press may send an operation.
  await sandbox.rules({ path: 'GetWoCheckListGroupCount', status: 500, times: 2 })
  const page = await openTask('冲压线点检')
  await page.getByText('检查项加载失败，点击重试').waitFor()
  await press(page, '开始任务')
  await press(page, '开始任务')
  await page.getByText('存在未检的开工前检查项').waitFor()
  expect(await operations()).toEqual([])
})

test('A plan that is not released greys the start; its shortcut acts all the same, by a key too', async () => {
  await sandbox.change('tasks', { name: '皮带输送机跑偏调整' }, { more: { skdStatusValue: 'FIXED' } })
  const page = await openTask('皮带输送机跑偏调整')
  expect(await page.getByRole('button', { name: '开始任务' }).isDisabled()).toBe(true)
  await page
    .locator('.shortcut-bar', { hasText: '计划暂未发布' })
    .getByRole('link', { name: '开始任务' })
    .press('Enter')
  await atRest(page)
  // Without freeHands the technician has other tasks in progress, so the start first asks to
  // confirm working in parallel.
  await page.getByRole('checkbox', { name: '确认，可并行处理当前任务' }).tap()
  await press(page, '开始当前任务')
  expect(await status(page)).toBe('处理中')
})

test('A task that was taken offline only shows', async () => {
  await sandbox.change('tasks', { name: pump }, { more: { offlineStatus: 'OFFLINE' } })
  const page = await openTask(pump)
  await page.getByText('离线中').waitFor()
  expect(await actions(page)).toEqual([])
  // The list from actions covers the action bar alone, so buttons elsewhere on the page are looked
  // for by name.
  expect(await page.getByRole('button', { name: /添加|更新关停状态|执行切换/ }).count()).toBe(0)
})
