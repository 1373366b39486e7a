/*
 * Turns a stored or new outsourcing application into a form, checks it, and builds the record that
 * goes back to the server. applicationOf fills the gaps, so the checks and the display rules can
 * read plain strings, and applicationRecord uses those same display rules to decide what is sent.
 * Costs are edited apart as a CostDetail: each change returns a new object with its total reckoned
 * again, and serviceEntry or materialEntry then turns it into a line of the application.
 */
import type { Check } from '../ordered-checks'
import { noUnit, uomPrecisionFormat } from '../quantities'
import type { Text } from '../texts'
import { isFilled, moneyProduct, numberOf, type Figure } from './amounts'
import { toastWhen } from './solution-lines'

/** The document that an application is made for, with the applicant. */
export type SourceLine = Record<string, unknown> & { userId?: Text; userName?: Text }

/** A line of an application: "service", "material", or a kind that only the host shows. */
export interface OutsourceEntry extends Partial<
  Record<
    | 'serviceItemId'
    | 'serviceItemName'
    | 'serviceName'
    | 'serviceUnitId'
    | 'serviceDesc'
    | 'itemId'
    | 'itemName'
    | 'uomId'
    | 'uomName'
    | 'description',
    Text
  > &
    Record<'serviceWorkload' | 'serviceAmount' | 'qty' | 'price' | 'amount', Figure>
> {
  entryType: string
  /**
   * Tells the lines apart within the form. applicationOf gives each line a new one on loading, in
   * place of any that the row brought.
   */
  key: string
}

/** An application as the server lists it. */
export interface OutsourceRow extends Partial<
  Record<
    | 'id'
    | 'status'
    | 'createTime'
    | 'name'
    | 'dignosis'
    | 'type'
    | 'sourcingNotes'
    | `${'contract' | 'supplier'}${'Id' | 'Name'}`,
    Text
  >
> {
  /**
   * Only the first is read, for the applicant; applicationRecord writes a list of exactly one.
   */
  sourceLineList?: SourceLine[] | null
  entryList?: OutsourceEntry[] | null
}

/** A stored application keeps its applicant; a new one is the user's. */
export const applicationOf = (row: OutsourceRow, user: { id?: string; name: string }, newKey: () => string) => {
  // The id and the name are taken from the same place: a stored userId without a userName gives an
  // empty name, not the current user's, which would belong to another person.
  const applied = row.sourceLineList?.[0]
  return {
    id: row.id ?? null,
    /** "" new, "A" a draft, "B" handed in, "C" reviewed. */
    status: row.status ?? '',
    createTime: row.createTime ?? '',
    applicantId: applied?.userId || user.id || '',
    applicantName: applied?.userId ? (applied.userName ?? '') : user.name,
    name: row.name ?? '',
    dignosis: row.dignosis ?? '',
    type: row.type ?? '',
    contractId: row.contractId ?? '',
    contractName: row.contractName ?? '',
    supplierId: row.supplierId ?? '',
    supplierName: row.supplierName ?? '',
    sourcingNotes: row.sourcingNotes ?? '',
    entryList: (row.entryList ?? []).map((entry) => ({ ...entry, key: newKey() })),
  }
}

export type Application = ReturnType<typeof applicationOf>

/**
 * The status alone doesn't lock the form: without an id, even "B" or "C" stays open to editing.
 */
export const isReadOnly = ({ id, status }: Application) => !!id && (status === 'B' || status === 'C')

export const applicationChecks: Check<Application>[] = [
  { missing: (form) => !form.createTime, title: '请选择创建时间' },
  { missing: (form) => !form.applicantId, title: '请选择申请人' },
  { missing: (form) => !form.name, title: '请填写申请概述' },
  { missing: (form) => !form.type, title: '请选择委外类型' },
]

/**
 * The filter hands back the form's own entry objects, not copies; applicationRecord depends on
 * that to tell which entries it has already placed.
 */
export const entriesOf = ({ entryList }: Application, kind: 'service' | 'material') =>
  entryList.filter(({ entryType }) => entryType === kind)

export const showsContract = ({ type }: Application) => type === 'protocol'

/**
 * "protocol" shows both contract and supplier, "single" the supplier alone, and other types
 * neither.
 */
export const showsSupplier = (form: Application) => showsContract(form) || form.type === 'single'

