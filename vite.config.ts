import vue from '@vitejs/plugin-vue'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin } from 'vite'
import { sandboxPlugin } from './sandbox/plugin.ts'
import { lacking } from './scripts/release.mjs'
import { icons } from './scripts/vite-icons.ts'
import { serviceWorker } from './scripts/vite-service-worker.ts'

const port = Number(process.env.PORT) || 5173
const { version } = JSON.parse(readFileSync(new URL('./package.json', import.meta.url), 'utf8')) as { version: string }

/** Builds with the trial page, each into a folder of its own; "sales" is the edition of .env.sales. */
const triedModes = ['trial', 'sales']

/** Files under assets/ have a content hash in their names, so browsers may cache them for good. */
const lastingAssets = (): Plugin => ({
  name: 'orvane:lasting-assets',
  configurePreviewServer({ middlewares, config }) {
    middlewares.use('/assets', ({ url }, response, next) => {
      const isThere = existsSync(`${config.build.outDir}/assets${url}`)
      if (isThere) response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
      next()
    })
  },
})

/** Most of the entry chunk runs at once: this magic comment has Chromium compile it eagerly, while it arrives. */
const compiledEarly = (): Plugin => ({
  name: 'orvane:compiled-early',
  generateBundle: {
    // The comment counts at the very beginning only.
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
})

/** Replaces Vite's preload helper by the app's own loader, and tells it every chunk that an `import()` needs. */
const patientImports = (): Plugin => ({
  name: 'orvane:patient-imports',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        polyfill: false,
        resolveDependencies: (file, others, { hostType }) => (hostType === 'js' && !others.length ? [file] : others),
      },
    },
  }),
  load: {
    filter: { id: /vite\/preload-helper\.js$/ },
    handler: () => `
      import { importWhenFetched } from '@/runtime/code-files'
      export const __vitePreload = importWhenFetched
      export const __vitePreloadThunk = (load, files) => importWhenFetched(load, files).then((next) => next?.())`,
  },
})

/** Warns when a build for users has no push service or no servers. */
const tellWhatLacks = (): Plugin => ({
  name: 'orvane:tell-what-lacks',
  apply: (_config, { command, mode }) => command === 'build' && mode === 'production',
  configResolved({ env, logger }) {
    const missing = lacking(env)
    if (missing.length) logger.warn(`This build is no release. It lacks:\n${missing.join('\n')}\n`)
  },
})

/** The modules that stand in these places: files, and folders with their components. */
const modulesOf = (...places: string[]) => {
  const patterns = places.map((place) => {
    // A file that has moved would silently get a chunk of its own again.
    if (!existsSync(new URL(place, import.meta.url)))
      throw new Error(`vite.config.ts bundles ${place}, which is missing`)
    return (place.endsWith('/') ? `${place}.*.vue` : place).replace(/\.(?!\*)/g, '\\.').replaceAll('/', '[\\\\/]')
  })
  return new RegExp(`[\\\\/](${patterns.join('|')})$`)
}

const common = 'src/components/common'

/**
 * Each request costs a round trip, and the task's page alone would come in 170 files. So each of these is one chunk,
 * with all that it needs and no earlier one has; later pages share these chunks.
 */
const bundles = [
  { name: 'first', tags: ['$initial' as const] },
  { name: 'home', test: modulesOf('src/pages/home/HomePage.vue', 'src/pages/account/centre/UserCentre.vue') },
  {
    name: 'controls',
    test: modulesOf(
      ...['bars', 'content', 'inputs', 'lines', 'pickers', 'popups'].map((family) => `${common}/${family}/`),
      `${common}/popups/usePrompt.ts`,
      'src/core/writes.ts',
    ),
  },
  { name: 'lists', test: modulesOf('src/pages/lists/my-tasks/WoopList.vue', 'src/pages/lists/tasks/TaskList.vue') },
  { name: 'task', test: modulesOf('src/pages/tasks/task/TaskDetail.vue') },
  { name: 'materials', test: modulesOf('src/components/materials/form/MaterialsDemand.vue') },
  { name: 'creation', test: modulesOf('src/pages/creation/order/CreateWo.vue') },
].map((group, at, all) => ({ ...group, priority: all.length - at }))

/** Inlines the first styles, which are few: it saves a request, and the browser can render while the script loads. */
const firstStylesInside = (): Plugin => ({
  name: 'orvane:first-styles-inside',
  transformIndexHtml: {
    order: 'post',
    handler: (html, { bundle }) =>
      html.replace(/<link rel="stylesheet"[^>]* href="\/([^"]+)">/g, (link, file: string) => {
        const sheet = bundle?.[file]
        return sheet?.type === 'asset' ? `<style data-href="/${file}">${String(sheet.source)}</style>` : link
      }),
  },
})

export default defineConfig(({ command, mode, isPreview }) => ({
  // A missing file is a 404, not index.html: by that an open app learns that a newer build has replaced it.
  appType: 'mpa',
  plugins: [
    vue(),
    icons(),
    sandboxPlugin(),
    lastingAssets(),
    compiledEarly(),
    firstStylesInside(),
    patientImports(),
    tellWhatLacks(),
    serviceWorker(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  define: {
    __TRIAL__: triedModes.includes(mode) || (command === 'serve' && !isPreview),
    // Neither the app nor the library's controls that it uses need Vue's Options API.
    __VUE_OPTIONS_API__: false,
    __APP_VERSION__: JSON.stringify(version),
  },
  // The HTML files of finished builds are no entries. A dependency that is found only later reloads every open page.
  optimizeDeps: { entries: 'index.html', include: ['zxing-wasm/writer'] },
  server: {
    port,
    strictPort: true,
    host: true,
    watch: { ignored: ['**/dist*/**', '**/.cache/**', '**/android/**', '**/ios/**'] },
  },
  preview: { port, strictPort: true, host: true },
  build: {
    target: ['chrome92', 'ios15.4'],
    outDir: triedModes.includes(mode) ? `dist-${mode}` : 'dist',
    rolldownOptions: { output: { codeSplitting: { groups: bundles } } },
  },
}))
