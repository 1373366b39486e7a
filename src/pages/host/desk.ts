import './desk.css'

/** The dialog or sheet that has the screen to itself. The app's own dialogs come after the pages, and lie above them. */
const topmost = () =>
  [...document.querySelectorAll<HTMLElement>('.overlay.shown:not(.through), .dialog-layer')]
    .filter((layer) => !layer.closest('[inert]'))
    .at(-1)

const stopsIn = (layer: HTMLElement) =>
  [...layer.querySelectorAll<HTMLElement>('a[href], button, input, textarea, select, [tabindex]')].filter(
    (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.getClientRects().length,
  )

/** A focus trap: while a dialog is open, Tab stays in it. */
const keepKeysInDialog = (event: KeyboardEvent) => {
  const layer = ['Tab', 'Enter', ' '].includes(event.key) && topmost()
  if (!layer) return
  const stops = stopsIn(layer)
  if (event.shiftKey) stops.reverse()
  const inside = layer.contains(document.activeElement)
  if (inside && (event.key !== 'Tab' || document.activeElement !== stops.at(-1))) return
  event.preventDefault()
  event.stopPropagation()
  stops[0]?.focus()
}

/** Adapts every page to the desktop: a wide window, a mouse and a keyboard. */
export const furnishDesk = () => {
  document.documentElement.classList.add('desk')
  addEventListener('keydown', keepKeysInDialog, { capture: true })
}
