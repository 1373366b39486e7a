import { hasId } from '../ids'

/** The task of an order that has just been saved. */
export interface CreatedTask {
  woopId: string
  woopStatusCode?: string | null
  woopWorkcenterPeopleId?: string | null
  skdStatusValue?: string | null
  woopActualStart?: string | null
}

/** Its own person may begin it at once. `places` are the user's places in work centres. */
export const mayStartNow = (task: CreatedTask, places: readonly { workcenterPeopleId: string }[] = []) =>
  hasId(task.woopWorkcenterPeopleId) &&
  places.some(({ workcenterPeopleId }) => workcenterPeopleId === task.woopWorkcenterPeopleId) &&
  task.woopStatusCode === 'APPROVED' &&
  !['PENDING', 'FIXED'].includes(task.skdStatusValue ?? '') &&
  !task.woopActualStart
