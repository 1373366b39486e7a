// @vitest-environment happy-dom
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { credentials } from '../credentials'
import { chooseFromAlbum, takePhoto } from '../device/camera'
import { openDocument } from '../device/files'
import { currentPosition, locationPermission } from '../device/location'
import { otherApps } from '../device/other-apps'
import { pdaScanner } from '../device/pda-scanner'
import { notices, push } from '../device/push'
import { joinShell } from '../device/shell'
import { system } from '../device/system'
import { update } from '../device/update'
import { NoAnswer, request } from '../http'
import { appFront, openPage, pages, registerPages, relaunch } from '../pages'
import { startShell } from '.'

/** Every plugin is a stand-in: a test says what its methods answer, and sends its events. */
const { plugin, method, send } = vi.hoisted(() => {
  // An entry is found by identity, so each registration is removed alone, even when two share one
  // function.
  const listeners = new Set<[event: string, listener: (value: unknown) => void]>()
  const addListener = async (...entry: [string, (value: unknown) => void]) => {
    listeners.add(entry)
    return { remove: async () => listeners.delete(entry) }
  }
  // An empty object is the default answer, so code that destructures an answer gets undefined
  // fields instead of an exception.
  const standIn = () => vi.fn(async (_options?: object): Promise<unknown> => ({}))
  const methods = new Map<string, ReturnType<typeof standIn>>()
  // The mock is made when its name is first asked for, by a test or by the app, and both then hold
  // the same one. Calls add up from test to test, since `afterEach` does not clear them; that is
  // why many checks look at the last call.
  const method = (name: string) => methods.get(name) ?? methods.set(name, standIn()).get(name)!
  return {
    method,
    // Any property becomes a mock named after plugin and method, such as `App.exitApp`; only
    // `addListener` is shared by all plugins. An async function must not return such a proxy: its
    // `then` would be a mock as well, and the await would never end.
    plugin: (name: string) =>
      new Proxy({}, { get: (_, key: string) => (key === 'addListener' ? addListener : method(`${name}.${key}`)) }),
    // Listeners run synchronously and their results are not awaited. An event that nobody listens
    // for is lost here, so a test must send it after the listener is added.
    send: (event: string, value?: unknown) =>
      listeners.forEach(([name, listener]) => name === event && listener(value)),
  }
})

// The platform is Android, so `startShell` looks for a handheld, and `registerPlugin` hands it the
// mocks named `QorScannerModule.*`.
vi.mock('@capacitor/core', () => ({ Capacitor: { getPlatform: () => 'android' }, registerPlugin: plugin }))
vi.mock('@aparajita/capacitor-secure-storage', () => ({ SecureStorage: plugin('SecureStorage') }))
vi.mock('@capacitor-community/file-opener', () => ({ FileOpener: plugin('FileOpener') }))
vi.mock('@capacitor/app', () => ({ App: plugin('App') }))
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: plugin('AppLauncher') }))
// The module's other exports stay real; only `Camera` is replaced.
vi.mock('@capacitor/camera', async (real) => ({ ...(await real<object>()), Camera: plugin('Camera') }))
// `Directory.Cache` is undefined here, so these tests can check the path of a written file but not
// its directory.
vi.mock('@capacitor/filesystem', () => ({ Filesystem: plugin('Filesystem'), Directory: {}, Encoding: {} }))
vi.mock('@capacitor/geolocation', () => ({ Geolocation: plugin('Geolocation') }))
vi.mock('@capacitor/local-notifications', () => ({ LocalNotifications: plugin('LocalNotifications') }))
vi.mock('@capacitor/push-notifications', () => ({ PushNotifications: plugin('PushNotifications') }))
vi.mock('@capacitor/status-bar', () => ({
  StatusBar: plugin('StatusBar'),
  Style: { Dark: 'DARK', Default: 'DEFAULT' },
}))
vi.mock('@capawesome/capacitor-badge', () => ({ Badge: plugin('Badge') }))
vi.mock('@capawesome/capacitor-live-update', () => ({ LiveUpdate: plugin('LiveUpdate') }))
// The two settings enums are left out; a test that calls `openSettings` has to add them first.
vi.mock('capacitor-native-settings', () => ({ NativeSettings: plugin('NativeSettings') }))

beforeAll(async () => {
  // Must be set before the shell starts, because `findHandheld` asks once and keeps the answer.
  method('QorScannerModule.getMScannerInterface').mockResolvedValue({ broadcastAction: 'scan' })
  Object.assign(window, { Capacitor: { isNativePlatform: () => true } })
  await joinShell()
})

