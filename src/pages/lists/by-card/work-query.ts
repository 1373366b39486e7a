import type { ListQuery } from '@/components/common/lists/filtered/description'
import { sentOrder, type ColumnOrder } from '@/components/lists/filters'

/** What the lists of tasks and those of work orders both send. */
export const workQuery = ({ order, conditions }: ListQuery<unknown, ColumnOrder>) => ({
  siteIds: conditions.siteIds,
  classIds: conditions.classIds,
  typeIds: conditions.typeIds,
  priorityIds: conditions.priorityIds,
  actTypeIds: conditions.actTypeIds,
  woNumber: conditions.woNumber,
  orders: sentOrder(order),
  schedualedStart: conditions.start,
  schedualedEnd: conditions.end,
  woName: conditions.woName,
  locationId: conditions.locationId,
})
