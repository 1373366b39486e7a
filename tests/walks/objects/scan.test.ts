/*
 * Scans codes through a faked camera: filmCode puts the code into a video file, and the browser
 * plays that file as its camera. The arguments are added while the module loads, because they must
 * be in browserArguments before a browser starts. scanCode therefore changes only the film, and
 * does so before it opens the scanner. What a scan leads to is read with answered or from the
 * request that creates an asset.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { filmCode } from '../capture/fake-camera'
import { button, sheet } from '../steps'
import { browserArguments, sandbox } from '../support'
import { answered, openTrial, row } from './trial'

const folder = mkdtempSync(join(tmpdir(), 'orvane-camera-'))
const film = join(folder, 'camera.y4m')
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

const scanCode = async (page: Page, code: string) => {
  await filmCode(film, code)
  await page.getByText('scanWorkObjects').tap()
}

test('An unknown code says so and offers another scan; one that fits an asset and a place offers both', async () => {
  const page = await openTrial()
  await scanCode(page, 'nothing')
  await page.getByText('未查询到相关信息！').waitFor()
  // The film is replaced before the scanner opens again, so that the second scan sees the new
  // code.
  await filmCode(film, '水泵')
  await button(page, '重新扫码').tap()
  await page.getByRole('dialog', { name: '选择设备或位置' }).waitFor()

  await row(page, '一号循环水泵').tap()
  await sheet(page).getByText('CP-200').waitFor()
  await button(page, '确定').tap()
  await button(page, '继续创建').tap()
  expect(await answered(page)).toMatchObject({ assetNumber: 'A-2003', locationName: '水泵房' })
})

test('A code with a template creates its asset, with the code as printed, the end of its warranty and its point', async () => {
  const page = await openTrial([], {
    permissions: ['geolocation', 'camera'],
    geolocation: { latitude: 28.23, longitude: 112.93 },
  })
  // The wheels open on today.
  await page.clock.setSystemTime(new Date('2024-03-15T10:00:00+08:00'))
  // The reload starts the page under the new clock, which the date wheel takes as today.
  await page.reload()
  await scanCode(page, 'PM240301 1/2')
  const form = page.getByRole('dialog', { name: '新增资产' })
  await form.getByLabel('设备名称').fill('')
  expect(await form.getByRole('button', { name: '确认提交' }).isDisabled()).toBe(true)
  await form.getByLabel('设备名称').fill('三号循环水泵')
  await form.getByLabel('保修时长').fill('1')
  await form.getByText('保修单位').tap()
  await page.getByRole('radio', { name: '年' }).tap()
  await sheet(page).getByRole('button', { name: '确认提交' }).tap()
  await form.getByText('保修开始日期').tap()
  // The wheel is confirmed untouched, so the warranty starts on 2024/03/15. One year less one
  // second ends it on 2025/03/14 at 23:59:59.
  await button(page, '确定').tap()
  await form.getByText('地图位置').tap()
  const chooser = page.getByRole('dialog', { name: '选择地点' })
  await chooser.getByText('泵站路').first().waitFor()
  await chooser.getByRole('textbox').fill('泵站路450号')
  await button(page, '搜索').tap()
  // The result is shown with province and city, while the name that is sent begins at the
  // district.
  await chooser.getByText('湖南省长沙市岳麓区泵站路450号').waitFor()
  await chooser.getByRole('button', { name: '确定' }).tap()

  await form.getByRole('button', { name: '确认提交' }).tap()
  await page.getByRole('alertdialog').getByRole('button').tap()
  // The digits 240301 in the code become the production date 2024/03/01, while the serial number
  // keeps the whole code with its space and slash.
  expect(await sandbox.sent('addAssetApi')).toMatchObject([
    {
      serialNumber: 'PM240301 1/2',
      productionDate: '2024/03/01',
      mapLocation: { mapLocationName: '岳麓区泵站路450号' },
      assetWarrantyTermsList: [{ effectiveStartDate: '2024/03/15 00:00:00', endDate: '2025/03/14 23:59:59' }],
    },
  ])
  await sheet(page).getByRole('heading', { name: '三号循环水泵' }).waitFor()
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  expect(await answered(page)).toMatchObject({ assetName: '三号循环水泵', assetSerialNumber: 'PM240301 1/2' })
})
