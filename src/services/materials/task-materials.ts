/*
 * Reads and changes the materials of work orders and their tasks: demand lines, requisitions,
 * issues, recorded inputs and returns. The operations are spread over several server areas, so a
 * record may be read from one and saved in another; the area in each address matters. Reads go
 * through `http` and changes through `saves`. `woMaterialId` names a demand line and links the
 * list of demands to its bills, its update and its deletion. No state is kept here.
 */
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { DemandBills, StockBill } from '@/domain/materials/bills'
import type { MaterialCost, ReturnRow, WoMaterial, WoMaterialInput } from '@/domain/materials/records'
import type { Text } from '@/domain/texts'

const maintenance = '/kapi/app/tova_maint_pf'
const inventory = '/kapi/app/tova_inv'

/**
 * `Line` is the caller's claim about the rows: nothing converts or checks them. With a
 * `woMaterialId` the answer is still a list, not a single record.
 */
export const getMaterialsDemandRecord = <Line = WoMaterial>(woId?: Text, woopId?: Text, woMaterialId?: string) =>
  http.get<Line[] | null>(`${maintenance}/GetWoMaterialList`, { woId, woopId, woMaterialId })

/**
 * The answer is a page, unlike the bare list of demands, although neither page nor size is sent.
 */
export const getMaterialsReturnRecord = <Line = ReturnRow>(woId?: Text, woopId?: Text) =>
  http.get<PagedData<Line> | null>(`${inventory}/getMaterialReturnPage`, { woId, woopId })

export const getWoopMaterialSum = (woopId: string) =>
  http.get<MaterialCost[] | null>('/kapi/app/tova_inventory/getWoopMaterialSum', { woopId })

export const getMaterialDemandInfo = (woMaterialId: string) =>
  http.get<DemandBills | null>('/kapi/app/tova_purchases/getMaterialDemandInfo', { woMaterialId })

export const postUpdateMaterialDemand = (change: {
  woMaterialId: string
  needQty?: number | null
  warehouseId?: Text
  locationId?: Text
}) => saves.post(`${maintenance}/postUpdateMaterialDemand`, change)

/**
 * This takes a `woMaterialId`, as the demand calls do. Recorded inputs, known by
 * `woMaterialInputId`, are deleted by deleteWoMaterialsInputInfo.
 */
export const deleteWoMaterialInput = (woMaterialId: string, isText: boolean) =>
  saves.set(`${maintenance}/DeleteWoMaterialInput`, { woMaterialId, isText })

export const saveWoMaterialList = (lines: object) => saves.post(`${inventory}/saveWoMaterialList`, lines)

/** Raises a requisition. */
export const saveMaterialreqbiInfo = (bill: { siteId?: Text; materials: object[] }) =>
  saves.post<{ id: string } | null>(`${inventory}/saveMaterialreqbiInfo`, bill)

/** Takes lines out of their requisitions; with `whole`, they are all the lines of that one. */
export const deleteMaterialreqbiInfo = (lineIds: (string | undefined)[], whole?: { id: string; cancelAll: true }) =>
  saves.set(`${inventory}/deleteMaterialreqbiInfo`, { ...whole, lineIds })

/** Takes lines out of a demand application. */
export const requestFormDelete = (id: string, lineIds: string[]) =>
  saves.set(`${inventory}/RequestFormDelete`, { id, lineIds })

/** Issues stock to a task. */
export const saveMaterialreqoInfo = (request: object) => saves.post(`${inventory}/saveMaterialreqoInfo`, request)

/** Issues stock against one demand line. */
export const saveInvOutInfo = (request: object) => saves.post(`${inventory}/SaveInvOutInfoApi`, request)

export const deleteMaterialreqoInfo = (id?: Text) => saves.set(`${inventory}/deleteMaterialreqoInfo`, { id })

/**
 * Every member is optional, and the same shape serves to read inputs and to name those to delete,
 * so the compiler accepts an empty object in both places.
 */
interface InputQuery {
  woId?: string
  woopId?: string
  woMaterialInputId?: string
  keywords?: string
}

export const getMaterialsInputRecord = (query: InputQuery) =>
  http.get<WoMaterialInput[] | null>(`${inventory}/getWoMaterialsInputList`, query)

/**
 * This asks the operation of the same name in the maintenance area, where getMaterialsInputRecord
 * asks the inventory area. Only the first record is kept; no data or an empty list gives
 * undefined.
 */
export const getMaterialInput = async (query: InputQuery) =>
  (await http.get<WoMaterialInput[] | null>(`${maintenance}/getWoMaterialsInputList`, query)).data?.[0]

export const saveWoMaterialsInputInfo = (record: object) => saves.post(`${inventory}/saveWoMaterialsInputInfo`, record)

export const deleteWoMaterialsInputInfo = (record: InputQuery) =>
  saves.set(`${inventory}/deleteWoMaterialsInputInfo`, record)

export const saveMaterialReturnList = (lines: object) => saves.post(`${inventory}/saveMaterialReturnList`, lines)

/**
 * The whole return row goes to the maintenance area, while saveMaterialReturnList writes to the
 * inventory area.
 */
export const updateWoMtlReturnreq = (request: ReturnRow) => saves.post(`${maintenance}/updateWoMtlReturnreq`, request)

export const deleteWoMtlReturnreq = (id: string) => saves.set(`${maintenance}/deleteWoMtlReturnreq`, { id })

/** The bills by which a storeroom has taken in what a return request announced. */
export const getNewInvIn = (returnReqId: string) =>
  http.get<StockBill[] | null>(`${inventory}/getNewInvInApi`, { returnReqId })
