import { emptyTexts, textOf } from '../texts'

/** Those of the members that a record has, as texts; the server's "0" for no reference becomes nothing. */
export const givenTexts = <Member extends string>(members: readonly Member[], record: object) => {
  const values = record as Record<string, unknown>
  const read = (member: string) =>
    member.endsWith('Id') && textOf(values[member]) === '0' ? '' : textOf(values[member])
  const given = members.filter((member) => values[member] !== undefined)
  return Object.fromEntries(given.map((member) => [member, read(member)])) as Partial<Record<Member, string>>
}

/** All of the members, empty where the record has none. */
export const allTexts = <Member extends string>(members: readonly Member[], record: object) => ({
  ...emptyTexts(members),
  ...givenTexts(members, record),
})
