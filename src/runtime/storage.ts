import { deepClone } from './clone'
import { openDatabase, type Database } from './database'
import { shell } from './device/shell'

declare global {
  interface Window {
    /** The IndexedDB storage as index.html has opened and read it, if it was quicker than the app's script. */
    storageAhead?: { connection: IDBDatabase; entries: [key: string, value: unknown][] }
  }
}

/**
 * The app's key-value storage. Reads are synchronous: they come from a mirror in memory of one IndexedDB store, filled
 * before the first page opens. `set` and `remove` change the mirror at once and return a promise of the write to disk,
 * for callers that must be sure.
 */
const mirror = new Map<string, unknown>()
let database: Database | undefined

const lasting = (write: (db: Database) => Promise<void>): Promise<void> => {
  const written = database
    ? write(database)
    : Promise.reject(new Error('Storage is not open: the value lasts until the app closes.'))
  // Most callers don't wait: their failed write must not surface as an unhandled rejection.
  written.catch((error: unknown) => database && console.warn('A value could not be stored.', error))
  return written
}

export const storage = {
  async load() {
    const ahead = shell ? undefined : globalThis.window?.storageAhead
    try {
      database = await openDatabase('orvane', ['storage'], { connection: ahead?.connection })
      for (const [key, value] of ahead?.entries.splice(0) ?? (await database.entries('storage'))) mirror.set(key, value)
    } catch (error) {
      // A browser in private mode may refuse the database: the app still works, but forgets.
      console.warn('Storage can not be opened.', error)
    }
  },

  /** A fresh copy of the value, or undefined when the key was never set: false and '' are values. */
  get: <T = unknown>(key: string): T | undefined => deepClone(mirror.get(key) as T | undefined),

  set(key: string, value: unknown): Promise<void> {
    const own = deepClone(value)
    mirror.set(key, own)
    return lasting((db) => db.put('storage', key, own))
  },

  remove(key: string): Promise<void> {
    mirror.delete(key)
    return lasting((db) => db.remove('storage', key))
  },
}
