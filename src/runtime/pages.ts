import {
  inject,
  markRaw,
  onScopeDispose,
  shallowReactive,
  shallowRef,
  type Component,
  type InjectionKey,
  type ShallowRef,
} from 'vue'
import { appLayer, createLayer, overlayKey, type Layer, type Overlay } from './overlays'
import { createChannel, type Channel } from './messages'

/** What the app knows of a page before it opens. */
export interface PageSettings {
  load: () => Promise<{ default: Component }>
  /** Title of the runtime's own bar; pages without one draw theirs. */
  title?: string
  pullDown?: boolean
  /** Background behind the page when it is pulled past its top. */
  pullBackground?: string
  /** The page shrinks above the soft keyboard, so that a field near the bottom stays in sight. */
  keyboardResizes?: boolean
  /** Back leaves the app, whatever pages lie below. */
  quits?: boolean
}

/** Values as their reader gets them: decoded once. */
export type Query = Readonly<Record<string, string>>

/**
 * Why a page shows: opened, the page above closed, the app came to the front, or back from where nothing can have changed
 * for it, such as the camera, the album or the scanner.
 */
export type ShowReason = 'opened' | 'returned' | 'front' | 'device'

export interface PageEvents {
  load: Query
  show: ShowReason
  hide: undefined
  unload: undefined
  scroll: number
  pullDown: undefined
}

type Motion = 'right' | 'bottom' | 'none'

export interface Page extends Layer {
  readonly id: number
  readonly path: string
  readonly query: Query
  readonly settings: PageSettings
  readonly component: Component
  /** The line to the page that opened this one. */
  readonly opener: Channel
  /** The element that scrolls the page's content. */
  readonly scroller: ShallowRef<HTMLElement | undefined>
  /** Pull-to-refresh: whether the page reacts to pulling, and whether its indicator turns. */
  readonly pullDown: { enabled: boolean; turning: boolean }
  motion: Motion
  handlers: { [Event in keyof PageEvents]: Set<(payload: PageEvents[Event]) => void> }
  backHandlers: BackHandler[]
  shown: boolean
  closed: boolean
}

interface BackHandler {
  /** True when the page has dealt with it and stays. */
  back: () => boolean | undefined
  beforeOverlays: boolean
}

export const pageMotion = 350

export const pageKey: InjectionKey<Page> = Symbol('page')
export const pages = shallowReactive<Page[]>([])
export const frontPage = (): Page | undefined => pages.at(-1)

let registry: Record<string, PageSettings> = {}
let lastId = 0
let inFront = true

interface Arrivals {
  /** Brings the pages that the first load does not name. */
  more?: () => Promise<Record<string, PageSettings>>
  /** The code of a page that the user waits for could not be fetched: tells him, and answers whether to try again. */
  askAgain?: () => Promise<boolean>
}

let arrivals: Arrivals = {}

export const registerPages = (settings: Record<string, PageSettings>, how: Arrivals = {}) => {
  registry = { ...settings }
  arrivals = how
}

class NoSuchPage extends Error {}

const loadPage = async (path: string) => {
  if (!Object.hasOwn(registry, path)) Object.assign(registry, await arrivals.more?.())
  if (!Object.hasOwn(registry, path)) throw new NoSuchPage(`No page at "${path}"`)
  return (await registry[path]!.load()).default
}

export const emit = <Event extends keyof PageEvents>(page: Page, event: Event, payload: PageEvents[Event]) =>
  [...page.handlers[event]].forEach((handler) => {
    try {
      handler(payload)
    } catch (error) {
      // A fault of one page must not keep it, or any other, from opening and closing.
      console.error(error)
    }
  })

const show = (page: Page | undefined, reason: ShowReason) => {
  if (!page || page.shown || page.closed || !inFront || page !== frontPage()) return
  page.shown = true
  emit(page, 'show', reason)
}

const hide = (page: Page | undefined) => {
  if (!page?.shown) return
  page.shown = false
  emit(page, 'hide', undefined)
}

const close = (page: Page) => {
  hide(page)
  page.closed = true
  emit(page, 'unload', undefined)
  page.overlays.splice(0)
}

/** The frame tells when its page stands: load runs once, show follows without waiting for what load started. */
export const pageMounted = (page: Page) => {
  emit(page, 'load', page.query)
  show(page, 'opened')
}

