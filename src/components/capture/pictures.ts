import { t } from '@/core/labels'
import { packToast } from '@/core/toast'
import type { PhotoWatermarkSettings } from '@/core/user'
import type { Shrinking } from '@/domain/capture/capture-profiles'
import { brokenLine, stampBox, stampPlaces } from '@/domain/capture/photo-stamp'
// Inlined, so that photos are stamped offline, too.
import companyIcon from './stamp/com.png?inline'
import placeIcon from './stamp/waterccc.png?inline'
import timeIcon from './stamp/watertimeccc.png?inline'

type Pen = CanvasRenderingContext2D

const draw = async (width: number, height: number, quality: number, work: (pen: Pen) => unknown) => {
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width)
  canvas.height = Math.round(height)
  const pen = canvas.getContext('2d')!
  pen.imageSmoothingQuality = 'high'
  await work(pen)
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!file) throw new Error('No picture was drawn')
  return file
}

/** Good enough to read a nameplate by. */
const shrunkQuality = 0.5
const stampedQuality = 0.9

/** A large picture made smaller; any other as it is. */
export const shrunk = async (photo: Blob, shrinking: Shrinking | undefined): Promise<Blob> => {
  if (!shrinking || photo.size <= shrinking.above) return photo
  const picture = await createImageBitmap(photo)
  const width = picture.width * shrinking.to
  const height = picture.height * shrinking.to
  return draw(width, height, shrunkQuality, (pen) => pen.drawImage(picture, 0, 0, width, height)).finally(() =>
    picture.close(),
  )
}

/** A step of the stamp that fails is told, and leaves the rest of the photo as it should be. */
const attempt = async (step: () => unknown) => {
  try {
    await step()
  } catch (error) {
    packToast({ title: error instanceof Error ? error.message : String(error) })
  }
}

/** Pixels of the file for each unit of the drawing. */
const scale = 2
/** The most that a line of the stamp may take, in these units. */
const widest = 200

/** What a stamp says besides the title, which stands in the user's settings. */
export interface StampTexts {
  time: string
  /** Empty when nobody knows it. */
  address: string
}

/** The photo as a small picture with the time, the place and the company in it. Rejects when it is no picture. */
export const stamped = async (photo: Blob, settings: PhotoWatermarkSettings, { time, address }: StampTexts) => {
  const picture = await createImageBitmap(photo)
  const at = stampPlaces(picture, settings.watermark_posn)

  return draw(at.imgw * scale, at.imgh * scale, stampedQuality, async (pen) => {
    const font = (size: number) => (pen.font = `${size}px system-ui, 'PingFang SC', 'Noto Sans CJK SC', sans-serif`)
    const write = (text: string, y: number) => pen.fillText(text, at.textX, y, widest)
    const fits = (text: string) => pen.measureText(text).width <= widest
    /** A long address takes two smaller lines. */
    const writeAddress = (text: string) => {
      if (fits(text)) return write(text, at.textY2)
      font(10)
      const [line, rest] = brokenLine(text, fits)
      write(line, at.textY2 - 5)
      write(rest, at.textY2 + 6)
      font(13)
    }
    const icon = async (source: string, y: number) => {
      const image = new Image()
      image.src = source
      await image.decode()
      pen.drawImage(image, at.iconX, y, 15, 15)
    }

    pen.scale(scale, scale)
    await attempt(() => pen.drawImage(picture, 0, 0, at.imgw, at.imgh))
    await attempt(() => {
      // The round joins of a thick line give the corners.
      pen.lineJoin = 'round'
      pen.lineWidth = 10
      pen.strokeRect(at.rectX + 5, at.rectY + 5, stampBox.width - 10, stampBox.height - 10)
      pen.fillRect(at.rectX + 5, at.rectY + 5, stampBox.width - 10, stampBox.height - 10)
    })
    pen.fillStyle = '#f5f5f5'
    font(13)
    if (settings.watermark_time) {
      await attempt(() => write(time, at.textY))
      await attempt(() => icon(timeIcon, at.iconY))
    }
    if (settings.watermark_loc) {
      await attempt(() => writeAddress(address || t('LBL_ERR_ACCESS_LOCATION')))
      await attempt(() => icon(placeIcon, at.iconY2))
    }
    if (settings.watermark_title) await attempt(() => write(settings.watermark_title!, at.textY3))
    await attempt(() => icon(companyIcon, at.iconY3))
  }).finally(() => picture.close())
}
