/*
 * Tests photos on the capture page: which ways of adding the sheet offers, how many files a panel
 * takes, what the watermark draws, and what going back does during the search for an address. The
 * steps and locators come from attachments, and importing them also sets up the fake devices.
 */
import { expect, test } from 'vitest'
import { holdBack } from '../steps'
import { atOnce, sandbox } from '../support'
import { form, tiles, names, dialog, close, openTrial, openSheet, pick, photo } from './attachments'

test('The sheet offers what the panel allows, and a full panel takes no more', async () => {
  const page = await openTrial()
  const offered = () => page.locator('.add-sheet .way').allInnerTexts()
  await openSheet(form(page))
  expect(await offered()).toEqual(['文件', '相册', '拍照', '录像', '录音'])
  await page.goBack()

  await page.locator('[name=att-types]').fill('AUDIO,')
  await openSheet(form(page))
  await expect.poll(offered).toEqual(['录音'])
  await page.goBack()

  await page.locator('[name=att-types]').fill('')
  await page.getByLabel('qtyCtl').selectOption('EQUAL_TO')
  await pick(form(page), await photo(page, 'first.png'))
  await expect.poll(() => tiles(form(page)).count()).toBe(1)
  const more = await Promise.all(['a.jpg', 'b.jpg', 'c.jpg'].map((name) => photo(page, name)))
  // One place of three is taken, so two of these photos go in and the message says 2. Three names
  // and no add tile then show a full panel.
  await pick(form(page), more)
  await close(dialog(page, '最多只能选择2张图片或视频'))
  await expect.poll(() => names(page)).toHaveLength(3)
  expect(await form(page).locator('.add-tile').count()).toBe(0)

  await tiles(form(page)).first().getByLabel('remove').tap()
  await close(dialog(page, '确定删除吗？'))
  await form(page).locator('.add-tile').waitFor()
  expect(await names(page)).toHaveLength(2)
})

test('A photo is stamped with company, time and place in the black box at its lower edge', async () => {
  const page = await openTrial()
  await page.getByRole('switch', { name: 'watermark' }).tap()
  await pick(form(page), await photo(page, 'plant.jpg', 4000, 3000))
  await expect.poll(() => names(page)).toEqual([expect.stringMatching(/^IMAG_\d{13}\.jpg$/)])

  const look = await tiles(form(page))
    .locator('img')
    .evaluate((element) => {
      const picture = element as HTMLImageElement
      const canvas = document.createElement('canvas')
      // The canvas takes the picture's natural size, so the pixel rows read below are those of the
      // uploaded photo and not of its small tile.
      const [width, height] = [(canvas.width = picture.naturalWidth), (canvas.height = picture.naturalHeight)]
      const pen = canvas.getContext('2d')!
      pen.drawImage(picture, 0, 0)
      /** Light pixels of a line of the box, given by its units. */
      const light = (from: number, to: number) =>
        pen.getImageData(70, from * 2, 400, (to - from) * 2).data.filter((value, at) => at % 4 === 0 && value > 128)
          .length
      // Units count double in pixels: the second line, 249 to 263, is read from row 498 to 525. A
      // gap of 0 means dark rows above the first line, which together with the light text shows
      // the box.
      return { width, height, lines: [light(229, 243), light(249, 263), light(269, 283)], gap: light(216, 226) }
    })
  // The photo of 4000 by 3000 must come out at 800 by 600, a fifth of each side.
  expect(look).toMatchObject({ width: 800, height: 600, gap: 0 })
  expect(Math.min(...look.lines)).toBeGreaterThan(200)

  const asked = (await sandbox.log()).find(({ path }) => path.endsWith('/getMapAMapRegeoGeo'))
  // The maps of the server lie some hundred metres off the satellites' position.
  expect(String(asked?.query.location)).toMatch(/^112\.955\d+,28\.186\d+$/)
})

test('Who goes back while the address of a photo is still being asked for gets it without, and can go on at once', async () => {
  const page = await openTrial()
  await page.getByRole('button', { name: 'Open a page', exact: true }).tap()
  const above = page.locator('.page-stack:not(.moving) .page-frame').nth(1)
  await above.getByRole('switch', { name: 'watermark' }).tap()
  // With the lookup held back, the app is sure to be still waiting when the user goes back.
  await holdBack(page, /getMapAMapRegeoGeo/)
  await pick(above.locator('#capture-form'), await photo(page, 'plant.jpg'))
  await page.getByText('获取定位信息中').waitFor()
  // The first step back gives up the address and not the page: the photo must still appear in the
  // records above. Leaving takes the second one.
  await atOnce(() => page.goBack())
  await above.locator('#capture-form .records a').waitFor()
  await page.goBack()
  await expect.poll(() => page.locator('.page-frame').count()).toBe(1)
  // The sheet opens on the first page, so nothing of the wait blocks it.
  await openSheet(form(page))
})
