import { configuredMember, fieldLabel } from '../configured-fields'
import { compareIds, hasId } from '../ids'
import type { StoreroomRow } from '../stock/records'
import { noStoreroom } from '../stock/storerooms'
import type { Text } from '../texts'
import type { PriceList } from './picked'

/** An entry of a type's lists of storerooms, price lists or statuses. */
interface Listed {
  'fbasedataid.id': string
  'fbasedataid.name': string
  'fbasedataid.number'?: Text
  'fbasedataid.isopenlocation'?: boolean
}

const codes = [
  'tova_warehouse_type',
  'tova_pd_ctl',
  'tova_base_type',
  'tova_input_source_ctl',
  'tova_return_source_ctl',
  'tova_warehouse_input',
  'tova_item_input_ctl',
  'tova_item_return_ctl',
  'tova_return_type.id',
  'tova_return_type.tova_item_return_ctl',
  'tova_structure_ctl',
  'tova_r_structure_ctl',
  'tova_input_return_ctl',
  'tova_same_as_input',
  'tova_rp_asset_handle',
  'tova_r_rp_asset_hd',
] as const
const switches = ['tova_text_item', 'tova_r_text_item', 'tova_wcp_warehouse', 'tova_r_wcp_warehouse'] as const
const storeroomLists = ['tova_warehouse', 'tova_return_warehouse', 'tova_rp_asset_wh', 'tova_r_rp_asset_wh'] as const
const otherLists = ['tova_price_list', 'tova_rp_asset_ts', 'tova_r_rp_asset_ts'] as const

/** A row of the form "tova_wo_material_types". A list that the type leaves empty may come as an empty text. */
export type WoMaterialType = { id: string; name: string } & Partial<
  Record<(typeof codes)[number], Text> &
    Record<(typeof switches)[number], boolean | ''> &
    Record<(typeof storeroomLists | typeof otherLists)[number], Listed[] | '' | null>
>

export const materialTypeFields = [
  'id,name,number',
  ...codes,
  ...switches,
  ...[...storeroomLists, ...otherLists].flatMap((list) =>
    ['id', 'name', 'number'].map((field) => `${list}.fbasedataid.${field}`),
  ),
  ...storeroomLists.map((list) => `${list}.fbasedataid.isopenlocation`),
].join(',')

/** A field that the company has added to the lines of a type. Its lists name stages; "1" is the entry. */
export interface TypeField {
  /** The member of a line that holds its value. */
  fieldLogo: string
  fieldLabel?: Text
  fieldName?: Text
  fieldValueType?: Text
  fieldDefault?: Text
  fieldsVisible?: Text
  fieldsRequired?: Text
  /** The stages at which it is locked. */
  fieldsAvailable?: Text
  tips?: Text
  assistInput?: Text
  fieldRowValueList?: { id: string; lineName: string }[] | null
}

export interface LineField extends TypeField {
  value: string
  listId?: string
  fieldRequired: 'Required' | 'Optional'
}

/** The fields that a new line asks for. */
export const entryFields = (fields: readonly TypeField[]): LineField[] =>
  fields
    .filter(({ fieldsVisible, fieldsAvailable }) => fieldsVisible?.includes('1') && !fieldsAvailable?.includes('1'))
    .map((field) => ({
      ...field,
      value: field.fieldDefault ?? '',
      fieldRequired: field.fieldsRequired?.includes('1') ? 'Required' : 'Optional',
    }))

/** The fields in which a saved line holds something. */
export const filledFields = (fields: readonly TypeField[], line: object) =>
  fields
    .filter(({ fieldLogo }) => configuredMember(line, fieldLogo))
    .map((field) => ({ name: fieldLabel(field), value: String(configuredMember(line, field.fieldLogo)) }))

const entries = (list: Listed[] | '' | null | undefined): StoreroomRow[] =>
  (list || []).map((entry) => ({
    id: entry['fbasedataid.id'],
    name: entry['fbasedataid.name'],
    number: entry['fbasedataid.number'],
    isopenlocation: entry['fbasedataid.isopenlocation'],
  }))

const idsOf = (rows: readonly { id: string }[]) => rows.map(({ id }) => id).join(',')
export const sortedIds = (rows: readonly { id: string }[]) => idsOf(rows.toSorted((a, b) => compareIds(a.id, b.id)))

/** The storerooms that the user has to do with. */
export interface UserStorerooms {
  /** Those of his work centres, joined by ",". */
  userWarehouseIds: string
  /** Those that he carries along. */
  onhandInvList: readonly StoreroomRow[]
}

export const workCentreStorerooms = (centres: readonly { locations?: { warehouseId?: Text }[] | null }[] = []) => {
  const ids = centres.flatMap(({ locations }) => locations ?? []).map(({ warehouseId }) => warehouseId)
  return [...new Set(ids.filter(hasId))].join(',')
}

