import { ref } from 'vue'
import { isFault } from '@/core/http'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { zonedNow } from '@/core/times'
import { guid } from '@/core/utils'
import { masking, reading } from '@/core/writes'
import { albumType, durationText, isLongVideo, longestVideo, type AttachmentType } from '@/domain/capture/attachments'
import type { CaptureProfile } from '@/domain/capture/capture-profiles'
import { isStamped } from '@/domain/capture/photo-stamp'
import { dashed } from '@/domain/server-time'
import { chooseFromAlbum, shootVideo, takePhoto } from '@/runtime/device/camera'
import { showModal, type MaskText } from '@/runtime/dialogs'
import { useObjectUrls } from '@/runtime/object-urls'
import { unawaited } from '@/runtime/pages'
import { postUploadFileApi, uploadFile } from '@/services/capture/attachment-service'
import { addressHere, tellLostPosition } from './address'
import { tellFault } from './faults'
import { shrunk, stamped, type StampTexts } from './pictures'
import { captureWords } from './words'

/** A new file: on its way to the server, or stopped there until the user tries again. */
export interface Upload {
  uid: string
  type: AttachmentType
  name?: string
  size: number
  duration?: string
  /** Its address on this device. */
  copy: string
  /** How much of it the server has, from 0 to 1. */
  sent: number
  failed: boolean
  /** Its address on the server, once it is there. */
  url?: string
}

/** A file that the server has. */
export type SentFile = Upload & { name: string; url: string }

type Fresh = Pick<Upload, 'type' | 'name' | 'size' | 'duration'>

/** The nominal sizes, in bytes, that the server expects for files that are not measured. */
const albumSize = 20_000
const ownSize = 200_000

/** An upload that lasts longer than this tells how far it is. */
const patience = 1000

/**
 * The way of every photo, video, voice note and document to the server: pick, stamp if the user's settings ask for it,
 * make smaller, upload, and hand on to `keep`, which records it. A file whose upload or record fails waits in `uploads`.
 */
