/** The server leaves out what it does not know, or sends null. */
export type Text = string | null

/** Texts and numbers as text; anything else is nothing. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

/** Those of the names that are there, as "Pump / Bearing". */
export const joined = (...parts: (Text | undefined)[]) => parts.filter(Boolean).join(' / ')

const endsAsWord = /[\p{Script=Latin}\d.]$/u
const beginsAsWord = /^[\p{Script=Latin}\d]/u

/** Names one after the other, as Chinese writes them: "江苏省苏州市". Others get blanks between them: "Jiangsu Suzhou". */
export const inRow = (...names: (Text | undefined)[]) =>
  names.reduce<string>(
    (row, name) => row + (endsAsWord.test(row) && beginsAsWord.test(name ?? '') ? ' ' : '') + (name ?? ''),
    '',
  )

/** The members of a new record that begin as empty texts. */
export const emptyTexts = <Member extends string>(members: readonly Member[]) =>
  Object.fromEntries(members.map((member) => [member, ''])) as Record<Member, string>
