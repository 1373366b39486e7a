import { computed, shallowRef } from 'vue'
import { pageOf, usePagedList } from '@/components/common/lists/usePagedList'
import { todayCounts } from '@/domain/home/home-cards'
import { homeService, type TodayType } from '@/services/home/home'
import { withTags } from '@/store/tasks/task-tags'
import { usePart } from './part'

/** Keys of the label catalogue: the tab's name, and what it says while it has no tasks. */
const kinds: readonly { type: TodayType; name: string; empty: string }[] = [
  { type: 'ALL', name: 'LBL_HOME_TODAY_TOTAL', empty: 'LBL_HOME_TODAY_EMPTY' },
  { type: 'DELAY_FINISH', name: 'LBL_HOME_TODAY_DELAYED', empty: 'LBL_HOME_TODAY_DELAYED_EMPTY' },
  { type: 'UNFINISHED', name: 'LBL_HOME_TODAY_TODO', empty: 'LBL_HOME_TODAY_TODO_EMPTY' },
  { type: 'FINISHED', name: 'LBL_HOME_TODAY_FINISHED', empty: 'LBL_HOME_TODAY_FINISHED_EMPTY' },
]

/** Eight tasks first, then four at a time. A full page has others behind it, whatever total the server names. */
const listOf = (type: TodayType) =>
  usePagedList(
    async (page, size) => withTags(pageOf((await homeService.getTodayTasksList(page, size, type)).data).data),
    {
      size: 4,
      first: 2,
      rowKey: 'woopId',
    },
  )

/** The tasks of the day: their counts, and a list for each kind that loads when it is looked at. */
export const useToday = () => {
  const tabs = kinds.map((kind) => ({ ...kind, list: listOf(kind.type) }))
  const counts = shallowRef(todayCounts({}))
  const chosen = shallowRef(0)
  const tab = computed(() => tabs[chosen.value]!)
  /** Lists that have been read since the last refresh. */
  const current = new Set<TodayType>()

  const sums = usePart(homeService.getTodayKpi, ({ data }) => (counts.value = todayCounts(data ?? {})))

  const readList = () => {
    current.add(tab.value.type)
    return tab.value.list.refresh()
  }

  return {
    tabs,
    counts,
    chosen,
    tab,
    sums,

    async refresh() {
      current.clear()
      await Promise.all([sums.run(), readList()])
    },

    choose(index: number) {
      chosen.value = index
      if (!current.has(tab.value.type) || tab.value.list.failing.value) void readList()
    },

    /** Asks again for what has failed. */
    retry() {
      if (sums.failed.value) void sums.run()
      if (tab.value.list.failing.value) void readList()
    },
  }
}
