import type { TaskSession } from '@/store/tasks/task-session'

/** Where the pages stand that a task's panels open. */
export const operationPages = '/pages/task-detail/view/task-operation'

export const isViewer = (task: TaskSession) => task.taskDetailData.userRestrict === 'VIEWER'

/** The user may add rows to the task's panels. */
export const mayAdd = (task: TaskSession) => task.allButtonShow && !isViewer(task)
