/*
 * Makes, changes and checks the lines for work steps, stored materials, purchases and services.
 * Changes return new lines, and each function that sets a price or a quantity decides itself what
 * becomes of the total, so these members shouldn't be set by hand. Prices come from entries looked
 * up by item through listedPrice; units travel with the line, because quantities are brought to
 * their precision. A finished line goes into its list through withLine, which uses the key to tell
 * a change from an addition.
 */
import type { AttachmentRecord } from '../capture/attachments'
import type { UnitPrecision } from '../materials/records'
import type { Check } from '../ordered-checks'
import { noUnit, uomPrecisionFormat } from '../quantities'
import type { OnhandMaterial } from '../stock/records'
import type { Text } from '../texts'
import { isFilled, moneyProduct, numberOf, product, type Figure } from './amounts'

/** The four kinds of line of a solution: what a new one holds, what follows from a change, what it may lack. */

/** A row of one of the host's forms. */
type Row = Record<string, unknown>

/**
 * `missing` may return any value: a truthy one means that the line lacks something.
 */
export const toastWhen = <Line>(missing: (line: Line) => unknown, text: Check<Line>['text']): Check<Line> => ({
  missing,
  text,
  toast: true,
  duration: 1000,
})

export interface PriceEntry {
  itemId: string
  itemName?: Text
  itemNumber?: Text
  /**
   * An entry may come without a price; listedPrice then passes over it and takes an earlier one of
   * the same item.
   */
  price?: Figure
}

/** Where a list names an item twice, its last price holds. */
export const listedPrice = (prices: readonly PriceEntry[], itemId: Text | undefined) =>
  prices.findLast((entry) => entry.itemId === itemId && isFilled(entry.price))?.price

interface Unit extends UnitPrecision {
  uomId: Text
  uomName: Text
  uomNumber?: Text
}

/**
 * Brings a quantity to the precision of the unit it is counted in. The unit must be the new one
 * already when both change.
 */
const inUnit = (qty: number, unit: Unit) => uomPrecisionFormat(qty, unit.uomPrecision, unit.precisionProcess)

/**
 * Names every member of item and unit, even where the material lacks a value. Spread over a line,
 * null or undefined then replaces the old value; a member left out would keep the precision of the
 * item before.
 */
const itemOf = (material: OnhandMaterial) => ({
  itemId: material.id,
  itemName: material.name ?? null,
  itemNumber: material.number ?? null,
  uomId: material.baseUnitId ?? null,
  uomName: material.baseUnitName ?? null,
  uomNumber: material.baseUnitNumber,
  uomPrecision: material.uomPrecision,
  precisionProcess: material.precisionProcess,
})

// Work steps

export const durationUnits = [
  { value: 'DAY', name: '天' },
  { value: 'HOUR', name: '小时' },
  { value: 'MINUTE', name: '分钟' },
]

export interface StepLine {
  /**
   * Missing until withLine gives one, which is how a new line is known.
   */
  key?: string
  stepName: Text
  stepWo: string
  stepAmount: number
  stepWorkLabor: Text
  stepDurationUom: string
  stepDurationUomName: string
  stepDescription: Text
  /** The server takes an empty list for no files. */
  attachment: [] | { attachmentInfo: AttachmentRecord[] }
}

/**
 * The unit's code and name must stay a pair from durationUnits.
 */
export const newStep = (stepWo: string): StepLine => ({
  stepName: null,
  stepWo,
  stepAmount: 1,
  stepWorkLabor: null,
  stepDurationUom: 'HOUR',
  stepDurationUomName: '小时',
  stepDescription: null,
  attachment: [],
})

/**
 * A typed "0" passes as a duration; an empty field doesn't.
 */
export const stepChecks = [
  toastWhen<StepLine>((line) => !line.stepName, '请填写工步名称'),
  toastWhen<StepLine>((line) => !isFilled(line.stepWorkLabor), '请填写预计工期'),
]

// Materials from the storerooms

export interface MaterialLine extends Unit {
  key?: string
  itemId: Text
  itemName: Text
  itemNumber: Text
  qty: Figure
  price: Figure
  /**
   * null means that there is no total to show, which differs from a total of 0.
   */
  totalAmount: number | null
}

/**
 * A price of "12" and a quantity of 3 give 36. A price that isn't filled, a numeric 0 included,
 * gives null and not 0.
 */
