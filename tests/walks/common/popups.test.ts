/*
 * Tests what lies over or around a page: stacked sheets, the way back through them, and the home
 * page's tab bar with its create menu. The sheet tests start from `openTrial` and compare the page
 * number shown in front. The tab bar tests start from `openHome`, which gives the user rights and
 * tabs before signing in. Helpers look in the front page, since pages below it may hold the same
 * names.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { id } from '../../../sandbox/data/values'
import { drag, front } from '../steps'
import { atRest, done, openApp, sandbox, signIn, tab } from '../support'

/**
 * The match is exact because `Sheet` would also fit the button `Upper sheet`.
 */
const tapIn = (page: Page, name: string) => front(page).getByRole('button', { name, exact: true }).tap()
const sheet = (page: Page, name: string) => front(page).getByRole('dialog', { name })
const depth = (page: Page) =>
  front(page)
    .getByText(/^Page \d/)
    .innerText()

const openTrial = async () => {
  const { page } = await openApp({ path: '/?trial=Popups,Bars,Pages' })
  await front(page).getByText('Page 1').waitFor()
  return page
}

const goDeeper = async (page: Page) => {
  const before = await depth(page)
  await tapIn(page, 'Open a page')
  // The new page takes a moment to come to the front, so the step is done when the number has
  // changed.
  await expect.poll(() => depth(page)).not.toBe(before)
}

const openSheet = async (page: Page, name: string, button: string) => {
  await tapIn(page, button)
  await sheet(page, name).waitFor()
}

test('Back closes the upper sheet, then the lower one, then leaves the page', async () => {
  const page = await openTrial()
  await goDeeper(page)
  await openSheet(page, 'Lower sheet', 'Sheet')
  await openSheet(page, 'Upper sheet', 'Upper sheet')

  await page.goBack()
  await sheet(page, 'Upper sheet').waitFor({ state: 'detached' })
  expect(await sheet(page, 'Lower sheet').isVisible()).toBe(true)
  await page.goBack()
  await sheet(page, 'Lower sheet').waitFor({ state: 'detached' })
  expect(await depth(page)).toContain('Page 2')
  await page.goBack()
  await expect.poll(() => depth(page)).toContain('Page 1')
})

test('After a page was left by code with its sheet open, the first Back works', async () => {
  const page = await openTrial()
  await goDeeper(page)
  await goDeeper(page)
  await openSheet(page, 'Lower sheet', 'Sheet')
  // The test stands on page 3 with a sheet open and lands on page 2. A step in the history left
  // over from the sheet would use up the next Back, and page 1 would not appear.
  await tapIn(page, 'Leave by code')
  await expect.poll(() => depth(page)).toContain('Page 2')
  await page.goBack()
  await expect.poll(() => depth(page)).toContain('Page 1')
})

test('A finger scrolls a sheet, and closes it only by a quick drag from the left edge', async () => {
  const page = await openTrial()
  await openSheet(page, 'Lower sheet', 'Sheet')
  await atRest(page)
  const line = front(page).getByText('Line 5', { exact: true })
  const before = (await line.boundingBox())!.y
  // The finger moves up 200 pixels; the line has to follow by more than 100.
  await drag(page, [200, 600], [200, 400])
  await expect.poll(async () => (await line.boundingBox())!.y).toBeLessThan(before - 100)

  // A drag of 120 pixels that starts at 60 is too far from the edge to close the sheet. The one
  // below is half as long but starts at 30, and it does.
  await drag(page, [60, 400], [180, 400])
  expect(await sheet(page, 'Lower sheet').isVisible()).toBe(true)
  await drag(page, [30, 400], [90, 400])
  expect(await sheet(page, 'Lower sheet').count()).toBe(0)
})

interface User {
  rights: string[]
  configEntry?: object[]
}

