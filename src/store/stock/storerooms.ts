import { rowsOf } from '@/core/base-data'
import type { InvChoice, LocatorRow, StoreroomRow } from '@/domain/stock/records'
import {
  firstWithEnough,
  invChoice,
  noStoreroom,
  stockRow,
  storeroomKinds,
  storeroomOfDetail,
  withoutStorerooms,
} from '@/domain/stock/storerooms'
import type { Text } from '@/domain/texts'
import {
  getMaterialPage,
  getSnmainfilePage,
  getWareHouseDetailList,
  getWarehouseList,
  getWarehouseLocationList,
  type StockQuery,
} from '@/services/stock/stock'

export const loadCarriedStorerooms = async () =>
  rowsOf((await getWarehouseList({ warehouseType: storeroomKinds.carried, page: 0, size: 999 })).data)

/** With a material, each locator tells how much it has of it. */
export const loadLocators = async (storeroom: StoreroomRow, materialId?: Text) => {
  const { id: warehouseId, locators, wareLocationList } = storeroom
  if (locators) return locators
  if (wareLocationList?.length) return wareLocationList
  return (await getWarehouseLocationList({ materialId, warehouseId })).data ?? []
}

/** The stock of a material in the storerooms that a material type allows. */
export const loadAllowedStorerooms = async (materialId: Text | undefined, warehouseIds: string) => {
  if (warehouseIds === noStoreroom) return []
  return ((await getWareHouseDetailList({ materialId, wareHouseId: warehouseIds })).data ?? []).map(storeroomOfDetail)
}

/** All that lies in a storeroom, or in one of its locators. Without a size the server would send only its first page. */
export const loadStock = async (storeroom: StoreroomRow, locator?: LocatorRow, more?: StockQuery) => {
  const { data } = await getMaterialPage({
    warehouseId: storeroom.id,
    ...(locator && { type: 'LOCATOR', locationId: locator.id }),
    hideNoStock: true,
    page: 0,
    size: 10_000,
    ...more,
  })
  return rowsOf(data).map((material) => stockRow(material, storeroom, locator))
}

/** Which of these serial numbers of a material lie in a storeroom, or in its locator. */
export const numbersAt = async (
  { warehouseId, locationId }: InvChoice,
  materialId: Text,
  numbers: readonly string[],
) => {
  const query = { page: 0, size: 20, materialId, warehouseId, ...(locationId && { locationId }) }
  const found = await Promise.all(numbers.map((keyword) => getSnmainfilePage({ ...query, keyword })))
  const listed = found.flatMap(({ data }) => rowsOf(data).map(({ number }) => number))
  return numbers.filter((number) => listed.includes(number))
}

/** All that a storeroom holds, locator after locator. */
export async function* wholeStock(storeroom: StoreroomRow, more?: StockQuery) {
  for (const locator of storeroom.isopenlocation ? await loadLocators(storeroom) : [undefined]) {
    yield await loadStock(storeroom, locator, more)
  }
}

/**
 * The first allowed storeroom, and the first of its locators, that holds enough of a material. Where none does the
 * choice is empty; where there is no storeroom to ask, there is no answer. What the user has chosen gives way only where
 * it is known to hold too little; what is given back fits in anywhere.
 */
export const findStoreroom = async (
  materialId: string,
  quantity: number,
  { issuing, warehouseIds, onhandInvIds }: { issuing: boolean; warehouseIds: string; onhandInvIds?: string },
  chosen?: InvChoice,
): Promise<InvChoice | undefined> => {
  const query = { materialId, warehouseType: storeroomKinds.stocking, page: 0, size: 20 }
  const listed = warehouseIds
    ? await loadAllowedStorerooms(materialId, warehouseIds)
    : rowsOf((await getWarehouseList(query)).data)
  const storerooms = withoutStorerooms(listed, onhandInvIds)
  if (chosen?.warehouseId && (!issuing || !storerooms.some(({ id }) => id === chosen.warehouseId))) return chosen
  if (!storerooms.length) return undefined
  const storeroom = firstWithEnough(storerooms, quantity, chosen?.warehouseId)
  const locators = storeroom?.isopenlocation ? await loadLocators(storeroom, materialId) : []
  return invChoice(storeroom, firstWithEnough(locators, quantity, chosen?.locationId))
}
