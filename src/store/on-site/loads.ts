/*
 * Asks the server for the parts of a task that concern the work on site and brings them into the
 * shape the task's session holds. The loaders share no state and depend on no order among
 * themselves. Where one unwraps `data`, a missing list or object becomes an empty one, so callers
 * can't tell the two apart. A rejected request is not caught here but passes to the caller.
 */
import { serverInstant } from '@/core/clock'
import type { OperationConditions, TaskStep } from '@/domain/on-site/conditions'
import type { TaskCosts } from '@/domain/on-site/costs'
import { summariseLabour, type Clock } from '@/domain/on-site/labour'
import { getWoAppraisalResults } from '@/services/on-site/appraisals'
import {
  getWoProRequire,
  getWoQualifyEntry,
  getWoStepEntry,
  getWoStrEnvir,
  getWoStrPre,
  getWoStrSafe,
} from '@/services/on-site/conditions'
import { getWoCostList, getWoSubCost } from '@/services/on-site/costs'
import { getWoLaborList, getWoopLaborTransList } from '@/services/on-site/labour'
import { getSignInList } from '@/services/on-site/sign-ins'
import type { TaskIds } from '@/services/on-site/task-ids'
import { getToolList } from '@/services/on-site/tools'
import { loadMaterialCosts } from '../materials/task-materials'

/** The parts of a task that tell of the work on site, as its session holds them. */

/** Stays are measured in the user's zone, up to this moment. */
export const labourClock = (): Clock => ({ now: Date.now(), instant: serverInstant })

/**
 * The clock is read only after the answer has come, so a stay still running is measured up to its
 * arrival, not up to the request.
 */
export const loadLabourList = async (task: TaskIds) =>
  summariseLabour((await getWoopLaborTransList(task)).data?.data ?? [], labourClock())

export const loadLabourTotal = async (task: TaskIds) => (await getWoLaborList(task)).data ?? []

export const loadCosts = async (task: TaskIds): Promise<TaskCosts> => {
  // The requests run side by side, and one that rejects rejects the whole, so costs never show
  // with one of the three sums missing.
  const [lines, materials, outsourced] = await Promise.all([
    getWoCostList(task),
    loadMaterialCosts(task.woopId),
    getWoSubCost(task.woId),
  ])
  return {
    taskCostList: lines.data ?? [],
    woopMaterialSum: materials,
    woSubCost: outsourced.data ?? {},
  }
}

export const loadTools = async (task: TaskIds) => (await getToolList(task)).data?.woToolEntryDTOList ?? []

/** A step that nobody has ticked or unticked counts as done once the work has started. */
export const loadSteps = async (task: TaskIds, started: boolean): Promise<TaskStep[]> =>
  (await getWoStepEntry(task)).map((step) => ({ ...step, acValue: step.acValue || (started ? 'YES' : 'NO') }))

export const loadConditions = async (task: TaskIds): Promise<OperationConditions> => {
  // Names are bound by position: a request moved without its name would put its list under another
  // heading.
  const [protectionReqList, safetyCodList, announcementsList, environmentalReqList, personQuaList] = await Promise.all([
    getWoProRequire(task),
    getWoStrSafe(task),
    getWoStrPre(task),
    getWoStrEnvir(task),
    getWoQualifyEntry(task),
  ])
  return { protectionReqList, safetyCodList, announcementsList, environmentalReqList, personQuaList }
}

export const loadSignIns = async ({ woopId }: Pick<TaskIds, 'woopId'>) => (await getSignInList(woopId)).data ?? []

export const loadAppraisals = async ({ woId }: Pick<TaskIds, 'woId'>) => {
  // Both kinds hang on the work order, not the task, and one that rejects withholds the other too.
  const [acceptance, service] = await Promise.all([
    getWoAppraisalResults(woId, 'ACCEPTANCE'),
    getWoAppraisalResults(woId, 'SERVICE_COMMENT'),
  ])
  return { acceptanceData: acceptance.data ?? [], serviceEvaData: service.data ?? [] }
}
