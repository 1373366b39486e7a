import { shallowRef } from 'vue'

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

/** In ms. */
const lateTap = 1000
let waiting: ReturnType<typeof setTimeout> | undefined

/** A finger may still be on its way to the footer bar of a sheet that is gone: no other footer bar takes its tap. */
export const awaitsLateTap = shallowRef(false)

/** For a sheet that closes by itself, while its user may be reaching for its buttons. */
export const awaitLateTap = () => {
  clearTimeout(waiting)
  awaitsLateTap.value = true
  waiting = setTimeout(() => (awaitsLateTap.value = false), lateTap)
}
