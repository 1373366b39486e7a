/*
 * Binds the loaders of on-site work to parts of a task's session. Many are read only when the task
 * has the matching tab, and until then their `empty` value stands in with the same shape as a
 * loaded one.
 */
import { hasStarted } from '@/domain/tasks/task-roles'
import * as loads from '../../on-site/loads'
import { part } from './part'

/**
 * Takes the value's type from the loader's own result, so an `empty` that no longer fits a changed
 * loader fails to compile.
 */
type Loaded<Name extends keyof typeof loads> = Awaited<ReturnType<(typeof loads)[Name]>>

/** What tells of the work on site. */
export const onSiteParts = {
  signInList: part<Loaded<'loadSignIns'>>({ empty: () => [], loadById: (woopId) => loads.loadSignIns({ woopId }) }),
  appraisals: part<Loaded<'loadAppraisals'>>({
    empty: () => ({ acceptanceData: [], serviceEvaData: [] }),
    load: loads.loadAppraisals,
  }),
  taskLabourList: part<Loaded<'loadLabourList'>>({
    empty: () => [],
    on: ({ tabs }) => tabs.hour,
    load: ({ woId, woopId }) => loads.loadLabourList({ woId, woopId }),
  }),
  taskLabourTotal: part<Loaded<'loadLabourTotal'>>({
    empty: () => [],
    on: ({ tabs }) => tabs.hour,
    load: ({ woId, woopId }) => loads.loadLabourTotal({ woId, woopId }),
  }),
  taskOperationCondition: part<Loaded<'loadConditions'>>({
    empty: () => ({
      protectionReqList: [],
      safetyCodList: [],
      announcementsList: [],
      environmentalReqList: [],
      personQuaList: [],
    }),
    on: ({ tabs }) => tabs.condition,
    load: ({ woId, woopId }) => loads.loadConditions({ woId, woopId }),
  }),
  steps: part<Loaded<'loadSteps'>>({
    empty: () => [],
    on: ({ tabs }) => tabs.step,
    // Whether the task has started is taken from its record, so the steps need the loaded task and
    // not just the two ids.
    load: ({ woId, woopId, task }) => loads.loadSteps({ woId, woopId }, hasStarted(task)),
  }),
  costs: part<Loaded<'loadCosts'>>({
    // All three keys are present, so readers can reach into them before anything is loaded.
    empty: () => ({ taskCostList: [], woopMaterialSum: [], woSubCost: {} }),
    on: ({ tabs }) => tabs.expense,
    load: ({ woId, woopId }) => loads.loadCosts({ woId, woopId }),
  }),
  taskToolList: part<Loaded<'loadTools'>>({
    empty: () => [],
    on: ({ tabs }) => tabs.tool,
    load: ({ woId, woopId }) => loads.loadTools({ woId, woopId }),
  }),
}
