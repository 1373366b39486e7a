import { hasId } from '../ids'
import type { Text } from '../texts'

/** The request to one evaluator to accept finished work, or to rate the service. */
export interface AppraisalRequest {
  id: string
  name?: Text
  rounds?: number
  seqGroup?: number
  status: string
  /** "SMS" or "WECHAT"; otherwise the evaluator is asked in the app. */
  writeChannel?: Text
  appraiserId?: Text
  appraiserName?: Text
  appraiserOrgName?: Text
  cusName?: Text
  evaluateWorkcenterId?: Text
  evaluateWorkcenterName?: Text
  workOrderCenterIds?: Text
  publicLevel?: Text
  acceptancePass?: Text
}

export type AppraisalKind = 'acceptance' | 'service'

/** Who looks at the requests. */
export interface Viewer {
  id?: string
  workcenters?: readonly { workcenterId: string }[]
  /** "WORKCENTER": the work order's centres accept its work, not a named person. */
  woCmpConfirm?: Text
  isWoUser: boolean
  isWoopUser: boolean
}

export const inRounds = (requests: readonly AppraisalRequest[]) =>
  [...requests].sort(
    (one, other) => (one.rounds ?? 0) - (other.rounds ?? 0) || (one.seqGroup ?? 0) - (other.seqGroup ?? 0),
  )

export const isNotified = ({ writeChannel }: AppraisalRequest) => writeChannel === 'SMS' || writeChannel === 'WECHAT'

const isAppraiser = ({ appraiserId }: AppraisalRequest, { id }: Viewer) => hasId(id) && appraiserId === id

const mayFillIn = (kind: AppraisalKind, request: AppraisalRequest, viewer: Viewer) => {
  const belongsTo = (id: Text | undefined) => hasId(id) && !!viewer.workcenters?.some((own) => own.workcenterId === id)
  if (kind === 'service') return isAppraiser(request, viewer)
  if (viewer.woCmpConfirm !== 'WORKCENTER')
    return isAppraiser(request, viewer) || belongsTo(request.evaluateWorkcenterId)
  return (request.workOrderCenterIds || request.evaluateWorkcenterId || '').split(',').some(belongsTo)
}

const mayRead = ({ publicLevel }: AppraisalRequest, { isWoUser, isWoopUser }: Viewer) =>
  publicLevel === 'PUBLIC' ||
  (!isWoopUser && (publicLevel === 'TASK_OWNER' || (publicLevel === 'WO_OWNER' && !isWoUser)))

const waitingLabels: Record<string, string> = {
  WAITPREV: 'LBL_CONFIMATION_WAIT_PREV',
  CANCLED: 'LBL_PROGRESS_CANCLED',
  UNABLE: 'LBL_CONFIMATION_WAIT_RESP',
}

/** What stands at the right of a request, and what a tap on it does. */
export const appraisalState = (
  kind: AppraisalKind,
  request: AppraisalRequest,
  viewer: Viewer,
): { label?: string; opens?: 'form' | 'answer' } => {
  if (request.status === 'SUBMITTED') {
    return mayRead(request, viewer)
      ? { label: 'LBL_VIEW_DETAILS', opens: 'answer' }
      : { label: 'LBL_CONFIMATION_SUBMITTED' }
  }
  if (request.status !== 'DRAFT') return { label: waitingLabels[request.status] }
  if (!isNotified(request) && mayFillIn(kind, request, viewer)) return { label: 'LBL_FILL_OUT', opens: 'form' }
  return isNotified(request) || !isAppraiser(request, viewer) ? { label: 'LBL_CONFIMATION_WAITING' } : {}
}

/** Empty where the request names nobody. */
export const evaluatorName = (kind: AppraisalKind, request: AppraisalRequest) => {
  const person = request.appraiserName || request.cusName || ''
  const organisation = request.appraiserOrgName ?? ''
  if (kind === 'acceptance') return organisation + person || request.evaluateWorkcenterName || ''
  return person && [organisation, person].join(request.status === 'UNABLE' ? ' ' : '').trim()
}
