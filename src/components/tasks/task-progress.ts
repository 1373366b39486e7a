import { inject, provide, type InjectionKey, type Ref } from 'vue'
import type { OfferedAction } from '@/domain/action-table'
import type { TaskActionName } from '@/domain/tasks/task-actions'

/** What the card of a task's status and progress needs of its page, beside the session. */
interface TaskProgress {
  actions: Readonly<Ref<readonly OfferedAction<TaskActionName>[]>>
  act(name: TaskActionName): void
  addLog(): unknown
  openLog(): unknown
  /** The ways to other records; a page without a server has none. */
  links?: Record<'toWorkflow' | 'toReport' | 'toRequest', (id: string) => unknown>
}

const key: InjectionKey<TaskProgress> = Symbol('task progress')

export const provideTaskProgress = (progress: TaskProgress) => provide(key, progress)
export const useTaskProgress = () => inject(key)!
