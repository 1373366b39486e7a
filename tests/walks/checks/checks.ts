/*
 * Drives a task's check lists for the walks in this folder: it opens the app on a task, enters a
 * group, answers items, saves, and reads back what the sandbox was sent. `openGroup` chains
 * `openTask` and `enter`, so a test starts with the rows on screen. `submit` ends once they are
 * gone, which lets `enter` follow it directly. Taps first wait for the page to be at rest.
 */
import type { Locator, Page } from 'playwright-core'
import type { CheckRecord } from '../../../src/domain/checks/changes'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const pump = '一号循环水泵轴承异响'
export const press = '冲压线点检'
export const round = '水泵房日常巡检'

/**
 * Changes the row in the sandbox instead of tapping through the start dialog; the tests call it
 * before they open the page.
 */
export const start = (name: string) => sandbox.change('tasks', { name }, { status: 'INPRG' })

export const openTask = async (name: string, options: AppOptions = {}) => {
  const { id: woopId } = await sandbox.row('tasks', { name })
  // The options are spread last, so a caller can replace `at`, as the route walk does. A `query`
  // among them would replace `woopId` as well.
  const { page } = await openApp({
    as: 'tech',
    at: '/pages/task-detail/view/task-detail',
    query: { woopId },
    ...options,
  })
  await atRest(page)
  return page
}

/** The page in front; those below it stay in the document. */
export const front = (page: Page) => page.locator('.page-scroller').last()

export const tap = async (place: Page | Locator, name: string) => {
  // A Locator has a `page` method and a Page has none, which tells the two apart.
  await atRest('page' in place ? place.page() : place)
  // Pages below stay in the document, so a button of the same name may exist there too; the last
  // one belongs to the page in front.
  await place.getByRole('button', { name, exact: true }).last().tap()
}

export const line = (page: Page, group: string) => page.getByRole('article', { name: group })
/**
 * The attribute must equal the name, whereas the role name in `line` also matches a part of it.
 */
export const item = (page: Page, name: string) => page.locator(`.check-row[aria-label="${name}"]`)
export const progress = (page: Page) => page.locator('.about .count').innerText()
export const submitButton = (page: Page) => page.getByRole('button', { name: '确认提交' }).last()

/**
 * `at` counts the groups under one heading from 0, so 1 enters the second.
 */
export const enter = async (page: Page, group: string, at = 0) => {
  await atRest(page)
  await line(page, group).locator('button.title').nth(at).tap()
  await page.locator('.check-row').first().waitFor()
  await atRest(page)
}

export const openGroup = async (task: string, group: string, options?: AppOptions) => {
  const page = await openTask(task, options)
  await enter(page, group)
  return page
}

export const type = async (row: Locator, text: string) => {
  await row.getByRole('textbox').first().fill(text)
  // Leaving the field ends the entry; a test that needs text still being typed calls `fill` alone.
  await row.getByRole('textbox').first().blur()
}

/** Saves, and declines the task's offer to complete it. */
export const submit = async (page: Page, name = '确认提交') => {
  await tap(page, name)
  // The rows disappear when the editor closes. `isVisible` below does not wait, so without these
  // two waits it could look before the offer is shown.
  await page.locator('.check-row').first().waitFor({ state: 'detached' })
  await atRest(page)
  if (await page.getByText('是否标记任务完成？').isVisible()) await page.keyboard.press('Escape')
}

/**
 * Callers rely on the order of sending: `[0]` is the first save, `at(-1)` the latest.
 */
export const saves = async () =>
  (await sandbox.sent<{ abc: CheckRecord }>('PostCheckListRecAndLineBatchSave')).map(({ abc }) => abc)
