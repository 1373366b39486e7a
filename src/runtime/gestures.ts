import type { ObjectDirective, Plugin } from 'vue'

const longTouch = 1000
const leastAcross = 10
const leastAlong = 100

const gestures = ['tap', 'longtap', 'swipe', 'swipeleft', 'swiperight', 'swipeup', 'swipedown'] as const
type Gesture = (typeof gestures)[number]

type Listener = (value: unknown, event: TouchEvent) => void
/** What an element is given: the function to call, or a record that holds it as `fn` beside values of its own. */
export type GestureValue = Listener | { fn: Listener }

const directionOf = (across: number, along: number): Gesture => {
  if (Math.abs(across) > Math.abs(along)) return across > 0 ? 'swiperight' : 'swipeleft'
  return along > 0 ? 'swipedown' : 'swipeup'
}

/** Follows the touches of one element and tells each gesture when it is complete. */
const follow = (element: HTMLElement, recognised: (gesture: Gesture, event: TouchEvent) => void) => {
  let from: Touch | undefined
  let moved = false
  let timer: ReturnType<typeof setTimeout> | undefined

  const stop = () => clearTimeout(timer)

  const begin = (event: TouchEvent) => {
    stop()
    from = event.changedTouches[0]
    moved = false
    timer = setTimeout(() => {
      if (moved) return
      // The release that follows is no tap.
      moved = true
      recognised('longtap', event)
    }, longTouch)
  }

  const end = (event: TouchEvent) => {
    stop()
    const to = event.changedTouches[0]
    if (!from || !to) return
    const across = to.pageX - from.pageX
    const along = to.pageY - from.pageY
    if (Math.abs(across) > leastAcross || Math.abs(along) > leastAlong) {
      recognised('swipe', event)
      recognised(directionOf(across, along), event)
    } else if (!moved) {
      recognised('tap', event)
    }
  }

  element.addEventListener('touchstart', begin, { passive: true })
  element.addEventListener('touchmove', () => (moved = true), { passive: true })
  element.addEventListener('touchend', end, { passive: true })
  element.addEventListener('touchcancel', stop, { passive: true })
  return stop
}

/** The directive of one gesture: `v-tap`, `v-longtap`, `v-swipe`, `v-swipeleft` and so on. */
const directiveOf = (gesture: Gesture): ObjectDirective<HTMLElement, GestureValue> => {
  const elements = new WeakMap<HTMLElement, { value: GestureValue; stop: () => void }>()
  return {
    mounted(element, { value }) {
      const given = { value, stop: () => {} }
      given.stop = follow(element, (seen, event) => {
        if (seen !== gesture) return
        const call = typeof given.value === 'function' ? given.value : given.value.fn
        call(given.value, event)
      })
      elements.set(element, given)
    },
    updated(element, { value }) {
      elements.get(element)!.value = value
    },
    unmounted: (element) => elements.get(element)?.stop(),
  }
}

/** Gives every view the touch gestures as directives. */
export const touchGestures: Plugin = (app) =>
  gestures.forEach((gesture) => app.directive(gesture, directiveOf(gesture)))
