import { shallowRef } from 'vue'

/** A part of the page that loads by itself: when it fails, it says so and holds up nothing else. */
export const usePart = (load: () => Promise<unknown>) => {
  const loading = shallowRef(false)
  const failed = shallowRef(false)
  /** It has once answered or failed. */
  const settled = shallowRef(false)

  const run = async () => {
    loading.value = true
    failed.value = false
    // The user has read what went wrong.
    failed.value = await load().then(
      () => false,
      () => true,
    )
    loading.value = false
    settled.value = true
  }
  return { loading, failed, settled, run }
}
