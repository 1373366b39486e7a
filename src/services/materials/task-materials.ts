import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { MaterialCost, ReturnRow, WoMaterial } from '@/domain/materials/records'

const maintenance = '/kapi/app/tova_maint_pf'
const inventory = '/kapi/app/tova_inv'

export const getMaterialsDemandRecord = (woId: string, woopId: string, woMaterialId?: string) =>
  http.get<WoMaterial[] | null>(`${maintenance}/GetWoMaterialList`, { woId, woopId, woMaterialId })

export const getMaterialsReturnRecord = (woId: string, woopId: string) =>
  http.get<PagedData<ReturnRow> | null>(`${inventory}/getMaterialReturnPage`, { woId, woopId })

export const getWoopMaterialSum = (woopId: string) =>
  http.get<MaterialCost[] | null>('/kapi/app/tova_inventory/getWoopMaterialSum', { woopId })
