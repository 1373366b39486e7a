/*
 * Holds the rules by which a service request is stored, logged, turned into work orders and
 * closed. A request is tied to its acceptance lines by srId and to its orders through origins, and
 * its status follows from both. The usual path is storeRequest, then convertRequest for a line,
 * then followOrder whenever one of the orders may have moved. Later changes of status go through
 * logRequest, so that the time line and the status stay in step. The checks throw a Refusal and
 * are meant to run before the first write.
 */
import { byId, type Data } from '../../data'
import type { Person } from '../../data/people/people'
import { requestStatusText, type AcceptLine, type RequestLog } from '../../data/requests/history'
import { requestRules } from '../../data/requests/request-types'
import type { ServiceRequest } from '../../data/requests/requests'
import { requestStatuses, type RequestStatus } from '../../data/statuses'
import { text } from '../../data/texts'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import type { Call } from '../../operation'

/** How requests are kept. Every operation that makes, converts or moves one goes through here. */

export const requestOf = (data: Data, srId: unknown) => {
  const request = data.requests.find(({ id }) => id === srId)
  if (!request) throw new Refusal('服务请求不存在', 'The request does not exist')
  return request
}

/**
 * Fetches a request for a step that is allowed in some statuses only; a request that does not
 * exist is refused before its status is looked at.
 */
export const requestIn = (data: Data, srId: unknown, statuses: RequestStatus[]) => {
  const request = requestOf(data, srId)
  if (statuses.includes(request.status)) return request
  throw new Refusal(
    `当前状态为“${requestStatuses[request.status].zh_CN}”，不能执行此操作`,
    `This cannot be done in the status “${requestStatuses[request.status].en_US}”`,
  )
}

export const linesOf = ({ acceptLines }: Data, srId: string) => acceptLines.filter((line) => line.srId === srId)

/**
 * Matches on ids alone, so the source may be a request or another work order. It goes one step
 * down and no further.
 */
export const ordersFrom = ({ origins, workOrders }: Data, sourceId: string | undefined) =>
  workOrders.filter(({ id }) => origins.some((origin) => origin.recordId === id && origin.sourceId === sourceId))

/** A request's own clocks and those of its work orders. */
export const clocksOf = (data: Data, srId: string) => {
  const owners = [srId, ...ordersFrom(data, srId).map(({ id }) => id)]
  return data.commitments.filter(({ originWoId }) => owners.includes(originWoId))
}

const placesOf = ({ members }: Data, user: Person) => members.filter(({ personId }) => personId === user.id)

/** The user's place as planner of a centre above one that answers for the request. */
export const overseerOf = (data: Data, request: ServiceRequest, user: Person) => {
  // Climbs from a centre to the top and leaves the centre itself out: for C under B under A,
  // above(C) is B and A, and above(A) is empty. An unknown centre counts as a top one.
  const above = (centreId: string): string[] => {
    const parentId = data.workCentres.find(({ id }) => id === centreId)?.parentId ?? '0'
    return parentId === '0' ? [] : [parentId, ...above(parentId)]
  }
  const centres = linesOf(data, request.id).flatMap(({ workCentreId }) => above(workCentreId))
  return placesOf(data, user).find(({ planner, workCentreId }) => planner && centres.includes(workCentreId))
}

/**
 * Lets through whoever a line names in person, a planner of a line's centre, any member of such a
 * centre if its kind is 'SERVICE', and a planner of a centre further up.
 */
export const mustAnswerFor = ({ data, user }: Call<object>, request: ServiceRequest) => {
  const answers = placesOf(data, user).some((place) =>
    linesOf(data, request.id).some(
      (line) =>
        line.memberId === place.id ||
        (line.workCentreId === place.workCentreId &&
          (place.planner || byId(data.workCentres, place.workCentreId).kind === 'SERVICE')),
    ),
  )
  if (!answers && !overseerOf(data, request, user))
    throw new Refusal('您没有执行此操作的权限', 'You have no right to do this')
}

export const mustHaveReported = ({ user }: Call<object>, request: ServiceRequest) => {
  if (request.reporterId !== user.id)
    throw new Refusal('只有申请人可以执行此操作', 'Only who has made the request may do this')
}

/** Writes into the time line, and moves the request to the status `to` when one is named. */
export const logRequest = (
  { data, user, world }: Call<object>,
  request: ServiceRequest,
  entry: Partial<Pick<RequestLog, 'text' | 'description' | 'from' | 'to' | 'processId'>>,
) => {
  // The defaults build on one another: without `to` the status stays, and the text follows from
  // `to`, which must therefore be unpacked before it. `from` is read here, before the last line of
  // the function changes the status.
  const {
    to = request.status,
    from = request.status,
    text = requestStatusText(to),
    description = '',
    processId = '',
  } = entry
  const id = nextId('requestLogs', data.requestLogs)
  const time = clock(world.now())
  data.requestLogs.push({ id, srId: request.id, time, personId: user.id, text, description, from, to, processId })
  request.status = to
}

/** The clocks of a request run until somebody takes it on, those of a work order until it is done. */
export const stopClocks = ({ data, world }: Call<object>, ownerId: string, cancelled = false) => {
  const now = clock(world.now())
  for (const commitment of data.commitments) {
    // A clock that has already stopped keeps its finish time and result, so stopping twice does no
    // harm.
    if (commitment.originWoId !== ownerId || commitment.status !== 'START') continue
    commitment.actualFinishTime = now
    // Times are compared as texts, which holds as long as both have the same format. Finishing
    // exactly on the target still counts as 'SUCCESS'.
    commitment.status = cancelled ? 'CANCEL' : now <= commitment.targetFinishTime ? 'SUCCESS' : 'FAIL'
  }
}

