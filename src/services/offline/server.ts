/*
 * Exchanges offline tasks with the server: it downloads a task's records, marks tasks as taken
 * along or given back, and uploads the work done meanwhile. The downloads reuse the online
 * services where these exist and pass false as the last argument to keep feedback off. The network
 * test looks only at the status: 404 counts as reached, 503 or a rejected call does not.
 */
import type { PagedData } from '@/core/envelope'
import { callServer, http } from '@/core/http'
import { session } from '@/core/session'
import type { UploadDatas } from '@/domain/offline/journal'
import type { LocsAndAssets } from '@/domain/offline/stored-places'
import type { LaborTrans } from '@/domain/on-site/labour'
import { joinAddress } from '@/runtime/http'
import { getCheckGroupCount } from '../checks/checks'
import { taskDetailService as tasks } from '../tasks/task-detail'

const area = '/kapi/app/tova_maint_pf'

/**
 * One operation sets both states, and the caller decides whether feedback is wanted.
 */
const markTasks = (woopIds: readonly string[], offlineStatus: 'OFFLINE' | 'ONLINE', feedback: boolean) =>
  http.post(`${area}/postWoopOfflineStatusApi`, { woopIds, offlineStatus }, feedback)

/** What taking tasks along and bringing them back asks of the server. A failed download shows on its task alone. */
export const offlineServer = {
  downloadTaskDetail: (woopId: string) => tasks.getTaskDetail(woopId, false),
  downloadSlaCommitment: (woIds: string) => tasks.getSlaCommitment({ woIds }, false),
  // The work order is left undefined, so the logs are asked for by task alone.
  downloadTaskLogs: (woopId: string) => tasks.getTaskLogs(undefined, woopId, false),
  downloadWoConnecSr: (woId: string, woopId: string) => tasks.getWoConnecSr(woId, woopId, false),
  downloadCheckGroupCount: (woId: string, woopId: string) => getCheckGroupCount(woId, woopId, false),
  downloadLaborTransList: (woId: string, woopId: string) =>
    http.get<PagedData<LaborTrans> | null>(`${area}/getLaborTransList`, { woId, woopId }, false),
  downloadShutdownRecord: (woId: string, woopId: string) => tasks.getShutdownRecord(woId, woopId, false),
  downloadDefaultWorkResPeople: (query: object) => tasks.getDefaultWorkResPeople(query, false),

  // The caller has nothing to choose: no site is named and the type is fixed to WO. Parts of the
  // reply may be missing, so each needs a fallback.
  postLineAssetTreeApi: () =>
    http.post<Partial<LocsAndAssets> | null>('/kapi/app/tova_assets/postLineAssetTreeApi', { siteIds: [], type: 'WO' }),

  // Locking asks for feedback, while giving tasks back does not.
  lockTasks: (woopIds: readonly string[]) => markTasks(woopIds, 'OFFLINE', true),
  /** Gives tasks back. */
  updateTaskOfflineStatus: (...woopIds: string[]) => markTasks(woopIds, 'ONLINE', false),
  // Feedback is off, so the caller has to deal with a failed upload itself.
  uploadOfflineTaskItem: (body: UploadDatas) => http.post('/kapi/app/tova_sr/offlineWoSave', body, false),

  /** The server can be reached: any answer counts but one that tells of its own failure. */
  testNetworkStatus: () =>
    callServer(joinAddress(session.baseAddress(), '/auth/getAllDatacenters.do'), { timeout: 5000 }).then(
      ({ status }) => status < 500,
      () => false,
    ),
}
