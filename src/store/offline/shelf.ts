import { inLanguage } from '@/core/labels'
import { session } from '@/core/session'
import type { SavedGroup } from '@/domain/offline/answers'
import { emptyJournal, type Counts, type Journal } from '@/domain/offline/journal'
import type { TaskPack } from '@/domain/offline/pack'
import { noPlaces, type LocsAndAssets } from '@/domain/offline/stored-places'
import { openDatabase, type Database } from '@/runtime/database'
import { dialogs, showModal } from '@/runtime/dialogs'
import { storage } from '@/runtime/storage'
import type { PlannedTaskRow } from '@/services/lists/work'

/** A task's row in the list of those on the phone. */
export interface ShelvedRow extends PlannedTaskRow {
  /** Its checks pick from the stored places and assets. */
  needsTree: boolean
}

const stores = ['lists', 'packs', 'journals', 'answers'] as const
type Store = (typeof stores)[number]

let opened: Promise<Database> | undefined

/** A database of its own: no start of the app waits for it. */
const database = () =>
  (opened ??= openDatabase('orvane-offline', stores, { durable: true }).catch((fault: unknown) => {
    opened = undefined
    throw fault
  }))

const listKey = () => `local_task_list_${session.user()?.id}`
const treeKey = () => `locs_assets_${session.user()?.id}`
const taskKey = (woopId: string) => `${listKey()}/${woopId}`

const get = async <Value>(store: Store, key: string) => (await (await database()).get(store, key)) as Value | undefined
const remove = async (store: Store, key: string) => (await database()).remove(store, key)
const put = async (store: Store, key: string, value: unknown) =>
  (await database()).put(store, key, JSON.parse(JSON.stringify(value)))

/** Reading a value and writing it back, or uploading it, lets no other tab of the browser in between. */
export const alone = <Result>(work: () => Promise<Result>) =>
  navigator.locks ? (navigator.locks.request('orvane-offline', work) as Promise<Result>) : work()

/** What the server has taken of tasks whose journal could not be written since: on a full phone it holds for this run. */
const unstored = new Map<string, Counts>()

/**
 * What the phone holds of the signed-in user's tasks. Only one key is written at a time, so every change is one write: a
 * step or a note that of the task's journal, a check group that of its answers. A task is there once the list names it.
 */
export const shelf = {
  rows: async () => (await get<ShelvedRow[]>('lists', listKey())) ?? [],
  keepRows: (rows: readonly ShelvedRow[]) => (rows.length ? put('lists', listKey(), rows) : remove('lists', listKey())),

  pack: (woopId: string) => get<TaskPack>('packs', taskKey(woopId)),
  /** Nothing of an earlier download of the task stays. */
  async keepPack(woopId: string, pack: TaskPack) {
    unstored.delete(taskKey(woopId))
    await Promise.all([remove('journals', taskKey(woopId)), remove('answers', taskKey(woopId))])
    await put('packs', taskKey(woopId), pack)
  },

  async journal(woopId: string): Promise<Journal> {
    const journal = (await get<Journal>('journals', taskKey(woopId))) ?? emptyJournal()
    return { ...journal, taken: unstored.get(taskKey(woopId)) ?? journal.taken }
  },
  async keepJournal(woopId: string, journal: Journal) {
    unstored.set(taskKey(woopId), journal.taken)
    await put('journals', taskKey(woopId), journal)
    unstored.delete(taskKey(woopId))
  },

  answers: async (woopId: string) => (await get<SavedGroup[]>('answers', taskKey(woopId))) ?? [],
  keepAnswers: (woopId: string, groups: readonly SavedGroup[]) => put('answers', taskKey(woopId), groups),

  /** For a task that the list no longer names. */
  forget: (woopId: string) => Promise.allSettled(stores.slice(1).map((store) => remove(store, taskKey(woopId)))),

  getLocalLocsAndAssets: async () => (await get<LocsAndAssets>('lists', treeKey())) ?? noPlaces(),
  updateLocalLocsAndAssets: (tree: LocsAndAssets) => put('lists', treeKey(), tree),
  clearLocalLocsAndAssets: () => remove('lists', treeKey()),

  /** The rows with the statuses that their journals give them; no pack is read for it. */
  async getLocalTaskList() {
    const [rows, entries] = await Promise.all([shelf.rows(), database().then((db) => db.entries('journals'))])
    const journals = new Map(entries as [string, Journal][])
    return rows.map((row) => {
      const { status, local_uploadStatus } = journals.get(taskKey(row.woopId)) ?? {}
      const now = status && { woopStatus: status.code, woopStatusText: status.text }
      return { ...row, ...now, local_uploadStatus }
    })
  },

  /** One flag for all users of the phone. What did not last is taken back. */
  setOfflineModelFlag: (flag: boolean) =>
    storage.set('offlineModeFlag', flag).catch((fault: unknown) => {
      void storage.set('offlineModeFlag', !flag)
      throw fault
    }),
}

export type OfflineTaskRow = Awaited<ReturnType<typeof shelf.getLocalTaskList>>[number]

/** Tells the user, and rejects as a refused request does, so that `told` ends it. Made for `.catch`, too. */
export const telling =
  (text: () => string) =>
  (fault?: unknown): Promise<never> => {
    if (fault) console.warn('The offline storage failed.', fault)
    const content = text()
    // One dialog for however many tasks of an upload fail alike.
    if (!dialogs.modals.some(({ options }) => options.content === content))
      void showModal({ title: inLanguage('提示', 'Notice'), content, showCancel: false })
    return Promise.reject('failed')
  }

export const notStored = telling(() =>
  inLanguage(
    '未能保存到手机，请清理存储空间后重试',
    'This could not be saved on the phone. Free some space and try again',
  ),
)

export const notRead = telling(() =>
  inLanguage('无法读取手机上的离线数据，请重试', 'The offline data on the phone could not be read. Try again'),
)
