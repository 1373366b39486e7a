import { http } from '@/core/http'
import { saves } from '@/core/saves'
import { photoForm, type CheckRecord } from '@/domain/checks/changes'
import type { CheckGroup } from '@/domain/checks/groups'
import type { CheckTreeNode } from '@/domain/checks/items'
import type { AssetLocGroup } from '@/domain/checks/object-groups'
import type { CheckCreateRule, CheckDisplayRule } from '@/domain/checks/rules'
import { postFileLogFetch } from '../capture/attachment-service'

const area = '/kapi/app/tova_maint_pf'

export const getCheckGroupCount = (woId: string, woopId: string, feedback?: boolean) =>
  http.get<CheckGroup[] | null>(`${area}/GetWoCheckListGroupCount`, { woId, woopId }, feedback)

/** With a task, the points of the route carry that task's sign-ins. */
export const getAssetLocGroupsDetail = (id: string, woopId?: string) =>
  http.get<AssetLocGroup | null>('/kapi/app/tova_base_data/getAssetLocGroupsDetail', { id, ...(woopId && { woopId }) })

export const getWoCheckTree = (woChecklistGroupId: string) =>
  http.get<CheckTreeNode[] | null>(`${area}/GetWoCheckListTreeApi`, { woChecklistGroupId })

export const getStdCheckRuleList = (woChecklistGroupsId: string) =>
  http.get<CheckDisplayRule[] | null>(`${area}/getStdCheckRuleList`, { woChecklistGroupsId })

export const getWoClgTriggerToWoSr = (woChecklistGroupId: string) =>
  http.get<CheckCreateRule[] | null>(`${area}/GetWoClgTriggerToWoSrApi`, { woChecklistGroupId })

/** The server wants the record under this very key. */
export const postCheckListRecAndLineBatchSave = (record: CheckRecord) =>
  saves.post(`${area}/PostCheckListRecAndLineBatchSave`, { abc: record })

/** Names the standard items that are hidden. */
export const uptWoChecklistVisable = (woChecklistGroupId: string, stdchecklistIds: readonly string[]) =>
  saves.set(`${area}/uptWoChecklistVisable`, { woChecklistGroupId, stdchecklistIds })

export const deleteWoCheckListGroup = (woChecklistGroupId: string) =>
  saves.set(`${area}/deleteWoCheckListGroupBatchDelete`, { woChecklistGroupIds: [woChecklistGroupId] })

/** Creates the follow-ups of a group that don't exist yet. */
export const postWoTriggerExec = ({ woChecklistGroupId, stdChecklistGroupId, woId }: CheckGroup) =>
  saves.set(`${area}/PostWoTriggerExecApi`, { woChecklistGroupId, stdChecklistGroupId, woId })

export interface StoredPhoto {
  uid: string
  url: string
  name?: string | null
  lastModified?: string | number | null
}

/** `pkId` is the stored answer of an item. */
export const getItemPhotos = (pkId: string) => postFileLogFetch<StoredPhoto>(photoForm, pkId)
