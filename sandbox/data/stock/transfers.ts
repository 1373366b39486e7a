import type { Company } from '..'
import { materialId, seedMaterials } from '../materials/materials'
import type { Goods } from '../materials/task-materials'
import { id, type Calendar } from '../values'
import { locatorId, storeroomId } from './stock'

/** Goods, which name where they come from, and where they go. Either side is "" while it is left open. */
export interface TransferLine extends Goods {
  targetId: string
  targetLocatorId: string
}

/** Asks that stock be moved between two holders. Nothing moves until the receiving side confirms. */
export interface Transfer {
  id: string
  number: string
  /** Who has applied, and whether the stock comes to him or leaves him. */
  personId: string
  direction: 'in' | 'out'
  /** "A" open, "B" under way, "C" received, "D" cancelled. */
  status: 'A' | 'B' | 'C' | 'D'
  comment: string
  createdAt: string
  changedBy: string
  changedAt: string
  lines: TransferLine[]
}

type Row = [Transfer['direction'], Transfer['status'], days: number, other: string, Record<string, number>]

const rows: Row[] = [
  ['in', 'C', -9, 'WH-03', { 'M-1006': 5 }],
  ['out', 'D', -6, '', { 'M-3008': 4 }],
  ['in', 'B', -3, 'WH-01/A-01', { 'M-1001': 2, 'M-1005': 20, 'M-2004': 1 }],
  ['out', 'A', -2, 'VAN-02/V-01', { 'M-3007': 1 }],
  ['in', 'A', -1, 'VAN-03', { 'M-1004': 2 }],
]

/** All are the technician's, to and from his van. */
export const seedTransfers = ({ people }: Company, { at }: Calendar): Transfer[] => {
  const personId = people.find(({ login }) => login === 'tech')!.id
  const materials = seedMaterials()
  const place = (path: string) => {
    const [storeroom, locator] = path.split('/')
    return { storeroomId: storeroom ? storeroomId(storeroom) : '', locatorId: locator ? locatorId(locator) : '' }
  }
  return rows.map(([direction, status, days, other, goods], n) => {
    const [source, target] = direction === 'in' ? [place(other), place('VAN-01')] : [place('VAN-01'), place(other)]
    return {
      id: id('transfers', n + 1),
      number: `TR-${1001 + n}`,
      personId,
      direction,
      status,
      comment: '',
      createdAt: at(days, '09:20'),
      changedBy: personId,
      changedAt: at(days, status === 'A' ? '09:20' : '15:40'),
      lines: Object.entries(goods).map(([number, qty]) => ({
        ...source,
        targetId: target.storeroomId,
        targetLocatorId: target.locatorId,
        materialId: materialId(number),
        unitId: materials.find((material) => material.number === number)!.unitId,
        qty,
        lot: '',
        serials: [],
        configuration: '',
      })),
    }
  })
}
