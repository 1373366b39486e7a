/*
 * Checks that saving a checked asset changes only what the user changed, and that backups are
 * grouped by place. The save tests follow the real path: `formFields` fills the form from the
 * stored asset, `collationRequest` gathers the values, and `assetBody` folds the "list.member"
 * keys into their lists.
 */
import { expect, test } from 'vitest'
import { assetBody, formFields, lacksRequired, noMapLocation, shownFields } from './asset-fields'
import { backupsByPlace } from './backups'
import { collationRequest } from './collation'

/**
 * The default of 1 exposes a stored value wrongly taken for blank: it would come out as 1.
 */
const row = (fieldKey: string, fieldValueType: string, more = {}) => ({
  fieldKey,
  fieldValueType,
  fieldVisible: 'Visible',
  fieldRequired: 'Required',
  fieldDefault: 1,
  ...more,
})

test('sends a stored 0 and a switch that is off as they are, and the point beside the fields', () => {
  const asset = { id: '4', assetClassId: '2', hours: 0, standby: false, note: '' }
  const template = [
    row('hours', 'NUMBER'),
    row('standby', 'CHECKBOX'),
    row('note', 'TEXT'),
    row('point', 'BASEDATA', { baseDataType: 'tova_map_locations' }),
  ]
  const fields = formFields(template, asset, { mapLocation: noMapLocation })
  // Only the empty `note` takes the default. The asset has an id, so no `sourceWoId` is expected.
  expect(collationRequest({ woId: '8', woopId: '9' }, asset, fields, noMapLocation)).toEqual({
    ...asset,
    note: 1,
    woopId: '9',
    diy: 1,
    mapLocation: noMapLocation,
  })
  expect(fields.slice(0, 2).map((field) => lacksRequired([field]))).toEqual([false, true])
})

/**
 * The stored end differs from the 2026/03/14 that the terms would give, so a needless
 * recalculation would show.
 */
const pump = {
  id: '4',
  assetClassId: '2',
  name: 'Pump',
  made: '2024-03-15 00:00:00',
  standby: true,
  ownerId: '7',
  ownerName: 'Acme',
  assetWarrantyTermsList: [
    {
      id: '1',
      warrantyDuration: 2,
      warrantyUniTofTime: 'YEAR',
      effectiveStartDate: '2024-03-15 00:00:00',
      endDate: '2026-06-30 23:59:59',
    },
    { id: '2', warrantyDuration: 1 },
  ],
}
const warranty = 'assetWarrantyTermsList.warrantyDuration'
const pumpTemplate = [
  row('name', 'TEXT'),
  row('made', 'DATE'),
  row('standby', 'CHECKBOX'),
  row('ownerId', 'BASEDATA', { baseFieldKey: 'ownerName' }),
  row(warranty, 'NUMBER'),
  row('assetWarrantyTermsList.warrantyUniTofTime', 'ENUM', { enumValue: { YEAR: 'Years' } }),
  row('assetWarrantyTermsList.effectiveStartDate', 'DATE'),
]

// Three years from 15 March 2024 end on 14 March 2027. A cleared duration gives no end, so null
// replaces the stored one.
test.each([
  ['nothing', {}, [], '2026-06-30 23:59:59'],
  ['the name', { name: 'Old pump' }, ['name'], '2026-06-30 23:59:59'],
  ['a switch', { standby: 0 }, ['standby'], '2026-06-30 23:59:59'],
  ['the warranty', { [warranty]: '3' }, [warranty], '2027/03/14 23:59:59'],
  ['a warranty that is gone', { [warranty]: '' }, [warranty], null],
])('a stored asset saved with %s changed differs in nothing else', (_what, changes: object, differing, endDate) => {
  const fields = formFields(pumpTemplate, pump, { mapLocation: noMapLocation }).map((field) => ({
    ...field,
    value: field.fieldKey in changes ? changes[field.fieldKey as never] : field.value,
  }))
  const body = assetBody(collationRequest({ woId: '8', woopId: '9' }, pump, fields, noMapLocation), pump)
  const [before, after] = [pump, { ...pump, ...body }].map((asset) => shownFields(pumpTemplate, asset))
  // Values are compared as shown, so a date that the form has cut to its day is no difference.
  expect(
    pumpTemplate.filter((_, at) => before![at]!.value !== after![at]!.value).map(({ fieldKey }) => fieldKey),
  ).toEqual(differing)
  const [, second] = pump.assetWarrantyTermsList
  expect(body.assetWarrantyTermsList).toEqual([expect.objectContaining({ id: '1', endDate }), second])
})

// The empty stored record matters: without a second argument, the blank member would make a new
// entry.
test('an asset without a warranty gets none by an untouched save', () => {
  expect(assetBody({ name: 'Pump', [warranty]: '' }, {})).toEqual({ name: 'Pump' })
})

// Such ids exceed what a number holds exactly, so comparing them as numbers would merge the two
// places. Rows of one place keep their order: 0 before 2.
test('tells places apart whose ids differ only in the nineteenth figure', () => {
  const rows = ['2', '1', '2'].map((last, at) => ({
    id: `${at}`,
    assetId: '1',
    locationId: `168000000000000000${last}`,
  }))
  expect(backupsByPlace(rows).map(({ id, flag }) => `${id} ${flag}`)).toEqual(['1 true', '0 true', '2 false'])
})
