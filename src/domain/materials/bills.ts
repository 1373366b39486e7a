import type { Text } from '../texts'
import type { SavedSerial, WoMaterialReturn } from './records'

export interface BillLine {
  id?: string
  materialId?: Text
  materialName?: Text
  materialNumber?: Text
  materialModelnum?: Text
  /** The work order that a line of a requisition serves. */
  woName?: Text
  qty?: number | null
  unitId?: Text
  unitName?: Text
  lotnumber?: Text
  serials?: SavedSerial[] | null
  /** The installation point: its id, and its name. */
  configuration?: Text
  bomLineNodeName?: Text
  /** Where it has left from, on an outbound bill; where it is asked for, on a requisition. */
  warehouseName?: Text
  locatorName?: Text
  wareHouseDetailListResultDTO?: { wareHouseName?: Text } | null
  locationResultDTO?: { name?: Text } | null
}

/** A bill by which goods have left or entered a storeroom, or are to. */
export interface StockBill {
  id: string
  number?: Text
  billstatus?: Text
  billstatusText?: Text
  createtime?: Text
  creatorName?: Text
  auditdate?: Text
  auditorName?: Text
  txnTypeName?: Text
  invOutLineList?: BillLine[] | null
}

export interface Requisition {
  id: string
  billno?: Text
  /** "D" once it is cancelled. */
  bsStatus?: Text
  billstatusText?: Text | Record<string, string>
  createtime?: Text
  applyuserName?: Text
  materials?: BillLine[] | null
  invOuts?: StockBill[] | null
}

interface DemandApplication {
  id?: Text
  billNo?: Text
  requestTime?: Text
  applyuserName?: Text
  demandApplyLineDTOS?:
    | { id: string; itemId?: Text; itemName?: Text; itemNumber?: Text; qty?: number; uomName?: Text }[]
    | null
}

/** The bills that have been raised for a demand line. */
export interface DemandBills {
  materialreqbiDataDTO?: Requisition[] | null
  demandApplyDTO?: DemandApplication | null
}

/* Every kind of bill is shown in the form of a requisition. */

export const billOfStockBill = (bill: StockBill): Requisition => ({
  id: bill.id,
  billno: bill.number,
  createtime: bill.createtime,
  applyuserName: bill.creatorName,
  materials: bill.invOutLineList,
})

export const billOfDemand = (bills: DemandBills | null, type?: string, billId?: string): Requisition | undefined => {
  if (type !== 'demandBill') return bills?.materialreqbiDataDTO?.find(({ id }) => id === billId)
  const application = bills?.demandApplyDTO
  if (!application?.id) return undefined
  return {
    id: application.id,
    billno: application.billNo,
    createtime: application.requestTime,
    applyuserName: application.applyuserName,
    materials: application.demandApplyLineDTOS?.map(({ itemId, itemName, itemNumber, qty, uomName }) => ({
      materialName: itemName,
      materialNumber: itemId ? itemNumber : '',
      qty,
      unitName: uomName,
    })),
  }
}

/** A return request is its own application. */
export const returnApplication = (request: WoMaterialReturn): StockBill => ({
  id: request.id,
  number: request.billno,
  billstatus: request.statusCode,
  createtime: request.createTime,
  creatorName: request.creatorName,
  invOutLineList: [
    {
      materialId: request.itemsId,
      materialName: request.itemsName,
      materialNumber: request.itemsNumber,
      qty: request.returnNeedQty,
      unitId: request.uomId,
      unitName: request.uomName,
    },
  ],
})

/** What a bill is called, and whoever has raised it. */
export const billWords = (bill: { type?: string; isReturn: boolean; isOpenInv: boolean; ofDemand: boolean }) => {
  if (bill.isReturn) return { title: '退料申请单', applicant: '退料人' }
  const inStockTerms = bill.ofDemand ? ['出库申请单', '出库人'] : ['入库单', '入库人']
  const [title, applicant] = bill.isOpenInv ? inStockTerms : ['领料申请单', '领料人']
  const titles: Record<string, string | undefined> = { demandBill: '需求申请单', materReqBill: title }
  return { title: titles[bill.type ?? ''], applicant }
}
