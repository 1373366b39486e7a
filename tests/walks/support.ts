import type { BrowserContext, BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest'
import type { Logged, Rule } from '../../sandbox/testing'
import { launchChromium, newPhone, presetStorage, readStorage, serveBuild } from '../../scripts/phone'

/** Every file of walks has a browser and a server, with its sandbox, to itself: files run side by side. */
let server: Awaited<ReturnType<typeof serveBuild>>
let browser: Awaited<ReturnType<typeof launchChromium>>
const open = new Set<BrowserContext>()

/** What a file of walks adds here before its first test, its browser starts with. */
export const browserArguments: string[] = []

beforeAll(async () => {
  ;[server, browser] = await Promise.all([serveBuild('trial'), launchChromium(...browserArguments)])
})

afterAll(() => Promise.all([browser?.close(), server?.close()]))

beforeEach(() => sandbox.reset())

afterEach(async ({ task }) => {
  const failed = task.result?.state === 'fail'
  for (const context of open) {
    const name = `${task.file.name} ${task.name}`.replace(/[^\p{L}\p{N}]+/gu, '-')
    for (const [at, page] of context.pages().entries()) {
      if (failed) await page.screenshot({ path: `.cache/walks/${name}-${at}.png` })
    }
    await context.close()
  }
  open.clear()
})

const ask = async (method: string, path: string, body?: unknown) => {
  const answer = await fetch(`${server.address}/sandbox/${path}`, {
    method,
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  })
  if (!answer.ok) throw new Error(`The sandbox refused ${method} ${path}: ${answer.status} ${await answer.text()}`)
  return answer
}

/** The server behind the app. Every test begins with a fresh one. */
export const sandbox = {
  /** The requests since the one with the number `after`. */
  log: async (after = 0) => (await ask('GET', `log?after=${after}`)).json() as Promise<Logged[]>,
  /** How the server shall misbehave from now on; an empty list mends it. */
  rules: (...rules: Rule[]) => ask('PUT', 'rules', rules),
  reset: () => ask('POST', 'reset'),
}

export interface AppOptions extends Omit<BrowserContextOptions, 'timezoneId'> {
  /** Path and query that the app starts with. */
  path?: string
  timezone?: string
  /** Entries of the app's storage that stand there before it starts. */
  storage?: Record<string, unknown>
}

/**
 * Opens the app on a phone of its own, which is closed after the test. When the test fails, a picture of the screen
 * stands in .cache/walks.
 */
export const openApp = async ({ path = '/', timezone, storage, ...options }: AppOptions = {}) => {
  const context = await newPhone(browser, { ...options, ...(timezone && { timezoneId: timezone }) })
  open.add(context)
  context.setDefaultTimeout(15_000)
  const page = await context.newPage()
  if (storage) await presetStorage(page, server.address, storage)
  await page.goto(server.address + path)
  return { page, context, address: server.address, stored: (key: string) => readStorage(page, key) }
}

/** What every account of the sandbox signs in with. */
export const password = 'orvane123'

export const signIn = async (page: Page, user = 'tech', secret = password) => {
  await page.fill('input[name=username]', user)
  await page.fill('input[name=password]', secret)
  await page.tap('.tova-button.primary')
}

/** What the server answers when all went well. */
export const done = (data: unknown) => ({ success: true, errorCode: 'success', data })

/** A tab as the server configures it. */
export const tab = (bSeq: number, bAppBaseApp: string, bAppUrl = '', bAppName = bAppUrl || bAppBaseApp) => ({
  bSeq,
  bAppBaseApp,
  bAppUrl,
  bAppName,
  bAppIcon: 'icon-home',
  bVisible: true,
})

/** Everything that the browser has kept for the app, in whatever store, as one text. */
export const everythingStored = (page: Page) =>
  page.evaluate(async () => {
    const answer = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result)
        request.onerror = () => reject(request.error)
      })
    const texts = [JSON.stringify({ ...localStorage }), JSON.stringify({ ...sessionStorage }), document.cookie]
    for (const { name } of await indexedDB.databases()) {
      const db = await answer(indexedDB.open(name!))
      for (const store of db.objectStoreNames) {
        texts.push(JSON.stringify(await answer(db.transaction(store).objectStore(store).getAll())))
      }
      db.close()
    }
    return texts.join()
  })
