/*
 * Dresses up a browser context so that the built app in `dist-trial` runs as if inside Capacitor's
 * Android web view. A plugin call travels from the bridge's script through
 * `androidBridge.postMessage` to the exposed `callNative`, which runs a method of the plugin table
 * in the test process and sends the result back to `onmessage` as JSON. Files and secrets live in
 * maps there, so they outlast a reload of the page. The shell has to be installed before the app's
 * address is opened, because init scripts act on documents loaded later.
 */
import { existsSync, readFileSync } from 'node:fs'
import type { BrowserContext, Page, Route } from 'playwright-core'

/**
 * Plays the Android half of the app's shell: the plugins, the phone's HTTP and its files. The half in the page is the
 * real one, the bridge's own script, which also puts a `fetch` of its own in place of the browser's.
 */
const bridge = 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js'
export const shellAddress = 'https://localhost'

/**
 * `value` is plain text for 'string' and base64 for 'base64File'; only the latter uses
 * `contentType` and `fileName`.
 */
interface Part {
  key: string
  value: string
  type: 'string' | 'base64File'
  contentType: string
  fileName: string
}

interface Call {
  url: string
  method: string
  headers: Record<string, string>
  data: string | Part[]
}

/** Android writes a part's head byte by byte: of a Chinese character only half is left. */
const partOf = ({ key, value, type, contentType, fileName }: Part, boundary: string) => {
  const isFile = type === 'base64File'
  const more = isFile ? `; filename="${fileName}"\r\nContent-Type: ${contentType}` : ''
  // Latin-1 keeps the low byte of each UTF-16 unit: 中, U+4E2D, goes out as 0x2D, a hyphen. A text
  // value is written as UTF-8 and stays whole.
  const head = `--${boundary}\r\nContent-Disposition: form-data; name="${key}"${more}\r\n\r\n`
  return [Buffer.from(head, 'latin1'), Buffer.from(value, isFile ? 'base64' : 'utf8'), Buffer.from('\r\n')]
}

const formOf = (parts: Part[], boundary: string) =>
  Buffer.concat([...parts.flatMap((part) => partOf(part, boundary)), Buffer.from(`--${boundary}--\r\n`)])

const request = async ({ url, method, headers, data }: Call) => {
  // The form must use the boundary that the caller's header already announces, since the headers
  // are sent on unchanged. `multipart/form-data; boundary=abc` gives `abc`; the lookup needs the
  // header's name in lower case.
  const boundary = /boundary=(.+)/.exec(headers['content-type'] ?? '')?.[1] ?? ''
  const answer = await fetch(url, { method, headers, body: typeof data === 'string' ? data : formOf(data, boundary) })
  const isJson = answer.headers.get('content-type')?.startsWith('application/json')
  return {
    status: answer.status,
    url: answer.url,
    headers: Object.fromEntries(answer.headers),
    data: isJson ? await answer.json() : await answer.text(),
  }
}

interface File {
  path: string
  data: string
}

/** Files that outlast the app; `stored` are entries of its storage that stand there before its first start. */
const createFiles = (stored: Record<string, unknown>) => {
  // Hex turns whatever characters a key has into one plain file name: `user` becomes `75736572`.
  const nameOf = (key: string) => `orvane/storage/${Buffer.from(key).toString('hex')}`
  const files = new Map(Object.entries(stored).map(([key, value]) => [nameOf(key), JSON.stringify({ value })]))
  const missing = Object.assign(new Error('The file does not exist'), { code: 'OS-PLUG-FILE-0008' })
  const read = (path: string) => {
    if (!files.has(path)) throw missing
    return files.get(path)!
  }
  return {
    readFile: ({ path }: File) => ({ data: read(path) }),
    writeFile: ({ path, data }: File) => void files.set(path, data),
    deleteFile: ({ path }: File) => void (read(path) && files.delete(path)),
    rename: ({ from, to }: { from: string; to: string }) => void (files.set(to, read(from)) && files.delete(from)),
    readdir({ path }: File) {
      // The slash keeps `orvane/storage2/x` out of a listing of `orvane/storage`. Folders exist
      // only through their files, so one without files is reported missing.
      const found = [...files.keys()].filter((each) => each.startsWith(`${path}/`))
      if (!found.length) throw missing
      return { files: found.map((each) => ({ name: each.slice(path.length + 1) })) }
    },
  }
}

