import { http } from '@/core/http'
import { saves } from '@/core/saves'

const area = '/kapi/app/tova_maint_pf'

/** A standard group, or an item in one. */
export interface StandardRow {
  stdChecklistGroupId: string
  stdChecklistGroupName?: string
  stdChecklistGroupNumber?: string
  /** Of a group that a task has already: the id by which it is added again. */
  woStdChecklistGroupId?: string
  /** The group may be added by hand. */
  manualFlag?: boolean
  entryId?: string
  stdChecklistName?: string
  stdChecklistValueTypeName?: string
  /** What stands below it. */
  stdChecklistGroup?: StandardRow[] | null
}

export interface AddedGroup {
  id: string
  source: 'MANUAL'
  saveType: string
  count: number
}

export const getWoTypeInStdCheckListGroupList = (woTypeId: string) =>
  http.get<StandardRow[] | null>(`${area}/getWoTypeInStdCheckListGroupList`, { woTypeId })

export const getInCheckGroupListByWoopId = (woopId: string) =>
  http.get<StandardRow[] | null>(`${area}/GetInCheckGroupListByWoopId`, { woopId })

export const addCheckGroups = (body: { woId: string; woopId: string; stdChecklistGroupIds: AddedGroup[] }) =>
  saves.post(`${area}/postWoCheckListGroupBatchCreate`, body)

/** Adds a standard item to a task's group, below the sub-group `woChecklistsId` if there is one. */
export const postWoChecklists = (body: {
  stdCheckListGroupsId: string
  standardChecklistsId?: string
  workordersId?: string
  woChecklistGroupsId?: string
  woChecklistsId?: string
}) => saves.post(`${area}/postWoChecklists`, body)