/** The storerooms that an issue type allows: ids joined by ",", `noStoreroom`, or "" for any. */
export const allowedStorerooms = (type: WoMaterialType, user: UserStorerooms) => {
  if (type.tova_input_source_ctl !== 'WAREHOUSE') return ''
  const byKind: Record<string, string> = {
    WORKCENTER: user.userWarehouseIds,
    WAREHOUSE: sortedIds(entries(type.tova_warehouse)),
    MOBIL: idsOf(user.onhandInvList),
  }
  return byKind[type.tova_warehouse_type ?? ''] || noStoreroom
}

/** "01": a line needs a storeroom; "02": it may have one; "03": it has none. */
export const storeroomRule = (type: WoMaterialType) => type.tova_warehouse_input || '02'

/** The storerooms that a return type names. */
const returnStorerooms = (type: WoMaterialType | undefined, user: UserStorerooms) => [
  ...entries(type?.tova_return_warehouse),
  ...(type?.tova_r_wcp_warehouse ? user.onhandInvList : []),
]

/** What a type asks of its lines, in one direction and for one user. */
export interface TypeRules {
  type: WoMaterialType
  /** Where materials come from: "", "ALL", "WAREHOUSE", "PRICE_LIST", "REWORK" or "NO_SHOW". */
  source: string
  /** Lines of free text may be added. */
  textFlag: boolean
  warehouseInputCode: string
  warehouseIds: string
  /** Storerooms that are never offered, joined by ",". */
  onhandInvIds: string
  priceLists: PriceList[]
  pdDateCtl: string
  /** Whether issue lines name a part that comes back: "REQUIRED", "NOT_REQUIRED", "ITEM_ATT" or "". */
  inputReturnCtl: string
  /** Rework parts go into the structure of the task's asset, or come out of it. */
  followsStructure: boolean
  /** Where the lines of a return go, and where the parts go that come back with an issue. */
  returnInvList: StoreroomRow[]
  inputReturnInvList: StoreroomRow[]
  /** What may become of a replaced asset: the codes of its handling, its storerooms, its statuses. */
  rpAssetHandleConfig: string[]
  rpAssetWh: StoreroomRow[]
  rpAssetTs: { id: string; name: string }[]
  extendedFields: LineField[]
}

export const typeRules = (
  type: WoMaterialType,
  issuing: boolean,
  user: UserStorerooms,
  { fields = [], linkedType }: { fields?: readonly TypeField[]; linkedType?: WoMaterialType } = {},
): TypeRules => {
  const source = (issuing ? type.tova_input_source_ctl : type.tova_return_source_ctl) || ''
  const inputReturnCtl = type.tova_input_return_ctl || ''
  const exchanges = ['REQUIRED', 'NOT_REQUIRED', 'ITEM_ATT'].includes(inputReturnCtl)
  const fixesReturns = !issuing && source === 'ALL' && entries(type.tova_return_warehouse).length > 0
  return {
    type,
    source,
    textFlag: !!(issuing ? type.tova_text_item : type.tova_r_text_item),
    warehouseInputCode: storeroomRule(type),
    // Who exchanges a part on the spot takes the new one from what he carries.
    warehouseIds: (issuing && allowedStorerooms(type, user)) || (exchanges ? idsOf(user.onhandInvList) : ''),
    onhandInvIds: issuing && !type.tova_wcp_warehouse ? idsOf(user.onhandInvList) : '',
    priceLists: source === 'PRICE_LIST' ? entries(type.tova_price_list) : [],
    pdDateCtl: (issuing && type.tova_pd_ctl) || 'NONE',
    inputReturnCtl,
    followsStructure: (issuing ? type.tova_structure_ctl : type.tova_r_structure_ctl) === 'ASSET_STRUCTURE',
    returnInvList: fixesReturns ? returnStorerooms(type, user) : [],
    inputReturnInvList: returnStorerooms(linkedType, user),
    rpAssetHandleConfig: ((issuing ? type.tova_rp_asset_handle : type.tova_r_rp_asset_hd) ?? '')
      .split(',')
      .filter(Boolean),
    rpAssetWh: entries(issuing ? type.tova_rp_asset_wh : type.tova_r_rp_asset_wh),
    rpAssetTs: entries(issuing ? type.tova_rp_asset_ts : type.tova_r_rp_asset_ts),
    extendedFields: entryFields(fields),
  }
}

/** Whether the lines entered under one type hold under the next as well. */
export const linesMayStay = (before: TypeRules | undefined, next: TypeRules, issuing: boolean, lineCount: number) => {
  if (!before) return true
  if (before.inputReturnCtl !== next.inputReturnCtl) return false
  if (!lineCount || before.type.id === next.type.id) return true
  if (before.extendedFields.length || next.extendedFields.length || before.textFlag !== next.textFlag) return false
  const source = next.source || 'ALL'
  if (source !== (before.source || 'ALL')) return false
  if (source === 'ALL') return true
  if (!issuing) return false
  if (source === 'PRICE_LIST') return sortedIds(before.priceLists) === sortedIds(next.priceLists)
  if (source !== 'WAREHOUSE') return source === 'NO_SHOW'
  const kindOf = ({ type }: TypeRules) => type.tova_warehouse_type || ''
  return kindOf(before) === kindOf(next) && before.warehouseIds === next.warehouseIds
}
