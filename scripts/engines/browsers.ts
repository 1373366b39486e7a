/*
 * Drives an old Chromium and WebKit through one small interface, so that the same walk can run in
 * both. Chromium is unpacked on first use and driven by Puppeteer; WebKit is a separate driver
 * process that is spoken to over HTTP. Either start function returns a browser with a page ready,
 * and its close must be called to end the processes behind it.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createReadStream, createWriteStream, existsSync, renameSync } from 'node:fs'
import { createRequire } from 'node:module'
import { createServer, type AddressInfo } from 'node:net'
import { resolve as fullPath } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { createBrotliDecompress } from 'node:zlib'

/** The few things that both engines can be asked for, each by a driver of its own. */
export interface Browser {
  name: string
  open(address: string): Promise<void>
  /** Runs a function in the page, which sees nothing of this file, and answers what it returns. */
  run<Values extends unknown[], Result>(
    work: (...values: Values) => Result,
    ...values: Values
  ): Promise<Awaited<Result>>
  tap(x: number, y: number): Promise<void>
  type(text: string): Promise<void>
  picture(): Promise<Uint8Array>
  close(): Promise<void>
}

/** Where scripts/engines.mjs has put what the project itself does without. */
const folder = fullPath('.cache/engines')
/**
 * Both engines get this size, in CSS pixels for Chromium's viewport and as the window's size for
 * WebKit.
 */
const size = { width: 390, height: 844 }

/** What this file uses of a driver that is no dependency of the project. */
interface Puppeteer {
  launch(options: object): Promise<{
    version(): Promise<string>
    newPage(): Promise<{
      setViewport(viewport: object): Promise<void>
      goto(address: string): Promise<unknown>
      evaluate: Browser['run']
      touchscreen: { tap(x: number, y: number): Promise<void> }
      keyboard: { type(text: string): Promise<void> }
      screenshot(): Promise<Uint8Array>
    }>
    close(): Promise<void>
  }>
}

const oldestChromium = async () => {
  const file = `${folder}/chromium`
  if (!existsSync(file)) {
    const packed = createReadStream(`${folder}/node_modules/chrome-aws-lambda/bin/chromium.br`)
    // Unpacked under another name and renamed only when complete, so an interrupted run leaves no
    // broken file that the check above would accept. The mode makes it executable.
    await pipeline(packed, createBrotliDecompress(), createWriteStream(`${file}.part`, { mode: 0o755 }))
    renameSync(`${file}.part`, file)
  }
  return file
}

export const startChromium = async (): Promise<Browser> => {
  // Resolves the package from the engines' folder instead of the project's modules. The trailing
  // slash makes the path count as a folder.
  const puppeteer = createRequire(`${folder}/`)('puppeteer-core') as Puppeteer
  const browser = await puppeteer.launch({
    executablePath: await oldestChromium(),
    args: ['--no-sandbox', '--disable-gpu'],
  })
  const page = await browser.newPage()
  // The touchscreen used by tap needs hasTouch.
  await page.setViewport({ ...size, isMobile: true, hasTouch: true })
  return {
    name: `chromium-${(await browser.version()).match(/\d+/)}`,
    open: async (address) => void (await page.goto(address)),
    run: (work, ...values) => page.evaluate(work, ...values),
    tap: (x, y) => page.touchscreen.tap(x, y),
    type: (text) => page.keyboard.type(text),
    picture: () => page.screenshot(),
    close: () => browser.close(),
  }
}

/**
 * Port 0 lets the system pick a free one, which is read once the server listens and then released
 * for the driver.
 */
const freePort = async () => {
  const server = createServer().listen(0, 'localhost')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  return port
}

/** WebKit is driven by the WebDriver protocol. */
export const startWebKit = async (): Promise<Browser> => {
  const port = await freePort()
  // A process group of its own, since killing xvfb-run alone leaves its children.
  const driver = spawn('xvfb-run', ['-a', 'WebKitWebDriver', `--port=${port}`], {
    detached: true,
    stdio: 'ignore',
    env: { ...process.env },
  })
  // A negative id signals the whole process group, which exists because the driver was spawned
  // detached.
  const end = () => process.kill(-driver.pid!)

  // WebDriver wraps each result in `value`, and on failure that holds the error's details. Without
  // a body, JSON.stringify gives undefined and the request carries none, as GET requires.
  const ask = async (method: string, path: string, body?: object) => {
    const answer = await fetch(`http://localhost:${port}/session${path}`, { method, body: JSON.stringify(body) })
    const { value } = (await answer.json()) as { value: never }
    if (!answer.ok) throw new Error(JSON.stringify(value))
    return value
  }
  // While the driver is not listening yet, fetch fails with a TypeError; only then is it tried
  // again, up to 50 times at 200 ms, so about ten seconds of pauses. An error that the driver
  // itself answers is thrown at once.
  const begin = async (tries = 50): Promise<{ sessionId: string; capabilities: { browserVersion: string } }> => {
    try {
      return await ask('POST', '', { capabilities: {} })
    } catch (fault) {
      if (!tries || !(fault instanceof TypeError)) throw fault
      await new Promise((resolve) => setTimeout(resolve, 200))
      return begin(tries - 1)
    }
  }

  try {
    const { sessionId, capabilities } = await begin()
    const tell = (path: string, body: object) => ask('POST', `/${sessionId}${path}`, body)
    await tell('/window/rect', size)
    const act = (type: string, id: string, actions: object[]) => tell('/actions', { actions: [{ type, id, actions }] })
    return {
      name: `webkit-${capabilities.browserVersion}`,
      open: (address) => tell('/url', { url: address }),
      // The function travels as its source text and its values as JSON, so it cannot use variables
      // from around it.
      run: (work, ...values) => tell('/execute/sync', { script: `return (${work})(...arguments)`, args: values }),
      tap: (x, y) =>
        act('pointer', 'finger', [
          { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
          { type: 'pointerDown', button: 0 },
          { type: 'pointerUp', button: 0 },
        ]),
      // Spreading splits the text by code points, so characters outside the basic plane stay
      // whole. "ab" becomes a down, a up, b down, b up.
      type: (text) =>
        act(
          'key',
          'keys',
          [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value }))),
        ),
      picture: async () => Buffer.from(await ask('GET', `/${sessionId}/screenshot`), 'base64'),
      // The session is ended while the driver can still answer, then its processes are killed.
      close: async () => {
        await ask('DELETE', `/${sessionId}`)
        end()
      },
    }
  } catch (fault) {
    // Covers a failed start as well: the caller has no browser to close then, and the detached
    // group would live on.
    end()
    throw fault
  }
}
