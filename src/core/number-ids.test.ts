/*
 * Checks that ids become texts and return as numbers, and that 0, null and ids that came as texts
 * stay distinguishable.
 */
import { expect, it } from 'vitest'
import { withOwnIds, withTextIds } from './number-ids'

it('takes ids that are numbers as texts, and sends them back as they came', () => {
  const came = { id: 7, siteIds: [8, '9'], total: 7, addresses: [{ countryId: 10, cityId: 0, 'parent.id': null }] }
  // Works on a clone, since the change happens in place and `came` is compared again below.
  const held = withTextIds(structuredClone(came))
  expect(held).toEqual({
    id: '7',
    siteIds: ['8', '9'],
    total: 7,
    addresses: [{ countryId: '10', cityId: '0', 'parent.id': null }],
  })
  const sent = { ...held, name: '7', ownerId: '1680646398000000001' }
  expect(withOwnIds(sent)).toEqual({
    ...came,
    addresses: [{ countryId: 10, cityId: '0', 'parent.id': null }],
    name: '7',
    ownerId: '1680646398000000001',
  })
  expect(sent.id).toBe('7')
})
