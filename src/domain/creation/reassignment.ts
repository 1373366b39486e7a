import type { Check } from '../ordered-checks'
import type { ShutdownRecord } from '../tasks/shutdown'
import { shutdownRequest, shutdownResult, wheelTime } from '../tasks/shutdown-entry'
import type { TaskRecord } from '../tasks/task-record'
import { storedAssignment } from './assignment'
import { planEndsCheck } from './checks'
import type { Priority } from './form'
import { durationOf, freshPlan, minuteText, planTypeOf, sentTime, unitOf, type Plan } from './plan'
import { isDown, needShutOf, storedShutdown, type Shutdown } from './shutdown'

export const reassignablePlans = ['immediate', 'arrange', 'undetermined'] as const

const planOfTask = (task: TaskRecord): Plan => {
  const skdStatus = task.skdStatusValue ?? ''
  const workPlanType = planTypeOf(skdStatus, reassignablePlans) ?? ''
  const isOpen = workPlanType === 'undetermined'
  return {
    ...freshPlan(),
    workPlanType,
    skdStatus,
    // Work that is done at once has no field for a duration, so none can be asked of it.
    durationSchedualed: durationOf(task.woopDurationSchedualed) ?? (workPlanType === 'immediate' ? 0 : null),
    durationUom: unitOf(task.woopDurationUom),
    schedualedStart: isOpen ? '' : minuteText(task.woopSchedualedStart),
    schedualedFinish: isOpen ? '' : minuteText(task.woopSchedualedFinish),
  }
}

/** A task as the form for handing it over begins with it. */
export const reassignmentOf = (task: TaskRecord, priorities: readonly Priority[]) => ({
  assignment: storedAssignment({
    workcenterId: task.woopWorkcenterId,
    workcenterName: task.woopWorkcenterName,
    workcenterPeopleId: task.woopWorkcenterPeopleId,
    workcenterPeopleName: task.woopWorkcenterPeopleName,
  }),
  priority: priorities.find(({ id }) => id === task.woPriorityId),
  shutdown: storedShutdown(task.woNeedShut, task.woDowntimeStart),
  plan: planOfTask(task),
  logDescription: '',
})

export type Reassignment = ReturnType<typeof reassignmentOf>

interface Checked extends Reassignment {
  task: TaskRecord
  checkGroups: readonly { scenario?: string | null; uncheckNeedQty?: number | null }[]
}

/** The plan of a finished task can't be changed, so nothing is asked of it. */
const isOpen = ({ task }: Checked) => !task.woopActualFinish

export const reassignChecks: readonly Check<Checked>[] = [
  {
    missing: (form) => isOpen(form) && !form.priority,
    title: 'LBL_PLEASE_SELECT',
    text: 'LBL_PRIORITY',
    field: 'priority',
  },
  {
    missing: (form) => isOpen(form) && form.plan.durationSchedualed === null,
    title: 'LBL_INPUT_GENERAL_HINT',
    text: 'LBL_DURATION_HINT',
    field: 'durationSchedualed',
  },
  { ...planEndsCheck, missing: (form) => isOpen(form) && planEndsCheck.missing(form) },
  {
    missing: ({ logDescription }) => !logDescription.trim(),
    title: 'LBL_INPUT_GENERAL_HINT',
    text: 'LBL_REARRANGE_EXPLAN',
    field: 'logDescription',
  },
  {
    // A task leaves the wait for its schedule only with the checks of that stage done.
    missing: ({ task, plan, checkGroups }) =>
      task.woopStatusCode === 'WSCH' &&
      ['immediate', 'arrange'].includes(plan.workPlanType) &&
      checkGroups.some(({ scenario, uncheckNeedQty }) => scenario === 'WOOP_WSCH' && Number(uncheckNeedQty)),
    title: '存在未检的检查项',
  },
  {
    // Without its start the server would know of a planned shutdown only.
    missing: (form) => isOpen(form) && isDown(form.shutdown) && !form.shutdown.downtimeStart,
    title: 'LBL_PLEASE_SELECT',
    text: 'LBL_SHUTDOWN_START',
    field: 'downtimeStart',
  },
]

/** The shutdown as its own operation takes it. The form doesn't show the end of the recorded one: it stays if it fits. */
export const reassignedShutdown = (task: TaskRecord, shutdown: Shutdown, { endTime }: ShutdownRecord) => {
  const [start, end] = [wheelTime(shutdown.downtimeStart), wheelTime(endTime)]
  return shutdownRequest(
    task,
    shutdownResult({ on: !!needShutOf(shutdown), start, end: start && end > start ? end : '' }),
  )
}

export const reassignRequest = (
  woopId: string,
  { assignment, priority, shutdown, plan, logDescription }: Reassignment,
) => ({
  type: 'reassign' as const,
  woopData: {
    id: woopId,
    woopWorkcenterId: assignment.workcenterId,
    woopWorkcenterPeopleId: assignment.workcenterPeopleId || null,
    priority: priority?.id ?? null,
    woopDowntimeStart: sentTime(shutdown.downtimeStart),
    skdStatus: plan.skdStatus,
    woopDurationSchedualed: plan.durationSchedualed,
    woopDurationUom: plan.durationUom,
    woopSchedualedStart: sentTime(plan.schedualedStart),
    woopSchedualedFinish: sentTime(plan.schedualedFinish),
    logDescription,
  },
})
