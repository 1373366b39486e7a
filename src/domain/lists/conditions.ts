/**
 * What narrows a list, as texts by name: typed words, the id and the name of what was picked, the ids of chips joined by
 * ",". What the user has not set is empty; the ends of the range of dates, `start` and `end`, are absent then.
 */
export type Conditions = Record<string, string | undefined>

export const idsIn = (joined: string | undefined) => (joined ? joined.split(',') : [])

export const toggled = (ids: readonly string[], id: string) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]

/** The ids of the marked choices in the order in which these stand, joined. */
export const joinedIds = (choices: readonly { id: string }[], marked: readonly string[]) =>
  choices
    .map(({ id }) => id)
    .filter((id) => marked.includes(id))
    .join(',')

/** The marked choices first; both parts keep their order. */
export const markedFirst = <Choice extends { id: string }>(choices: readonly Choice[], marked: readonly string[]) => [
  ...choices.filter(({ id }) => marked.includes(id)),
  ...choices.filter(({ id }) => !marked.includes(id)),
]
