import { pressBack, setAppFront } from './pages'

/**
 * The browser keeps the app on one entry of its history, with a second one on top that its Back takes away: each time
 * that happens Back is pressed in the app, and the entry is put back unless the app is to be left.
 */
const guard = () => history.pushState({ guard: true }, '')

/**
 * What a frame visits enters the browser's history, too, and its next Back would be the frame's, even when that is gone:
 * this makes it the app's.
 */
export const claimBack = guard

export const listenForBack = () => {
  // A reload keeps the entry.
  if (!(history.state as { guard?: boolean } | null)?.guard) guard()
  const entries = history.length
  addEventListener('popstate', () => {
    if (pressBack()) return guard()
    // Past what frames have left behind.
    history.go(entries - history.length - 1)
    // Without an entry before the app the browser stays where it is, and Back must go on working.
    setTimeout(guard, 500)
  })
  addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || event.isComposing) return
    event.preventDefault()
    pressBack()
  })
  document.addEventListener('visibilitychange', () => setAppFront(document.visibilityState === 'visible'))
}
