/*
 * Fixes how a task behaves in the wide layout, as one constant `TaskPolicy`: the actions and
 * checks to use, and switches that the shared task code reads, such as `copiesWork`.
 */
import { wideTaskActions } from '@/domain/tasks/task-actions'
import { wideTaskChecks } from '@/domain/tasks/task-checks'
import type { TaskPolicy } from '../task-work'

export const widePolicy: TaskPolicy = {
  actions: wideTaskActions,
  checks: wideTaskChecks,
  asksAboutMaterials: false,
  startOffer: 'modal',
  customerOpens: 'account',
  relatedOrder: { isPC: 'yes', copiesWork: false },
  fieldText: { maxlength: 50, oneLine: true },
  editsPastDowntime: true,
  locksFaultsWithPanels: false,
  objectNames: 'plain',
  tableStyle: true,
}
