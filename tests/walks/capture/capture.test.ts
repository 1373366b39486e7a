/*
 * Tests the trial page's attachment panels with generated files and a fake camera and microphone,
 * from limits and watermarks to voice notes, videos, slow or failed uploads and a lost network.
 * Each test opens a page of its own with openTrial and adds files through pick or choose. What
 * came of them is read from tiles and record links, and from the sandbox's log where the requests
 * matter. Uploads and dialogs arrive late, so counts are mostly polled.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { FileChooser, Locator, Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { stillVideo } from './short-video'
import { browserArguments, openApp, sandbox, type AppOptions } from '../support'

// The first argument grants camera and microphone without a prompt, the second supplies made-up
// devices. They are pushed while the module loads, before a test opens the app.
browserArguments.push('--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream')

const folder = mkdtempSync(join(tmpdir(), 'orvane-documents-'))
afterAll(() => rmSync(folder, { recursive: true }))

/**
 * Writes size zero bytes, so a file of exact length is had without real content.
 */
const emptyFile = (name: string, size: number) => {
  const file = join(folder, name)
  writeFileSync(file, Buffer.alloc(size))
  return file
}

const form = (page: Page) => page.locator('#capture-form')
const order = (page: Page) => page.locator('#capture-order')
const tiles = (place: Locator) => place.locator('.tile')
/**
 * Does not wait: it returns the names there at this moment, an empty list if there are none, so
 * callers poll it after an upload.
 */
const names = (page: Page) => form(page).locator('.records a').allInnerTexts()
const dialog = (page: Page, text: string) => page.getByRole('alertdialog').filter({ hasText: text })
const close = async (message: Locator) => {
  // Two quick taps count as a double tap, also on two dialogs.
  await message.page().waitForTimeout(300)
  await message.getByRole('button').last().tap()
}

/**
 * Fields in options replace the defaults as a whole. A place and the permissions are preset
 * because watermarks, recordings and the camera need them.
 */
const openTrial = async (options: AppOptions = {}) => {
  const { page } = await openApp({
    path: '/?trial',
    geolocation: { longitude: 112.95, latitude: 28.19 },
    permissions: ['geolocation', 'microphone', 'camera'],
    ...options,
  })
  await form(page).locator('.add-tile').waitFor()
  return page
}

const openSheet = async (place: Locator) => {
  await place.locator('.add-tile').tap()
  // Until it has slid in, taps would miss its buttons.
  await place.page().waitForTimeout(500)
}

const choose = async (place: Locator, way: string) => {
  await openSheet(place)
  await place.page().getByRole('button', { name: way, exact: true }).tap()
}

const pick = async (place: Locator, files: Parameters<FileChooser['setFiles']>[0], way = '相册') => {
  await openSheet(place)
  const page = place.page()
  // The wait for the chooser has to begin before the tap that opens it. Awaiting it here would
  // block, as nothing has been tapped yet.
  const chooser = page.waitForEvent('filechooser')
  // The entry for documents lies within an iframe, where a search on the page itself does not
  // reach.
  if (way === '文件') await page.frameLocator('iframe[title=document]').locator('label').tap()
  else await page.getByRole('button', { name: way, exact: true }).tap()
  await (await chooser).setFiles(files)
}

/**
 * The browser draws the picture, so no image files are needed. Bytes and type are JPEG even under
 * the name first.png.
 */
const photo = async (page: Page, name: string, width = 40, height = 30) => {
  const drawn = await page.evaluate(
    (size) => Object.assign(document.createElement('canvas'), size).toDataURL('image/jpeg').split(',')[1]!,
    { width, height },
  )
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(drawn, 'base64') }
}

const film = async (name: string, seconds: number) => ({
  name,
  mimeType: 'video/mp4',
  buffer: await stillVideo(seconds),
})

