/*
 * Pins down when a paged list ends, what a failed page leaves behind, which answers still count
 * and when the loaded rows are read anew. Some tests hold each request open through slowList and
 * settle it in an order of their own; the others let a small server answer at once. Requests are
 * compared as pairs of page and size, with pages counted from 0.
 */
import { describe, expect, it } from 'vitest'
import { usePagedList, type PageAnswer } from './usePagedList'

type Row = { id: string }
/**
 * rowsFrom(20, 5) gives the ids '20' to '24'.
 */
const rowsFrom = (first: number, count: number): Row[] =>
  Array.from({ length: count }, (_, at) => ({ id: String(first + at) }))

/** A list whose answers come when the test says so. */
const slowList = (paging?: { size: number; first: number }) => {
  // Requests stand in the order they were made, so asked[2] is the third, whichever is settled
  // first.
  const asked: { page: number; size: number; answer: (rows: Row[]) => Promise<void>; fail: () => Promise<void> }[] = []
  // A timer fires after the promise callbacks that are waiting, so the list has taken in the
  // answer by then.
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
  const list = usePagedList(
    (page, size) =>
      new Promise<Row[]>((resolve, reject) => {
        asked.push({
          page,
          size,
          answer: (rows) => (resolve(rows), settled()),
          fail: () => (reject('no network'), settled()),
        })
      }),
    paging,
  )
  return { ...list, asked, calls: () => asked.map(({ page, size }) => [page, size]) }
}

