/*
 * Serves two forms: one approves or rejects a proposed solution, the other builds a solution from
 * a price list. For a decision, decisionChecks finds what is lacking and decisionRecord then keeps
 * only the members that fit the answer. A scheme starts from newScheme and holds one list of lines
 * for each entry of schemeTabs; lines are made empty, priced by pricedBy, and summed over the tabs
 * by allTotalAmount. The line functions return new objects and leave their input alone.
 */
import type { Check } from '../ordered-checks'
import type { Text } from '../texts'
import { isFilled, product, sumOf, type Figure } from './amounts'

// Deciding on a solution

export type ProposedLine = Partial<
  Record<'key' | 'itemName' | 'itemNumber' | 'serviceItemName' | 'serviceName' | 'uomName', Text> &
    Record<'qty' | 'price' | 'totalAmount', Figure>
>

export interface SolutionDetail extends Partial<
  Record<'wsInvMaterialData' | 'wsOutMaterialData' | 'wsServiceOtherData', ProposedLine[] | null>
> {
  status?: Text
  totalAmount?: Figure
}

/** Whoever reported the request behind a solution decides; without a request, those who answer for the work. */
export const mayDecide = (query: Partial<Record<string, string>>, userId: string | undefined) =>
  ['', 'null', 'undefined'].includes(query.srReporterId ?? '')
    ? [query.woCenterPeopleIsUser, query.taskCenterPeopleIsUser].includes('true')
    : query.srReporterId === userId

export interface Decision {
  /**
   * '' stands for no choice yet.
   */
  confirmFlag: '' | 'yes' | 'no'
  /** How the equipment comes back after a rejection. */
  receivedMethod: '' | 'present' | 'send'
  sendAddress: string
}

/**
 * `choose` words the request for a field from its label; the mail address has a whole message of
 * its own and goes without it.
 */
export const decisionChecks = (choose: (label: string) => string): Check<Decision>[] => [
  { missing: ({ confirmFlag }) => !confirmFlag, title: choose('LBL_WO_SOLUTION') },
  {
    // The way back is asked for only after a rejection.
    missing: ({ confirmFlag, receivedMethod }) => confirmFlag === 'no' && !receivedMethod,
    title: choose('LBL_ASSET_RECOVERY_MODE'),
  },
  {
    missing: ({ receivedMethod, sendAddress }) => receivedMethod === 'send' && !sendAddress,
    title: 'LBL_PLEASE_ENTER_MAIL_ADDRESS',
  },
]

/**
 * Anything but 'yes' is written as a rejection, an open '' too, so run decisionChecks first. The
 * address goes along only with 'send'; for 'present' the spread of false adds nothing.
 */
export const decisionRecord = (id: string, { confirmFlag, receivedMethod, sendAddress }: Decision) =>
  confirmFlag === 'yes'
    ? { id, status: 'APPROVED' }
    : { id, status: 'REJECTED', receivedMethod, ...(receivedMethod === 'send' && { sendAddress }) }

// Building one from a price list

export interface SchemePriceList {
  id: string
  name: string
  lines?: { itemsId: string; price?: Figure }[] | null
}

/** A line names a material, or in the last tab a type of cost. */
export interface SchemeLine extends Partial<
  Record<'itemsId' | 'itemsName' | 'itemsNumber' | 'typeId' | 'typeName', Text>
> {
  key: string
  qty: number
  uomId: Text
  uomName: Text
  price: Figure
  totalAmount: number
  description: string
}

/**
 * `list` names the member of Scheme that holds the tab's lines. The const assertion keeps those
 * names literal, which lets allTotalAmount index a scheme by them.
 */
