import { computed, shallowRef } from 'vue'
import { useThisPage } from '@/core/this-page'
import { onPageShow } from '@/runtime/pages'
import { loadTaskMaterials } from '@/store/materials/task-materials'
import { loadCosts } from '@/store/on-site/loads'
import { createRecordSession } from '@/store/record-session'
import { useOpenerTask } from '@/store/tasks/task-session'
import { onlyParts, serverSource } from '@/store/tasks/task-source'

/** The task that a page works on: its opener's, or that of its query, of which only the materials are loaded. */
export const useMaterialTask = () => {
  const { tellAndLeave } = useThisPage()
  return useOpenerTask({
    ...serverSource,
    parts: onlyParts({ taskMaterialData: ({ woId, woopId }) => loadTaskMaterials(woId, woopId), costs: loadCosts }),
    async read(id) {
      const task = id ? await serverSource.read(id) : undefined
      // Until the page has gone, nothing on it is called a failure.
      if (!task) await tellAndLeave('任务不存在或已被删除')
      return task
    },
  })
}

/**
 * The one record that a page shows. It is read again, in place, when the user comes back from another page; where it no
 * longer exists, the page says so and closes.
 */
export const usePageRecord = <Data>(
  read: () => Promise<Data | undefined>,
  missingText: string,
  { once = false } = {},
) => {
  const { tellAndLeave } = useThisPage()
  const missing = shallowRef(false)
  const { record, state, unread, refreshRecord, ready } = createRecordSession<Data, object>({
    async read() {
      const found = await read()
      missing.value = !found
      if (!found) void tellAndLeave(missingText)
      return found
    },
    context: (found) => found,
    parts: {},
  })

  void refreshRecord()
  onPageShow((reason) => void (reason === 'returned' && !once && refreshRecord()))

  return {
    record,
    /** Until there is a record; "noMore" when there is none. */
    state: computed(() => (missing.value ? 'noMore' : state.value === 'failed' ? 'failed' : 'loading')),
    unread,
    load: refreshRecord,
    ready,
  }
}