/** A path as registered, from an absolute one or one relative to the page in front. */
const resolvePath = (path: string) => new URL(path, `http://app/${frontPage()?.path ?? ''}`).pathname.replace(/^\//, '')

const splitAddress = (address: string) => {
  const at = address.indexOf('?')
  if (at < 0) return { path: resolvePath(address), query: {} }
  const ready = Object.fromEntries(new URLSearchParams(address.slice(at + 1)))
  return { path: resolvePath(address.slice(0, at)), query: ready }
}

/** Fetches a page's code before it is asked to open. */
export const preparePage = (address: string) => void loadPage(resolvePath(address)).catch(() => undefined)

const queryValue = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

const readQuery = (values: object): Record<string, string> =>
  Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([key, value]) => [key, queryValue(value)]),
  )

const createPage = (path: string, query: Query, component: Component, opener: Channel, motion: Motion): Page => ({
  ...createLayer(),
  id: ++lastId,
  path,
  query,
  settings: registry[path]!,
  component: markRaw(component),
  opener,
  scroller: shallowRef(),
  pullDown: shallowReactive({ enabled: registry[path]!.pullDown ?? false, turning: false }),
  motion,
  handlers: {
    load: new Set(),
    show: new Set(),
    hide: new Set(),
    unload: new Set(),
    scroll: new Set(),
    pullDown: new Set(),
  },
  backHandlers: [],
  shown: false,
  closed: false,
})

/** Closes from the top down; each page's unload has run before anything below or after it shows. */
const closeDownTo = (length: number, motion?: Motion) => {
  while (pages.length > length) {
    const page = pages.at(-1)!
    if (motion) page.motion = motion
    close(page)
    pages.pop()
  }
}

/** What happens to the open pages when a new one comes. */
const makeRoom = {
  open: () => hide(frontPage()),
  replace: () => closeDownTo(pages.length - 1, 'none'),
  relaunch: () => closeDownTo(0, 'none'),
}

const longestLoad = 60_000

/** The opener's end of the line to a page. `arrived` is false when the user gave the page up, or its code never came. */
export type Opened = Channel & { arrived: boolean }

/** The page asked for last, until it has moved in. */
interface Coming {
  asked: string
  done?: Promise<Opened>
  /** While its code is on the way: nobody waits for the page any more. */
  giveUp?: () => void
}

let coming: Coming | undefined

/** A user who asks for another page, or goes back, no longer waits for this one. False when none was on its way. */
const giveUpComing = () => {
  const giveUp = coming?.giveUp
  if (!giveUp) return false
  coming = undefined
  giveUp()
  return true
}

const loadInTime = (path: string) =>
  new Promise<Component>((resolve, reject) => {
    const late = setTimeout(() => reject(new Error(`"${path}" did not come in time`)), longestLoad)
    loadPage(path)
      .then(resolve, reject)
      .finally(() => clearTimeout(late))
  })

const bring = (way: keyof typeof makeRoom, address: string, values: object, motion: Motion): Promise<Opened> => {
  const { path, query: ready } = splitAddress(address)
  const query = { ...ready, ...readQuery(values) }
  // A second tap while the page is on its way in asks for the same page: it gets that one.
  const asked = JSON.stringify([way, path, query])
  if (coming?.asked === asked) return coming.done!

  giveUpComing()
  const mine: Coming = { asked }
  coming = mine
  const [near, far] = createChannel()
  const inVain = { ...near, arrived: false }
  const givenUp = new Promise<Opened>((resolve) => (mine.giveUp = () => resolve(inVain)))
  const attempt = (): Promise<Opened> =>
    loadInTime(path).then(
      (component) => {
        // Given up, it changes nothing.
        if (coming !== mine) return inVain
        mine.giveUp = undefined
        makeRoom[way]()
        pages.push(createPage(path, query, component, far, motion))
        return { ...near, arrived: true }
      },
      async (fault: unknown) => {
        if (fault instanceof NoSuchPage) throw fault
        console.warn(`"${path}" could not be loaded.`, fault)
        return coming === mine && (await arrivals.askAgain?.()) ? attempt() : inVain
      },
    )
  const done = Promise.race([givenUp, attempt()])
  mine.done = done
  const settled = () => {
    if (coming === mine) coming = undefined
  }
  done.then(({ arrived }) => (arrived ? setTimeout(settled, pageMotion) : settled()), settled)
  return done
}

/**
 * Opens a page on top of the present one. `query` takes plain values: the page reads them just so. Answers with this
 * page's end of the line to the new one, and rejects only for an address that is no page.
 */
export const openPage = (address: string, query: object = {}, from: 'right' | 'bottom' = 'right') =>
  bring('open', address, query, from)

/** Opens a page in the present one's place. */
export const replacePage = (address: string, query: object = {}) => bring('replace', address, query, 'none')

/** Closes every page and starts anew with this one. */
export const relaunch = (address: string, query: object = {}) => bring('relaunch', address, query, 'none')

/**
 * Goes back by code; nobody is asked. False, and silent, when there is no page to go back to. The page below learns the
 * reason.
 */
