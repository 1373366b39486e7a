/*
 * Walks the scanner dialog, its ways around a missing camera and the typing of codes. filmCode
 * writes a code into one film file, which the browser plays as its camera; startScan opens the
 * scanner, and the result is read from the field labelled "scanned". The film is shared by the
 * tests of this module, so it has to be written before the scan that should see it. Other tests
 * replace getUserMedia in the page instead.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { atRest, browserArguments, openApp } from '../support'
import { filmCode, photoOfCode } from './fake-camera'

const folder = mkdtempSync(join(tmpdir(), 'orvane-camera-'))
const film = join(folder, 'camera.y4m')
// Chromium reads its switches only at launch, so they are added while the module loads. The first
// answers the camera prompt, the second puts in a fake camera, the third names the film, which no
// test has written yet.
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

const section = (page: Page) => page.locator('#Scanning')
const scanned = (page: Page) => section(page).getByLabel('scanned').inputValue()
const startScan = (page: Page) => section(page).getByRole('button', { name: '扫码' }).tap()
const scanner = (page: Page) => page.getByRole('dialog', { name: '扫码' })

const openTrial = async () => {
  const { page } = await openApp({ path: '/?trial=Scanning,Pages' })
  await section(page).waitFor()
  return page
}

test('A code held before the camera arrives as it was printed, less what the rules take off', async () => {
  const page = await openTrial()
  await filmCode(film, 'A 1/2', 'Code128')
  await startScan(page)
  await expect.poll(() => scanned(page)).toBe('A 1/2')

  // A code in this form is taken apart, and its two parts show up by name.
  await filmCode(film, '{asset_number:P1,location_number:L2}')
  await startScan(page)
  await section(page).getByText('asset_number: P1').waitFor()
  await section(page).getByText('location_number: L2').waitFor()

  // The rules work together: P-12345678# loses P- and #, and of 12345678 the first four characters
  // stay.
  await section(page).getByLabel('prefix').fill('P-')
  await section(page).getByLabel('suffix').fill('#')
  await section(page).getByLabel('length').fill('4')
  await filmCode(film, 'P-12345678#')
  await startScan(page)
  await expect.poll(() => scanned(page)).toBe('1234')
})

test('Back closes the scanner and switches the camera off', async () => {
  const page = await openTrial()
  await page.evaluate(() => {
    // A camera that shows no code.
    const tracks: MediaStreamTrack[] = []
    // Kept on window because a later evaluate has to reach the very tracks the scanner was given.
    Object.assign(window, { tracks })
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 64, height: 64 })
      canvas.getContext('2d')!.fillRect(0, 0, 64, 64)
      const stream = canvas.captureStream(10)
      tracks.push(...stream.getTracks())
      return stream
    }
  })
  const states = () =>
    page.evaluate(() => (window as unknown as { tracks: MediaStreamTrack[] }).tracks.map((track) => track.readyState))
  await startScan(page)
  // Back must not come before the camera runs, or there would be nothing to switch off.
  await expect.poll(states).toEqual(['live'])
  await page.goBack()
  await scanner(page).waitFor({ state: 'detached' })
  // Read once, without polling: when the dialog is gone the camera has to be off already.
  expect(await states()).toEqual(['ended'])
  expect(await scanned(page)).toBe('')
})

test('Without a camera the user reads why, and a picture of the album serves where he may use it', async () => {
  const page = await openTrial()
  await page.evaluate(() => {
    // This is the error browsers give when the user or a policy denies the camera.
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  // A locator is looked up anew at each use, so this one serves every dialog opened below.
  const album = scanner(page).getByRole('button', { name: '相册' })
  // Each code differs from the one before, so the poll at the end of a round can't be met by an
  // old value. The UPC codes must keep all their digits, leading zeros included.
  for (const [code, kind] of [
    ['泵/1', 'QRCode'],
    ['036000291452', 'UPCA'],
    ['01234565', 'UPCE'],
  ] as const) {
    await startScan(page)
    await scanner(page).getByText('需要相机和相册权限').waitFor()
    // The wait for the file chooser has to start before the tap, or the event could be missed.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), album.tap()])
    await chooser.setFiles({ name: 'code.png', mimeType: 'image/png', buffer: await photoOfCode(code, kind) })
    await expect.poll(() => scanned(page)).toBe(code)
  }

  await section(page).getByText('Album allowed').tap()
  await startScan(page)
  // The scanner must be up before the button is counted; without a dialog the count would be zero
  // anyway.
  await scanner(page).waitFor()
  expect(await album.count()).toBe(0)
})

test('Enter confirms a typed code and no more than that, and not while it still ends a pinyin word', async () => {
  const page = await openTrial()
  await section(page).getByRole('button', { name: '输入条码' }).tap()
  const dialog = page.getByRole('dialog', { name: '输入条码' })
  await dialog.getByRole('textbox').fill('B-')
  const keyboard = await page.context().newCDPSession(page)
  // Opens a composition with the cursor behind its four letters. Enter now belongs to the input
  // method, so the dialog must stay; insertText then puts 泵 in place of the letters, and only the
  // next Enter confirms.
  await keyboard.send('Input.imeSetComposition', { text: 'beng', selectionStart: 4, selectionEnd: 4 })
  await page.keyboard.press('Enter')
  await keyboard.send('Input.insertText', { text: '泵' })
  await atRest(page)
  expect(await dialog.count()).toBe(1)

  await page.keyboard.press('Enter')
  await atRest(page)
  expect(await dialog.count()).toBe(0)
  expect(await scanned(page)).toBe('B-泵')
})

test('Codes are typed, and come from the scanner of a handheld', async () => {
  const page = await openTrial()
  await section(page).getByRole('button', { name: '输入条码' }).tap()
  const dialog = page.getByRole('dialog', { name: '输入条码' })
  const confirm = dialog.getByRole('button', { name: '确定' })
  // Blanks alone are no code, while in the next entry the outer blanks go and the inner one stays.
  await dialog.getByRole('textbox').fill('  ')
  expect(await confirm.isDisabled()).toBe(true)
  await dialog.getByRole('textbox').fill(' B 7/8 ')
  await confirm.tap()
  await expect.poll(() => scanned(page)).toBe('B 7/8')
  await dialog.waitFor({ state: 'detached' })

  await section(page).getByText('On a handheld').tap()
  // In this mode the scan delivers what was filled in here.
  await section(page).getByLabel('code', { exact: true }).fill('PDA/9')
  await startScan(page)
  await expect.poll(() => scanned(page)).toBe('PDA/9')
})
