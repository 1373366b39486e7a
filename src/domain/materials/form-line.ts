import type { InvChoice, LocatorRow, Serial } from '../stock/records'
import type { Text } from '../texts'
import type { LineField, TypeRules } from './material-types'
import type { StructureChange } from './picked'
import type { UnitPrecision } from './records'
import { asTyped } from './units'

/** What the material form reads of its task. Without a `woId` the work order is still being created. */
export interface FormTask {
  woId?: Text
  woopId?: Text
  woSiteId?: Text
  woopAssetId?: Text
  woopLocationId?: Text
  woopWorkcenterId?: Text
  woopWorkcenterPeopleId?: Text
  professionalClassId?: Text
  assetDisplayName?: Text
  assetDisplayNumber?: Text
}

/** All that the rules of a line depend on, besides the line. */
export interface FormRules extends TypeRules {
  /** The form asks for materials; otherwise it gives them back. */
  issuing: boolean
  task: FormTask
  /** The user works with the newer stock module. */
  newInv: boolean
  /** Issue lines may name a part to recycle. */
  returnSwitch: boolean
  /** The task's asset has a bill of materials. */
  showConnectConfig: boolean
  /** The classic rows for every user, with counted serials; a new rework part is only named, and a text line has no code. */
  briefLines?: boolean
}

/** Under a rework type a stock line holds an existing part, and a text line a new one. */
export const lineKinds = { stock: 0, text: 1, price: 2 } as const
type LineKind = (typeof lineKinds)[keyof typeof lineKinds]

export interface LineSerial extends Serial {
  isFromSerialPopup?: boolean
  isFromBom?: boolean
}

export interface Unit extends UnitPrecision {
  id: Text
  name: Text
}

/** The part that comes back when a line's material is fitted. */
export const noRecycling = () => ({
  needReturn: false,
  returnItemsId: '' as Text,
  returnInvStatusId: '' as Text,
  returnItemsName: '' as Text,
  returnItemsNumber: '' as Text,
  returnItemsEnableserial: false,
  returnEnableserial: false,
  returnEnablelot: false,
  returnItemsSerials: [] as LineSerial[],
  returnLot: '',
  returnNoLot: undefined as boolean | undefined,
  returnAddNew: undefined as boolean | undefined,
  returnQty: 1,
  returnWarehouseId: '' as Text,
  returnWarehouseName: '' as Text,
  returnWarehouseNumber: '' as Text,
  returnIsopenlocation: false,
  returnLocationId: '' as Text,
  returnLocationName: '' as Text,
  returnLocationNumber: '' as Text,
  returnInventoryId: null as Text,
  uomIdReturn: undefined as Text | undefined,
  uomNameReturn: undefined as Text | undefined,
})

/** The line of the asset's bill of materials that a line is linked to. */
interface BomLink {
  isBomMaterial: boolean
  bomLineId: Text
  tovaBomId: Text
  bomLineItemId: Text
  bomLineItemName: Text
  bomLineItemNumber: Text
  bomLineInventoryId?: Text
  bomLineItemEnableserial: boolean
  bomLineItemEnablelot: boolean
  /** The assembly position. */
  configurationId: Text
  configuration: Text
  connectSerialNumberId?: Text
  connectSerialNumber?: Text
  connectSerialNumberNumber?: Text
  connectSerialText?: Text
}

interface Rework {
  reworkMaterialId?: Text
  reworkMaterialName?: Text
  reworkAssetId?: Text
  reworkAssetName?: Text
  materialInventoryInfoId?: Text
  serialruleId?: Text
  /** "REP": the serial is the part's number; "SNUMBER": the server draws it; "HANDWORK": it is typed. */
  snRuleValue?: Text
  snRuleName?: Text
  reworkSerialNum?: Text
  mgmtId?: Text
  mgmtName?: Text
  failureTxt?: Text
  rwType?: StructureChange | ''
  parentAssetId?: Text
  parentAssetName?: Text
  replaceAssetId?: Text
  replaceAssetName?: Text
  /** "NONE": the replaced asset gets a status; "INV": it goes into the line's storeroom. */
  rpAssetHandle?: Text
  rpAssetHandleName?: Text
  targetStatusId?: Text
  targetStatusName?: Text
  /** The locators of that storeroom. */
  rpAssetWhLoc?: LocatorRow[]
}

/** A line of the material form, under the names in which the server takes it. */
export interface MaterialLine extends InvChoice, UnitPrecision, BomLink, Rework, ReturnType<typeof noRecycling> {
  key: string
  itemType: LineKind
  woopId: Text
  itemsId: Text
  invStatusId: Text
  inventoryId: Text
  priceId?: string
  materialName: Text
  materialNumber: Text
  materialDes: Text
  modelNum?: Text
  canReturn?: boolean | null
  needQty: number
  issueQty: 0
  uomId: Text
  uomName: Text
  /** The units that the line may have. */
  uomRange: Unit[]
  status: '1'
  type: null
  description: Text
  enablelot: boolean
  lot: Text
  /** The lot is left out for now, or typed as a new one. */
  noLot?: boolean
  addNew?: boolean
  enableserial: boolean
  serials: LineSerial[]
  /** The production date, and the stock row that it came from. */
  pdDate?: Text
  pdDateId?: Text
  extendedFields: LineField[]
}

export const newLine = (key: string, itemType: LineKind, rules: FormRules): MaterialLine => ({
  key,
  itemType,
  woopId: rules.task.woopId ?? null,
  itemsId: null,
  invStatusId: null,
  inventoryId: null,
  materialName: null,
  materialNumber: null,
  materialDes: null,
  needQty: 1,
  issueQty: 0,
  uomId: null,
  uomName: null,
  uomRange: [],
  ...asTyped,
  precisionProcess: '1',
  status: '1',
  type: null,
  description: null,
  enablelot: false,
  lot: null,
  enableserial: false,
  serials: [],
  warehouseId: null,
  warehouseName: null,
  warehouseNumber: null,
  isopenlocation: false,
  locationId: null,
  locationName: null,
  locationNumber: null,
  isBomMaterial: false,
  bomLineId: '',
  tovaBomId: '',
  bomLineItemId: '',
  bomLineItemName: '',
  bomLineItemNumber: '',
  bomLineItemEnableserial: false,
  bomLineItemEnablelot: false,
  configurationId: null,
  configuration: null,
  ...noRecycling(),
  ...(itemType === lineKinds.text && rules.source === 'REWORK' && { failureTxt: '' }),
  extendedFields: rules.extendedFields.map((field) => ({ ...field })),
})
