import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { RuleRow, StandardActivity } from '@/domain/creation/assignment'
import type { ConvertibleType } from '@/domain/creation/conversion'
import type { Named } from '@/domain/creation/form'
import type { MaterialLine } from '@/domain/creation/lines'
import type { SlaRule } from '@/domain/creation/overrun'
import type { FormType } from '@/domain/creation/switches'
import type { WarrantyPeriod } from '@/domain/creation/warranty'
import { postAttachmentUpload } from '../capture/attachment-service'
import { deleteLineByLineId, getFailureSetRelation } from '../faults/faults'
import { choiceService } from '../lists/choices'
import { getMaterialsDemandRecord, getMaterialsReturnRecord } from '../materials/task-materials'
import { taskDetailService } from '../tasks/task-detail'

const maintenance = '/kapi/app/tova_maint_pf'
const assets = '/kapi/app/tova_assets'
const baseData = '/kapi/app/tova_base_data'
const inventory = '/kapi/app/tova_inv'

type Id = string | null | undefined
type Rows<Row> = Row[] | null

export interface SavedOrder {
  id: string
  billno?: string
  status?: string
  workorder_operations?: { id: string }[] | null
  workcenter_people_id?: { id?: string } | null
  /** The request has been converted before. */
  expired?: boolean
}

export interface SavedRequest {
  id?: string
  needChooseParticipant?: boolean
  participants?: Rows<Named & { number?: string; deptName?: string; mustFlag?: boolean }>
}

/** The operations that pickers page through by themselves. */
export const listAddresses = {
  projects: `${maintenance}/getProjectPage`,
  projectTasks: `${maintenance}/getProjectTaskPage`,
  activities: `${maintenance}/getActListApi`,
  users: `${baseData}/GetBosUserListApi`,
}

/** Standard activities belong to the asset, or to the place where there is none. */
export const activityQuery = (siteId: Id, woTypeId: Id, assetId: Id, locationId: Id) => ({
  siteId,
  woTypeId,
  ...(assetId ? { assetId } : { locationId }),
  actType: 'MANUAL,SHARE',
})

/** What the forms that create orders, requests, solutions and outsourcing applications ask and send. */
export const createService = {
  saveWo: (record: object) => saves.post<SavedOrder>(`${maintenance}/PostWorkOrderSave`, record),
  srCreateWo: (srId: string, workOrder: { srAcceptId?: Id }) =>
    saves.post<SavedOrder>(`${maintenance}/PostSrToWo`, {
      serviceRequest: { id: srId, srAcceptId: workOrder.srAcceptId || null },
      workOrder,
    }),
  deleteWo: (woId: string) => saves.set(`${maintenance}/deleteWo`, { woId }),
  saveFile: postAttachmentUpload,
  saveSr: (record: object) => saves.post<Rows<SavedRequest>>(`${maintenance}/postSrSave`, record),
  saveSrDraft: (record: object) => saves.post(`${maintenance}/postSrDraftSave`, record),
  saveWoSolution: (record: object) => saves.post(`${maintenance}/postCreateAndUpdateWoSolutionInfo`, record),
  saveOutsourceReqInfo: (record: object) => saves.post(`${maintenance}/saveOutsourceReqInfo`, record),
  deleteOutsourceReq: (body: { id: string }) => saves.set(`${maintenance}/deleteOutsourceReq`, body),
  deleteLineByLineId,
  // These two delete, although they are reads by their method.
  deleteWoMaterial: (woId: Id, woMaterialId: string) =>
    saves.get(`${inventory}/deleteWoMaterial`, { woId, woMaterialId }),
  deleteMaterialReturnInfo: (id: string) => saves.get(`${maintenance}/deleteWoMtlReturnreq`, { id }),

  getSite: ({ permType }: { permType: 'WO' | 'SR' }) => choiceService.getSiteList(permType),
  getWoType: choiceService.getWoType,
  getWoTypeDetail: (id: string) => http.get<Rows<FormType>>(`${assets}/getWorkOrderType`, { id }),
  getSrType: choiceService.getSrType,
  getSrTypeDetail: (id: string) => http.get<Rows<ConvertibleType>>(`${assets}/getSrType`, { id }),
  getPriority: choiceService.getPriorityByType,
  getMgmtByUser: choiceService.getMgmtByUser,
  getLocationListApi: (query: object) =>
    http.get<Rows<Named & Record<string, unknown>>>(`${baseData}/getLocationListApi`, query),
  getDefaultWorkResPeople: taskDetailService.getDefaultWorkResPeople<RuleRow>,
  getSlaRuleInfo: (query: { woTypeId: Id; woPriorityId: Id; assetId?: Id }) =>
    http.get<Rows<SlaRule>>(`${maintenance}/GetSlaRuleByWo`, query),
  getActListApi: (...object: Parameters<typeof activityQuery>) =>
    http.get<Rows<StandardActivity>>(listAddresses.activities, activityQuery(...object)),
  GetWorkCenterInfoById: (woopWorkcenterId: string) =>
    http.get<{ workCenterId?: Id; workCenterPeorleId?: Id } | null>(`${maintenance}/GetWorkCenterInfoById`, {
      woopWorkcenterId,
    }),

  getAssetWarrantyTermList: (id: string) =>
    http.get<Rows<WarrantyPeriod>>(`${assets}/getAssetWarrantyTermList`, { id }),
  getMalTheme: (locationId: Id, assetId: Id, siteIds: Id) =>
    getFailureSetRelation({ locationId: (!assetId && locationId) || null, assetId: assetId || null, siteIds }),

  getTaskDetail: taskDetailService.getTaskDetail,
  getShutdownRecord: taskDetailService.getShutdownRecord,
  getMaterialsDemandRecord: getMaterialsDemandRecord<MaterialLine>,
  getMaterialsReturnRecord: getMaterialsReturnRecord<MaterialLine>,
  getInterfaceTemplate: () =>
    http.get<{ fieldRowDTOList?: Rows<Record<string, unknown>> } | null>(
      `${maintenance}/getInterfaceTempByTypeAndDistrType`,
      { distrType: 'tova_wo_solution' },
    ),
}
