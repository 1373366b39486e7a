import { getDocument, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
import ReaderWorker from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker'

/** Files that PDF.js loads by name when a document needs them: character maps, standard fonts, WebAssembly decoders. */
const parts = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/*.bcmap',
    '/node_modules/pdfjs-dist/standard_fonts/*.{pfb,ttf}',
    '/node_modules/pdfjs-dist/wasm/*.wasm',
  ],
  { query: '?url&no-inline', import: 'default', eager: true },
)

class Parts {
  async fetch({ filename }: { filename: string }) {
    const [, address] = Object.entries(parts).find(([path]) => path.endsWith(`/${filename}`)) ?? []
    const answer = address && (await fetch(address))
    if (!answer || !answer.ok) throw new Error(`The PDF reader has no part ${filename}`)
    return new Uint8Array(await answer.arrayBuffer())
  }
}

/** Opens a PDF; whoever has opened it closes it. */
export const openPdf = (data: ArrayBuffer) => {
  const port = new ReaderWorker()
  const worker = PDFWorker.create({ port })
  const task = getDocument({ data, worker, BinaryDataFactory: Parts, useWorkerFetch: false, isEvalSupported: false })
  return {
    document: task.promise,
    close: () =>
      void task.destroy().finally(() => {
        worker.destroy()
        port.terminate()
      }),
  }
}
