/*
 * Turns text into codes for the tests with the ZXing writer, as a PNG or as an uncompressed film
 * for the browser's fake camera. Both ways pass through symbolOf, which throws if writing fails.
 * The WebAssembly bytes are handed over while the module loads, before a code can be asked for.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'

const wasm = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
prepareZXingModule({ overrides: { wasmBinary: readFileSync(wasm).buffer as ArrayBuffer } })

type Kind = 'QRCode' | 'Code128' | 'UPCA' | 'UPCE'

const width = 640
const height = 480
const paper = 235
const ink = 16

const symbolOf = async (text: string, format: Kind) => {
  const { symbol, image, error } = await writeBarcode(text, { format, scale: 4 })
  if (error || !image) throw new Error(error)
  return { symbol, image }
}

/** A photo of a code, as a PNG. */
export const photoOfCode = async (text: string, format: Kind = 'QRCode') =>
  Buffer.from(await (await symbolOf(text, format)).image.arrayBuffer())

/** Films a code that is held before the camera; the one line of a bar code is drawn high. */
export const filmCode = async (file: string, text: string, format: Kind = 'QRCode') => {
  const { symbol } = await symbolOf(text, format)
  const isLine = symbol.height === 1
  // Whole pixels per module keep the edges sharp. A QR code 21 modules wide gets floor(400 / 21) =
  // 19, so 399 pixels, placed at left 120 and top 40.
  const dot = Math.floor((isLine ? width - 80 : height - 80) / symbol.width)
  const high = isLine ? 160 : symbol.height * dot
  const left = Math.floor((width - symbol.width * dot) / 2)
  const top = Math.floor((height - high) / 2)
  const light = Buffer.alloc(width * height, paper)
  for (let y = 0; y < high; y++) {
    for (let x = 0; x < symbol.width * dot; x++) {
      const line = isLine ? 0 : Math.floor(y / dot)
      if (!symbol.data[line * symbol.width + Math.floor(x / dot)]) light[(top + y) * width + left + x] = ink
    }
  }
  // Two colour planes of a quarter size each follow the light: 153,600 bytes after 307,200. The
  // value 128 means no colour.
  const colourless = Buffer.alloc((width * height) / 2, 128)
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, colourless])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420mpeg2\n`)
  writeFileSync(file, Buffer.concat([header, frame, frame]))
}
