/*
 * Draws a QR code or a bar code into a short uncompressed video, which can stand in for a camera's
 * picture. The symbol is enlarged to whole pixels, centred on light paper and written as raw
 * frames behind a text header.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'

const wasm = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
// Hands the module its binary from disk, so nothing has to be fetched.
prepareZXingModule({ overrides: { wasmBinary: readFileSync(wasm).buffer as ArrayBuffer } })

const width = 640
const height = 480
const dot = 8
const paper = 235
const ink = 16

/** Films a code that is held before the camera; a bar code's one line of bars is drawn high. */
export const filmCode = async (file: string, text: string, format: 'QRCode' | 'Code128' = 'QRCode') => {
  const { symbol, error } = await writeBarcode(text, { format })
  if (error) throw new Error(error)
  const isLine = symbol.height === 1
  // A bar code takes the largest whole width per bar that leaves 40 pixels on each side: 100 bars
  // give 560 / 100, so 5.
  const size = isLine ? Math.floor((width - 80) / symbol.width) : dot
  const high = isLine ? 160 : symbol.height * size
  // A QR code of 21 cells is 168 pixels wide and starts at 236.
  const left = Math.floor((width - symbol.width * size) / 2)
  const top = Math.floor((height - high) / 2)
  const light = Buffer.alloc(width * height, paper)
  for (let y = 0; y < high; y++) {
    for (let x = 0; x < symbol.width * size; x++) {
      const line = isLine ? 0 : Math.floor(y / size)
      // A zero in the data is a dark cell.
      if (!symbol.data[line * symbol.width + Math.floor(x / size)]) light[(top + y) * width + left + x] = ink
    }
  }
  // Both colour planes together are half the size of the brightness plane; 128 means no colour.
  const grey = Buffer.alloc((width * height) / 2, 128)
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, grey])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420mpeg2\n`)
  writeFileSync(file, Buffer.concat([header, frame, frame]))
}
