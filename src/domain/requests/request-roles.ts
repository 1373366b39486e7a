import { hasId } from '../ids'
import { firstTaskOf, type AcceptLine, type ConnectedOrder, type RequestRecord } from './request-record'

/** A user's place in a work centre. */
interface Place {
  workcenterId: string
  workcenterPeopleId: string
  planerFlag?: boolean | string
  wo_access?: string
  wo_access_number?: string
  srAccess?: string
}

export interface RequestUser {
  id?: string
  workcenters?: readonly Place[]
}

/** Somebody who reports without an account of their own, and is known by a phone number. */
export interface ReporterInfo {
  reporterFlag?: unknown
  reporterPhone?: string
}

const plans = ({ planerFlag }: Place) => String(planerFlag) === 'true'

/** How a user stands to a request and to its first work order. */
export const requestRoles = (
  request: RequestRecord,
  orders: readonly ConnectedOrder[],
  { id, workcenters: places = [] }: RequestUser = {},
  reporter?: ReporterInfo,
) => {
  const lines = request.srAcceptList ?? []
  const isUser = (person?: string | null) =>
    hasId(person) && places.some((place) => place.workcenterPeopleId === person)
  const userIsPlanner = lines.some((line) => isUser(line.workcenterPeopleId))
  const answersForCentre = places.some(
    (place) =>
      lines.some(({ workcenterId }) => hasId(workcenterId) && workcenterId === place.workcenterId) &&
      (place.srAccess === 'ALL' || (place.srAccess === 'PRINCIPAL' && plans(place))),
  )
  return {
    userIsPlanner,
    userIsReport: reporter?.reporterFlag
      ? request.contactMobile === reporter.reporterPhone
      : !!id && request.creatorId === id,
    srCenterPeopleIsUser: lines.length > 0 && (userIsPlanner || answersForCentre || !!request.isUserSubWoCenter),
    showCloseBtn: places.some(
      (place) => place.workcenterId === request.workCenterId && (place.wo_access === '跨工作中心管理' || plans(place)),
    ),
    woCenterPeopleIsUser: isUser(orders[0]?.workcenterPeopleId),
    taskCenterPeopleIsUser: isUser(firstTaskOf(orders)?.woopWorkcenterPeopleId),
  }
}

export type RequestRoles = ReturnType<typeof requestRoles>

/** In whose name a line is accepted: its own person's, else the user's in the centre that is nearest to it. */
export const acceptorOf = (
  line: AcceptLine,
  request: RequestRecord,
  { workcenters: places = [] }: RequestUser = {},
) => {
  if (hasId(line.workcenterPeopleId)) return line.workcenterPeopleId
  const place =
    places.find(({ workcenterId }) => workcenterId === line.workcenterId) ??
    places.find(({ wo_access_number: access }) => access === 'GLOBAL_MGMT' || access === 'GLOBAL_VIEW') ??
    places.find(({ workcenterId }) => request.isUserSubWoCenter && workcenterId === request.userSubWoCenterId)
  return place?.workcenterPeopleId
}