const createSecrets = () => {
  const secrets = new Map<string, string>()
  return {
    internalGetItem: ({ prefixedKey = '' }) => ({ data: secrets.get(prefixedKey) ?? null }),
    internalSetItem: ({ prefixedKey = '', data = '' }) => void secrets.set(prefixedKey, data),
    internalRemoveItem: ({ prefixedKey = '' }) => ({ success: secrets.delete(prefixedKey) }),
  }
}

const silent = () => {}

/** Turns the context into a phone, whose camera takes this photo; the app stands at `shellAddress`. */
export const installShell = async (context: BrowserContext, stored: Record<string, unknown>, photo: Buffer) => {
  // One table serves both the headers announced to the bridge and the dispatch in `callNative`, so
  // a method added here is at once visible and callable.
  const plugins: Record<string, Record<string, (options: never) => unknown>> = {
    App: { getInfo: () => ({ version: '1.0.0' }) },
    Badge: { set: silent, clear: silent },
    Camera: { takePhoto: () => ({ webPath: `${shellAddress}/_capacitor_file_/photo.jpg`, type: 0 }) },
    CapacitorHttp: { request },
    Filesystem: createFiles(stored),
    Geolocation: { getCurrentPosition: () => ({ coords: { longitude: 112.95, latitude: 28.19 } }) },
    LiveUpdate: { ready: silent },
    PushNotifications: { requestPermissions: silent, register: silent },
    QorScannerModule: { getMScannerInterface: silent },
    SecureStorage: createSecrets(),
    StatusBar: { setOverlaysWebView: silent, setStyle: silent },
  }
  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
      { name: 'addListener', rtype: 'callback' },
      { name: 'removeListener' },
    ],
  }))

  const listeners = new Map<string, string>()
  await context.exposeFunction('callNative', async (call: string) => {
    const { callbackId, pluginId, methodName, options } = JSON.parse(call) as Record<string, string>
    if (methodName === 'addListener')
      listeners.set((options as unknown as { eventName: string }).eventName, callbackId!)
    // Without an answer `postMessage` delivers nothing. An answer here would run the listener as
    // if its event had happened.
    if (methodName === 'addListener' || methodName === 'removeListener') return undefined
    try {
      // An unknown plugin or method throws inside the `try` too and reaches the app as a failed
      // call.
      const data = await plugins[pluginId!]![methodName!]!(options as never)
      return { callbackId, success: true, data: data ?? {} }
    } catch (fault) {
      // An Error's message is not enumerable and would be lost in JSON, so it is copied out with
      // the code.
      const { message, code } = fault as Error & { code?: string }
      return { callbackId, success: false, error: { message, code } }
    }
  })

  await context.route(`${shellAddress}/**`, async (route: Route) => {
    const { pathname, searchParams } = new URL(route.request().url())
    const file = `dist-trial${pathname === '/' ? '/index.html' : pathname}`
    if (pathname.startsWith('/_capacitor_file_/')) return route.fulfill({ body: photo, contentType: 'image/jpeg' })
    // What the app reads from elsewhere comes by an address of the shell's own.
    if (pathname.startsWith('/_capacitor_http_interceptor_')) {
      // The real address stands in `u`; method, headers and body are those of the page's request.
      return route.fulfill({ response: await route.fetch({ url: searchParams.get('u')! }) })
    }
    return existsSync(file) ? route.fulfill({ path: file }) : route.fulfill({ status: 404 })
  })

  // The globals come first because the bridge's script, run right after them, looks for them. The
  // origin check leaves documents from elsewhere, such as a foreign frame, untouched.
  await context.addInitScript({
    content: `if (location.origin === '${shellAddress}') {
      Object.assign(window, {
        Capacitor: { Plugins: {}, PluginHeaders: ${JSON.stringify(headers)} },
        WEBVIEW_SERVER_URL: '${shellAddress}',
        CapacitorHttpAndroidInterface: { isEnabled: () => true },
        androidBridge: {
          async postMessage(call) {
            waits.add(call)
            const answer = await callNative(call)
            waits.delete(call)
            if (answer) androidBridge.onmessage({ data: JSON.stringify(answer) })
          },
        },
      })
      ${readFileSync(bridge, 'utf8')}
    }`,
  })

  return {
    /** The phone's own Back key. */
    pressBack: (page: Page) =>
      page.evaluate((callbackId) => {
        // The callback id is looked up at each press, so a listener added after a reload is the
        // one that hears it. The app must have registered for `backButton` before.
        const { Capacitor } = window as unknown as { Capacitor: { fromNative: (event: object) => void } }
        Capacitor.fromNative({ callbackId, success: true, data: {} })
      }, listeners.get('backButton')),
  }
}
