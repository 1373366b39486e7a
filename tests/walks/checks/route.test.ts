/*
 * Walks an inspection route and the places tied to checks: signing in by code, binding a group to
 * a device, listing an object group, and answering by scan or map. The browser's fake camera plays
 * one film file that the tests share, and `filmCode` writes the code to be scanned into it before
 * the scanner opens. The arguments are set while the module loads, ahead of the first `openApp`,
 * and the folder is removed when the tests are done.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { filmCode } from '../capture/fake-camera'
import { located } from '../steps'
import { atRest, browserArguments, openApp, sandbox } from '../support'
import { enter, item, line, openGroup, openTask, press, round, saves, start, submit, tap } from './checks'

const folder = mkdtempSync(join(tmpdir(), 'orvane-route-'))
const film = join(folder, 'camera.y4m')
// Chromium takes these at launch, so they must be in the list before a browser starts. The path
// stays the same, and each test changes just the film behind it.
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

const point = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

test('A locked route is walked in its order, and a point shows its own checks only', async () => {
  await start(round)
  const page = await openTask(round, { at: '/pages/task-detail/view/task-operation/work-route' })
  // The pump comes after the pump room on this route, so trying it first is refused.
  await tap(point(page, '一号循环水泵'), '未巡视')
  await page.getByText('请按顺序进行巡检').waitFor()
  await tap(page, '确定')

  // This code belongs to no point of the route: the app must say so and send no sign-in.
  await filmCode(film, 'elsewhere')
  await tap(point(page, '水泵房'), '未巡视')
  await atRest(page)
  await page.getByRole('button', { name: '扫码签到' }).tap()
  await page.getByText('与巡检信息不匹配').waitFor()
  await tap(page, '确定')
  expect(await sandbox.sent('postSignInSave')).toEqual([])

  // The right code is the id of the location. The scanner is closed and opened again after
  // filming, so that the camera starts on the new film.
  await filmCode(film, (await sandbox.row('locations', { number: 'L2-B' })).id)
  await tap(page, 'close')
  await atRest(page)
  await page.getByRole('button', { name: '扫码签到' }).tap()
  await page.getByRole('button', { name: '下一步' }).waitFor()
  // The sign-in succeeds but reading the route afterwards fails once. The message is itself the
  // button that reads it again, without a second sign-in step.
  await sandbox.rules({ path: 'getAssetLocGroupsDetail', times: 1, status: 502 })
  await tap(page, '下一步')
  await tap(page, '已提交成功，但最新内容未能加载，点击重试')
  await point(page, '水泵房').getByText('已巡视').waitFor()

  await point(page, '水泵房').getByText('相关').tap()
  await enter(page, '泵房环境')
  await tap(item(page, '地面无积水'), '正常')
  await submit(page)
  await line(page, '泵房环境').getByText('完成1项').waitFor()
  // A single article means that groups of other points are left out.
  expect(await page.getByRole('article').count()).toBe(1)
})

test('A group is bound to a member of what the task covers; the next group sees it taken', async () => {
  await start(round)
  const page = await openGroup(round, '泵组巡检')
  await page.locator('.about').getByText('位置/设备').tap()
  await atRest(page)
  await page.getByRole('radio', { name: '一号循环水泵' }).tap()
  await submit(page)
  // The group stands twice under its heading; 1 enters the second, whose choice must show what the
  // first has taken.
  await enter(page, '泵组巡检', 1)
  await page.locator('.about').getByText('位置/设备').tap()
  await page.getByRole('radio').last().getByText('已绑定其他检查项').waitFor()
})

test('The members of an object group are listed without the disabled one', async () => {
  const [group] = await sandbox.rows('objectGroups')
  const at = '/pages/task-detail/view/task-operation/asset-location-groups'
  const { page } = await openApp({ as: 'tech', at, query: { assetLocationId: group!.id } })
  await page.getByText('消防泵').waitFor()
  // The enabled pump is already on screen, so the list has loaded and a count of 0 is a real
  // absence.
  expect(await page.getByText('一号螺杆空压机').count()).toBe(0)
  await atRest(page)
  await page.getByText('消防泵').tap()
  const { id } = await sandbox.row('assets', { number: 'A-2005' })
  // Tapping a member opens a frame whose address carries the kind and id of that asset.
  await page.locator(`iframe[src*="nodeType=asset&nodeId=${id}"]`).waitFor()
})

test('A scanned code and a place on the map answer their items', async () => {
  await start(press)
  // Filmed before the app opens, as the scan reads the code directly from the camera. The space
  // and slash must survive into the saved value.
  await filmCode(film, 'DIE 7/2')
  const page = await openGroup(press, '液压机点检', located)
  await tap(item(page, '模具编号'), '扫码')
  await item(page, '模具编号').getByText('重新扫码').waitFor()
  await tap(item(page, '废油存放位置'), '获取位置')
  await tap(page.getByRole('dialog', { name: '选择地点' }), '确定')
  await item(page, '废油存放位置').getByText('重新定位').waitFor()
  await submit(page)
  const [code, place] = (await saves())[0]!.checklistRecLines
  expect(code!.value).toBe('DIE 7/2')
  // The house number depends on the position, so any digits will do.
  expect(place!.value).toMatch(/^湖南省长沙市岳麓区泵站路\d+号$/)
  // The shown address is also sent as its own field. A precision of 1 accepts latitudes less than
  // 0.05 away, roughly 28.14 to 28.24.
  expect(place).toMatchObject({ addressName: place!.value, latitude: expect.closeTo(28.19, 1), country: '中国' })
})
