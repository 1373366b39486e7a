import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What an opener asks of the task's page. The page takes it over, and keeps the task itself in its own session. */
export const useTaskDetailStore = defineStore('taskDetailStore', () => {
  const woopId = ref('')
  /** The task was opened as the only one of its work order. Openers say so; no page goes by it. */
  const currentEditWo = ref(true)
  const operable = ref(true)
  const autoStartWorkFlag = ref(false)

  return {
    woopId,
    currentEditWo,
    operable,
    autoStartWorkFlag,
    UPDATE_WOOP_ID: (id: string) => void (woopId.value = id),
    UPDATE_CURRENT_EDIT_WO: (only: boolean) => void (currentEditWo.value = only),
    UPDATE_OPERABLE: (may: boolean) => void (operable.value = may),
    UPDATE_AUTO_START_WORK: (on: boolean) => void (autoStartWorkFlag.value = on),

    /** The task that a page with this id in its query shall show. What was asked holds once, and for no other task. */
    take(queryId?: string) {
      const id = queryId || woopId.value
      const asked = {
        readOnly: !operable.value,
        autoStart: autoStartWorkFlag.value,
      }
      const opening = id === woopId.value ? asked : {}
      woopId.value = ''
      operable.value = true
      autoStartWorkFlag.value = false
      return { id, opening }
    },
  }
})
