/*
 * Takes photos through their whole life in a check: picked, uploaded, saved, shown, deleted and
 * loaded again. Sandbox rules make single requests fail or lose their answers, and the tests then
 * compare the saves sent with the tiles shown after entering the group anew. Locators such as
 * `seal` look the row up at each use, so they stay valid when the editor is closed and reopened.
 * The unfolding of an item matters, because the stored tiles are counted after it.
 */
import { expect, test } from 'vitest'
import { openSheet, photo, pick, tiles } from '../capture/attachments'
import { located, tapTwice } from '../steps'
import { atRest, sandbox } from '../support'
import { enter, item, openGroup, pump, saves, submit, tap } from './checks'

test('Photos outlast folding, and a stored one is deleted with the next save', async () => {
  const page = await openGroup(pump, '水泵运行检查', located)
  const seal = item(page, '轴封无泄漏')
  await tap(seal, '展开')
  await pick(seal, [await photo(page, 'a.jpg'), await photo(page, 'b.jpg')])
  // Folding and unfolding between two picks must not drop the first two photos: 2 + 1 gives the 3
  // expected in the save.
  await tap(seal, '收起')
  await tap(seal, '展开')
  await pick(seal, [await photo(page, 'c.jpg')])
  await submit(page)
  expect((await saves())[0]!.checklistRecLines[0]!.fileLogs[0]!.attachmentInfo).toHaveLength(3)

  await enter(page, '水泵运行检查')
  await tap(seal, '展开')
  // Counted from 0, this is the third of the three stored photos.
  await tiles(seal).nth(2).tap()
  const viewer = page.getByRole('dialog', { name: 'pictures' })
  await tap(viewer, 'name')
  await viewer.getByText('来源图片.png').waitFor()
  // A double tap must delete one photo, not two; `2 / 2` shows that two remain.
  await tapTwice(viewer.getByRole('button', { name: '删除' }))
  await viewer.getByText('2 / 2').waitFor()
  await tap(viewer, 'close')
  await submit(page)
  const [, second] = await saves()
  // The deletion changes no answer, so the second save carries no lines, yet the photo is gone
  // when the group is read again.
  expect(second!.checklistRecLines).toEqual([])
  await enter(page, '水泵运行检查')
  await tap(seal, '展开')
  // The tiles are loaded after unfolding, so the count is polled.
  await expect.poll(() => tiles(seal).count()).toBe(2)
})

test('A failed photo is told; a save that went half through links no photo twice', async () => {
  // Each rule fails once, so a repeat of the same request goes through.
  await sandbox.rules(
    { path: 'uploadFile', times: 1, status: 500 },
    { path: 'uptWoChecklistVisable', times: 1, status: 502 },
  )
  const page = await openGroup(pump, '水泵运行检查', located)
  const seal = item(page, '轴封无泄漏')
  await tap(seal, '异常')
  await pick(seal, [await photo(page, 'a.jpg')])
  await tap(page.getByRole('alertdialog').filter({ hasText: '上传失败' }), '确定')
  await atRest(page)
  // Tapping the failed tile uploads the photo again.
  await tiles(seal).getByText('上传失败').tap()

  // A plain tap, because the editor stays open after the failed save and `submit` would wait for
  // its rows to go.
  await tap(page, '确认提交')
  await seal.getByText('最后更新人：').waitFor()
  await tap(page.getByRole('alertdialog').filter({ hasText: '可能已经保存' }), '确定')
  await submit(page)
  // Each pair holds the numbers of lines and triggers. The first save stored its line before the
  // later request failed, so the second sends 0 lines and just repeats the trigger; sending the
  // line again would link its photo twice.
  expect((await saves()).map(({ checklistRecLines, trigger }) => [checklistRecLines.length, trigger.length])).toEqual([
    [1, 1],
    [0, 1],
  ])
  // One call that failed and one that went through.
  expect(await sandbox.sent('uptWoChecklistVisable')).toHaveLength(2)
})

