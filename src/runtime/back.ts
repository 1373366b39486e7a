import { shell } from './device/shell'
import { pressBack, setAppFront } from './pages'

/** The number of the guard on which the history stands; 0 is the app's own entry. */
const guardHere = () => (history.state as { guard?: number } | null)?.guard ?? 0
/** The one on which the app knows itself, and the highest. */
let here = 0
let highest = 0

/**
 * The app stands on one entry of the browser's history, with two guard entries on top. The browser's Back pops a guard:
 * that presses Back in the app, and the guard is pushed again unless the app is to be left. The second guard catches a
 * Back that comes while the first is still being handled.
 */
const guard = () => {
  highest = ++here
  history.pushState({ guard: here }, '')
}

const restoreGuards = () => {
  if (!guardHere()) guard()
  guard()
}

/**
 * Navigation in an iframe adds history entries, too, and the next Back would go to the frame, even after it was
 * removed: a new guard on top brings it to the app. One that has just been popped is stepped on again anyway.
 */
export const claimBack = () => {
  if (here === highest) guard()
}

/**
 * Below the app's entries in a frame lie those of the host, and with them all that is filled in there: Back never gets so
 * far. The app returns to the guard that was popped, for a new one would not hold the next Back: browsers pass over
 * entries that come without a click.
 */
const stayInFrame = () => {
  const isBack = guardHere() < here
  here = guardHere()
  if (isBack) pressBack()
  if (here < highest) history.forward()
}

export const listenForBack = () => {
  // The shell handles the phone's Back key, and knows when the app is in front.
  if (shell) return
  // The history entries survive a reload.
  here = highest = guardHere()
  if (!here) restoreGuards()
  const entries = history.length
  const guards = 2
  /** Without a page before the app in the history it goes down to its own entry, from which the next Back leaves. */
  const before = entries > guards + 1 ? 1 : 0
  let leaving = false
  addEventListener('popstate', () => {
    if (parent !== window) return stayInFrame()
    if (leaving) return
    if (pressBack()) return restoreGuards()
    leaving = true
    // Past the other guard and the entries that iframes have added.
    const own = guardHere() ? history.length - entries + 1 : 0
    if (own + before) history.go(-own - before)
    // If that has not left the app, Back must go on working.
    setTimeout(() => {
      leaving = false
      restoreGuards()
    }, 500)
  })
  addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || event.isComposing) return
    event.preventDefault()
    pressBack()
  })
  document.addEventListener('visibilitychange', () => setAppFront(document.visibilityState === 'visible'))
}
