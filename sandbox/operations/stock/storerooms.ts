/*
 * Answers what storerooms and locators there are and, once a material is named, how much of it
 * each holds. The handlers choose the places, by kind, by a list of ids or by the storeroom they
 * lie in, and placeRow turns each into a row, asking the ledger for quantities. A call without a
 * material id gets rows that have no quantities at all.
 */
import type { Locator, Storeroom } from '../../data/stock/stock'
import { get, searched, type Asked, type Call } from '../../operation'
import { among, anyHolds, pageOf } from '../lists'
import { heldAt, quantitiesOf } from './ledger'

const storeroomQuery = ['warehouseType', 'all', 'warehouseIds', 'materialId', 'hideNoStock', ...searched] as const

const area = 'tova_inv'

/** Which storerooms a `warehouseType` lists. */
const ofKind = ({ user, sent }: Call<Asked<typeof storeroomQuery>>, { kind, keeperId }: Storeroom) => {
  const own = keeperId === user.id
  switch (sent.warehouseType) {
    case '1':
      return own
    case '2':
      return kind === 'OLD_PARTS'
    // Where a material can be had: the user's own stock counts, once one is named.
    case '3':
      return kind === 'MAIN' || (own && !!sent.materialId)
    // The other side of a transfer.
    case '5':
      return !own
    default:
      // Another user's carried stock stays hidden here, while the caller's own is listed among the
      // rest.
      return kind !== 'CARRIED' || own
  }
}

const placeRow = ({ data, user }: Call, place: Storeroom | Locator, materialId?: string) => {
  // Only a locator has a storeroomId, so that key tells the two kinds of place apart and decides
  // which id the ledger is asked with.
  const where = 'storeroomId' in place ? { locatorId: place.id } : { storeroomId: place.id }
  return {
    id: place.id,
    name: place.name[user.language],
    number: place.number,
    ...(materialId && quantitiesOf(heldAt(data.stock, { ...where, materialId }))),
  }
}

const locatorRows = (call: Call, storeroomId?: string, materialId?: string) =>
  call.data.locators
    .filter((locator) => locator.storeroomId === storeroomId)
    .map((locator) => placeRow(call, locator, materialId))

export const operations = [
  get(area, 'getWarehouseList', storeroomQuery, (call) => {
    const { data, sent } = call
    // Whoever asks where a material can be had is told only of places that hold some.
    const withStock = sent.hideNoStock === 'true' || (sent.warehouseType === '3' && !sent.warehouseIds)
    // Named ids replace the choice by type, so they can bring up a storeroom that ofKind would
    // drop. The stock filter has to follow the mapping, which is where baseqty comes from; without
    // a materialId it is undefined, not 0, and the row stays.
    const rows = data.storerooms
      .filter((storeroom) => (sent.warehouseIds ? among(sent.warehouseIds, storeroom.id) : ofKind(call, storeroom)))
      .filter(({ name, number }) => anyHolds(sent.keywords, name.zh_CN, name.en_US, number))
      .map((storeroom) => ({
        ...placeRow(call, storeroom, sent.materialId),
        isopenlocation: storeroom.hasLocators,
        // Left empty here: who opens the storeroom asks for them.
        wareLocationList: [],
      }))
      .filter(({ baseqty }) => !withStock || baseqty !== 0)
    return pageOf(rows, sent)
  }),

  get(area, 'getWarehouseLocationList', ['materialId', 'warehouseId'], (call) =>
    locatorRows(call, call.sent.warehouseId, call.sent.materialId),
  ),

  get('tova_base_data', 'getWareHouseDetailList', ['materialId', 'wareHouseId'], (call) => {
    const { materialId, wareHouseId } = call.sent
    return call.data.storerooms
      .filter(({ id }) => among(wareHouseId, id))
      .map((storeroom) => {
        // Takes off the three names that this answer spells differently; what is left are the
        // quantities, if a material was named.
        const { id, name, number, ...quantities } = placeRow(call, storeroom, materialId)
        return {
          ...quantities,
          wareHouseId: id,
          wareHouseName: name,
          wareHouseNumber: number,
          wareHouseIsOpeLocation: storeroom.hasLocators,
          wareLocationList: locatorRows(call, id, materialId),
        }
      })
  }),
]
