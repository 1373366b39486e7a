import { frontPage } from '../pages'
import { chooseFiles } from './files'
import { closeMedia, DeviceFault, openMedia } from './media'
import { showScreen } from './screen'
import { shell } from './shell'

const sharp = { facingMode: { ideal: 'environment' }, width: { ideal: 1920 }, height: { ideal: 1080 } }

/** A phone's camera app takes better pictures. A desktop browser that emulates a phone has none. */
const hasCameraApp = () => /Android|iPhone|iPad/.test(navigator.userAgent) && !/Win|Mac|x86_64/.test(navigator.platform)

let isOpen = false

/**
 * The app's own camera. The browser may ask the user first: by the time that he has answered he may have gone to another
 * page, closed the sheet from which he came, or tapped again.
 */
const ownCamera = async (openStream: () => Promise<MediaStream>, longest?: number) => {
  if (isOpen) return undefined
  isOpen = true
  const asking = frontPage()
  const sheet = asking?.overlays.at(-1)
  const isThere = () => frontPage() === asking && (!sheet || asking!.overlays.includes(sheet))
  let stream: MediaStream | undefined
  try {
    stream = await openStream()
    const { default: CameraScreen } = await import('./CameraScreen.vue')
    return isThere() ? await showScreen<Blob>(CameraScreen, { stream, longest }) : undefined
  } finally {
    isOpen = false
    if (stream) closeMedia(stream)
  }
}

/** One photo; nothing when the user leaves the camera without. */
export const takePhoto = async (): Promise<Blob | undefined> => {
  if (shell) return (await shell.camera.photo())[0]
  if (hasCameraApp()) return (await chooseFiles({ accept: 'image/*', camera: true }))[0]
  return ownCamera(() => openMedia({ video: sharp }))
}

/** There may be a camera without a microphone. */
const openFilm = () =>
  openMedia({ video: sharp, audio: true }).catch((fault: DeviceFault) => {
    if (fault.reason === 'missing') return openMedia({ video: sharp })
    throw fault
  })

/** One video. A phone's own camera doesn't know of `longest`, in seconds. */
export const shootVideo = async (longest: number): Promise<Blob | undefined> => {
  if (shell) return (await shell.camera.video())[0]
  if (hasCameraApp()) return (await chooseFiles({ accept: 'video/*', camera: true }))[0]
  return ownCamera(openFilm, longest)
}

/** Pictures, and perhaps videos, that the device has; none when the user leaves the album without. */
export const chooseFromAlbum = ({ videos = false, multiple = false } = {}) =>
  shell?.camera.album(videos, multiple) ?? chooseFiles({ accept: videos ? 'image/*,video/*' : 'image/*', multiple })
