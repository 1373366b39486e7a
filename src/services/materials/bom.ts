import { http } from '@/core/http'
import type { AssetBom } from '@/domain/materials/bom'

/** The bill of an asset, or a bill by its own id; no data where there is none. */
export const getAssetBomDetailOne = (query: { assetId?: string | null } | { assetBomId: string; bomLineId?: string }) =>
  http.get<AssetBom | null>('/kapi/app/tova_base_data/getAssetBomDetailOne', query)

export type BomAsset = Partial<
  Record<'icon' | 'name' | 'number' | 'nameplate' | 'nameplateRule' | 'locationName', string | null>
>

export const getBomAsset = (id?: string | null) =>
  http.get<BomAsset | null>('/kapi/app/tova_assets/getAssetDetailOne', { id })