/** A draft keeps what its type hides, since the type may still change. */
export const applicationRecord = (form: Application, status: 'A' | 'B', source: SourceLine) => {
  const { id, createTime, name, dignosis, type, sourcingNotes } = form
  // Handing in clears what the type hides. A "single" application sent as "B" keeps its supplierId
  // but sends contractId as ''; sent as "A" it keeps both.
  const contractId = status === 'A' || showsContract(form) ? form.contractId : ''
  const supplierId = status === 'A' || showsSupplier(form) ? form.supplierId : ''
  // Services go first, then materials, then the kinds that the form doesn't show, so those aren't
  // lost on saving. Material, other, service is sent as service, material, other. The test by
  // includes compares object identity, so these must stay the same objects as in the form.
  const shown = [...entriesOf(form, 'service'), ...entriesOf(form, 'material')]
  return {
    ...{ id, status, createTime, name, dignosis, type, contractId, supplierId, sourcingNotes },
    sourceLineList: [{ ...source, userId: form.applicantId }],
    entryList: [...shown, ...form.entryList.filter((entry) => !shown.includes(entry))],
  }
}

/** What the two cost sheets edit. */
export interface CostDetail extends Partial<
  Record<'materialName' | 'itemsId' | 'materialNumber' | 'costDes' | 'decimalfield' | 'amountfield', Text>
> {
  qty: number
  uomId: Text
  uomName: Text
  uomPrecision?: Figure
  precisionProcess?: Figure
  unitPrice: Figure
  /**
   * Derived from unitPrice and qty; change those through quantityChanged and unitPriceChanged, or
   * it goes stale.
   */
  total: number
  description: Text
  serviceItemId: Text
  serviceItemName: Text
}

/**
 * The price of 0 is only a start: materialCostChecks counts it as missing.
 */
export const newCost = (): CostDetail => ({
  ...noUnit,
  qty: 1,
  unitPrice: 0,
  total: 0,
  description: null,
  serviceItemId: null,
  serviceItemName: null,
})

/**
 * The quantity is brought to the unit's precision first, so that the total matches the quantity
 * that is kept and not the one typed.
 */
export const quantityChanged = (cost: CostDetail, value: number): CostDetail => {
  const qty = uomPrecisionFormat(value, cost.uomPrecision, cost.precisionProcess)
  return { ...cost, qty, total: moneyProduct(cost.unitPrice, qty) }
}

/**
 * Keeps the text as typed, so that a half-typed number survives in the field. A text that is no
 * number counts as 0 in the total: "2.5" with a quantity of 3 gives 7.5, "1.2.3" gives 0.
 */
export const unitPriceChanged = (cost: CostDetail, unitPrice: string): CostDetail => ({
  ...cost,
  unitPrice,
  total: moneyProduct(unitPrice, cost.qty),
})

const unitCheck = toastWhen<CostDetail>((cost) => !cost.uomId, '请选择计量单位')

/**
 * The price is tested by its value, so a typed "0" is refused here, while the isFilled tests of
 * the service sheet accept one.
 */
export const materialCostChecks = [
  toastWhen<CostDetail>((cost) => !cost.materialName, '请选择/填写物料名称'),
  unitCheck,
  toastWhen<CostDetail>((cost) => !numberOf(cost.unitPrice), '请填写预计单价'),
]

export const serviceCostChecks = [
  toastWhen<CostDetail>((cost) => !cost.serviceItemId, '请选择标准服务/费用项'),
  toastWhen<CostDetail>((cost) => !cost.costDes, '请填写费用项描述'),
  unitCheck,
  toastWhen<CostDetail>((cost) => !isFilled(cost.decimalfield), '请填写预计工作量'),
  toastWhen<CostDetail>((cost) => !isFilled(cost.amountfield), '请填写预计费用'),
]

/**
 * Workload and amount are passed on as they were typed. The sheet's costDes becomes the name of
 * the service, and its description the serviceDesc.
 */
export const serviceEntry = (cost: CostDetail, key: string): OutsourceEntry => ({
  entryType: 'service',
  key,
  serviceItemId: cost.serviceItemId,
  serviceItemName: cost.serviceItemName,
  serviceName: cost.costDes,
  serviceUnitId: cost.uomId,
  serviceWorkload: cost.decimalfield,
  serviceAmount: cost.amountfield,
  serviceDesc: cost.description,
})

/**
 * Unlike the service figures, the price goes out as a number; the amount is the total already
 * reckoned on the sheet.
 */
export const materialEntry = (cost: CostDetail, key: string): OutsourceEntry => ({
  entryType: 'material',
  key,
  itemId: cost.itemsId,
  itemName: cost.materialName,
  uomId: cost.uomId,
  uomName: cost.uomName,
  qty: cost.qty,
  price: numberOf(cost.unitPrice),
  amount: cost.total,
  description: cost.description,
})
