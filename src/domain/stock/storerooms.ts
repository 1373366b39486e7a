import type { Text } from '../texts'
import type { InvChoice, LocatorRow, OnhandMaterial, StockRow, StoreroomDetail, StoreroomRow } from './records'

/** The `warehouseType` of the server's list of storerooms. */
export const storeroomKinds = { carried: 1, oldParts: 2, stocking: 3, takingReturns: 4, ofOthers: 5 } as const

/** In the place of the ids of the allowed storerooms: none is allowed. */
export const noStoreroom = 'noData'

/** A storeroom never comes without saying what becomes of the locator; without a storeroom, both are empty. */
export const invChoice = (storeroom?: StoreroomRow, locator?: LocatorRow): InvChoice => ({
  warehouseId: storeroom?.id || null,
  warehouseName: storeroom?.name ?? '',
  warehouseNumber: storeroom?.number ?? '',
  isopenlocation: !!storeroom?.isopenlocation,
  locationId: locator?.id || null,
  locationName: locator?.name ?? '',
  locationNumber: locator?.number ?? '',
})

export const storeroomOfDetail = (row: StoreroomDetail): StoreroomRow => ({
  id: row.wareHouseId,
  name: row.wareHouseName,
  number: row.wareHouseNumber,
  isopenlocation: row.wareHouseIsOpeLocation,
  avbbaseqty: row.avbbaseqty,
  locators: row.wareLocationList ?? [],
})

/** `ids` are joined by ",". */
export const withoutStorerooms = <Row extends { id: string }>(rows: readonly Row[], ids: string | null | undefined) =>
  rows.filter(({ id }) => !ids?.split(',').includes(id))

/** The `preferred` place goes before all others. */
export const firstWithEnough = <Place extends LocatorRow>(
  places: readonly Place[],
  quantity: number,
  preferred?: Text,
) => {
  const enough = places.filter(({ avbbaseqty }) => Number(avbbaseqty) >= quantity)
  return enough.find(({ id }) => id === preferred) ?? enough[0]
}

export const stockRow = (material: OnhandMaterial, storeroom: StoreroomRow, locator?: LocatorRow): StockRow => ({
  ...material,
  key: [material.id, storeroom.id, locator?.id].join('/'),
  storeroomId: storeroom.id,
  storeroomName: storeroom.name,
  storeroomIsopenlocation: !!storeroom.isopenlocation,
  locatorId: locator?.id ?? '',
  locatorName: locator?.name ?? '',
})
