import type { Component, InjectionKey, ShallowRef } from 'vue'
import type { Channel } from '../messages'
import type { Layer } from '../overlays'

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
  /** The page belongs to a sign-in: Back leads to no page below, and nothing leads back to it. */
  quits?: boolean
}

/** Values as their reader gets them: decoded once. */
export type Query = Readonly<Record<string, string>>

/**
 * Why a page shows: opened, the page above closed, the app came to the front, or back from where nothing can have changed
 * for it, such as the camera, the album or the scanner. "unsure", whatever else brings it to the front: a save without an
 * answer may have changed what it shows, and it reads that again. It comes at once to the page that is showing then.
 */
export type ShowReason = 'opened' | 'returned' | 'front' | 'device' | 'unsure'

export interface PageEvents {
  load: Query
  show: ShowReason
  hide: undefined
  unload: undefined
  scroll: number
  pullDown: undefined
}

export type Motion = 'right' | 'bottom' | 'none'

export interface Page extends Layer {
  readonly id: number
  readonly path: string
  readonly query: Query
  readonly settings: PageSettings
  readonly component: Component
  /** The message channel to the page that opened this one. */
  readonly opener: Channel
  /** The element that scrolls the page's content. */
  readonly scroller: ShallowRef<HTMLElement | undefined>
  /** Pull-to-refresh: whether the page reacts to pulling, and whether its indicator turns. */
  readonly pullDown: { enabled: boolean; turning: boolean }
  motion: Motion
  handlers: { [Event in keyof PageEvents]: Set<(payload: PageEvents[Event]) => void> }
  backHandlers: BackHandler[]
  /** What masks the page until it has come, or the user gives it up. */
  readonly waits: Set<PageWait>
  shown: boolean
  /** What it shows may be old: its next show has the reason "unsure". */
  doubted: boolean
  closed: boolean
  /** Who gets it back when he has signed in again. */
  keptFor?: string
  /** What is entered on it can't be sent with another login. */
  endsWithLogin?: boolean
}

interface PageWait {
  giveUp: () => void
  /** The page, or the sheet on top of it, has opened with it: who gives it up leaves that, too. */
  isEmpty: boolean
}

interface BackHandler {
  /** True when the page has dealt with it and stays. */
  back: () => boolean | undefined
  beforeOverlays: boolean
}

export const pageMotion = 350

export const pageKey: InjectionKey<Page> = Symbol('page')
