import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { Requisition } from '@/domain/materials/bills'
import type { WoMaterial } from '@/domain/materials/records'
import type { RequestedDemand } from '@/domain/stock/requisition-lines'
import type { WoopListRow } from '../lists/work'

export interface TaskDemandRow extends WoopListRow {
  materialList?: WoMaterial[] | null
}

export const getWoopAndMaterialsPage = (query: object) =>
  http.post<PagedData<TaskDemandRow> | null>('/kapi/app/tova_maint_pf/getWoopAndMaterialsPage', query)

export const getWoMaterialList = (query: { woopId: string; woMaterialId: string }) =>
  http.get<RequestedDemand[] | null>('/kapi/app/tova_maintain/GetWoMaterialList', query)

/** `billstatus` has other codes than a bill's `bsStatus`: "C" waits for the storeroom, "D" has been served. */
export const getMaterialreqbiPage = (query: { page: number; size: number; billstatus?: string; orderBys: string }) =>
  http.post<PagedData<Requisition> | null>('/kapi/app/tova_inv/getMaterialreqbiPage', query)
