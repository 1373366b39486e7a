/*
 * Follows a component from the user's choice to what an install sends, and an asset's bill from
 * flat lines to the tree on the screen. The drafts hold a material and a part at once, so the
 * cases also show that only the kind on display is sent.
 */
import { expect, test } from 'vitest'
import { installChoice, installedComponent, nodesOfBill, nodeTreeListSort, withSerial } from './install'

const material = { itemId: '7', materialNumber: 'M-7' }
/**
 * A row with needCreateSn clears the old keyword, so the serial number to create is sent with the
 * material's id. A later row without it clears needCreateSn in turn.
 */
const typed = withSerial({ ...material, keyword: 'OLD' }, { sn: 'NEW', needCreateSn: 'NEW' })

// With neither serial number the material's own number is sent. A part ignores the draft's
// quantity of 3 and sends null.
test.each([
  ['material', material, { quantitys: 3, keyword: 'M-7' }],
  ['material', typed, { quantitys: 3, needCreateSn: 'NEW', materialId: '7' }],
  ['material', withSerial(typed, { sn: 'S-1' }), { quantitys: 3, keyword: 'S-1' }],
  ['material', withSerial(typed, { sn: '', needCreateSn: '' }), { quantitys: 3, keyword: 'M-7' }],
  ['part', typed, { quantitys: null, keyword: 'CB-1' }],
] as const)('installs what the tab "%s" shows, with %o', (kind, materialData, sent) => {
  const draft = { kind, materialData, assetData: { keyword: 'CB-1' }, quantity: 3 }
  expect(installChoice(draft, '5')).toEqual({ bomlineId: '5', ...sent })
})

test('lists installed nodes first and leaves hidden ones out', () => {
  const nodes = nodeTreeListSort([
    { entryId: 'a' },
    { entryId: 'b', assembledFlag: true, serialText: 'T' },
    { entryId: 'c', tovaWoopId: '-1' },
    { entryId: 'd', assembledFlag: false },
    { entryId: 'e', needHideFlag: true },
    { entryId: 'f', assembledFlag: true, serialNumber: 'N', serialText: 'T' },
  ])
  // Node c is hidden by its task "-1" and e by its flag. Within each group the order stays, and f
  // shows N because serialNumber goes before serialText.
  expect(nodes.map(({ entryId, SNumber }) => entryId + SNumber)).toEqual(['bT', 'fN', 'a', 'd'])
})

const bill = {
  id: '9',
  name: 'Motor',
  assetBomLineList: [
    { id: '1', parentId: '0', lineType: 'NODE' },
    { id: '2', parentId: '1', lineType: 'ITEM', itemName: 'Bearing', assembledFlag: true },
  ],
}

test('hangs the bill of a sub-assembly under its node, level by level', () => {
  expect(nodesOfBill(bill, { entryId: '50' })).toMatchObject([
    { entryId: '1', bomId: '9', parentEntryId: '50', childrenNode: [{ entryId: '2' }] },
  ])
})

test('shows the first installed line as the component', () => {
  expect(installedComponent(bill)).toMatchObject({ id: '2', nodeNameTier: 'Motor > Bearing' })
  // Only the NODE line is left, and it isn't marked as assembled.
  expect(installedComponent({ ...bill, assetBomLineList: bill.assetBomLineList.slice(0, 1) })).toBeUndefined()
})
