/** In ms. */
export const doubleTap = 300

/** Swallows the second click of a double tap, which would hit whatever has come under the finger by then. */
export const createTapFilter = () => {
  let tapped = -doubleTap
  return (tap: Event) => {
    const now = performance.now()
    if (now - tapped < doubleTap) tap.stopImmediatePropagation()
    else tapped = now
  }
}

/** For the remove buttons of a list: after a removal the next row's button is under the finger. */
export const skipSecondRemoval = createTapFilter()
