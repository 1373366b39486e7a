import { http } from '@/core/http'
import type { AssetBom } from '@/domain/materials/bom'

/** The bill of an asset, or a bill by its own id; no data where there is none. */
export const getAssetBomDetailOne = (query: { assetId?: string | null } | { assetBomId: string; bomLineId?: string }) =>
  http.get<AssetBom | null>('/kapi/app/tova_base_data/getAssetBomDetailOne', query)