export const withTotal = (line: MaterialLine): MaterialLine => ({
  ...line,
  totalAmount: isFilled(line.price) && numberOf(line.qty) !== undefined ? product(line.price, line.qty) : null,
})

/** A line whose item the list doesn't price stays as it is. */
export const repriced = <Line extends MaterialLine>(line: Line, prices: readonly PriceEntry[]): Line => {
  // A plain truth test is enough: listedPrice returns only filled prices, and a typed "0" is a
  // text that isn't empty.
  const price = listedPrice(prices, line.itemId)
  return price ? { ...line, price, totalAmount: product(price, line.qty) } : line
}

/**
 * The material is spread in first, so that the price is looked up for the new item and not for the
 * one it replaces. The quantity stays.
 */
export const withMaterial = (line: MaterialLine, material: OnhandMaterial, prices: readonly PriceEntry[]) =>
  repriced({ ...line, ...itemOf(material) }, prices)

export const newMaterial = (
  material: OnhandMaterial & { quantity: number },
  prices: readonly PriceEntry[],
  key: string,
) => {
  // Matters only if no usable price is found, since repriced sets the total otherwise. A material
  // that the list names without a price starts at 0, one that it doesn't name at null.
  const totalAmount = prices.some(({ itemId }) => itemId === material.id) ? 0 : null
  return repriced<MaterialLine>({ key, ...itemOf(material), qty: material.quantity, price: null, totalAmount }, prices)
}

/**
 * Translates the host's names for the precision. Quantity, price and total stay as they are;
 * nothing is converted between units.
 */
export const withUnit = (line: MaterialLine, unit: Row) =>
  ({
    ...line,
    uomId: unit.id,
    uomName: unit.name,
    uomNumber: unit.number,
    uomPrecision: unit.precision,
    precisionProcess: unit.precisionaccount,
  }) as MaterialLine

export const materialChecks = [
  toastWhen<MaterialLine>((line) => !line.itemId, '请选择物料'),
  toastWhen<MaterialLine>((line) => !isFilled(line.qty), '请填写需要数量'),
  toastWhen<MaterialLine>((line) => !isFilled(line.price), '请填写单价'),
]

// Purchased materials and services

/** What a line takes from its type. */
export interface TypedLine {
  lineTypeId: Text
  lineTypeName: Text
  /** Where its item comes from: "ITEM" or "SERVICE_ITEM". */
  selectionFrom: Text
  selectionRequired: Text
}

/**
 * Clears all that a type brings, so a new line fails its first check until a type is chosen.
 */
const noType = { lineTypeId: null, lineTypeName: null, selectionFrom: null, selectionRequired: null }

export const typeOf = (row: Row) =>
  ({
    lineTypeId: row.id,
    lineTypeName: row.name,
    selectionFrom: row.tova_selection_from,
    selectionRequired: row.tova_selection_required,
  }) as TypedLine

/** `choose` words the request for a field, given by its label. */
type Choose = (label: string) => string

export interface PurchaseLine extends MaterialLine, TypedLine {
  model: Text
  brand: Text
  description: Text
}

export const newPurchase = (): PurchaseLine => ({
  ...noType,
  ...noUnit,
  itemId: null,
  itemName: null,
  itemNumber: null,
  model: null,
  brand: null,
  qty: 1,
  price: null,
  totalAmount: 0,
  description: null,
})

/**
 * Decides which member purchaseChecks asks for: itemId for these lines, and itemName, which needs
 * no id behind it, for the rest.
 */
export const picksItem = (line: TypedLine) => line.selectionFrom === 'ITEM'

/**
 * The quantity is brought to the unit's precision before the total is reckoned, so the two agree.
 * Without a usable price the total is 0.
 */
export const purchaseQty = (line: PurchaseLine, value: number): PurchaseLine => {
  const qty = inUnit(value, line)
  return { ...line, qty, totalAmount: moneyProduct(line.price, qty) }
}

/**
 * The total is null, not 0, while the price or the quantity isn't filled.
 */
export const purchasePrice = (line: PurchaseLine, price: Figure): PurchaseLine => ({
  ...line,
  price,
  totalAmount: isFilled(price) && isFilled(line.qty) ? moneyProduct(price, line.qty) : null,
})

