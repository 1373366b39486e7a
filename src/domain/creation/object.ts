import type { AssetRecord } from '../objects/selection'
import { allTexts } from './texts'

/** What a form knows of the place and the asset that the work is about. */
export const objectMembers = [
  'locationId',
  'locationName',
  'locationNumber',
  'locationNameplate',
  'treeLocationDisplay',
  'locationMainDisplay',
  'locationAuxDisplay',
  'assetId',
  'assetName',
  'assetSerialNumber',
  'assetImportanceName',
  /** The asset's own: the work may be another trade's. */
  'assetClassName',
  'assetNumber',
  'assetNameplate',
  'assetTitle',
  'assetDisplayName',
  'assetDisplayNumber',
  'assetShortName',
  'treeAssetDisplay',
  'icon',
] as const

export type WorkObject = Record<(typeof objectMembers)[number], string>

/** The object of a picker's or a scan's answer; without one, no object. */
export const objectOf = (selection: object = {}): WorkObject => allTexts(objectMembers, selection)

/** An asset's own record names its place as the forms do, and itself in short. */
export const objectOfAsset = (asset: AssetRecord, before: WorkObject) =>
  objectOf({
    ...before,
    ...asset,
    assetId: asset.id,
    assetName: asset.name,
    assetNumber: asset.number,
    assetTitle: asset.title,
    assetSerialNumber: asset.serialNumber,
    assetClassName: asset.managementClassName,
  })

export const assetNameDisplay = ({ assetDisplayName, assetDisplayNumber }: WorkObject) =>
  assetDisplayName || assetDisplayNumber

/** The third line of an asset, which only one with a serial number has. */
export const assetCategoryAndImportance = (object: WorkObject, className: string) =>
  object.assetSerialNumber &&
  [object.assetClassName || className, object.assetImportanceName, object.assetSerialNumber].filter(Boolean).join(' | ')
