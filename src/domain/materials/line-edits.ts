import { hasId } from '../ids'
import type { InvChoice, LotChoice, Serial } from '../stock/records'
import { invChoice } from '../stock/storerooms'
import type { Text } from '../texts'
import { noRecycling, type FormRules, type LineSerial, type MaterialLine, type Unit } from './form-line'
import { rowsOfLine } from './line-rules'
import { sortedIds } from './material-types'
import type { PickedMaterial, PriceRow } from './picked'
import { asTyped, decimalsOf, inUnit, typedQuantity } from './units'

/* What a choice does to a line of the material form. Each of these changes the line that it is given. */

const set = (line: MaterialLine, changes: Partial<MaterialLine>) => void Object.assign(line, changes)

const noDate = { pdDate: '', pdDateId: '' }

export const takeUnit = (line: MaterialLine, unit: Unit) =>
  set(line, {
    uomId: unit.id,
    uomName: unit.name,
    uomPrecision: decimalsOf(unit),
    precisionProcess: unit.precisionProcess,
    needQty: inUnit(line.needQty, unit),
  })

export const isSamePlace = (one: InvChoice, other: InvChoice) =>
  one.warehouseId === other.warehouseId && one.locationId === other.locationId

/** Where an issue comes from another place than its `last` one, what was listed there goes; what was typed stays. */
export const takeStoreroom = (line: MaterialLine, inv: InvChoice, rules: FormRules, last: InvChoice = line) => {
  if (isSamePlace(inv, line)) return
  const isElsewhere = !!inv.warehouseId && !!last.warehouseId && !isSamePlace(inv, last)
  if (isElsewhere && rules.issuing && rules.warehouseInputCode !== '03') {
    if (line.lot && !line.addNew) line.lot = ''
    // Only the newer rows list the serial numbers of one storeroom, all its locators together.
    if (rules.newInv && inv.warehouseId !== last.warehouseId) line.serials = line.serials.filter(({ id }) => !id)
  }
  set(line, { ...inv, ...noDate })
}

export const takeReturnStoreroom = (line: MaterialLine, inv: InvChoice) =>
  set(line, {
    returnWarehouseId: inv.warehouseId,
    returnWarehouseName: inv.warehouseName,
    returnWarehouseNumber: inv.warehouseNumber,
    returnIsopenlocation: inv.isopenlocation,
    returnLocationId: inv.locationId,
    returnLocationName: inv.locationName,
    returnLocationNumber: inv.locationNumber,
  })

/** The serial number that the bill of materials has on record for the line's position, if any. */
const bomSerials = (line: MaterialLine): LineSerial[] =>
  line.connectSerialNumber || line.connectSerialNumberNumber || line.connectSerialText
    ? [{ id: line.connectSerialNumberId, number: line.connectSerialNumberNumber || line.connectSerialText || '' }]
    : []

/** Switched on, it proposes what the new part takes the place of: the material of its position, or else its own. */
export const switchRecycling = (line: MaterialLine, on: boolean) => {
  set(line, noRecycling())
  if (!on) return
  const fitted = line.isBomMaterial && !!line.bomLineId
  const serialised = fitted ? line.bomLineItemEnableserial : line.enableserial
  set(line, {
    needReturn: true,
    returnInvStatusId: line.invStatusId,
    returnItemsId: fitted ? line.bomLineItemId : line.itemsId,
    returnItemsName: fitted ? line.bomLineItemName : line.materialName,
    returnItemsNumber: fitted ? line.bomLineItemNumber : line.materialNumber,
    returnItemsEnableserial: serialised,
    returnItemsSerials: line.isBomMaterial && serialised ? bomSerials(line) : [],
  })
}

export const takeReturnMaterial = (line: MaterialLine, material: PickedMaterial, rules: FormRules) => {
  set(line, {
    returnItemsId: material.id,
    returnInvStatusId: material.invStatusId ?? '',
    returnItemsName: material.name,
    returnItemsNumber: material.number,
    returnItemsEnableserial: !!material.enableserial,
    returnEnableserial: !!material.enableserial,
    returnEnablelot: !!material.enablelot,
    returnInventoryId: material.materialInventoryInfoId ?? null,
    uomIdReturn: material.baseUnitId,
    uomNameReturn: material.baseUnitName,
    returnItemsSerials: [],
    returnLot: '',
    returnNoLot: undefined,
    returnAddNew: undefined,
  })
  if (rules.inputReturnInvList.length === 1) takeReturnStoreroom(line, invChoice(rules.inputReturnInvList[0]))
}

