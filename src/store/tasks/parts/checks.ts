/*
 * Defines the two check parts of a task: its check groups and the details of its group of asset
 * locations.
 */
import type { CheckGroup } from '@/domain/checks/groups'
import type { AssetLocGroup } from '@/domain/checks/object-groups'
import { hasId } from '@/domain/ids'
import { getAssetLocGroupsDetail, getCheckGroupCount } from '@/services/checks/checks'
import { part, rows } from './part'

export const checkParts = {
  taskCheckList: part<CheckGroup[]>({
    empty: () => [],
    on: ({ tabs }) => tabs.check,
    load: ({ woId, woopId }) => rows(getCheckGroupCount(woId, woopId)),
  }),
  assetLocGroupsDetail: part<AssetLocGroup | undefined>({
    empty: () => undefined,
    // Guards the `!` in `load`. Undefined stands both for a task without such a location and for
    // an answer without data.
    on: ({ task }) => hasId(task.woopAssetLocationId),
    load: async ({ task, woopId }) =>
      (await getAssetLocGroupsDetail(task.woopAssetLocationId!, woopId)).data ?? undefined,
  }),
}
