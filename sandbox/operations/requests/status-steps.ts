/*
 * Moves service requests between statuses, and deletes or reassigns them, by working on the shared
 * data of the call. A handler first asks for the request by id together with the statuses the step
 * may start from, then checks the caller, and writes only after that. The steps that need a reason
 * are built from a small table of settings by one function, while acceptance, deletion and
 * reassignment have handlers of their own.
 */
import { byId } from '../../data'
import type { RequestStatus } from '../../data/statuses'
import { text } from '../../data/texts'
import { Refusal } from '../../envelope'
import { post, type Call } from '../../operation'
import { receiverName } from '../rows'
import { linesOf, logRequest, mustAnswerFor, mustHaveReported, requestIn, stopClocks } from './books'

const area = 'tova_maint_pf'

interface Step {
  from: RequestStatus[]
  to: RequestStatus
  by: typeof mustAnswerFor
  /** The members under which this operation takes the request's id and the reason. */
  members: [id: string, reason: string]
}

const withReason =
  ({ from, to, by, members: [id, reason] }: Step) =>
  (call: Call) => {
    const request = requestIn(call.data, call.sent[id], from)
    by(call, request)
    // A reason made of spaces counts as none: "  " trims to an empty text and is refused before
    // the clocks and the log are touched.
    const description = String(call.sent[reason] ?? '').trim()
    if (!description) throw new Refusal('请填写原因', 'Please give a reason')
    // The last argument is true for CANCELED and DRAFT, the two steps checked by
    // `mustHaveReported`, and false for CLOSED and REJECTED.
    stopClocks(call, request.id, to === 'CANCELED' || to === 'DRAFT')
    logRequest(call, request, { to, description })
  }

interface Reassignment {
  id: string
  reassignType: 'DIRECT' | 'WORKFIOW'
  workcenterId: string
  workcenterPeopleId: string | null
}

/** How requests move through their statuses. */
export const operations = [
  post<{ id: string; workcenterPeopleId: string; srAcceptId: string }>(area, 'PostSrAccepted', (call) => {
    const { data, sent } = call
    const request = requestIn(data, sent.id, ['APPROVED'])
    mustAnswerFor(call, request)
    const lines = linesOf(data, request.id)
    // The line must still be APPROVED, so accepting the same line twice is refused the second
    // time.
    const line = lines.find(({ id, status }) => id === sent.srAcceptId && status === 'APPROVED')
    const member = data.members.find(({ id }) => id === sent.workcenterPeopleId)
    if (!line || !member) throw new Refusal('受理记录不存在或已受理', 'The request has been taken on already')
    Object.assign(line, { status: 'ACCEPTED', memberId: member.id })
    // The request takes the member of its first line, not of the line just accepted. This has to
    // follow the assignment above, because that line may itself be the first.
    request.memberId = lines[0]!.memberId
    stopClocks(call, request.id)
    // `line` is an element of `lines`, so this test sees the status just set. With two lines, the
    // first acceptance only logs the centre's name, and the second logs the move to ACCEPTED.
    if (lines.every(({ status }) => status === 'ACCEPTED')) logRequest(call, request, { to: 'ACCEPTED' })
    else {
      const { name } = byId(data.workCentres, line.workCentreId)
      logRequest(call, request, { text: text(`${name.zh_CN}&LBL_SR_ACCEPTED&`, `${name.en_US}&LBL_SR_ACCEPTED&`) })
    }
  }),

  post(
    area,
    'putSrClose',
    withReason({ from: ['APPROVED'], to: 'CLOSED', by: mustAnswerFor, members: ['id', 'description'] }),
  ),
  post(
    area,
    'PostSrRejectedStatus',
    withReason({
      from: ['APPROVED', 'ACCEPTED'],
      to: 'REJECTED',
      by: mustAnswerFor,
      members: ['srId', 'descriptionLog'],
    }),
  ),
  post(
    area,
    'PostSrCancel',
    withReason({
      from: ['APPROVED', 'REJECTED'],
      to: 'CANCELED',
      by: mustHaveReported,
      members: ['id', 'cancelDescription'],
    }),
  ),
  post(
    'tova_sr',
    'postSrDraftStatus',
    withReason({ from: ['APPROVED'], to: 'DRAFT', by: mustHaveReported, members: ['srId', 'descriptionLog'] }),
  ),

  post<{ srId: string }>(area, 'postSrDraftDel', (call) => {
    const request = requestIn(call.data, call.sent.srId, ['DRAFT', 'APPROVED', 'REJECTED'])
    mustHaveReported(call, request)
    // Ids are given out again: nothing of it may be left for the next request to find.
    const belongs = (row: Record<string, unknown>) =>
      [row.id, row.srId, row.recordId, row.sourceId, row.pkId, row.originWoId].includes(request.id)
    // Goes through every array in the data, whatever it holds, and puts a filtered copy in its
    // place. An array taken from `data` before this still contains the removed rows.
    for (const [name, rows] of Object.entries(call.data)) {
      if (!Array.isArray(rows)) continue
      Object.assign(call.data, { [name]: (rows as Record<string, unknown>[]).filter((row) => !belongs(row)) })
    }
  }),

  post<Reassignment>('tova_sr', 'postSrReassign', (call) => {
    const { data, sent } = call
    const request = requestIn(data, sent.id, ['APPROVED', 'ACCEPTED'])
    mustHaveReported(call, request)
    // This way returns before the work centre is looked up, so `workcenterId` plays no part in it.
    if (sent.reassignType === 'WORKFIOW') {
      return logRequest(call, request, { text: '&LBL_WORKLOG_ENTER_WORKFLOW&', to: 'SUBMITTED', processId: request.id })
    }
    const centre = data.workCentres.find(({ id }) => id === sent.workcenterId)
    if (!centre) throw new Refusal('请选择工作中心', 'Please choose a work centre')
    // Null and an empty text both become '0'. When no member has that id, `receiverName` below
    // gives the name of the centre.
    const given = { workCentreId: centre.id, memberId: sent.workcenterPeopleId || '0' }
    // The request and its lines are changed together so that they agree on who has the work.
    for (const row of [request, ...linesOf(data, request.id)]) Object.assign(row, given)
    const name = receiverName(data, given)
    logRequest(call, request, { text: text(`改派给${name.zh_CN}`, `Reassigned to ${name.en_US}`) })
  }),
]
