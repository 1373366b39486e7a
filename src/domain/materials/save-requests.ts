/*
 * Turns the lines of a material form into what the server's save operations take.
 * `demandSaveRequest` flattens each line into one or two entries of a single list, while
 * `reworkSaveRequest` makes one record per line, keyed by position. `handedLine` and `bomUpdate`
 * instead prepare a single line for a later form and for the bill of materials. `FormRules` steers
 * them all: whether material is issued or returned, its type, the task and, except in `bomUpdate`,
 * the warehouse input code. Nothing is kept between calls, and the lines passed in are not
 * changed.
 */
import type { Text } from '../texts'
import type { FormRules, LineSerial, MaterialLine } from './form-line'

/** A line as it is sent: every member that it holds, and the values of its type's fields. */
export type MaterialDemandDTO = Partial<Omit<MaterialLine, 'key' | 'serials' | 'returnItemsSerials'>> &
  Record<string, unknown>

/**
 * `demandSaveRequest` fills all but `participantIds`. A control code that does not apply is sent
 * as '', and a missing work order or work centre person as null.
 */
export interface MaterialDemandSaveRequest {
  workOrderId: Text
  workCenterPeopleId: Text
  userId?: string
  isInput: boolean
  materialDemandDTOList: MaterialDemandDTO[]
  returnCtl: string
  inputCtl: string
  /** Only when the server has asked who is to approve. */
  participantIds?: Text
}

/** Some operations take their lines as the members "0", "1", … of one record. */
export const byPosition = <Line>(lines: readonly Line[]): Record<string, Line> =>
  Object.fromEntries(lines.map((line, at) => [at, line]))

/**
 * Keyed by `fieldLogo`, so of two fields with the same logo the later one wins. Callers spread the
 * result over the line's own members, so a configured field replaces a member of the same name.
 */
const fieldValues = ({ extendedFields }: MaterialLine) =>
  Object.fromEntries(extendedFields.map(({ fieldLogo, value }) => [fieldLogo, value]))

/**
 * `isFromSerialPopup` is dropped in each case. Under `newInv` the id travels as `serialId`.
 * Otherwise a serial with an id keeps its number, and one without is sent as typed text: number
 * "A7" becomes `serialText` "A7" with an empty `number`.
 */
const sentSerials = (serials: readonly LineSerial[], { newInv }: FormRules) =>
  serials.map(({ isFromSerialPopup: _, id, ...serial }) => {
    if (newInv) return { ...serial, serialId: id }
    return id ? { ...serial, id, serialText: '' } : { ...serial, id, serialText: serial.number, number: '' }
  })

/**
 * Spread last over a line's place when the warehouse input code is "03", so that a warehouse or
 * location still held by the line is sent as null.
 */
const nowhere = {
  warehouseId: null,
  warehouseName: null,
  warehouseNumber: null,
  locationId: null,
  locationName: null,
  locationNumber: null,
}

/** One entry, or two for a line that recycles a part: the one that goes in, and the one that comes back. */
const entriesOf = (line: MaterialLine, rules: FormRules): MaterialDemandDTO[] => {
  const { key: _, returnItemsId, returnItemsName, returnItemsNumber, returnItemsEnableserial, ...members } = line
  const { returnItemsSerials, ...own } = members
  const recycled = sentSerials(returnItemsSerials, rules)
  // The order of the spreads matters: configured fields override the line's members, and the
  // members set after them override both. A line without `itemsId` also sends its typed name and
  // number under the "WithHand" names.
  const entry = {
    ...own,
    ...fieldValues(line),
    ...(rules.warehouseInputCode === '03' && nowhere),
    ...(!line.itemsId && { itemsIdWithHand: line.materialName, materialCodeWithHand: line.materialNumber }),
    serials: sentSerials(line.serials, rules),
    returnSerials: [],
    invOnhandStatusId: line.invStatusId || null,
    woMtlType: rules.type.id,
    woMtlTypeReturn: rules.type['tova_return_type.id'] || '',
  }
  // Without a recycled part to split off, the line stays one entry and carries the return part's
  // members itself, with its serials under both names.
  if (!(rules.issuing && line.needReturn)) {
    const returned = { returnItemsId, returnItemsName, returnItemsNumber, returnItemsEnableserial }
    return [{ ...entry, ...returned, returnItemsSerials: recycled, returnSerials: recycled }]
  }
  // Both entries share the quantity, the place and the configured fields. A name goes along only
  // where there is no item id to identify the part.
  return [
    { ...entry, needReturn: false, materialName: line.itemsId ? '' : line.materialName },
    {
      ...entry,
      itemsId: returnItemsId,
      invOnhandStatusId: line.returnInvStatusId,
      materialName: returnItemsId ? '' : returnItemsName,
      materialNumber: returnItemsNumber,
      serials: recycled,
    },
  ]
}

