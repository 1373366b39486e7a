import { Directory, Encoding, Filesystem } from '@capacitor/filesystem'
import type { Database } from '../database'
import { codeOf } from './faults'

/** Neither evicted when the phone runs short of space, as a web view's storage is, nor backed up to a cloud. */
const directory = Directory.LibraryNoCloud
const encoding = Encoding.UTF8
const noSuchFile = 'OS-PLUG-FILE-0008'

/** Keys may hold any character and differ by case alone; file names may not. */
const nameOf = (key: string) =>
  Array.from(new TextEncoder().encode(key), (byte) => byte.toString(16).padStart(2, '0')).join('')
const keyOf = (name: string) =>
  new TextDecoder().decode(Uint8Array.from(name.match(/../g) ?? [], (pair) => parseInt(pair, 16)))

const unlessMissing = <Result>(work: Promise<Result>) =>
  work.catch((fault: unknown) => {
    if (codeOf(fault) !== noSuchFile) throw fault
  })

const erase = (path: string) => unlessMissing(Filesystem.deleteFile({ path, directory }))
const text = async (path: string) => (await unlessMissing(Filesystem.readFile({ path, directory, encoding })))?.data
const promote = (path: string) => Filesystem.rename({ from: `${path}.new`, to: path, directory })

/** Atomic: the value goes to a new file, which then replaces the old one. After a crash one of them is whole. */
const write = async (path: string, data: string) => {
  await Filesystem.writeFile({ path: `${path}.new`, data, directory, encoding, recursive: true })
  await erase(path)
  await promote(path)
}

const read = async (path: string): Promise<unknown> => {
  const kept = await text(path)
  const data = kept ?? (await text(`${path}.new`))
  if (typeof data !== 'string') return undefined
  let value: unknown
  try {
    value = (JSON.parse(data) as { value?: unknown }).value
  } catch {
    // The first write of this key was cut off.
    return undefined
  }
  // The next write begins by overwriting the `.new` file, which now holds the only copy.
  if (kept === undefined) await promote(path)
  return value
}

/** One file for each key. Operations on a key run one after the other, in the order of their calls. */
export const openDatabase = async (database: string): Promise<Database> => {
  const turns = new Map<string, Promise<unknown>>()
  const folderOf = (store: string) => `${database}/${store}`
  const inTurn = <Result>(store: string, key: string, work: (path: string) => Promise<Result>) => {
    const path = `${folderOf(store)}/${nameOf(key)}`
    const done = (turns.get(path) ?? Promise.resolve()).then(() => work(path))
    turns.set(
      path,
      done.catch(() => undefined),
    )
    return done
  }

  return {
    async entries(store) {
      await Promise.all(turns.values())
      const folder = await unlessMissing(Filesystem.readdir({ path: folderOf(store), directory }))
      const keys = [...new Set(folder?.files.map(({ name }) => keyOf(name.replace('.new', ''))))].sort()
      const values = await Promise.all(keys.map((key) => inTurn(store, key, read)))
      return keys.flatMap((key, at): [string, unknown][] => (values[at] === undefined ? [] : [[key, values[at]]]))
    },
    get: (store, key) => inTurn(store, key, read),
    put(store, key, value) {
      const data = JSON.stringify({ value })
      return inTurn(store, key, (path) => write(path, data))
    },
    remove: (store, key) =>
      inTurn(store, key, async (path) => {
        await erase(`${path}.new`)
        await erase(path)
      }),
  }
}
