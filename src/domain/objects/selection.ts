import type { Text } from '../texts'

/** Where an asset stands, or the place itself. */
interface Whereabouts {
  siteId?: Text
  siteName?: Text
  locationId?: Text
  locationName?: Text
  locationNumber?: Text
  locationNameplate?: Text
  treeLocationDisplay?: Text
  locationMainDisplay?: Text
  locationAuxDisplay?: Text
}

/** What every record of an asset calls by the same names. */
interface AssetLook {
  assetDisplayName?: Text
  assetDisplayNumber?: Text
  assetShortName?: Text
  icon?: Text
  /** "NAMEPLATE_NAME": the nameplate shows in place of the number. */
  treeAssetDisplay?: Text
  managementClassId?: Text
  managementClassName?: Text
  assetImportanceName?: Text
}

interface AssetNames {
  assetId?: Text
  assetName?: Text
  assetNumber?: Text
  assetSerialNumber?: Text
  assetNameplate?: Text
  assetTitle?: Text
}

/** What the pickers of places and assets answer with. A place has no `assetId`. */
export interface LocationAssetSelection extends Whereabouts, AssetLook, AssetNames {
  /** The asset's owner, where that is a customer. */
  customerId?: Text
  customerName?: Text
  assetCategoryName?: Text
  assetImportance?: Text
}

/** An asset with all that the server knows of it; its category's template may name any further member. */
export interface AssetRecord extends Whereabouts, AssetLook {
  id: string
  name?: Text
  number?: Text
  title?: Text
  serialNumber?: Text
  nameplate?: Text
  nameplateRule?: Text
  assetClassId?: Text
  assetClassName?: Text
  ownerCompanyType?: Text
  ownerCompanyId?: Text
  ownerCompanyName?: Text
  mapLocationLat?: number | null
  mapLocationLng?: number | null
  mapLocationName?: Text
  mapLocationDescription?: Text
  /** The work order that it was created from. */
  sourceWoId?: Text
}

/** A place as the tree and the searches list it. */
export interface LocationRow extends Whereabouts {
  id: string
  name?: Text
  number?: Text
  nameplate?: Text
  /** The search's name for `treeLocationDisplay`. */
  treeDisplay?: Text
  hasChildren?: boolean
}

export interface AssetRow extends Whereabouts, AssetLook, AssetNames {
  id: string
  hasChildren?: boolean
  /** Any colour says that something is the matter: "RED" that it is down, "YELLOW" that it is being worked on. */
  color?: Text
}

export type LocationNode = LocationRow & { typeCode: 'LOCATION' }
export type AssetNode = AssetRow & { typeCode: 'ASSET' }
export type LocationAssetNode = LocationNode | AssetNode

const whereabouts = [
  'siteId',
  'siteName',
  'locationId',
  'locationName',
  'locationNumber',
  'locationNameplate',
  'treeLocationDisplay',
  'locationMainDisplay',
  'locationAuxDisplay',
] as const
const classes = ['treeAssetDisplay', 'managementClassId', 'managementClassName', 'assetImportanceName'] as const
const look = ['assetDisplayName', 'assetDisplayNumber', 'assetShortName', 'icon', ...classes] as const
const names = ['assetId', 'assetName', 'assetNumber', 'assetSerialNumber', 'assetNameplate'] as const

const pick = <Row, Key extends keyof Row>(row: Row, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, row[key]])) as Pick<Row, Key>

const blank = (keys: readonly (keyof LocationAssetSelection)[], value: '' | null): LocationAssetSelection =>
  Object.fromEntries(keys.map((key) => [key, value]))

const namesOf = (record: AssetRecord): AssetNames => ({
  assetId: record.id,
  assetName: record.name,
  assetNumber: record.number,
  assetSerialNumber: record.serialNumber,
  assetNameplate: record.nameplate,
  assetTitle: record.title,
})

const placeOf = (row: LocationRow): Whereabouts => ({
  ...pick(row, whereabouts),
  locationId: row.id,
  locationName: row.name,
  locationNumber: row.number,
  locationNameplate: row.nameplate,
})

/** The answer by the road that led to it. Forms tell null, '' and a missing member apart, so each road keeps its own. */
export const selectionOf = {
  node: (node: LocationAssetNode, defaultIcon: string): LocationAssetSelection =>
    node.typeCode === 'ASSET'
      ? { ...pick(node, [...whereabouts, ...look, ...names, 'assetTitle']), icon: node.icon || defaultIcon }
      : {
          ...placeOf(node),
          ...blank([...names, ...classes, 'assetTitle', 'assetDisplayName', 'assetDisplayNumber'], null),
          icon: defaultIcon,
        },

  record: (record: AssetRecord): LocationAssetSelection => ({
    ...pick(record, [...whereabouts, ...look]),
    ...namesOf(record),
    ...(record.ownerCompanyType === 'bd_customer' && {
      customerId: record.ownerCompanyId,
      customerName: record.ownerCompanyName,
    }),
  }),

  foundLocation: (row: LocationRow): LocationAssetSelection => ({
    ...placeOf(row),
    treeLocationDisplay: row.treeDisplay,
    ...blank(['siteId', 'siteName', ...names, ...classes], ''),
  }),

  scannedLocation: (row: LocationRow): LocationAssetSelection => ({
    ...pick(placeOf(row), ['siteId', 'siteName', 'locationId', 'locationName']),
    ...blank([...names, 'assetCategoryName', 'assetImportance'], ''),
  }),
}

/** An asset of a tree page, which says nothing reliable of its class and importance. */
export const listedAssetNode = (row: AssetRow): AssetNode => ({
  ...row,
  typeCode: 'ASSET',
  assetId: row.id,
  managementClassId: null,
  managementClassName: null,
  assetImportanceName: null,
})

/** An asset that a search has found, completed from its record. */
export const foundAssetNode = ({ color, hasChildren }: AssetRow, record: AssetRecord): AssetNode => ({
  ...pick(record, ['id', 'siteId', 'siteName', 'locationId', 'locationName', ...look]),
  ...pick(record, ['locationMainDisplay', 'locationAuxDisplay']),
  ...namesOf(record),
  typeCode: 'ASSET',
  color,
  hasChildren,
})

export const locationTitle = (place: Whereabouts) => place.locationMainDisplay || place.locationAuxDisplay || ''
