import type { Page } from 'playwright-core'
import type { LocationAssetSelection } from '../../../src/domain/objects/selection'
import { sheet } from '../steps'
import { openApp, type AppOptions } from '../support'

export const row = (page: Page, name: string) => sheet(page).locator('.drill-row', { hasText: name }).first()

/** What the last picker has answered, once all sheets are gone. */
export const answered = async (page: Page) => {
  await page.getByRole('dialog').first().waitFor({ state: 'detached' })
  return JSON.parse(await page.locator('#Places output').innerText()) as LocationAssetSelection
}

/** The trial page, with these switches turned over. */
export const openTrial = async (flags: string[] = [], options: AppOptions = {}) => {
  const { page } = await openApp({ path: '/?trial=Places', ...options })
  for (const name of flags) await page.getByRole('checkbox', { name }).tap()
  return page
}
