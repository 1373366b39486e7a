/*
 * Feeds made-up touches to the swipe detector and counts how often it closes. The limits are
 * tested from both sides: from 30, a drag to 81 closes and one to 80 doesn't.
 */
import { expect, it } from 'vitest'
import { createEdgeSwipe } from './edge-swipe'

const touch = (clientX: number, timeStamp: number, left = 0) =>
  ({
    touches: [{ clientX }],
    timeStamp,
    currentTarget: { getBoundingClientRect: () => ({ left }) },
  }) as unknown as TouchEvent

it.each([
  [30, 81, 1000, 0, true],
  [30, 80, 1000, 0, false],
  [50, 120, 100, 0, true],
  [60, 160, 100, 0, false],
  [30, 110, 1200, 0, false],
  // The app in the middle of a wide window.
  [430, 500, 100, 400, true],
  [430, 500, 100, 0, false],
])('a drag from %i to %i in %i ms in an app that begins at %i closes: %s', (from, to, time, left, closes) => {
  let closed = 0
  const swipe = createEdgeSwipe(() => closed++)
  swipe.begin(touch(from, 5000, left))
  swipe.move(touch(from + 5, 5000))
  swipe.move(touch(to, 5000 + time))
  // Comes 2000 ms after the start, so it must neither close late nor close twice.
  swipe.move(touch(to + 200, 7000))
  expect(closed).toBe(closes ? 1 : 0)
})
