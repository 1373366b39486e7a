import { Decimal } from 'decimal.js'
import { uomPrecisionFormat } from '../quantities'
import type { UnitPrecision } from './records'

const mostDecimals = 6

/** For a source that does not say how exact its units are: the quantity stays as it was typed. */
export const asTyped = { uomPrecision: 10 }

export const decimalsOf = ({ uomPrecision }: UnitPrecision) => Number(uomPrecision) || 0

export const inUnit = (quantity: number | string | null | undefined, unit: UnitPrecision) =>
  uomPrecisionFormat(Number(quantity) || 0, decimalsOf(unit), unit.precisionProcess)

/** What a typed text means: a quantity in the unit, or 1 where it is none above 0. It may still round to 0. */
export const typedQuantity = (text: number | string | null | undefined, unit: UnitPrecision) =>
  Number(text) > 0 && Number.isFinite(Number(text)) ? inUnit(text, unit) : 1

/** The least by which a quantity of the unit can be stepped. */
export const stepOf = (unit: UnitPrecision) => new Decimal(10).pow(-Math.min(decimalsOf(unit), mostDecimals)).toNumber()
