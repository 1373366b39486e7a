import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves, type Proof } from '@/core/saves'
import { guid } from '@/core/utils'
import {
  referenceField,
  type FieldDescription,
  type ReferenceField,
  type ReferenceFilter,
} from '@/domain/configured-fields'
import type { FaultLine } from '@/domain/faults/fault-line'
import { hasId } from '@/domain/ids'
import type { KbArticle } from '@/domain/knowledge/articles'
import type { BackupAssetCandidate } from '@/domain/objects/backups'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import type { FileLogs, ManualLog, TaskOperationRequest } from '@/domain/tasks/task-operation'
import type {
  BackupSwitch,
  OrderFile,
  OutsourceRequest,
  ProposedCentre,
  RelatedOrder,
  RelatedRequest,
  RunningTask,
  Solution,
  WorkflowProcess,
} from '@/domain/tasks/task-parts'
import type { TaskRecord } from '@/domain/tasks/task-record'
import type { WorkLog } from '@/domain/tasks/work-logs'
import type { WorkOrderRecord } from '@/domain/tasks/work-order'
import type { Text } from '@/domain/texts'
import { loginService } from '../account/login-service'
import { deleteFileLogList, postFileLogFetch } from '../capture/attachment-service'
import { getFailureSetRelation } from '../faults/faults'
import { choiceService } from '../lists/choices'
import { getSlaCommitment } from './sla'

const area = '/kapi/app/tova_maint_pf'
const baseData = '/kapi/app/tova_base_data'
const setup = '/kapi/app/tova_setup'
const orderForm = 'tova_workorders'

type Rows<Row> = Row[] | null
type Page<Row> = PagedData<Row> | null

/** Changes single fields of a work order (`type` 0) or of a task (1). */
interface WorkOrderUpdateRequest {
  type: 0 | 1
  id: string
  attrs: { key: string; val: unknown }[]
}

/** The downtimes of a task, of a work order, or of a request. */
export const getShutdownRecordList = (query: { srId: string } | { woId?: Text; woopId?: Text }, feedback?: boolean) =>
  http.get<Rows<ShutdownRecord>>(`${area}/getShutdownRecordList`, query, feedback)

