import type { Component } from 'vue'
import { forFrontPage } from '../pages'
import { showScreen } from './screen'

let isOpen = false

/** A second tap does nothing while the viewer loads. */
const showOnce = async (load: () => Promise<{ default: Component }>, properties: object) => {
  if (isOpen) return
  isOpen = true
  try {
    const screen = await forFrontPage(load())
    if (screen) await showScreen(screen.default, properties)
  } finally {
    isOpen = false
  }
}

/** A picture of which more is known than its address. */
export interface Picture {
  url: string
  name?: string | null
  /** As the user reads it. */
  date?: string
}

/** Offers to delete the picture on show; `remove` learns its place among those that are left. */
export interface PictureRemoval {
  text: string
  remove: (at: number) => void
}

/** Shows pictures over the whole screen, beginning with the one at `at`. */
export const showPictures = (pictures: readonly (string | Picture)[], at: number, removal?: PictureRemoval) =>
  showOnce(() => import('./PictureScreen.vue'), {
    pictures: pictures.map((picture) => (typeof picture === 'string' ? { url: picture } : picture)),
    at,
    removal,
  })

/** Plays a video over the whole screen, from a second on. */
export const playVideo = (source: string, from: number, onTime: (seconds: number) => void) =>
  showOnce(() => import('./VideoScreen.vue'), { source, from, onTime })