/** Signs in as a maintainer with five tabs. */
const openHome = async ({ rights, configEntry }: User) => {
  const { page, stored } = await openApp()
  const user = {
    id: '1',
    userLang: 'zh_CN',
    workcenters: [{ sitp_id: id('sites', 1), workcenterId: '1', workcenterPeopleId: '1', tova_type: '' }],
    userAccessInfo: rights.map((appCode) => ({ appCode, permission: { add: true, view: true } })),
    configEntry,
  }
  // `at` counts from 0 and the labels from 1, so the first tab is `tab 1`.
  const tabs = ['HOME', 'WO', 'INV', 'ROSTER', 'USER'].map((app, at) => tab(at, app, 'web/roster', `tab ${at + 1}`))
  // The answers have to be in place before the sign-in, because the home page is built from the
  // user's rights and these tabs.
  await sandbox.rules(
    { path: 'getUserInfo', answer: done(user) },
    { path: 'getAppGlobalConfig', answer: done({ bAppGlobalConfigEntryDTOS: tabs }) },
  )
  await signIn(page)
  await page.waitForSelector('[data-path="pages/main/main"] .tab-bar')
  return { page, stored }
}

const barTexts = (page: Page) => front(page).locator('.tab-bar button').allInnerTexts()
const menuTexts = (page: Page) => front(page).locator('.create-menu button').allInnerTexts()

test('The create button stands between the tabs and has a position of its own', async () => {
  const { page, stored } = await openHome({ rights: ['SR', 'WO_MAINT'] })
  // The empty text is the create button, which stands after the third tab.
  expect(await barTexts(page)).toEqual(['tab 1', 'tab 2', 'tab 3', '', 'tab 4', 'tab 5'])

  await tapIn(page, 'create')
  // Each of the two rights brings one entry to the menu; tapping the same button again closes it.
  await expect.poll(() => menuTexts(page)).toEqual(['报修/工作申请单', '工作单'])
  await tapIn(page, 'create')
  await expect.poll(() => menuTexts(page)).toEqual([])

  await tapIn(page, 'tab 5')
  await page.waitForSelector('[data-path="pages/mine/mine"]')
  // The create button takes a place in the count: tabs 1 to 3 have 0 to 2, the button 3, tab 4 has
  // 4 and tab 5 has 5.
  expect(await stored('tab-bar-index')).toBe(5)
  expect(await front(page).locator('.tab.selected').innerText()).toBe('tab 5')
})

test('Who may create nothing has no create button', async () => {
  const { page, stored } = await openHome({ rights: [] })
  expect(await barTexts(page)).toEqual(['tab 1', 'tab 2', 'tab 3', 'tab 4', 'tab 5'])
  await tapIn(page, 'tab 5')
  await page.waitForSelector('[data-path="pages/mine/mine"]')
  // Without the create button the same tab is stored as 4.
  expect(await stored('tab-bar-index')).toBe(4)
})

test('The form gets the default types of a module whole, whatever they are called', async () => {
  const module = { appCode: 'WO_MAINT', baseApp: 'WO_MAINT', appName: '研发工单', visible: true, homeVisable: true }
  // In an address, `&` and `#` would cut the name short unless they were encoded. The id has 19
  // digits, more than a number can hold exactly, so it stays a string.
  const defWoType = [{ id: '1900000000000000001', name: 'R&D #2' }]
  const { page } = await openHome({ rights: ['WO_MAINT'], configEntry: [{ ...module, defWoType }] })
  await tapIn(page, 'create')
  await tapIn(page, '研发工单')
  await page
    .locator('[data-path="pages/tova-create/view/create-wo"]')
    .getByText('当前区域没有创建R&D #2工作单的权限')
    .waitFor()
  await page.goBack()
  await page.goBack()
  // Six buttons are the five tabs and the create button, so the home page is in front again, with
  // its menu closed.
  await expect.poll(() => barTexts(page)).toHaveLength(6)
  await expect.poll(() => menuTexts(page)).toEqual([])
})
