/*
 * Answers what a form needs to know about work centres: which ones are in reach, who belongs to
 * them, what the user's own places are and who gets a new job by default. Centres form a tree
 * through their parent ids, and lineOf climbs it; inScope and liesIn both rest on that climb to
 * choose centres. The centres and people so chosen are then shaped into rows by centreRow and
 * memberRow, with names in the user's language. The operations read the shared data afresh at each
 * call and write nothing to it.
 */
import { byId, type Data } from '../../data'
import type { Member } from '../../data/people/people'
import { workshops, type WorkCentre } from '../../data/people/work-centres'
import { faultType } from '../../data/requests/request-types'
import { text } from '../../data/texts'
import { id } from '../../data/values'
import { get, post, type Call } from '../../operation'
import { among, anyHolds } from '../lists'

interface Scope {
  siteId: string
  workCenters: string
}

/** A centre and those above it. */
const lineOf = (data: Data, centreId: string): WorkCentre[] => {
  // An id that no centre has, such as the parent '0' of a top centre, ends the climb, so the
  // parent ids must not form a loop.
  const centre = data.workCentres.find((each) => each.id === centreId)
  // The centre itself comes first and the top one last: for C under B under A the result is C, B,
  // A. Callers rely on the centre being in its own line.
  return centre ? [centre, ...lineOf(data, centre.parentId)] : []
}

/** The named centres, or else those of the sites; each with all below it. */
const inScope = (data: Data, { siteId, workCenters }: Partial<Scope>) =>
  data.workCentres.filter((centre) =>
    lineOf(data, centre.id).some((each) => (workCenters ? among(workCenters, each.id) : among(siteId, each.siteId))),
  )

/**
 * Whether a centre is the one named by aboveId or lies below it at some depth. No aboveId, or '0',
 * stands for the whole tree and lets every centre through.
 */
const liesIn = (data: Data, centreId: string, aboveId: string | undefined) =>
  !aboveId || aboveId === '0' || lineOf(data, centreId).some((each) => each.id === aboveId)

/**
 * The part of a call that the row builders use. Its `centre` is the call's own, whose path goes
 * into the picture address in memberRow; it is not the work centre that centreRow takes as its
 * second argument.
 */
type Asking = Pick<Call, 'data' | 'user' | 'origin' | 'centre'>

const centreRow = ({ data, user }: Asking, centre: WorkCentre) => {
  const workshop = workshops[centre.number]
  // The centre counts as lying in itself, so a centre without any below gives a length of 1. That
  // is why the tests further down ask for more than 1: with two centres below it the length is 3.
  const below = data.workCentres.filter((each) => liesIn(data, each.id, centre.id))
  return {
    workCenterId: centre.id,
    workCenterName: centre.name[user.language],
    workCenterNumber: centre.number,
    workCenterParentId: centre.parentId,
    siteId: centre.siteId,
    // A single one comes as a text.
    siteIds: below.length > 1 ? [...new Set(below.map(({ siteId }) => siteId))] : centre.siteId,
    hasSubWorkCenter: below.length > 1,
    hasWorkCenterPeople: data.members.some(({ workCentreId }) => workCentreId === centre.id),
    workCenterDispatch: true,
    mapLocations: workshop
      ? {
          ...workshop,
          province: text('湖南省', 'Hunan'),
          city: text('长沙市', 'Changsha'),
          distric: text('岳麓区', 'Yuelu'),
          name: workshop.name[user.language],
        }
      : null,
  }
}

const memberRow = ({ data, user, origin, centre }: Asking, member: Member) => {
  const person = byId(data.people, member.personId)
  return {
    workCenterPeopleId: member.id,
    workCenterPeopleName: person.name[user.language],
    workCenterId: member.workCentreId,
    workCenterName: byId(data.workCentres, member.workCentreId).name[user.language],
    craftName: person.position[user.language],
    planerFlag: member.planner,
    userId: person.id,
    phone: person.phone,
    userPicture: person.picture && `${origin}${centre.path}/attachment/${person.picture}`,
  }
}

/**
 * Compares the centre exactly, so people of the centres below are left out; a caller who wants
 * them has to go through those centres too.
 */
const membersOf = (call: Asking, centreId: string | undefined) =>
  call.data.members.filter(({ workCentreId }) => workCentreId === centreId).map((member) => memberRow(call, member))

const baseData = 'tova_base_data'
const maintenance = 'tova_maint_pf'

