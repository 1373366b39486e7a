import { readonly, shallowRef } from 'vue'
import type { PagedData } from '@/core/envelope'
import { told } from '@/core/http'
import { saves } from '@/core/saves'
import { createTurns } from '@/domain/turns'
import { onDoubt } from '@/runtime/pages'
import type { Unread } from '@/store/record-session'

/** The server's lists come as pages or whole, in the envelope or out of it. */
type Listed<Row> = Row[] | PagedData<Row> | null | undefined
export type PageAnswer<Row> = Listed<Row> | { success?: unknown; data: Listed<Row> }

/** "more": another page may follow. "saved" and "unread": the rows could not be read again, as with a record. */
export type LoadState = 'more' | 'loading' | 'noMore' | 'failed' | NonNullable<Unread>

export const pageSize = 20

/** The page in an answer, whatever its form. */
export const pageOf = <Row>(answer: PageAnswer<Row>): PagedData<Row> => {
  if (Array.isArray(answer)) return { data: answer }
  const { data } = answer ?? {}
  return Array.isArray(data) ? (answer as PagedData<Row>) : data ? pageOf(data) : { data: [] }
}

/** Not every operation says which page is the last: some count all rows, some only send a short page. */
const isLast = <Row>({ data, nextPage, totalSize }: PagedData<Row>, held: number, size: number) => {
  if (!data.length) return true
  if (typeof nextPage === 'number') return nextPage < 0
  if (typeof totalSize === 'number') return held >= totalSize
  return data.length < size
}

interface Paging {
  /** Rows a page. */
  size?: number
  /** How many pages the list begins with, in one request. */
  first?: number
  /**
   * The member by which rows are known again; null where they aren't, or where no request brings several pages. Such
   * rows stay as they are while somebody chooses among them.
   */
  rowKey?: string | null
}

/**
 * Every list of the app: pages from 0, of 20 rows where nothing else is asked for. `load` asks for a page with the filter
 * of that moment and may reject: `next` then asks for the same page again. Of a failed request the user has been told;
 * a fault of the app's own code goes on to whoever asked. An answer to an older query than the latest is dropped.
 * After a save without an answer the rows are read again by themselves, and so they are when a page shows that the list
 * has changed before it.
 * `PagedRows` draws such a list and asks for its pages, the first one included.
 */
export const usePagedList = <Row>(
  load: (page: number, size: number) => PageAnswer<Row> | Promise<PageAnswer<Row>>,
  { size: pageRows = pageSize, first = 1, rowKey = 'id' }: Paging = {},
) => {
  const rows = shallowRef<readonly Row[]>([])
  const state = shallowRef<LoadState>('more')
  /** The latest query has failed, whatever rows there are from earlier ones. */
  const failing = shallowRef(false)
  /** Pages that the rows came in. */
  let loaded = 0
  /** Pages that the rows were last asked for at once, from the beginning. */
  let atOnce = 0
  /** How many rows there are in all, where the server says so. */
  let total: number | undefined
  /** The saves that the rows show. */
  let savesSeen = 0
  const queries = createTurns()

  const idsOf = (list: readonly Row[]) => list.map((row) => (row as Record<string, unknown>)[rowKey ?? ''])

  /**
   * Rows have gone or come before this page since the last one: it leaves some out, or brings some again. What comes
   * behind it only raises the total.
   */
  const isShifted = (page: number, { data, totalSize }: PagedData<Row>) => {
    const held = new Set(idsOf(rows.value))
    // A page that did not come when it was asked for with the others is taken as it is: they are not asked for again.
    if (page < atOnce || held.has(undefined)) return false
    // Where the list itself holds a record twice, one more says nothing.
    const repeats = held.size === rows.value.length && idsOf(data).some((id) => held.has(id))
    return repeats || (totalSize ?? Infinity) < (total ?? 0)
  }

  const ask = async (page: number, size: number, again = false) => {
    const isLatest = queries.begin()
    const savesBefore = saves.count
    state.value = 'loading'
    failing.value = false
    try {
      const came = pageOf(await load(page, size))
      if (!isLatest()) return
      if (page && isShifted(page, came)) return ask(0, (page + 1) * pageRows)
      rows.value = page ? [...rows.value, ...came.data] : came.data
      total = came.totalSize
      if (!page) {
        savesSeen = savesBefore
        atOnce = size / pageRows
      }
      loaded = size > pageRows ? Math.ceil(came.data.length / pageRows) : page + 1
      state.value = isLast(came, rows.value.length, size) ? 'noMore' : 'more'
    } catch (failure) {
      if (isLatest()) {
        state.value = again ? (saves.count > savesSeen ? 'saved' : 'unread') : 'failed'
        failing.value = true
      }
      told(failure)
    }
  }
  const begin = () => ask(0, first * pageRows)

  /** Starts anew, for another filter: rows of the old one never show beside it. */
  const reload = () => {
    rows.value = []
    loaded = 0
    return begin()
  }

  /** Reads what is loaded once more, in one request; the rows stay until the new ones are there. */
  const refresh = () => {
    if (!loaded) return reload()
    return ask(0, Math.max(loaded, first) * pageRows, true)
  }

  /** Asks for the next page, or again for what failed. */
  const next = async () => {
    if (state.value === 'saved' || state.value === 'unread') await refresh()
    else if (state.value === 'more' || state.value === 'failed') await (loaded ? ask(loaded, pageRows) : begin())
  }

  /** The server has taken a save since the rows were read, and they are not being read now. */
  const isOutdated = () => saves.count > savesSeen && state.value !== 'loading'

  if (rowKey !== null) onDoubt(() => (loaded || state.value !== 'more') && refresh())

  return { rows, state: readonly(state), failing: readonly(failing), isOutdated, next, refresh, reload }
}
