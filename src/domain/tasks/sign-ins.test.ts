/*
 * Checks that a start shows the first matching sign-in of each way, photos before positions,
 * without safety records.
 */
import { expect, it } from 'vitest'
import { signInsOfStart } from './sign-ins'

const records = [
  { type: 'SAFETY', seq: 0, createTime: 'a' },
  { type: 'POSITION', seq: 0, createTime: 'b' },
  { type: 'PHOTO', seq: null, createTime: 'x' },
  { type: 'PHOTO', seq: '1', createTime: 'c' },
  { type: 'PHOTO', seq: 0, createTime: 'd' },
  { type: 'PHOTO', seq: 0, createTime: 'e' },
]

// A seq of '1' matches the number 1, and 99999 takes even the photo without a seq.
it.each([
  [0, 'db'],
  [1, 'c'],
  [2, ''],
  [99999, 'xb'],
])('the sign-ins of start %d', (start, times) => {
  expect(
    signInsOfStart(records, start)
      .map(({ createTime }) => createTime)
      .join(''),
  ).toBe(times)
})
