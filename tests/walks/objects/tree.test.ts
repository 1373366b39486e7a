/*
 * Walks the picker for places and assets, opened from a trial page, and reads the choice with
 * answered. goDown opens the picker and taps one row per level; path reads the buttons of the path
 * bar, and below leaves out the first of them. Lists and path change after requests, so many
 * checks poll or wait for a row before they judge a count. Some tests also fail or hold requests
 * through the sandbox, to see retries and late answers.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { button, holdBack, press, sheet } from '../steps'
import { atOnce, sandbox } from '../support'
import { answered, openTrial, row } from './trial'

const goDown = async (page: Page, ...names: string[]) => {
  await page.getByText('locationAssetPickerNew').tap()
  for (const name of names) await row(page, name).tap()
}
const path = (page: Page) => sheet(page).locator('.path-bar button').allInnerTexts()
/**
 * The first button stands above the levels that goDown taps, so three levels down give a list of
 * three.
 */
const below = async (page: Page) => (await path(page)).slice(1)

test('Three levels down the path shows; another order asks first, and Cancel keeps the level', async () => {
  const page = await openTrial()
  await goDown(page, '一号厂房', '冲压线')
  // count() does not wait, so this button is awaited first. Otherwise a level that is still
  // loading would pass the next check as well.
  await button(page, '展开').waitFor()
  expect(await row(page, '下料工位').count()).toBe(0)
  await row(page, '拉深工位').tap()
  await expect.poll(() => below(page)).toEqual(['一号厂房', '冲压线', '拉深工位'])

  const reorder = async (answer: string) => {
    await sheet(page).getByText('排序:').tap()
    await button(page, '位置名称/标识降序排列').tap()
    await page.getByText('所有位置将重新排序').waitFor()
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).tap()
    await page.getByRole('alertdialog').waitFor({ state: 'detached' })
  }
  await reorder('取消')
  expect(await below(page)).toHaveLength(3)
  // Reordering returns to the top level, listed downwards as L3, L2, L1, yet 拉深工位 stays chosen and
  // can still be confirmed.
  await reorder('确定')
  await expect.poll(() => sheet(page).locator('.drill-row .title').allInnerTexts()).toEqual(['L3', 'L2', 'L1'])

  await button(page, '确定').tap()
  expect(await answered(page)).toMatchObject({ locationName: '拉深工位', locationNumber: 'L1-A-2', assetId: null })
})

test('An asset that is down shows its open request first, also after a visit to it; with nothing open it is taken at once', async () => {
  const page = await openTrial()
  await goDown(page, '动力站', '水泵房', '一号循环水泵')
  await sheet(page).getByText('已停用').waitFor()
  await sheet(page).getByText('已隐藏由以上申请单产生的工作单').waitFor()
  expect(await sheet(page).getByText('一号循环水泵轴承异响').count()).toBe(0)
  await sheet(page).getByText('水泵房漏水').tap()
  // The visit to the request hides the picker's question. Going back must bring the question
  // again, and leaving it must not tick the asset.
  await button(page, '退出，无需创建').waitFor({ state: 'hidden' })
  await page.goBack()
  await button(page, '退出，无需创建').tap()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1)
  expect(await row(page, '一号循环水泵').getAttribute('aria-checked')).toBe('false')

  await row(page, '补水泵').tap()
  // No 确定 is pressed here: the tap alone has to give the answer.
  expect(await answered(page)).toMatchObject({ assetName: '补水泵', managementClassName: '机械' })
})

test('A level of which it is not known where it leads is asked for again', async () => {
  const page = await openTrial()
  // The check fails once, so the picker cannot tell what lies below. After the retry the rows must
  // lead down as usual.
  await sandbox.rules({ path: 'postCheckLocationChildrenInfo', times: 1, status: 502 })
  await page.getByText('locationAssetPickerNew').tap()
  await sheet(page).getByText('点击重试').tap()
  await row(page, '一号厂房').tap()
  await row(page, '冲压线').waitFor()
})

test('A long level comes page by page, a failed page again; the picker reopens at its last choice in its last view', async () => {
  const page = await openTrial()
  // page=1 is the second page, so the first 20 rows load normally. Bringing row 20 into view asks
  // for the next page, which fails once and is then asked for again with the same number.
  await sandbox.rules({ path: 'page=1', times: 1, status: 502 })
  await goDown(page, '动力站', '计量间')
  await row(page, '电能表 20').evaluate((last) => last.scrollIntoView())
  await sheet(page).getByText('点击重试').tap()
  await row(page, '电能表 24').waitFor()
  expect((await sandbox.sent('getAssetTree')).at(-1)).toMatchObject({ page: '1', assetCount: '20' })
  await row(page, '电能表 03').tap()
  // The view is switched just before confirming, because the picker must open next time in the
  // tree, where more rows come by a button and not by scrolling.
  await sheet(page).getByRole('tab', { name: '层次树' }).tap()
  await button(page, '确定').tap()
  await answered(page)

  await page.getByText('… at the last choice').tap()
  await sheet(page).locator('.choice-footer', { hasText: '电能表 03' }).waitFor()
  await button(page, '加载更多').tap()
  await row(page, '电能表 24').waitFor()
  await row(page, '计量间').tap()
  await row(page, '电能表 01').waitFor({ state: 'detached' })
  await page.goBack()
  await sheet(page).waitFor({ state: 'detached' })
})

