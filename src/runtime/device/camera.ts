import { chooseFiles } from './files'
import { closeMedia, DeviceFault, openMedia } from './media'
import { showScreen } from './screen'

const sharp = { facingMode: { ideal: 'environment' }, width: { ideal: 1920 }, height: { ideal: 1080 } }

/** A phone's own camera takes better pictures. A desktop browser that plays the phone has the name, but no such app. */
const hasCameraApp = () =>
  /Android|iPhone|iPad/.test(navigator.userAgent) && !/Win|Mac|x86_64/.test(navigator.platform)

const ownScreen = async (stream: MediaStream, longest?: number) => {
  try {
    const { default: CameraScreen } = await import('./CameraScreen.vue')
    return await showScreen<Blob>(CameraScreen, { stream, longest })
  } finally {
    closeMedia(stream)
  }
}

/** One photo; nothing when the user leaves the camera without. */
export const takePhoto = async (): Promise<Blob | undefined> => {
  if (hasCameraApp()) return (await chooseFiles({ accept: 'image/*', camera: true }))[0]
  return ownScreen(await openMedia({ video: sharp }))
}

/** One video. A phone's own camera doesn't know of `longest`, in seconds. */
export const shootVideo = async (longest: number): Promise<Blob | undefined> => {
  if (hasCameraApp()) return (await chooseFiles({ accept: 'video/*', camera: true }))[0]
  const stream = await openMedia({ video: sharp, audio: true }).catch((fault: DeviceFault) => {
    // There may be a camera all the same.
    if (fault.reason === 'missing') return openMedia({ video: sharp })
    throw fault
  })
  return ownScreen(stream, longest)
}
