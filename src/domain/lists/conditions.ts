/** Everything that narrows a list: the ids of chips, the id and the name of what was picked, typed words, dates. */
export type ConditionName =
  | 'siteIds'
  | 'typeIds'
  | 'priorityIds'
  | 'stateCodes'
  | 'sourceIds'
  | 'areaIds'
  | 'stageIds'
  | 'importanceIds'
  | 'classIds'
  | 'className'
  | 'locationId'
  | 'locationName'
  | 'actTypeIds'
  | 'actTypeName'
  | 'workCenterId'
  | 'workCenterName'
  | 'workCenterPeopleId'
  | 'workCenterPeopleName'
  | 'ownerId'
  | 'ownerName'
  | 'organizationId'
  | 'organizationName'
  | 'woNumber'
  | 'woName'
  | 'srNumber'
  | 'start'
  | 'end'

/**
 * The conditions as texts; several ids are joined by ",". What the user has not set is empty; the ends of the range of
 * dates are absent then.
 */
export type Conditions = Partial<Record<ConditionName, string>>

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
