/*
 * Drives the comprehensive search by typing, by camera and by a simulated handheld, and then the
 * page that shows what a scanned code belongs to. The camera is a film in a temporary folder: its
 * path goes into the browser's arguments as the module loads, and a scanning test must write its
 * code there before it opens the page that scans. Several tests script a single answer, so that
 * the request after it meets the sandbox's ordinary behaviour.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { filmCode } from '../capture/fake-camera'
import { front, lastSent, onPage } from '../steps'
import { atRest, browserArguments, done, openApp, sandbox } from '../support'
import { names, row, searchPage, tap } from './steps'

/**
 * mkdtempSync adds random characters to the prefix, so runs side by side do not share a film.
 */
const folder = mkdtempSync(join(tmpdir(), 'orvane-search-'))
const film = join(folder, 'camera.y4m')
// Chromium reads these switches only when it starts, so they are added while the module loads,
// before a test opens the app. The first one answers the camera's permission prompt without a
// user. The film's path is fixed here, and its content comes later from filmCode.
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

const everyKind = { searchAsset: true, searchLocation: true, searchMaterial: true, searchTask: true }
const field = (page: Page) => page.getByRole('search').getByRole('textbox')
const openSearch = async (query: Record<string, unknown>) => (await openApp({ as: 'tech', at: searchPage, query })).page

test.each([
  ['设备/资产', '循环水泵', '一号循环水泵', 'external-webview'],
  ['位置', '配电', '配电室', 'external-webview'],
  ['物料', 'M-1001', 'M-1001', 'material-detail'],
  ['任务', '跑偏', '-10', 'task-detail'],
])('The search finds and opens %s', async (kind, keyword, shown, detail) => {
  const page = await openSearch(everyKind)
  await field(page).fill(keyword)
  await page.getByText(`在${kind}中搜索`).tap()
  await row(page, shown).tap()
  await onPage(page, detail)
})

test('An asset without an id is left out, and does not end the list', async () => {
  // Twenty rows fill a whole page, and row 0 has a null id, so 19 are shown. A list that judged by
  // the rows it shows would take 19 for a short last page and stop. It has to go by the 20
  // received.
  const rows = Array.from({ length: 20 }, (_, n) => ({ assetId: n ? String(n) : null, assetDisplayName: `表 ${n}` }))
  await sandbox.rules({ path: 'getAssetSearchPage', times: 1, answer: done({ data: rows }) })
  const page = await openSearch(everyKind)
  await field(page).fill('电能表')
  await field(page).press('Enter')
  await expect.poll(() => names(page)).toHaveLength(19)
  // The new words are typed but not submitted. The second page must still be asked for with the
  // old keyword, or two searches would be mixed in one list.
  await field(page).fill('别的')
  await page.locator('.load-more').scrollIntoViewIfNeeded()
  await page.getByText('--列表结束--').waitFor()
  expect(await lastSent('getAssetSearchPage')).toEqual({ size: '20', page: '1', keywords: '电能表' })
})

test('Opened for the stock of storerooms, it scans at once and searches when told to', async () => {
  // The film is written first because scanAuto starts the camera as soon as the page opens.
  await filmCode(film, 'M-1001')
  const page = await openSearch({ searchMaterial: true, onHandW: true, warehouseId: '1,2', scanAuto: true })
  await expect.poll(() => field(page).inputValue()).toBe('M-1001')
  // The scan fills the field and sends nothing. The notice of an empty result must not show yet
  // either, as no search has been made.
  expect(await sandbox.sent('getMaterialSumPage')).toEqual([])
  const nothing = page.getByText('未查询到相关数据')
  expect(await nothing.count()).toBe(0)
  await tap(page, '搜索')
  expect(await lastSent('getMaterialSumPage')).toMatchObject({ keywords: 'M-1001', warehouseId: '1,2' })

  await field(page).fill('M-1001x')
  await tap(page, '搜索')
  await nothing.waitFor()
  await field(page).fill('')
  // With the field emptied, the search button brings a hint to enter something, not a search for
  // everything.
  await page.getByText('搜索', { exact: true }).tap()
  await page.getByText('请输入搜索条件').waitFor()
})

test("A handheld's code fills the field, and the user says where to search", async () => {
  const { page, address } = await openApp({ as: 'tech' })
  await onPage(page, 'main')
  await page.goto(`${address}/?trial`)
  const handheld = page.locator('#Scanning')
  await handheld.getByText('On a handheld').tap()
  await handheld.getByLabel('code', { exact: true }).fill('A 1/2')
  await tap(page, '综合搜索')
  // The search page must be there before the trigger fires, so that the code has a field to land
  // in.
  await field(page).waitFor()
  // dispatchEvent sends the click straight to the element, without the checks for visibility and
  // for what lies on top that a real tap goes through.
  await handheld.locator('.trigger').dispatchEvent('click')
  await page.getByText('在设备/资产中搜索').tap()
  await row(page, '冷冻式干燥机').waitFor()
})

test('The code "A 1/2", scanned at home, shows its asset with three of four tasks', async () => {
  await filmCode(film, 'A 1/2', 'Code128')
  const { page } = await openApp({ as: 'tech' })
  await page.getByRole('button', { name: 'scan' }).tap()
  await onPage(page, 'scan-result')
  await front(page).getByText('查看更多').waitFor()
  await atRest(page)
  // The asset has a line of its own in the same list, so the tasks are counted by their extra
  // class, while the first of all the names is the asset's.
  const tasks = front(page).locator('.record-line.task')
  expect((await names(page))[0]).toContain('冷冻式干燥机')
  expect(await tasks.count()).toBe(3)

  await tap(page, '查看更多')
  // Both counts in one comparison: the fourth task has come, and the button that brought it is
  // gone.
  expect([await tasks.count(), await front(page).getByText('查看更多').count()]).toEqual([4, 0])
  await tap(page, '新增工作单')
  await onPage(page, 'create-wo')
})

test('A clerk may only ask for work on a scanned asset; a failed look-up can be tried again', async () => {
  // Only the first look-up fails, so the tap on the retry notice gets a real answer.
  await sandbox.rules({ path: 'getAssetDetailOne', times: 1, status: 500 })
  const query = { scanResult: { assetNumber: 'A-2003', asset_number: 'A-1001' }, targetType: 'ASSET' }
  const { page } = await openApp({ as: 'clerk', at: '/pages/scan-result/scan-result', query })
  await tap(page, '加载失败，点击重试')
  // toEqual on the whole list of buttons shows that a clerk is offered this one and no other.
  expect(await page.locator('.offers button').allInnerTexts()).toEqual(['新增报修/工作申请单'])
  await row(page, '水泵房漏水').tap()
  await onPage(page, 'sr-detail')
})