/** A task, its work order and what hangs on them. The panels for people, materials, costs and checks have their own. */
export const taskDetailService = {
  getTaskDetail: (woopId: string, feedback?: boolean) =>
    http.get<Rows<TaskRecord>>(`${area}/getWoOperationDetailList`, { woopId }, feedback),
  getWoDetail: <Order = WorkOrderRecord>(woId: string) => http.get<Order | null>(`${area}/getWoAndWoop`, { woId }),
  getTaskLogs: (woId: string | undefined, woopId: string, feedback?: boolean) =>
    http.get<Rows<WorkLog>>(`${area}/getWoLogList`, { woId, woopId }, feedback),
  getWorkflowTask: (id: string) => http.get<Rows<WorkflowProcess>>(`${baseData}/getWorkFlowProcInst`, { id }),
  getSlaCommitment,
  getWoopGoingList: () => http.get<Page<RunningTask>>(`${area}/getWoopGoingList`),
  GetReliabilityConfigInfo: () => http.get<{ cxlByWoowner?: Text } | null>(`${area}/GetReliabilityConfigInfo`),
  getDefaultWorkResPeople: <Row = ProposedCentre>(query: object, feedback?: boolean) =>
    http.get<Rows<Row>>(`${area}/getMaintAssignedRuleLineInfoOne`, query, feedback),

  taskOperation: (request: TaskOperationRequest, proof?: Proof) =>
    saves.post(`${area}/PostWorkOrderOperationUpdateApi`, request, proof, `${request.type} ${request.woopData.id}`),
  /** A success with the `errorCode` "10000" is a warning: nothing is closed until it is sent again to be ignored. */
  closeWoOperation: (request: { woId: string; isIgnoreValidation?: boolean }) =>
    saves.post(`${area}/postWorkOrderCloseApi`, request),
  postReworkWoAction: (request: {
    woId: string
    woStatus: 'SUBMITTED' | 'REWORK'
    logDescription?: string
    fileLogs?: FileLogs
  }) => saves.post(`${area}/postReworkWoAction`, request),
  postWoLogSaveOne: (log: ManualLog) => saves.post(`${area}/postWoLogSaveOne`, log),
  PostWorkOrderUpdateApi: (request: WorkOrderUpdateRequest) => saves.set(`${area}/PostWorkOrderUpdateApi`, request),

  getShutdownRecord: (woId?: Text, woopId?: Text, feedback?: boolean) =>
    getShutdownRecordList({ woId, woopId }, feedback),
  saveShutdownRecord: (record: object) => saves.post(`${area}/saveShutdownRecordInfo`, record),

  getExtendedFields: (query: { woTypeId?: Text; mgmtClassId?: Text }) =>
    http.get<{ fieldRowDTOList?: Rows<FieldDescription> } | null>(`${setup}/getInterfaceTempByWoType`, query),
  async getExtContractFeild(): Promise<ReferenceField[]> {
    type Row = { fieldKey: string; baseDataType: string; needFields?: Text }
    const { data } = await http.get<Rows<Row>>(`${setup}/GetExtFeildByFormApi`, { formName: orderForm })
    return (data ?? []).map((row) => referenceField(row, guid()))
  },
  async getExtContractFeildFilter(siteId?: Text, mgmtId?: Text) {
    const body = { formName: orderForm, map: { siteId, mgmtId } }
    return (await http.post<Rows<ReferenceFilter>>(`${setup}/GetExtFieldFilterByFormApi`, body)).data ?? []
  },

  postFileLogFetch: (pkId: string) => postFileLogFetch<OrderFile>(orderForm, pkId),
  deleteFileLogList: (pkId: string, uids: readonly string[]) =>
    deleteFileLogList(uids.map((fileUid) => ({ formMark: orderForm, pkId, fileUid }))),

  getMalfunction: (woopId: string) => http.get<Rows<FaultLine>>(`${area}/GetWoFailuresList`, { woopId }),
  getMalTheme: (locationId?: Text, assetId?: Text, siteIds?: Text) =>
    getFailureSetRelation({ ...(hasId(assetId) ? { assetId } : hasId(locationId) && { locationId }), siteIds }),

  getBackUpAsset: (query: { woId: string; downAssetId?: Text }) =>
    http.get<Rows<BackupSwitch>>(`${area}/getWoopBackUpAssetInfo`, query),
  getBackUpAssetList: (body: { backupAsset?: Text; assetId?: Text }) =>
    http.post<Rows<BackupAssetCandidate>>(`${area}/getBackUpAssetList`, body),
  saveBackUpAssetSwitch: (body: object) => saves.post(`${area}/saveBackUpAssetSwitchInfo`, body),
  saveImOtherInBillInfo: (body: object) => saves.post(`${area}/saveImOtherInBillInfo`, body),

  getSrType: () => choiceService.getSrType(),
  getWorkOrderType: loginService.getWorkOrderType,
  getWoConnecSr: (woId: string, woopId?: string, feedback?: boolean) =>
    http.get<Rows<RelatedRequest>>(`${area}/GetSrListByWo`, { woId, woopId }, feedback),
  getWoListBySourceId: (query: { sourceType: string; woId?: string; sourceId?: string }) =>
    http.get<Rows<RelatedOrder>>(`${setup}/getWoListBySourceId`, query),
  getSrListBySourceId: (query: { sourceType: string; sourceReference: string }) =>
    http.get<Rows<RelatedRequest>>('/kapi/app/tova_maintain/getSrListBySourceId', query),
  getOutsourceReqPage: (sourceId: string) =>
    http.get<Page<OutsourceRequest>>(`${area}/getOutsourceReqPage`, { sourceId, page: -2 }),
  getWoSolutionList: (query: { source: string; sourceId: string }) =>
    http.get<Rows<Solution>>(`${area}/getWoSolutionList`, query),
  postKbArticlePage: (assetId?: Text, locationId?: Text) =>
    http.post<Page<KbArticle>>(`${area}/postKbArticlePage`, { assetId, locationId, auth: true }),
}
