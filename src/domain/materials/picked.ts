import type { OnhandMaterial, Serial } from '../stock/records'
import type { Text } from '../texts'
import type { BomMaterialLine } from './bom'
import type { UnitPrecision } from './records'
import { asTyped } from './units'

/** A material as a picker hands it over: from the stock list, the inventory, or an asset's bill of materials. */
export interface PickedMaterial extends OnhandMaterial {
  quantity: number
  serials?: Serial[]
  /** Set on a material that comes from a bill of materials. */
  parentName?: Text
  connectBomLineId?: Text
  connectBomLineName?: Text
  connectTovaBomLineId?: Text
  connectSerialNumberId?: Text
  connectSerialNumber?: Text
  connectSerialNumberNumber?: Text
  connectSerialText?: Text
}

/** A row of the material inventory. */
export interface InventoryRow {
  materialId: string
  materialInventoryInfoId?: Text
  invStatusId?: Text
  materialName?: Text
  materialNumber?: Text
  materialModel?: Text
  materialDescription?: Text
  materialImg?: Text
  materialInvBaseUnitId?: Text
  materialInvBaseUnitName?: Text
  materialInvBaseUnitNumber?: Text
  materialInvEnableSerial?: boolean
  materialInvEnableLot?: boolean
  serviceattributes?: OnhandMaterial['serviceattributes']
}

export interface PriceRow extends UnitPrecision {
  lineId: string
  lineName?: Text
  lineNumber?: Text
  name?: Text
  itemId?: Text
  unitId?: Text
  unitName?: Text
  quantity: number
}

export interface PriceList {
  id: string
  name: string
  number?: Text
}

export interface ReworkPart extends UnitPrecision {
  id: string
  name?: Text
  number?: Text
  unitId?: Text
  unitName?: Text
  materielId?: Text
  /** The asset that this part is. */
  assetId?: Text
  assetName?: Text
}

/** An asset in the structure under a task's asset. */
export interface StructureNode {
  id: string
  assetDisplayName?: Text
  assetDisplayNumber?: Text
  parentAssetId: string
  parentAssetName: string
}

export type StructureChange = 'ADD' | 'REPLACE' | 'REMOVE'

/** Where a rework part goes in or comes out. */
export interface SelectItem extends StructureNode {
  type: StructureChange
}

export const pickedMaterial = (row: OnhandMaterial): PickedMaterial => ({
  connectBomLineId: '',
  connectBomLineName: '',
  isBomMaterial: false,
  ...row,
  quantity: 1,
  lotNumber: null,
  serials: [],
})

export const pickedFromInventory = (row: InventoryRow): PickedMaterial => ({
  id: row.materialId,
  materialInventoryInfoId: row.materialInventoryInfoId,
  invStatusId: row.invStatusId,
  name: row.materialName,
  number: row.materialNumber,
  modelNum: row.materialModel,
  description: row.materialDescription,
  materialImg: row.materialImg,
  baseUnitId: row.materialInvBaseUnitId,
  baseUnitName: row.materialInvBaseUnitName,
  baseUnitNumber: row.materialInvBaseUnitNumber,
  ...asTyped,
  enableserial: row.materialInvEnableSerial,
  enablelot: row.materialInvEnableLot,
  serviceattributes: row.serviceattributes,
  quantity: 1,
  lotNumber: null,
  serials: [],
})

export const pickedFromBom = (line: BomMaterialLine): PickedMaterial => ({ ...line, id: line.id ?? '' })
