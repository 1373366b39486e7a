/*
 * Names three requests of the sandbox and gives the tests beside it one way to open a request and
 * to read which actions it offers.
 */
import type { Page } from 'playwright-core'
import { openApp, sandbox, type AppOptions } from '../support'

export const curtain = '冲压线安全光幕误动作'
export const meter = '二号空压机加装流量计'
export const leak = '水泵房漏水'

/** Opens a request by its name, and waits for its time line. */
export const openRequest = async (name: string, as: string, { query, ...options }: AppOptions = {}) => {
  const request = await sandbox.row('requests', { name })
  // The options come last and can replace the user or the page, whereas a given query is merged
  // with srId.
  const { page } = await openApp({
    as,
    at: '/pages/sr-detail/view/sr-detail',
    query: { srId: request.id, ...query },
    ...options,
  })
  await page.locator('.request-time-line').waitFor()
  return { page, request }
}

/**
 * Reads the buttons once, in page order, and gives an empty list where there are none. Poll it
 * after an action that changes them.
 */
export const actionsOn = async (page: Page) =>
  (await page.locator('.action-buttons button').allInnerTexts()).map((text) => text.trim())
