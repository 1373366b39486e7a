// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { endable, holdingBack } from './holds'
import { pressBack } from './pages'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Resolves on abort instead of rejecting, so the work goes on to its second request.
 */
const hanging = (signal?: AbortSignal) =>
  new Promise<string>((resolve) => signal?.addEventListener('abort', () => resolve('ended')))

test('Back is used up while work goes on, and ends only what has been waited for long', async () => {
  const outcome = holdingBack(async () => {
    const first = await endable(hanging)
    return [first, await endable(hanging)]
  })
  const press = async (after: number) => {
    vi.advanceTimersByTime(after)
    expect(pressBack()).toBe(true)
    await Promise.resolve()
  }
  // At 7900 ms the first request is younger than 8000 and stays; at 8100 it ends. The second
  // begins then: 3000 ms later it stays, and at exactly 8000 it ends.
  await press(7900)
  await press(200)
  // Lets the pending promises run, so that the second request has begun before the clock moves on.
  await vi.advanceTimersByTimeAsync(0)
  await press(3000)
  await press(5000)
  expect(await outcome).toEqual(['ended', 'ended'])
  expect(pressBack()).toBe(false)
})

test('The browser asks before it leaves the app, for as long as work goes on', async () => {
  // `dispatchEvent` returns false once a listener has called `preventDefault`, which works only on
  // a cancelable event.
  const asks = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))
  let end = () => {}
  const held = holdingBack(() => new Promise<void>((resolve) => (end = resolve)))
  expect(asks()).toBe(true)
  end()
  await held
  expect(asks()).toBe(false)
})
