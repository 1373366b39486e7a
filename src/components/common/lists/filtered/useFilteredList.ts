import { computed, reactive, shallowRef, type ShallowRef } from 'vue'
import { told } from '@/core/http'
import { onDoubt, onPullDown, onReturn } from '@/runtime/pages'
import { usePageScroll } from '@/runtime/scrolling'
import { usePagedList } from '../usePagedList'
import type { ListDescription, ListOrder, ListQuery, ListStatus } from './description'
import { useListFilter } from './useListFilter'

/**
 * The list of a page by its description: it loads at once, follows status, order and filter, starts anew when the page
 * is pulled, and is read again on every return. `FilterBar` and `ListRows` draw it.
 */
export const useFilteredList = <Row extends object, Status extends ListStatus, Order extends ListOrder>(
  description: ListDescription<Row, Status, Order>,
) => {
  const { statuses = [], orders = [], firstStatus } = description
  const status = shallowRef(typeof firstStatus === 'object' ? firstStatus : statuses[0]) as ShallowRef<Status>
  const order = shallowRef(description.firstOrder ?? orders[0]) as ShallowRef<Order>
  const filter = useListFilter(description.filter ?? {}, () => change())

  const markedTags = reactive(new Set<string>())
  const tags = computed(() => description.tags?.filter((tag) => tag.shown?.(status.value) ?? true) ?? [])
  const findStatus = async () => {
    if (typeof firstStatus === 'function') status.value = (await firstStatus().catch(told)) ?? status.value
  }
  const ready = Promise.all([filter.ready, findStatus()])

  const query = (): ListQuery<Status, Order> => ({
    status: status.value,
    order: order.value,
    conditions: { ...filter.conditions },
    tags: tags.value.map(({ code }) => code).filter((code) => markedTags.has(code)),
  })

  /** Further pages go on with the query of the first, whatever has been typed into the panel since. */
  let asked: ListQuery<Status, Order>
  const paged = usePagedList<Row>(
    async (page, size) => {
      await ready
      if (!page) {
        asked = query()
        filter.putInForce()
      }
      return description.load(page, size, asked)
    },
    { rowKey: description.rowKey },
  )

  /** How often the user has chosen another status, order or filter. */
  const changes = shallowRef(0)
  const change = () => {
    changes.value++
    void paged.reload()
  }

  /** The first load has ended, however. */
  const begun = shallowRef(false)
  void paged.reload().finally(() => (begun.value = true))

  const rereadChips = () => description.rereadsChips && filter.loadAll()
  onReturn(() => {
    if (!begun.value || description.readByOwner) return
    rereadChips()
    void (description.returnsToStart ? paged.reload() : paged.refresh())
  })
  onDoubt(rereadChips)

  const { stopPullDown } = usePageScroll()
  if (!description.readByOwner) onPullDown(() => void paged.reload().finally(stopPullDown))

  return {
    ...paged,
    description,
    status,
    order,
    filter,
    begun,
    changes,
    query,

    tags,
    markedTags,
    toggleTag(code: string) {
      if (!markedTags.delete(code)) markedTags.add(code)
      change()
    },
    chooseStatus(chosen: Status) {
      if (chosen === status.value && !description.reloadsOnSameChoice) return
      status.value = chosen
      if (chosen.order) order.value = chosen.order as Order
      change()
    },

    chooseOrder(chosen: Order) {
      if (chosen === order.value && !description.reloadsOnSameChoice) return
      order.value = chosen
      change()
    },
  }
}

export type FilteredList<
  Row extends object = object,
  Status extends ListStatus = ListStatus,
  Order extends ListOrder = ListOrder,
> = ReturnType<typeof useFilteredList<Row, Status, Order>>
