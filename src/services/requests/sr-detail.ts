import { http } from '@/core/http'
import { multilingual } from '@/core/labels'
import { saves } from '@/core/saves'
import type { FaultLine } from '@/domain/faults/fault-line'
import type { RequestField } from '@/domain/requests/request-fields'
import type { ConnectedOrder, PriceRow, RequestCost, RequestRecord } from '@/domain/requests/request-record'
import type { RequestLog } from '@/domain/requests/time-line'
import type { Text } from '@/domain/texts'
import { postFileLogFetch } from '../capture/attachment-service'
import { getOrderCostList } from '../on-site/costs'
import { getSlaCommitment } from '../tasks/sla'
import { getShutdownRecordList, taskDetailService } from '../tasks/task-detail'

const area = '/kapi/app/tova_maint_pf'
const requests = '/kapi/app/tova_sr'

type Rows<Row> = Row[] | null

/** The name may come in several languages; wherever a request is shown or handed on, it is a text. */
const getSrDetail = async (srId: string) => {
  const answer = await http.get<Rows<RequestRecord>>(`${area}/getSrDetailList`, { srId })
  return { ...answer, data: answer.data?.map((row) => ({ ...row, srName: multilingual(row.srName) })) ?? null }
}

/** A request and what hangs on it. Each operation has its own names for the request's id and for the reason. */
export const srDetailService = {
  getSrDetail,
  getInterfaceTempByTypeAndDistrType: (woTypeId?: Text, mgmtClassId?: Text) =>
    http.get<{ fieldRowDTOList?: Rows<RequestField> } | null>(`${area}/getInterfaceTempByTypeAndDistrType`, {
      woTypeId,
      distrType: 'tova_servicerequesttypes',
      distrTypeTwo: 'tova_management_classes',
      mgmtClassId,
    }),
  getMalfunction: (srId: string) => http.get<Rows<FaultLine>>(`${area}/GetSrFailuresList`, { srId }),
  getConnectWos: (sourceId: string) =>
    http.get<Rows<ConnectedOrder>>(`${area}/getWoListBySourceId`, { sourceId, page: 0, size: 100 }),
  getWoListBySourceId: (sourceId: string) =>
    http.get<Rows<ConnectedOrder>>(`${area}/getWoListBySourceId`, { recursiveFlag: true, sourceId, sourceType: 'WO' }),
  getOutsourceReqPage: taskDetailService.getOutsourceReqPage,
  getConnectWoCost: getOrderCostList<RequestCost>,
  getSrWorkLogs: (srId: string) => http.get<Rows<RequestLog>>(`${area}/getSrLogList`, { srId }),
  getWoSolutionList: taskDetailService.getWoSolutionList,
  getShutdownRecord: getShutdownRecordList,
  getWorkflowTask: taskDetailService.getWorkflowTask,
  getSlaCommitment,
  getPriceRowList: (query: { assetId: string; siteId: string }) =>
    http.get<Record<string, Rows<PriceRow>> | null>(`${requests}/getPriceRowList`, query),
  postFileLogFetch: (pkId: string) => postFileLogFetch('tova_servicerequest', pkId),

  srAccepted: (id: string, workcenterPeopleId: string, srAcceptId: string) =>
    saves.post(`${area}/PostSrAccepted`, { id, workcenterPeopleId, srAcceptId }),
  srClosed: (body: { id: string; description: string }) => saves.post(`${area}/putSrClose`, body),
  srReject: (srId: string, descriptionLog: string) =>
    saves.post(`${area}/PostSrRejectedStatus`, { srId, descriptionLog }),
  srCancel: (id: string, cancelDescription: string) => saves.post(`${area}/PostSrCancel`, { id, cancelDescription }),
  srRevocation: (srId: string, descriptionLog: string) =>
    saves.post(`${requests}/postSrDraftStatus`, { srId, descriptionLog }),
  srDelete: (srId: string) => saves.set(`${area}/postSrDraftDel`, { srId }),
  postSrReassign: (body: { id: string; reassignType: 'DIRECT' | 'WORKFIOW' } & Record<string, Text | undefined>) =>
    saves.post(`${requests}/postSrReassign`, body),
  saveShutdownRecord: taskDetailService.saveShutdownRecord,
}