export const schemeTabs = [
  {
    list: 'wsMaterialData',
    name: '备件与耗材',
    add: 'LBL_ADD_CONSUMABLE',
    total: 'LBL_CONSUMABLE_TOTAL',
    gap: 'LBL_PLEASE_COMPLETE_CONSUMABLE',
  },
  {
    list: 'wsStandardCostData',
    name: '标准服务',
    add: 'LBL_ADD_SERVICES',
    total: 'LBL_SERVICE_TOTAL',
    gap: 'LBL_PLEASE_COMPLETE_SERVICE',
  },
  {
    list: 'wsOtherCostData',
    name: '其他费用',
    add: 'LBL_ADD_EXPENDSE',
    total: 'LBL_FEE_TOTAL',
    gap: 'LBL_PLEASE_COMPLETE_FEE',
  },
] as const

/**
 * The fallback comes before String, since String(null) would give the text "null". A numeric id
 * such as 12 becomes "12".
 */
export const newScheme = (source: Partial<Record<'woId' | 'woNumber' | 'woopId' | 'woopNumber', unknown>> = {}) => ({
  woId: String(source.woId ?? ''),
  woNumber: String(source.woNumber ?? ''),
  woopId: String(source.woopId ?? ''),
  woopNumber: String(source.woopNumber ?? ''),
  priceListId: '',
  priceListName: '',
  status: 'SUBMITTED',
  name: '',
  wsMaterialData: [] as SchemeLine[],
  wsStandardCostData: [] as SchemeLine[],
  wsOtherCostData: [] as SchemeLine[],
})

export type Scheme = ReturnType<typeof newScheme>

/**
 * The empty price is not filled, so a new line is incomplete until it gets one.
 */
const emptyLine = { qty: 1, uomId: '', uomName: '', price: '', totalAmount: 0, description: '' }

/**
 * Must not carry a typeId, not even an empty one: areComplete tells the two kinds of line apart by
 * whether that member exists.
 */
export const newItemLine = (key: string): SchemeLine => ({
  key,
  itemsId: '',
  itemsName: '',
  itemsNumber: '',
  ...emptyLine,
})

/**
 * Sets typeId even without a type, so that areComplete asks for the type and not for an item and a
 * unit.
 */
export const newOtherLine = (key: string, type?: { id: string; name: string }): SchemeLine => ({
  key,
  typeId: type?.id ?? '',
  typeName: type?.name ?? '',
  ...emptyLine,
})

/**
 * Exact, without rounding to cents: a price of "0.1" and a quantity of 3 give 0.3. A missing price
 * counts as 0.
 */
export const totalled = (line: SchemeLine): SchemeLine => ({ ...line, totalAmount: product(line.price, line.qty) })

/**
 * The first entry for the item decides. An item that the list has without a price loses its old
 * one and totals 0; an item that the list lacks keeps both price and total.
 */
export const pricedBy = (line: SchemeLine, priceList: SchemePriceList | undefined) => {
  const listed = priceList?.lines?.find(({ itemsId }) => itemsId === line.itemsId)
  return listed ? totalled({ ...line, price: listed.price ?? '' }) : line
}

/**
 * An empty list is complete. A quantity of 0 is a gap, and so is a numeric price of 0, but a typed
 * "0" passes as a price.
 */
export const areComplete = (lines: readonly SchemeLine[]) =>
  lines.every(
    (line) => ('typeId' in line ? line.typeId : line.itemsId && line.uomId) && line.qty && isFilled(line.price),
  )

export const allTotalAmount = (scheme: Scheme) => sumOf(schemeTabs.flatMap(({ list }) => scheme[list]))

export const basicChecks: Check<Scheme>[] = [
  { missing: ({ name }) => !name, title: 'LBL_PLEASE_INPUT_WO_SOLUTION_NAME', field: 'basics' },
  {
    // One message covers the work order, its operation member and the price list, whichever is
    // lacking.
    missing: ({ woId, woopId, priceListId }) => !woId || !woopId || !priceListId,
    title: 'LBL_PLEASE_COMPLETE_BASIC_INFORMATION',
    field: 'basics',
  },
]
