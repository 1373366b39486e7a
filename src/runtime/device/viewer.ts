import type { Component } from 'vue'
import { forFrontPage } from '../pages'
import { showScreen } from './screen'

let isOpen = false

/** A second tap finds the viewer on its way. */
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

/** Shows pictures over the whole screen, beginning with the one at `at`. */
export const showPictures = (pictures: readonly string[], at: number) =>
  showOnce(() => import('./PictureScreen.vue'), { pictures, at })

/** Plays a video over the whole screen, from a second on. */
export const playVideo = (source: string, from: number, onTime: (seconds: number) => void) =>
  showOnce(() => import('./VideoScreen.vue'), { source, from, onTime })
