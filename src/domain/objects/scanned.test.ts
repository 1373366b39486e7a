/*
 * Checks which single outcome `scanOutcome` draws from the asset rows and places found for a code,
 * including the precedence of a place over a template.
 */
import { expect, test } from 'vitest'
import { scanOutcome, type AssetSearchRow } from './scanned'

const template = { createAsset: 'Y', assetCategoryId: '3', creatAssetPd: '240315' }
const place = { id: '9' }

// Repeated asset ids count once. "240315" becomes 2024-03-15, a missing receipt day becomes '',
// and the code itself is the serial number.
test.each<[string, AssetSearchRow[], (typeof place)[], object]>([
  ['an asset that comes twice', [{ assetId: '1' }, { assetId: '1' }, template], [], { kind: 'asset', assetId: '1' }],
  ['a place, whatever template there is', [template], [place], { kind: 'location' }],
  ['both', [{ assetId: '1' }], [place], { kind: 'several' }],
  ['a template', [template], [], { seed: { serialNumber: 'A 1/2', productionDate: '2024-03-15', receivedDate: '' } }],
  ['a template without a category', [{ createAsset: 'Y' }], [], { kind: 'nothing' }],
  ['a template that allows no creation', [{ assetCategoryId: '3' }], [], { kind: 'nothing' }],
])('A code finds %s', (_, rows, places, outcome) => {
  expect(scanOutcome('A 1/2', rows, places)).toMatchObject(outcome)
})
