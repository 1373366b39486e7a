import { session } from './session'

/** The text that lies over confidential documents. */
export interface Watermark {
  text: string
  color: string
  fontSize: string
  /** From 0 to 1. */
  opacity: number
}

const usual = { watermarkText: 'WATERMARK', color: '#ccc', fontsize: '24px', globalAlpha: 30 }

/** The signed-in user's; what his record leaves out of its own stays out. */
export const userWatermark = (): Watermark => {
  const { watermarkText = '', color = '', fontsize = '', globalAlpha } = session.user()?.watermarkDTO ?? usual
  return {
    text: watermarkText,
    color,
    fontSize: /^\d+$/.test(String(fontsize)) ? `${fontsize}px` : String(fontsize),
    opacity: globalAlpha === undefined ? 1 : Number(globalAlpha) / 100,
  }
}
