import { saves } from '@/core/saves'
import type { AssetRecord } from '@/domain/objects/selection'

const assets = '/kapi/app/tova_assets'

export const categoryTreeUrl = '/kapi/app/tova_base_data/getAssetCategoryTree'

/** Both saves answer with the whole record, and make it the asset of the task that they name. */
export const postAssetSaveOne = (asset: object) => saves.post<AssetRecord | null>(`${assets}/postAssetSaveOne`, asset)

export const putAssetUpdateOne = (asset: object) => saves.post<AssetRecord | null>(`${assets}/putAssetUpdateOne`, asset)

/** Takes the asset off a work order; with its `id` it is deleted too. */
export const deleteAssetApi = (query: { woId: string; id?: string }) =>
  saves.get(`${assets}/deleteAssetApi`, { type: 'wo', ...query })

export const postAssetBomSaveWithWoop = (body: {
  assetId?: string
  assetBomLineList: { itemId: string; quantitys: number; uomId?: string | null }[]
}) => saves.post('/kapi/app/tova_base_data/postAssetBomSaveWithWoop', body)
