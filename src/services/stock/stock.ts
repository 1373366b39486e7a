import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type {
  LocatorRow,
  LotRow,
  OnhandMaterial,
  OnhandRow,
  SerialRow,
  StoreroomDetail,
  StoreroomRow,
} from '@/domain/stock/records'
import type { Text } from '@/domain/texts'

const area = '/kapi/app/tova_inv'

/** The lists that pickers page through by themselves. */
export const stockUrls = {
  materials: '/kapi/app/tova_maint_pf/getMaterialPage',
  knownMaterials: `${area}/getMaterialInvPage`,
  onhand: '/kapi/app/tova_assets/getOnhandApi',
  serials: `${area}/getSnmainfilePage`,
  /** Of a material by its inventory record. */
  existingSerials: '/kapi/app/tova_assets/getSeqInfo',
}

interface Paging {
  page?: number
  size?: number
}

export interface StoreroomQuery extends Paging {
  warehouseType?: number | string
  /** Joined by ",". */
  warehouseIds?: string
  materialId?: Text
  hideNoStock?: boolean
  keywords?: string
  all?: boolean
}

export interface StockQuery extends Paging {
  materialId?: string
  warehouseId?: string
  type?: 'LOCATOR'
  locationId?: string
  hideNoStock?: boolean
  /** Marks the materials of this asset's bill of materials. */
  assetId?: Text
  keywords?: string
}

export const getWarehouseList = (query: StoreroomQuery) =>
  http.get<PagedData<StoreroomRow> | null>(`${area}/getWarehouseList`, query)

export const getWarehouseLocationList = (query: { warehouseId: string; materialId?: Text }) =>
  http.get<LocatorRow[] | null>(`${area}/getWarehouseLocationList`, query)

/** `wareHouseId` may be several, joined by ",". */
export const getWareHouseDetailList = (query: { materialId?: Text; wareHouseId: string }) =>
  http.get<StoreroomDetail[] | null>('/kapi/app/tova_base_data/getWareHouseDetailList', query)

export const getMaterialPage = (query: StockQuery) =>
  http.get<PagedData<OnhandMaterial> | null>(stockUrls.materials, query)

export const getLotList = (
  query: Paging &
    Partial<Record<'materialId' | 'warehouseId' | 'locatorId' | 'locationId' | 'pdDate', Text>> & {
      hideNoStock?: boolean
    },
) => http.get<LotRow[] | null>(`${area}/getLotList`, query)

export const getSnmainfilePage = (
  query: Paging & { materialId?: Text; warehouseId?: Text; locationId?: Text; lotnumber?: Text; keyword?: string },
) => http.get<PagedData<SerialRow> | null>(stockUrls.serials, query)

export const getOnhandApi = (materialId: string) =>
  http.get<PagedData<OnhandRow> | null>(stockUrls.onhand, { materialId })

export const createLotNumber = (materialInventoryInfoId?: Text) =>
  http.get<string>(`${area}/createLotNumber`, { materialInventoryInfoId })

export const createSnNumbers = (materialInventoryInfoId: Text | undefined, qty: number) =>
  http.get<string[] | null>(`${area}/createSnNumbers`, { materialInventoryInfoId, qty })

export const getSnCode = (materialId?: Text, ruleId?: Text) =>
  http.get<string[] | null>(`${area}/getSnCode`, { materialId, ruleId, qty: 1 })
