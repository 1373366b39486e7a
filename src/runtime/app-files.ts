import { system } from './device/system'

/** In a browser a service worker caches the app's files. In the shell they are on the phone anyway. */
const needsWorker = () => import.meta.env.PROD && system.platform() === 'web'

/** Undefined where there are no service workers, as without HTTPS. */
const register = async (): Promise<ServiceWorkerRegistration | undefined> =>
  navigator.serviceWorker?.register(`${import.meta.env.BASE_URL}service-worker.js`)

/** Registers the service worker, which caches the files; it also looks for a new version. */
export const startKeepingFiles = async () => needsWorker() && register()

const comesToServe = (worker: ServiceWorker) =>
  new Promise<boolean>((resolve) => {
    const look = () => ['activated', 'redundant'].includes(worker.state) && resolve(worker.state === 'activated')
    worker.addEventListener('statechange', look)
    look()
  })

/** Waits until the app can start without a network, and asks the browser for persistent storage. */
export const keepAppFiles = async (): Promise<'kept' | 'failed' | 'impossible'> => {
  if (!needsWorker()) return 'kept'
  // Some browsers ask the user, who may never answer.
  void navigator.storage?.persist?.().catch(() => false)
  try {
    const registration = await register()
    if (!registration) return 'impossible'
    // A worker activates only once all its files are cached.
    const worker = registration.active ?? registration.waiting ?? registration.installing
    return worker && (await comesToServe(worker)) ? 'kept' : 'failed'
  } catch (fault) {
    return fault instanceof DOMException && fault.name === 'SecurityError' ? 'impossible' : 'failed'
  }
}
