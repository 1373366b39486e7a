/**
 * The filter texts of the ERP's data lists. The server reads conditions "field OP value", joined by " AND " or by
 * " or ", which binds tighter. A value stands bare up to the next connector or parenthesis, or in quotes, where
 * nothing is an operator. All typed text passes through here, so that it stays the value of its own condition.
 */

/** Of its own signs the server reads only some; none of them lies beyond ASCII. */
const word = '(?:[\\p{L}\\p{M}\\p{N}%.,:/_#&+*@~-]|(?![\\x00-\\x7f])[\\p{P}\\p{S}])+'
const plainWords = new RegExp(`^${word}( ${word})*$`, 'u')
const connector = /\b(and|or)\b/i

const quoted = (value: string) => `'${value.replaceAll("'", "''")}'`

const written = (value: string) => (plainWords.test(value) && !connector.test(value) ? value : quoted(value))

const joined = (by: string, texts: readonly (string | null | undefined)[]) => texts.filter(Boolean).join(by)

/** Conditions that all hold; empty ones are left out. */
export const all = (...texts: (string | null | undefined)[]) => joined(' AND ', texts)

/** Conditions of which one holds; among the conditions of `all` they need no parentheses. */
export const oneOf = (...texts: (string | null | undefined)[]) => joined(' or ', texts)

/** "status EQ C" */
export const equals = (field: string, value: string) => `${field} EQ ${written(value)}`

/** "name CS kg": the field holds the keyword. No keyword, no condition; the same holds for the searches below. */
export const contains = (field: string, keyword: string) =>
  keyword.trim() ? `${field} CS ${written(keyword.trim())}` : ''

/** "name CS %kg% or number CS %kg%" */
export const containsAny = (fields: readonly string[], keyword: string) =>
  keyword.trim() ? oneOf(...fields.map((field) => contains(field, `%${keyword.trim()}%`))) : ''

/** The query-filter form (`isQFilter`): "status = 'C' AND (name like '%kg%' or number like '%kg%')". */
export const queryFilter = (fixed: string | undefined, fields: readonly string[], keyword: string) => {
  const search = keyword.trim() ? oneOf(...fields.map((field) => `${field} like ${quoted(`%${keyword.trim()}%`)}`)) : ''
  return fixed && search ? `${fixed} AND (${search})` : fixed || search
}
