import { hasId } from '../ids'
import type { SignInRecord } from '../tasks/sign-ins'
import type { CheckGroup } from './groups'
import type { CheckObject } from './objects'

export interface AssetLocGroupMember {
  id: string
  type: 'tova_assets' | 'tova_locations'
  enable?: boolean
  objectId?: string
  objectName?: string
  assetSearchPageResultDTO?: CheckObject | null
  locationMainDisplay?: string | null
  locationAuxDisplay?: string | null
  locationListResultDTO?: { id: string } | null
}

export interface RoutePoint {
  id: string
  /** Also the code that hangs at the point. */
  inspectionPointsId: string
  inspectionPointsName: string
  inspectionPointsNumber: string
  routeMust?: boolean
  routeType: string
  /** Has an `id` once someone has signed in at the point. */
  signInDetailOneResultDTO?: (SignInRecord & { id?: string | null }) | null
}

/** The places and assets that one task covers, and the route that leads past them. */
export interface AssetLocGroup {
  id: string
  name?: string
  /** The points must be visited in their order. */
  lockOrder?: boolean
  assetLocDTOS?: AssetLocGroupMember[] | null
  workRouteDTOS?: RoutePoint[] | null
}

/** A member as lists show it. */
export interface MemberLine {
  kind: 'location' | 'asset'
  id: string
  label: string
  description: string
  object: CheckObject
}

const lineOf = (member: AssetLocGroupMember): MemberLine => {
  if (member.type === 'tova_assets') {
    const object = member.assetSearchPageResultDTO ?? {}
    const { assetId, assetDisplayName, assetDisplayNumber } = object
    return {
      kind: 'asset',
      id: assetId ?? '',
      label: assetDisplayName ?? '',
      description: assetDisplayNumber ?? '',
      object,
    }
  }
  const { locationMainDisplay: main, locationAuxDisplay: aux } = member
  const id = member.objectId ?? member.locationListResultDTO?.id ?? ''
  const object = { locationId: id, locationName: member.objectName }
  return { kind: 'location', id, label: main || aux || '', description: (main && aux) || '', object }
}

/** The members that count. */
export const memberLines = (group: AssetLocGroup | null | undefined) =>
  (group?.assetLocDTOS ?? [])
    .filter(({ enable, type }) => enable && ['tova_assets', 'tova_locations'].includes(type))
    .map(lineOf)

const isAbout = ({ assetId, locationId }: CheckObject, { kind, id }: MemberLine) =>
  hasId(assetId) ? kind === 'asset' && assetId === id : kind === 'location' && locationId === id

/** Members to choose from: those that other check groups are about already come last. */
export const memberChoices = (lines: readonly MemberLine[], current: CheckObject, groups: readonly CheckGroup[]) =>
  lines
    .map((line) => {
      const active = isAbout(current, line)
      const taken = !active && groups.some((group) => isAbout(group.assetSearchPageResultDTO ?? {}, line))
      return { ...line, active, taken }
    })
    .sort((one, other) => Number(one.taken) - Number(other.taken))

export const isVisited = (point: RoutePoint) => !!point.signInDetailOneResultDTO?.id

export const groupsAt = (point: RoutePoint, groups: readonly CheckGroup[]) =>
  groups.filter(({ stdActLocList }) => stdActLocList?.some(({ routeId }) => routeId === point.inspectionPointsId))

/** Why the user can't sign in at a point now. Of a locked route only the point just before counts. */
export const visitRefusal = (
  route: AssetLocGroup,
  at: number,
  task: { woopStatusCode?: string | null; userRestrict?: string | null },
) => {
  if (task.userRestrict === 'VIEWER') return '当前用户暂无签到权限'
  if (task.woopStatusCode !== 'INPRG') return '任务执行过程中才可操作'
  const before = route.workRouteDTOS?.[at - 1]
  return route.lockOrder && before && !isVisited(before) ? '请按顺序进行巡检' : undefined
}
