import { shallowRef } from 'vue'
import { createTurns } from '@/domain/turns'

/**
 * A part of the page that loads by itself: when it fails, it says so and holds up nothing else. An answer that a later
 * one has overtaken is dropped.
 */
export const usePart = <Answer>(load: () => Promise<Answer>, take: (answer: Answer) => void) => {
  const loading = shallowRef(false)
  const failed = shallowRef(false)
  /** It has once answered or failed. */
  const settled = shallowRef(false)
  const loads = createTurns()

  /** Resolves with whether there is news. */
  const run = async () => {
    const isLatest = loads.begin()
    loading.value = true
    failed.value = false
    // The user has read what went wrong.
    const came = await load().then(
      (answer) => ({ answer }),
      () => undefined,
    )
    if (!isLatest()) return false
    if (came) take(came.answer)
    failed.value = !came
    loading.value = false
    settled.value = true
    return !!came
  }
  return { loading, failed, settled, run }
}
