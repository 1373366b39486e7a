const stops = 'a[href], button, input, textarea, select, [tabindex]'

/** For what lies over the page: Tab goes round in it. */
export const goRound = (event: KeyboardEvent) => {
  const layer = event.currentTarget as HTMLElement
  const round = [...layer.querySelectorAll<HTMLElement>(stops)].filter(
    (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.getClientRects().length,
  )
  if (event.shiftKey) round.reverse()
  const at = round.indexOf(event.target as HTMLElement)
  if (at >= 0 && at < round.length - 1) return
  event.preventDefault()
  round[0]?.focus()
}

/** Brings the focus into what has just opened, unless a field in it has taken it already. */
export const takeFocus = (layer: HTMLElement | null | undefined) => {
  if (layer && !layer.contains(document.activeElement)) layer.focus({ preventScroll: true })
}