// Runs after a failed test too, so a fake clock or a stubbed `fetch` does not reach the next one.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('The Back key closes pages and then the app, which knows when it is in front', async () => {
  expect(system.platform()).toBe('android')
  const page = { load: async () => ({ default: {} }) }
  registerPages({ 'pages/main/main': page, 'pages/mine/mine': page })
  await relaunch('/pages/main/main')
  await openPage('/pages/mine/mine')
  // With two pages open, `pressBack` closes one and the app stays; with one left it reports
  // nothing to close, and `exitApp` follows.
  send('backButton')
  expect([pages.length, method('App.exitApp').mock.calls.length]).toEqual([1, 0])
  send('backButton')
  expect(method('App.exitApp')).toHaveBeenCalledOnce()
  send('appStateChange', { isActive: false })
  expect(appFront.value).toBe(false)
})

test.each([
  ['OS-PLUG-CAMR-0006', undefined],
  ['OS-PLUG-CAMR-0003', 'refused'],
  ['OS-PLUG-CAMR-0007', 'missing'],
])('A camera that ends with %s is %s', async (code, reason) => {
  method('Camera.takePhoto').mockRejectedValueOnce({ code })
  // A `takePhoto` that resolves to undefined and a fault without a reason both give undefined, as
  // the first row expects.
  expect(await takePhoto().catch((fault: { reason: string }) => fault.reason)).toBe(reason)
})

test("An album's files get names that tell their kind", async () => {
  vi.stubGlobal('fetch', async () => new Response('bytes'))
  // The first address ends without an extension, so its type must supply one: 17 becomes 17.mp4.
  // The second keeps the name it has.
  const results = [
    { webPath: '/_content_/17', type: 1 },
    { webPath: '/_file_/pump.png', type: 0 },
  ]
  method('Camera.chooseFromGallery').mockResolvedValueOnce({ results })
  expect((await chooseFromAlbum({ videos: true })).map(({ name }) => name)).toEqual(['17.mp4', 'pump.png'])
})

test('The position comes in GCJ-02; a service that is off is no refusal', async () => {
  method('Geolocation.getCurrentPosition').mockResolvedValueOnce({ coords: { longitude: 112.95, latitude: 28.19 } })
  // Two digits allow a difference below 0.005. The unconverted 112.95 is 0.0055 away, so it would
  // not pass.
  expect((await currentPosition()).longitude).toBeCloseTo(112.9555, 2)
  // The answers are used up in order: the first call resolves with 'denied', the second rejects as
  // it does when the location service is off.
  method('Geolocation.requestPermissions').mockResolvedValueOnce({ location: 'denied' }).mockRejectedValueOnce({})
  expect([await locationPermission(), await locationPermission()]).toEqual(['refused', 'missing'])
})

test('The tap that started the app is kept, and a notice that the phone refuses is drawn by the app', async () => {
  push.connect('system')
  // Registration comes after all listeners have been added, so from here on the events below find
  // someone to take them.
  await vi.waitFor(() => expect(method('PushNotifications.register')).toHaveBeenCalled())
  send('registration', { value: 'phone-1' })
  // Sent before `push.listen`, so the app's own code has to hold the tap until then.
  send('pushNotificationActionPerformed', { notification: { title: '新任务', data: { bizDataId: '7' } } })
  const tapped = vi.fn()
  push.listen({ tapped, arrived: vi.fn() })
  expect(await push.ready()).toBe('phone-1')
  // The fields of `data` lie beside the title, because `payloadOf` spreads them into one object.
  expect(tapped.mock.calls[0]![0]).toMatchObject({ title: '新任务', bizDataId: '7' })

  const notice = { title: '新任务', text: '', payload: {} }
  push.notify(notice)
  expect(notices).toHaveLength(0)
  // Android would send the user to its settings for exact alarms.
  expect(method('LocalNotifications.schedule').mock.lastCall![0]).toMatchObject({
    notifications: [{ title: '新任务', isExactNotification: false }],
  })
  method('LocalNotifications.schedule').mockRejectedValueOnce(new Error('Not allowed'))
  push.notify(notice)
  // The refusal arrives as a rejected promise, so the drawn notice appears only some time after
  // `notify` returns.
  await vi.waitFor(() => expect(notices).toHaveLength(1))
})

test("A document's name chooses no folder, and a phone without a program for it says so", async () => {
  method('FileOpener.open').mockRejectedValueOnce(new Error('No activity'))
  expect(await openDocument(new Blob(['hello']), '../../storage/a.docx')).toBe(false)
  // The leading dots become one underscore and each slash another; the second pair of dots is no
  // longer at the start and stays. The file is written before the opener fails, and its data has
  // lost the data URL prefix.
  expect(method('Filesystem.writeFile').mock.lastCall![0]).toMatchObject({
    path: 'documents/__.._storage_a.docx',
    data: btoa('hello'),
  })
})