describe('a paged list', () => {
  // A page holds 20 rows here. The mark of the next page outweighs the length: 7 rows with
  // nextPage 1 leave more to come. So does a total: 20 rows end a list of 20, but not one of 21.
  // No rows end it in any case.
  it.each<[string, PageAnswer<Row>, string]>([
    ['full page', { success: true, data: { data: rowsFrom(0, 20) } }, 'more'],
    ['short page', { success: true, data: { data: rowsFrom(0, 19) } }, 'noMore'],
    ['bare list', { success: true, data: rowsFrom(0, 3) }, 'noMore'],
    ['last by its mark', { data: { data: rowsFrom(0, 20), nextPage: -1 } }, 'noMore'],
    ['short, but not the last', { data: { data: rowsFrom(0, 7), nextPage: 1 } }, 'more'],
    ['all of a count', { data: { data: rowsFrom(0, 20), totalSize: 20 } }, 'noMore'],
    ['part of a count', { data: { data: rowsFrom(0, 20), totalSize: 21 } }, 'more'],
    ['empty, whatever it claims', { data: { data: [], nextPage: 1 } }, 'noMore'],
    ['nothing', { success: true, data: null }, 'noMore'],
  ])('%s', async (_, answer, state) => {
    const list = usePagedList(() => answer)
    await list.next()
    expect(list.state.value).toBe(state)
  })

  it('asks page by page and stops after the last', async () => {
    const { next, rows, asked, calls } = slowList()
    void next()
    // Makes no request while the first is open, or the pairs below would hold a third.
    void next()
    await asked[0]!.answer(rowsFrom(0, 20))
    void next()
    await asked[1]!.answer(rowsFrom(20, 5))
    await next()
    expect(calls()).toEqual([
      [0, 20],
      [1, 20],
    ])
    expect(rows.value).toEqual(rowsFrom(0, 25))
  })

  it('keeps its rows when a page fails, and asks for it again', async () => {
    const { next, rows, state, asked, calls } = slowList()
    void next()
    await asked[0]!.answer(rowsFrom(0, 20))
    void next()
    await asked[1]!.fail()
    expect([state.value, rows.value.length]).toEqual(['failed', 20])
    // The failed page was not counted, so page 1 is asked for again and its row joins the 20 that
    // stayed.
    void next()
    await asked[2]!.answer(rowsFrom(20, 1))
    expect(calls()).toEqual([
      [0, 20],
      [1, 20],
      [1, 20],
    ])
    expect([state.value, rows.value.length]).toEqual(['noMore', 21])
  })

  it('drops the answers to older queries, failures included', async () => {
    const { reload, rows, state, asked } = slowList()
    void reload()
    void reload()
    void reload()
    // The newest request is settled first. The 20 rows and the failure that come after it belong
    // to older ones and must change neither rows nor state.
    await asked[2]!.answer(rowsFrom(7, 1))
    await asked[0]!.answer(rowsFrom(0, 20))
    await asked[1]!.fail()
    expect([state.value, rows.value]).toEqual(['noMore', rowsFrom(7, 1)])
  })

  it('reads all that is loaded in one request and goes on behind it', async () => {
    const { next, refresh, rows, state, failing, asked, calls } = slowList()
    for (const page of [0, 1, 2]) {
      void next()
      await asked[page]!.answer(rowsFrom(page * 20, 20))
    }
    // Three pages of 20 are loaded, so one request for page 0 with size 60 covers them, and the
    // next page is still number 3.
    void refresh()
    expect(rows.value).toHaveLength(60)
    await asked[3]!.answer(rowsFrom(100, 60))
    void next()
    // Overtakes the request for page 3, which is asked[4] and stays unanswered. As this reading
    // fails, the old rows remain as 'unread', and next has to repeat the 60 before it may go on to
    // page 3.
    void refresh()
    await asked[5]!.fail()
    expect(failing.value).toBe(true)
    expect([state.value, rows.value]).toEqual(['unread', rowsFrom(100, 60)])
    void next()
    await asked[6]!.answer(rowsFrom(100, 60))
    void next()
    expect(calls().slice(3)).toEqual([
      [0, 60],
      [3, 20],
      [0, 60],
      [0, 60],
      [3, 20],
    ])
  })

  it('begins with several small pages at once, and never reads fewer again', async () => {
    const { next, refresh, state, asked, calls } = slowList({ size: 4, first: 2 })
    // Two first pages of 4 are asked for as one of 8. The 3 rows that come do not shrink the
    // following request. With 8 rows the next page is 8 / 4 = 2, and the 11 rows after it are read
    // again as three pages, 12 in all.
    void refresh()
    await asked[0]!.answer(rowsFrom(0, 3))
    void refresh()
    await asked[1]!.answer(rowsFrom(0, 8))
    void next()
    await asked[2]!.answer(rowsFrom(8, 3))
    void refresh()
    expect(calls()).toEqual([
      [0, 8],
      [0, 8],
      [2, 4],
      [0, 12],
    ])
    await asked[3]!.answer(rowsFrom(0, 11))
    expect(state.value).toBe('noMore')
  })

  // The server begins with the ids 100 to 161. Once 103 to 105 are gone, page 1 starts at 123 and
  // would skip 120 to 122; two rows put in front make it start at 118, which is already loaded.
  // Either way the 40 rows are read anew. Rows added at the end shift nothing.
  it.each<[string, (rows: Row[]) => unknown, asked: number, counts?: boolean, known?: boolean]>([
    ['rows that went before it', (rows) => rows.splice(3, 3), 3],
    ['rows that came before it, without a total', (rows) => rows.unshift(...rowsFrom(900, 2)), 3, false],
    ['nothing but rows behind it', (rows) => rows.push(...rowsFrom(900, 2)), 2],
    ['rows gone, in a list whose rows can’t be known again', (rows) => rows.splice(3, 3), 2, true, false],
  ])('reads all anew where a page shows %s', async (_, change, asked, counts = true, known = true) => {
    const server = rowsFrom(100, 62)
    const calls: number[][] = []
    const { next, rows } = usePagedList<Row>(
      (page, size) => {
        calls.push([page, size])
        const data = server.slice(page * size, (page + 1) * size)
        return { data, ...(counts && { totalSize: server.length }) }
      },
      known ? {} : { rowKey: null },
    )
    await next()
    change(server)
    await next()
    expect(calls).toEqual(
      [
        [0, 20],
        [1, 20],
        [0, 40],
      ].slice(0, asked),
    )
    // Without keys the gap goes unnoticed, so the rows are not compared with the server's.
    if (known) expect(rows.value).toEqual(server.slice(0, 40))
  })

  it('comes to its end, however often it changes and however few rows the server gives', async () => {
    let calls = 0
    const { next, rows, state } = usePagedList<Row>((page) => {
      calls++
      // The total is 101 on page 0 and 100 on the others, so the list seems to change again and
      // again, and a request for 40 rows still brings 20. The limit of 50 calls below keeps a list
      // that rereads forever from hanging the test.
      return { data: rowsFrom(page * 20, 20), totalSize: page ? 100 : 101 }
    })
    while (state.value === 'more' && calls < 50) await next()
    expect([state.value, rows.value]).toEqual(['noMore', rowsFrom(0, 100)])
  })

  it('can be tried again after a fault of the app, which is not hidden', async () => {
    const fault = new TypeError('rows is not iterable')
    const { next, state } = usePagedList<Row>(() => {
      throw fault
    })
    // The error itself must reach the caller, while the state becomes 'failed' and not one that
    // waits forever.
    await expect(next()).rejects.toBe(fault)
    expect(state.value).toBe('failed')
  })
})
