import { shallowReactive, shallowRef } from 'vue'
import type { Motion, Page, PageEvents, ShowReason } from './page'

export const pages = shallowReactive<Page[]>([])
export const frontPage = (): Page | undefined => pages.at(-1)

export const appFront = shallowRef(true)

let inFront = true

export const emit = <Event extends keyof PageEvents>(page: Page, event: Event, payload: PageEvents[Event]) =>
  [...page.handlers[event]].forEach((handler) => {
    try {
      handler(payload)
    } catch (error) {
      // A fault of one page must not keep it, or any other, from opening and closing.
      console.error(error)
    }
  })

const show = (page: Page | undefined, reason: ShowReason) => {
  if (!page || page.shown || page.closed || !inFront || page !== frontPage()) return
  page.shown = true
  tellShown(page, reason)
}

const tellShown = (page: Page, reason: ShowReason) => {
  const isUnsure = page.doubted && reason !== 'device'
  if (isUnsure) page.doubted = false
  emit(page, 'show', isUnsure ? 'unsure' : reason)
}

/** What the page in front could not read, or not since the last save without an answer, it reads now. */
export const settleDoubt = () => {
  const front = frontPage()
  if (front?.shown && front.doubted) tellShown(front, 'unsure')
}

/** Nobody knows what the server holds by now: every open page learns it as soon as the user sees it. */
export const doubtPages = () => {
  for (const page of pages) page.doubted = true
  settleDoubt()
}

export const hide = (page: Page | undefined) => {
  if (!page?.shown) return
  page.shown = false
  emit(page, 'hide', undefined)
}

/** Back, or the page's end: nobody waits any more for what masks the page. True where Back has no more to do. */
export const giveUpWaits = (page: Page | undefined) => {
  const waits = [...(page?.waits ?? [])]
  waits.forEach(({ giveUp }) => giveUp())
  return waits.length > 0 && !waits.some(({ isEmpty }) => isEmpty)
}

const close = (page: Page) => {
  hide(page)
  page.closed = true
  giveUpWaits(page)
  emit(page, 'unload', undefined)
  page.overlays.splice(0)
}

/** For PageFrame, once its page is mounted: load runs once, show follows without waiting for what load started. */
export const pageMounted = (page: Page) => {
  emit(page, 'load', page.query)
  show(page, 'opened')
}

/** Closes from the top down; each page's unload has run before anything below or after it shows. */
export const closeDownTo = (length: number, motion?: Motion) => {
  while (pages.length > length) {
    const page = pages.at(-1)!
    if (motion) page.motion = motion
    close(page)
    pages.pop()
  }
}

/**
 * Goes back by code; nobody is asked. False, and silent, when there is no page to go back to. The page below learns the
 * reason.
 */
export const goBack = (by = 1, reason: ShowReason = 'returned') => {
  if (pages.length < 2) return false
  closeDownTo(Math.max(1, pages.length - by))
  show(frontPage(), reason)
  return true
}

let visits = 0

/** Runs a visit to the camera, the album or another app; the page's next show then has the reason "device". */
export const atDevice = async <Result>(visit: () => Promise<Result>): Promise<Result> => {
  visits++
  try {
    return await visit()
  } finally {
    // The app's return to the front and the visit's result come in either order.
    setTimeout(() => visits--, 500)
  }
}

export const setAppFront = (front: boolean) => {
  if (front === inFront) return
  inFront = front
  appFront.value = front
  if (front) show(frontPage(), visits ? 'device' : 'front')
  else hide(frontPage())
}

/** Waits for what the page in front has asked for; undefined when the user has gone on to another one by then. */
export const forFrontPage = async <Result>(work: Promise<Result>) => {
  const asking = frontPage()!
  const closed = new Promise<undefined>((resolve) => asking.handlers.unload.add(() => resolve(undefined)))
  const result = await Promise.race([work, closed])
  return frontPage() === asking ? result : undefined
}
