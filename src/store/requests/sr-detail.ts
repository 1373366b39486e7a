import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Hands a request to its page: whoever opens the page writes the id here first. */
export const useSrDetailStore = defineStore('srDetailStore', () => {
  const srId = ref('')
  return {
    srId,
    UPDATE_SR_ID: (id: string) => void (srId.value = id),
    /** The page keeps what it takes. Opened by its address, it finds nothing here and goes by its query. */
    take(fromQuery = '') {
      const id = srId.value || fromQuery
      srId.value = ''
      return id
    },
  }
})
