/*
 * Seeds the kinds of material lines that a task can have, together with the price lines and
 * tracked parts that some of them draw on. A type is mostly data: flat controls, lists of ids and
 * extra fields, which the form of material types later unfolds into rows. The ids are the link
 * between the tables, so price lists and statuses are defined once at the top and reused below.
 */
import { storeroomId } from '../stock/stock'
import { text } from '../texts'
import { id, words, type Words } from '../values'
import { materialId, unitId } from './materials'

/** A field that the company has added to the lines of a material type. */
export interface LineField {
  /**
   * The key of the field, as opposed to the label that people read.
   */
  fieldLogo: string
  fieldLabel: string
  fieldValueType: 'TEXT' | 'LIST' | 'MultipleList'
  /**
   * The options of a "LIST" or "MultipleList" field; the seeded "TEXT" field has none.
   */
  values?: string[]
  required?: boolean
  scan?: boolean
}

export interface MaterialType {
  id: string
  number: string
  name: Words
  /** Its controls, under the names in which the app reads them. */
  controls: Record<string, string | boolean>
  /** The controls that list storerooms, price lists or statuses: their ids. */
  lists: Record<string, string[]>
  /**
   * Empty for every seeded type except number 3.
   */
  fields: LineField[]
}

/**
 * An entry of a price list: a material or a service, with the unit it is charged in.
 */
export interface PriceLine {
  id: string
  priceListId: string
  number: string
  name: Words
  /** "0" for a service. */
  materialId: string
  unitId: string
}

/** A part that is tracked piece by piece, as an asset, through fitting and repair. */
export interface ReworkPart {
  id: string
  number: string
  name: Words
  /**
   * The kind of material it is; several pieces can share one, as two of the seeded parts do with
   * M-3004.
   */
  materialId: string
  /** The asset that it is while it is built in; "0" for a spare. */
  assetId: string
  /**
   * "OUT" while it is built into an asset, "IN" for a spare.
   */
  warehouseStatus: 'IN' | 'OUT'
}

/**
 * Exported because the form of material types looks up the names behind these ids.
 */
export const removedStatuses = [
  { id: id('removedStatuses', 1), number: 'REPAIR', name: words('待维修', 'To be repaired') },
  { id: id('removedStatuses', 2), number: 'SCRAP', name: words('待报废', 'To be scrapped') },
]

/**
 * Both the type "Price List" and the price lines refer to these ids; a list known to only one side
 * would have no lines or never be offered.
 */
const [standardPrices, agreedPrices] = [id('forms', 401), id('forms', 402)]

