import { id, words, type Words } from '../values'

export interface Customer {
  id: string
  number: string
  name: Words
  /** "C" once approved; others can't be chosen. */
  status: 'A' | 'C'
  groupId: string
}

const places = [
  ['晨湖', 'Chenhu'],
  ['远岭', 'Yuanling'],
  ['青禾', 'Qinghe'],
  ['白石', 'Baishi'],
  ['云渡', 'Yundu'],
  ['南浦', 'Nanpu'],
  ['松原', 'Songyuan'],
  ['月港', 'Yuegang'],
] as const

const trades = [
  ['机械', 'Machinery'],
  ['物流', 'Logistics'],
  ['食品', 'Foods'],
  ['电子', 'Electronics'],
  ['建材', 'Building Materials'],
  ['医药', 'Pharma'],
] as const

/** Enough customers for three pages of a picker; the last two are not approved. */
export const seedCustomers = (): Customer[] =>
  places.flatMap(([placeZh, placeEn], p) =>
    trades.map(([tradeZh, tradeEn], t) => {
      const n = p * trades.length + t + 1
      return {
        id: id('customers', n),
        number: `C${String(n).padStart(4, '0')}`,
        name: words(`${placeZh}${tradeZh}有限公司`, `${placeEn} ${tradeEn} Ltd.`),
        status: n > places.length * trades.length - 2 ? 'A' : 'C',
        groupId: id('forms', 301 + (t % 3)),
      }
    }),
  )
