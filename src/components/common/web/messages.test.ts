// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { session } from '@/core/session'
import { isHeard, readMessage } from './messages'

/**
 * Empty objects will do, since `isHeard` compares the windows only by identity.
 */
const [page, other] = [{} as Window, {} as Window]

// The string 'null' is what browsers give as the origin of an opaque page, such as a sandboxed
// frame.
test.each([
  [page, 'https://host.example', true],
  [other, 'https://host.example', false],
  [null, 'https://host.example', false],
  [page, 'https://elsewhere.example', false],
  [page, 'null', false],
])('Only the page in the frame is heard, and only from a known origin: %o %s', (source, origin, heard) => {
  session.init('https://host.example/ierp')
  expect(isHeard(page, { source, origin })).toBe(heard)
})

// A missing `command` becomes an empty string and `params` that are no record become `{}`, so both
// readings equal `message`.
test('A message counts alone or as the first of a list, and nothing else does', () => {
  const message = { action: 'goBack', command: '', params: {}, key: 7 }
  expect(readMessage({ action: 'goBack', key: 7 })).toEqual(message)
  expect(readMessage([{ action: 'goBack', params: 'none', key: 7 }, { action: 'toSrDetail' }])).toEqual(message)
  for (const other of [null, 'goBack', [], { type: 'goBack' }, { action: 1 }])
    expect(readMessage(other)).toBeUndefined()
})
