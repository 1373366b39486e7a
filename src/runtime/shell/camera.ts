/*
 * Takes photos and videos or picks them from the album, and hands them on as `File` objects. Each
 * way goes through `visit`, which runs the plugin call as a visit to the device, so that the
 * page's next show has the reason "device". It then fetches each result's content and sorts
 * failures: leaving gives an empty list, anything else a `DeviceFault`.
 */
import { Camera, CameraErrorCode, MediaType, MediaTypeSelection, type MediaResult } from '@capacitor/camera'
import { DeviceFault } from '../device/media'
import { atDevice } from '../pages'
import { codeOf } from './faults'

const left: string[] = [
  CameraErrorCode.TakePhotoCancelled,
  CameraErrorCode.RecordVideoCancelled,
  CameraErrorCode.ChooseMediaCancelled,
]
const refused: string[] = [CameraErrorCode.CameraPermissionDenied, CameraErrorCode.GalleryPermissionDenied]

/** The app goes by file extensions, which an album's addresses may lack. */
const fileOf = async ({ webPath = '', type }: MediaResult) => {
  const content = await (await fetch(webPath)).blob()
  const name = webPath.split('/').at(-1)!
  // A last path part without a dot, say "1042", becomes "1042.mp4" for a video and "1042.jpg" for
  // anything else.
  return new File([content], name.includes('.') ? name : `${name}.${type === MediaType.Video ? 'mp4' : 'jpg'}`, {
    type: content.type,
  })
}

const visit = (take: () => Promise<MediaResult[]>) =>
  atDevice(async () => {
    try {
      // The files are read inside the `try`, so a result whose content cannot be fetched ends as a
      // `DeviceFault` "missing" too.
      return await Promise.all((await take()).map(fileOf))
    } catch (fault) {
      if (left.includes(codeOf(fault))) return []
      throw new DeviceFault(refused.includes(codeOf(fault)) ? 'refused' : 'missing')
    }
  })

/** Each answers with no files when the user leaves without. */
export const camera = {
  photo: () => visit(async () => [await Camera.takePhoto({ correctOrientation: true })]),
  video: () => visit(async () => [await Camera.recordVideo({ isPersistent: false })]),
  album: (withVideos: boolean, allowMultipleSelection: boolean) =>
    visit(async () => {
      const mediaType = withVideos ? MediaTypeSelection.All : MediaTypeSelection.Photo
      return (await Camera.chooseFromGallery({ mediaType, allowMultipleSelection })).results
    }),
}
