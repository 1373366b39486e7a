/*
 * Finds assets and locations, describes the form fields of an asset category, and creates assets.
 * What is sent for a new asset passes through asKept, which brings dates into one form, and
 * checkAsset, which refuses bad entries, before addAsset stores it. These functions are exported
 * so that other operations can create and change assets under the same rules. A search without a
 * hit can answer with a template read from the serial number, which is not a stored asset.
 */
import type { Data } from '../../data'
import { categories, categoryNumbered } from '../../data/objects/categories'
import type { Asset } from '../../data/objects/places'
import { id, nextId, words, type Language, type Words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, searched, type Call } from '../../operation'
import { among, pageOf } from '../lists'
import { assetRecord, assetRow, locationRow, matches } from './records'

/** The maker of the pumps prints "PM" and the day of production at the start of every serial number. */
const templateFor = (code: string, language: Language) => {
  // Takes the six digits after "PM": "PM240315-07" gives "240315". Text that does not begin this
  // way has no template.
  const made = /^PM(\d{6})/.exec(code)?.[1]
  const pumps = categoryNumbered('PUMP')
  if (!made) return []
  return [
    {
      createAsset: 'Y',
      assetCategoryId: pumps.id,
      assetCategoryName: pumps.name[language],
      assetCategoryNumber: pumps.number,
      assetName: words('离心泵', 'Centrifugal Pump')[language],
      assetModel: 'CP-200',
      assetNameplate: '',
      creatAssetPd: made,
      creatAssetEd: '',
      ownerType: 'OWN',
    },
  ]
}

/**
 * Fields beyond those named here are allowed, and addAsset keeps them in the asset's more.
 */
export interface NewAsset extends Record<string, unknown> {
  assetClassId: string
  name: string
  assetModel: string
  nameplate: string
  serialNumber: string
  mapLocation: object
}

/** Times are sent in several forms and kept in one. */
export const asKept = <Value>(sent: Value) =>
  JSON.parse(
    JSON.stringify(sent).replace(
      /"(\d{4})[-/](\d\d)[-/](\d\d)( [\d:]{8})?"/g,
      (_, year, month, day, time = ' 00:00:00') => `"${year}-${month}-${day}${time}"`,
    ),
  ) as Value

/**
 * Throws at the first rule that is broken and changes nothing. The stored asset is passed when one
 * is being changed, so that its own serial number does not count as a duplicate. An empty serial
 * number is not compared, so many assets may lack one.
 */
export const checkAsset = (data: Data, { assetClassId, name, serialNumber }: Partial<NewAsset>, stored?: Asset) => {
  if (!categories.some((category) => category.id === assetClassId))
    throw new Refusal('资产类别不存在', 'There is no such category of equipment')
  if (!name?.trim()) throw new Refusal('请填写设备名称', 'The name of the equipment is missing')
  if (serialNumber && data.assets.some((asset) => asset !== stored && asset.more?.serialNumber === serialNumber)) {
    throw new Refusal('序列号已存在', 'This serial number exists already')
  }
}

export const addAsset = ({ data, user, sent }: Call<NewAsset>) => {
  // A date such as "2024/03/05" becomes "2024-03-05 00:00:00" here. That would also change a
  // serial number of this shape, so the check and the stored serialNumber use what was sent.
  const { assetClassId, name = '', assetModel, nameplate, mapLocation, ...more } = asKept(sent)
  checkAsset(data, sent)
  const member = data.members.find(({ personId }) => personId === user.id)
  // Number and nameplate follow from how many assets there are: with 12 stored, the new one is
  // A-9013 and, unless a nameplate was sent, CB-A-0013.
  const n = data.assets.length + 1
  // The site is that of the user's work centre, or the first site if none is found. Location '0'
  // means that the asset stands nowhere yet. The fields of mapLocation are laid flat into more.
  const asset: Asset = {
    id: nextId('assets', data.assets),
    number: `A-${9000 + n}`,
    nameplate: nameplate || `CB-A-${String(n).padStart(4, '0')}`,
    name: words(name, name),
    parentId: '0',
    locationId: '0',
    siteId: data.workCentres.find((centre) => centre.id === member?.workCentreId)?.siteId ?? data.sites[0]!.id,
    classId: id('classes', 1),
    categoryId: assetClassId,
    icon: 'pump',
    model: assetModel ?? '',
    more: { ...more, ...mapLocation, serialNumber: sent.serialNumber },
  }
  data.assets.push(asset)
  return asset
}

const area = 'tova_assets'

/** Assets by id and by code, their fields, and new ones. */
export const operations = [
  get(area, 'getAssetDetailOne', ['id', 'number', 'nameplate', 'diy'], ({ data, user, sent }) => {
    const asked = (['id', 'number', 'nameplate'] as const).filter((key) => sent[key])
    // All keys that were sent must match the same asset. The length check is needed because every
    // is true for an empty list, and a call without keys would otherwise get the first asset.
    const asset = asked.length ? data.assets.find((each) => asked.every((key) => each[key] === sent[key])) : undefined
    return asset ? assetRecord(data, asset, user.language) : null
  }),

  get(area, 'getAssetSearchPage', ['siteId', 'permType', 'woId', ...searched], ({ data, user, sent }) => {
    const found = data.assets.filter((asset) => among(sent.siteId, asset.siteId) && matches(asset, sent.keywords))
    const rows = found.map((asset) => assetRow(data, asset, user.language))
    // The template takes the place of rows only when nothing was found, and it is paged like them.
    return pageOf<object>(rows.length ? rows : templateFor(sent.keywords ?? '', user.language), sent)
  }),

  get('tova_base_data', 'getLocationPage', ['siteId', 'permType', ...searched], ({ data, user, sent }) =>
    pageOf(
      data.locations
        .filter((place) => among(sent.siteId, place.siteId) && matches(place, sent.keywords))
        .map((place) => locationRow(data, place, user.language)),
      sent,
    ),
  ),

  get('tova_setup', 'getInterfaceTempToAssetsFormApi', ['distrType', 'distrObj'], ({ user, sent }) => ({
    fieldRowDTOList: categories
      .find((category) => category.id === sent.distrObj)
      ?.fields.map(([fieldKey, label, fieldValueType, { enumValue = {}, ...more } = {}], n) => ({
        id: id('assetFields', n + 1),
        fieldKey,
        fieldName: label[user.language],
        fieldValueType,
        fieldVisible: 'Visible',
        enumValue: Object.fromEntries(
          Object.entries(enumValue as Record<string, Words>).map(([code, name]) => [code, name[user.language]]),
        ),
        ...more,
      })),
  })),

  post<NewAsset>(area, 'addAssetApi', (call) => addAsset(call).id),
]
