/*
 * Holds the fixed asset categories with the fields that each one carries, and finds the category
 * of a given asset. The longer field list is built from the shorter one, so a change to the
 * general fields reaches every category here. An asset's own category id decides first; its icon
 * is the fallback.
 */
import { id, words, type Words } from '../values'
import type { Asset } from './places'

/**
 * The optional fourth entry holds further attributes of the field, such as the table that a
 * BASEDATA field draws on.
 */
type Field = [key: string, label: Words, type: string, more?: Record<string, unknown>]

/** A kind of asset, with the fields that its assets have. */
export interface Category {
  id: string
  number: string
  name: Words
  parentId: string
  fields: Field[]
}

const required = { fieldRequired: 'Required' }

const general: Field[] = [
  ['name', words('设备名称', 'Name'), 'TEXT', required],
  ['assetModel', words('规格型号', 'Model'), 'TEXT'],
  ['serialNumber', words('序列号', 'Serial number'), 'TEXT'],
  ['nameplate', words('标签号', 'Nameplate'), 'TEXT'],
  ['productionDate', words('生产日期', 'Made on'), 'DATE'],
  ['assetBrand', words('品牌', 'Brand'), 'TEXT', { fieldVisible: 'Invisible' }],
]

const units = {
  YEAR: words('年', 'Years'),
  MONTH: words('月', 'Months'),
  WEEK: words('周', 'Weeks'),
  DAY: words('天', 'Days'),
}

/**
 * The general fields come first, so pumps show them before their own.
 */
const pump: Field[] = [
  ...general,
  [
    'ownerCompanyId',
    words('所属客户', 'Owner'),
    'BASEDATA',
    { baseDataType: 'bd_customer', baseFieldKey: 'ownerCompanyName', fieldLogo: 'tova_owner_company' },
  ],
  ['assetWarrantyTermsList.warrantyDuration', words('保修时长', 'Warranty'), 'NUMBER'],
  ['assetWarrantyTermsList.warrantyUniTofTime', words('保修单位', 'Warranty unit'), 'ENUM', { enumValue: units }],
  ['assetWarrantyTermsList.effectiveStartDate', words('保修开始日期', 'Warranty from'), 'DATE'],
  ['commissionedTime', words('投运时间', 'In service since'), 'DATETIME'],
  ['standbyFlag', words('备用设备', 'Standby'), 'CHECKBOX'],
  [
    'mapLocationId',
    words('地图位置', 'Place on the map'),
    'BASEDATA',
    { baseDataType: 'tova_map_locations', baseFieldKey: 'mapLocationName' },
  ],
]

/**
 * A parent is given by the n of its row, with 0 for none: Pumps pass 1 and get the id of General
 * Equipment as parentId, while Meters pass 0 and get '0'.
 */
const row = (n: number, number: string, name: Words, parent: number, fields: Field[]): Category => ({
  id: id('assetCategories', n),
  number,
  name,
  parentId: parent ? id('assetCategories', parent) : '0',
  fields,
})

export const categories = [
  row(1, 'GEN', words('通用设备', 'General Equipment'), 0, general),
  row(2, 'PUMP', words('泵', 'Pumps'), 1, pump),
  row(3, 'METER', words('仪表', 'Meters'), 0, general),
]

const byIcon: Record<string, string> = { pump: 'PUMP', gauge: 'METER' }

/**
 * Expects a number from the list above. The assertion checks nothing at run time, so another
 * number would give undefined.
 */
export const categoryNumbered = (number: string) => categories.find((each) => each.number === number)!

/**
 * An id that is missing or matches no category falls through to the icon: 'gauge' gives METER, and
 * an icon without an entry, such as 'fan', gives GEN.
 */
export const categoryOf = (asset: Asset) =>
  categories.find((each) => each.id === asset.categoryId) ?? categoryNumbered(byIcon[asset.icon] ?? 'GEN')
