import type { ScanCodeResult } from '../capture/scan-code'
import type { Text } from '../texts'
import type { AssetRow, LocationRow } from './selection'

/** A row of the asset search. One without `assetId` is a template: the code is of an asset that may be created. */
export interface AssetSearchRow extends Omit<AssetRow, 'id'> {
  createAsset?: Text
  assetCategoryId?: Text
  assetCategoryName?: Text
  assetCategoryNumber?: Text
  customerId?: Text
  /** The days of production and receipt, as YYMMDD. */
  creatAssetPd?: Text
  creatAssetEd?: Text
  ownerType?: Text
  assetModel?: Text
}

export type FoundAsset = AssetSearchRow & { assetId: string }

export const searchTextOf = (code: ScanCodeResult) => code.keyword || code.asset_number || code.asset_nameplate || ''

const exportDate = (code: Text | undefined) =>
  code
    ? `20${String(code)
        .match(/.{1,2}/gs)!
        .join('-')}`
    : ''

const seedOf = (template: AssetSearchRow, code: string) => ({
  createAsset: template.createAsset ?? 'N',
  assetClassId: template.assetCategoryId,
  assetClassName: template.assetCategoryName,
  assetClassNumber: template.assetCategoryNumber,
  customerId: template.customerId,
  productionDate: exportDate(template.creatAssetPd),
  receivedDate: exportDate(template.creatAssetEd),
  ownership: template.ownerType,
  name: template.assetName,
  assetModel: template.assetModel,
  assetBrand: null,
  serialNumber: code,
  nameplate: template.assetNameplate,
  locationId: null,
  locationMainDisplay: null,
  locationAuxDisplay: null,
})

/** What the form of a new asset begins with. */
export type CreateAssetConf = ReturnType<typeof seedOf>

export type ScanOutcome =
  | { kind: 'nothing' }
  | { kind: 'create'; seed: CreateAssetConf }
  | { kind: 'asset'; assetId: string }
  | { kind: 'location'; location: LocationRow }
  | { kind: 'several'; assets: FoundAsset[]; locations: LocationRow[] }

/** What follows from the two searches for a code. */
export const scanOutcome = (code: string, rows: AssetSearchRow[], locations: LocationRow[]): ScanOutcome => {
  const assets = rows.filter(
    (row, at): row is FoundAsset => !!row.assetId && rows.findIndex(({ assetId }) => assetId === row.assetId) === at,
  )
  if (assets.length + locations.length > 1) return { kind: 'several', assets, locations }
  if (assets[0]) return { kind: 'asset', assetId: assets[0].assetId }
  if (locations[0]) return { kind: 'location', location: locations[0] }
  const seed = rows[0] && seedOf(rows[0], code)
  return seed?.createAsset === 'Y' && seed.assetClassId ? { kind: 'create', seed } : { kind: 'nothing' }
}