export const goBack = (by = 1, reason: ShowReason = 'returned') => {
  if (pages.length < 2) return false
  closeDownTo(Math.max(1, pages.length - by))
  show(frontPage(), reason)
  return true
}

/** The arrow on the screen: the user goes back, and no longer waits for a page that he has asked for before. */
export const leavePage = (reason?: ShowReason) => {
  giveUpComing()
  return goBack(1, reason)
}

/**
 * The back key, the browser's Back, Escape and the swipe from the left edge. Answers whether the app has used it;
 * otherwise it leaves the app.
 */
export const pressBack = (): boolean => {
  const page = frontPage()
  const answered = (first: boolean) =>
    [...(page?.backHandlers ?? [])].reverse().some(({ back, beforeOverlays }) => beforeOverlays === first && back())

  const above = appLayer.overlays.at(-1)
  if (above) {
    above.back()
    return true
  }
  if (giveUpComing()) return true
  if (answered(true)) return true
  const overlay = page?.overlays.at(-1)
  if (overlay) {
    overlay.back()
    return true
  }
  if (answered(false)) return true
  return !page?.settings.quits && goBack()
}

let visits = 0

/** Runs a visit to the camera, the album or another app; the page's next show then has the reason "device". */
export const atDevice = async <Result>(visit: () => Promise<Result>): Promise<Result> => {
  visits++
  try {
    return await visit()
  } finally {
    // The app's return to the front and the visit's result come in either order.
    setTimeout(() => visits--, 500)
  }
}

export const appFront = shallowRef(true)

export const setAppFront = (front: boolean) => {
  if (front === inFront) return
  inFront = front
  appFront.value = front
  if (front) show(frontPage(), visits ? 'device' : 'front')
  else hide(frontPage())
}

/** Waits for what the page in front has asked for; undefined when the user has gone on to another one by then. */
export const forFrontPage = async <Result>(work: Promise<Result>) => {
  const asking = frontPage()!
  const closed = new Promise<undefined>((resolve) => asking.handlers.unload.add(() => resolve(undefined)))
  const result = await Promise.race([work, closed])
  return frontPage() === asking ? result : undefined
}

/** The page that the asking component stands on. */
export const usePage = () => {
  const page = inject(pageKey)
  if (!page) throw new Error('This component stands on no page')
  return page
}

const useHandler =
  <Event extends keyof PageEvents>(event: Event) =>
  (handler: (payload: PageEvents[Event]) => void) => {
    const { handlers } = usePage()
    handlers[event].add(handler)
    // The page's own unload comes before its components are taken down.
    onScopeDispose(() => handlers[event].delete(handler))
  }

/** Once, when the page stands. */
export const onPageLoad = useHandler('load')
/** Each time the page comes to the front, the first time included. */
export const onPageShow = useHandler('show')
/** Each time the page is covered or the app leaves the front. */
export const onPageHide = useHandler('hide')
/** Once, when the page closes, before the page below shows. */
export const onPageUnload = useHandler('unload')
/** The page's scroll offset in px, at most once a frame. */
export const onPageScroll = useHandler('scroll')
/** The user has pulled the page down; `stopPullDown` takes the indicator away. */
export const onPullDown = useHandler('pullDown')

/** Asked when Back would leave the page: answer true to stay. `beforeOverlays` asks before open overlays close. */
export const onBackPress = (back: () => boolean | undefined, { beforeOverlays = false } = {}) => {
  const { backHandlers } = usePage()
  const mine = { back, beforeOverlays }
  backHandlers.push(mine)
  onScopeDispose(() => backHandlers.splice(backHandlers.indexOf(mine), 1))
}

interface FrontListener {
  event: string
  page: Page
  overlay?: Overlay
  handler: (payload: never) => void
}

const frontListeners = new Set<FrontListener>()

/** Listens to what is sent to whatever the user has before him: this page, or the open overlay that asks. */
export const onFrontMessage = <Payload>(event: string, handler: (payload: Payload) => void) => {
  const mine = { event, page: usePage(), overlay: inject(overlayKey, undefined), handler }
  frontListeners.add(mine)
  onScopeDispose(() => frontListeners.delete(mine))
}

/** Tells the newest overlay of the page in front that listens, else the page itself. Others don't hear it. */
export const sendToFront = (event: string, payload?: unknown) => {
  const page = frontPage()
  const listening = [...frontListeners].filter((one) => one.event === event && one.page === page)
  const overlay = page?.overlays.findLast((each) => listening.some((one) => one.overlay === each))
  listening.filter((one) => one.overlay === overlay).forEach(({ handler }) => handler(payload as never))
}
