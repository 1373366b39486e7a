import type { BrowserContext, BrowserContextOptions, Frame, Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest'
import type { Data } from '../../sandbox/data'
import type { Entry, Logged, Rule } from '../../sandbox/testing'
import { launchChromium, newPhone, presetStorage, readStorage, serveBuild, type Build } from '../../scripts/phone'
import { actCalmly, allAtRest, held } from './rest'

export { atOnce, atRest } from './rest'

/** Every file of walks has a browser and a server, with its sandbox, to itself: files run side by side. */
let server: Awaited<ReturnType<typeof serveBuild>>
let browser: Awaited<ReturnType<typeof launchChromium>>
const open = new Set<BrowserContext>()

/** What a file of walks adds here before its first test, its browser starts with. */
export const browserArguments: string[] = []

let build: Build = 'trial'

/** Called at the top of a file: its walks go through the sales edition, "Tova_JQV". */
export const inSalesEdition = () => void (build = 'sales')

/** Likewise through the build that users get. It knows no `as`: people sign in by the form. */
export const inShippedBuild = () => void (build = 'shipped')

beforeAll(async () => {
  ;[server, browser] = await Promise.all([serveBuild(build), launchChromium(...browserArguments)])
})

afterAll(() => Promise.all([browser?.close(), server?.close()]))

/** What went wrong in the browser during this test, and what the test has said that it provokes. */
let faults: string[] = []
let expected: RegExp[] = []

/** For a walk that provokes what otherwise fails every walk. */
export const expectFault = (pattern: RegExp) => void expected.push(pattern)

/** Runs in the browser: reports texts that no user should read, however short they show. */
const watchTexts = () => {
  const broken = /\b(undefined|NaN|LBL_[A-Z0-9_]+)\b|\[object Object\]|Invalid Date/
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      for (const node of type === 'characterData' ? [target] : addedNodes) {
        const code = /^(SCRIPT|STYLE|HEAD|HTML)$/
        if (node.nodeType === Node.COMMENT_NODE || code.test(node.nodeName) || code.test(target.nodeName)) continue
        const found = broken.exec(node.textContent ?? '')
        if (found) console.error(`On the screen: ${found.input.slice(Math.max(0, found.index - 30), found.index + 50)}`)
      }
    }
  }).observe(document, { subtree: true, childList: true, characterData: true })
}

/** Runs in the browser: keeps what the last touches and clicks fell on. */
const watchTaps = () => {
  const taps: string[] = []
  Object.assign(window, { taps })
  for (const type of ['touchstart', 'click', 'contextmenu']) {
    const keep = ({ target }: Event) => {
      const { localName, className, textContent } = target as Element
      taps.push(`${type} ${localName}.${className} ${textContent.trim().slice(0, 30)}`)
      if (taps.length > 8) taps.shift()
    }
    addEventListener(type, keep, { capture: true, passive: true })
  }
}

/** For whoever has only the log of a walk that failed: what lies over the page, and how it came there. */
const whereItStood = (page: Page) =>
  page.evaluate(() => {
    const sheets = [...document.querySelectorAll('[role$=dialog]')].map((sheet) => sheet.getAttribute('aria-label'))
    return [location.href, `open: ${sheets.join(', ')}`, ...(window as unknown as { taps: string[] }).taps].join('\n  ')
  })

/** From now on an uncaught error or a broken text in this browser fails the walk. It is closed after the test. */
export const guard = async (context: BrowserContext) => {
  open.add(context)
  context.setDefaultTimeout(45_000)
  context.on('weberror', (fault) => faults.push(`Uncaught: ${fault.error().stack || fault.error().message}`))
  context.on('console', (line) => {
    // Vue's shipped build logs what a component throws; the browser logs every request that failed.
    if (line.type() === 'error' && /^(On the screen|\w*Error\b)/.test(line.text())) faults.push(line.text())
  })
  await context.addInitScript(watchTexts)
  await context.addInitScript(watchTaps)
  await actCalmly(context)
}

beforeEach(async () => {
  faults = []
  expected = []
  held.clear()
  await sandbox.reset()
})

