import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import { build, type Plugin, type ResolvedConfig } from 'vite'

const name = 'service-worker.js'

/** Heavy and useless offline, so not cached: the PDF viewer with its fonts, the MP3 encoder, the QR code writer. */
const leftOut = /\.(bcmap|pfb|ttf|icc|map)$|^assets\/(pdf[.-]|mp3-|openjpeg|jbig2|qcms|zxing_writer)/

/** Files under assets/ have a content hash in their names; the others get one here. */
const appFiles = (folder: string) =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll('\\', '/'))
    .filter((url) => url !== name && !leftOut.test(url))
    .sort()
    .map((url) => ({
      url,
      revision: url.startsWith('assets/')
        ? null
        : createHash('sha256')
            .update(readFileSync(join(folder, url)))
            .digest('hex')
            .slice(0, 16),
    }))

/**
 * The service worker of a previewed build would go on answering for a development server on the same port. This one
 * replaces it, unregisters itself, and reloads the open pages.
 */
const leavingWorker = `
  addEventListener('install', () => skipWaiting())
  addEventListener('activate', (event) => event.waitUntil(registration.unregister().then(async () => {
    for (const page of await clients.matchAll()) page.navigate(page.url).catch(() => {})
  })))`

/** Builds src/service-worker.ts beside a finished build, with the list of that build's files. */
export const serviceWorker = (): Plugin => {
  let config: ResolvedConfig
  return {
    name: 'orvane:service-worker',
    configureServer({ middlewares }) {
      middlewares.use(`/${name}`, (_request, response) => {
        response.setHeader('Content-Type', 'text/javascript')
        response.end(leavingWorker)
      })
    },
    configResolved: (resolved) => void (config = resolved),
    async writeBundle() {
      const outDir = resolve(config.root, config.build.outDir)
      await build({
        configFile: false,
        root: config.root,
        publicDir: false,
        logLevel: 'warn',
        define: { __APP_FILES__: JSON.stringify(appFiles(outDir)), 'process.env.NODE_ENV': '"production"' },
        build: {
          outDir,
          emptyOutDir: false,
          target: config.build.target,
          lib: { entry: 'src/service-worker.ts', formats: ['iife'], name: 'worker', fileName: () => name },
        },
      })
    },
  }
}
