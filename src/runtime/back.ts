import { shell } from './device/shell'
import { pressBack, setAppFront } from './pages'

/**
 * The browser keeps the app on one entry of its history, with guards on top that its Back takes away: each time that
 * happens Back is pressed in the app, and the guard is put back unless the app is to be left. The second guard catches
 * a Back that comes while the phone is still busy with the one before.
 */
const guard = () => history.pushState({ guard: true }, '')
const isGuarded = () => (history.state as { guard?: boolean } | null)?.guard === true

const restoreGuards = () => {
  if (!isGuarded()) guard()
  guard()
}

/**
 * What a frame visits enters the browser's history, too, and its next Back would be the frame's, even when that is gone:
 * this makes it the app's.
 */
export const claimBack = guard

export const listenForBack = () => {
  // The shell hears the phone's own key, and knows when the app is in front.
  if (shell) return
  // A reload keeps the entries.
  if (!isGuarded()) restoreGuards()
  const entries = history.length
  const guards = 2
  /** Where nothing stands before the app, it steps down to its own entry, from which the next Back leaves. */
  const before = entries > guards + 1 ? 1 : 0
  let leaving = false
  addEventListener('popstate', () => {
    if (leaving) return
    if (pressBack()) return restoreGuards()
    leaving = true
    // Past the other guard and what frames have left behind.
    const own = isGuarded() ? history.length - entries + 1 : 0
    if (own + before) history.go(-own - before)
    // Who is still here goes on, and so must Back.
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
