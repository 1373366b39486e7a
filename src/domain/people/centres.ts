import { hasId } from '../ids'
import type { Text } from '../texts'

/** How far a user may give work out, the widest first. */
const ranges = ['ALL', 'LEADER', 'SELF_SUB', 'SELF'] as const
export type DispatchRange = (typeof ranges)[number]

export interface WorkCenterRow {
  workCenterId: string
  workCenterName?: Text
  workCenterParentId?: Text
  siteId?: Text
  /** A list, or one text joined by ",". */
  siteIds?: string[] | Text
  hasSubWorkCenter?: boolean
  hasWorkCenterPeople?: boolean
  /** Work can be given to the centre itself. */
  workCenterDispatch?: boolean
  dispatchRange?: Text
  mapLocations?: {
    mapLat?: number | Text
    mapLng?: number | Text
    province?: Text
    city?: Text
    distric?: Text
    name?: Text
  } | null
}

export interface WorkCenterNode extends WorkCenterRow {
  nodeType: 'workCenter'
  children: WorkCenterNode[]
  /** It lies beyond what the user may look into. */
  openDisabled?: boolean
}

export interface PeopleRow {
  /** A person's place in one centre; a user may hold several. */
  workCenterPeopleId: string
  workCenterPeopleName?: Text
  workCenterId?: Text
  workCenterName?: Text
  craftName?: Text
  planerFlag?: boolean
  userId?: Text
  userPicture?: Text
}

/** A chosen person, or a centre chosen without one: then `workCenterPeopleId` is null. */
export interface CenterPeopleSelection extends Omit<PeopleRow, 'workCenterPeopleId'> {
  workCenterPeopleId: Text
  selected: boolean
  /** Works on the task already. */
  presentFlag: boolean
  /** "text": `userPicture` holds the end of the name. */
  userPictureType: 'url' | 'text'
  startTime: string
  endTime: string
}

export type PeopleNode = CenterPeopleSelection & PeopleRow & { nodeType: 'people' }
export type CenterTreeNode = WorkCenterNode | PeopleNode

const unchosen = { selected: false, presentFlag: false, startTime: '', endTime: '' }

export const peopleNode = (row: PeopleRow, present: readonly string[]): PeopleNode => ({
  ...row,
  ...unchosen,
  nodeType: 'people',
  presentFlag: present.includes(row.workCenterPeopleId),
  ...(row.userPicture?.includes('http')
    ? { userPictureType: 'url' }
    : { userPictureType: 'text', userPicture: [...(row.workCenterPeopleName ?? '')].slice(-2).join('') }),
})

export const centreAlone = ({ workCenterId, workCenterName }: WorkCenterRow): CenterPeopleSelection => ({
  ...unchosen,
  workCenterId,
  workCenterName,
  workCenterPeopleId: null,
  workCenterPeopleName: null,
  userPictureType: 'text',
  userPicture: '?',
})

export const selectionKey = ({ workCenterPeopleId, workCenterId }: CenterPeopleSelection) =>
  workCenterPeopleId ?? `centre ${workCenterId}`

export interface CentreControl {
  /** "ORG_REQUIRED": only centres are chosen; "PEOPLE_REQUIRED": only people. */
  workCenterControl?: Text
  /** In single choice a centre may be chosen without a person. */
  centerEnable?: boolean
}

export const listsPeople = (control: CentreControl) => control.workCenterControl !== 'ORG_REQUIRED'

const holdsAnything = (centre: WorkCenterRow, control: CentreControl) =>
  !!(centre.hasSubWorkCenter || (listsPeople(control) && centre.hasWorkCenterPeople))

export const isOpenable = (centre: WorkCenterNode, control: CentreControl) =>
  !centre.openDisabled && holdsAnything(centre, control)

export const isChoosable = (centre: WorkCenterRow, { centerEnable, workCenterControl }: CentreControl) =>
  !!centerEnable && !!centre.workCenterDispatch && workCenterControl !== 'PEOPLE_REQUIRED'

export const isAttachable = (centre: WorkCenterNode, control: CentreControl) =>
  isChoosable(centre, control) || isOpenable(centre, control)

