/*
 * Runs the database against a file system held in memory, which can be told to fail at a chosen
 * change. The files live outside the database object, so opening it again stands for a restart of
 * the app. The tests check what is read back after such a restart, with and without a write that
 * was cut off.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openDatabase } from './database'

/** A disk that fails after so many changes, in the middle of the next one. */
const disk = vi.hoisted(() => ({ files: new Map<string, string>(), changesLeft: Infinity }))

vi.mock('@capacitor/filesystem', () => {
  const missing = () => Object.assign(new Error('No such file'), { code: 'OS-PLUG-FILE-0008' })
  const change = (halfway: () => unknown = () => {}) => {
    // Counts down with each change: at 1 the next one passes and the one after fails. From then on
    // all fail until a test resets the number.
    if (disk.changesLeft-- > 0) return
    halfway()
    throw new Error('The phone is off')
  }
  const must = (path: string) => {
    if (!disk.files.has(path)) throw missing()
    return disk.files.get(path)!
  }
  type File = { path: string; data: string; from: string; to: string }
  const Filesystem = {
    async writeFile({ path, data }: File) {
      // Three characters short, the JSON text no longer parses, which is how a half-written file
      // looks to the reader.
      change(() => disk.files.set(path, data.slice(0, -3)))
      disk.files.set(path, data)
    },
    async deleteFile({ path }: File) {
      change()
      must(path)
      disk.files.delete(path)
    },
    async rename({ from, to }: File) {
      change()
      disk.files.set(to, must(from)).delete(from)
    },
    readFile: async ({ path }: File) => ({ data: must(path) }),
    async readdir({ path }: File) {
      const inside = [...disk.files.keys()].filter((file) => file.startsWith(`${path}/`))
      // The mock has no folders of their own, so one without files counts as missing, as before
      // the first write.
      if (!inside.length) throw missing()
      return { files: inside.map((file) => ({ name: file.slice(path.length + 1) })) }
    },
  }
  return { Filesystem, Directory: {}, Encoding: {} }
})

beforeEach(() => void Object.assign(disk, { files: new Map(), changesLeft: Infinity }))

test('Values of any key outlast a restart, in the order in which they were written', async () => {
  const db = await openDatabase('app')
  expect(await db.entries('storage')).toEqual([])
  await Promise.all([
    db.put('storage', '../任务 a', 1),
    db.put('storage', '../任务 a', { done: false }),
    db.put('storage', '../任务 A', ''),
    db.put('storage', 'gone', 1),
    db.remove('storage', 'gone'),
  ])
  // `entries` sorts by key, and "A" comes before "a". The two must not share a file, and the later
  // of two writes to one key wins.
  expect(await (await openDatabase('app')).entries('storage')).toEqual([
    ['../任务 A', ''],
    ['../任务 a', { done: false }],
  ])
})

// A write makes three changes: write the new file, delete the old, rename. Cut off after 0 or 1 of
// them, the old value is read; after 2, just the new file is left, and its value is read.
test.each([0, 1, 2])('A phone that gives out after %i steps of a write keeps a whole value', async (steps) => {
  await (await openDatabase('app')).put('storage', 'queue', ['start'])
  const cutOff = async (value: string[], after: number) => {
    disk.changesLeft = after
    await expect((await openDatabase('app')).put('storage', 'queue', value)).rejects.toThrow()
    disk.changesLeft = Infinity
    return (await openDatabase('app')).get('storage', 'queue')
  }
  const kept = await cutOff(['start', 'complete'], steps)
  expect([['start'], ['start', 'complete']]).toContainEqual(kept)
  // This write breaks off while overwriting the new file. After 2 steps that file held the sole
  // copy, so the value survives because the read in between has renamed it.
  expect(await cutOff(['again'], 0)).toEqual(kept)
})
