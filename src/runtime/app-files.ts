import { system } from './device/system'

/** A browser keeps the app's files by a service worker. In the shell they are on the phone anyway. */
const needsWorker = () => import.meta.env.PROD && system.platform() === 'web'

/** Undefined where the browser has no workers to offer, as on an address without HTTPS. */
const register = async (): Promise<ServiceWorkerRegistration | undefined> =>
  navigator.serviceWorker?.register(`${import.meta.env.BASE_URL}service-worker.js`)

/** Begins to keep the files, and looks for a new version. */
export const startKeepingFiles = async () => needsWorker() && register()

const comesToServe = (worker: ServiceWorker) =>
  new Promise<boolean>((resolve) => {
    const look = () => ['activated', 'redundant'].includes(worker.state) && resolve(worker.state === 'activated')
    worker.addEventListener('statechange', look)
    look()
  })

/** Waits until the app can start without a network, and asks the browser never to clear what it has stored. */
export const keepAppFiles = async (): Promise<'kept' | 'failed' | 'impossible'> => {
  if (!needsWorker()) return 'kept'
  // Some browsers ask the user, who may never answer.
  void navigator.storage?.persist?.().catch(() => false)
  try {
    const registration = await register()
    if (!registration) return 'impossible'
    // A worker gets to serve only with all its files.
    const worker = registration.active ?? registration.waiting ?? registration.installing
    return worker && (await comesToServe(worker)) ? 'kept' : 'failed'
  } catch (fault) {
    return fault instanceof DOMException && fault.name === 'SecurityError' ? 'impossible' : 'failed'
  }
}
