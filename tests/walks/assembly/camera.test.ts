/*
 * Walks one assembly order from the first scan to an installed part, with the browser's camera
 * replaced by a film file. The browser is told the path once, and scan rewrites that file before
 * each tap, so every new code reaches the camera by the same path. The result is checked in the
 * requests the sandbox received and in the mark of the tree.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { filmCode } from '../capture/fake-camera'
import { front, lastSent, seen } from '../steps'
import { atRest, browserArguments, openApp, sandbox } from '../support'
import { markOf, tap } from './steps'

const folder = mkdtempSync(join(tmpdir(), 'orvane-camera-'))
const film = join(folder, 'camera.y4m')
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

test('The camera creates an order, and installs a part by its nameplate', async () => {
  const { page } = await openApp({ as: 'tech', at: '/pages/assemble-wo/view/create-assemble-wo' })
  const scan = async (button: string, code: string) => {
    // The film is written before the tap, so the camera that the tap opens finds the new code.
    await filmCode(film, code)
    await tap(page, button)
  }
  await scan('扫描设备或部件', 'M-1003')
  await markOf(page, '辅助泵').waitFor()
  expect(await sandbox.sent('PutAssemblyWorkOrderApi')).toMatchObject([{ keyword: 'M-1003' }])

  await scan('扫码添加', 'M-1001')
  const sheet = page.getByRole('dialog', { name: '添加物料/部件' })
  await sheet.getByText('深沟球轴承').waitFor()
  await scan('扫码', 'A-2008')
  await seen(page, '补水泵')
  await atRest(page)
  await front(page).getByRole('radio', { name: '辅助泵' }).tap()
  await atRest(page)
  await tap(page, '确认安装')
  // The scan read the number A-2008, yet the install must carry the nameplate of that asset, which
  // is looked up here.
  const { nameplate } = await sandbox.row('assets', { number: 'A-2008' })
  expect(await lastSent('PutAssemblyWorkOrderOpApi')).toMatchObject({ keyword: nameplate, quantitys: null })
  expect(await markOf(page, '辅助泵').innerText()).toBe('已安装')
})
