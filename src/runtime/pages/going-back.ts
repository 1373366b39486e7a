import { appLayer } from '../overlays'
import { keptPages } from './kept'
import { giveUpComing } from './opening'
import type { ShowReason } from './page'
import { frontPage, giveUpWaits, goBack } from './stack'

/** The arrow on the screen: the user goes back, and no longer waits for a page that he has asked for before. */
export const leavePage = (reason?: ShowReason) => {
  giveUpComing()
  return goBack(1, reason)
}

/**
 * The back key, the browser's Back, Escape and the swipe from the left edge. Answers whether the app has used it;
 * otherwise it leaves the app.
 */
export const pressBack = (): boolean => {
  const page = frontPage()
  const answered = (first: boolean) =>
    [...(page?.backHandlers ?? [])].reverse().some(({ back, beforeOverlays }) => beforeOverlays === first && back())

  const above = appLayer.overlays.at(-1)
  if (above) {
    above.back()
    return true
  }
  const hasGivenUp = giveUpWaits(page)
  if (giveUpComing() || hasGivenUp) return true
  if (answered(true)) return true
  const overlay = page?.overlays.at(-1)
  if (overlay) {
    overlay.back()
    return true
  }
  if (answered(false)) return true
  // From a sign-in page it would leave the app, and what the user has entered on the pages that wait for him.
  return page?.settings.quits ? keptPages() > 0 : goBack()
}
