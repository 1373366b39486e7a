const isNumber = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d\d?)?$/i
const isGrouped = /^[+-]?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/

/** Full-width signs stand a fixed way behind the plain ones, but for the full stop. */
const narrow = (text: string) =>
  text.replace(/[！-～]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0)).replace('。', '.')

const figuresOf = (typed: string) => {
  const bare = narrow(typed)
    .trim()
    .replace(/^([+-]?)\s*\p{Sc}\s*|\s*\p{Sc}$/u, '$1')
  const plain = isGrouped.test(bare) ? bare.replaceAll(',', '') : bare.replace(',', '.')
  return isNumber.test(plain) ? plain.replace(/\.$/, '') : undefined
}

/** What people type for a number, in plain figures: "¥ 1,000.50" is "1000.50", "２,５" is "2.5". Other texts stay. */
export const plainFigures = (typed: string) => figuresOf(typed) ?? typed

/** The number that somebody has typed: undefined for nothing, NaN for a text that is no number. */
export const typedNumber = (typed: unknown) => {
  if (typeof typed === 'number') return typed
  return typeof typed === 'string' && typed.trim() ? Number(figuresOf(typed)) : undefined
}

/** Where a field refuses what was typed, the record holds NaN: for no number, and for one beyond the field's limit. */
export const holdsRefusedNumber = (record: object) => Object.values(record).some((value) => Number.isNaN(value))