export const useCapture = (profile: CaptureProfile, keep: (file: SentFile) => unknown) => {
  const uploads = ref<Upload[]>([])
  const contents = new Map<string, Blob | string>()
  const addressOf = useObjectUrls()
  const settings = session.user()

  const drop = ({ uid }: Upload) => {
    contents.delete(uid)
    uploads.value = uploads.value.filter((upload) => upload.uid !== uid)
  }

  const progress = () => {
    const running = uploads.value.filter(({ failed }) => !failed)
    const sent = running.reduce((sum, upload) => sum + upload.sent, 0) / (running.length || 1)
    return `${t('LBL_UPLOADING')} ${Math.floor(sent * 100)}%`
  }

  /** The user has gone back from a mask: the rest of what he has picked comes without one. */
  let isGivenUp = false

  const giveUp = () => void (isGivenUp = true)

  const masked = <Result>(text: MaskText, work: () => Promise<Result>) =>
    isGivenUp ? unawaited(work) : masking(work, text, giveUp)

  /** Takes up the file where it stopped: what the server has needs no second upload. */
  const send = (upload: Upload) => {
    const start = Date.now()
    const onSent = (share: number) => (upload.sent = share)
    const upToServer = async () => {
      upload.failed = false
      upload.sent = 0
      try {
        const content = contents.get(upload.uid)!
        const url = (upload.url ??= await (typeof content === 'string'
          ? postUploadFileApi(content, onSent)
          : uploadFile(content, upload.name ?? profile.photoName(), onSent)))
        await keep({ ...upload, url, name: upload.name ?? profile.photoName() })
        drop(upload)
      } catch (error) {
        if (isFault(error)) console.error(error)
        upload.failed = true
      }
    }
    const text = () => {
      // Read each time, so that the mask follows it.
      const news = progress()
      return Date.now() - start > patience ? news : t('LBL_UPLOADING')
    }
    return masked(text, upToServer)
  }

  const add = (content: Blob, fresh: Fresh, sent: Blob | string = content) => {
    const uid = guid()
    contents.set(uid, sent)
    uploads.value.push({ ...fresh, uid, copy: addressOf(content), sent: 0, failed: false })
    return send(uploads.value.at(-1)!)
  }

  const refuse = (names: readonly string[], title = t('LBL_FILE_NOT_SUPPORT')) =>
    showModal({ title, content: names.join('\n'), showCancel: false })

  /** Without the empty ones, of which the user has been told. */
  const filled = (files: readonly File[]) => {
    const empty = files.filter(({ size }) => !size)
    if (empty.length) {
      void refuse(
        empty.map(({ name }) => name),
        captureWords.emptyFile(),
      )
    }
    return files.filter(({ size }) => size)
  }

  const stampAndAdd = async (photo: Blob, texts: StampTexts) => {
    const picture = await masked(t('LBL_ATTACHMENT_ADDING_WATERMARK'), async () =>
      shrunk(await stamped(await shrunk(photo, profile.shrinkBefore), settings!, texts), profile.shrinkAfter),
    ).catch(() => undefined)
    if (picture) await add(picture, { type: 'image', size: ownSize })
    else void refuse([photo instanceof File ? photo.name : t('LBL_IMAGE_MISSING')])
  }

  const now = () => zonedNow().format(dashed.second)

  /** Who doesn't wait for it has his photos stamped without it. */
  const locate = () => reading(addressHere, captureWords.locating()).catch(() => (giveUp(), ''))

  const addAlbumPhotos = async (photos: readonly File[]) => {
    if (!isStamped(settings)) {
      await Promise.all(
        photos.map((photo) => add(photo, { type: 'image', size: profile.photosOnly ? photo.size : albumSize })),
      )
      return
    }
    const time = now()
    const address = settings?.watermark_loc ? await locate() : ''
    if (address === undefined) await tellLostPosition()
    for (const photo of photos) await stampAndAdd(photo, { time, address: address ?? '' })
  }

  const tellFailure = (error: unknown) =>
    tellFault(error, { refused: t('LBL_ACCESS_RIGHT_CAMERA_ALBUM'), missing: captureWords.noCamera() })

  const loadReader = () => import('@/runtime/device/video-length')

  const addVideo = async (video: Blob) => {
    const reader = await masked(captureWords.reading(), loadReader).catch(tellFailure)
    if (!reader) return
    const seconds = await masked(captureWords.reading(), () => reader.videoLength(video)).catch(() => undefined)
    if (seconds === undefined) {
      void refuse([video instanceof File ? video.name : profile.videoName])
    } else if (isLongVideo(seconds)) {
      const content = t('LBL_ATTACHMENT__VIDEO_MAX_LENGTH', { A: `${longestVideo}s` })
      void showModal({ title: t('LBL_MSG_NOTICE'), content, showCancel: false })
    } else {
      const duration = durationText(seconds)
      await add(video, { type: 'video', name: profile.videoName, size: video.size, duration })
    }
  }

  return {
    uploads,
    send,
    drop,
    /** The user has gone back from a mask, and waits no more for what he has picked last. */
    isGivenUp: () => isGivenUp,

    /** Lets the user pick photos and videos; `limit` is how many files there may be in all. */
    async pick(shown: number, limit?: number) {
      const most = profile.most(shown, limit)
      const choice = { videos: !profile.photosOnly, multiple: most > 1 }
      const picked = (await chooseFromAlbum(choice).catch(tellFailure)) ?? []
      if (picked.length > most) void showModal({ content: captureWords.tooMany(most), showCancel: false })
      isGivenUp = false
      const files = filled(picked.slice(0, most))
      const typeOf = (name: string) => (profile.photosOnly && albumType(name) === 'video' ? undefined : albumType(name))
      const ofType = (type: ReturnType<typeof albumType>) => files.filter(({ name }) => typeOf(name) === type)

      const strange = ofType(undefined)
      if (strange.length) void refuse(strange.map(({ name }) => name))
      await addAlbumPhotos(ofType('image'))
      for (const video of ofType('video')) await addVideo(video)
    },

    async takePhoto() {
      const texts = { time: now(), address: '' }
      const isStamping = !profile.unstamped && isStamped(settings)
      if (isStamping && settings?.watermark_loc) {
        // The photo doesn't wait for the address: it carries what is known when it is taken.
        void addressHere().then((address) => {
          if (address !== undefined) texts.address = address
          else if (profile.tellsLostPosition) void tellLostPosition()
        })
      }
      const photo = await takePhoto().catch(tellFailure)
      if (!photo) return
      isGivenUp = false
      if (isStamping) return stampAndAdd(photo, { ...texts })
      const picture = profile.unstamped ? await shrunk(photo, profile.shrinkAfter).catch(() => photo) : photo
      await add(picture, { type: 'image', size: picture.size })
    },

    async shootVideo() {
      const video = await shootVideo(longestVideo).catch(tellFailure)
      isGivenUp = false
      if (video) await addVideo(video)
    },

    addVoice(voice: Blob, duration: string) {
      isGivenUp = false
      return add(voice, { type: 'audio', name: '录音.mp3', size: ownSize, duration })
    },

    async addDocument(picked: File, dataUrl: string) {
      isGivenUp = false
      const [document] = filled([picked])
      if (document) await add(document, { type: 'file', name: document.name, size: document.size }, dataUrl)
    },
  }
}