export const demandSaveRequest = (
  lines: readonly MaterialLine[],
  rules: FormRules,
  userId?: string,
): MaterialDemandSaveRequest => {
  const { task, type, issuing } = rules
  // When issuing, the return control comes from the linked return type, and only if one is linked.
  // When returning, the type's own control is used.
  const linkedReturnCtl = type['tova_return_type.id'] && type['tova_return_type.tova_item_return_ctl']
  return {
    workOrderId: task.woId ?? null,
    workCenterPeopleId: task.woopWorkcenterPeopleId ?? null,
    userId,
    isInput: issuing,
    materialDemandDTOList: lines.flatMap((line) => entriesOf(line, rules)),
    returnCtl: (issuing ? linkedReturnCtl : type.tova_item_return_ctl) || '',
    inputCtl: (issuing && type.tova_item_input_ctl) || '',
  }
}

/** The record in the stock books of the part that a line takes back: chosen, of its position, or its own material's. */
const recycledInventoryId = (line: MaterialLine) =>
  line.returnInventoryId ?? (line.returnItemsId === line.itemsId ? line.inventoryId : line.bomLineInventoryId) ?? null

/** A whole line with the stamp of its type, for a form that sends it later. */
export const handedLine = (line: MaterialLine, { type, issuing, source, warehouseInputCode }: FormRules) => ({
  ...line,
  ...(warehouseInputCode === '03' && nowhere),
  ...(source === 'REWORK' && { isRework: true }),
  serials: line.serials.map((serial) => ({ ...serial })),
  materialInventoryId: line.inventoryId,
  returnInventoryId: line.needReturn ? recycledInventoryId(line) : null,
  invOnhandStatusId: line.invStatusId,
  woMtlType: type.id,
  inputCtl: (issuing && type.tova_item_input_ctl) || '',
  returnCtl: (!issuing && type.tova_item_return_ctl) || '',
})

export type HandedLine = ReturnType<typeof handedLine>

/** What a line that is linked to the asset's bill of materials changes there; nothing for any other line. */
export const bomUpdate = (line: MaterialLine, { task, issuing }: FormRules) =>
  line.bomLineId && line.tovaBomId
    ? {
        woId: task.woId ?? null,
        woopId: task.woopId ?? null,
        itemId: line.itemsId,
        quantity: line.needQty,
        bomLineId: line.bomLineId,
        tovaBomId: line.tovaBomId,
        serialNumber: line.serials[0]?.number ?? '',
        input: issuing,
        materialName: line.materialName,
      }
    : undefined

const reworkRecord = (line: MaterialLine, { task, type, issuing, warehouseInputCode }: FormRules) => {
  // For "03" this is false, and spreading it adds nothing: the place members are absent here, not
  // null as in `nowhere`.
  const place = warehouseInputCode !== '03' && { warehouseId: line.warehouseId, locationId: line.locationId || null }
  // `needQty` stands before the configured fields, so one of them may replace the 1; the statuses
  // and `materialId` stand after them and cannot be replaced.
  const record = {
    woopId: task.woopId,
    woId: task.woId,
    mtlTypeId: type.id,
    needQty: 1,
    ...fieldValues(line),
    statusNumber: 'TO_BE_REPAIRED',
    warehouseStatusNumber: issuing ? 'IN' : 'RETURN',
    materialId: line.reworkMaterialId,
  }
  // A part without an item id is described by name, unit and serial number instead. Its place is
  // sent only on a return.
  if (!line.itemsId) {
    return {
      ...record,
      ...(!issuing && place),
      unitId: line.uomId,
      name: line.materialName,
      serialRule: line.snRuleValue,
      serialNumber: line.reworkSerialNum,
      mgmtId: line.mgmtId ?? null,
      recordIn: { failureTxt: line.failureTxt, locationId: task.woopLocationId },
    }
  }
  // An existing part is sent by its id. "REMOVE" goes out as "REPLACE", other kinds unchanged, and
  // missing asset references become ''.
  return {
    ...record,
    ...place,
    id: line.itemsId,
    number: line.materialNumber,
    workcenterId: task.woopWorkcenterId,
    rwType: line.rwType === 'REMOVE' ? 'REPLACE' : (line.rwType ?? ''),
    parentAssetId: line.parentAssetId ?? '',
    replaceAssetId: line.replaceAssetId ?? '',
    rpAssetHandle: line.rpAssetHandle ?? '',
    targetStatusId: line.targetStatusId ?? '',
  }
}

export const reworkSaveRequest = (lines: readonly MaterialLine[], rules: FormRules) =>
  byPosition(lines.map((line) => reworkRecord(line, rules)))

export type ReworkSaveRequest = ReturnType<typeof reworkSaveRequest>