export const purchaseOf = (
  line: PurchaseLine,
  material: OnhandMaterial & { brand?: Text },
  prices: readonly PriceEntry[],
) => {
  // Brand and model are set even if the material has none; otherwise those of the item before
  // would remain.
  const picked = { ...line, ...itemOf(material), brand: material.brand ?? null, model: material.modelNum ?? null }
  const price = listedPrice(prices, material.id)
  // A listed price goes through purchasePrice, which reckons the total with the line's present
  // quantity. Without one, the line keeps its price and total.
  return price ? purchasePrice(picked, price) : picked
}

export const purchaseChecks = (choose: Choose) => [
  toastWhen<PurchaseLine>((line) => !line.lineTypeId, 'LBL_PLEASE_SELECT_ROW_TYPE'),
  toastWhen<PurchaseLine>((line) => !(picksItem(line) ? line.itemId : line.itemName), choose('LBL_WO_MATERIALS')),
  toastWhen<PurchaseLine>((line) => !isFilled(line.price), choose('LBL_PRE_PRICE')),
]

/**
 * Has no unit price: the total is a value of its own, which may be typed or come from a standard
 * service.
 */
export interface ServiceLine extends TypedLine, Unit {
  key?: string
  woCostTypeId: Text
  serviceItemId: Text
  serviceItemName: Text
  serviceName: Text
  qty: number
  totalAmount: Figure
  description: Text
}

export const newService = (): ServiceLine => ({
  ...noType,
  ...noUnit,
  woCostTypeId: null,
  serviceItemId: null,
  serviceItemName: null,
  serviceName: null,
  qty: 1,
  totalAmount: 0,
  description: null,
})

const unitAt = (row: Row, field: string) => {
  // The name comes as a text or as an object by language. Since typeof null is 'object' too, the
  // optional access below is what turns a null name into null and keeps it from throwing.
  const name = row[`${field}.name`] as Text | { zh_CN?: string }
  return {
    uomId: row[`${field}.id`],
    uomName: typeof name === 'object' ? (name?.zh_CN ?? null) : name,
    uomPrecision: row[`${field}.precision`],
    precisionProcess: row[`${field}.precisionaccount`],
  } as Unit
}

/** A type of service brings its cost type and that one's unit. */
export const serviceTypeOf = (row: Row) => ({
  ...typeOf(row),
  ...unitAt(row, 'tova_wo_cost_type.tova_dft_uom'),
  woCostTypeId: row['tova_wo_cost_type.id'] as Text,
})

/**
 * Leaves the total alone, as the line holds no price to reckon it from; withStandardService sets
 * it itself.
 */
export const serviceQty = (line: ServiceLine, qty: number): ServiceLine => ({ ...line, qty: inUnit(qty, line) })

export const withStandardService = (line: ServiceLine, row: Row): ServiceLine => {
  const names = {
    serviceName: row.tova_description as Text,
    serviceItemId: row.id as Text,
    serviceItemName: row.name as Text,
  }
  // The service's unit has to be in the line before serviceQty runs, since the kept quantity is
  // brought to that unit's precision.
  const next = serviceQty({ ...line, ...names, ...unitAt(row, 'tova_uom') }, line.qty)
  // Uses the adjusted quantity: a price of 20 and a quantity of 3 give 60. It replaces a total
  // typed before.
  return { ...next, totalAmount: moneyProduct(row.tova_price as Figure, next.qty) }
}

/**
 * The total is tested by its value, so 0 counts as missing even if it was typed, unlike the prices
 * of the other lines.
 */
export const serviceChecks = (choose: Choose) => [
  toastWhen<ServiceLine>((line) => !line.lineTypeId, 'LBL_PLEASE_SELECT_ROW_TYPE'),
  toastWhen<ServiceLine>((line) => !line.serviceName, choose('LBL_SERVICE_FEE_DESCRIPTION')),
  toastWhen<ServiceLine>((line) => !numberOf(line.totalAmount), choose('LBL_PRE_TOTAL')),
]

/** The list with a line in the place of the one with its key, or at the end. */
export const withLine = <Line extends { key?: string }>(lines: readonly Line[], line: Line, newKey: () => string) =>
  line.key && lines.some(({ key }) => key === line.key)
    ? lines.map((each) => (each.key === line.key ? line : each))
    : [...lines, { ...line, key: line.key || newKey() }]
