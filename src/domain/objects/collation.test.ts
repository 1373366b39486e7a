import { expect, test } from 'vitest'
import { formFields, lacksRequired, noMapLocation } from './asset-fields'
import { backupsByPlace } from './backups'
import { collationRequest } from './collation'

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
  expect(collationRequest({ woId: '8', woopId: '9' }, asset, fields, noMapLocation)).toEqual({
    ...asset,
    note: 1,
    woopId: '9',
    diy: 1,
    mapLocation: noMapLocation,
  })
  expect(fields.slice(0, 2).map((field) => lacksRequired([field]))).toEqual([false, true])
})

test('tells places apart whose ids differ only in the nineteenth figure', () => {
  const rows = ['2', '1', '2'].map((last, at) => ({
    id: `${at}`,
    assetId: '1',
    locationId: `168000000000000000${last}`,
  }))
  expect(backupsByPlace(rows).map(({ id, flag }) => `${id} ${flag}`)).toEqual(['1 true', '0 true', '2 false'])
})
