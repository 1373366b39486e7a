/*
 * Exercises the list pickers and date wheels on trial pages, from opening a field to the value it
 * shows afterwards. The small helpers look inside the open dialog, and `queries` reads from the
 * sandbox's log what the lists asked the server for. Several tests control timing: they fail a
 * request, hold one back or scroll page by page, and then check which rows are left.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { holdBack } from '../steps'
import { openApp, sandbox } from '../support'

interface FormQuery {
  filters: string[]
  size: number
  page: number
  filter?: string
  keyword?: string
}

const trial = async (options: Parameters<typeof openApp>[0] = {}) => {
  const { page } = await openApp({ path: '/?trial=Pickers,Dates,Lists', ...options })
  return page
}
/**
 * Labels match by part of their text, so the first line that contains one is taken.
 */
const open = (page: Page, label: string) => page.locator('.edit-line', { hasText: label }).first().tap()
const valueOf = (page: Page, label: string) => page.locator('.edit-line', { hasText: label }).first().locator('.value')
const search = (page: Page) => page.locator('[role=dialog] input')
/**
 * Rows carry `aria-checked` whether they are chosen or not; `chosen` narrows this to the marked
 * ones.
 */
const rows = (page: Page) => page.locator('[role=dialog] [aria-checked]:visible')
const chosen = (page: Page) => page.locator('[role=dialog] [aria-checked=true]:visible')
const confirm = (page: Page) => page.getByRole('dialog').getByText('确认提交').tap()

/** What the pickers have asked for. */
const queries = async () =>
  (await sandbox.log()).filter(({ path }) => path.includes('getCommonDataList')).map(({ body }) => body as FormQuery)

test('A search in an ERP form asks for whole matches in one page, and its rows can be chosen', async () => {
  const page = await trial()
  await open(page, 'tovaListPicker')
  await search(page).fill('kg')
  await rows(page).getByText('千克').tap()
  // The percent signs look for the keyword anywhere in a name or number. The size of 1000 takes
  // the result in one page.
  expect((await queries()).at(-1)).toMatchObject({ filters: ['name CS %kg% or number CS %kg%'], size: 1000 })
  await confirm(page)
  await expect.poll(() => valueOf(page, 'tovaListPicker').innerText()).toBe('千克')
})

