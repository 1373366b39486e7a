import { http } from '@/core/http'
import type { PeopleRow, RunningTasks, WorkCenterRow } from '@/domain/people/centres'

const baseData = '/kapi/app/tova_base_data'
const maintenance = '/kapi/app/tova_maint_pf'

type Id = string | number | null

interface Centres {
  /** One site, or several joined by ",". */
  siteId?: Id
  /** Ids joined by ","; -1 for none. */
  workCenters?: Id
}

export const getWorkCenterListByDispatchRange = (
  query: Centres & { keyword?: string; workCenterParentId?: Id; enableGis: boolean; mgtLimit?: boolean },
) => http.get<WorkCenterRow[]>(`${baseData}/getWorkCenterListByDispatchRange`, query)

export const getWorkCenterPeopleList = (query: Centres & { keyWords: string; workCenterId?: Id }) =>
  http.get<{ workCenterPeopleList?: PeopleRow[] | null }>(`${baseData}/getWorkCenterPeopleList`, query)

export const getWorkCenterByCurrentUserList = (siteId: Id | undefined) =>
  http.get<{ id: string }[]>(`${maintenance}/getWorkCenterByCurrentUserList`, { siteId })

export const getWorkCenterPeopleWoopNum = (woCenterPeopleIds: readonly Id[]) =>
  http.post<RunningTasks[]>(`${maintenance}/getWorkCenterPeopleWoopNum`, { woCenterPeopleIds })
