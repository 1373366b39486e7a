import type { Frame, Locator, Page, Route } from 'playwright-core'
import { held } from './rest'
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

type Point = readonly [x: number, y: number]

/** A finger that goes from one point to another, once all stands still there. */
export const drag = async (page: Page, from: Point, to: Point) => {
  await atRest(page)
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', done = 0) => {
    const point = { x: from[0] + (to[0] - from[0]) * done, y: from[1] + (to[1] - from[1]) * done }
    return finger.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [point] })
  }
  await touch('touchStart')
  for (let step = 1; step <= 10; step++) await touch('touchMove', step / 10)
  await touch('touchEnd')
}

export const pullDown = (page: Page) => drag(page, [200, 200], [200, 400])

/**
 * A double tap: the second click hits what has come under the finger by then. The browser makes it itself, so that on no
 * machine anything that the first one has begun is over before it.
 */
export const tapTwice = async (target: Locator) => {
  await target.evaluate(() => {
    const again = ({ clientX, clientY }: MouseEvent) =>
      setTimeout(() => (document.elementFromPoint(clientX, clientY) as HTMLElement | null)?.click(), 50)
    addEventListener('click', again, { once: true })
  })
  await target.tap()
}

/** Runs in the browser: the second click comes when the button has acted on the first, and lets it act on that too. */
export const clickTwice = async (button: HTMLElement) => {
  for (let click = 0; click < 2; click++) {
    button.click()
    await new Promise((acted) => setTimeout(acted, 300))
  }
}

/**
 * Keeps back the next request to an address, so that what the user does meanwhile comes before its answer on every
 * machine. `asked` tells that the app has sent it.
 */
export const holdBack = async (page: Page, address: RegExp) => {
  let letGo = () => {}
  let tell = () => {}
  const released = new Promise<void>((go) => (letGo = go))
  const asked = new Promise<void>((go) => (tell = go))
  const hold = async (route: Route) => {
    tell()
    await released
    await route.fallback()
  }
  await page.route(address, hold, { times: 1 })
  held.add(address)
  const release = () => {
    held.delete(address)
    letGo()
  }
  return { asked, release }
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
