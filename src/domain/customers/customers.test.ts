/*
 * Pins the rules by which customer data is shown, checked and sent: address texts and gaps, the
 * lead's spelling of the district, main flags, extension values. Plain records go straight into
 * the domain functions. The two tests of extension fields share `field` and `params`, and no test
 * changes them.
 */
import { expect, test } from 'vitest'
import { firstGap } from '../ordered-checks'
import { addressChecks, fromLeadAddress, inDivisions, placeText, toLeadAddress, type Address } from './address'
import { opportunityContacts } from './contact'
import { creationChecks, editBody, newCustomer, withEntry } from './customer'

// A name equal to the one before it is dropped, so 东莞市 appears once. The country is left out only
// when its name is 中国; "China" stays in front.
test.each([
  ['中国', '上海市', '上海市', '闵行区', '上海市闵行区'],
  ['中国', '广东省', '东莞市', '东莞市', '广东省东莞市'],
  ['China', 'Jiangsu', 'Suzhou', 'Wuzhong', 'China Jiangsu Suzhou Wuzhong'],
  ['德国', '萨克森州', '莱比锡', '', '德国萨克森州莱比锡'],
])('an address in %s %s %s %s reads %s', (countryName, provinceName, cityName, districtName, text) => {
  expect(placeText({ countryName, provinceName, cityName, districtName })).toBe(text)
})

// Name or number alone marks the country as China, as the PRC row shows; elsewhere no province is
// needed.
test.each<[Address, string | undefined]>([
  [{}, '请选择国家'],
  [{ countryId: '1', countryName: '中国', countryNumber: 'CN', provinceId: '2' }, '请选择省/市'],
  [{ countryId: '1', countryName: 'PRC', countryNumber: 'China' }, '请选择省/市'],
  [{ countryId: '1', countryName: '中国', provinceId: '2', cityId: '3' }, undefined],
  [{ countryId: '1', countryName: '德国' }, undefined],
])('the address %j lacks: %s', (address, text) => {
  expect(firstGap(address, addressChecks('请选择省/市'))?.text).toBe(text)
})

// `inDivisions([])` overwrites district 7 with "0". That is a non-empty string, so the null
// province and city turn into empty texts.
test('a lead spells the district its own way, and has empty texts for missing regions', () => {
  const lead = toLeadAddress({ ...fromLeadAddress({ address: 'Quay', districId: '7' }), ...inDivisions([]) })
  expect(lead).toMatchObject({ address: 'Quay', provinceId: '', cityId: '', districId: '0' })
  expect(lead).not.toHaveProperty('districtId')
})

// Position -1 finds no original, so the entry is appended instead of replacing one.
test('a new main entry takes the flag from the others; a main entry switched off leaves none', () => {
  const entries = [{ mainFlag: true }, { mainFlag: false }]
  const flags = (mainFlag: boolean, at: number) =>
    withEntry(entries, 'mainFlag', { mainFlag }, entries[at]).map((entry) => entry.mainFlag)
  expect([flags(true, -1), flags(true, 1), flags(false, 0)]).toEqual([
    [false, false, true],
    [false, true],
    [false, false],
  ])
  // The three calls share `entries`, so `withEntry` must copy the rows whose flag it clears.
  expect(entries[0]!.mainFlag).toBe(true)
})

const field = (fieldKey: string) => ({
  fieldKey,
  fieldName: fieldKey,
  fieldsRequired: true,
  baseDataType: '',
  needFields: '',
})
/**
 * Name, partner type and organization are filled, so only the extension fields can leave a gap.
 */
const params = {
  ...newCustomer({ id: '1', name: '' }),
  name: 'A',
  extFieldList: [{ fieldKey: 'a', id: '5', name: 'x' }],
}

test('the first required extension field without a value is named', () => {
  expect(firstGap({ params, auxiliaryFields: ['a', 'b', 'c'].map(field) }, creationChecks)?.text).toBe('b')
})

test('an edited customer keeps its extra values when their definitions are missing', () => {
  expect(editBody({ params, auxiliaryFields: [] }).extFieldList).toEqual(params.extFieldList)
  expect(editBody({ params, auxiliaryFields: ['a', 'b'].map(field) }).extFieldList).toEqual([
    { fieldKey: 'a', id: '5' },
    { fieldKey: 'b', id: null },
  ])
})

// Position alone decides: the flag set on the second contact is overwritten.
test('an opportunity gets exactly one main contact, and no made-up id', () => {
  expect(
    opportunityContacts([
      { contactId: 'made up', isAdd: true },
      { contactId: '7', contactFlag: true },
    ]),
  ).toMatchObject([
    { contactId: null, contactFlag: true },
    { contactId: '7', contactFlag: false },
  ])
})
