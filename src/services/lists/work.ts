import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { TaggedTask } from '@/domain/tasks/task-tags'
import type { Text } from '@/domain/texts'
import type { TaskRow, WoRow } from '../home/home'

const area = '/kapi/app/tova_maint_pf'

type Words = Record<string, string> | null

/** A row of the planner's list of tasks. */
export interface PlannedTaskRow extends TaskRow {
  woPriorityBgColor?: Text
  woTypeIcon?: Text
  woTypeIconType?: Text
}

/** A row of the user's own tasks, and of the search for tasks. */
export interface WoopListRow extends TaggedTask {
  woopId: string
  woId: string
  woNumber?: Text
  woopNumber?: Text
  multiwoopFlag?: boolean
  woopName?: Text
  woopStatusCode?: Text
  woopStatusName?: Words
  woopSchedualedStart?: Text
  woPriorityColor?: Text
  woTypeIcon?: Text
  woTypeIconType?: Text
  woopAssetName?: Text
  woopAssetDisplayName?: Text
  icon?: Text
  woopLocationName?: Text
  woopLocationMainDisplay?: Text
  woopLocationAuxDisplay?: Text
  projectName?: Text
  projectTastName?: Text
  actTypeName?: Text
  mapLat?: number | Text
  mapLng?: number | Text
  mapName?: Text
}

export interface ListedWoRow extends WoRow {
  assembleFlag?: boolean
  assetName?: Text
}

export interface ListedSrRow {
  srId: string
  woId?: Text
  srName?: Text
  srNumber?: Text
  srStatus?: Text
  srStatusText?: Words
  srPriorityBgColor?: Text
  reportTime?: Text
  srtypeIcon?: Text
  srtypeIconType?: Text
  assetDisplayName?: Text
  icon?: Text
  srLocationMainDisplay?: Text
  srLocationAuxDisplay?: Text
}

type Query = Record<string, string | number | readonly string[] | undefined>

/** Tasks, work orders and requests, page by page. */
export const workListService = {
  getWoopTaskPage: (query: Query) => http.get<PagedData<PlannedTaskRow> | null>(`${area}/getWoopTaskPage`, query),

  /** The user's own tasks; all of them where the query names no page. */
  getWoOperationList: (query: Query) => http.post<PagedData<WoopListRow> | null>(`${area}/getWoOperationList`, query),

  /** `month` has two figures; `hasWo` is "1" on the days on which the user has tasks. */
  GetWoCalendarList: (query: { year: string; month: string }) =>
    http.get<{ woCalendarResultList?: { date: string; hasWo: string }[] | null } | null>(
      '/kapi/app/tova_assets/GetWoCalendarList',
      query,
    ),

  getWoList: (page: number, size: number) =>
    http.post<PagedData<ListedWoRow> | null>(`${area}/getWoList`, { page, size }),

  getSrTaskPage: (query: Query) => http.get<PagedData<ListedSrRow> | null>(`${area}/getSrTaskPage`, query),
}
