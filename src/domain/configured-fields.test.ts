/*
 * Checks how a task's status decides what a field shows and allows, and how a stored record and
 * its template become form fields.
 */
import { expect, test } from 'vitest'
import { fieldKind, fieldsOfRecord, referenceField, stageOfTask, stageRule, withDescription } from './configured-fields'

// "PAUSE" has no stage of its own and shows what stage 2 shows; "CLOSED" shows what any of the
// three does. Neither requires or allows input.
test.each([
  ['REJECTED', 'Hide Optional true'],
  ['INPRG', 'Visible Required true'],
  ['COMPLETED', 'Hide Optional false'],
  ['PAUSE', 'Visible Optional false'],
  ['CLOSED', 'Visible Optional false'],
])('A field of the work that is locked afterwards, on a task in %s: %s', (status, rule) => {
  const field = { fieldLogo: 'x', fieldsVisible: ',2,', fieldsRequired: '2', fieldsAvailable: '3' }
  // The joined text relies on the order of the members that `stageRule` returns.
  expect(Object.values(stageRule(field, stageOfTask(status))).join(' ')).toBe(rule)
})

test('The description leads; a reference shows its record, and is a text where it has no picker', () => {
  const template = ['contract', 'lost'].map((fieldLogo) => ({ fieldLogo, fieldValueType: 'BASIC_DATA' }))
  const picker = referenceField({ fieldKey: 'tova_contract', baseDataType: 'form', needFields: 'id,number,name' }, 'k')
  // The contract's entry has no name, so its number is shown. The 0 must survive as "0", since
  // only null and undefined count as no value.
  const record = { description: 'Leak', lost: 0, extFieldList: [{ fieldKey: 'tova_contract', id: '9', number: 'C-9' }] }
  const fields = fieldsOfRecord(record, withDescription(template, ''), '2', [picker])
  expect(fields.map((field) => [fieldKind(field), field.value, field.valueText])).toEqual([
    ['text', 'Leak', undefined],
    ['reference', '9', 'C-9'],
    ['text', '0', undefined],
  ])
  expect(picker).toMatchObject({ searchFilters: ['number', 'name'], descKey: 'number', showKey: 'name' })
})