/** Work centres and their people. */
export const operations = [
  get(
    baseData,
    'getWorkCenterListByDispatchRange',
    ['siteId', 'workCenters', 'workCenterParentId', 'keyword', 'enableGis', 'mgtLimit'],
    (call) => {
      const { data, sent } = call
      // The query for the sites where the user gives out work, of which he has none.
      if (!sent.siteId && !sent.keyword && !sent.workCenters && sent.mgtLimit !== undefined) return []
      // A centre is tested by its parent's place in the tree, so the parent asked for is itself
      // left out while deeper levels stay. With C under B under A, asking for A gives B and C. The
      // map filter has to come after the rows are made, as mapLocations exists only there; it
      // drops centres without a workshop when enableGis is the text 'true'.
      return inScope(data, sent)
        .filter(
          (centre) =>
            anyHolds(sent.keyword, ...Object.values(centre.name)) &&
            liesIn(data, centre.parentId, sent.workCenterParentId),
        )
        .map((centre) => centreRow(call, centre))
        .filter(({ mapLocations }) => mapLocations || sent.enableGis !== 'true')
    },
  ),

  get(baseData, 'getWorkCenterPeopleList', ['siteId', 'workCenters', 'workCenterId', 'keyWords'], (call) => {
    const { data, sent } = call
    // Opening one centre without a search gives its direct members, and siteId and workCenters are
    // not looked at.
    if (!sent.keyWords && sent.workCenterId) return { workCenterPeopleList: membersOf(call, sent.workCenterId) }
    // A search reaches further than opening a centre: it also takes in the centres below
    // workCenterId, within the scope. The words are held against name and position in all their
    // languages, so a user can find someone by the name in the other language.
    return {
      workCenterPeopleList: inScope(data, sent)
        .filter((centre) => liesIn(data, centre.id, sent.workCenterId))
        .flatMap((centre) => membersOf(call, centre.id))
        .filter(({ userId }) =>
          anyHolds(
            sent.keyWords,
            ...Object.values(byId(data.people, userId).name),
            ...Object.values(byId(data.people, userId).position),
          ),
        ),
    }
  }),

  get(maintenance, 'getWorkCenterByCurrentUserList', ['siteId'], ({ data, user, sent }) =>
    data.members
      .filter(({ personId }) => personId === user.id)
      .map(({ workCentreId }) => byId(data.workCentres, workCentreId))
      .filter(({ siteId }) => among(sent.siteId, siteId))
      .map((centre) => ({ id: centre.id, number: centre.number, name: centre.name[user.language] })),
  ),

  post<{ woCenterPeopleIds: string[] }>(maintenance, 'getWorkCenterPeopleWoopNum', ({ data, sent }) => {
    // A missing list of ids leaves this empty, and the answer is then an empty list.
    const asked = data.members.filter((member) => sent.woCenterPeopleIds?.includes(member.id))
    // Answers for all places of the people asked about, not just the places sent. If someone holds
    // places 1 and 4 and only 1 is sent, both come back, each with its own number of tasks in
    // progress.
    return data.members
      .filter((member) => asked.some(({ personId }) => personId === member.personId))
      .map((member) => ({
        woCenterPeopleId: member.id,
        userId: member.personId,
        num: data.tasks.filter(({ memberId, status }) => memberId === member.id && status === 'INPRG').length,
      }))
  }),

  // The company's one rule: the site's crew, and where there are two, the electricians for what is theirs.
  get(
    maintenance,
    'getMaintAssignedRuleLineInfoOne',
    [
      'siteId',
      'woTypeId',
      'srTypeId',
      'woPriorityId',
      'srPriorityId',
      'locationId',
      'assetId',
      'assetCategoryId',
      'assetLocGroupId',
      'mgmtClassId',
      'customerId',
      'actTypeId',
    ],
    ({ data, user, sent }) => {
      // A reported fault becomes a repair.
      const repair = sent.srTypeId === faultType && data.workOrderTypes.find(({ number }) => number === 'REPAIR')
      const isElectrical = (classId: string) => [id('classes', 2), id('classes', 3)].includes(classId)
      // Gives the crews once per class sent, so two classes yield two sets of rows told apart by
      // mgmtClassId. Splitting an empty text yields one empty entry, so without a class the crews
      // still come once. An electrical class swaps 'WC-ME' for 'WC-EL'; the other two numbers
      // stand for both, and the site then narrows the choice.
      return (sent.mgmtClassId ?? '').split(',').flatMap((mgmtClassId) =>
        data.workCentres
          .filter(({ number }) => [isElectrical(mgmtClassId) ? 'WC-EL' : 'WC-ME', 'WC-P2', 'WC-WH'].includes(number))
          .filter(({ siteId }) => siteId === sent.siteId)
          .map((centre) => ({
            workCenterId: centre.id,
            workCenterName: centre.name[user.language],
            workCenterPeopleId: '0',
            workCenterPeopleName: '',
            mgmtClassId,
            woWcDefault: true,
            srWcDefault: true,
            srWoTypeId: repair ? repair.id : '',
          })),
      )
    },
  ),
]
