import { Decimal } from 'decimal.js'
import type { AttachmentRecord } from '../capture/attachments'
import { hasId } from '../ids'
import type { MaterialCost } from '../materials/records'
import type { Check } from '../ordered-checks'
import { noUnit, uomPrecisionFormat } from '../quantities'
import type { Text } from '../texts'

type Amount = number | string | null

/** One cost line of a task or of a new work order. A stored one holds more, which goes back as it came. */
export interface WoCost {
  id?: Text
  woId?: Text
  woopId?: Text
  typeCode?: Text
  typeName?: Text | Record<string, string>
  timeStart?: Text
  timeFinish?: Text
  qty: number
  uomId?: Text
  uomName?: Text
  uomPrecision?: Amount
  /** How the unit rounds: "1" to the nearest, "2" down, "3" up. */
  precisionProcess?: Text
  /** The unit under the names that the server keeps it by. */
  coUomId?: Text
  coUomName?: Text
  unitPrice: number
  total: number
  description?: Text
  serviceItemId?: Text
  serviceItemName?: Text
  supplierId?: Text
  supplierName?: Text
  /** "NONE": not offered; "REQUIRED"; anything else: offered. */
  serviceRequired?: Text
  supplierRequired?: Text
  /** "SPOT" for one date, "PERIOD" for two. */
  timeRequired?: Text
  fileLogDTO?: { attachmentInfo: AttachmentRecord[] }
}

export interface SubCost {
  amountAndTax?: Amount
  budgetExpenses?: Amount
}

export interface TaskCosts {
  taskCostList: readonly WoCost[]
  woopMaterialSum: readonly MaterialCost[]
  woSubCost: SubCost
}

const exact = (value: Amount | undefined) => new Decimal(Number(value) || 0)

export const sumOf = (amounts: readonly (Amount | undefined)[]) => Decimal.sum(0, ...amounts.map(exact)).toNumber()

/** "12.50" */
export const amountText = (value: Amount | undefined) =>
  exact(value).toDecimalPlaces(2, Decimal.ROUND_HALF_UP).toFixed(2)

/** What is given back comes off. */
export const materialAmount = ({ type, price }: MaterialCost) => (String(type) === '2' ? -Math.abs(price) : price)

export const costTotals = ({ taskCostList, woopMaterialSum, woSubCost }: TaskCosts) => {
  const material = sumOf(woopMaterialSum.map(materialAmount))
  const outsourced = !!Number(woSubCost.amountAndTax) || !!Number(woSubCost.budgetExpenses)
  const parts = [woopMaterialSum.length, outsourced, taskCostList.length].filter(Boolean).length
  return {
    material,
    outsourced,
    total: sumOf([material, woSubCost.amountAndTax, ...taskCostList.map(({ total }) => total)]),
    empty: !parts,
    /** The total would only repeat a single line. */
    single: parts <= 1 && taskCostList.length <= 1,
  }
}

type Unit = Pick<WoCost, 'uomId' | 'uomName' | 'uomPrecision' | 'precisionProcess'>
type Needs = Pick<WoCost, 'serviceRequired' | 'supplierRequired' | 'timeRequired'>

export interface CostType {
  code: string
  name: string
  unit: Unit
  needs: Needs
}

type FormRow = Record<string, unknown>

const unitOf = (row: FormRow, field: string): Unit => ({
  uomId: row[`${field}.id`] as Text,
  uomName: row[`${field}.name`] as Text,
  uomPrecision: (row[`${field}.precision`] as Amount) ?? 0,
  precisionProcess: row[`${field}.precisionaccount`] as Text,
})

export const costTypeOf = (row: FormRow): CostType => ({
  code: String(row.id),
  name: String(row.name ?? ''),
  unit: unitOf(row, 'tova_dft_uom'),
  needs: {
    serviceRequired: row.tova_request_service_req as Text,
    supplierRequired: row.tova_supplier_require as Text,
    timeRequired: row.tova_time_requirment as Text,
  },
})

const noNeeds: Needs = { serviceRequired: 'NONE', supplierRequired: 'NONE', timeRequired: 'SPOT' }
const noService = { serviceItemId: null, serviceItemName: null }
const noSupplier = { supplierId: null, supplierName: null }

