/*
 * Gives the list tests their page addresses and the small steps they share. A test opens a page
 * with openList, works it with openPanel and tap, and reads it through names and row. The steps
 * that open or tap return only once the page is at rest, so a reading straight after them needs no
 * waiting of its own. Lines and texts are sought in the front page unless a caller narrows it.
 */
import type { Page } from 'playwright-core'
import { front } from '../steps'
import { atRest, openApp, type AppOptions } from '../support'

export const taskList = '/pages/task-list/view/task-list'
export const myTasks = '/pages/woop-list/view/woop-list'
export const searchPage = '/pages/comprehensive-search/view/comprehensive-search'
export const cardList = (kind: string) => `/pages/classification-task-list/view/classification-${kind}-list`

export const names = (page: Page) => front(page).locator('.record-line .name').allTextContents()
/**
 * hasText matches part of a line, so "点检 4" would also fit "点检 40". The first match is taken.
 */
export const row = (page: Page, name: string) => front(page).locator('.record-line', { hasText: name }).first()

export const openList = async (at: string, options: AppOptions = {}) => {
  // The options come last and override the defaults: `{ as: 'clerk' }` replaces the manager.
  const { page } = await openApp({ as: 'manager', at, ...options })
  await page.locator('.list-rows').waitFor()
  await atRest(page)
  return page
}

/** Taps what has exactly this text, and waits for what comes of it. */
export const tap = async (page: Page, text: string, within = front(page)) => {
  // Where the same text stands more than once, the last in document order is tapped. Pass `within`
  // when that is not the one meant.
  await within.getByText(text, { exact: true }).last().tap()
  await atRest(page)
}

export const openPanel = async (page: Page, head: 'status' | 'order' | 'more') => {
  await page.locator(`.head.${head}`).tap()
  await atRest(page)
  return page.getByRole('dialog')
}

/**
 * The browser limits scrollTop to the greatest possible value, so a huge number such as 1e6 means
 * the very end.
 */
export const scrollTo = (page: Page, top: number) =>
  front(page)
    .locator('.page-scroller')
    .evaluate((scroller, to) => void (scroller.scrollTop = to), top)
