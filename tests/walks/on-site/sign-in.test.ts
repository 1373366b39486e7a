import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { filmCode } from '../capture/fake-camera'
import { browserArguments, expectFault, sandbox } from '../support'
import { openTask, press } from './on-site'

const folder = mkdtempSync(join(tmpdir(), 'orvane-camera-'))
const film = join(folder, 'camera.y4m')
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
beforeAll(() => filmCode(film, 'B-7'))
afterAll(() => rmSync(folder, { recursive: true }))

const onSite = { permissions: ['geolocation', 'camera'], geolocation: { latitude: 28.2, longitude: 112.9 } }
const card = (page: Page, name: string) => page.getByRole('region', { name })
const steps = async () =>
  (await sandbox.sent<{ type: string }>('PostWorkOrderOperationUpdateApi')).map(({ type }) => type)

test('A start needs every way that is offered; what the server has taken is not sent again', async () => {
  const { page } = await openTask('液压机更换密封件', onSite)
  await press(page, '开始任务')
  await page.getByText('确认，可并行处理当前任务').tap()
  await press(page, '开始当前任务')

  expectFault(/has not kept the file/)
  await sandbox.rules({ path: 'uploadFile.do', times: 1, answer: { success: true } })
  await press(page, '拍照签到')
  await press(page, 'take photo')
  await page.getByText('照片读取失败，请重试').waitFor()
  expect(await page.locator('.photo-grid img').count()).toBe(0)
  await press(page, /^拍照$/)
  await press(page, 'take photo')
  await press(card(page, '拍照签到'), /^签到$/)
  const position = card(page, '位置签到')
  await position.getByText('泵站路').waitFor()
  await sandbox.rules({ path: 'getMapAMapRegeoGeo', times: 1, answer: { success: false, message: '地图服务繁忙' } })
  await press(position, 'refresh')
  await press(page, '确定')
  await position.getByText('未能查到所在地址，请刷新').waitFor()
  await press(position, 'refresh')
  await position.getByText('泵站路').waitFor()
  await press(position, /^签到$/)
  await card(page, '安全确认').getByText('不低于 300 lx').waitFor()
  expect(await page.getByRole('button', { name: '下一步' }).count()).toBe(0)
  await page.getByText('确认上述条件均已满足').tap()
  await press(page, '开始作业')

  await sandbox.rules(
    { path: 'postSignInSave', times: 1, delayMs: 1 },
    { path: 'postSignInSave', times: 1, answer: { success: false, message: '服务繁忙' } },
  )
  await press(page, '下一步')
  await page.getByText('已完成：拍照签到').waitFor()
  await press(page, '确定')
  await press(page, '确定')
  expect(await steps()).toEqual([])

  await sandbox.rules({ path: 'PostWorkOrderOperationUpdateApi', times: 1, status: 502 })
  await press(page, '下一步')
  await press(page, '确定')
  await press(page, '确定')
  await press(page, '下一步')
  await press(page, '仍要提交')
  await page.locator('.object-header .pill', { hasText: '处理中' }).waitFor()
  expect(await steps()).toEqual(['start', 'start'])
  expect(await sandbox.sent('postSignInSave')).toMatchObject([
    { type: 'PHOTO', seq: 0 },
    { type: 'POSITION' },
    { type: 'POSITION', seq: 0, mapLocation: { description: expect.stringContaining('泵站路') } },
  ])
  expect(await sandbox.sent('postFileLogSave')).toMatchObject([{ attachmentInfo: [{ description: '签到照片' }] }])
})

test('Who joins scans the right object and enters once, also when his sign-in is refused at first', async () => {
  const { page } = await openTask('液压机主油泵振动偏大')
  await press(page, '填写工时投入')
  await page.getByRole('button', { name: '扫码签到' }).tap()
  await page.getByText('工作对象不符').waitFor()
  await filmCode(film, 'A-1002')
  await card(page, '扫码签到').getByRole('button').tap()
  await card(page, '扫码签到').waitFor({ state: 'hidden' })

  await sandbox.rules({ path: 'postSignInSave', times: 1, answer: { success: false, message: '服务繁忙' } })
  await press(page, '下一步')
  await press(page.getByRole('dialog', { name: '工时记录' }), '确定')
  await press(page, '确定')
  await press(page, '确定')
  await sandbox.rules({ path: 'PostWorkOrderOperationUpdateApi', times: 1, answer: { success: false } })
  await press(page, '下一步')
  await press(page, '确定')
  await press(page, '确定')
  await press(page, '下一步')
  await expect.poll(steps).toEqual(['join_start', 'join_start'])
  const [entry, ...again] = await sandbox.sent('postWoLaborEnter')
  expect(again).toEqual([])
  expect((await sandbox.sent('postSignInSave'))[1]).toMatchObject({
    scanResult: 'A-1002',
    seq: 1,
    createTime: entry!.startTime,
  })
})
