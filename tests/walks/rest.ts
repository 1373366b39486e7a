import type { BrowserContext, Frame, Page } from 'playwright-core'

/*
 * Walks touch the app as people do: they see what they touch, and that it stands still. They judge it as people do, too:
 * by what stands there once it has done what they asked for.
 */

type Moment = 'an act' | 'a look'

interface Watched {
  waits: Set<unknown>
  nextFrame: typeof requestAnimationFrame
  /** When the last click came. */
  clicked: number
}

/** Runs in the browser: counts the short timers and the requests that the app waits for. */
const watchWaits = () => {
  const waits = new Set<unknown>()
  let { setTimeout: start, clearTimeout: stop } = window
  const { fetch: ask, requestAnimationFrame: nextFrame } = window
  const starting =
    (own: typeof start) =>
    (work: (...values: unknown[]) => void, ms = 0, ...values: unknown[]) => {
      const timer = own(() => (waits.delete(timer), work(...values)), ms)
      // A clock that the walk has set runs by the timers that it replaces: these are not the app's.
      if (own === start && ms <= 500) waits.add(timer)
      return timer
    }
  const stopping = (own: typeof stop) => (timer: number) => (waits.delete(timer), own(timer))
  // That clock puts its own functions here.
  Object.defineProperties(window, {
    setTimeout: { get: () => starting(start), set: (own: typeof start) => (start = own) },
    clearTimeout: { get: () => stopping(stop), set: (own: typeof stop) => (stop = own) },
  })
  Object.assign(window, {
    waits,
    nextFrame,
    fetch: (...call: Parameters<typeof fetch>) => {
      waits.add(call)
      return ask(...call).finally(() => waits.delete(call))
    },
  })
  // A touch becomes a click a moment later.
  let click = 0
  addEventListener('touchend', () => (click = window.setTimeout(() => {}, 300)), { capture: true })
  const keep = ({ timeStamp }: Event) => {
    clearTimeout(click)
    Object.assign(window, { clicked: timeStamp })
  }
  addEventListener('click', keep, { capture: true })
}

/**
 * Runs in the browser: waits until nothing is on its way but what the walk holds back. Before an act requests may be:
 * people don't wait for what they don't see. The answer is empty, or names what did not end.
 */
const calmDown = async ({ before, held }: { before: Moment; held: readonly RegExp[] }) => {
  const watched = window as unknown as Watched
  const { waits, nextFrame } = watched
  const moves = (motion: Animation) =>
    motion.playState === 'running' && motion.effect?.getComputedTiming().endTime !== Infinity
  let timers: unknown[] = []
  let links = 0
  /** A scanner looks at picture after picture: timers that follow each other without end announce nothing. */
  const announces = () => {
    const now = [...waits].filter((wait) => typeof wait === 'number')
    if (now.length && !now.some((timer) => timers.includes(timer))) links++
    timers = now
    return now.length > 0 && links < 10
  }
  const busyWith = (now: number) => {
    if (document.querySelector('.loading-layer')) return 'a mask'
    if (document.documentElement.hasAttribute('data-loading')) return 'code on its way'
    if (document.getAnimations().some(moves)) return 'a motion'
    // For a while after a tap the app ignores another one, as the second of a double tap.
    if (before === 'an act' && now - watched.clicked < 300) return 'a tap'
    const requests = before === 'a look' ? [...waits].filter((wait) => typeof wait !== 'number').map(String) : []
    const awaited = requests.find((request) => !held.some((address) => address.test(request)))
    return awaited ? `the request ${awaited}` : announces() ? 'a timer' : ''
  }
  let begun = 0
  // What one frame has ended may begin something in the next.
  for (let calm = 0; calm < 4;) {
    const now = await new Promise<number>(nextFrame)
    const cause = busyWith(now)
    calm = cause ? 0 : calm + 1
    begun ||= now
    if (cause && now - begun > 45_000) return cause
  }
  return ''
}

/** What the walk holds back itself. */
export const held = new Set<RegExp>()

