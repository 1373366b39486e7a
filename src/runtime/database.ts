import { shell } from './device/shell'

const resultOf = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error!)
  })

interface Opening {
  /** Writes are flushed to the disk, and so survive a power failure. */
  durable?: boolean
  /** One that is open already. */
  connection?: IDBDatabase
}

/**
 * An IndexedDB database of key-value stores. Written by hand because every start waits for it: a library's wrappers
 * take longer than the database does.
 */
const openInBrowser = async (name: string, stores: readonly string[], { durable, connection }: Opening) => {
  let opened: Promise<IDBDatabase> | undefined

  const connect = () => {
    const opening = indexedDB.open(name, 1)
    opening.onupgradeneeded = () => stores.forEach((store) => opening.result.createObjectStore(store))
    return resultOf(opening)
  }

  const open = async (standing?: IDBDatabase) => {
    const database = standing ?? (await connect())
    // Browsers may close it while the app sleeps; the next call then opens it anew.
    database.onclose = () => (opened = undefined)
    return database
  }

  const begin = async (store: string, mode: IDBTransactionMode) => {
    opened ??= open()
    try {
      return (await opened).transaction(store, mode, { durability: durable ? 'strict' : 'default' })
    } catch (error) {
      opened = undefined
      throw error
    }
  }

  const change = async (store: string, make: (values: IDBObjectStore) => void) => {
    const changes = await begin(store, 'readwrite')
    return new Promise<void>((resolve, reject) => {
      changes.oncomplete = () => resolve()
      changes.onabort = () => reject(changes.error!)
      make(changes.objectStore(store))
    })
  }

  const read = async <Result>(store: string, ask: (values: IDBObjectStore) => Promise<Result>) =>
    ask((await begin(store, 'readonly')).objectStore(store))

  // Whoever opens it learns at once when the browser refuses.
  await (opened = open(connection))

  return {
    entries: (store: string) =>
      read(store, async (values): Promise<[key: string, value: unknown][]> => {
        const [keys, all] = await Promise.all([resultOf(values.getAllKeys()), resultOf(values.getAll())])
        return keys.map((key, at) => [String(key), all[at]])
      }),

    get: (store: string, key: string) => read(store, (values) => resultOf<unknown>(values.get(key))),

    /** Resolves when the transaction has completed. */
    put: (store: string, key: string, value: unknown) => change(store, (values) => values.put(value, key)),

    remove: (store: string, key: string) => change(store, (values) => values.delete(key)),
  }
}

export type Database = Awaited<ReturnType<typeof openInBrowser>>

/** On a phone the values lie in files, as JSON: plain records only. */
export const openDatabase = (name: string, stores: readonly string[], how: Opening = {}): Promise<Database> =>
  shell?.openDatabase(name) ?? openInBrowser(name, stores, how)
