// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick } from 'vue'
import { useOverlay } from '../overlays'
import PageStack from '../PageStack.vue'
import {
  CalledOff,
  givingWay,
  goBack,
  keepPagesFor,
  leavePage,
  onBackPress,
  onFrontMessage,
  onPageHide,
  onPageLoad,
  onPageShow,
  onPageUnload,
  pages,
  pressBack,
  registerPages,
  returnToKept,
  sendToFront,
  setAppFront,
  usePage,
  type Query,
} from '.'
import * as opening from './opening'

/** The pages here are none of the app's. */
const { openPage, replacePage, relaunch } = opening as unknown as Record<
  'openPage' | 'replacePage' | 'relaunch',
  (address: string, query?: object) => ReturnType<typeof opening.openPage>
>

/**
 * What the pages made below have reported, in order. It is emptied once the first page stands, so
 * a test compares it with nothing but its own events.
 */
let life: string[] = []
let received: Query = {}
let staying = false
/**
 * One overlay object serves all the pages, and its `back` merely records the call. It closes
 * nothing, so an entered overlay stays on its page until a test takes it off.
 */
const overlay = { back: vi.fn() }

/**
 * Builds a registry entry whose page writes its life into `life` under the given name. Its `load`
 * answers with an object that has a `default`, as a dynamic import would.
 */
const page = (name: string) => ({
  load: async () => ({
    default: defineComponent({
      setup() {
        const { opener, query } = usePage()
        received = query
        onPageLoad(() => life.push(`${name} load`))
        onPageShow((reason) => life.push(`${name} show ${reason}`))
        onPageHide(() => life.push(`${name} hide`))
        onPageUnload(() => life.push(`${name} unload`))
        onBackPress(() => staying)
        // An echo for the test of the two-way line: a greeting "hello" to page two comes back as
        // "two heard hello".
        opener.on<string>('greet', (text) => opener.send('answer', `${name} heard ${text}`))
        const { enter } = useOverlay(overlay)
        if (query.overlay) enter()
        return () => name
      },
    }),
  }),
})

/**
 * Load and show are emitted once a page is mounted, so a test that reads `life` or `received`
 * first lets Vue render.
 */
const settle = async () => {
  await nextTick()
  await nextTick()
}

let unmount = () => {}

beforeEach(async () => {
  vi.useFakeTimers()
  // The entries differ in how they arrive: `stalled` has a load that never settles, `slow` comes
  // after 500 ms of the fake clock, and `sign-in` carries `quits`, which changes what Back does
  // there.
  registerPages({
    'pages/a/one': page('one'),
    'pages/a/two': page('two'),
    'pages/b/three': page('three'),
    'pages/sign-in': { ...page('sign-in'), quits: true },
    'pages/b/stalled': { load: () => new Promise(() => {}) },
    'pages/b/slow': { load: () => new Promise((resolve) => setTimeout(() => resolve(page('slow').load()), 500)) },
  })
  const app = createApp(PageStack)
  app.mount(document.createElement('div'))
  unmount = () => app.unmount()
  // The stack is module state and outlives a test; relaunching brings it back to this one page,
  // whatever the test before left open.
  await relaunch('/pages/a/one')
  await settle()
  // Lets the time pass in which opening the same address again counts as a second tap, and runs
  // short timers that are still pending.
  vi.advanceTimersByTime(1000)
  life = []
  staying = false
  overlay.back.mockClear()
})

afterEach(() => {
  unmount()
  vi.useRealTimers()
})

test('A page that closes has unloaded before the page below shows', async () => {
  await openPage('two')
  await settle()
  goBack()
  // `goBack` works synchronously, so nothing is awaited before this check. It hides and unloads
  // page two, takes it off the stack, and then shows page one with the reason "returned".
  expect(life).toEqual(['one hide', 'two load', 'two show opened', 'two hide', 'two unload', 'one show returned'])
})

// Each case starts from one and two. Replace swaps the top page, relaunch leaves the new one
// alone, and "../b/three" is resolved against pages/a/two, which gives pages/b/three.
test.each([
  ['replace', () => replacePage('/pages/b/three'), ['pages/a/one', 'pages/b/three']],
  ['relaunch', () => relaunch('/pages/b/three'), ['pages/b/three']],
  [
    'a path relative to the page in front',
    () => openPage('../b/three'),
    ['pages/a/one', 'pages/a/two', 'pages/b/three'],
  ],
])('The stack after %s', async (_way, go, paths) => {
  await openPage('/pages/a/two')
  await go()
  expect(pages.map(({ path }) => path)).toEqual(paths)
})

