/** The tags of a task line, each drawn with its own glyph and colour. */
export type TaskTag =
  | 'Parts'
  | 'PartsSend'
  | 'Halting'
  | 'HaltRecovery'
  | 'NeedHalt'
  | 'Fast'
  | 'Planing'
  | 'OnSchedule'
  | 'Overdue'
  | 'Planned'
  | 'SLATrack'
  | 'SLACompleted'
  | 'SLADelay'

/** What the tags read of a task. */
export interface TaggedTask {
  materialUpstatusCode?: string | null
  needShut?: boolean | string | null
  downtimeStart?: string | null
  downtimeFinish?: string | null
  skdStatus?: string | null
  skdStatusCode?: string | null
  woopSchedualedFinish?: string | null
  woopActualFinish?: string | null
  slaCommitmentStatus?: string | null
}

const partsTags: Record<string, TaskTag> = { ISAPPLIED: 'Parts', COMPLETED: 'PartsSend' }
const scheduleTags: Record<string, TaskTag> = { ASAP: 'Fast', PENDING: 'Planing' }
const slaTags: Record<string, TaskTag> = { START: 'SLATrack', SUCCESS: 'SLACompleted', FAIL: 'SLADelay' }

const shutdownTag = ({ needShut, downtimeStart, downtimeFinish }: TaggedTask): TaskTag | undefined => {
  if (needShut !== true && needShut !== 'true') return undefined
  if (!downtimeStart) return 'NeedHalt'
  return downtimeFinish ? 'HaltRecovery' : 'Halting'
}

/** Server times sort as texts once only their figures are left, down to the second. */
const figures = (time: string) => time.replace(/\..*$/, '').replace(/\D/g, '').padEnd(14, '0')

const scheduleTag = ({ skdStatus, woopSchedualedFinish, woopActualFinish }: TaggedTask): TaskTag | undefined => {
  if (skdStatus !== 'RELEASED') return scheduleTags[skdStatus ?? '']
  if (!woopSchedualedFinish || !woopActualFinish) return 'Planned'
  return figures(woopSchedualedFinish) < figures(woopActualFinish) ? 'Overdue' : 'OnSchedule'
}

/**
 * The tags of a task, in the order in which its line shows them. Some lists send the schedule state only as
 * `skdStatusCode`; it is copied into the record's `skdStatus`, which the lists read afterwards to write "as soon as
 * possible" in place of a date.
 */
export const specialStatusFormat = (task: TaggedTask = {}): TaskTag[] => {
  if (!task.skdStatus && task.skdStatusCode) task.skdStatus = task.skdStatusCode
  return [
    partsTags[task.materialUpstatusCode ?? ''],
    shutdownTag(task),
    scheduleTag(task),
    slaTags[task.slaCommitmentStatus ?? ''],
  ].filter((tag) => tag !== undefined)
}
