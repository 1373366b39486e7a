import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The open task. Whoever opens its page writes the id here first. */
export const useTaskDetailStore = defineStore('taskDetailStore', () => {
  const woopId = ref('')
  /** The task was opened as the only one of its work order. */
  const currentEditWo = ref(true)
  const operable = ref(true)

  return {
    woopId,
    currentEditWo,
    operable,
    UPDATE_WOOP_ID: (id: string) => void (woopId.value = id),
    UPDATE_CURRENT_EDIT_WO: (only: boolean) => void (currentEditWo.value = only),
    UPDATE_OPERABLE: (may: boolean) => void (operable.value = may),
  }
})
