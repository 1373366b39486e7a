/*
 * Works out which tasks, work orders, requests and alerts concern one user. It first turns the
 * user's memberships into sets of member ids, work centres and planned sites, then filters the
 * stored records against those sets. The result holds the records themselves, so callers can count
 * them, list them or narrow them further.
 */
import type { Data } from '../../data'
import type { Person } from '../../data/people/people'
import type { RequestStatus, TaskStatus } from '../../data/statuses'

/** What waits for a user, by the kinds in which the home page shows it. Counts and lists both come from here. */
export const dutiesOf = (data: Data, user: Person) => {
  const places = data.members.filter(({ personId }) => personId === user.id)
  // A person may be a member of several work centres. Tasks and orders name a member, not a
  // person, so they are matched against this set.
  const mine = new Set(places.map(({ id }) => id))
  const centres = new Set(places.map(({ workCentreId }) => workCentreId))
  const planned = new Set(places.filter(({ planner }) => planner).map(({ workCentreId }) => workCentreId))
  const plannedSites = new Set(data.workCentres.filter(({ id }) => planned.has(id)).map(({ siteId }) => siteId))
  // Membership of a service centre or planning for any centre opens the request list; that list is
  // then not narrowed by centre or site.
  const handlesRequests =
    data.workCentres.some(({ id, kind }) => centres.has(id) && kind === 'SERVICE') || planned.size > 0

  // The lookups below assert that an order is found, so every task must refer to a stored work
  // order.
  const orderOf = new Map(data.workOrders.map((order) => [order.id, order]))
  const tasks = (...statuses: TaskStatus[]) => data.tasks.filter(({ status }) => statuses.includes(status))
  const requests = (...statuses: RequestStatus[]) => data.requests.filter(({ status }) => statuses.includes(status))
  // A memberId of '0' means that nobody has the task yet; assignMethod then decides whether it can
  // be taken or has to be given out.
  const free = tasks('APPROVED').filter(({ memberId }) => memberId === '0')
  const hasEnded: TaskStatus[] = ['CLOSED', 'CANCEL']

  return {
    mine,
    underWay: tasks('DEPART', 'INPRG', 'PAUSE').filter(({ memberId }) => mine.has(memberId)),
    toTake: free.filter(({ assignMethod, workCentreId }) => assignMethod === 'SELF' && centres.has(workCentreId)),
    toGiveOut: free.filter(({ assignMethod, workCentreId }) => assignMethod === 'MANUAL' && planned.has(workCentreId)),
    toDecide: tasks('WRD', 'PRECANCEL').filter(
      ({ workCentreId, woId }) => planned.has(workCentreId) || mine.has(orderOf.get(woId)!.memberId),
    ),
    joined: tasks('INPRG', 'PAUSE').filter(({ participants }) => participants.some((member) => mine.has(member))),
    reported: data.tasks.filter(({ woId }) => {
      const order = orderOf.get(woId)!
      return order.reporterId === user.id && order.appraisalId === '0' && !hasEnded.includes(order.status)
    }),
    toAppraise: tasks('COMPLETED').filter(({ woId }) => {
      const order = orderOf.get(woId)!
      return order.reporterId === user.id && order.appraisalId !== '0'
    }),
    toClose: data.workOrders.filter(
      ({ status, memberId, appraisalId }) =>
        ['COMPLETED', 'PRECLOSED'].includes(status) && appraisalId === '0' && mine.has(memberId),
    ),
    toIssue: data.workOrders.filter((order) => {
      const own = data.tasks.filter(({ woId }) => woId === order.id)
      // The length test keeps out orders with a single task, and also those with none, for which
      // every would be true.
      return own.length > 1 && own.every(({ status }) => status === 'WSCH') && mine.has(order.memberId)
    }),
    openRequests: handlesRequests ? requests('SUBMITTED', 'APPROVED') : [],
    ownRequests: requests('DRAFT', 'SUBMITTED', 'APPROVED', 'REJECTED', 'ACCEPTED', 'COMPLETED').filter(
      ({ reporterId }) => reporterId === user.id,
    ),
    alerts: data.alerts.filter(({ siteId, status }) => plannedSites.has(siteId) && status !== 'CLOSED'),
  }
}

export type Duties = ReturnType<typeof dutiesOf>
