/*
 * Answers the questions of the asset tree: one level at a time, a searchable list across levels,
 * the parents of a place, and whether something lies below a place or an asset. The tree level and
 * the list both start from inScope, which narrows data to a site and a management class, then
 * choose their rows and build them with the shared row functions. Places come before assets in
 * both, and paging comes last, over the joined rows. The operations only read data.
 */
import type { Data } from '../../data'
import type { Asset, Location } from '../../data/objects/places'
import { get, paged, post } from '../../operation'
import { among, pageOf, sorted, type Paged } from '../lists'
import { assetRow, chainOf, holdsAnything, locationRow, matches } from './records'

interface Scope extends Paged {
  siteId: string
  managementClassesId: string
  isReworkPart: boolean | string
}

/** Parts that wait for rework: those built into another asset stand for them. */
const isPart = ({ parentId }: Asset) => parentId !== '0'

/** The places and assets of a site. A class leaves its own assets, and the places that lead to one. */
const inScope = (data: Data, { siteId, managementClassesId: classId }: Partial<Scope>) => {
  // Both filters apply to assets, but places have no class of their own, so theirs has to be
  // derived from the assets that remain.
  const assets = data.assets.filter((asset) => among(siteId, asset.siteId) && among(classId, asset.classId))
  // Holds each remaining asset's place with all places above it. For an asset in room C of floor B
  // in building A, the set holds A, B and C, so the tree can be opened down to it.
  const leading = new Set(assets.flatMap(({ locationId }) => chainOf(data, locationId)))
  // The set compares objects by identity, which works because chainOf returns the very objects of
  // data.locations; copies would never match. Without a class, every place of the site stays, even
  // an empty one.
  const locations = data.locations.filter((place) => among(siteId, place.siteId) && (!classId || leading.has(place)))
  return { assets, locations }
}

const maintenance = 'tova_maint_pf'

/** The tree of places and assets. */
export const operations = [
  get(
    maintenance,
    'getLocationManagementClassesList',
    ['siteId', 'permType', 'isFilterAccess'],
    ({ data, user, sent }) =>
      data.classes
        .filter(({ id }) => data.assets.some((asset) => asset.classId === id && among(sent.siteId, asset.siteId)))
        .map(({ id, name }) => ({ id, name: name[user.language] })),
  ),

  get(
    'tova_assets',
    'getAssetTree',
    [
      'index',
      'summary',
      'locLoaded',
      'siteId',
      'permType',
      'managementClassesId',
      'parentId',
      'parentType',
      'sort',
      'assetCount',
      'isReworkPart',
      ...paged,
    ],
    ({ data, user, sent }) => {
      const { assets, locations } = inScope(data, sent)
      // "0" stands for the top level, the same mark that isPart reads as not built into anything.
      const parentId = sent.parentId || '0'
      // A missing, zero or non-numeric sort falls back to 1.
      const sort = Number(sent.sort) || 1
      // Codes above 2 sort by name, the others by number; odd codes ascend and even ones descend.
      // So 1 is number ascending, 2 number descending, 3 name ascending and 4 name descending.
      const inOrder = <Row extends Location | Asset>(rows: Row[]) =>
        sorted(rows, (row) => (sort > 2 ? row.name[user.language] : row.number), sort % 2 ? 'asc' : 'desc')
      // Rework parts are taken wherever they are, without regard to the parent. Below a place, an
      // asset that is built into another is left out, because it appears below that asset instead.
      const isBelow = (asset: Asset) => {
        if (sent.parentType === 'REWORKPART') return isPart(asset)
        return sent.parentType === 'ASSET'
          ? asset.parentId === parentId
          : !isPart(asset) && asset.locationId === parentId
      }
      const places = sent.parentType === 'REWORKPART' ? [] : locations.filter((place) => place.parentId === parentId)
      // Each group is sorted by itself, so places stay ahead of assets whatever the sort.
      const rows = [
        ...inOrder(places).map((place) => ({ ...locationRow(data, place, user.language), typeCode: 'LOCATION' })),
        ...inOrder(assets.filter(isBelow)).map((asset) => ({
          ...assetRow(data, asset, user.language),
          typeCode: 'ASSET',
        })),
      ]
      // The tree gets the bare rows of the page, while the list further down returns the whole
      // page object.
      return pageOf<object>(rows, sent).data
    },
  ),

  post<{ locationIds: string[] }>(maintenance, 'postCheckLocationChildrenInfo', ({ data, sent }) =>
    (sent.locationIds ?? []).map((locationId) => ({ locationId, hasChildren: holdsAnything(data, locationId) })),
  ),

  post<{ assetIds: string[] }>(maintenance, 'postCheckAssetChildrenInfo', ({ data, sent }) =>
    (sent.assetIds ?? []).map((assetId) => ({
      assetId,
      hasChildren: data.assets.some(({ parentId }) => parentId === assetId),
    })),
  ),

  get('tova_base_data', 'getLocationAllParentList', ['locationId'], ({ data, user, sent }) =>
    chainOf(data, sent.locationId).map((place) => locationRow(data, place, user.language)),
  ),

  post<Scope & { keywords: string; parentLocationId: string }>(
    maintenance,
    'PostLocationAndAssetListPage',
    ({ data, user, sent }) => {
      const { assets, locations } = inScope(data, sent)
      // The chain includes the starting place itself, so an asset directly in the chosen place
      // counts. Places are tested by their parentId, which lists what is below the chosen place
      // but not that place.
      const liesWithin = (locationId: string) =>
        !sent.parentLocationId || chainOf(data, locationId).some(({ id }) => id === sent.parentLocationId)
      // Only the boolean true switches to rework parts; then places drop out and just the built-in
      // assets remain.
      const rework = sent.isReworkPart === true
      const rows = [
        ...locations
          .filter((place) => !rework && matches(place, sent.keywords) && liesWithin(place.parentId))
          .map((place) => ({ ...locationRow(data, place, user.language), dataType: 'LOCATION' })),
        ...assets
          .filter(
            (asset) => (!rework || isPart(asset)) && matches(asset, sent.keywords) && liesWithin(asset.locationId),
          )
          .map((asset) => assetRow(data, asset, user.language))
          .map(({ hasChildren, ...row }) => ({
            ...row,
            dataType: 'ASSET',
            haveChildren: String(hasChildren),
            assetOfLocationMainDisplay: row.locationMainDisplay,
            assetOfLocationAuxDisplay: row.locationAuxDisplay,
          })),
      ]
      return pageOf<object>(rows, sent)
    },
  ),
]
