import { shell } from './device/shell'
import { pressBack, setAppFront } from './pages'

/**
 * The app stands on one entry of the browser's history, with two guard entries on top. The browser's Back pops a guard:
 * that presses Back in the app, and the guard is pushed again unless the app is to be left. The second guard catches a
 * Back that comes while the first is still being handled.
 */
const guard = () => history.pushState({ guard: true }, '')
const isGuarded = () => (history.state as { guard?: boolean } | null)?.guard === true

const restoreGuards = () => {
  if (!isGuarded()) guard()
  guard()
}

/**
 * Navigation in an iframe adds history entries, too, and the next Back would go to the frame, even after it was
 * removed: a new guard on top brings it to the app.
 */
export const claimBack = guard

export const listenForBack = () => {
  // The shell handles the phone's Back key, and knows when the app is in front.
  if (shell) return
  // The history entries survive a reload.
  if (!isGuarded()) restoreGuards()
  const entries = history.length
  const guards = 2
  /** Without a page before the app in the history it goes down to its own entry, from which the next Back leaves. */
  const before = entries > guards + 1 ? 1 : 0
  let leaving = false
  addEventListener('popstate', () => {
    if (leaving) return
    if (pressBack()) return restoreGuards()
    leaving = true
    // Past the other guard and the entries that iframes have added.
    const own = isGuarded() ? history.length - entries + 1 : 0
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
