import type { Locator, Page } from 'playwright-core'
import { pullDown } from '../steps'
import { atRest, openApp, type AppOptions } from '../support'

export const press = '液压机更换密封件'

export const openAt = async (at: string, options: AppOptions = {}) => {
  const { page } = await openApp({ as: 'tech', at: `/pages/${at}`, ...options })
  // A busy machine takes its time over the first page.
  await page.locator('.nav-bar').first().waitFor()
  await atRest(page)
  return page
}

export const openInventory = (options?: AppOptions) => openAt('inventory/view/inventory', options)

/** What the page in front shows of a kind. */
export const shown = (page: Page, selector: string, hasText?: string) =>
  page.locator('.page-frame:not(.covered)').locator(selector, { hasText }).filter({ visible: true })

export const touch = async (target: Locator) => {
  await target.tap()
  await atRest(target.page())
}

export const refresh = async (page: Page) => {
  await pullDown(page)
  await atRest(page)
}
