// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { useDrillDown, type DrillSource } from './useDrillDown'

const drillOver = async (load: DrillSource<string>['load']) => {
  const drill = useDrillDown<string>({ keyOf: String, nameOf: String, rootName: () => 'top', opens: () => true, load })
  await drill.start()
  return drill
}

test('A level that fails, or comes after the user has gone elsewhere, does not enter the path', async () => {
  let arrive = (_rows: string[]) => {}
  const drill = await drillOver((parent) => {
    if (parent === 'broken') return Promise.reject('refused')
    return parent === 'slow' ? new Promise<string[]>((resolve) => (arrive = resolve)) : ['row']
  })
  expect(await drill.open('broken')).toBe(false)
  // Not awaited: its rows hang until `arrive` is called, so `quick` makes a later move first and
  // the slow level is dropped when it comes.
  const slow = drill.open('slow')
  await drill.open('quick')
  arrive(['late'])
  expect(await slow).toBe(false)
  expect(drill.path.map(({ name }) => name)).toEqual(['top', 'quick'])
})

test('A row that was put first is not repeated by the page that brings it', async () => {
  // Page 0 brings `a` and names page 1, whose -1 ends the list. With `c` pinned in between, the
  // loaded `c` is filtered out by its key, which leaves c, a, b.
  const drill = await drillOver((_, page) => (page ? { data: ['b', 'c'], nextPage: -1 } : { data: ['a'], nextPage: 1 }))
  drill.level.pin('c')
  await drill.level.next()
  expect(drill.level.rows).toEqual(['c', 'a', 'b'])
})
