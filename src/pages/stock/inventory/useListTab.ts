import { inject, useTemplateRef, watch } from 'vue'
import { tabKey, useTab } from '@/components/common/bars/tab'
import type { FilteredList } from '@/components/common/lists/filtered/useFilteredList'
import { onReturn } from '@/runtime/pages'

/**
 * The tab of a filtered list, whose `FilterBar` has the ref "bar". Demands and requisitions change each other: whenever
 * the list is shown after a save, it is read again, and what was ticked in it stays so.
 */
export const useListTab = (list: Pick<FilteredList, 'rows' | 'failing' | 'isOutdated' | 'reload' | 'refresh'>) => {
  const { rows, failing, isOutdated, reload, refresh } = list
  const isActive = inject(tabKey)!
  const bar = useTemplateRef<{ close(): boolean }>('bar')
  useTab({ reload, failing: () => failing.value && !rows.value.length, onLeave: () => bar.value?.close() })

  const catchUp = () => void (isActive() && isOutdated() && refresh())
  watch(isActive, catchUp)
  onReturn(catchUp)
}
