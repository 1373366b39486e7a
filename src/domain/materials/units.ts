import { Decimal } from 'decimal.js'
import { uomPrecisionFormat } from '../quantities'
import { typedNumber } from '../typed-numbers'
import type { UnitPrecision } from './records'

const mostDecimals = 6

/** For a source that does not say how exact its units are: the quantity stays as it was typed. */
export const asTyped = { uomPrecision: 10 }

export const decimalsOf = ({ uomPrecision }: UnitPrecision) => Number(uomPrecision) || 0

export const inUnit = (quantity: number | string | null | undefined, unit: UnitPrecision) =>
  uomPrecisionFormat(typedNumber(quantity) ?? 0, decimalsOf(unit), unit.precisionProcess)

/**
 * What a typed text means: a quantity in the unit, which may round to 0, or 1 where no figure or nothing above 0 was
 * typed. Figures that make no number are NaN.
 */
export const typedQuantity = (text: string, unit: UnitPrecision) => {
  const quantity = /\p{Nd}/u.test(text) ? typedNumber(text)! : 0
  return quantity <= 0 ? 1 : inUnit(quantity, unit)
}

/** The least by which a quantity of the unit can be stepped. */
export const stepOf = (unit: UnitPrecision) => new Decimal(10).pow(-Math.min(decimalsOf(unit), mostDecimals)).toNumber()