const positionText = (parent: Text | undefined, name: Text | undefined, brief?: boolean) =>
  parent && name ? `${parent} ${brief ? '>' : '/'} ${name}` : (name ?? '')

/** A material that takes the place of another keeps its quantity, where both are counted in the same unit. */
const quantityOf = (line: MaterialLine, picked: number, unit: Unit) =>
  line.materialName && hasId(unit.id) && unit.id === line.uomId && line.needQty > 0 ? line.needQty : Number(picked)

/** Nothing else of the line's earlier material stays. Its storeroom is still to be chosen, unless the type has only one. */
export const takeMaterial = (line: MaterialLine, material: PickedMaterial, rules: FormRules) => {
  const { precisionProcess, baseUnitId, measureunitsId } = material
  const isBomMaterial = !!material.isBomMaterial
  // What is given back is picked from the inventory.
  const { uomPrecision } = isBomMaterial || !rules.issuing ? asTyped : material
  const uomRange = [
    { id: baseUnitId ?? null, name: material.baseUnitName ?? null },
    { id: measureunitsId === baseUnitId ? null : (measureunitsId ?? null), name: material.measureunitsName ?? null },
  ]
    .filter(({ id }) => id)
    .map((unit) => ({ ...unit, uomPrecision, precisionProcess }))
  const unit = uomRange[0] ?? { id: null, name: null, uomPrecision, precisionProcess }

  set(line, {
    ...noRecycling(),
    ...noDate,
    ...invChoice(rules.returnInvList.length === 1 ? rules.returnInvList[0] : undefined),
    needQty: quantityOf(line, material.quantity, unit),
    itemsId: material.id,
    invStatusId: material.invStatusId ?? null,
    materialName: material.name ?? null,
    materialNumber: material.number ?? null,
    materialDes: material.description ?? null,
    modelNum: material.modelNum,
    inventoryId: material.materialInventoryInfoId ?? null,
    canReturn: material.canReturn,
    uomRange,
    enablelot: !!material.enablelot,
    lot: null,
    noLot: undefined,
    addNew: undefined,
    enableserial: !!material.enableserial,
    serials: [],
    isBomMaterial,
    bomLineId: material.connectBomLineId ?? '',
    tovaBomId: material.connectTovaBomLineId ?? '',
    bomLineItemId: material.id,
    bomLineItemName: material.name ?? '',
    bomLineItemNumber: material.number ?? '',
    bomLineItemEnableserial: !!material.enableserial,
    bomLineItemEnablelot: !!material.enablelot,
    configurationId: (isBomMaterial && material.id) || null,
    configuration: isBomMaterial ? positionText(material.parentName, material.name, rules.briefLines) : '',
    connectSerialNumberId: material.connectSerialNumberId,
    connectSerialNumber: material.connectSerialNumber,
    connectSerialNumberNumber: material.connectSerialNumberNumber,
    connectSerialText: material.connectSerialText,
  })
  takeUnit(line, unit)

  if (isBomMaterial && rules.issuing && rules.returnSwitch) switchRecycling(line, true)
  if (isBomMaterial && !rules.issuing && line.enableserial) {
    line.serials = bomSerials(line).map((serial) => ({ ...serial, isFromBom: true }))
  }
  // The classic picker's serials are also the quantity; the piece of which the bill has the number comes alone.
  if (rowsOfLine(line, rules).pickedSerials || line.serials.length) line.needQty = Number(material.quantity)
  if (rowsOfLine(line, rules).recyclesItself) {
    takeReturnMaterial(line, material, rules)
    line.returnQty = line.needQty
  }
}

export const takeQuantity = (line: MaterialLine, typed: string, rules: FormRules) => {
  line.needQty = typedQuantity(typed, line)
  const { recycle, recyclesItself } = rowsOfLine(line, rules)
  if (recycle && recyclesItself) line.returnQty = line.needQty
}

