import type { CheckSource } from '@/components/checks/editor/editor'
import { told } from '@/core/http'
import type { CheckGroup } from '@/domain/checks/groups'
import { deleteFileLogList } from '@/services/capture/attachment-service'
import {
  getCheckGroupCount,
  getStdCheckRuleList,
  getWoCheckTree,
  getWoClgTriggerToWoSr,
  postCheckListRecAndLineBatchSave,
  uptWoChecklistVisable,
} from '@/services/checks/checks'

/** A group as the server keeps it. `changed` learns that its counters are no longer those of the task's list. */
export const serverSource = (
  { woChecklistGroupId: groupId, woId, woopId }: CheckGroup,
  changed: () => unknown,
): CheckSource => ({
  async load() {
    const [tree, displayRules, createRules] = await Promise.all([
      getWoCheckTree(groupId),
      getStdCheckRuleList(groupId),
      getWoClgTriggerToWoSr(groupId),
    ])
    return { tree: tree.data ?? [], displayRules: displayRules.data ?? [], createRules: createRules.data ?? [] }
  },

  async readNow() {
    const [tree, groups] = await Promise.all([getWoCheckTree(groupId), getCheckGroupCount(woId, woopId)])
    const group = groups.data?.find(({ woChecklistGroupId }) => woChecklistGroupId === groupId)
    return { tree: tree.data ?? [], object: group?.assetSearchPageResultDTO }
  },

  saveAnswers: async (record) => (await postCheckListRecAndLineBatchSave(record)).errorCode === 'success',

  async saveRest(hiddenIds, removedPhotos) {
    await uptWoChecklistVisable(groupId, hiddenIds).finally(() => void changed())
    // A photo that stays is no reason to hold the user up.
    if (removedPhotos.length) await deleteFileLogList(removedPhotos).catch(told)
  },
})