type NewRequest = Omit<ServiceRequest, 'id' | 'number' | 'reporterId' | 'reportTime'> & { id?: string | null }
type NewLine = Partial<Pick<AcceptLine, 'classId' | 'workCentreId' | 'memberId'>>

/** Stores a new request, or with `id` the caller's draft or rejected one anew. Without `lines` it gets one. */
export const storeRequest = (call: Call<object>, { id, ...facts }: NewRequest, lines: NewLine[] = []) => {
  const { data, user, world } = call
  // An empty or null id means a new request. A stored one in another status is refused, as is one
  // that somebody else reported.
  const stored = id ? requestIn(data, id, ['DRAFT', 'REJECTED']) : undefined
  if (stored) mustHaveReported(call, stored)
  const now = clock(world.now())
  // The running number follows two letters and two digits, hence the cut at 4: with SR24517 as the
  // highest, the next ends in 518. Numbers that cannot be read count as 0, and the floor of 500
  // makes 501 the first. The count runs on when the two digits change.
  const last = Math.max(500, ...data.requests.map(({ number }) => Number(number.slice(4)) || 0))
  // A stored request is replaced and not merged: apart from id, number and report time, what the
  // caller leaves out is gone.
  const request: ServiceRequest = {
    ...facts,
    id: stored?.id ?? nextId('requests', data.requests),
    number: stored?.number ?? `SR${now.slice(2, 4)}${last + 1}`,
    reporterId: user.id,
    reportTime: stored?.reportTime ?? now,
  }
  // A new request goes to the end, where there is nothing to remove; a stored one is swapped in
  // its old place.
  data.requests.splice(stored ? data.requests.indexOf(stored) : data.requests.length, 1, request)

  // The old lines go first, so that sending a request again does not double them.
  data.acceptLines = data.acceptLines.filter(({ srId }) => srId !== request.id)
  for (const line of lines.length ? lines : [{ memberId: request.memberId }]) {
    data.acceptLines.push({
      id: nextId('acceptLines', data.acceptLines),
      srId: request.id,
      classId: line.classId || '0',
      workCentreId: line.workCentreId || request.workCentreId,
      memberId: line.memberId || '0',
      status: 'APPROVED',
    })
  }
  if (request.status !== 'DRAFT') {
    // `stored` is still the object from before the swap, so it tells the earlier status. A draft
    // is not logged at all; a request sent straight away is logged as coming from 'DRAFT'.
    const again = stored?.status === 'REJECTED'
    logRequest(call, request, again ? { from: 'REJECTED', text: '&LBL_WORKLOG_RESUBMIT_STH&' } : { from: 'DRAFT' })
  }
  return request
}

/** Refuses, or has `save` store the work order for an acceptance line and books it on the request. */
export const convertRequest = <Saved extends { id: string }>(
  call: Call<object>,
  { srId, srAcceptId }: { srId: unknown; srAcceptId?: unknown },
  save: () => Saved,
) => {
  const { data } = call
  // Types that need acceptance must have been accepted before an order is made; others may go
  // straight from 'APPROVED'. 'ACCEPTED' is allowed for both, so that a request with several lines
  // can be converted line by line.
  const waits = requestRules[requestOf(data, srId).typeId]?.needAcceptFlag
  const request = requestIn(data, srId, waits ? ['ACCEPTED'] : ['APPROVED', 'ACCEPTED'])
  mustAnswerFor(call, request)
  const line = linesOf(data, request.id).find(({ id }) => !srAcceptId || id === srAcceptId)
  if (!line) throw new Refusal('受理记录不存在', 'Nobody is asked to take on this request')

  // Runs after all the checks, so a refused conversion leaves no order behind.
  const saved = save()
  const order = byId(data.workOrders, saved.id)
  line.status = 'ACCEPTED'
  // `save` may have booked the origin already; a second entry would be a duplicate.
  if (!ordersFrom(data, request.id).includes(order)) {
    data.origins.push({ kind: 'WO', recordId: order.id, sourceKind: 'SR', sourceId: request.id })
  }
  stopClocks(call, request.id)
  logRequest(call, request, {
    text: text(`创建工作单 ${order.number}`, `Created work order ${order.number}`),
    to: 'ACCEPTED',
  })
  // Has to come last: followOrder finds the request through its origin and skips it unless it is
  // 'ACCEPTED' or 'COMPLETED'.
  followOrder(call, order.id)
  return saved
}

/** An accepted request is completed and closed with its work orders, once every line is taken on. */
export const followOrder = (call: Call<object>, woId: string) => {
  const { data } = call
  for (const request of data.requests.filter(({ status }) => status === 'ACCEPTED' || status === 'COMPLETED')) {
    const orders = ordersFrom(data, request.id)
    if (!orders.some(({ id }) => id === woId)) continue
    // Cancelled orders do not count, so a request whose orders are all cancelled goes back to
    // 'ACCEPTED'.
    const statuses = orders.map(({ status }) => status).filter((status) => status !== 'CANCEL')
    // There must be at least as many live orders as lines. With two lines and one closed order the
    // request stays 'ACCEPTED'; with one order completed and one closed it becomes 'COMPLETED'.
    const allIn = (...some: string[]) =>
      statuses.length >= linesOf(data, request.id).length && statuses.every((status) => some.includes(status))
    // 'CLOSED' is tested first because closed orders pass the second test too. A completed request
    // returns to 'ACCEPTED' when an order is opened again.
    const to = allIn('CLOSED') ? 'CLOSED' : allIn('COMPLETED', 'PRECLOSED', 'CLOSED') ? 'COMPLETED' : 'ACCEPTED'
    // Without this test each call would add an entry to the time line though nothing had changed.
    if (to !== request.status) logRequest(call, request, { to })
  }
}
