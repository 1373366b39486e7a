/*
 * Checks which answers `download` takes for a file, with made-up answers in place of the global
 * `fetch`, so no network is needed. Each test stubs `fetch` before it calls `download`, which
 * looks the global up at that moment; the hook takes the stubs away after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { download } from './download'

afterEach(() => vi.unstubAllGlobals())

const answers = {
  'the message of a refusal': () => Response.json({ success: false }),
  'an error': () => new Response('', { status: 404 }),
}

test.each(Object.entries(answers))('%s is no file, and what is logged of it holds no token', async (_what, answer) => {
  vi.stubGlobal('fetch', async () => answer())
  const failure = await download('https://host.example/manual.pdf?access_token=secret').catch(String)
  expect(failure).toBe('Error: No file came from https://host.example/manual.pdf')
})

const accept = (address: string) => address.startsWith('https://host.example/')
/**
 * `url` and `redirected` are read-only getters of a Response, so own properties have to hide them.
 */
const from = (url: string, redirected: boolean) =>
  Object.defineProperties(new Response('file'), { url: { value: url }, redirected: { value: redirected } })

test('A redirect to a foreign server is refused; in the shell a local proxy answers', async () => {
  // `accept` would refuse this localhost URL, but `download` asks it about the answer's URL only
  // after a redirect.
  vi.stubGlobal('fetch', async () => from('https://localhost/_capacitor_http_interceptor_?u=…', false))
  expect((await download('https://host.example/manual.pdf', { accept })).size).toBe(4)
  vi.stubGlobal('fetch', async () => from('https://elsewhere.example/', true))
  await expect(download('https://host.example/manual.pdf', { accept })).rejects.toThrow()
})

test('A transfer that stands still fails in the end', async () => {
  vi.useFakeTimers()
  // Gives 8 bytes and never closes: the next read hangs until the signal aborts the pipe.
  const parts = new ReadableStream({ start: (stream) => stream.enqueue(new Uint8Array(8)) })
  vi.stubGlobal('fetch', async (_address: string, { signal }: { signal: AbortSignal }) => {
    const stalled = new TransformStream()
    void parts.pipeTo(stalled.writable, { signal }).catch(() => undefined)
    return new Response(stalled.readable)
  })
  // Attached before the clock moves, or the rejection would come while nothing handles it.
  const failed = expect(download('https://host.example/manual.pdf')).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(120_000)
  await failed
  vi.useRealTimers()
})