test('A picker that is closed while it loads goes no further down, and masks nothing', async () => {
  const page = await openTrial()
  await goDown(page, '动力站', '水泵房')
  await button(page, '确定').tap()
  await answered(page)
  // Requests are counted from here, so that those made while choosing 水泵房 stay out of the final
  // count.
  const before = (await sandbox.log()).length
  const level = await holdBack(page, /getAssetTree/)
  await page.getByText('… at the last choice').tap()
  await level.asked
  await page.getByRole('status').getByText('加载中').first().waitFor()
  await atOnce(() => page.keyboard.press('Escape'))
  await sheet(page).waitFor({ state: 'detached' })
  // The answer arrives only after the picker is gone. Going further down would show as a second
  // getAssetTree request.
  level.release()
  expect(await sandbox.sent('getAssetTree', before)).toHaveLength(1)
})

test('A search keeps to its scope, draws its keyword as text, and colours the right asset', async () => {
  const page = await openTrial()
  await goDown(page, '动力站')
  const field = sheet(page).getByRole('textbox')
  await row(page, '水泵房').waitFor()
  await field.fill('<b>泵</b>')
  // Drawn as markup, the tags would vanish from the text and this wait would fail.
  await sheet(page).getByText('在全局范围内搜索：<b>泵</b>').waitFor()
  await field.fill('泵')
  await sheet(page).getByText('在当前位置').tap()
  await row(page, '补水泵').getByText('故障').waitFor()
  expect(await row(page, '消防泵').locator('.state').count()).toBe(0)
  expect(await row(page, '主油泵').count()).toBe(0)

  await field.fill('地坑')
  // The search starts under 动力站 but the hit lies under 一号厂房, so the path has to be built anew from
  // the top.
  await field.press('Enter')
  await row(page, 'L1-A-2-P').tap()
  await expect.poll(() => below(page)).toEqual(['一号厂房', '冲压线', '拉深工位', '地坑'])
})

test('A picker of places alone takes a found place at once', async () => {
  const page = await openTrial(['showAsset', 'enableAsset'])
  await goDown(page)
  await sheet(page).getByRole('textbox').fill('水泵')
  await page.keyboard.press('Enter')
  await row(page, '水泵房').tap()
  expect(await answered(page)).toMatchObject({ locationName: '水泵房', siteId: '', assetId: '' })
})

test('A locked tree holds its place alone, and is searched inside it', async () => {
  const page = await openTrial()
  await goDown(page, '动力站', '空压机房')
  await button(page, '确定').tap()
  const { locationId } = await answered(page)
  await page.getByRole('checkbox', { name: 'lockLocation' }).tap()
  await page.getByText('… at the last choice').tap()
  await row(page, '二号螺杆空压机').waitFor()
  expect(await sandbox.sent('getLocationAllParentList')).toEqual([{ locationId }])
  await sheet(page).getByText('返回上级').tap()
  // Going up from a locked place shows that place alone, without its neighbours.
  await expect.poll(() => sheet(page).locator('.drill-row .title').allInnerTexts()).toEqual(['L2-A'])
  await sheet(page).getByRole('textbox').fill('机')
  await page.keyboard.press('Enter')
  await row(page, '一号螺杆空压机').waitFor()
  expect(await sandbox.sent('PostLocationAndAssetListPage')).toMatchObject([{ parentLocationId: locationId }])
})

test('A class leaves the places that lead to its assets, and limits the search too', async () => {
  const page = await openTrial()
  await goDown(page)
  await row(page, '一号厂房').waitFor()
  await press(page, /专业归类：/, '消防')
  expect(await sheet(page).locator('.drill-row .title').allInnerTexts()).toEqual(['L2'])

  await sheet(page).getByRole('textbox').fill('泵')
  await sheet(page).getByText('在全局范围内搜索').tap()
  // This row is awaited first, so that the missing pump is judged on loaded results.
  await row(page, '消防泵').waitFor()
  expect(await row(page, '一号循环水泵').count()).toBe(0)
})
