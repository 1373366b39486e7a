import type { Browser, BrowserContextOptions, Page } from 'playwright-core'
import { build, preview } from 'vite'
import { launchChromium, newPhone, serveBuild } from '../phone'

/** What every measure works with: the shipped app, the one with the trial page, and a plain HTML page, all served. */
export interface Stage {
  browser: Browser
  app: string
  trial: string
  plain: string
}

/** One line of the result. `met` says whether a target was reached; a line without a target has none. */
export interface Line {
  what: string
  value: string
  target?: string
  met?: boolean
}

export type Measure = (stage: Stage) => Promise<Line[]>

const servePlainPage = async () => {
  const server = await preview({
    configFile: false,
    logLevel: 'warn',
    build: { outDir: 'scripts/bench/plain' },
    preview: { port: 0, host: 'localhost' },
  })
  return { address: server.resolvedUrls!.local[0]!, close: () => server.close() }
}

export const onStage = async (work: (stage: Stage) => Promise<void>) => {
  await build({ logLevel: 'warn' })
  await build({ mode: 'trial', logLevel: 'warn' })
  const [app, trial, plain, browser] = await Promise.all([
    serveBuild('shipped'),
    serveBuild('trial'),
    servePlainPage(),
    // With all that a browser loads for its users beside the app: the targets are set for that.
    launchChromium('--disable-features='),
  ])
  try {
    await work({ browser, app: app.address, trial: trial.address, plain: plain.address })
  } finally {
    await Promise.all([browser.close(), app.close(), trial.close(), plain.close()])
  }
}

/** A slow phone on a slow line: a quarter of the processor's speed, 100 ms round trip, 9 Mbit/s, an empty cache. */
export const withSlowPhone = async <T>(
  browser: Browser,
  work: (page: Page, scriptBytes: () => number) => Promise<T>,
  options?: BrowserContextOptions,
) => {
  const context = await newPhone(browser, options)
  try {
    const page = await context.newPage()
    const devtools = await context.newCDPSession(page)
    await devtools.send('Network.enable')
    await devtools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 100,
      downloadThroughput: 9e6 / 8,
      uploadThroughput: 9e6 / 8,
    })
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })

    const scripts = new Set<string>()
    let bytes = 0
    devtools.on('Network.responseReceived', ({ requestId, response }) => {
      if (response.mimeType.includes('javascript')) scripts.add(requestId)
    })
    devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
      if (scripts.has(requestId)) bytes += encodedDataLength
    })
    return await work(page, () => bytes)
  } finally {
    await context.close()
  }
}

/**
 * Milliseconds since the page's start, or since its last `performance.mark('start')`, until an element is visible and
 * enabled, and the page has drawn it and is free to answer a tap.
 */
export const usableAfter = (page: Page, selector: string) =>
  page.evaluate(
    (wanted) =>
      new Promise<number>((resolve) => {
        const look = () => {
          const element = document.querySelector(wanted)
          if (!element?.checkVisibility() || element.matches(':disabled')) return requestAnimationFrame(look)
          const from = performance.getEntriesByName('start').at(-1)?.startTime ?? 0
          return requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - from)))
        }
        look()
      }),
    selector,
  )

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!
