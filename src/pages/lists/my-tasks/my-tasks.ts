/*
 * Describes the list of the user's own tasks and translates its query into what the server takes.
 * `myTasks` supplies status groups, orders, filter and loading; `mapQuery` holds the part of the
 * query that the map shares, so list and map agree on status, types, priorities and order. Both
 * `load` and `loadOwnTasks` read through `loadPage`, which tags the rows.
 */
import { ownTaskLine } from '@/components/common/lines/record-lines'
import type { ListDescription, ListOrder, ListQuery, ListStatus } from '@/components/common/lists/filtered/description'
import { workFilter } from '@/components/lists/filters'
import { t } from '@/core/labels'
import { idsIn } from '@/domain/lists/conditions'
import { choiceService } from '@/services/lists/choices'
import { workListService, type WoopListRow } from '@/services/lists/work'
import { openTask } from '@/store/open-record'
import { taggedPage } from '@/store/tasks/task-tags'

interface TaskOrder extends ListOrder {
  code: string
}

interface StatusGroup extends ListStatus<TaskOrder> {
  /**
   * Joined by commas and split in `mapQuery`: `COMPLETED,PRECLOSED` is sent as two statuses.
   */
  codes: string
  /**
   * A group without it sends `undefined`, so it sets no condition on this field.
   */
  skdStatus?: string
}

export type MyTasksQuery = ListQuery<StatusGroup, TaskOrder>

/**
 * Label keys with the column and direction to sort by. Their sequence matters: `orderLines` 3, 5
 * and 7 match the places, counted from zero, where the pairs for planned start, planned end and
 * actual end begin. An entry added before them shifts those places.
 */
const orderCodes = {
  LBL_PRIORITY: 'WOOP_PRIORITY_VALUE ASC',
  LBL_TASK_NUMBER: 'WOOP_WORKORDER_NUMBER DESC',
  LBL_WO_TYPES: 'WOOP_WORKORDER_TYPE ASC',
  LBL_WO_ORD_PLAN_SD_N2O: 'WOOP_SCHEDUALED_START_TIME DESC',
  LBL_WO_ORD_PLAN_SD_O2N: 'WOOP_SCHEDUALED_START_TIME ASC',
  LBL_WO_ORD_PLAN_ED_N2O: 'WOOP_SCHEDUALED_FINISH_TIME DESC',
  LBL_WO_ORD_PLAN_ED_O2N: 'WOOP_SCHEDUALED_FINISH_TIME ASC',
  LBL_WO_ORD_ACTL_ED_N2O: 'WOOP_ACTUAL_FINISH_TIME DESC',
  LBL_WO_ORD_ACTL_ED_O2N: 'WOOP_ACTUAL_FINISH_TIME ASC',
}

type OwnTasksQuery = Parameters<typeof workListService.getWoOperationList>[0]

const loadPage = (query: OwnTasksQuery) => workListService.getWoOperationList(query).then(taggedPage)

/** The user's tasks that suit a query, tagged. */
export const loadOwnTasks = async (query: OwnTasksQuery) => (await loadPage(query)).data

/** A draft opens as a task here, too. */
export const openOwnTask = ({ woopId }: WoopListRow) => openTask({ woopId })

/** What the map follows of the list's query. */
export const mapQuery = ({ status, order, conditions }: MyTasksQuery) => ({
  woTypeIds: idsIn(conditions.typeIds),
  woPriorityIds: idsIn(conditions.priorityIds),
  skdStatus: status.skdStatus?.split(','),
  woopStatusList: status.codes.split(','),
  orderList: [order.code],
})

export const myTasks = (): ListDescription<WoopListRow, StatusGroup, TaskOrder> => {
  const orders = Object.entries(orderCodes).map(([label, code]) => ({ name: t(label), code }))
  // Found in `orders` rather than built anew, so the default is the very object that the choices
  // contain.
  const earliestStart = orders.find(({ code }) => code === orderCodes.LBL_WO_ORD_PLAN_SD_O2N)
  const latestEnd = orders.find(({ code }) => code === orderCodes.LBL_WO_ORD_ACTL_ED_N2O)

  return {
    statuses: [
      {
        name: t('LBL_TASK_STATUS_TOBE_COMPLETED'),
        codes: 'APPROVED,DEPART,INPRG,PAUSE,PRECANCEL,RETAINING,RETAINED,WRD,REWORK,WPCOND,ERROR',
        skdStatus: 'ASAP,RELEASED',
        order: earliestStart,
      },
      { name: t('LBL_TASK_STATUS_TOBE_CLOSED'), codes: 'COMPLETED,PRECLOSED' },
      { name: t('LBL_TASK_STATUS_CLOSED'), codes: 'CANCEL,CLOSED,UNABLE', order: latestEnd },
    ],
    orders,
    firstOrder: earliestStart,
    orderLines: [3, 5, 7],
    filter: workFilter({
      permType: 'GLOBAL',
      // Types depend on the site: without one the choice is empty and the server is not asked.
      loadTypes: async (siteIds) => (siteIds ? (await choiceService.getWoType(siteIds)).data : []),
    }),
    // Combines the conditions that only the list sends with those of `mapQuery`. With a size of
    // 20, a second page of 13 rows gives `nextPage` -1, while one of 20 rows gives 3, even if that
    // page turns out empty.
    load: async (page, size, query) => {
      const { conditions } = query
      const came = await loadPage({
        professionalClassId: conditions.classIds,
        actTypeId: conditions.actTypeIds,
        workCenterId: conditions.workCenterId || undefined,
        workCenterPeopleId: conditions.workCenterPeopleId || undefined,
        billno: conditions.woNumber,
        woName: conditions.woName,
        locationId: conditions.locationId,
        woSiteIds: idsIn(conditions.siteIds),
        schedualedStart: conditions.start,
        schedualedEnd: conditions.end,
        ...mapQuery(query),
        page,
        size,
      })
      // A short page is the last, whatever the total.
      return { ...came, nextPage: came.data.length < size ? -1 : page + 1 }
    },
    rowKey: 'woopId',
    line: ownTaskLine,
    open: openOwnTask,
    returnsToStart: true,
    rereadsChips: true,
  }
}
