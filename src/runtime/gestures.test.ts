// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, resolveDirective, withDirectives } from 'vue'
import { touchGestures } from './gestures'

const names = ['tap', 'longtap', 'swipe', 'swipeleft', 'swiperight', 'swipeup', 'swipedown']
let seen: string[] = []

/**
 * `resolveDirective` finds the directives only while a mounted app renders, hence the app around
 * one `p`. Each record carries its own `name`, and the listener receives that record, so `seen`
 * lists the gestures in order.
 */
const stand = () => {
  const place = document.createElement('div')
  const view = () =>
    withDirectives(
      h('p'),
      names.map((name) => [resolveDirective(name)!, { fn: (value: { name: string }) => seen.push(value.name), name }]),
    )
  createApp({ render: view }).use(touchGestures).mount(place)
  return place.firstElementChild!
}

const touch = (element: Element, type: string, pageX = 0, pageY = 0) =>
  element.dispatchEvent(Object.assign(new Event(type), { changedTouches: [{ pageX, pageY }] }))

beforeEach(() => {
  seen = []
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

// The limits themselves, 10 px across and 100 px down, are no swipe yet. At 11 and 11 neither way
// is longer, and the vertical one wins. A finger that moved less gives nothing, not even a tap.
it.each([
  [0, 0, 100, ['tap']],
  [5, 50, 100, []],
  [10, 100, 100, []],
  [11, 50, 100, ['swipe', 'swipedown']],
  [11, 11, 100, ['swipe', 'swipedown']],
  [12, -11, 100, ['swipe', 'swiperight']],
  [-40, 11, 2000, ['swipe', 'swipeleft']],
  [0, -101, 100, ['swipe', 'swipeup']],
  [0, 0, 1000, ['longtap']],
])('a finger that goes %i px across and %i px down in %i ms gives %j', (across, along, time, gestures) => {
  const element = stand()
  touch(element, 'touchstart', 100, 100)
  // Where the move goes is not read: it only marks the touch as moved, which rules out tap and
  // longtap.
  if (across || along) touch(element, 'touchmove', 101, 101)
  vi.advanceTimersByTime(time)
  touch(element, 'touchend', 100 + across, 100 + along)
  expect(seen).toEqual(gestures)
})

it('takes a touch that the phone cancels for no gesture', () => {
  const element = stand()
  touch(element, 'touchstart')
  touch(element, 'touchcancel')
  vi.advanceTimersByTime(2000)
  expect(seen).toEqual([])
})
