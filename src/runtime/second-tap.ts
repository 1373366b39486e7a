const doubleTap = 300

/** Keeps clicks from whatever has come under the finger by the second half of a double tap. */
export const createTapFilter = () => {
  let tapped = -doubleTap
  return (tap: Event) => {
    const now = performance.now()
    if (now - tapped < doubleTap) tap.stopImmediatePropagation()
    else tapped = now
  }
}

/** For buttons that take one thing out of several: the next one's button comes to where the finger is. */
export const skipSecondRemoval = createTapFilter()
