import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The open work order. Whoever opens its page writes the id here first. */
export const useWoDetailStore = defineStore('woDetailStore', () => {
  const woId = ref('')
  return { woId, UPDATE_WO_ID: (id: string) => void (woId.value = id) }
})
