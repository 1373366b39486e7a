import { shallowRef } from 'vue'
import { useWrite } from '@/core/writes'

/** The writes of a form that stores one record: once it is `saved`, it has done its work and takes no more. */
export const useStoreOnce = () => {
  const { run } = useWrite()
  const saved = shallowRef(false)
  return { saved, write: (work: () => Promise<unknown>) => (saved.value ? undefined : run(work)) }
}
