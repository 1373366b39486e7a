/*
 * Walks voice notes, videos and camera shots from the button or file choice to the tile they leave
 * in an attachment form. Each test opens its own page with openTrial and reads the outcome from
 * the names and texts of the tiles. The voice note test also drives raw touches and the page's
 * clock, and looks up its upload in the sandbox log. A press stays down between calls there, so
 * its steps depend on their order.
 */
import { expect, test } from 'vitest'
import { atOnce, sandbox } from '../support'
import { form, tiles, names, dialog, close, openTrial, choose, pick, photo, film } from './attachments'

test('A voice note takes from three to thirty seconds, and plays back', async () => {
  const page = await openTrial()
  await choose(form(page), '录音')
  const sheet = page.getByRole('dialog', { name: '录音' })
  const microphone = sheet.getByRole('button', { name: '按住说话' })
  // A trial tap only waits until the button could be tapped, which includes that it has stopped
  // moving. The box measured next is therefore its resting place.
  await microphone.tap({ trial: true })
  const { x, y } = (await microphone.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  // Points put the finger down, no points lift it, so a press lasts until touch() is called.
  const touch = (...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type: touchPoints.length ? 'touchStart' : 'touchEnd', touchPoints })
  await page.clock.install()
  // From here on the walk alone moves the clock.
  await page.clock.pauseAt(Date.now() + 60_000)
  // Presses and returns with the finger still down. For 26 seconds it polls until 00:01 shows,
  // then runs the other 25; for 1 second it adds nothing.
  const holdFor = async (seconds: number) => {
    await touch({ x: x + 70, y: y + 70 })
    // The microphone takes its time to listen; from the first second on the walk knows where the clock stands.
    const aSecondLater = async () => {
      await page.clock.runFor(1000)
      return sheet.innerText()
    }
    await expect.poll(aSecondLater).toContain('00:01')
    await page.clock.runFor((seconds - 1) * 1000)
  }

  await holdFor(1)
  await touch()
  await page.getByText('请录入3s以上语音').waitFor()
  expect(await atOnce(() => sheet.isVisible())).toBe(true)

  await page.locator('.microphone:not(.running)').waitFor()
  await holdFor(26)
  await sheet.getByText('00:26').waitFor()
  await page.getByText('录音限时30s,即将结束').waitFor()
  // 26 and 4 seconds make 30, so the limit ends the note and not the finger. Then the clock has to
  // run by itself again, as the poll below no longer moves it.
  await page.clock.runFor(4000)
  await page.clock.resume()
  await expect.poll(() => names(page)).toEqual(['录音.mp3'])

  const note = tiles(form(page))
  expect(await note.innerText()).toMatch(/00:30\s+点击播放/)
  const sent = (await sandbox.log()).find(({ path }) => path.endsWith('/uploadFile.do'))
  expect(sent?.body).toMatchObject({ file: { name: '录音.mp3', type: 'audio/mpeg' } })
  // Left unawaited, so that it listens before the finger is lifted. It settles on the first click
  // anywhere: one caused by the late lift outside a tile would give false.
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

test('A phone that is too old for voice notes says so', async () => {
  const page = await openTrial()
  await page.evaluate(() => (WebAssembly.validate = () => false))
  await choose(form(page), '录音')
  await close(dialog(page, '录音需要 iOS 16.4 或更新的系统'))
  expect(await page.getByRole('dialog', { name: '录音' }).count()).toBe(0)
})

test('A video of 31 seconds uploads, one of 31.5 does not', async () => {
  const page = await openTrial()
  // Of the three only the film of 31 seconds passes; the longer one and the picture each raise a
  // dialog.
  await pick(form(page), [await film('long.mp4', 31.5), await film('short.mp4', 31), await photo(page, 'notes.gif')])
  await close(dialog(page, '视频时长不能超过30s'))
  await close(dialog(page, 'notes.gif'))
  await expect.poll(() => names(page)).toEqual(['video.mp4'])
  expect(await tiles(form(page)).innerText()).toContain('00:31')

  await tiles(form(page)).getByRole('button').first().tap()
  const player = page.getByRole('dialog', { name: 'video' }).locator('video')
  await expect.poll(() => player.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
})

test('Without a camera app the camera shows on a screen of ours; a phone opens its own', async () => {
  const page = await openTrial()
  await choose(form(page), '录像')
  await page.getByLabel('record').tap()
  // Waits for a count of 2 or more, so that the tile can't show less than 00:02.
  await page.getByText(/^([2-9]|\d\d) \/ 30 s/).waitFor()
  await page.getByLabel('stop').tap()
  await expect.poll(() => names(page)).toEqual(['video.mp4'])
  expect(await tiles(form(page)).innerText()).toMatch(/00:(0[2-9]|[1-3]\d)/)

  const phone = await openTrial({ userAgent: 'Mozilla/5.0 (Linux; Android 14; Phone) Mobile' })
  // navigator.platform has only a getter, so a plain assignment would change nothing.
  await phone.evaluate(() => Object.defineProperty(navigator, 'platform', { value: 'Linux armv8l' }))
  await pick(form(phone), await photo(phone, 'camera.jpg'), '拍照')
  await expect.poll(() => names(phone)).toHaveLength(1)
})
