/*
 * Checks the wide layout by the bounding boxes the browser reports, not by style names.
 */
import { expect, test } from 'vitest'
import { atRest, openApp } from '../support'

test('In the wide look a sheet stands in the middle, its close icon and its buttons at the right', async () => {
  const { page } = await openApp({ path: '/?trial=Lines,Pickers', viewport: { width: 1280, height: 800 } })
  await page.getByLabel('wide').check()
  const line = page.locator('#Lines .edit-line.column').first()
  const [label, value] = await Promise.all(['.label', '.value'].map((part) => line.locator(part).boundingBox()))
  // The value has to begin where the label's box ends or below it, so the two are stacked.
  expect(value!.y).toBeGreaterThanOrEqual(label!.y + label!.height)

  await page.locator('#Pickers .picker').first().tap()
  const sheet = page.getByRole('dialog')
  await sheet.waitFor()
  await atRest(page)
  // In a viewport 1280 wide, (1280 - 560) / 2 = 360 centres the sheet; 640 below is the middle
  // line.
  expect(await sheet.boundingBox()).toMatchObject({ x: 360, width: 560 })
  for (const control of [sheet.getByLabel('close'), sheet.getByRole('button', { name: '取消' })]) {
    expect((await control.boundingBox())!.x).toBeGreaterThan(640)
  }
})
