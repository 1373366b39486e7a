/**
 * Gives the addresses of the offline pages, all built on one common base path.
 */
const view = '/pages/offline-mode/view'

export const offlinePages = {
  home: `${view}/offline-home`,
  task: `${view}/offline-task-detail`,
  log: `${view}/task-operation/task-logs`,
  checks: `${view}/task-operation/edit-inspection-item`,
  labour: `${view}/task-operation/labours-detail`,
} as const
