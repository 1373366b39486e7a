import { Decimal } from 'decimal.js'
import { addQuantity, uomPrecisionFormat } from '../quantities'
import { typedNumber } from '../typed-numbers'

/** A number, or the text that was typed for one. */
export type Figure = number | string | null

/** Nothing for an empty field, and for a text that is no number, such as "1.2.3", or one below 0. */
export const numberOf = (figure: Figure | undefined) => {
  const value = typedNumber(figure)
  return Number.isNaN(value) || (typeof figure === 'string' && value! < 0) ? undefined : value
}

/** A typed "0" is an answer; a 0 that nobody typed is none. */
export const isFilled = (figure: Figure | undefined) => figure !== 0 && numberOf(figure) !== undefined

/** Exact; what is missing counts as 0. */
export const product = (price: Figure | undefined, qty: Figure | undefined) =>
  new Decimal(numberOf(price) ?? 0).times(numberOf(qty) ?? 0).toNumber()

export const moneyProduct = (price: Figure | undefined, qty: Figure | undefined) =>
  uomPrecisionFormat(product(price, qty), 2)

export const sumOf = (lines: readonly { totalAmount?: Figure }[] | null | undefined) =>
  (lines ?? []).reduce((sum, { totalAmount }) => addQuantity(sum, Number(totalAmount) || 0), 0)