export const isListed = (centre: WorkCenterRow, control: CentreControl) =>
  !!centre.workCenterDispatch || holdsAnything(centre, control)

/** A leader gives work only to planners. */
export const isInRange = (person: PeopleRow, centre: WorkCenterRow | undefined) =>
  centre?.dispatchRange !== 'LEADER' || !!person.planerFlag

/** What is not a known range counts as the narrowest. */
export const widestRange = (among: readonly (Text | undefined)[]): DispatchRange =>
  ranges.find((range) => among.includes(range)) ?? 'SELF'

export interface Membership {
  sitp_id?: Text
  workcenterId?: Text
  dispatchRange?: Text
}

/** The user's range in each site, the sites where he gives work to anyone, and his own centres in the others. */
export const dispatchReach = (memberships: readonly Membership[]) => {
  const rangeIn = (siteId: Text | undefined) =>
    widestRange(memberships.filter(({ sitp_id }) => sitp_id && sitp_id === siteId).map((each) => each.dispatchRange))
  const isWide = ({ sitp_id }: Membership) => ['ALL', 'LEADER'].includes(rangeIn(sitp_id))
  const distinct = (ids: (Text | undefined)[]) => [...new Set(ids.filter(hasId))]
  return {
    rangeIn,
    sites: distinct(memberships.filter(isWide).map(({ sitp_id }) => sitp_id)),
    ownCentres: distinct(memberships.filter((each) => each.sitp_id && !isWide(each)).map((each) => each.workcenterId)),
  }
}

type Standing = Pick<WorkCenterNode, 'dispatchRange' | 'openDisabled'>

/**
 * The trees of one answer's centres. One whose parent is not among them stands at the top, with the range that
 * `standingOf` gives it; those below inherit that.
 */
export const linkCentres = (
  rows: readonly WorkCenterRow[],
  control: CentreControl,
  standingOf: (top: WorkCenterRow) => Standing = () => ({}),
): WorkCenterNode[] => {
  const byId = new Map(rows.map((row) => [row.workCenterId, row]))
  const distinct = [...byId.values()]
  const isTop = ({ workCenterId, workCenterParentId: parent }: WorkCenterRow) =>
    !hasId(parent) || parent === workCenterId || !byId.has(parent)

  const grow = (row: WorkCenterRow, standing: Standing): WorkCenterNode => {
    const node = { ...row, ...standing }
    const below = { dispatchRange: node.dispatchRange, openDisabled: node.dispatchRange === 'SELF' }
    const children = distinct
      .filter((each) => each.workCenterParentId === row.workCenterId && !isTop(each))
      .map((each) => grow(each, below))
      .filter((child) => isAttachable(child, control))
    return { ...node, nodeType: 'workCenter', children }
  }
  return distinct.filter(isTop).map((row) => grow(row, standingOf(row)))
}

/** Every centre of the trees, each as the chain that leads down to it. */
export const chainsOf = (centres: readonly WorkCenterNode[], above: WorkCenterNode[] = []): WorkCenterNode[][] =>
  centres.flatMap((centre) => [[...above, centre], ...chainsOf(centre.children, [...above, centre])])

export const tradesOf = (people: readonly PeopleRow[]) => [
  ...new Set(people.flatMap(({ craftName }) => craftName || [])),
]

export interface RunningTasks {
  woCenterPeopleId: string
  userId?: Text
  num?: number | string
}

/** The tasks that a person has in progress, in all centres of the same user. */
export const runningTasksOf = (workCenterPeopleId: Text, counts: readonly RunningTasks[]) => {
  const own = counts.find(({ woCenterPeopleId }) => woCenterPeopleId === workCenterPeopleId)
  return counts
    .filter((row) => row === own || (own?.userId && row.userId === own.userId))
    .reduce((sum, { num }) => sum + (Number(num) || 0), 0)
}

/** Who has an end time does not stay on the task, and so counts against no limit. */
export const exceedsLimit = (person: CenterPeopleSelection, counts: readonly RunningTasks[], limit: number) =>
  !person.endTime && limit > 0 && runningTasksOf(person.workCenterPeopleId, counts) >= limit
