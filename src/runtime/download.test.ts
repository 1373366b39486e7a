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