afterEach(async ({ task }) => {
  const all = [...faults, ...((await (await ask('GET', 'faults')).json()) as string[])]
  const unexpected = [...new Set(all)].filter((fault) => !expected.some((pattern) => pattern.test(fault)))
  const failed = task.result?.state === 'fail' || unexpected.length > 0
  const stood: string[] = []
  for (const context of open) {
    const name = `${task.file.name} ${task.name}`.replace(/[^\p{L}\p{N}]+/gu, '-')
    for (const [at, page] of failed ? context.pages().entries() : []) {
      await page.screenshot({ path: `.cache/walks/${name}-${at}.png` }).catch(() => undefined)
      stood.push(await whereItStood(page).catch(String))
    }
    await context.close()
  }
  open.clear()
  if (failed) throw new Error([...unexpected, 'The page at the end:', ...stood].join('\n  '))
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

type Table = { [Name in keyof Data]: Data[Name] extends object[] ? Name : never }[keyof Data]
type RowOf<Name extends Table> = Data[Name][number]
type Some<Row> = { [Key in keyof Row]?: Row[Key] extends unknown[] ? Row[Key] : Some<Row[Key]> }

/** What the server has so far: all that the app has in hand when a walk looks. */
const look = async (method: string, path: string, body?: unknown) => {
  await allAtRest(open)
  return ask(method, path, body)
}

const books = async <Name extends Table>(entry: Entry & { table: Name }) =>
  (await look('POST', 'books', entry)).json() as Promise<RowOf<Name>[]>

/** The server behind the app. Every test begins with a fresh one. */
export const sandbox = {
  /** The requests since the one with the number `after`. */
  log: async (after = 0) => (await look('GET', `log?after=${after}`)).json() as Promise<Logged[]>,
  /** How the server shall misbehave from now on; an empty list mends it. */
  rules: (...rules: Rule[]) => ask('PUT', 'rules', rules),
  reset: () => ask('POST', 'reset'),
  /** What was sent to an operation so far: the body of each write, the query of each read. */
  sent: async <Sent = Record<string, unknown>>(operation: string, after = 0) =>
    (await sandbox.log(after))
      .filter(({ path }) => path.endsWith(`/${operation}`))
      .map(({ body, query }) => (body ?? query) as Sent),
  /** Rows of the first data centre's books, as they stand now. */
  rows: <Name extends Table>(table: Name, where?: Partial<RowOf<Name>>) => books({ table, where }),
  row: async <Name extends Table>(table: Name, where: Partial<RowOf<Name>>) => {
    const [row] = await books({ table, where })
    if (!row) throw new Error(`No row of ${table} has ${JSON.stringify(where)}`)
    return row
  },
  /** Sets the scene of one walk. */
  change: <Name extends Table>(table: Name, where: Partial<RowOf<Name>>, set: Some<RowOf<Name>>) =>
    books({ table, where, set: set as object }),
  add: <Name extends Table>(table: Name, ...add: RowOf<Name>[]) => books({ table, add }),
}

export interface AppOptions extends Omit<BrowserContextOptions, 'timezoneId'> {
  /** Path and query that the app starts with. */
  path?: string
  /** Starts signed in with this account, without the form: on the first tab, or `at` a page with its `query`. */
  as?: string
  at?: string
  query?: Record<string, unknown>
  timezone?: string
  /** Entries of the app's storage that stand there before it starts. */
  storage?: Record<string, unknown>
}

const signedInPath = (as: string, at: string | undefined, query: Record<string, unknown>) => {
  const values = Object.entries(query).map(([key, value]) => [
    key,
    typeof value === 'string' ? value : JSON.stringify(value),
  ])
  const page = values.length ? `${at}?${new URLSearchParams(values)}` : at
  return `/?${new URLSearchParams({ as, ...(page && { at: page }) })}`
}

/**
 * Opens the app on a phone of its own, which is closed after the test. When the test fails, a picture of the screen
 * stands in .cache/walks.
 */
export const openApp = async ({ path = '/', as, at, query = {}, timezone, storage, ...options }: AppOptions = {}) => {
  // Drawing is most of a walk's work, and a finer screen shows it nothing more.
  const context = await newPhone(browser, {
    deviceScaleFactor: 1,
    ...options,
    ...(timezone && { timezoneId: timezone }),
  })
  await guard(context)
  const page = await context.newPage()
  if (storage) await presetStorage(page, server.address, storage)
  await page.goto(server.address + (as ? signedInPath(as, at, query) : path))
  return { page, context, address: server.address, stored: (key: string) => readStorage(page, key) }
}

/** What every account of the sandbox signs in with. */
export const password = 'orvane123'

export const signIn = async (page: Page | Frame, user = 'tech', secret = password) => {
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
