/*
 * Builds the description from which a filtered list of planned tasks works: its statuses, orders,
 * filter, loading and opening. `taskList` makes a new one at each call, but the configured first
 * status is requested only when `firstStatus` is called. The status, order and conditions in force
 * come back through `load`, which renames them for the service and passes the answer to
 * `taggedPage`. `presetTypesIn` yields ids in the form that `taskList` takes.
 */
import { plannedTaskLine } from '@/components/common/lines/record-lines'
import type { ListDescription, ListStatus } from '@/components/common/lists/filtered/description'
import { orderBy, timeOrders, workFilter, type ColumnOrder } from '@/components/lists/filters'
import { commonApi, rowsOf } from '@/core/base-data'
import { t } from '@/core/labels'
import { workListService, type PlannedTaskRow } from '@/services/lists/work'
import { openTask } from '@/store/open-record'
import { taggedPage } from '@/store/tasks/task-tags'

interface TaskStatus extends ListStatus {
  /**
   * Sent to the server as it stands, and compared with the configured view.
   */
  taskType: string
}

/**
 * Entries with the same third label belong together, as 'unsubmitted' and 'unaudited' do;
 * 'allWoop' and 'completeAll' have none and stand alone.
 */
const statusTree: readonly [taskType: string, label: string, group?: string][] = [
  ['allWoop', 'LBL_WO_FALTER_STATUS_ALL'],
  ['unsubmitted', 'LBL_WO_FILTER_STATUS_2SUBMIT', 'LBL_WO_FILTER_STATUS_2REL'],
  ['unaudited', 'LBL_WO_FILTER_STATUS_2APPR', 'LBL_WO_FILTER_STATUS_2REL'],
  ['unassigned', 'LBL_WO_FILTER_STATUS_2ASSIGN_OWNER', 'LBL_WO_FILTER_STATUS_2DISPATCH'],
  ['assignedUnDate', 'LBL_WO_FILTER_STATUS_2SKD', 'LBL_WO_FILTER_STATUS_2DISPATCH'],
  ['assigned', 'LBL_WO_FILTER_STATUS_2COMPL', 'LBL_WO_FILTER_STATUS_2FINISH'],
  ['completePendingClose', 'LBL_WO_FILTER_STATUS_2CLOSE', 'LBL_WO_FILTER_STATUS_2FINISH'],
  ['completeAll', 'LBL_WO_FILTER_STATUS_CLOSED'],
]

/** The status that the company has the list begin with, where that is not all tasks. */
const configuredTaskType = async () => {
  const { data } = await commonApi.getCommonDataList<{ tova_def_task_view?: string }>({
    formId: 'tova_maint_config',
    needRes:
      'tova_def_skd_view,tova_def_skd_view_fd,tova_def_task_view,tova_failure_basis,tova_enable_obj_gantt,tova_enable_res_gantt',
    filter: '',
    page: -2,
  })
  // Only these two values count: 'assigned' is returned as it is, while 'completeAll', an empty
  // value or no row at all gives undefined.
  return ['unassigned', 'assigned'].find((taskType) => taskType === rowsOf(data)[0]?.tova_def_task_view)
}

/** The ids in the JSON text of a list of work-order types; none in any other text. */
export const presetTypesIn = (text = '[]') => {
  try {
    // `[{"id":7},{"id":"9"}]` becomes ['7', '9']. Valid JSON that is no list, such as `null` or
    // `{}`, throws at `map` and so ends in the catch too.
    return (JSON.parse(text) as { id: string }[]).map(({ id }) => String(id))
  } catch {
    return []
  }
}

/** All tasks, as a planner groups them. */
export const taskList = (presetTypes: readonly string[]): ListDescription<PlannedTaskRow, TaskStatus, ColumnOrder> => {
  // Entries without a group keep undefined, so `t` is not asked for a missing label.
  const statuses = statusTree.map(([taskType, label, group]) => ({
    taskType,
    name: t(label),
    group: group && t(group),
  }))
  // Held in a constant because its first entry is also the default order, the same object as in
  // `orders`.
  const byTime = timeOrders('plan_start', 'plan_end', 'actual_end')

  return {
    statuses,
    firstStatus: async () => {
      // Looks the value up among `statuses`, so the result is one of the listed objects, or
      // undefined when nothing usable is configured.
      const configured = await configuredTaskType()
      return statuses.find(({ taskType }) => taskType === configured)
    },
    orders: [
      orderBy('LBL_PRIORITY', 'priority', 'asc'),
      orderBy('LBL_TASK_NUMBER', 'number', 'desc'),
      orderBy('LBL_WO_TYPES', 'type', 'asc'),
      ...byTime,
    ],
    firstOrder: byTime[0],
    orderLines: [3],
    filter: workFilter({ presetTypes }),
    // The filter says `typeIds` and `woNumber` where the service says `type` and `number`. A new
    // condition must be added here as well, or it does not reach the server.
    load: (page, size, { status, order, conditions }) =>
      workListService
        .getWoopTaskPage({
          taskType: status.taskType,
          orderField: order.orderBy,
          orderDirection: order.sorter,
          type: conditions.typeIds,
          priority: conditions.priorityIds,
          siteIds: conditions.siteIds,
          number: conditions.woNumber,
          name: conditions.woName,
          locationName: conditions.locationName,
          professionalClass: conditions.classIds,
          actType: conditions.actTypeIds,
          workCenter: conditions.workCenterId,
          workCenterPeople: conditions.workCenterPeopleId,
          woopSchedualedStartStartTime: conditions.start,
          woopSchedualedStartEndTime: conditions.end,
          page,
          size,
        })
        .then(taggedPage),
    rowKey: 'woopId',
    line: plannedTaskLine,
    // Here the task's own state tells a draft.
    open: ({ woopId, woopStatus }) => openTask({ woopId, woStatus: woopStatus }),
  }
}
