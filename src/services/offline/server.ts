import type { PagedData } from '@/core/envelope'
import { callServer, http } from '@/core/http'
import { session } from '@/core/session'
import type { CheckGroup } from '@/domain/checks/groups'
import type { UploadDatas } from '@/domain/offline/journal'
import type { LocsAndAssets } from '@/domain/offline/stored-places'
import type { LaborTrans } from '@/domain/on-site/labour'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import type { ProposedCentre, RelatedRequest, SlaClock } from '@/domain/tasks/task-parts'
import type { TaskRecord } from '@/domain/tasks/task-record'
import type { WorkLog } from '@/domain/tasks/work-logs'
import { joinAddress } from '@/runtime/http'

const area = '/kapi/app/tova_maint_pf'

/** A failure shows on its task, not in a dialog. */
const quietly = <Data>(operation: string, query: object) => http.get<Data | null>(`${area}/${operation}`, query, false)

const markTasks = (woopIds: readonly string[], offlineStatus: 'OFFLINE' | 'ONLINE', feedback: boolean) =>
  http.post(`${area}/postWoopOfflineStatusApi`, { woopIds, offlineStatus }, feedback)

/** What taking tasks along and bringing them back asks of the server. */
export const offlineServer = {
  downloadTaskDetail: (woopId: string) => quietly<TaskRecord[]>('getWoOperationDetailList', { woopId }),
  downloadSlaCommitment: (woIds: string) => quietly<SlaClock[]>('getWoSlaCommitmentList', { woIds }),
  downloadTaskLogs: (woopId: string) => quietly<WorkLog[]>('getWoLogList', { woopId }),
  downloadWoConnecSr: (woId: string, woopId: string) => quietly<RelatedRequest[]>('GetSrListByWo', { woId, woopId }),
  downloadCheckGroupCount: (woId: string, woopId: string) =>
    quietly<CheckGroup[]>('GetWoCheckListGroupCount', { woId, woopId }),
  downloadLaborTransList: (woId: string, woopId: string) =>
    quietly<PagedData<LaborTrans>>('getLaborTransList', { woId, woopId }),
  downloadShutdownRecord: (woId: string, woopId: string) =>
    quietly<ShutdownRecord[]>('getShutdownRecordList', { woId, woopId }),
  downloadDefaultWorkResPeople: (query: object) => quietly<ProposedCentre[]>('getMaintAssignedRuleLineInfoOne', query),

  postLineAssetTreeApi: () =>
    http.post<Partial<LocsAndAssets> | null>('/kapi/app/tova_assets/postLineAssetTreeApi', { siteIds: [], type: 'WO' }),

  lockTasks: (woopIds: readonly string[]) => markTasks(woopIds, 'OFFLINE', true),
  /** Gives tasks back. */
  updateTaskOfflineStatus: (...woopIds: string[]) => markTasks(woopIds, 'ONLINE', false),
  uploadOfflineTaskItem: (body: UploadDatas) => http.post('/kapi/app/tova_sr/offlineWoSave', body, false),

  /** The server can be reached: any answer counts but one that tells of its own failure. */
  testNetworkStatus: () =>
    callServer(joinAddress(session.baseAddress(), '/auth/getAllDatacenters.do'), { timeout: 5000 }).then(
      ({ status }) => status < 500,
      () => false,
    ),
}