test('The sheet offers what the panel allows, and a full panel takes no more', async () => {
  const page = await openTrial()
  const offered = () => page.locator('.add-sheet .way').allInnerTexts()
  await openSheet(form(page))
  expect(await offered()).toEqual(['文件', '相册', '拍照', '录像', '录音'])
  // Going back closes the sheet and leaves the page open for the next step.
  await page.goBack()

  await page.locator('[name=att-types]').fill('AUDIO,')
  await openSheet(form(page))
  await expect.poll(offered).toEqual(['录音'])
  await page.goBack()

  await page.locator('[name=att-types]').fill('')
  await page.getByLabel('qtyCtl').selectOption('EQUAL_TO')
  await pick(form(page), await photo(page, 'first.png'))
  await expect.poll(() => tiles(form(page)).count()).toBe(1)
  // The panel holds three here. One photo is in, so of these three two are taken, and the message
  // names that rest of 2.
  const more = await Promise.all(['a.jpg', 'b.jpg', 'c.jpg'].map((name) => photo(page, name)))
  await pick(form(page), more)
  await close(dialog(page, '最多只能选择2张图片或视频'))
  await expect.poll(() => names(page)).toHaveLength(3)
  expect(await form(page).locator('.add-tile').count()).toBe(0)

  await tiles(form(page)).first().getByLabel('remove').tap()
  await close(dialog(page, '确定删除吗？'))
  // Removing one of three makes room again, so the add tile must return.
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
      // Assigning the width and height sizes the canvas and yields both numbers at once. It has to
      // come before drawing, since resizing a canvas clears it.
      const [width, height] = [(canvas.width = picture.naturalWidth), (canvas.height = picture.naturalHeight)]
      const pen = canvas.getContext('2d')!
      pen.drawImage(picture, 0, 0)
      /** Light pixels of a line of the box, given by its units. */
      const light = (from: number, to: number) =>
        pen.getImageData(70, from * 2, 400, (to - from) * 2).data.filter((value, at) => at % 4 === 0 && value > 128)
          .length
      // One unit is two pixels of the 600 pixel high picture. light(229, 243) thus reads rows 458
      // to 485, 400 pixels wide from x = 70, and counts pixels whose red value is above 128. The
      // gap covers rows 432 to 451, where the box must be dark.
      return { width, height, lines: [light(229, 243), light(249, 263), light(269, 283)], gap: light(216, 226) }
    })
  expect(look).toMatchObject({ width: 800, height: 600, gap: 0 })
  // If the smallest count passes, so do the others: each of the three lines has more than 200
  // light pixels.
  expect(Math.min(...look.lines)).toBeGreaterThan(200)

  // The browser stands at 112.95, 28.19. The request has to name a moved point, longitude first:
  // about 0.005 further east and between 0.003 and 0.004 further south.
  const asked = (await sandbox.log()).find(({ path }) => path.endsWith('/getMapAMapRegeoGeo'))
  // The maps of the server lie some hundred metres off the satellites' position.
  expect(String(asked?.query.location)).toMatch(/^112\.955\d+,28\.186\d+$/)
})

test('Who leaves while the address of a photo is still being asked for can go on at once', async () => {
  const page = await openTrial()
  await page.getByRole('button', { name: 'Open a page', exact: true }).tap()
  // Matches once the stack has stopped moving; the second frame is the page just opened.
  const above = page.locator('.page-stack:not(.moving) .page-frame').nth(1)
  await above.getByRole('switch', { name: 'watermark' }).tap()
  // The answer is held for 20 seconds while the mask gets 5 to disappear, so it cannot pass by the
  // answer arriving in time.
  await sandbox.rules({ path: 'getMapAMapRegeoGeo', delayMs: 20_000 })
  await pick(above.locator('#capture-form'), await photo(page, 'plant.jpg'))
  const mask = page.getByText('获取定位信息中')
  await mask.waitFor()
  await page.goBack()
  await mask.waitFor({ state: 'detached', timeout: 5000 })
  await expect.poll(() => page.locator('.page-frame').count()).toBe(1)
  // Opening the sheet of the first page shows that no mask lies over it any more.
  await openSheet(form(page))
})

