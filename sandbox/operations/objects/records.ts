/*
 * Turns stored places and assets into the flat rows sent to lists, the tree and the asset record,
 * with each name taken in one language. The site's fields go into place and asset rows alike, and
 * one shared look feeds both the asset row and the full asset record. References are resolved by
 * searching the arrays in data, and a site, place, class or owner that is not found gives an empty
 * name instead of an error. Nothing here changes data.
 */
import type { Data } from '../../data'
import { categoryOf } from '../../data/objects/categories'
import type { Asset, Location } from '../../data/objects/places'
import type { Language } from '../../data/values'
import { anyHolds } from '../lists'

/** Whether a keyword stands in a record's name, in either language, or in one of its codes. */
export const matches = (record: Location | Asset, keywords = '') =>
  anyHolds(
    keywords,
    record.number,
    record.nameplate,
    ...Object.values(record.name),
    'model' in record ? serialOf(record) : '',
  )

/**
 * An asset without a serial number gets one from the last four characters of its nameplate:
 * "AB120045" gives "SN0045". Search, row and record all go through here, so the number shown is
 * also the number found.
 */
const serialOf = (asset: Asset) => String(asset.more?.serialNumber ?? `SN${asset.nameplate.slice(-4)}`)

/** A place and those above it, the highest first. */
export const chainOf = (data: Data, locationId: string | undefined): Location[] => {
  // An undefined or unknown id ends the recursion with an empty list. Parent links must therefore
  // never form a loop.
  const location = data.locations.find(({ id }) => id === locationId)
  // For C inside B inside A this gives [A, B, C]. The elements are the stored objects themselves,
  // which inScope in the tree relies on.
  return location ? [...chainOf(data, location.parentId), location] : []
}

/**
 * One place or asset directly inside is enough; deeper levels are not searched.
 */
export const holdsAnything = ({ locations, assets }: Data, id: string) =>
  locations.some(({ parentId }) => parentId === id) || assets.some(({ locationId }) => locationId === id)

const siteOf = ({ sites }: Data, siteId: string, language: Language) => ({
  siteId,
  siteName: sites.find(({ id }) => id === siteId)?.name[language] ?? '',
})

export const locationRow = (data: Data, location: Location, language: Language) => ({
  ...siteOf(data, location.siteId, language),
  id: location.id,
  parentId: location.parentId,
  name: location.name[language],
  number: location.number,
  nameplate: location.nameplate,
  treeDisplay: 'NUMBER_NAME',
  treeLocationDisplay: 'NUMBER_NAME',
  locationMainDisplay: location.name[language],
  locationAuxDisplay: location.number,
  hasChildren: holdsAnything(data, location.id),
})

/** What an asset's record and its rows in lists have in common. */
const assetLook = (data: Data, asset: Asset, language: Language) => {
  // May be undefined when the asset names no known place; the location fields below then become
  // empty strings.
  const location = data.locations.find(({ id }) => id === asset.locationId)
  return {
    ...siteOf(data, asset.siteId, language),
    id: asset.id,
    parentAssetId: asset.parentId,
    icon: `icon-${asset.icon}`,
    assetDisplayName: asset.name[language],
    assetDisplayNumber: asset.number,
    assetShortName: asset.name[language],
    assetModel: asset.model,
    treeAssetDisplay: 'NUMBER_NAME',
    managementClassId: asset.classId,
    managementClassName: data.classes.find(({ id }) => id === asset.classId)?.name[language] ?? '',
    assetImportanceName: '',
    locationId: asset.locationId,
    locationName: location?.name[language] ?? '',
    locationNumber: location?.number ?? '',
    locationNameplate: location?.nameplate ?? '',
    treeLocationDisplay: 'NUMBER_NAME',
    locationMainDisplay: location?.name[language] ?? '',
    locationAuxDisplay: location?.number ?? '',
  }
}

export const assetRow = (data: Data, asset: Asset, language: Language) => ({
  ...assetLook(data, asset, language),
  parentId: asset.parentId,
  assetId: asset.id,
  assetName: asset.name[language],
  assetTitle: asset.name[language],
  assetNumber: asset.number,
  assetNameplate: asset.nameplate,
  assetSerialNumber: serialOf(asset),
  assetCategoryId: categoryOf(asset).id,
  assetCategoryName: categoryOf(asset).name[language],
  hasChildren: data.assets.some(({ parentId }) => parentId === asset.id),
})

export const assetRecord = (data: Data, asset: Asset, language: Language) => {
  // Without a known customer as owner, the record below says "bos_org" with an empty name.
  const owner = data.customers.find(({ id }) => id === asset.more?.ownerCompanyId)
  // The order of the spreads decides who wins: asset.more replaces the two defaults above it,
  // while the shared look and the fields after it replace whatever more holds under the same key.
  return {
    productionDate: '2021-06-18 00:00:00',
    assetWarrantyTermsList: [],
    ...asset.more,
    ...assetLook(data, asset, language),
    name: asset.name[language],
    title: asset.name[language],
    number: asset.number,
    nameplate: asset.nameplate,
    serialNumber: serialOf(asset),
    assetClassId: categoryOf(asset).id,
    assetClassName: categoryOf(asset).name[language],
    ownerCompanyType: owner ? 'bd_customer' : 'bos_org',
    ownerCompanyName: owner?.name[language] ?? '',
  }
}
