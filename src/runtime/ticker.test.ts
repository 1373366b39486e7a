// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, type App, type Ref } from 'vue'
import { goBack, openPage, pageKey, pages, registerPages, relaunch, setAppFront } from './pages'
import { useNow } from './ticker'

const component = () => Promise.resolve({ default: {} })
/**
 * Kept so that `afterEach` can unmount clocks a test leaves running; the ticker's listeners
 * outlive a test.
 */
const apps: App[] = []

/** Asks for the clock on the page in front, as a component on it would. */
const watchClock = (running?: (now: number) => boolean) => {
  let now!: Readonly<Ref<number>>
  const app = createApp({
    setup() {
      now = useNow(running)
      return () => null
    },
  })
  // Ties the clock to the page in front at this moment; a page opened later covers it.
  app.provide(pageKey, pages.at(-1)!)
  app.mount(document.createElement('div'))
  apps.push(app)
  return { seconds: () => now.value / 1000, stop: () => app.unmount() }
}

beforeEach(async () => {
  registerPages({ 'pages/main/main': { load: component }, 'pages/mine/mine': { load: component } })
  await relaunch('/pages/main/main')
  // Faked only after the page has opened. The ticker's minute interval was started on import with
  // the real clock, so `getTimerCount` leaves it out.
  vi.useFakeTimers({ now: 0, toFake: ['Date', 'setInterval', 'clearInterval'] })
})

afterEach(() => {
  // Unmounting comes before the real timers return, so the fake interval is cleared by the fake
  // `clearInterval`.
  apps.splice(0).forEach((app) => app.unmount())
  setAppFront(true)
  vi.useRealTimers()
})

it('has one timer for all who listen, and none when nobody is left', () => {
  const first = watchClock()
  vi.advanceTimersByTime(700)
  const second = watchClock()
  expect(vi.getTimerCount()).toBe(1)
  vi.advanceTimersByTime(300)
  // The second clock joined at 700 ms but moves with the shared tick at 1000.
  expect([first.seconds(), second.seconds()]).toEqual([1, 1])
  first.stop()
  vi.advanceTimersByTime(1000)
  expect(second.seconds()).toBe(2)
  second.stop()
  expect(vi.getTimerCount()).toBe(0)
})

it('stops by itself when its time is over', async () => {
  const clock = watchClock((now) => now < 3000)
  // The async form lets the watcher run between ticks; at 3000 `running` says no and the clock
  // leaves.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(clock.seconds()).toBe(3)
  expect(vi.getTimerCount()).toBe(0)
})

it('rests under another page and while the app is away, and is right again at once', async () => {
  const clock = watchClock()
  await openPage('/pages/mine/mine')
  await vi.advanceTimersByTimeAsync(5000)
  expect(vi.getTimerCount()).toBe(0)
  goBack()
  // No time passes, but the watcher runs and reads 5000 without waiting for a tick.
  await vi.advanceTimersByTimeAsync(0)
  expect(clock.seconds()).toBe(5)

  setAppFront(false)
  await vi.advanceTimersByTimeAsync(5000)
  expect(vi.getTimerCount()).toBe(0)
  setAppFront(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(clock.seconds()).toBe(10)
})
