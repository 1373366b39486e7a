import type { Frame, Page } from 'playwright-core'
import { atRest, sandbox } from './support'

/* What walks of every topic look for and do. The steps of one topic stand in its folder. */

/** The page that the user sees; those below it stay in the document. */
export const front = (app: Page | Frame) => app.locator('.page-frame:not(.covered):not([inert])')

/** Waits until a page whose path ends so is in front. */
export const onPage = (page: Page, path: string) => page.locator(`[data-path$="${path}"]:not(.covered)`).waitFor()

/** The sheet that came last. */
export const sheet = (page: Page) => page.getByRole('dialog').last()

/** The button of that name that came last, as that of a dialog does. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()

/** Taps buttons one after the other, and waits for what follows each. */
export const press = async (page: Page, ...names: (string | RegExp)[]) => {
  for (const name of names) {
    await button(page, name).tap()
    await atRest(page)
  }
}

export const seen = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor()

export const pullDown = async (page: Page) => {
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  await touch('touchStart', 200)
  for (let y = 220; y <= 400; y += 20) await touch('touchMove', y)
  await touch('touchEnd')
}

/** What a picker of the trial page has answered. */
export const answer = async (page: Page) => JSON.parse((await page.locator('output').innerText()) || 'null')

/** The requests so far whose path holds these words. */
export const asked = async (operation: string) => (await sandbox.log()).filter(({ path }) => path.includes(operation))

export const lastSent = async (operation: string) => (await sandbox.sent(operation)).at(-1)

/** Options of a phone that knows where it is: photos are stamped with where they were taken. */
export const located = { geolocation: { longitude: 112.95, latitude: 28.19 }, permissions: ['geolocation'] }

/** A rule by which the server refuses the next request to `path`. */
export const refusal = (path: string, message: string) => ({
  path,
  times: 1,
  answer: { success: false, errorCode: 'fail', message },
})
