import { hideNoStockFlag } from '@/core/app'
import type { TaskMaterialData } from '@/domain/materials/records'
import { storage } from '@/runtime/storage'
import { loadTaskMaterials } from '../../materials/task-materials'
import { part } from './part'

export const materialParts = {
  taskMaterialData: part<TaskMaterialData>({
    empty: () => ({ materialsDemand: [], materialsReturn: [] }),
    on: ({ tabs }) => tabs.material || tabs.material_return,
    load: ({ woId, woopId }) => {
      // What the user has switched in the material picker holds only until he is back at the task.
      void storage.set('woHideNoStockFlag', hideNoStockFlag.value)
      return loadTaskMaterials(woId, woopId)
    },
  }),
}
