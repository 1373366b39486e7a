/*
 * Serves a tree of places and the assets in them. One query brings the nodes of a level page by
 * page, two others tell which places or assets have children, and another traces a place back to
 * the top level. The search answers with one flat, paged list instead. The caller keeps all state,
 * including the count of assets that it sends back with the next page.
 */
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { AssetRow, LocationAssetNode, LocationRow } from '@/domain/objects/selection'

const maintenance = '/kapi/app/tova_maint_pf'

/** What limits every query of the tree. */
export interface TreeScope {
  siteId?: string | number | null
  permType: string
  managementClassesId: string
  isReworkPart?: boolean | string
}

interface TreePage extends TreeScope {
  parentId: string
  parentType: string
  page: number
  size: number
  sort: number
  /** The assets that earlier pages of the level have brought. */
  assetCount: number
}

interface TreeSearch extends TreeScope {
  keywords: string
  page: number
  size: number
  parentLocationId?: string
}

/**
 * Places and assets come mixed in one list. The type lets the members of both be read on any row,
 * so look at `dataType` before relying on those of one kind.
 */
export type LocationAssetSearchRow = LocationRow &
  AssetRow & {
    dataType: 'LOCATION' | 'ASSET'
    /** "true" for an asset with parts. */
    haveChildren?: string
    assetOfLocationMainDisplay?: string | null
    assetOfLocationAuxDisplay?: string | null
  }

/**
 * This takes the whole scope but sends only site and right; the chosen class does not narrow the
 * list of classes.
 */
export const getLocationManagementClassesList = ({ siteId, permType }: TreeScope) =>
  http.get<{ id: string; name: string }[]>(`${maintenance}/getLocationManagementClassesList`, {
    siteId,
    permType,
    isFilterAccess: true,
  })

/**
 * The three fixed parameters follow the spread, so nothing in the query can replace them.
 */
export const getAssetTree = (query: Partial<TreePage>) =>
  http.get<LocationAssetNode[]>('/kapi/app/tova_assets/getAssetTree', {
    ...query,
    index: 'LOCATION',
    summary: 'ASSET',
    locLoaded: false,
  })

/**
 * The right goes along with the ids here, while the check for assets sends ids alone. Match the
 * answers by `locationId`.
 */
export const postCheckLocationChildrenInfo = (locationIds: readonly string[], permType: string) =>
  http.post<{ locationId: string; hasChildren: boolean }[]>(`${maintenance}/postCheckLocationChildrenInfo`, {
    locationIds,
    permType,
  })

export const postCheckAssetChildrenInfo = (assetIds: readonly string[]) =>
  http.post<{ assetId: string; hasChildren: boolean }[]>(`${maintenance}/postCheckAssetChildrenInfo`, { assetIds })

/** The places from the top level down to this one. */
export const getLocationAllParentList = (locationId: string) =>
  http.get<LocationRow[]>('/kapi/app/tova_base_data/getLocationAllParentList', { locationId })

export const PostLocationAndAssetListPage = (query: TreeSearch) =>
  http.post<PagedData<LocationAssetSearchRow>>(`${maintenance}/PostLocationAndAssetListPage`, query)