export const newCost = (timeStart: string): WoCost => ({
  id: null,
  woId: null,
  woopId: null,
  typeCode: null,
  typeName: null,
  timeStart,
  timeFinish: null,
  qty: 1,
  unitPrice: 0,
  total: 0,
  description: null,
  ...noUnit,
  ...noService,
  ...noSupplier,
  ...noNeeds,
})

const nearest = '1'
const up = '3'

const priced = (line: WoCost, rounding: string): WoCost => ({
  ...line,
  total: uomPrecisionFormat(exact(line.unitPrice).times(exact(line.qty)).toNumber(), 2, rounding),
})

/** Nothing is rounded to a unit of which nobody has told how exact it is. */
const inUnit = (line: WoCost): WoCost => {
  const { qty, uomPrecision, precisionProcess } = line
  return (uomPrecision ?? '') === '' ? line : { ...line, qty: uomPrecisionFormat(qty, uomPrecision, precisionProcess) }
}

const needing = (line: WoCost, needs: Needs): WoCost => ({
  ...line,
  ...needs,
  ...(needs.supplierRequired === 'NONE' && noSupplier),
  ...(needs.timeRequired === 'SPOT' && { timeFinish: null }),
})

/** The line under another type, or under none. A change of unit rounds the total up, a typed figure to the nearest. */
export const withCostType = (line: WoCost, type: CostType | undefined) => {
  const typed = { ...line, typeCode: type?.code ?? null, typeName: type?.name ?? null, ...(type?.unit ?? noUnit) }
  return priced(inUnit(needing({ ...typed, ...noService }, type?.needs ?? noNeeds)), up)
}

export const withService = (line: WoCost, row: FormRow) => {
  const service = { serviceItemId: String(row.id), serviceItemName: String(row.name ?? '') }
  return priced(inUnit({ ...line, ...service, ...unitOf(row, 'tova_uom'), unitPrice: Number(row.tova_price) || 0 }), up)
}

export const withPrice = (line: WoCost, unitPrice: number) => priced({ ...line, unitPrice }, nearest)

export const withQuantity = (line: WoCost, qty: number) => priced(inUnit({ ...line, qty }), nearest)

/** A stored line as the editor takes it. Its type may know how exact its unit is, where the server has not told. */
export const costToEdit = (line: WoCost, types: readonly CostType[]): WoCost => {
  const type = types.find(({ code }) => code === line.typeCode)
  const unit = type?.unit.uomId === line.coUomId ? type?.unit : undefined
  const opened = {
    ...line,
    uomPrecision: line.uomPrecision ?? unit?.uomPrecision,
    precisionProcess: line.precisionProcess ?? unit?.precisionProcess,
    timeStart: line.timeStart?.split(' ')[0] ?? '',
    uomId: line.coUomId,
    uomName: line.coUomName,
  }
  return type ? needing(opened, type.needs) : opened
}

/** The line as the server takes it. */
export const costToSend = (line: WoCost): WoCost => ({
  ...line,
  coUomId: line.uomId,
  timeFinish: line.timeRequired === 'SPOT' ? line.timeStart : line.timeFinish,
})

export const costChecks = (noDate: string): Check<WoCost>[] =>
  (
    [
      { missing: (line) => !line.typeCode, text: 'LBL_EXPENSE_CHOOSE_TYPE', field: 'typeCode' },
      {
        missing: (line) => line.serviceRequired === 'REQUIRED' && !hasId(line.serviceItemId),
        text: '请选择标准服务/费用项',
        field: 'serviceItemName',
      },
      {
        missing: (line) => line.supplierRequired === 'REQUIRED' && !hasId(line.supplierId),
        text: '请选择供应商',
        field: 'supplierName',
      },
      { missing: (line) => !line.timeStart, text: noDate, field: 'timeStart' },
      {
        missing: (line) => line.timeRequired === 'PERIOD' && !line.timeFinish,
        text: '请选择结束日期',
        field: 'timeFinish',
      },
    ] satisfies Check<WoCost>[]
  ).map((check) => ({ ...check, toast: true }))
