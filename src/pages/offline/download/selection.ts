/*
 * Keeps the tasks chosen for offline use and downloads their packs. Rows enter and leave through
 * `toggle`, `run` fetches what is missing, and `downloaded` gives the rows whose pack has come.
 * While `run` is at work, `running` blocks `toggle` and `clear`, so the choice does not change
 * under its loop.
 */
import { computed, reactive, shallowRef } from 'vue'
import { useChosenRows } from '@/components/common/chosen/useChosenRows'
import type { TaskPack } from '@/domain/offline/pack'
import { usePage } from '@/runtime/pages'
import type { PlannedTaskRow } from '@/services/lists/work'
import { downloadTaskDataPack } from '@/store/offline/download'

interface Entry {
  woopId: string
  row: PlannedTaskRow
  /** Missing while it waits. */
  downStatus?: 'loading' | 'success' | 'error'
  pack?: TaskPack
}

/** The tasks that the user wants to take along, with their downloads. Nothing of it is stored or locked yet. */
export const useSelection = () => {
  const page = usePage()
  const chosen = useChosenRows<Entry>(({ woopId }) => woopId)
  const running = shallowRef(false)
  const entryOf = (row: PlannedTaskRow) => ({ woopId: row.woopId, row })

  const download = async (entry: Entry) => {
    chosen.update(entry, { downStatus: 'loading' })
    // A failure is noted on the entry and not thrown, so the loop goes on to the next task. As the
    // entry still has no pack, a later `run` tries it again.
    try {
      const pack = await downloadTaskDataPack({ woopId: entry.woopId, woId: entry.row.woId! })
      chosen.update(entry, { downStatus: 'success', pack })
    } catch (fault) {
      console.warn('A task could not be downloaded.', fault)
      chosen.update(entry, { downStatus: 'error' })
    }
  }

  return reactive({
    running,
    entries: computed(() => chosen.rows),
    isWhole: computed(() => chosen.rows.every(({ pack }) => pack)),
    has: (row: PlannedTaskRow) => chosen.has(entryOf(row)),
    toggle: (row: PlannedTaskRow) => running.value || chosen.toggle(entryOf(row)),
    clear: () => running.value || chosen.reset(),
    downloaded: () => chosen.rows.flatMap(({ row, pack }) => (pack ? [{ row, pack }] : [])),

    /** One task after the other, and only those that are still missing. */
    async run() {
      if (running.value) return
      running.value = true
      // `page.closed` is asked before each task, so closing the page starts no further download.
      for (const entry of chosen.rows) if (!entry.pack && !page.closed) await download(entry)
      running.value = false
    },
  })
}

export type Selection = ReturnType<typeof useSelection>
