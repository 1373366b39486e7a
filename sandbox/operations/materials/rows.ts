/*
 * Turns stored demands, issues and returns into the rows that lists show, with names in the
 * reader's language. goodsRow supplies material, unit and place to all three row builders, and
 * enteredRow adds what demands and returns have in common. The status of a demand or return is
 * worked out at each reading from issues, requisitions and receipts, so it follows every change to
 * them. Nothing here changes the data, and an id that finds no record gives empty values instead
 * of an error.
 */
import type { Data } from '../../data'
import type { Material } from '../../data/materials/materials'
import type { Demand, Goods, Issue, MaterialReturn } from '../../data/materials/task-materials'
import { words, type Words } from '../../data/values'
import type { Call } from '../../operation'
import { formRow } from '../look-ups'

/** Who reads the books, and from where. */
export type Reader = Pick<Call, 'data' | 'user' | 'origin' | 'centre'>

/** Adds quantities without the traces of binary fractions. */
export const total = (quantities: number[]) => Number(quantities.reduce((sum, each) => sum + each, 0).toFixed(6))

/**
 * Reads the unit from the stored form rows. The id is passed on even when no unit is found; the
 * name and number are then empty and the precision is 0.
 */
export const unitOf = ({ data, user }: Pick<Reader, 'data' | 'user'>, unitId: string) => {
  const unit = formRow(data, 'bd_measureunits', unitId)
  return {
    uomId: unitId,
    uomName: (unit?.name as Words | undefined)?.[user.language] ?? '',
    uomNumber: (unit?.number ?? '') as string,
    uomPrecision: (unit?.precision ?? 0) as number,
    precisionProcess: (unit?.precisionaccount ?? '1') as string,
  }
}

/**
 * Builds the address from the reader's origin and the path of the centre, so the same picture has
 * a different address for readers who come in elsewhere. Without a material or a picture the
 * result is an empty string.
 */
export const pictureOf = ({ origin, centre }: Reader, material?: Material) =>
  material?.picture ? `${origin}${centre.path}/attachment/${material.picture}` : ''

export const personName = ({ data, user }: Reader, personId: string) =>
  data.people.find(({ id }) => id === personId)?.name[user.language] ?? ''

/** Material, unit and place of a line, under the names that most lists share. */
export const goodsRow = (reader: Reader, goods: Goods) => {
  const { data, user } = reader
  const material = data.materials.find(({ id }) => id === goods.materialId)
  const storeroom = data.storerooms.find(({ id }) => id === goods.storeroomId)
  const locator = data.locators.find(({ id }) => id === goods.locatorId)
  // Unknown materials give an empty id, but unknown storerooms and locators give null, as does an
  // empty lot. A serial with an id keeps its number, while one without an id was entered as text
  // and is shown under serialText with an empty number.
  return {
    ...unitOf(reader, goods.unitId),
    itemsId: material?.id ?? '',
    itemsName: material?.name[user.language] ?? '',
    itemsNumber: material?.number ?? '',
    itemsModelnum: material?.model ?? '',
    materialImg: pictureOf(reader, material),
    materialInventoryId: material?.inventoryId ?? '',
    enablelot: material?.lotControlled ?? false,
    enableserial: material?.serialControlled ?? false,
    warehouseId: storeroom?.id ?? null,
    warehouseName: storeroom?.name[user.language] ?? '',
    warehouseNumber: storeroom?.number ?? '',
    isopenlocation: storeroom?.hasLocators ?? false,
    locationId: locator?.id ?? null,
    locationName: locator?.name[user.language] ?? '',
    locationNumber: locator?.number ?? '',
    lot: goods.lot || null,
    serials: goods.serials.map(({ id, number }) => (id ? { id, number } : { id, number: '', serialText: number })),
    configuration: goods.configuration,
  }
}

const enteredRow = ({ data, user }: Reader, line: Demand | MaterialReturn) => {
  const part = data.reworkParts.find(({ id }) => id === line.reworkPartId)
  // The line's own fields are spread first, so that the fixed names below win over them. The
  // rework flag depends on whether the part is found, not on whether an id is stored.
  return {
    ...line.fields,
    woId: line.woId,
    woopId: line.woopId,
    materialName: line.text,
    description: line.description,
    reworkPartFlag: !!part,
    reworkPartId: line.reworkPartId,
    reworkPartName: part?.name[user.language] ?? '',
    reworkPartNumber: part?.number ?? '',
  }
}

/**
 * Counts issues by demandId whatever their type, so a MANUAL issue booked for a demand counts like
 * one from a storeroom.
 */
export const issuedOf = ({ issues }: Data, demand: Demand) =>
  total(issues.filter(({ demandId }) => demandId === demand.id).map(({ qty }) => qty))

/** The requisition that asks for a demand, unless it has been cancelled. */
export const requisitionOf = ({ requisitions }: Data, demand: Demand) =>
  requisitions.find(({ status, lines }) => status !== 'D' && lines.some(({ demandId }) => demandId === demand.id))

export const demandRow = (reader: Reader, demand: Demand) => {
  const issueQty = issuedOf(reader.data, demand)
  const requisition = requisitionOf(reader.data, demand)
  // A demand is served once the issued total reaches the needed quantity; with 5 needed, 5 or 6
  // serve it and 4 do not. A demand for 0 is served from the start.
  const served = issueQty >= demand.qty
  // Used only while the demand is not served. With 2 of 5 issued, the row has status '1' and reads
  // "Requisitioned" if a requisition is open, or status '0' and "Not requisitioned" if there is
  // none.
  const waiting = requisition ? words('已申请', 'Requisitioned') : words('未申请', 'Not requisitioned')
  return {
    ...enteredRow(reader, demand),
    ...goodsRow(reader, demand),
    woMaterialId: demand.id,
    mtlTypeId: demand.typeId,
    inputCtl: demand.inputCtl,
    type: '',
    needQty: demand.qty,
    issueQty,
    status: requisition || served ? '1' : '0',
    statusName: served ? words('已投入', 'Issued') : waiting,
    otherReqBillId: requisition?.id ?? '',
    otherReqBillNumber: requisition?.number ?? '',
  }
}

export const issueRow = (reader: Reader, issue: Issue) => ({
  ...goodsRow(reader, issue),
  woMaterialInputId: issue.id,
  woopId: issue.woopId,
  issueQty: issue.qty,
  issueType: issue.issueType,
  materialreqoId: issue.billId,
  description: issue.description,
})

/**
 * One receipt is enough for status 'C', even if it covers less than the line asks for. Storeroom,
 * locator and lot appear twice, once under the shared names of goodsRow and once under those that
 * return lists use.
 */
export const returnRow = (reader: Reader, line: MaterialReturn) => {
  const goods = goodsRow(reader, line)
  return {
    ...enteredRow(reader, line),
    ...goods,
    id: line.id,
    billno: line.number,
    statusCode: line.receipts.length ? 'C' : 'A',
    createTime: line.createdAt,
    creatorName: personName(reader, line.personId),
    woMtlTypeId: line.typeId,
    returnNeedQty: line.qty,
    storeroomName: goods.warehouseName,
    locatorName: goods.locationName,
    returnLot: goods.lot,
    materialReturnDataDTOS: line.receipts.map(({ id, qty }) => ({ id, returnQty: qty })),
  }
}

/** How far a requisition or a transfer has come. */
export const billStatuses = {
  A: words('未处理', 'Open'),
  B: words('处理中', 'In progress'),
  C: words('已关闭', 'Closed'),
  D: words('已取消', 'Cancelled'),
}
