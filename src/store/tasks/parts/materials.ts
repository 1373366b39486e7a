import type { TaskMaterialData } from '@/domain/materials/records'
import { loadTaskMaterials } from '../../materials/task-materials'
import { part } from './part'

export const materialParts = {
  taskMaterialData: part<TaskMaterialData>({
    empty: () => ({ materialsDemand: [], materialsReturn: [] }),
    on: ({ tabs }) => tabs.material || tabs.material_return,
    load: ({ woId, woopId }) => loadTaskMaterials(woId, woopId),
  }),
}
