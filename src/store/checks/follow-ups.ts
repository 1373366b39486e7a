import { t } from '@/core/labels'
import { packToast } from '@/core/toast'
import type { CheckGroup } from '@/domain/checks/groups'
import { followUpsOf } from '@/domain/checks/listing'
import { NoAnswer } from '@/runtime/http'
import { postWoTriggerExec } from '@/services/checks/checks'
import type { TaskSession } from '../tasks/task-session'

type Task = Pick<TaskSession, 'taskCheckList' | 'ready' | 'REFRESH_TASK_CHECK'>

/** Groups that were asked for and whose new state is not known yet: asking again would create a second document. */
const underWay = new Set<string>()
/** Rows that still offer what has been created, since the list could not be read again. */
const outdated = new WeakSet<CheckGroup>()

/** Has the server create what the answers of one group have asked for. Rejects when it was refused. */
export const createFollowUpsOf = async (task: Task, group: CheckGroup) => {
  const id = group.woChecklistGroupId
  if (underWay.has(id)) return
  underWay.add(id)
  try {
    if (!outdated.has(group)) {
      const { success } = await postWoTriggerExec(group)
      if (!success) {
        packToast({ title: t('LBL_MSG_CREATE_FAILED') })
        throw success
      }
      outdated.add(group)
    }
    await task.REFRESH_TASK_CHECK()
  } finally {
    underWay.delete(id)
  }
}

/** The same for all groups of a task that wait for one, as after its completion. */
export const createFollowUps = async (task: Task) => {
  if (!(await task.ready('taskCheckList'))) throw new NoAnswer(false)
  const waiting = task.taskCheckList.filter((group) => followUpsOf(group).pending.length)
  const all = waiting.map((group) => createFollowUpsOf(task, group))
  await Promise.allSettled(all)
  await Promise.all(all)
}