test('Query values arrive as they were given, however they look', async () => {
  // The text is full of characters that have a meaning in an address. The id has 19 digits, more
  // than a JavaScript number holds exactly, so reading it as a number on the way would change it.
  const record = { text: 'R&D #2 100% "é" +', ids: ['1234567890123456789'] }
  await openPage('two?ready=50%25%20%26', { code: 'A%2F1 b+c', record, none: undefined, zero: 0 })
  await settle()
  const { record: text, ...plain } = received
  // What stands in the address is decoded once, so "50%25%20%26" becomes "50% &", while "A%2F1
  // b+c" from the object stays as it is. Zero arrives as text, and a record as JSON text.
  // `toEqual` treats an undefined `none` like a missing one.
  expect(plain).toEqual({ ready: '50% &', code: 'A%2F1 b+c', zero: '0' })
  expect(JSON.parse(text!)).toEqual(record)
})

test('A second tap does not open the page twice', async () => {
  await Promise.all([openPage('two', { id: '1' }), openPage('two', { id: '1' })])
  // The fake clock has not moved since the first two calls, so this third one still counts as the
  // same tap. After the second that passes below, the same call opens another page.
  await openPage('two', { id: '1' })
  expect(pages).toHaveLength(2)
  vi.advanceTimersByTime(1000)
  await openPage('two', { id: '1' })
  expect(pages).toHaveLength(3)
})

test('A page that does not come keeps nobody from another one', async () => {
  // Not awaited, since its load never settles; the opening after it has to get through all the
  // same.
  void openPage('../b/stalled')
  await openPage('two')
  void relaunch('/pages/b/stalled')
  await relaunch('/pages/b/three')
  expect(pages.map(({ path }) => path)).toEqual(['pages/b/three'])
})

test('Back before a page has come gives it up; the next tap opens it', async () => {
  const given = openPage('../b/slow')
  // True although a single page is open: the press is used up by giving up the opening. With
  // nothing on its way, Back on the last page answers false.
  expect(pressBack()).toBe(true)
  const again = openPage('../b/slow')
  // The async form also lets promises run between timers, which the slow page needs, as its load
  // resolves through several of them.
  await vi.advanceTimersByTimeAsync(500)
  expect((await given).arrived).toBe(false)
  await again
  expect(pages.map(({ path }) => path)).toEqual(['pages/a/one', 'pages/b/slow'])
})

test('A page that is still on its way does not come after the arrow on the screen has led back', async () => {
  await openPage('/pages/b/three')
  const given = openPage('../b/slow')
  expect(leavePage()).toBe(true)
  expect((await given).arrived).toBe(false)
  // The load that was given up still finishes now, at 500 ms, and its result must not reach the
  // stack.
  await vi.advanceTimersByTimeAsync(500)
  expect(pages.map(({ path }) => path)).toEqual(['pages/a/one'])
})

test('A page that is not registered does not open', async () => {
  await expect(openPage('/pages/nowhere')).rejects.toThrow('pages/nowhere')
  expect(pages).toHaveLength(1)
})

test('What is sent before the other side listens is kept', async () => {
  const line = await openPage('two')
  line.send('greet', 'hello')
  await settle()
  const heard = vi.fn()
  // The answer was sent while the page settled, before anybody listened for it here. `on` hands
  // over what was kept at once, so the check needs no further wait.
  line.on('answer', heard)
  expect(heard).toHaveBeenCalledWith('two heard hello')
})

test('Back goes to the overlay, then to the page, then leaves it; the last page leaves the app', async () => {
  await openPage('two', { overlay: true })
  await settle()
  expect(pressBack()).toBe(true)
  expect(overlay.back).toHaveBeenCalledOnce()
  // The mocked `back` has left the overlay in place. It is removed by hand, so that the next press
  // gets as far as the page's own `onBackPress`.
  pages[1]!.overlays.splice(0)
  staying = true
  expect(pressBack()).toBe(true)
  expect(pages).toHaveLength(2)
  staying = false
  expect(pressBack()).toBe(true)
  expect(pages).toHaveLength(1)
  expect(pressBack()).toBe(false)
})

