import type { Text } from '../texts'
import { typedNumber } from '../typed-numbers'

/** An amount that nobody has given is the empty text. */
export type Amount = number | Text

export interface Currency {
  id: string
  name: string
  sign?: Text
}

export const baseCurrency = { id: '1', name: '人民币', sign: '￥' } satisfies Currency

export const isForeign = (currencyId: Text | undefined) => String(currencyId || baseCurrency.id) !== baseCurrency.id

/** A number above 0, or nothing; NaN for a text that is no number. */
export const positive = (typed: Amount | undefined): number | '' => {
  const amount = typedNumber(typed) ?? 0
  return amount <= 0 ? '' : amount
}

/** The server reckons in binary fractions, too, and must come to the same hundredth. */
export const converted = (amount: Amount | undefined, rate: Amount | undefined) =>
  Number(((Number(amount) || 0) * (Number(rate) || 0)).toFixed(2))

/** The rate and the amount in the base currency, as they are saved. */
export const inBaseCurrency = (currencyId: Text | undefined, amount: Amount | undefined, rate: Amount | undefined) =>
  isForeign(currencyId) ? { rate, base: converted(amount, rate) } : { rate: 1, base: amount }