test('A voice note takes from three to thirty seconds, and plays back', async () => {
  const page = await openTrial()
  await choose(form(page), '录音')
  const sheet = page.getByRole('dialog', { name: '录音' })
  const microphone = sheet.getByRole('button', { name: '按住说话' })
  // Until the sheet has slid in, the finger would miss it.
  await microphone.tap({ trial: true })
  const { x, y } = (await microphone.boundingBox())!
  // A normal tap presses and lifts at once. Raw touch events let the finger stay down as long as
  // the recording lasts.
  const finger = await page.context().newCDPSession(page)
  // With a point the finger goes down, without one it is lifted.
  const touch = (...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type: touchPoints.length ? 'touchStart' : 'touchEnd', touchPoints })
  // With the clock installed, runFor can carry the page's timers through half a minute without
  // waiting that long.
  await page.clock.install()
  const holdUntil = async (time: string) => {
    await touch({ x: x + 70, y: y + 70 })
    // Each look first moves the clock on by a second, so polling itself drives the recording until
    // the wanted time shows.
    const aSecondLater = async () => {
      await page.clock.runFor(1000)
      return sheet.innerText()
    }
    await expect.poll(aSecondLater).toContain(time)
  }

  // One second lies below the least length of three: lifting the finger brings the hint, and the
  // sheet stays open for another try.
  await holdUntil('00:01')
  await touch()
  await page.getByText('请录入3s以上语音').waitFor()
  expect(await sheet.isVisible()).toBe(true)

  // The second recording may start once the microphone has stopped running.
  await page.locator('.microphone:not(.running)').waitFor()
  await holdUntil('00:26')
  await page.getByText('录音限时30s,即将结束').waitFor()
  // From 26 seconds on, 14 more go past the limit of 30. The finger is still down, so the
  // recording has to end and upload by itself.
  await page.clock.runFor(14_000)
  await expect.poll(() => names(page)).toEqual(['录音.mp3'])
  await page.clock.runFor(1000)

  const note = tiles(form(page))
  expect(await note.innerText()).toMatch(/00:30\s+点击播放/)
  const sent = (await sandbox.log()).find(({ path }) => path.endsWith('/uploadFile.do'))
  expect(sent?.body).toMatchObject({ file: { name: '录音.mp3', type: 'audio/mpeg' } })
  // Not awaited yet, because it resolves with the first click to come. Should lifting the finger
  // cause a click elsewhere, that one would be first and the result false.
  const tapped = page.evaluate(
    () =>
      new Promise<boolean>((resolve) =>
        addEventListener('click', ({ target }) => resolve(!!(target as Element).closest('.tile')), { capture: true }),
      ),
  )
  // The finger is lifted late, when something else lies below it.
  await touch()
  await note.getByRole('button').first().tap()
  await note.getByText('点击暂停').waitFor()
  expect(await tapped).toBe(true)
})

test('A video of 31 seconds uploads, one of 31.5 does not', async () => {
  const page = await openTrial()
  // The message speaks of 30 seconds, but 31 must pass and 31.5 must not. The GIF is turned down
  // as well, so one of three files is left.
  await pick(form(page), [await film('long.mp4', 31.5), await film('short.mp4', 31), await photo(page, 'notes.gif')])
  await close(dialog(page, '视频时长不能超过30s'))
  await close(dialog(page, 'notes.gif'))
  await expect.poll(() => names(page)).toEqual(['video.mp4'])
  expect(await tiles(form(page)).innerText()).toContain('00:31')

  await tiles(form(page)).getByRole('button').first().tap()
  const player = page.getByRole('dialog', { name: 'video' }).locator('video')
  // A time above 0 proves that the video plays and has not just been opened.
  await expect.poll(() => player.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
})

test('A document of 30 MB uploads over a slow line, and tells how far it is', async () => {
  const page = await openTrial()
  // The limit is 30 × 1024 × 1024 = 31,457,280 bytes. This file has one byte more, and the one
  // uploaded below meets it exactly.
  await pick(form(page), emptyFile('large.pdf', 31_457_281), '文件')
  await page.getByText('单个文件请勿超过30M,请重新上传').waitFor()
  await page.goBack()
  // The ending counts by case here: in capitals it is refused, while manual.pdf passes.
  await pick(form(page), emptyFile('SHOUTED.PDF', 10), '文件')
  await page.getByText('不支持该类型文件').waitFor()
  await page.goBack()

  const line = await page.context().newCDPSession(page)
  await line.send('Network.enable')
  // Throughput is in bytes per second, so the file takes about three seconds, long enough to show
  // progress; -1 sets no limit on downloads.
  const slow = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 10_000_000 }
  await line.send('Network.emulateNetworkConditions', slow)
  // The handle keeps the array in the page, where it goes on growing until it is read. The
  // observer catches percentages that stand too briefly for polling.
  const told = await page.evaluateHandle(() => {
    const texts: string[] = []
    const look = () => texts.push(...(/上传中 \d+%/.exec(document.body.innerText) ?? []))
    new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true })
    return texts
  })
  await pick(form(page), emptyFile('manual.pdf', 31_457_280), '文件')
  await expect.poll(() => names(page), { timeout: 60_000 }).toEqual(['manual.pdf'])
  expect(await told.jsonValue()).toContain('上传中 100%')
}, 120_000)