export const takePriceRow = (line: MaterialLine, row: PriceRow) => {
  const { uomPrecision, precisionProcess } = row
  const unit = { id: row.unitId ?? null, name: row.unitName ?? null, uomPrecision, precisionProcess }
  set(line, {
    priceId: row.lineId,
    needQty: quantityOf(line, row.quantity, unit),
    itemsId: row.itemId || null,
    materialName: row.lineName ?? null,
    materialNumber: row.lineNumber ?? null,
    uomRange: [unit],
  })
  takeUnit(line, unit)
}

/** Which price lines the picker asks for: those of the type's lists, or else whatever applies to the task. */
export const priceQuery = ({ priceLists, task, type }: FormRules, user: { orgId?: Text; workcenterId: string }) => {
  const materialInput: Record<string, boolean> = { NOT_INPUT: true, INV_TO_WO: true, TEXT: false }
  return {
    ...(priceLists.length
      ? { id: sortedIds(priceLists) }
      : { siteId: task.woSiteId, assetId: task.woopAssetId, mgmtId: task.professionalClassId, ...user }),
    materialInput: materialInput[type.tova_item_input_ctl ?? ''],
  }
}

/** A lot and a production date belong together: a change of the one empties the other. */
export const takeLot = (line: MaterialLine, { lotnum = '', noLot = false, addNew = false }: LotChoice) => {
  if (noLot || addNew || (line.lot && line.lot !== lotnum)) set(line, noDate)
  set(line, { noLot, addNew, lot: lotnum })
}

export const takeProductionDate = (line: MaterialLine, row: { id: string; releaseDate?: Text }) => {
  if (line.pdDate && line.pdDate !== row.releaseDate && !line.noLot && !line.addNew) line.lot = ''
  set(line, { pdDateId: row.id, pdDate: row.releaseDate ?? '' })
}

export const takeReturnLot = (line: MaterialLine, { lotnum = '', noLot = false, addNew = false }: LotChoice) =>
  set(line, { returnNoLot: noLot, returnAddNew: addNew, returnLot: lotnum })

/** The classic picker's serials are also the quantity. */
export const takePickedSerials = (line: MaterialLine, serials: Serial[]) =>
  set(line, { serials, needQty: serials.length || 1 })

/** Serials chosen from the list take the place of those chosen there before; typed ones stay, behind them. */
export const withListedSerials = (serials: readonly LineSerial[], rows: readonly Serial[]): LineSerial[] => [
  ...rows.map(({ id, number }) => ({ id, number, isFromSerialPopup: true })),
  ...serials.filter((serial) => !serial.isFromSerialPopup && !rows.some(({ number }) => number === serial.number)),
]

/** What the form reads of a line of the asset's bill of materials. */
export type BomPosition = Partial<
  Record<
    | 'lineType'
    | 'parentName'
    | 'tovaBomId'
    | `${'node' | 'asset' | 'item'}${'Id' | 'Name'}`
    | 'itemNumber'
    | 'materialInventoryInfoId'
    | `serial${'NumberId' | 'Number' | 'NumberNumber' | 'Text'}`,
    Text
  >
> & { id: string; enablelot?: boolean | null; enableserial?: boolean | null }

/** The line keeps its own material. */
export const takeBomPosition = (line: MaterialLine, position: BomPosition, brief?: boolean) => {
  const named: Record<string, 'node' | 'asset' | 'item'> = { NODE: 'node', BOM: 'node', PART: 'asset', ITEM: 'item' }
  const by = named[position.lineType ?? '']
  set(line, {
    isBomMaterial: true,
    bomLineId: position.id,
    tovaBomId: position.tovaBomId ?? '',
    bomLineItemId: position.itemId ?? '',
    bomLineItemName: position.itemName ?? '',
    bomLineItemNumber: position.itemNumber ?? '',
    bomLineInventoryId: position.materialInventoryInfoId,
    bomLineItemEnableserial: !!position.enableserial,
    bomLineItemEnablelot: !!position.enablelot,
    connectSerialNumberId: position.serialNumberId,
    connectSerialNumber: position.serialNumber,
    connectSerialNumberNumber: position.serialNumberNumber,
    connectSerialText: position.serialText,
    ...(by && {
      configurationId: position[`${by}Id`] ?? null,
      configuration: positionText(position.parentName, position[`${by}Name`], brief),
    }),
  })
}
