/*
 * Gives the walks through the capture page their locators, their steps for adding files, and the
 * files themselves. Importing it adds the arguments for fake media and creates a folder that is
 * deleted after the tests. A test starts with openTrial, makes files with emptyFile, photo or
 * film, and hands them to pick.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { FileChooser, Locator, Page } from 'playwright-core'
import { afterAll } from 'vitest'
import { browserArguments, openApp, type AppOptions } from '../support'
import { stillVideo } from './short-video'

browserArguments.push('--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream')

const folder = mkdtempSync(join(tmpdir(), 'orvane-documents-'))
afterAll(() => rmSync(folder, { recursive: true }))

/**
 * The file is not of length 0: it holds size zero bytes, enough to test limits of size and type.
 */
export const emptyFile = (name: string, size: number) => {
  const file = join(folder, name)
  writeFileSync(file, Buffer.alloc(size))
  return file
}

export const form = (page: Page) => page.locator('#capture-form')
export const order = (page: Page) => page.locator('#capture-order')
export const tiles = (place: Locator) => place.locator('.tile')
export const names = (page: Page) => form(page).locator('.records a').allInnerTexts()
export const dialog = (page: Page, text: string) => page.getByRole('alertdialog').filter({ hasText: text })
/**
 * In a question with two buttons the last one confirms; a plain message is closed by the same tap.
 */
export const close = (message: Locator) => message.getByRole('button').last().tap()

/**
 * The options are spread last and replace whole entries, so a caller's permissions take the place
 * of this list and are not added to it.
 */
export const openTrial = async (options: AppOptions = {}) => {
  const { page } = await openApp({
    path: '/?trial=Capture,Pages',
    geolocation: { longitude: 112.95, latitude: 28.19 },
    permissions: ['geolocation', 'microphone', 'camera'],
    ...options,
  })
  await form(page).locator('.add-tile').waitFor()
  return page
}

/**
 * Needs a panel with room left, as a full one has no add tile.
 */
export const openSheet = async (place: Locator) => {
  await place.locator('.add-tile').tap()
  await place.page().locator('.add-sheet .way').first().waitFor()
}

export const choose = async (place: Locator, way: string) => {
  await openSheet(place)
  await place.page().getByRole('button', { name: way, exact: true }).tap()
}

export const pick = async (place: Locator, files: Parameters<FileChooser['setFiles']>[0], way = '相册') => {
  await openSheet(place)
  const page = place.page()
  // Listening starts before the tap, or the chooser could open unnoticed. The promise is awaited
  // after the tap that fulfils it.
  const chooser = page.waitForEvent('filechooser')
  if (way === '文件') await page.frameLocator('iframe[title=document]').locator('label').tap()
  else await page.getByRole('button', { name: way, exact: true }).tap()
  await (await chooser).setFiles(files)
}

/**
 * Encodes a blank canvas in the page and cuts the base64 part off its data URL. The content is
 * JPEG whatever the name says.
 */
export const photo = async (page: Page, name: string, width = 40, height = 30) => {
  const drawn = await page.evaluate(
    (size) => Object.assign(document.createElement('canvas'), size).toDataURL('image/jpeg').split(',')[1]!,
    { width, height },
  )
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(drawn, 'base64') }
}

export const film = async (name: string, seconds: number) => ({
  name,
  mimeType: 'video/mp4',
  buffer: await stillVideo(seconds),
})
