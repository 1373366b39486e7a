/*
 * Walks the sheets for a sensor reading and for sign-ins on a trial page. Both kinds of test go
 * through button, which looks by exact name in what front returns. The sensor tests share
 * connectSensor, whose three taps build on each other: choose the reading, search for the device,
 * start collecting.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { front } from '../steps'
import { openApp } from '../support'

const button = (page: Page, name: string) => front(page).getByRole('button', { name, exact: true })

const openTrial = async () => {
  const { page } = await openApp({ path: '/?trial=Sensor,SignIns,Pages' })
  await front(page).locator('#Sensor').waitFor()
  return page
}

const connectSensor = async (page: Page) => {
  await button(page, 'Speed').tap()
  await button(page, '搜索设备').tap()
  await button(page, '数据采集').tap()
}

test('A sensor answers a check item once its reading is confirmed', async () => {
  const page = await openTrial()
  await connectSensor(page)
  await front(page).getByText('1500 r/m').waitFor()
  // A reading on the screen is not enough: submitting stays locked until the data is confirmed.
  expect(await button(page, '确认提交').isDisabled()).toBe(true)
  await button(page, '确认数据').tap()
  await button(page, '确认提交').tap()
  await front(page).locator('#Sensor pre').getByText('"currentRotateSpeed": 1500').waitFor()
})

test('The connection to a sensor ends with its page', async () => {
  const page = await openTrial()
  // The sensor is used from a second page, so that going back can end that page while the app
  // stays open.
  await button(page, 'Open a page').tap()
  await front(page).getByText('Page 2').waitFor()
  await connectSensor(page)
  // Leaves a trace in the title when the page disconnects. It counts on requestDevice giving back
  // the device the page is already connected to.
  await page.evaluate(async () => {
    const { bluetooth } = navigator as unknown as {
      bluetooth: { requestDevice(): Promise<{ gatt: { disconnect(): void } }> }
    }
    const { gatt } = await bluetooth.requestDevice()
    gatt.disconnect = () => void (document.title = 'disconnected')
  })
  // The first Back closes the sensor's sheet, the second leaves Page 2, and after that the
  // connection has to be gone.
  await page.goBack()
  await button(page, '搜索设备').waitFor({ state: 'detached' })
  await page.goBack()
  await expect.poll(() => page.title()).toBe('disconnected')
})

test('A sign-in shows its place and address also when no map comes', async () => {
  const page = await openTrial()
  // Set before the sign-in opens, so that no tile gets through.
  await page.route('**/map-tiles/**', (route) => route.abort())
  await button(page, 'One position').tap()
  await front(page).getByText('橘子洲头').waitFor()
  await front(page).locator('.sign-in-map .icon-map-marker').waitFor()
})

test('The photos of a sign-in open at the one that was tapped', async () => {
  const page = await openTrial()
  await button(page, 'First start').tap()
  await button(page, 'photo 2').tap()
  // The second of three photos was tapped, and the viewer has to start there and not at the first.
  await page.getByRole('dialog', { name: 'pictures' }).getByText('2 / 3').waitFor()
})
