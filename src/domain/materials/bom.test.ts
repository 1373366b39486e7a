/*
 * Checks on tiny hand-made bills how lines find their places in the tree, what a search returns
 * and how a sub-assembly becomes a material. Each test builds its bill through `treeOf`, and
 * `drawn` turns the result into a short text to compare.
 */
import { expect, test } from 'vitest'
import { formBomTree, materialLineOf, onOneBranch, searchBom, type AssetBomLine, type BomNode } from './bom'

let ids = 0
/**
 * `more` is spread last, so it can replace the NODE type. The name equals the id, which is why a
 * `parentName` can be expected as "a".
 */
const treeOf = (...lines: [id: string, parentId: string, more?: Partial<AssetBomLine>][]) =>
  formBomTree(
    {
      name: 'Pump',
      assetBomLineList: lines.map(([id, parentId, more]) => ({
        id,
        parentId,
        lineType: 'NODE',
        nodeName: id,
        ...more,
      })),
    },
    () => String(ids++),
  )

const drawn = (nodes: BomNode[]): string =>
  nodes.map(({ id, nodeLine }) => (nodeLine.length ? `${id}(${drawn(nodeLine)})` : id)).join(' ')

// In the ring, b and c wait for each other and nothing from the top reaches them. With a repeated
// parent, the first a takes the waiting b and leaves none for the second.
test.each([
  ['a line before its parent', 'c:b b:a a:0 d:', 'a(b(c)) d'],
  ['a missing parent', 'a:0 b:x', 'a'],
  ['a ring', 'a:0 b:c c:b', 'a'],
  ['a line that repeats the id of its parent', 'a:0 a:a b:a', 'a(a b)'],
  ['a repeated parent', 'a:0 a:0 b:a', 'a(b) a'],
])('forms the tree of a bill with %s', (_, lines, expected) => {
  expect(drawn(treeOf(...lines.split(' ').map((line) => line.split(':') as [string, string])).top)).toBe(expected)
})

test('takes a sub-assembly as its material, at any depth', () => {
  const material = { id: 'm', name: 'Motor', number: 'M-1', uomId: 'u', uomName: 'pcs', enableserial: true }
  const { lines } = treeOf(['a', '0'], ['b', 'a', { lineType: 'BOM', asset: { material } }])
  expect(materialLineOf(lines[1]!)).toMatchObject({
    id: 'm',
    name: 'Motor',
    baseUnitId: 'u',
    enableserial: true,
    parentName: 'a',
    connectBomLineId: 'b',
  })
})

test('finds materials alone, by the letters as typed, also those that no level shows', () => {
  const item = { lineType: 'ITEM', itemName: 'Seal' }
  // Line c waits for a parent that never comes, so it is missing from `top` but still in `lines`,
  // which the search reads.
  const tree = treeOf(['Seal', '0'], ['b', 'Seal', item], ['c', 'gone', item])
  const found = (text: string) => searchBom(tree, text).map(({ id }) => id)
  expect([found('Sea'), found('sea'), found('')]).toEqual([['b', 'c'], [], []])
})

test('knows what stands above and below a line', () => {
  const { lines } = treeOf(['a', '0'], ['b', 'a'], ['c', 'b'], ['d', 'b'], ['e', 'a'])
  expect(lines.filter((line) => onOneBranch(line, lines[1]!)).map(({ id }) => id)).toEqual(['a', 'c', 'd'])
})