test('A file that fails keeps its tile until a tap sends it again; the others go on', async () => {
  const page = await openTrial()
  const refusal = { success: false, message: '工作单已锁定' }
  // Each rule strikes once: one file fails while uploading, another uploads but is refused when it
  // is linked to the order. Which files they hit is left open.
  await sandbox.rules(
    { path: 'uploadFile.do', times: 1, status: 500 },
    { path: 'postAttachmentUpload', times: 1, answer: refusal },
  )
  await pick(order(page), [await photo(page, 'a.jpg'), await photo(page, 'b.jpg'), await photo(page, 'c.jpg')])
  await Promise.all(['上传失败', '工作单已锁定'].map((text) => dialog(page, text).waitFor()))
  // Closes the two dialogs one by one, with left running 1, 0. Waiting for the count keeps the
  // next tap off a dialog that is just going.
  for (let left = 1; left >= 0; left--) {
    await close(page.getByRole('alertdialog').last())
    await expect.poll(() => page.getByRole('alertdialog').count()).toBe(left)
  }
  await expect.poll(() => tiles(order(page)).filter({ hasText: '上传失败' }).count()).toBe(2)
  expect(await tiles(order(page)).count()).toBe(3)

  // Waits after each tap until one failure fewer is shown; otherwise first() could find the same
  // tile again.
  for (let left = 2; left > 0; left--) {
    await tiles(order(page)).filter({ hasText: '上传失败' }).first().getByRole('button').first().tap()
    await expect.poll(() => tiles(order(page)).filter({ hasText: '上传失败' }).count()).toBe(left - 1)
  }
  const calls = (await sandbox.log()).map(({ path }) => path.split('/').at(-1))
  // Three uploads and one repeat make four. The refused file is not uploaded again, just linked
  // again.
  expect(calls.filter((name) => name === 'uploadFile.do')).toHaveLength(4)
  // Two files got as far as linking at first, and two more requests follow from the taps, which
  // makes four.
  expect(calls.filter((name) => name === 'postAttachmentUpload')).toHaveLength(4)

  // The order's own list brings its other files, and those just linked once.
  await page.getByRole('button', { name: 'Load its files' }).tap()
  // Three files from here and two others make five; listing the linked ones twice would give
  // eight.
  await expect.poll(() => tiles(order(page)).count()).toBe(5)
})

test('Without a network the user reads why neither a video nor the camera comes', async () => {
  const page = await openTrial()
  const video = await film('short.mp4', 3)
  const told = page.getByText('请检查网络是否正常！')
  await page.context().setOffline(true)
  await pick(form(page), video)
  await told.waitFor()
  // The first message must be gone, or the wait after the camera's attempt would be met by it.
  await told.waitFor({ state: 'hidden' })
  await choose(form(page), '拍照')
  await told.waitFor()
})

test('A task log takes four files, and a deleted one takes its record along', async () => {
  const page = await openTrial()
  await page.getByRole('button', { name: 'Write a log' }).tap()
  const log = page.getByRole('dialog', { name: '添加日志' })
  await log.waitFor()
  // The dialog counts as visible while it may still be moving, hence the extra pause.
  await page.waitForTimeout(800)
  await pick(log, [await photo(page, 'a.jpg'), await film('b.mp4', 5), await photo(page, 'c.jpg')])
  await expect.poll(() => tiles(log).count()).toBe(3)
  await choose(log, '拍照')
  await page.getByLabel('take photo').tap()
  // The photo just taken is the fourth file, which fills the log and takes its add tile away.
  await expect.poll(() => tiles(log).count()).toBe(4)
  expect(await log.locator('.add-tile').count()).toBe(0)

  // The video came after the photos.
  await tiles(log).nth(2).getByLabel('remove').tap()
  await close(dialog(page, '确定删除吗？'))
  await expect.poll(() => tiles(log).count()).toBe(3)
  await log.getByRole('button', { name: '确定' }).tap()
  // Three names for three pictures: the record of the removed video is not among them.
  await page.getByText('来源图片.png, 来源图片.png, 来源图片.png').waitFor()
})

test('Without a camera app the camera shows on a screen of ours; a phone opens its own', async () => {
  const page = await openTrial()
  await choose(form(page), '录像')
  await page.getByLabel('record').tap()
  await page.getByText('2 / 30 s').waitFor()
  await page.getByLabel('stop').tap()
  await expect.poll(() => names(page)).toEqual(['video.mp4'])
  // How fast the stop follows varies, so any length from 2 to 19 seconds will do.
  expect(await tiles(form(page)).innerText()).toMatch(/00:(0[2-9]|1\d)/)

  const phone = await openTrial({ userAgent: 'Mozilla/5.0 (Linux; Android 14; Phone) Mobile' })
  // The user agent option leaves navigator.platform as it is, so the platform is set apart from
  // it.
  await phone.evaluate(() => Object.defineProperty(navigator, 'platform', { value: 'Linux armv8l' }))
  // pick waits for a file chooser, so this would time out if the app showed its own camera screen.
  await pick(form(phone), await photo(phone, 'camera.jpg'), '拍照')
  await expect.poll(() => names(phone)).toHaveLength(1)
})
