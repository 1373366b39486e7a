import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { preview } from 'vite'
import { findChromium } from './install.mjs'

export type Build = 'trial' | 'sales' | 'shipped'

/** Serves a finished build with a sandbox of its own, on a free port. */
export const serveBuild = async (build: Build) => {
  const server = await preview({
    mode: build === 'shipped' ? 'production' : build,
    logLevel: 'warn',
    preview: { port: 0, host: 'localhost' },
  })
  return { address: server.resolvedUrls!.local[0]!.replace(/\/$/, ''), close: () => server.close() }
}

const unusedFeatures = [
  // Two pages that a whole Chromium loads behind the address bar of every new window: as much work as the app.
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  // Chromium heeds the last list only: these are in Playwright's.
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'TcpPortRandomizationWin',
  'ThirdPartyStoragePartitioning',
]

const chromiumWith = (moreArguments: string[]) => ({
  executablePath: findChromium(),
  args: ['--disable-gpu', '--disable-quic', `--disable-features=${unusedFeatures.join()}`, ...moreArguments],
})

export const launchChromium = (...moreArguments: string[]) => chromium.launch(chromiumWith(moreArguments))

const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

/** Service workers are off by default: the app's caches all its files, and its answers bypass `page.route`. */
export const newPhone = (browser: Browser, options: BrowserContextOptions = {}) =>
  browser.newContext({ ...phone, serviceWorkers: 'block', ...options })

/** A browser with a persistent profile. Without `network` its service worker is offline, too. */
export const startPhone = (profile: string, { network }: { network: boolean }) =>
  chromium.launchPersistentContext(profile, {
    ...chromiumWith(network ? [] : ['--proxy-server=127.0.0.1:9', '--proxy-bypass-list=<-loopback>']),
    ...phone,
    deviceScaleFactor: 1,
    offline: !network,
  })

/** Runs in the browser: writes entries of the app's storage. */
export const storeEntries = (entries: Record<string, unknown>) =>
  new Promise<void>((resolve, reject) => {
    const opening = indexedDB.open('orvane', 1)
    opening.onerror = () => reject(opening.error)
    opening.onupgradeneeded = () => opening.result.createObjectStore('storage')
    opening.onsuccess = () => {
      const writing = opening.result.transaction('storage', 'readwrite')
      Object.entries(entries).forEach(([key, value]) => writing.objectStore('storage').put(value, key))
      writing.onerror = () => reject(writing.error)
      writing.oncomplete = () => {
        opening.result.close()
        resolve()
      }
    }
  })

/** Does so before the app first starts, on an empty document of the same origin. */
export const presetStorage = async (page: Page, address: string, entries: Record<string, unknown>) => {
  const blank = `${address}/blank`
  await page.route(blank, (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await page.goto(blank)
  await page.evaluate(storeEntries, entries)
  await page.unroute(blank)
}

/** What the running app has stored under a key; undefined when there is nothing. */
export const readStorage = (page: Page, key: string) =>
  page.evaluate(
    (name) =>
      new Promise<unknown>((resolve, reject) => {
        const opening = indexedDB.open('orvane', 1)
        opening.onerror = () => reject(opening.error)
        opening.onsuccess = () => {
          const reading = opening.result.transaction('storage').objectStore('storage').get(name)
          reading.onerror = () => reject(reading.error)
          reading.onsuccess = () => {
            opening.result.close()
            resolve(reading.result)
          }
        }
      }),
    key,
  )
