import type { UnitPrecision } from '../materials/records'
import type { Text } from '../texts'

export interface LocatorRow {
  id: string
  name: string
  number?: Text
  /** What is available there of the material that was asked for. */
  avbbaseqty?: number | null
}

export interface StoreroomRow extends LocatorRow {
  /** It keeps its stock by locator. */
  isopenlocation?: boolean | null
  /** Its locators, where they came with it; an empty list says nothing. */
  wareLocationList?: LocatorRow[] | null
  /** All of its locators: there are no others to ask for. */
  locators?: LocatorRow[]
}

/** The stock of one material in a given storeroom. */
export interface StoreroomDetail {
  wareHouseId: string
  wareHouseName: string
  wareHouseNumber?: Text
  wareHouseIsOpeLocation?: boolean | null
  avbbaseqty?: number | null
  wareLocationList?: LocatorRow[] | null
}

/** A material with its stock: in all, in a storeroom, or in a locator. */
export interface OnhandMaterial extends UnitPrecision {
  id: string
  name?: Text
  number?: Text
  modelNum?: Text
  description?: Text
  materialImg?: Text
  materialInventoryInfoId?: Text
  baseUnitId?: Text
  baseUnitName?: Text
  baseUnitNumber?: Text
  measureunitsId?: Text
  measureunitsName?: Text
  enablelot?: boolean | null
  enableserial?: boolean | null
  serialruleId?: Text
  canReturn?: boolean | null
  /** On hand, and available. */
  baseqty?: number | null
  avbbaseqty?: number | null
  isBomMaterial?: boolean | null
  invStatusId?: Text
  invStatusName?: Text
  invStatusColour?: Text
  releaseDate?: Text
  lotNumber?: Text
  unitPrice?: number | Text
  createOrgName?: Text
  serviceattributes?: { name?: Text }[] | null
}

/** Which of the two quantities a list shows: what is on hand, or what is available. */
export type StockFigure = 'baseqty' | 'avbbaseqty'

/** A material at its place in a stock tree. */
export interface StockRow extends OnhandMaterial {
  /** The same for the same material at the same place, however often it is loaded. */
  key: string
  storeroomId: string
  storeroomName: string
  storeroomIsopenlocation: boolean
  /** "" for what lies in the storeroom itself. */
  locatorId: string
  locatorName: string
}

export interface LotRow {
  lotnum: string
  qty?: number | null
  baseqty?: number | null
  avbbaseqty?: number | null
}

/** A serial number; one that the server does not know yet has an empty id. */
export interface Serial {
  id?: Text
  number: string
}

export interface SerialRow extends Serial {
  snstatusText?: Text
}

/** What lies of a material in one storeroom, locator and lot. */
export interface OnhandRow {
  id: string
  warehouseName?: Text
  locatorName?: Text
  warehouseQty?: number | null
  unitName?: Text
  releaseDate?: Text
}

/** A storeroom, with a locator where it keeps them, as lines hold it. */
export interface InvChoice {
  warehouseId: Text
  warehouseName: Text
  warehouseNumber: Text
  isopenlocation: boolean
  locationId: Text
  locationName: Text
  locationNumber: Text
}

export interface StoreroomChoice {
  storeroomId: string
  storeroomName: string
  isopenlocation: boolean
  locatorId: Text
  locatorName: Text
}

/** A listed lot, a new one (`addNew`), or none for now (`noLot`). */
export interface LotChoice extends Partial<LotRow> {
  selected?: boolean
  addNew?: boolean
  noLot?: boolean
}
