/*
 * Moves goods in and out of storerooms by changing the rows of `data.stock` and `data.serials` in
 * place. `heldAt` finds the rows of a place, `takeOut` lowers them and marks serials as gone, and
 * `putIn` raises them and brings serials back. `putIn` can still refuse after it has changed a
 * quantity, so movements belong inside `moving`, which restores both tables when something throws.
 */
import type { Data } from '../../data'
import type { Goods } from '../../data/materials/task-materials'
import type { Stock, StockPlace } from '../../data/stock/stock'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { among } from '../lists'
import { total } from '../materials/rows'

/** What lies at a place. What is left out does not narrow; storerooms may be several, joined by ",". */
export const heldAt = <Row extends StockPlace>(rows: Row[], place: Partial<StockPlace>) =>
  rows.filter(
    (row) =>
      among(place.materialId, row.materialId) &&
      among(place.storeroomId, row.storeroomId) &&
      among(place.locatorId, row.locatorId) &&
      (!place.lot || place.lot === row.lot),
  )

/**
 * `baseqty` counts everything there, `avbbaseqty` leaves out what is reserved: 10 held with 3
 * reserved give 10 and 7.
 */
export const quantitiesOf = (rows: Stock[]) => ({
  baseqty: total(rows.map(({ qty }) => qty)),
  avbbaseqty: total(rows.map(({ qty, reserved }) => qty - reserved)),
})

/** Several movements of stock, of which all count or none. */
export const moving = <Result>(data: Data, work: () => Result) => {
  // The copy must be deep, since the movements alter the rows themselves. Changes that `work`
  // makes to other tables are not undone.
  const before = structuredClone({ stock: data.stock, serials: data.serials })
  try {
    // `work` has to be synchronous: a promise that rejects later would not reach the catch.
    return work()
  } catch (refusal) {
    // The copies replace the tables, so rows picked up before the failure no longer belong to the
    // books.
    Object.assign(data, before)
    throw refusal
  }
}

const materialOf = (data: Data, { materialId, qty }: Goods) => {
  const material = data.materials.find(({ id }) => id === materialId)
  if (!material) throw new Refusal('物料不存在', 'The material does not exist')
  // Written as a negation so that a missing quantity or NaN is refused along with zero and less.
  if (!(qty > 0))
    throw new Refusal(
      `${material.name.zh_CN}的数量必须大于 0`,
      `The quantity of ${material.name.en_US} must be more than 0`,
    )
  return material
}

/** Takes goods out of their storeroom, the oldest first. Answers them with the lot and serials that really went. */
export const takeOut = (data: Data, goods: Goods): Goods => {
  const { name, serialControlled } = materialOf(data, goods)
  if (!goods.storeroomId)
    throw new Refusal(`请指定${name.zh_CN}的来源仓库`, `Please choose where to take ${name.en_US} from`)
  // Rows that are wholly reserved drop out. The rest keep the order of `data.stock`, where `putIn`
  // adds new rows at the end.
  const rows = heldAt(data.stock, goods).filter(({ qty, reserved }) => qty > reserved)
  const { avbbaseqty } = quantitiesOf(rows)
  if (avbbaseqty < goods.qty)
    throw new Refusal(
      `${name.zh_CN}库存不足，可用量为 ${avbbaseqty}`,
      `Not enough ${name.en_US} in stock: ${avbbaseqty} available`,
    )

  const there = heldAt(data.serials, goods).filter(({ status }) => status === 'B')
  // Serials named by the caller are looked up; with none named, the first ones there are chosen,
  // as many as the quantity.
  const serials = goods.serials.length
    ? there.filter(({ number }) => goods.serials.some((serial) => serial.number === number))
    : there.slice(0, goods.qty)
  // The count must match exactly. Three pieces with two known serials are refused, and so is a
  // named serial that lies elsewhere. Nothing has been changed up to this point.
  if (serialControlled && serials.length !== goods.qty)
    throw new Refusal(
      `${name.zh_CN}的序列号不在所选仓库中`,
      `These serial numbers of ${name.en_US} are not in the chosen storeroom`,
    )
  for (const serial of serials) Object.assign(serial, { status: 'D', storeroomId: '', locatorId: '' })

  // Rows are emptied in turn: to take 5 from rows with 3 and 4 free, 3 come from the first and 2
  // from the second. Reserved pieces stay.
  let left = goods.qty
  for (const row of rows) {
    const taken = Math.min(left, row.qty - row.reserved)
    row.qty = total([row.qty, -taken])
    left = total([left, -taken])
  }
  // `rows` has at least one entry here, because the stock on hand covers a quantity above 0.
  return {
    ...goods,
    locatorId: rows[0]!.locatorId,
    lot: rows[0]!.lot,
    serials: serials.map(({ id, number }) => ({ id, number })),
  }
}

/** Puts goods into their storeroom; serial numbers that the books lack are entered. */
export const putIn = (data: Data, goods: Goods) => {
  const { name } = materialOf(data, goods)
  const { materialId, storeroomId, locatorId, lot } = goods
  const storeroom = data.storerooms.find(({ id }) => id === storeroomId)
  if (!storeroom || (storeroom.hasLocators && !locatorId))
    throw new Refusal(`请指定${name.zh_CN}的入库仓库和货位`, `Please choose where to put ${name.en_US}`)

  const place = { materialId, storeroomId, locatorId, lot }
  // `heldAt` ignores an empty lot, so the lot is compared once more; otherwise goods without a lot
  // would be added to some row that has one.
  const row = heldAt(data.stock, place).find((each) => each.lot === lot)
  if (row) row.qty = total([row.qty, goods.qty])
  else data.stock.push({ ...place, id: nextId('stock', data.stock), qty: goods.qty, reserved: 0, releaseDate: '' })

  for (const { number } of goods.serials) {
    const known = data.serials.find((serial) => serial.materialId === materialId && serial.number === number)
    // A number that occurs twice in the same goods is refused here too, since its first turn has
    // already set it to "B".
    if (known?.status === 'B')
      throw new Refusal(`序列号 ${number} 已在库`, `Serial number ${number} is in stock already`)
    // A serial that had left comes back under its old id, at the new place.
    if (known) Object.assign(known, place, { status: 'B' })
    else data.serials.push({ ...place, id: nextId('serials', data.serials), number, status: 'B' })
  }
}
