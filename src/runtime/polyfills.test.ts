// @vitest-environment happy-dom
import { expect, it } from 'vitest'

/**
 * Sorted as text, 10 comes before 2, so the default order [10, 2, 3, 7] differs from the numeric
 * one.
 */
const list = [3, 10, 2, 7]

/**
 * The keys are also the names that the test deletes from the prototype.
 */
const uses: Record<string, () => unknown> = {
  findLast: () => [list.findLast((one) => one > 5), list.findLast((one) => one > 10)],
  findLastIndex: () => [list.findLastIndex((_, at) => at < 2), list.findLastIndex(() => false)],
  toReversed: () => list.toReversed(),
  toSorted: () => [list.toSorted(), list.toSorted((one, other) => one - other)],
  toSpliced: () => [list.toSpliced(1, 2), list.toSpliced(1, 0, 5, 6), list.toSpliced(-1, 1)],
  with: () => [list.with(0, 1), list.with(-1, 1)],
}

it('An engine that lacks the newer functions of lists gets the same answers', async () => {
  const answers = () => [
    ...Object.values(uses).map((use) => use()),
    Object.hasOwn({ a: 1 }, 'a'),
    Object.hasOwn({}, 'toString'),
  ]
  const own = answers()
  for (const name of Object.keys(uses)) Reflect.deleteProperty(Array.prototype, name)
  Reflect.deleteProperty(Object, 'hasOwn')
  // Shows that the deletion took effect; otherwise the comparison below would test the engine
  // against itself.
  expect(answers).toThrow()

  // Imported here and not at the top, since the module fills gaps at the moment it runs.
  await import('./polyfills')
  expect(answers()).toEqual(own)
  expect(list).toEqual([3, 10, 2, 7])
  expect(Object.keys(Array.prototype)).toEqual([])
})
