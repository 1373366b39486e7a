// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

// Its text tells which reader answered; with no format given, asPrinted hands it on unchanged.
vi.mock('zxing-wasm/reader', () => ({
  prepareZXingModule: async () => {},
  readBarcodes: async () => [{ text: 'own reader' }],
}))

const kinds = ['qr_code', 'code_128', 'code_39', 'code_93', 'codabar', 'ean_13', 'ean_8', 'itf', 'upc_a', 'upc_e']
/**
 * Without videoWidth it is measured as a bitmap; a side of 0 would end the own reader before
 * readBarcodes.
 */
const picture = { width: 8, height: 8 } as ImageBitmap

const device = (supported: string[], detect: () => Promise<unknown[]>) =>
  class {
    static getSupportedFormats = async () => supported
    detect = detect
  }

beforeEach(() => {
  // The module keeps its chosen reader in a variable, so each case needs a fresh copy, imported
  // only after its BarcodeDetector is stubbed.
  vi.resetModules()
  // The trial detect builds an ImageData before any picture is read.
  vi.stubGlobal('ImageData', class {})
  const context = { drawImage: () => {}, getImageData: () => ({}) }
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never)
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

it.each([
  ['works', device(kinds, async () => [{ rawValue: 'device' }]), 'device'],
  ['knows no bar codes', device(['qr_code'], async () => [{ rawValue: 'device' }]), 'own reader'],
  ['is there only by name', device(kinds, () => Promise.reject(new Error('no service'))), 'own reader'],
  ['is missing', undefined, 'own reader'],
])("reads codes also where the device's own reader %s", async (_state, BarcodeDetector, expected) => {
  vi.stubGlobal('BarcodeDetector', BarcodeDetector)
  const { loadCodeReader } = await import('./code-scanner')
  const read = await loadCodeReader()
  expect(await read(picture)).toBe(expected)
})
