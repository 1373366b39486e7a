import type { Text } from '../texts'

/** How exact a unit is: its decimals, and whether it rounds down ("2"), up ("3") or to the nearest. */
export interface UnitPrecision {
  uomPrecision?: number | string | null
  precisionProcess?: Text
}

/** A serial number on a saved line; one that was typed without a record has only its `serialText`. */
export interface SavedSerial {
  id?: Text
  number?: Text
  serialText?: Text
}

/** What the saved lines of a task have in common. */
interface SavedLine extends UnitPrecision {
  /** "0" or empty: no material of the master. */
  itemsId?: Text
  itemsName?: Text
  itemsNumber?: Text
  itemsModelnum?: Text
  materialImg?: Text
  materialInventoryId?: Text
  uomId?: Text
  uomName?: Text
  enablelot?: boolean
  enableserial?: boolean
  serials?: SavedSerial[] | null
  /** Where in the asset it is fitted. */
  configuration?: Text
  description?: Text
}

/** A line that the material form has saved. It also holds its type's own fields, under their `fieldLogo`. */
interface EnteredLine extends SavedLine {
  /** The text of a line without a material. */
  materialName?: Text
  /** "0" or empty: no rework part. */
  reworkPartId?: Text
  reworkPartName?: Text
  reworkPartNumber?: Text
}

/** A demand line: what a task needs, and how much of it has been issued. */
export interface WoMaterial extends EnteredLine {
  woMaterialId: string
  reworkPartFlag?: boolean
  mtlTypeId?: Text
  /** "TEXT" on a free-text line. */
  inputCtl?: Text
  type?: Text
  needQty?: number | null
  issueQty?: number | null
  /** "0" while it can still go into a requisition, "1" once it has. */
  status?: Text
  statusName?: Text | Record<string, string>
  warehouseId?: Text
  warehouseName?: Text
  warehouseNumber?: Text
  isopenlocation?: boolean | null
  locationId?: Text
  locationName?: Text
  locationNumber?: Text
  lot?: Text
  otherReqBillId?: Text
  otherReqBillNumber?: Text
}

/** A return request as the server sends it. */
export interface ReturnRow extends EnteredLine {
  id: string
  billno?: Text
  statusCode?: Text
  createTime?: Text
  creatorName?: Text
  woMtlTypeId?: Text
  returnNeedQty?: number | null
  storeroomName?: Text
  locatorName?: Text
  returnLot?: Text
  /** What the storeroom has taken in. */
  materialReturnDataDTOS?: { returnQty?: number | string | null }[] | null
}

/** A return request with the sum of what has come back. */
export interface WoMaterialReturn extends ReturnRow {
  returnQty: number
}

/** A quantity that went into a task's work. */
export interface WoMaterialInput extends SavedLine {
  woMaterialInputId: string
  woopId?: Text
  issueQty: number
  issueType?: 'MANUAL' | 'DIRECT' | 'OUT OF STOCK'
  /** The issue bill of a "DIRECT" record. */
  materialreqoId?: Text
  lot?: Text
}

/** What an issued or returned material adds to the cost of a task. */
export interface MaterialCost {
  materialname?: Text
  qty: number
  unitName?: Text
  /** Of one unit as the server sends it; of the whole line after `materialAmounts`. */
  price: number
  /** "2" for a returned material. */
  type?: Text
}

export interface TaskMaterialData {
  materialsDemand: WoMaterial[]
  materialsReturn: WoMaterialReturn[]
}
