/*
 * Runs `findStoreroom` against a mocked stock service. Each case names a choice, a quantity and
 * the expected place, written as storeroom or storeroom/locator.
 */
import { expect, test, vi } from 'vitest'
import { invChoice } from '@/domain/stock/storerooms'
import { findStoreroom } from './storerooms'

const place = (id: string, avbbaseqty = 0) => ({ id, name: id, avbbaseqty })

// Vitest hoists this above the imports. `place` is called only inside the functions, when it is
// already defined.
vi.mock('@/services/stock/stock', () => ({
  getWarehouseList: async () => ({
    data: [place('central', 20), place('north', 6), { ...place('south', 9), isopenlocation: true }],
  }),
  getWarehouseLocationList: async () => ({ data: [place('rack', 7), place('shelf', 2)] }),
}))

// North holds 6, so issuing 7 moves on to central with 20, while giving back 7 stays. On the shelf
// lie 2, so 3 go to the rack with 7.
test.each<[chosen: string, quantity: number, found: string, back?: boolean]>([
  ['', 2, 'central'],
  ['north', 6, 'north'],
  ['north', 7, 'central'],
  ['north', 7, 'north', true],
  ['a van that is not listed', 99, 'a van that is not listed'],
  ['south/shelf', 2, 'south/shelf'],
  ['south/shelf', 3, 'south/rack'],
])('After the choice of "%s", %d of a material have their place in "%s"', async (chosen, quantity, found, back) => {
  // `map(place)` would pass the index as the quantity.
  const [storeroom, locator] = chosen.split('/').map((id) => place(id))
  const rules = { issuing: !back, warehouseIds: '' }
  const inv = await findStoreroom('seal', quantity, rules, chosen ? invChoice(storeroom, locator) : undefined)
  expect([inv?.warehouseId, inv?.locationId].filter(Boolean).join('/')).toBe(found)
})
