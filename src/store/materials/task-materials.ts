import { rowsOf } from '@/core/base-data'
import type { TaskMaterialData } from '@/domain/materials/records'
import { materialAmounts, withReturnQty } from '@/domain/materials/task-lines'
import {
  getMaterialsDemandRecord,
  getMaterialsReturnRecord,
  getWoopMaterialSum,
} from '@/services/materials/task-materials'

/** The demand lines and return requests of a task. */
export const loadTaskMaterials = async (woId: string, woopId: string): Promise<TaskMaterialData> => {
  const [demands, returns] = await Promise.all([
    getMaterialsDemandRecord(woId, woopId),
    getMaterialsReturnRecord(woId, woopId),
  ])
  return { materialsDemand: demands.data ?? [], materialsReturn: rowsOf(returns.data).map(withReturnQty) }
}

/** The material cost lines of a task, each with its amount as `price`. */
export const loadMaterialCosts = async (woopId: string) =>
  materialAmounts((await getWoopMaterialSum(woopId)).data ?? [])
