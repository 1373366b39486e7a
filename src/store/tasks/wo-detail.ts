import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The work order that an opener asks for; its page reads it when its query names none. */
export const useWoDetailStore = defineStore('woDetailStore', () => {
  const woId = ref('')
  return { woId, UPDATE_WO_ID: (id: string) => void (woId.value = id) }
})
