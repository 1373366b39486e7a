import { http } from '@/core/http'
import type { CheckGroup } from '@/domain/checks/groups'
import type { AssetLocGroup } from '@/domain/checks/object-groups'

const area = '/kapi/app/tova_maint_pf'
const baseData = '/kapi/app/tova_base_data'

export const getCheckGroupCount = (woId: string, woopId: string) =>
  http.get<CheckGroup[] | null>(`${area}/GetWoCheckListGroupCount`, { woId, woopId })

/** With a task, the points of the route carry that task's sign-ins. */
export const getAssetLocGroupsDetail = (id: string, woopId?: string) =>
  http.get<AssetLocGroup | null>(`${baseData}/getAssetLocGroupsDetail`, { id, ...(woopId && { woopId }) })
