import type { Data } from '../../data'
import { Refusal } from '../../envelope'

export const area = 'tova_maint_pf'

/** The task that a write names, as long as anything may be recorded on it. */
export const openTask = (data: Data, woopId: unknown) => {
  const task = data.tasks.find(({ id }) => id === woopId)
  if (!task) throw new Refusal('任务不存在', 'The task does not exist')
  if (['CLOSED', 'CANCEL', 'UNABLE'].includes(task.status))
    throw new Refusal('任务已结束，不能再记录', 'The task has ended: nothing more can be recorded')
  return task
}
