import { markRaw, shallowReactive, shallowRef, type Component } from 'vue'
import { OldBuild } from '../code-files'
import { createChannel, type Channel } from '../messages'
import { createLayer } from '../overlays'
import { keptPages } from './kept'
import { pageMotion, type Motion, type Page, type PageSettings, type Query } from './page'
import { closeDownTo, frontPage, hide, pages } from './stack'

let registry: Record<string, PageSettings> = {}
let lastId = 0

interface Arrivals {
  /** Loads the rest of the page registry, which the first load leaves out. */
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

/** A path as registered, from an absolute one or one relative to the page in front. */
const resolvePath = (path: string) => new URL(path, `http://app/${frontPage()?.path ?? ''}`).pathname.replace(/^\//, '')

const splitAddress = (address: string) => {
  const at = address.indexOf('?')
  if (at < 0) return { path: resolvePath(address), query: {} }
  const ready = Object.fromEntries(new URLSearchParams(address.slice(at + 1)))
  return { path: resolvePath(address.slice(0, at)), query: ready }
}

/** Fetches a page's code before it is asked to open. */
export const preparePage = (address: PageAddress) => void loadPage(resolvePath(address)).catch(() => undefined)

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
  waits: new Set(),
  shown: false,
  doubted: false,
  closed: false,
})

/** What happens to the open pages when a new one comes. */
const makeRoom = {
  open: () => hide(frontPage()),
  replace: () => closeDownTo(pages.length - 1, 'none'),
  // What follows on one of the kept pages, as the way home after a save, ends them like any other.
  relaunch: ({ quits }: PageSettings) => closeDownTo(quits ? keptPages() : 0, 'none'),
}

const longestLoad = 60_000

/** The opener's end of the channel to a page. `arrived` is false when the user gave it up, or its code never came. */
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
export const giveUpComing = () => {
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
        makeRoom[way](registry[path]!)
        pages.push(createPage(path, query, component, far, motion))
        return { ...near, arrived: true }
      },
      async (fault: unknown) => {
        if (fault instanceof NoSuchPage) throw fault
        console.warn(`"${path}" could not be loaded.`, fault)
        // Another try would fail alike, as the user is told.
        const mayCome = coming === mine && !(fault instanceof OldBuild)
        return mayCome && (await arrivals.askAgain?.()) ? attempt() : inVain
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
 * Opens a page on top of the present one. `query` takes plain values: the page reads them just so. Resolves with this
 * page's end of the message channel to the new one; rejects only for an address that is no page.
 */
export const openPage = (address: PageAddress, query: object = {}, from: 'right' | 'bottom' = 'right') =>
  bring('open', address, query, from)

/** Opens a page in the present one's place. */
export const replacePage = (address: PageAddress, query: object = {}) => bring('replace', address, query, 'none')

/** Closes every page and starts anew with this one. */
export const relaunch = (address: PageAddress, query: object = {}) => bring('relaunch', address, query, 'none')
