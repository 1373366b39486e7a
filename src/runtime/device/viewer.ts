import { showScreen } from './screen'

/** Shows pictures over the whole screen, beginning with the one at `at`. */
export const showPictures = async (pictures: readonly string[], at: number) => {
  const { default: PictureScreen } = await import('./PictureScreen.vue')
  await showScreen(PictureScreen, { pictures, at })
}

/** Plays a video over the whole screen, from a second on. */
export const playVideo = async (source: string, from: number, onTime: (seconds: number) => void) => {
  const { default: VideoScreen } = await import('./VideoScreen.vue')
  await showScreen(VideoScreen, { source, from, onTime })
}
