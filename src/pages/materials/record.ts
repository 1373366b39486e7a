import { shallowRef } from 'vue'
import { told } from '@/core/http'
import { createTurns } from '@/domain/turns'
import { showModal } from '@/runtime/dialogs'
import { frontPage, goBack, onPageShow, usePage } from '@/runtime/pages'
import { loadTaskMaterials } from '@/store/materials/task-materials'
import { loadCosts } from '@/store/on-site/loads'
import { useOpenerTask } from '@/store/tasks/task-session'
import { onlyParts, serverSource } from '@/store/tasks/task-source'

/** Tells the user how things have ended, and then leaves the page, if he is still on it. */
export const useLastWord = () => {
  const page = usePage()
  return async (title: string) => {
    if (frontPage() !== page) return
    await showModal({ title, showCancel: false })
    if (frontPage() === page) goBack()
  }
}

/** The task that a page works on: its opener's, or that of its query, of which only the materials are loaded. */
export const useMaterialTask = () => {
  const leaveWith = useLastWord()
  return useOpenerTask({
    ...serverSource,
    parts: onlyParts({ taskMaterialData: ({ woId, woopId }) => loadTaskMaterials(woId, woopId), costs: loadCosts }),
    async read(id) {
      const task = id ? await serverSource.read(id) : undefined
      if (!task) void leaveWith('任务不存在或已被删除')
      return task
    },
  })
}

/**
 * The one record that a page shows. It is read again, in place, when the user comes back from another page; where it no
 * longer exists, the page says so and closes.
 */
export const usePageRecord = <Record>(
  read: () => Promise<Record | undefined>,
  missingText: string,
  { once = false } = {},
) => {
  const leaveWith = useLastWord()
  const record = shallowRef<Record>()
  const state = shallowRef<'loading' | 'failed'>('loading')
  const reads = createTurns()

  const load = async () => {
    const isLatest = reads.begin()
    state.value = 'loading'
    try {
      const answer = await read()
      if (!isLatest()) return
      if (answer) record.value = answer
      else await leaveWith(missingText)
    } catch (failure) {
      state.value = 'failed'
      told(failure)
    }
  }

  onPageShow((reason) => (reason === 'opened' || (reason === 'returned' && !once)) && void load())

  return { record, state, load }
}
