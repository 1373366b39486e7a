/*
 * Checks attachments where they meet the network and a task log. The first test goes offline after
 * the page has loaded and tries a video and the camera; the second fills a log from files and the
 * camera, deletes one and saves the rest.
 */
import { expect, test } from 'vitest'
import { atRest } from '../support'
import { form, tiles, dialog, close, openTrial, choose, pick, photo, film } from './attachments'

test('Without a network the user reads why neither a video nor the camera comes', async () => {
  const page = await openTrial()
  const video = await film('short.mp4', 3)
  const told = page.getByText('请检查网络是否正常！')
  await page.context().setOffline(true)
  await pick(form(page), video)
  await told.waitFor()
  // The first message has to go, or it would also satisfy the wait after the camera is chosen.
  await told.waitFor({ state: 'hidden' })
  await choose(form(page), '拍照')
  await told.waitFor()
})

test('A task log takes four files, and a deleted one takes its record along', async () => {
  const page = await openTrial()
  await page.getByRole('button', { name: 'Write a log' }).tap()
  const log = page.getByRole('dialog', { name: '添加日志' })
  await log.waitFor()
  await atRest(page)
  await pick(log, [await photo(page, 'a.jpg'), await film('b.mp4', 5), await photo(page, 'c.jpg')])
  await expect.poll(() => tiles(log).count()).toBe(3)
  // The fourth file comes from the camera, and with it the tile for adding disappears.
  await choose(log, '拍照')
  await page.getByLabel('take photo').tap()
  await expect.poll(() => tiles(log).count()).toBe(4)
  expect(await log.locator('.add-tile').count()).toBe(0)

  // The video came after the photos.
  await tiles(log).nth(2).getByLabel('remove').tap()
  // Closing this question confirms the deletion, so four tiles become three.
  await close(dialog(page, '确定删除吗？'))
  await expect.poll(() => tiles(log).count()).toBe(3)
  await log.getByRole('button', { name: '确定' }).tap()
  await page.getByText('来源图片.png, 来源图片.png, 来源图片.png').waitFor()
})