/** A company that keeps things simple has one type for each direction. */
export const seedMaterialTypes = (simple: boolean): MaterialType[] => {
  // The one number gives both id and code: 1 becomes "01", 11 stays "11".
  const row = (n: number, name: Words, controls: MaterialType['controls'], lists = {}, fields: LineField[] = []) => ({
    id: id('materialTypes', n),
    number: String(n).padStart(2, '0'),
    name,
    controls,
    lists,
    fields,
  })
  // Spread first into the controls of every issuing type, so that a type can add to these or
  // override them.
  const issue = { tova_base_type: 'INPUT', tova_item_input_ctl: 'INV_TO_WO', tova_wcp_warehouse: true }
  const giveBack = { tova_base_type: 'RETURN', tova_item_return_ctl: 'WO_TO_INV' }
  // Ids of storerooms, not their numbers, because the form finds its entries by id.
  const returnTo = [storeroomId('WH-09'), storeroomId('WH-03')]
  const statuses = removedStatuses.map((status) => status.id)

  // Types 1 and 11 exist in every company, and the seeded demands and returns rely on that: they
  // refer to just these two.
  const usual = [
    row(1, words('领用', 'Issue'), { ...issue, tova_input_source_ctl: 'ALL', tova_text_item: !simple }),
    row(
      11,
      words('退料', 'Return'),
      { ...giveBack, tova_return_source_ctl: 'ALL', tova_warehouse_input: '01' },
      { tova_return_warehouse: returnTo },
    ),
  ]
  if (simple) return usual
  // "Exchange" points to type 11 for the part that comes back, and repeats that type's return
  // control under a dotted name; both must stay in step. The handling codes NONE and INV of the
  // rework types are those that the choices name.
  return [
    ...usual,
    row(2, words('以旧换新', 'Exchange'), {
      ...issue,
      tova_input_source_ctl: 'ALL',
      tova_warehouse_input: '01',
      tova_input_return_ctl: 'ITEM_ATT',
      tova_same_as_input: 'REQUIRED',
      'tova_return_type.id': id('materialTypes', 11),
      'tova_return_type.tova_item_return_ctl': giveBack.tova_item_return_ctl,
    }),
    row(
      3,
      words('班组库领用', 'From Crew Store'),
      {
        ...issue,
        tova_input_source_ctl: 'WAREHOUSE',
        tova_warehouse_type: 'WORKCENTER',
        tova_warehouse_input: '01',
        tova_pd_ctl: 'OPTIONAL',
      },
      {},
      [
        {
          fieldLogo: 'tova_ext_use',
          fieldLabel: text('用途', 'Purpose'),
          fieldValueType: 'LIST',
          values: [text('抢修', 'Urgent repair'), text('保养', 'Service')],
          required: true,
        },
        {
          fieldLogo: 'tova_ext_side',
          fieldLabel: text('部位', 'Where'),
          fieldValueType: 'MultipleList',
          values: [text('驱动端', 'Drive end'), text('自由端', 'Free end')],
        },
        {
          fieldLogo: 'tova_ext_tag',
          fieldLabel: text('领料牌号', 'Number of the picking tag'),
          fieldValueType: 'TEXT',
          scan: true,
        },
      ],
    ),
    row(
      4,
      words('价目表', 'Price List'),
      { ...issue, tova_input_source_ctl: 'PRICE_LIST', tova_warehouse_input: '03' },
      { tova_price_list: [standardPrices, agreedPrices] },
    ),
    row(
      5,
      words('返修件换装', 'Fit Rework Part'),
      {
        ...issue,
        tova_input_source_ctl: 'REWORK',
        tova_text_item: true,
        tova_structure_ctl: 'ASSET_STRUCTURE',
        tova_rp_asset_handle: ',NONE,INV,',
      },
      { tova_rp_asset_wh: returnTo, tova_rp_asset_ts: statuses },
    ),
    row(
      12,
      words('返修件送修', 'Send for Rework'),
      {
        ...giveBack,
        tova_return_source_ctl: 'REWORK',
        tova_r_text_item: true,
        tova_r_structure_ctl: 'ASSET_STRUCTURE',
        tova_r_rp_asset_hd: 'INV',
      },
      { tova_r_rp_asset_wh: [storeroomId('WH-09')] },
    ),
  ]
}

export const seedPriceLines = (): PriceLine[] => {
  // The unit is typed by the parameter of unitId, so a misspelt unit fails to compile.
  const rows: [list: string, name: Words, material: string, unit: Parameters<typeof unitId>[0]][] = [
    [standardPrices, words('轴承（含安装）', 'Bearing, fitted'), 'M-1001', 'pcs'],
    [standardPrices, words('液压软管（现场压接）', 'Hose, crimped on site'), 'M-2006', 'm'],
    [standardPrices, words('激光对中', 'Laser alignment'), '', 'h'],
    [agreedPrices, words('机械密封（协议价）', 'Mechanical seal, agreed price'), 'M-1002', 'set'],
    [agreedPrices, words('油滤芯（协议价）', 'Oil filter, agreed price'), 'M-2004', 'pcs'],
  ]
  // A service has an empty material and gets "0" without a lookup, since materialId throws on a
  // number it does not know. Numbers run from PL-101 for the first row to PL-105 for the last.
  return rows.map(([priceListId, name, material, unit], n) => ({
    id: id('priceLines', n + 1),
    priceListId,
    number: `PL-${101 + n}`,
    name,
    materialId: material ? materialId(material) : '0',
    unitId: unitId(unit),
  }))
}

/**
 * Needs the seeded assets, because a part that is built in is tied to its asset by id.
 */
export const seedReworkParts = (assets: { id: string; number: string }[]): ReworkPart[] => {
  const rows: [name: Words, material: string, asset?: string][] = [
    [words('修复柱塞泵', 'Overhauled Piston Pump'), 'M-3004'],
    [words('修复电机', 'Rewound Motor'), 'M-3003'],
    [words('主油泵', 'Main Oil Pump'), 'M-3004', 'A-1002'],
    [words('主电机', 'Main Motor'), 'M-3003', 'A-1003'],
  ]
  // The third row names A-1002 and becomes RP-0003, "OUT", with the id of that asset; the first
  // names none and becomes RP-0001, "IN", with "0".
  return rows.map(([name, material, asset], n) => ({
    id: id('reworkParts', n + 1),
    number: `RP-${String(n + 1).padStart(4, '0')}`,
    name,
    materialId: materialId(material),
    assetId: assets.find(({ number }) => number === asset)?.id ?? '0',
    warehouseStatus: asset ? 'OUT' : 'IN',
  }))
}