/** A frame moves with the page that it stands in. */
const calm = async (frame: Frame, before: Moment): Promise<void> => {
  const around = frame.parentFrame()
  if (around) await calm(around, before)
  // People look at the tab that they touch, and one that another tab covers may draw only once a second.
  else if (frame.page().context().pages().length > 1) await frame.page().bringToFront()
  const cause = await frame.evaluate(calmDown, { before, held: [...held] })
  if (cause) throw new Error(`There was always ${cause}. What people do or see all the same, a walk does \`atOnce\``)
}

/**
 * Waits until the app has nothing more in hand: no request, no code on its way, no short timer, no mask, no motion. For
 * a walk that must show that something does not happen.
 */
export const atRest = (app: Page | Frame) => calm('mainFrame' in app ? app.mainFrame() : app, 'a look')

let hasty = false

/** For what people do or see in haste, such as Back while a mask lies: the walk waits for nothing before it. */
export const atOnce = async <Result>(act: () => Promise<Result>) => {
  hasty = true
  try {
    return await act()
  } finally {
    hasty = false
  }
}

/** Waits until the app is at rest on all these phones, unless the walk is in haste. */
export const allAtRest = async (phones: Iterable<BrowserContext>) => {
  if (hasty) return
  const tabsAtRest = async (phone: BrowserContext) => {
    for (const tab of phone.pages()) await atRest(tab)
  }
  await Promise.all([...phones].map(tabsAtRest))
}

/** Where keys go. */
const focused = async (frame: Frame): Promise<Frame> => {
  const inner = await (await frame.$('iframe:focus'))?.contentFrame()
  return inner ? focused(inner) : frame
}

type Act = (...values: unknown[]) => Promise<unknown>

/** Before each of these methods `ready` is awaited, unless the walk is in haste. */
const waitFirst = <Tool extends object>(
  tool: Tool,
  names: readonly (keyof Tool)[],
  ready: (...values: never[]) => Promise<unknown>,
) => {
  for (const name of names) {
    const act = (tool[name] as Act).bind(tool)
    const patient: Act = async (...values) => {
      if (!hasty) await ready(...(values as never[]))
      return act(...values)
    }
    Object.assign(tool, { [name]: patient })
  }
}

/** Nearly every way to act on an element or to read it, a locator's too, goes through a method of its frame. */
const onElements = [
  'tap',
  'click',
  'dblclick',
  'hover',
  'check',
  'uncheck',
  'selectOption',
  'fill',
  'type',
  'press',
] as const

const ofElements = [
  '$$eval',
  '_queryCount',
  'isVisible',
  'isHidden',
  'isEnabled',
  'isDisabled',
  'isChecked',
  'innerText',
  'textContent',
  'inputValue',
  'getAttribute',
] as const

const calmFrame = (frame: Frame) => {
  waitFirst(frame, ofElements as unknown as (keyof Frame)[], () => calm(frame, 'a look'))
  waitFirst(frame, onElements, async (selector: string, ...values: { strict?: boolean; timeout?: number }[]) => {
    const { strict, timeout } = values.at(-1) ?? {}
    // What is there at first may go with a closing sheet, and the walk means what comes after it.
    for (let there = false; !there;) {
      const target = await frame.waitForSelector(selector, { strict, timeout })
      await calm((await target.ownerFrame()) ?? frame, 'an act')
      there = await target.isVisible()
    }
  })
}

const calmPage = (page: Page) => {
  page.frames().forEach(calmFrame)
  page.on('frameattached', calmFrame)
  waitFirst(page.keyboard, ['press', 'type'], async () => calm(await focused(page.mainFrame()), 'an act'))
  waitFirst(page.touchscreen, ['tap'], () => calm(page.mainFrame(), 'an act'))
  waitFirst(page, ['goBack'], () => calm(page.mainFrame(), 'an act'))
}

/** From now on walks act in this browser only where no mask lies, and nothing moves or is about to. */
export const actCalmly = async (context: BrowserContext) => {
  await context.addInitScript(watchWaits)
  context.pages().forEach(calmPage)
  context.on('page', calmPage)
}