test('Only the page in front hears that the app leaves and returns', async () => {
  await openPage('two')
  await settle()
  life = []
  setAppFront(false)
  setAppFront(true)
  // Page one is covered and not shown, so neither change reaches it. The reason is "front" because
  // no visit to the device is under way; otherwise it would be "device".
  expect(life).toEqual(['two hide', 'two show front'])
})

test('Back during what follows a visit to the camera leaves the page open, also where the photo came before the return', async () => {
  await openPage('two')
  await settle()
  setAppFront(false)
  // The wait begins while the app is behind and the page hidden. `givingWay` must not take that
  // for a page that has just opened and is still empty, or Back would give up the wait and leave
  // the page as well.
  const upload = givingWay('', () => new Promise(() => {}))
  setAppFront(true)
  expect(pressBack()).toBe(true)
  await expect(upload).rejects.toBeInstanceOf(CalledOff)
  expect(pages).toHaveLength(2)
})

test.each([
  ['him', true, ['pages/a/one', 'pages/a/two']],
  ['somebody else', false, ['pages/b/three']],
])('Pages that are kept for their user are there for %s after a sign-in: %s', async (who, returned, paths) => {
  await openPage('two')
  await settle()
  keepPagesFor('him')
  await openPage('/pages/sign-in')
  // His login has ended at once; then he has looked at the settings.
  keepPagesFor('nobody')
  await openPage('/pages/sign-in')
  await openPage('/pages/b/three')
  await relaunch('/pages/sign-in')
  await settle()
  life = []

  // The pages kept for "him" have outlasted a second `keepPagesFor` for someone else, another page
  // and a relaunch. The right user gets one and two back, and the doubted page two is shown as
  // "unsure"; anybody else gets false.
  expect(returnToKept(who)).toBe(returned)
  if (returned) expect(life).toEqual(['sign-in hide', 'sign-in unload', 'two show unsure'])
  else await relaunch('/pages/b/three')
  expect(pages.map(({ path }) => path)).toEqual(paths)
})

test('Back from a sign-in page leaves the app, but not the pages that wait below; the way home after a save ends them', async () => {
  await relaunch('/pages/sign-in')
  expect(pressBack()).toBe(false)
  await relaunch('/pages/a/one')
  keepPagesFor('him')
  await openPage('/pages/sign-in')
  // The press counts as handled, yet both pages stay. On an ordinary page with another below, it
  // would have closed the top one.
  expect([pressBack(), pages.length]).toEqual([true, 2])
  await relaunch('/pages/b/three')
  expect([returnToKept('him'), pages.length]).toEqual([false, 1])
})

test('A message to the front goes to the newest overlay that listens, else to the page', async () => {
  let heard: string[] = []
  const listener = (name: string) => () => {
    onFrontMessage<string>('code', (code) => heard.push(`${name} ${code}`))
    return () => null
  }
  let sheet = { enter: () => {}, leave: () => {} }
  const Sheet = defineComponent((_props, { slots }) => {
    // Each sheet that is set up overwrites the variable, so the test ends up holding the one of
    // the page opened last.
    sheet = useOverlay({ back: () => {} })
    return () => slots.default?.()
  })
  const component = defineComponent(() => {
    onFrontMessage<string>('code', (code) => {
      heard.push(`page ${code}`)
      goBack()
    })
    return () => h(Sheet, () => h(defineComponent(listener('sheet'))))
  })
  registerPages({ 'pages/codes': { load: async () => ({ default: component }) } })
  await relaunch('/pages/codes')
  await openPage('/pages/codes', { above: true })
  await settle()

  sheet.enter()
  // This topmost overlay has no listener. The message has to pass it by and reach the sheet
  // beneath, and the page must not hear it too.
  pages[1]!.overlays.push({ back: () => {} })
  sendToFront('code', 'A')
  expect(heard).toEqual(['sheet A'])
  heard = []
  sheet.leave()
  sendToFront('code', 'B')
  // The page's listener goes back while the message is being delivered, which brings an equal page
  // to the front. A second "page B" would mean that this one had received the same message.
  expect(heard).toEqual(['page B'])
})
