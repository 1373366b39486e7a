import type { ReadResult } from 'zxing-wasm/reader'
import wasmAddress from 'zxing-wasm/reader/zxing_reader.wasm?url'

/** Reads the QR or bar code that a picture shows, just as it was printed. */
export type ReadCode = (picture: HTMLVideoElement | ImageBitmap) => Promise<string | undefined>

interface Detector {
  detect(picture: HTMLVideoElement | ImageBitmap | ImageData): Promise<{ rawValue: string }[]>
}

interface DetectorClass {
  new (options: { formats: string[] }): Detector
  getSupportedFormats(): Promise<string[]>
}

const kinds = ['qr_code', 'code_128', 'code_39', 'code_93', 'codabar', 'ean_13', 'ean_8', 'itf', 'upc_a', 'upc_e']

/** The browser's BarcodeDetector. Some phones have one that never works, so it is tried first. */
const deviceReader = async (): Promise<ReadCode | undefined> => {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass }
  const known = (await BarcodeDetector?.getSupportedFormats().catch(() => [])) ?? []
  if (!BarcodeDetector || !kinds.every((kind) => known.includes(kind))) return undefined
  const detector = new BarcodeDetector({ formats: kinds })
  const works = await detector.detect(new ImageData(8, 8)).then(Array.isArray, () => false)
  if (!works) return undefined
  return async (picture) => (await detector.detect(picture))[0]?.rawValue
}

/** More pixels than this cost time and show no more of a code. */
const longestSide = 2400

const createPixels = () => {
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  return (picture: HTMLVideoElement | ImageBitmap) => {
    const [width, height] =
      'videoWidth' in picture ? [picture.videoWidth, picture.videoHeight] : [picture.width, picture.height]
    const scale = Math.min(1, longestSide / Math.max(width, height))
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    if (!canvas.width || !canvas.height) return undefined
    context.drawImage(picture, 0, 0, canvas.width, canvas.height)
    return context.getImageData(0, 0, canvas.width, canvas.height)
  }
}

/** Standard Code 39: the extended one reads "/A" as "!". */
const formats = ['QRCode', 'Code128', 'Code39Std', 'Code93', 'Codabar', 'EANUPC', 'ITF'] as const

/** The library expands UPC-A and UPC-E codes to EAN-13. */
const asPrinted = ({ format, text, extra }: ReadResult): string => {
  if (format === 'UPCE') return (JSON.parse(extra) as { UPCE: string }).UPCE
  return format === 'EAN13' ? text.replace(/^0/, '') : text
}

const ownReader = async (): Promise<ReadCode> => {
  const { prepareZXingModule, readBarcodes } = await import('zxing-wasm/reader')
  await prepareZXingModule({ overrides: { locateFile: () => wasmAddress }, fireImmediately: true })
  const pixelsOf = createPixels()
  return async (picture) => {
    const pixels = pixelsOf(picture)
    const [found] = pixels ? await readBarcodes(pixels, { formats: [...formats], textMode: 'Plain' }) : []
    return found && asPrinted(found)
  }
}

let reader: Promise<ReadCode> | undefined

/** Loaded when the first code is to be read; the next call retries a load that has failed. */
export const loadCodeReader = (): Promise<ReadCode> => {
  reader ??= deviceReader().then((found) => found ?? ownReader())
  reader.catch(() => (reader = undefined))
  return reader
}
