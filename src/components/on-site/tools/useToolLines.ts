import { computed, reactive, shallowRef } from 'vue'
import { useWholeList } from '@/components/common/lists/useWholeList'
import { firstToolTab, isBegun, isCompleteTool, type ToolTabCode, type WoToolEntry } from '@/domain/on-site/tools'
import { getToolTypes } from '@/services/on-site/tools'

/** The tool lines that are being entered, on two tabs; `control` is the work order's rule of where tools come from. */
export const useToolLines = (control: () => string | null | undefined) => {
  const lists = reactive<Record<ToolTabCode, WoToolEntry[]>>({ ANYTHING: [], FROM_WC: [] })
  const chosenTab = shallowRef<ToolTabCode>('ANYTHING')
  const types = useWholeList(getToolTypes)

  const hasTabs = computed(() => control() === 'ALL')
  const tab = computed({
    get: () => (hasTabs.value ? chosenTab.value : firstToolTab(control())),
    set: (code) => (chosenTab.value = code),
  })
  const lines = computed({ get: () => lists[tab.value], set: (next) => (lists[tab.value] = next) })

  return reactive({
    hasTabs,
    tab,
    lines,
    types,
    /** The lines of this tab can be handed over. */
    ready: computed(() => lines.value.length > 0 && lines.value.every(isCompleteTool)),

    /** A tool stands on one of the tabs. */
    begun: computed(() => Object.values(lists).some(isBegun)),

    /** Empties the tab whose lines have been handed over. False when the other one still has lines, and shows now. */
    finishTab() {
      lines.value = []
      const other = tab.value === 'ANYTHING' ? 'FROM_WC' : 'ANYTHING'
      if (!hasTabs.value || !isBegun(lists[other])) return true
      tab.value = other
      return false
    },
  })
}
