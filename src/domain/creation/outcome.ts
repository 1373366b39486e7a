import { hasId } from '../ids'

/** The task of an order that has just been saved. */
export interface CreatedTask {
  woopId: string
  woopStatusCode?: string | null
  woopWorkcenterPeopleId?: string | null
  skdStatusValue?: string | null
  woopActualStart?: string | null
}

/** The user's places in work centres. */
type Places = readonly { workcenterPeopleId: string }[]

export const isOwnPlace = (personId: string | null | undefined, places: Places = []) =>
  hasId(personId) && places.some(({ workcenterPeopleId }) => workcenterPeopleId === personId)

/** Its own person may begin it at once. */
export const mayStartNow = (task: CreatedTask, places?: Places) =>
  isOwnPlace(task.woopWorkcenterPeopleId, places) &&
  task.woopStatusCode === 'APPROVED' &&
  !['PENDING', 'FIXED'].includes(task.skdStatusValue ?? '') &&
  !task.woopActualStart
