import { Decimal } from 'decimal.js'

const roundings: Record<string, Decimal.Rounding> = { 2: Decimal.ROUND_FLOOR, 3: Decimal.ROUND_CEIL }

/** Brings a quantity to the precision of its unit: mode 2 rounds down, 3 up, any other to the nearest. */
export const uomPrecisionFormat = (
  value: number | string,
  places: number | string | null = 0,
  mode: number | string | null = '1',
): number =>
  new Decimal(Number(value))
    .toDecimalPlaces(Math.max(0, Math.trunc(Number(places)) || 0), roundings[String(mode)] ?? Decimal.ROUND_HALF_UP)
    .toNumber()

/** Adds without the traces of binary fractions: 0.1 and 0.2 make 0.3. */
export const addQuantity = (one: number, other: number) => new Decimal(one).plus(other).toNumber()

/** A quantity in plain figures, never as 1e-7. */
export const quantityText = (value: number) => new Decimal(value).toFixed()

/** What a line counts in before its unit is chosen. */
export const noUnit = { uomId: null, uomName: null, uomPrecision: 0, precisionProcess: '1' }