test('After a lost answer a photo is stored once, and one that was taken back is not', async () => {
  const page = await openGroup(pump, '水泵运行检查', located)
  const seal = item(page, '轴封无泄漏')
  await tap(seal, '正常')
  await tap(seal, '展开')
  await pick(seal, [await photo(page, 'a.jpg'), await photo(page, 'b.jpg')])
  // The rule drops the answer once, so the app cannot tell whether the save arrived and says that
  // it may have been stored.
  await sandbox.rules({ path: 'PostCheckListRecAndLineBatchSave', times: 1, lose: true })
  await tap(page, '确认提交')
  await tap(page.getByRole('alertdialog').filter({ hasText: '可能已经保存' }), '确定')

  // The second photo is taken back after the uncertain save, which may already have stored it.
  await tiles(seal).nth(1).tap()
  const viewer = page.getByRole('dialog', { name: 'pictures' })
  await tap(viewer, 'name')
  await viewer.getByRole('button', { name: '删除' }).tap()
  await tap(viewer, 'close')
  await tap(page, '确认提交')
  // The tap before this one leads to a question; this button confirms the save in spite of it.
  await submit(page, '仍要提交')
  await enter(page, '水泵运行检查')
  await tap(seal, '展开')
  // Of two photos one was taken back. A count of 2 would mean that it stayed or that the other was
  // stored twice.
  await expect.poll(() => tiles(seal).count()).toBe(1)
})

test('A group that is open is not read again: what is chosen, taken or typed meanwhile is saved', async () => {
  const page = await openGroup(pump, '水泵运行检查', located)
  const seal = item(page, '轴封无泄漏')
  const pressure = item(page, '出口压力')
  await tap(seal, '正常')
  await submit(page)
  await enter(page, '水泵运行检查')

  // The first reading of the photos fails, which gives the app a reason to read again when it
  // comes back to the front.
  await sandbox.rules({ path: 'postFileLogFetch', times: 1, status: 502 })
  await tap(seal, '展开')
  await openSheet(seal)
  // The wait has to begin before the tap, or the event could pass unnoticed; it is awaited below.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册', exact: true }).tap()
  const album = await chooser
  // Imitates the app going to the background for the album and returning. The property is
  // overridden because the page itself stays visible, and it must be configurable to be defined a
  // second time.
  await page.evaluate(() => {
    const showApp = (visibilityState: string) => {
      Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    showApp('hidden')
    showApp('visible')
    dispatchEvent(new Event('online'))
  })
  await atRest(page)
  await album.setFiles([await photo(page, 'a.jpg')])
  // The field is not blurred, so the save has to take up text that is still being typed.
  await pressure.getByRole('textbox').first().fill('0.5')
  await submit(page)
  const lines = (await saves()).at(-1)!.checklistRecLines
  // Two lines are expected in this order: the seal with its one photo, the pressure with none.
  expect(lines.map(({ fileLogs }) => fileLogs.flatMap(({ attachmentInfo }) => attachmentInfo).length)).toEqual([1, 0])
})

test('An item that can only be read shows its photos, if need be once the network is back, and offers no deletion', async () => {
  // Without `times` the failure lasts until the rules are replaced by the empty call below.
  await sandbox.rules({ path: 'postFileLogFetch', status: 502 })
  const page = await openGroup('一号螺杆空压机换油', '换油记录')
  await page.getByText('查看检查结果').waitFor()
  const picture = tiles(item(page, '油位正常'))
  expect(await picture.count()).toBe(0)
  await sandbox.rules()
  // The list of photos now arrives but the picture itself is broken off once, so a second
  // reconnection is needed to show it.
  await page.route(/leak/, (route) => route.abort(), { times: 1 })
  const reconnect = () => page.evaluate(() => void dispatchEvent(new Event('online')))
  await reconnect()
  await picture.getByText('图片异常').waitFor()
  await reconnect()
  await picture.locator('img').waitFor()
  await picture.tap()
  const viewer = page.getByRole('dialog', { name: 'pictures' })
  // `count` does not wait. The close button shows that the viewer is open, so finding no delete
  // button means something.
  await viewer.getByRole('button', { name: 'close' }).waitFor()
  expect(await viewer.getByText('删除').count()).toBe(0)
})
