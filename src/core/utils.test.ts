import { expect, it } from 'vitest'
import { uomPrecisionFormat } from '@/domain/quantities'
import { guid, isEmail, isEmpty, randomString } from './utils'

it('knows nothing when it sees it', () => {
  const nothing = [undefined, null, '', '   ', 'null', 'undefined', 0, false, [], { length: 0 }]
  expect(nothing.filter((value) => !isEmpty(value))).toEqual([])
  expect([{}, NaN, true, -1, '0', [0]].filter(isEmpty)).toEqual([])
})

it.each([
  ['a@b.cd', true],
  ['first.last+tag@mail.example.com', true],
  ['"odd one"@例子.公司', true],
  ['"a\\"b@c"@b.cd', true],
  ['a@b', false],
  ['a@b.c1', false],
  ['a@b.1c', false],
  ['a.@b.cd', false],
  ['a b@b.cd', false],
  ['"a"b"@b.cd', false],
  ['a@-b.cd', false],
  ['@b.cd', false],
  ['a@b.cd\n', false],
])('takes %j for an e-mail address: %s', (text, verdict) => {
  expect(isEmail(text)).toBe(verdict)
})

it.each([`a@${'a.'.repeat(50_000)}1`, `"${' '.repeat(100_000)}@b.cd`, `${'a.'.repeat(50_000)}@b.cd`])(
  'judges a long address at once',
  (text) => {
    // Time of the processor: other work on the machine doesn't count.
    const start = process.cpuUsage()
    expect(isEmail(text)).toBe(false)
    expect(process.cpuUsage(start).user).toBeLessThan(200_000)
  },
)

it('makes texts of their own', () => {
  expect(new Set(Array.from({ length: 1000 }, guid)).size).toBe(1000)
  expect([0, 16, -3].map((length) => randomString(length).length)).toEqual([6, 16, 0])
  expect(randomString(200)).toMatch(/^[A-Za-z0-9]+$/)
})

it.each([
  [1.239, 2, '2', 1.23],
  [1.231, 2, 3, 1.24],
  [2.5, 0, undefined, 3],
  [-2.5, 0, '1', -3],
  [-1.231, 2, '2', -1.24],
  [1.005, 2, undefined, 1.01],
  ['7.5', null, null, 8],
])('brings %s to %s places by mode %s: %s', (value, places, mode, result) => {
  expect(uomPrecisionFormat(value, places, mode)).toBe(result)
})
