/*
 * Finds assets and places, reads one asset with its requests and unfinished work orders, and adds
 * new assets. The searches and the list of requests answer page by page, the unfinished orders as
 * a bare list. An asset's category leads to the template of its fields. Only the adding of an
 * asset goes through `saves`; the queries use `http`, some of them by POST.
 */
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { AssetFieldRow } from '@/domain/objects/asset-fields'
import type { AssetSearchRow } from '@/domain/objects/scanned'
import type { AssetRecord, LocationRow } from '@/domain/objects/selection'
import type { Text } from '@/domain/texts'

const assets = '/kapi/app/tova_assets'

interface Paging {
  page?: number
  size?: number
}

interface ObjectSearch extends Paging {
  keywords?: string
  siteId?: string | number | null
  woId?: string
  permType?: string
}

/**
 * The members that rows of requests and of unfinished orders share: the work order, the asset's
 * name and icon, and the two texts of its place.
 */
interface OpenRecord {
  woId?: Text
  assetDisplayName?: Text
  icon?: Text
  locationMainDisplay?: Text
  locationAuxDisplay?: Text
}

/**
 * Nothing maps the reply, so these names have to match its keys exactly, the ones with underscores
 * included.
 */
export interface SrListRow extends OpenRecord {
  id: string
  name?: Text
  billno?: Text
  statusCode?: Text
  statusName?: Record<string, string> | null
  sr_priority_color?: Text
  report_time?: Text
  sr_type_icon?: Text
  sr_type_icon_type?: Text
  /** The work orders that have come of the request. */
  wo?: { woId: string }[] | null
}

export interface UnfinishedWoRow extends OpenRecord {
  woopId: string
  woNumber?: Text
  woopNumber?: Text
  multiwoopFlag?: boolean
  woopName?: Text
  woopStatus?: Text
  woopStatusText?: Record<string, string> | null
  schedualedStart?: Text
  priorityBgColor?: Text
  workordertypesIcon?: Text
  workordertypesIconType?: Text
}

/**
 * An asset can be asked for by id, number or nameplate. The type demands none of them, so the
 * caller has to see that one is given.
 */
export const getAssetDetailOne = (query: { id?: string; number?: Text; nameplate?: Text; diy?: 1 }) =>
  http.get<AssetRecord | null>(`${assets}/getAssetDetailOne`, query)

export const getAssetSearchPage = (query: ObjectSearch) =>
  http.get<PagedData<AssetSearchRow>>(`${assets}/getAssetSearchPage`, query)

export const getLocationPage = (query: ObjectSearch) =>
  http.get<PagedData<LocationRow>>('/kapi/app/tova_base_data/getLocationPage', query)

/**
 * Each colour comes with its `assetId`; match the answers by that id, not by their position. The
 * colour itself may be missing.
 */
export const postAssetIotStatusBatch = (assetIds: readonly string[]) =>
  http.post<{ assetId: string; color?: Text }[]>(`${assets}/postAssetIotStatusBatch`, { assetIds })

export const getSrList = (query: Paging & { assetId: string; statusList: readonly string[] }) =>
  http.post<PagedData<SrListRow>>('/kapi/app/tova_maint_pf/getSrList', query)

/**
 * The rows come as a plain array even where page and size are sent, so there is no page record
 * around them to read.
 */
export const getUnFinishedWoList = (query: Paging & { assetId: string }) =>
  http.get<UnfinishedWoRow[]>(`${assets}/getUnFinishedWoList`, query)

/** The field template of an asset category. */
export const getInterfaceTempToAssetsFormApi = (assetClassId: Text | undefined) =>
  http.get<{ fieldRowDTOList?: AssetFieldRow[] | null } | null>(
    '/kapi/app/tova_setup/getInterfaceTempToAssetsFormApi',
    {
      distrType: 'tova_assetcategories',
      distrObj: assetClassId,
    },
  )

/** Answers with the new asset's id. */
export const addAssetApi = (asset: object) => saves.post<string>(`${assets}/addAssetApi`, asset)
