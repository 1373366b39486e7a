import { computed, shallowRef } from 'vue'
import { pageOf, usePagedList } from '@/components/common/lists/usePagedList'
import { session } from '@/core/session'
import { homeLayout, wholeCount, type CardCode } from '@/domain/home/home-cards'
import { homeService, type Counts, type TaskRow } from '@/services/home/home'
import { withTags } from '@/store/tasks/task-tags'
import { workCards, type WorkCard } from './cards'
import { usePart } from './part'

const rowsAtOnce = 5

/** The places that the user holds in work centres. */
export const workCenterPeople = () =>
  [...new Set(session.user()?.workcenters.map(({ workcenterPeopleId }) => workcenterPeopleId))].join(',')

const listOf = (card: WorkCard) =>
  usePagedList(
    async (page, size) => {
      const came = pageOf<object>((await card.load(page, size, workCenterPeople())).data)
      const data = card.untagged ? came.data : withTags(came.data as TaskRow[])
      return { ...came, data, ...(!card.totalDecides && data.length < size && { nextPage: -1 }) }
    },
    { size: rowsAtOnce, rowKey: card.rowKey },
  )

const countsOf = (data: Counts | null) =>
  Object.fromEntries(workCards.map(({ code, count }) => [code, wholeCount(data?.[count])])) as Record<CardCode, number>

/** What waits for the user: the counts decide which kinds show their records, and which only how many there are. */
export const useWorkCards = () => {
  const cards = new Map(workCards.map((card) => [card.code, { ...card, list: listOf(card) }]))
  const counts = shallowRef(countsOf(null))
  const layout = computed(() => homeLayout(counts.value))
  const shown = (codes: readonly CardCode[]) =>
    codes.map((code) => ({ ...cards.get(code)!, total: counts.value[code] }))

  const sums = usePart(
    () => homeService.getCardSumNum(workCenterPeople()),
    ({ data }) => (counts.value = countsOf(data)),
  )

  return {
    sums,
    // A count may be older than its list.
    listed: computed(() =>
      shown(layout.value.lists).filter(({ list }) => list.rows.value.length || list.state.value !== 'noMore'),
    ),
    counted: computed(() => shown(layout.value.grid)),

    /** Resolves when the records are there, too. */
    async load() {
      if (await sums.run()) await Promise.all(layout.value.lists.map((code) => cards.get(code)!.list.refresh()))
    },
  }
}
