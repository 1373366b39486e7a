import { shallowRef } from 'vue'
import { useOpenerTask, type TaskSession } from '../tasks/task-session'
import type { TaskPartKey, TaskSource } from '../tasks/task-source'

/** The task of a page that can't show before some of its parts are there; which, the record may decide. */
export const useTaskParts = (needed: (task: TaskSession) => TaskPartKey[], source?: TaskSource) => {
  const task = useOpenerTask(source)
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')

  const load = async () => {
    state.value = 'loading'
    if (task.state === 'failed') await task.reload()
    state.value = (await task.ready()) && (await task.ready(...needed(task))) ? 'ready' : 'failed'
  }
  void load()
  return { task, state, load }
}
