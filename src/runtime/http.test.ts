/*
 * Checks how addresses and queries are put together, and when an upload with progress is given up.
 * The first two are plain text in, text out; the upload runs on a fake XMLHttpRequest and fake
 * timers, so the test itself decides when bytes move and time passes.
 */
import { describe, expect, test, vi } from 'vitest'
import { joinAddress, queryText, request } from './http'

test.each([
  ['http://host/ierp', '/kapi/app/x', 'http://host/ierp/kapi/app/x'],
  ['http://host/ierp//', 'kapi/app/x', 'http://host/ierp/kapi/app/x'],
  ['http://host/ierp', 'https://other/x', 'https://other/x'],
  // A path that only holds an address is no address.
  ['http://host', 'go?to=http://evil', 'http://host/go?to=http://evil'],
])('%s and %s make %s', (base, path, address) => expect(joinAddress(base, path)).toBe(address))

// A list repeats its key, a record becomes JSON, and an empty string stays, unlike null and
// undefined.
test('A query leaves out what is not there and keeps every value one value', () => {
  const query = { a: 'R&D #2', none: null, no: undefined, list: ['1', '2'], time: '10:30', record: { x: 1 }, empty: '' }
  expect(queryText(query)).toBe('a=R%26D+%232&list[]=1&list[]=2&time=10:30&record=%7B%22x%22:1%7D&empty=')
})

describe('a long body', () => {
  const calls: FakeCall[] = []
  class FakeCall {
    upload: { onprogress?: (event: { loaded: number; total: number }) => void } = {}
    onabort?: () => void
    open = vi.fn()
    setRequestHeader = vi.fn()
    send = vi.fn()
    constructor() {
      calls.push(this)
    }
    /**
     * Calls `onabort` as a real request does; that is where the time-out turns into a rejection.
     */
    abort() {
      this.onabort?.()
    }
  }

  test('is never cut off while bytes move, and given up when they stop', async () => {
    vi.useFakeTimers()
    vi.stubGlobal('XMLHttpRequest', FakeCall)
    const shares: number[] = []
    const answer = request('http://host', { method: 'POST', timeout: 1000, onSent: (share) => shares.push(share) })
    // Keeps the error as a value, so the rejection is handled from the start.
    const outcome = answer.catch((error: unknown) => error)
    const call = calls[0]!
    // Ten waits of 900 ms make 9000, far beyond the time-out of 1000, yet each progress event
    // starts the wait anew.
    for (let loaded = 0; loaded < 10; loaded++) {
      vi.advanceTimersByTime(900)
      call.upload.onprogress?.({ loaded, total: 10 })
    }
    expect(shares).toHaveLength(10)
    // The last wait is 1000 ms plus 10 / 16 for the small body, so 1001 is just past it.
    vi.advanceTimersByTime(1001)
    expect(await outcome).toMatchObject({ timedOut: true })
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })
})