test('A keyword stays a keyword, whatever it is made of', async () => {
  const page = await trial()
  for (const label of ['tovaListPicker', 'tovaListLov']) {
    await open(page, label)
    await rows(page).first().waitFor()
    // The quote and the condition would bring rows if they were read as part of the filter. As a
    // plain keyword they match nothing.
    await search(page).fill("' or 1 eq 1")
    await page.getByRole('dialog').getByText('未查询到相关数据').waitFor()
    expect(await rows(page).count()).toBe(0)
    await page.getByRole('dialog').getByLabel('close').tap()
    // The old dialog must be gone before the next picker opens, or the helpers could find its
    // rows.
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
})

test('Rows of an older keyword never show', async () => {
  const page = await trial()
  await open(page, 'tovaListLov')
  await rows(page).first().waitFor()
  // Set up after the first rows have arrived, so the request held back is the one for `m`.
  const older = await holdBack(page, /getCommonDataList/)
  await search(page).pressSequentially('m')
  // Waiting until that request is out keeps the two letters from being searched for together.
  await older.asked
  await search(page).pressSequentially('2')
  await rows(page).getByText('平方米').waitFor()
  // The newer request carries the whole keyword `m2`, and its row is already shown while the older
  // answer is still held.
  expect((await queries()).at(-1)).toMatchObject({ filter: 'name CS m2 or number CS m2', keyword: 'm2', size: 20 })
  // The late answer for `m` now arrives and must not replace the row for `m2`.
  older.release()
  expect(await rows(page).allInnerTexts()).toEqual([expect.stringContaining('m2')])
})

test('A page that failed can be asked for again, and nothing covers the screen meanwhile', async () => {
  const page = await trial()
  await sandbox.rules({ path: 'getCommonDataList', times: 1, status: 500 })
  await open(page, 'tovaListPicker')
  // The failure rule works once, so tapping the message asks again and succeeds.
  await page.getByRole('dialog').getByText('加载失败').tap()
  await rows(page).getByText('千克').waitFor()
  expect(await page.locator('.loading-layer').count()).toBe(0)
})

test('A fixed list comes in pages of 20 up to its end', async () => {
  const page = await trial()
  await open(page, '45 rows')
  // A set keeps each count once, in the order first seen, however often the poll meets it.
  const counts = new Set<number>()
  await expect
    .poll(async () => {
      counts.add(await rows(page).count())
      // Bringing the last row into view is what loads the next page.
      await rows(page).last().scrollIntoViewIfNeeded()
      return page.getByRole('dialog').getByText('--列表结束--').count()
    })
    .toBe(1)
  // The poll may miss a stage that passes quickly, so just the stages seen are expected. A count
  // such as 30, or a wrong order, still fails.
  expect([...counts]).toEqual([20, 40, 45].filter((count) => counts.has(count)))
  expect(await rows(page).count()).toBe(45)
})

test('Only the elements that were chosen are marked, and a cancelled choice changes nothing', async () => {
  const page = await trial()
  await open(page, 'tovaMultiPicker')
  await chosen(page).first().waitFor()
  // `Dark Red` contains `Red`, and both are marked because both were chosen, not because the texts
  // overlap.
  expect(await chosen(page).allInnerTexts()).toEqual(['Red', 'Dark Red'])
  await rows(page).getByText('Blue').tap()
  await page.getByRole('dialog').getByText('取消').tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  // Blue was tapped but the dialog was cancelled, so the field keeps its two colours.
  expect(await valueOf(page, 'tovaMultiPicker').innerText()).toBe('Red,Dark Red')
  await open(page, 'tovaMultiPicker')
  await rows(page).getByText('Green').tap()
  await rows(page).getByText('Dark Red').tap()
  await confirm(page)
  // Green was added and Dark Red taken off, which leaves Red and Green.
  await expect.poll(() => valueOf(page, 'tovaMultiPicker').innerText()).toBe('Red,Green')
})

/** The texts on each wheel. */
const wheels = (page: Page) =>
  page
    .getByRole('dialog')
    .locator('.van-picker-column')
    .evaluateAll((columns) =>
      columns.map((column) => [...column.querySelectorAll('li')].map((entry) => entry.textContent!.trim())),
    )

test("Date wheels stand in the order of the user's format, and the result does not follow it", async () => {
  const page = await trial({ storage: { 'date-format': 'dd/mm/yyyy', 'time-format': 'HH:mm:ss' } })
  await open(page, 'date')
  // The columns are read from left to right, so with dd/mm/yyyy the days come first: 31 of them,
  // then 12 months and 121 years.
  const [days, months, years] = await wheels(page)
  expect([days!.length, months!.length, years!.length]).toEqual([31, 12, 121])
  await page.getByRole('dialog').getByText('09', { exact: true }).first().tap()
  await page.getByRole('dialog').getByText('确定').tap()
  // The ninth is shown with the year first, although the wheels began with the day.
  await expect.poll(() => valueOf(page, 'date').innerText()).toBe('2024/05/09')
})

test('A start limit leaves the rest of its day, and Back closes the wheels', async () => {
  const page = await trial({ storage: { 'time-format': 'HH:mm:ss' } })
  await open(page, '10:30 to 13:20')
  // The first three columns hold the date and are skipped. The 21 minutes are 0 to 20, as the end
  // of 13:20 allows in hour 13; hour 10 would offer 30 to 59.
  const [, , , hours, minutes] = await wheels(page)
  expect([hours, minutes!.length]).toEqual([['10', '11', '12', '13'], 21])
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  // Back closed the wheels alone; the page under them is still there.
  expect(await page.locator('#Dates').count()).toBe(1)
})
