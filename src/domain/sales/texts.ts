/** The server leaves out what it does not know, or sends null. */
export type Text = string | null

type Part = Text | undefined

export const joined = (...parts: Part[]) => parts.filter(Boolean).join(' / ')

/** Nothing unless both are there. */
export const pair = (one: Part, between: string, other: Part) => (one && other ? one + between + other : '')

/** The members of a new record that begin as empty texts. */
export const emptyTexts = <Member extends string>(members: readonly Member[]) =>
  Object.fromEntries(members.map((member) => [member, ''])) as Record<Member, string>

export type Texts<Member extends string> = Partial<Record<Member, Text>>
