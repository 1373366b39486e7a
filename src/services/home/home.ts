import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { Text } from '@/domain/texts'

const area = '/kapi/app/tova_maint_pf'

/** Where a record's object stands. */
interface Placed {
  icon?: Text
  assetDisplayName?: Text
  locationMainDisplay?: Text
  locationAuxDisplay?: Text
  locationName?: Text
}

/** What the tags of a line tell: parts, shutdown, schedule. */
interface Tagged {
  materialUpstatusCode?: Text
  needShut?: boolean | Text
  downtimeStart?: Text
  downtimeFinish?: Text
  skdStatus?: Text
  skdStatusCode?: Text
  woopSchedualedFinish?: Text
  woopActualFinish?: Text
}

/** A task in a list. An assembly work order may stand among the tasks under way. */
export interface TaskRow extends Tagged, Placed {
  woopId: string
  woopName?: Text
  woopNumber?: Text
  woopStatus?: Text
  woopStatusText?: Record<string, string> | null
  woopSchedualedStart?: Text
  woId: string
  woName?: Text
  woNumber?: Text
  woStatus?: Text
  woStatusText?: Record<string, string> | null
  woSchedualedStart?: Text
  /** Its work order has several tasks. */
  multiwoopFlag?: boolean
  assembleFlag?: boolean
  priorityBgColor?: Text
  workordertypesIcon?: Text
  workordertypesIconType?: Text
  projectName?: Text
  projectTastName?: Text
  actTypeName?: Text
  assetId?: Text
  appraisalResultsId?: Text
}

/** A work order in a list, with its tasks. */
export interface WoRow extends Tagged, Placed {
  woId: string
  woNumber?: Text
  name?: Text
  statusCode?: Text
  statusName?: Record<string, string> | null
  schedualedStart?: Text
  iconType?: Text
  priorityColor?: Text
  projectName?: Text
  projectTastName?: Text
  actTypeName?: Text
  workOrderOperationDTOList?: TaskRow[] | null
}

export interface SrRow {
  srId: string
  woId?: Text
  srName?: Text
  srNumber?: Text
  srStatusCode?: Text
  srStatusName?: Record<string, string> | null
  srPriorityColor?: Text
  srReportTime?: Text
  srTypeIcon?: Text
  srTypeIconType?: Text
  srAssetDisplayName?: Text
  icon?: Text
  srLocationMainDisplay?: Text
  srLocationAuxDisplay?: Text
}

export interface AssetAlertRow extends Omit<Placed, 'icon'> {
  id: string
  number?: Text
  name?: Text
  status?: Text
  statusName?: Text
  eventTime?: Text
  alertTypeIcon?: Text
  alertTypeIconType?: Text
  alertTypeGbColor?: Text
  assetIcon?: Text
}

/** The day's tasks: all, left over from earlier, still to do, done. */
export type TodayType = 'ALL' | 'DELAY_FINISH' | 'UNFINISHED' | 'FINISHED'

/** A count comes as a number or as text. */
export type Counts = Record<string, number | string | null | undefined>

const byPlannedEnd = [{ orderBy: 'workorder_operations.woop_schedualed_finish', sorter: 'asc' }]

/** What waits for the user, counted, and the tasks of the day. */
export const homeService = {
  getCardSumNum: (workcenterPeopleIds: string) =>
    http.get<Counts | null>(`${area}/getCardSumNum`, { workcenterPeopleIds }),

  getTodayKpi: () => http.get<Counts | null>(`${area}/getWoopTodayCount`),
  getTodayTasksList: (page: number, size: number, type: TodayType) =>
    http.post<PagedData<TaskRow>>(`${area}/getWoopTodayPage`, { page, size, type, orders: byPlannedEnd }),

  /** Drops the answers that the server keeps ready for the user. */
  removeUserCache: () => http.get('/kapi/v2/tova/tova_base_data/userCache/remove'),
}
