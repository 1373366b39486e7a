import { hasId, idOrEmpty } from '../ids'
import type { LineSerial } from '../materials/form-line'
import { serialsNeeded } from '../materials/line-rules'
import { storeroomRule, type WoMaterialType } from '../materials/material-types'
import type { WoMaterial } from '../materials/records'
import { missingQty } from '../materials/task-lines'
import { inUnit } from '../materials/units'
import type { Text } from '../texts'
import type { InvChoice } from './records'
import { invChoice } from './storerooms'

/** A demand line as the server sends it for a requisition. */
export interface RequestedDemand extends WoMaterial {
  woId?: Text
  woopId?: Text
  mtlTypeName?: Text
  /** More may be asked for than it still lacks. */
  excess?: boolean | null
  serials?: { serialId?: Text; number?: Text }[] | null
}

/** What is asked of a storeroom for one demand line. */
export interface RequisitionLine {
  demand: RequestedDemand
  practicalDemandNum: number
  /** A type that the company no longer offers stays, with its name and without rules. */
  type?: WoMaterialType
  place: Partial<InvChoice>
  serials: LineSerial[]
}

const serialsOf = ({ serials }: RequestedDemand): LineSerial[] =>
  (serials ?? [])
    .filter(({ number }, at, all) => number?.trim() && all.findIndex((each) => each.number === number) === at)
    .map(({ serialId, number }) => ({
      id: idOrEmpty(serialId),
      number: number!,
      isFromSerialPopup: hasId(serialId),
    }))

export const requisitionLine = (demand: RequestedDemand, types: readonly WoMaterialType[]): RequisitionLine => {
  const { mtlTypeId, mtlTypeName, warehouseId, warehouseName, warehouseNumber } = demand
  const { isopenlocation, locationId, locationName, locationNumber } = demand
  return {
    demand,
    practicalDemandNum: inUnit(missingQty(demand), demand),
    type: hasId(mtlTypeId)
      ? (types.find(({ id }) => id === mtlTypeId) ?? { id: mtlTypeId, name: mtlTypeName ?? '' })
      : undefined,
    place: {
      ...{ warehouseId, warehouseName, warehouseNumber, locationId, locationName, locationNumber },
      isopenlocation: !!isopenlocation,
    },
    serials: serialsOf(demand),
  }
}

/** The storeroom goes with the type that allowed it. */
export const withoutType = (): Partial<RequisitionLine> => ({ type: undefined, place: invChoice() })

export const hasStoreroom = ({ type }: RequisitionLine) => type?.tova_input_source_ctl !== 'REWORK'

export const needsStoreroom = (line: RequisitionLine) =>
  hasStoreroom(line) && !!line.type && storeroomRule(line.type) === '01'

export const hasSerials = ({ demand }: RequisitionLine) => hasId(demand.itemsId) && !!demand.enableserial

export const isTooMuch = ({ demand }: RequisitionLine, quantity: number) =>
  !demand.excess && quantity > missingQty(demand)

/** Serial numbers are counted by the whole demand, whatever is asked for of it. */
export const isComplete = (line: RequisitionLine) =>
  !!line.type &&
  (!needsStoreroom(line) || hasId(line.place.warehouseId)) &&
  line.practicalDemandNum > 0 &&
  !isTooMuch(line, line.practicalDemandNum) &&
  (!hasSerials(line) || line.serials.length === serialsNeeded(line.demand.needQty ?? 0))

export const sentLine = ({ demand, practicalDemandNum, type, place, serials }: RequisitionLine) => ({
  materialInventoryId: demand.materialInventoryId,
  unitId: demand.uomId,
  qty: practicalDemandNum,
  lotnumber: demand.lot,
  srcsysbillid: demand.woId,
  woopId: demand.woopId,
  srcsystem: 'TOVA',
  srcsysbillentryid: demand.woMaterialId,
  serials: serials.map(({ id, number }) => ({ serialId: id ?? '', number })),
  warehouseId: place.warehouseId || null,
  locationId: place.locationId || null,
  mtlTypeId: type?.id ?? null,
})
