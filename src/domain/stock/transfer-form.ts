import type { PickedMaterial } from '../materials/picked'
import { typedQuantity } from '../materials/units'
import type { Text } from '../texts'
import type { InvChoice } from './records'
import { invChoice } from './storerooms'
import type { Direction } from './transfers'

/** A line names no storerooms: all lines go between the two sides of their form. */
export interface TransferLine {
  key: string
  masterId: string
  masterName: string
  masterNumber: string
  masterModel: string
  inventoryId: Text
  invStatusId?: Text
  enableSerial: boolean
  enablelot: boolean
  qty: number
  unitId: string
  unitName: string
  lot: string
  /** One at most. */
  serials: { number: string; serialId: string }[]
}

export interface TransferForm {
  direction?: Direction
  /** A storeroom that the user carries, and the one on the other side. */
  own: InvChoice
  other: InvChoice
  /** For each direction, whether the other side is named or left open. */
  ways: Record<Direction, 'designated' | 'blank'>
  description: string
  lines: TransferLine[]
}

/** All that depends on the direction, before one is chosen. */
export const undirected = () => ({ direction: undefined, own: invChoice(), other: invChoice(), lines: [] })

export const freshTransfer = (): TransferForm => ({
  ...undirected(),
  ways: { in: 'designated', out: 'designated' },
  description: '',
})

export const freshLine = (key: string): TransferLine => ({
  key,
  masterId: '',
  masterName: '',
  masterNumber: '',
  masterModel: '',
  inventoryId: null,
  enableSerial: false,
  enablelot: false,
  qty: 1,
  unitId: '',
  unitName: '',
  lot: '',
  serials: [],
})

export const namesOtherSide = ({ direction, ways }: TransferForm) => !!direction && ways[direction] === 'designated'

/** A storeroom that was chosen for the other side does not count while that is left open. */
export const sidesOf = (form: TransferForm) => {
  const other = namesOtherSide(form) ? form.other : invChoice()
  return form.direction === 'out' ? { source: form.own, target: other } : { source: other, target: form.own }
}

/** Lot and serial number hold for one material at one source. */
export const withoutPieces = () => ({ lot: '', serials: [] })

export const withMaterial = (material: PickedMaterial): Partial<TransferLine> => ({
  ...withoutPieces(),
  qty: material.enableserial ? 1 : Math.trunc(material.quantity),
  masterId: material.id,
  masterName: material.name ?? '',
  masterNumber: material.number ?? '',
  masterModel: material.modelNum ?? '',
  enableSerial: !!material.enableserial,
  enablelot: !!material.enablelot,
  inventoryId: material.materialInventoryInfoId ?? null,
  invStatusId: material.invStatusId,
  ...(material.baseUnitId && { unitId: material.baseUnitId, unitName: material.baseUnitName ?? '' }),
})

export const transferQuantity = (text: string) => typedQuantity(text, { uomPrecision: 2 })

/** Only who gives knows the lot. */
export const needsLot = (line: TransferLine, direction?: Direction) => direction === 'out' && line.enablelot

/** While anything is missing, no line can be added and nothing sent. */
export const isIncomplete = (form: TransferForm) =>
  (namesOtherSide(form) && !(form.own.warehouseId && form.other.warehouseId)) ||
  form.lines.some(
    (line) =>
      !line.masterId ||
      !(line.qty > 0) ||
      (line.enableSerial && !line.serials.length) ||
      (needsLot(line, form.direction) && !line.lot),
  )

const sentSide = (side: Direction, place: InvChoice) => ({
  [`${side}WarehouseId`]: place.warehouseId ?? '',
  [`${side}WarehouseName`]: place.warehouseName ?? '',
  [`${side}LocatorId`]: place.locationId ?? '',
  [`${side}LocatorName`]: place.locationName ?? '',
})

export const transferRequest = (form: TransferForm) => {
  const { source, target } = sidesOf(form)
  const sides = { ...sentSide('in', target), ...sentSide('out', source) }
  return {
    id: '',
    cancel: false,
    inOrOut: form.direction,
    transferApplicationLineDTOList: form.lines.map((line) => ({ ...line, ...sides })),
    comment: form.description,
  }
}
