import { hasId } from '../ids'
import type { Text } from '../texts'
import type { TaskRecord } from './task-record'

/** The user's place in a work centre. */
export interface Place {
  workcenterId: string
  workcenterPeopleId: string
}

type Staffed = Pick<TaskRecord, 'woopWorkcenterId' | 'woopWorkcenterPeopleId' | 'woWorkcenterPeopleId'>

/** What the user is to a task, by his places. */
export const rolesOf = (task: Staffed, places: readonly Place[] = []) => {
  const holds = (id?: Text) => hasId(id) && places.some(({ workcenterPeopleId }) => workcenterPeopleId === id)
  const inCentre = places.find(({ workcenterId }) => workcenterId === task.woopWorkcenterId)
  return {
    taskCenterIsUser: !!inCentre,
    taskCenterPeopleIsUser: holds(task.woopWorkcenterPeopleId),
    woCenterPeopleIsUser: holds(task.woWorkcenterPeopleId),
    /** Who acts on the task: its person, or the user in its work centre while it has none. */
    getCenterPeopleIdFromUser: hasId(task.woopWorkcenterPeopleId)
      ? task.woopWorkcenterPeopleId
      : (inCentre?.workcenterPeopleId ?? ''),
  }
}

/** The user's own line among those who take part, while he is not clocked in. */
export const participantOf = <Line extends { workCenterPeopleId?: Text }>(
  places: readonly Place[] = [],
  lines: readonly Line[],
  stays: readonly { workCenterPeopleId?: Text; recentExitDateTime?: Text }[],
) =>
  places
    .flatMap(({ workcenterPeopleId: id }) => {
      const stay = stays.find(({ workCenterPeopleId }) => workCenterPeopleId === id)
      return stay && !stay.recentExitDateTime ? [] : (lines.find((line) => line.workCenterPeopleId === id) ?? [])
    })
    .at(-1)

/** Whether the panels may offer to add, change and delete. */
export const allowsChanges = (task: TaskRecord, operable: boolean) =>
  operable &&
  !['SUBMITTED', 'CLOSED'].includes(task.woStatusCode ?? '') &&
  !['UNABLE', 'CANCEL'].includes(task.woopStatusCode)

export const signMethodsOf = (task: TaskRecord) => (task.woSignMethods || []).map(({ key }) => key)

export const asksForSignIn = (task: TaskRecord) => task.woSign !== 'NO_REQUIRED' && signMethodsOf(task).length > 0

export const hasStarted = (task: TaskRecord) =>
  ['INPRG', 'PAUSE', 'COMPLETED', 'PRECLOSED', 'CLOSED'].includes(task.woopStatusCode)

const beforeWork: Record<string, string[]> = {
  ONLY: ['WO_START', 'WOOP_START'],
  START: ['WO_START', 'WOOP_START'],
  FINISH: ['WOOP_START'],
  CENTER: ['WOOP_START'],
}

/** The scenarios of checks that are due, by the task's status and its place in its order. */
const dueScenarios: Record<string, Record<string, string[]>> = {
  APPROVED: beforeWork,
  DEPART: beforeWork,
  PAUSE: beforeWork,
  INPRG: {
    ONLY: ['WOOP_INPRG', 'WOOP_FINISH', 'WO_FINISH'],
    START: ['WOOP_INPRG', 'WOOP_FINISH'],
    FINISH: ['WOOP_INPRG', 'WOOP_FINISH', 'WO_FINISH'],
    CENTER: ['WOOP_FINISH'],
  },
}

/** No check group that is due at the task's next step has a required item open. */
export const checksCompleted = (
  task: Pick<TaskRecord, 'woopStatusCode' | 'taskOrder'>,
  groups: readonly { scenario?: Text; uncheckNeedQty?: number | Text }[],
) => {
  const due = dueScenarios[task.woopStatusCode]?.[task.taskOrder ?? ''] ?? []
  return !groups.some(({ scenario, uncheckNeedQty }) => due.includes(scenario ?? '') && Number(uncheckNeedQty ?? 0))
}

const minutesPer: Record<string, number> = { DAY: 1440, HOUR: 60, MINUTE: 1 }

/** The planned length of the work order in the largest unit that fits, cut to one decimal. */
export const plannedDuration = (task: Pick<TaskRecord, 'woDurationSchedualed' | 'woDurationUom'>) => {
  const minutes = Number(task.woDurationSchedualed) * (minutesPer[task.woDurationUom ?? ''] ?? NaN)
  const counted = (length: number, unit: string) => `${Math.floor((minutes * 10) / length + 1e-9) / 10}${unit}`
  if (minutes >= 1440) return counted(1440, '天')
  if (minutes >= 60) return counted(60, '小时')
  if (minutes > 0) return counted(1, '分钟')
  return task.woDurationUom === 'HOUR' ? '0 分钟' : ''
}

/** What the assignment rules are asked for a task. */
export const assignmentKeys = (task: TaskRecord) => ({
  woTypeId: task.woTypeId,
  locationId: task.woopLocationId,
  assetId: task.woopAssetId,
  siteId: task.woSiteId,
  assetCategoryId: task.woopAssetCategoryId,
  woPriorityId: task.woPriorityId,
  mgmtClassId: task.professionalClassId,
  customerId: task.customerId,
  actTypeId: task.actId,
  assetLocGroupId: hasId(task.woopAssetLocationId) ? task.woopAssetLocationId : undefined,
})
