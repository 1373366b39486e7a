/*
 * Steps shared by the customer walks. Sheets and dialogs lie on top of one another here, so most
 * steps take the last match, which is the one in front, and those that close something wait until
 * it is gone.
 */
import type { Page } from 'playwright-core'
import { atRest, openApp } from '../support'

/** Taps buttons of whatever is in front. */
export const tap = async (page: Page, ...names: (string | RegExp)[]) => {
  for (const name of names) {
    // A tap can open or close a sheet, and until that has settled the last match may be the wrong
    // button.
    await atRest(page)
    // exact applies to strings; a pattern matches any part of the name.
    await page.getByRole('button', { name, exact: true }).last().tap()
  }
}
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last()

export const dismiss = async (page: Page, text: string) => {
  await page.getByText(text, { exact: true }).waitFor()
  await tap(page, '确定')
  await page.getByText(text, { exact: true }).waitFor({ state: 'detached' })
}

export const wheels = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true })

export const turn = async (page: Page, line: string, ...names: string[]) => {
  await page.locator('.edit-line', { hasText: line }).last().tap()
  await atRest(page)
  // Names go from the outer region to the inner one, because each wheel's entries depend on the
  // one before.
  for (const name of names) await wheels(page, line).getByText(name).tap()
  await wheels(page, line).getByText('确定').tap()
  await wheels(page, line).waitFor({ state: 'detached' })
}

export const start = async (picker: string) => {
  const { page } = await openApp({ path: '/?trial=Customers' })
  await tap(page, picker)
  return page
}
