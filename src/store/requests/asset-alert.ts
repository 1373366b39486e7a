import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Hands an alert to its page: whoever opens the page writes the id here first. */
export const useAssetAlertStore = defineStore('assetAlertStore', () => {
  const alertId = ref<string | null>(null)
  return {
    alertId,
    UPDATE_ALERT_ID: (id: string) => void (alertId.value = id),
    /** The page keeps what it takes. Opened by its address, it finds nothing here and goes by its query. */
    take(fromQuery = '') {
      const id = alertId.value || fromQuery
      alertId.value = null
      return id
    },
  }
})