test('Secrets go to the keychain, and one that cannot be read counts as none', async () => {
  await credentials.set('password', 'secret')
  expect(method('SecureStorage.setItem')).toHaveBeenCalledWith('password', 'secret')
  // A failed read gives the empty string instead of a rejection.
  method('SecureStorage.getItem').mockRejectedValueOnce(new Error('The key has changed'))
  expect(await credentials.get('password')).toBe('')
})

test('Only a package from an accepted address that the user has not cancelled can be installed', async () => {
  const download = method('LiveUpdate.downloadBundle')
  // The address is judged before the plugin is called, so nothing is downloaded.
  await expect(update.fetchPackage('http://open.example/a.zip', { accept: () => false })).rejects.toThrow()
  expect(download).not.toHaveBeenCalled()
  // The signal is looked at only after the download, so the bundle arrives, is deleted, and then
  // the call rejects.
  await expect(update.fetchPackage('https://safe.example/a.zip', { signal: AbortSignal.abort() })).rejects.toThrow()
  expect(method('LiveUpdate.deleteBundle')).toHaveBeenCalledOnce()

  const onReceived = vi.fn()
  // Progress is sent while the download is still running, since the listener is removed when it
  // ends. Spreading `asked` repeats the bundle's id; with another id the progress would be
  // ignored.
  download.mockImplementationOnce(async (asked) =>
    send('downloadBundleProgress', { ...asked, downloadedBytes: 5, totalBytes: 10 }),
  )
  await (await update.fetchPackage('https://safe.example/a.zip', { onReceived })).install()
  expect(onReceived).toHaveBeenCalledWith(5, 10)
  // The object given to `setNextBundle` must be contained in the download's options: what is
  // installed is the bundle just fetched.
  expect(download.mock.lastCall![0]).toMatchObject(method('LiveUpdate.setNextBundle').mock.lastCall![0]!)

  update.openAddress('intent://anything')
  update.openAddress('market://details?id=orvane')
  // Compares the whole list of calls, so an earlier test that opens an address would break it.
  expect(method('AppLauncher.openUrl').mock.calls).toEqual([[{ url: 'market://details?id=orvane' }]])
})

test('A request ends in time although native HTTP cannot be aborted; a large upload gets longer', async () => {
  vi.useFakeTimers()
  // This promise never settles, so only the request's own time limit can end it.
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const ended: unknown[] = []
  const body = new FormData()
  // These 160,000 bytes stretch the limit of 1000 ms: the upload is still waiting at 5 seconds and
  // has ended by 12.
  body.set('file', new Blob([new Uint8Array(160_000)]))
  request('https://erp.example/a', { timeout: 1000 }).catch((fault) => ended.push(fault))
  request('https://erp.example/b', { timeout: 1000, method: 'POST', body, onSent() {} }).catch((fault) =>
    ended.push(fault),
  )
  await vi.advanceTimersByTimeAsync(5000)
  expect(ended).toEqual([new NoAnswer(true)])
  await vi.advanceTimersByTimeAsync(7000)
  expect(ended).toHaveLength(2)
})

test("A handheld's engine is found, and asked for its codes", () => {
  expect(pdaScanner.available()).toBe(true)
  // The first call starts listening and the second, on the function it returned, stops at once.
  // The plugin is asked to receive without any wait between.
  pdaScanner.listen()()
  expect(method('QorScannerModule.receive')).toHaveBeenCalledWith({ action: 'nlscan.action.SCANNER_RESULT' })
})

test('The phone tells which map apps it has, and whether one has taken a link', async () => {
  // Answers by package name and stays in force, unlike the answers given once.
  method('AppLauncher.canOpenUrl').mockImplementation(async (asked) => ({
    value: (asked as { url: string }).url === 'com.autonavi.minimap',
  }))
  expect(await otherApps.mayBeInstalled('com.autonavi.minimap')).toBe(true)
  expect(await otherApps.mayBeInstalled('com.baidu.BaiduMap')).toBe(false)
  method('AppLauncher.openUrl').mockResolvedValueOnce({ completed: false }).mockResolvedValueOnce({ completed: true })
  expect([await otherApps.open('iosamap://viewMap'), await otherApps.open('iosamap://viewMap')]).toEqual([false, true])
})

// The two versions lie on either side of `edgeToEdgeSince`: 139 is still below it, 140 already
// meets it.
test.each([
  [139, 'DEFAULT'],
  [140, 'DARK'],
])('In web view %i the icons of the status bar stand out from what is under them', async (version, style) => {
  // Must come before `startShell`, which reads the user agent while it runs.
  vi.stubGlobal('navigator', { userAgent: `Mozilla/5.0 (Linux; Android 14; wv) Chrome/${version}.0.0.0 Mobile` })
  // Another start adds its listeners beside those of earlier ones, so an event sent after this
  // would reach them all.
  await startShell()
  expect(method('StatusBar.setStyle')).toHaveBeenLastCalledWith({ style })
})
