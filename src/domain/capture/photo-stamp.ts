/** Where the parts of a photo's stamp stand, in units of the drawing, whose photo is 400 wide. */
export interface StampPlaces {
  /** The size of the photo in the drawing. */
  imgw: number
  imgh: number
  /** Top left corner of the black box. */
  rectX: number
  rectY: number
  /** Left edge of the texts, and the line that each stands on: time, address, title. */
  textX: number
  textY: number
  textY2: number
  textY3: number
  /** Left edge and tops of their icons, in the same order. */
  iconX: number
  iconY: number
  iconY2: number
  iconY3: number
}

export const stampBox = { width: 240, height: 80 }

const width = 400
const margin = 5

/** The top left corner of the box, from the room beside and above it. */
const corners: Record<string, (across: number, down: number) => readonly [number, number]> = {
  LEFT_UP: () => [margin, margin],
  RIGHT_UP: (across) => [across - margin, margin],
  LEFT_DOWN: (_, down) => [margin, down - margin],
  RIGHT_DOWN: (across, down) => [across - margin, down - margin],
  MIDDLE: (across, down) => [across / 2, down / 2],
}

/** For a setting that names no place. */
const elsewhere = {
  rectX: 5,
  rectY: 80,
  textX: 40,
  textY: 40,
  textY2: 20,
  textY3: 60,
  iconX: 20,
  iconY: 52,
  iconY2: 32,
  iconY3: 72,
}

export const stampPlaces = (photo: { width: number; height: number }, position?: string): StampPlaces => {
  const size = { imgw: width, imgh: (photo.height * width) / photo.width }
  const name = position || 'LEFT_DOWN'
  const corner = Object.hasOwn(corners, name) ? corners[name] : undefined
  if (!corner) return { ...size, ...elsewhere }

  const [rectX, rectY] = corner(size.imgw - stampBox.width, size.imgh - stampBox.height)
  const icons = rectY + (name.endsWith('_UP') ? 12 : 13)
  return {
    ...size,
    rectX,
    rectY,
    textX: rectX + 30,
    textY: rectY + 45,
    textY2: rectY + 65,
    textY3: rectY + 25,
    iconX: rectX + 10,
    iconY: icons + 20,
    iconY2: icons + 40,
    iconY3: icons,
  }
}

interface StampSettings {
  watermark_flag?: boolean
  watermark_time?: boolean
  watermark_loc?: boolean
  watermark_title?: string
}

export const isStamped = (user: StampSettings | undefined) =>
  !!user?.watermark_flag && !!(user.watermark_time || user.watermark_loc || user.watermark_title)

/** A text with what no longer fits its line apart; words of letters and figures stay whole. */
export const brokenLine = (text: string, fits: (text: string) => boolean): readonly [line: string, rest: string] => {
  const pieces = text.match(/[!-~]+ ?|[^!-~]/g) ?? []
  const upTo = (count: number) => pieces.slice(0, count).join('')
  let count = pieces.length
  while (count > 1 && !fits(upTo(count))) count--
  return [upTo(count), pieces.slice(count).join('')]
}
