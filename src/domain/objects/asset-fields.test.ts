/*
 * Checks how an asset's fields are shown, filled into a form, tested for completeness and sent,
 * and when a warranty ends. The tests build small category templates with `field` and share an
 * owner row, a map point row and a filled point. Form tests pass their template through
 * `formFields` first, since `lacksRequired` and `assetCreateRequest` work on its result.
 */
import { expect, test } from 'vitest'
import {
  assetCreateRequest,
  formFields,
  lacksRequired,
  noMapLocation,
  shownFields,
  warrantyEnd,
  type AssetFieldRow,
} from './asset-fields'

const field = (fieldKey: string, fieldValueType: string, more: AssetFieldRow = {}): AssetFieldRow => ({
  fieldKey,
  fieldName: fieldKey,
  fieldValueType,
  fieldVisible: 'Visible',
  ...more,
})
/**
 * The `fieldLogo` lets `formFields` offer the owner here, and `baseFieldKey` tells `shownFields`
 * where the record holds the name.
 */
const owner = field('ownerCompanyId', 'BASEDATA', { baseFieldKey: 'ownerCompanyName', fieldLogo: 'tova_owner_company' })
const point = field('mapLocationId', 'BASEDATA', { baseDataType: 'tova_map_locations' })
const mapLocation = { ...noMapLocation, mapLocationLat: 28.2, mapLocationLng: 112.9, mapLocationName: 'Gate' }

// A month counts 30 days and the first day is included: 60 days from 1 January 2024 reach 1 March,
// so the last day is 29 February. A year goes by the calendar. An unknown unit, a duration that is
// no positive number or an empty start gives no end.
test.each([
  ['2', 'MONTH', '2024-01-01', '2024/02/29 23:59:59'],
  ['1', 'YEAR', '2024/03/15 00:00:00', '2025/03/14 23:59:59'],
  ['1', 'YEAR', '2024-02-29', '2025/02/28 23:59:59'],
  ['1', 'WEEK', '2024-03-15', '2024/03/21 23:59:59'],
  [10, 'DAY', '2024-03-15', '2024/03/24 23:59:59'],
  ['1', '0', '2024-03-15', undefined],
  ['one', 'YEAR', '2024-03-15', undefined],
  ['', 'YEAR', '2024-03-15', undefined],
  ['1', 'YEAR', '', undefined],
])('A warranty of %s %s from %s ends %s', (duration, unit, start, end) => {
  expect(warrantyEnd(duration, unit, start)).toBe(end)
})

test('An asset shows what its category makes visible, each value in its way', () => {
  const template = [
    owner,
    field('state', 'ENUM', { enumValue: { A: 'Active' } }),
    field('checked', 'DATE'),
    field('assetWarrantyTermsList.warrantyUniTofTime', 'ENUM'),
    field('parts.name', 'TEXT'),
    field('secret', 'TEXT', { fieldVisible: 'Invisible' }),
    field('', 'TEXT'),
  ]
  const record = {
    ownerCompanyId: '7',
    ownerCompanyName: 'Acme',
    state: 'A',
    checked: '2024-05-01 08:00:00',
    assetWarrantyTermsList: [{ warrantyUniTofTime: 'MONTH' }],
    parts: [],
  }
  // Seven rows give five values, as the invisible row and the one without a key drop out. The
  // empty `parts` list still yields ''.
  expect(shownFields(template, record).map(({ value }) => value)).toEqual(['Acme', 'A', '2024-05-01', '月', ''])
})

test('A form takes the seed, else the default, the offered owner and an only option', () => {
  const template = [
    field('name', 'TEXT', { fieldDefault: 'Pump' }),
    field('made', 'DATE'),
    field('kind', 'ENUM', { enumValue: { K: 'Only' } }),
    owner,
    field('safe', 'CHECKBOX', { fieldRequired: 'Required', fieldDefault: 0 }),
  ]
  const filling = { mapLocation, owner: { id: '7', name: 'Acme' }, choosesOnlyOption: true }
  const fields = formFields(template, { made: '2024-03-15 00:00:00' }, filling)
  expect(fields).toMatchObject([
    { value: 'Pump' },
    { value: '2024-03-15' },
    { value: 'K', nameValue: 'Only' },
    { value: '7', nameValue: 'Acme' },
    { value: 0 },
  ])
  // The 0 of `safe` is a value to the form, yet a required switch that is off counts as missing.
  // Without that field nothing is lacking.
  expect([lacksRequired(fields), lacksRequired(fields.slice(0, -1))]).toEqual([true, false])
})

test('The point of the last asset goes along only where the form shows it', () => {
  const sent = (...template: AssetFieldRow[]) =>
    assetCreateRequest({ assetClassId: '1' }, formFields(template, {}, { mapLocation }), mapLocation)
  // Both days are sent as null even though the template has neither.
  expect(sent(point)).toEqual({ diy: 1, assetClassId: '1', mapLocation, productionDate: null, receivedDate: null })
  expect(sent(field('name', 'TEXT')).mapLocation).toEqual(noMapLocation)
})
