import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The open asset alert. Whoever opens its page writes the id here first. */
export const useAssetAlertStore = defineStore('assetAlertStore', () => {
  const alertId = ref<string | null>(null)
  return { alertId, UPDATE_ALERT_ID: (id: string) => void (alertId.value = id) }
})
