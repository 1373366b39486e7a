/*
 * Checks that a form with a photo that failed to upload asks before it is saved without it. The
 * entries of forms open four kinds of form, each with the presses that save it and the operation
 * the sandbox should then receive. loseOneOfTwo makes one of two uploads fail, and the tests save
 * and count what was sent. The last test covers a request that is sent twice.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { item, openGroup, pump } from '../checks/checks'
import { openForm, ownRepair } from '../creation/form'
import { fillContact, openRequestForm, requestPage, requestSource } from '../creation/request-form'
import { openTask } from '../on-site/on-site'
import { front, located, press } from '../steps'
import { atRest, sandbox } from '../support'
import { photo, pick, tiles } from './attachments'

/** Each opens a form that lacks nothing but its photos, names the place for them and what saves it, and by what. */
const forms: Record<string, () => Promise<{ page: Page; place?: string; save: string[]; operation: string }>> = {
  'a cost': async () => {
    const { page } = await openTask(pump, { operation: 'add-cost', query: { pageFun: 'ADD' }, ...located })
    await press(page, '差旅费')
    return { page, save: ['确认提交'], operation: 'postWoCostOne' }
  },
  'a request': async () => {
    const page = await openRequestForm({ sourceData: await requestSource('FAULT') }, located)
    await fillContact(page)
    return { page, save: ['确认提交'], operation: 'postSrSave' }
  },
  'a draft of an order': async () => {
    const page = await openForm({ sourceData: await ownRepair() }, located)
    // A draft takes two presses to save, so the question about the photo comes after the second.
    return { page, save: ['存为草稿', '确定'], operation: 'PostWorkOrderSave' }
  },
  'a check item': async () => {
    const page = await openGroup(pump, '水泵运行检查', located)
    await item(page, '轴封无泄漏').getByRole('button', { name: '异常' }).tap()
    // The photos of a check item belong in the details of its row; the other forms leave place out
    // and get the default.
    return { page, place: '.check-row .details', save: ['确认提交'], operation: 'PostCheckListRecAndLineBatchSave' }
  },
}

/**
 * Adds two photos and returns once exactly one tile shows the failure. The rule holds for a single
 * upload, so the other photo arrives; it has to be set before the photos are picked.
 */
const loseOneOfTwo = async (page: Page, place = '.page-scroller') => {
  await atRest(page)
  await sandbox.rules({ path: 'uploadFile.do', times: 1, status: 500 })
  await pick(front(page).locator(place).first(), [await photo(page, 'a.jpg'), await photo(page, 'b.jpg')])
  await press(page, '确定')
  await expect.poll(() => tiles(front(page)).filter({ hasText: '上传失败' }).count()).toBe(1)
}

test.each(Object.keys(forms))(
  'Of %s, a photo that did not arrive is left out only if the user says so',
  async (name) => {
    const { page, place, save, operation } = await forms[name]!()
    await loseOneOfTwo(page, place)

    await press(page, ...save)
    await page.getByText('有照片或视频未能上传').waitFor()
    await press(page, '取消')
    // Declining must send nothing at all, which also makes the count of one below the result of
    // the second attempt alone.
    expect(await sandbox.sent(operation)).toEqual([])
    await press(page, ...save, '确定')
    await expect.poll(() => sandbox.sent(operation)).toHaveLength(1)
  },
)

test('A request that goes out again with its participants asks about the missing photo once', async () => {
  const page = await openRequestForm({}, located)
  // The name of the site is read from the sandbox, so the walk doesn't depend on its wording.
  await press(page, (await sandbox.row('sites', { number: 'S1' })).name.zh_CN, '服务申请', '请选择')
  await press(page, '仪控', '电气', '机械', '确认提交')
  await fillContact(page)
  await loseOneOfTwo(page)

  // One 确定 answers the question about the photo. The second submit goes out without another, since
  // no press here would answer it.
  await press(page, '确认提交', '确定', '确认提交')
  await requestPage(page).getByText('受理方').first().waitFor()
  // Both rounds reach the server: the first submit and the one with the participants.
  expect(await sandbox.sent('postSrSave')).toHaveLength(2)
})
