import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The open service request. Whoever opens its page writes the id here first. */
export const useSrDetailStore = defineStore('srDetailStore', () => {
  const srId = ref('')
  return { srId, UPDATE_SR_ID: (id: string) => void (srId.value = id) }
})
