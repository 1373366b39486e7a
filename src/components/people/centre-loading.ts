import { session } from '@/core/session'
import {
  chainsOf,
  dispatchReach,
  isAttachable,
  isInRange,
  linkCentres,
  listsPeople,
  peopleNode,
  widestRange,
  type CentreControl,
  type WorkCenterNode,
  type WorkCenterRow,
} from '@/domain/people/centres'
import { loginService } from '@/services/account/login-service'
import {
  getWorkCenterByCurrentUserList,
  getWorkCenterListByDispatchRange,
  getWorkCenterPeopleList,
} from '@/services/people/centres'

/** What decides which centres and people a picker offers. */
export interface CentreOptions extends CentreControl {
  siteId?: string | number | null
  /** "GIS_Only" offers list and map, and only centres with a place on it; "GIS_Hierarchy" adds the map to both views. */
  workCenterByGis?: string | null
  /** All centres of the site, not only the user's own. */
  allowChooseAllCenter?: boolean
  /** The centres that the user may give work to, whatever their site. */
  reassignModal?: boolean
  /** The centres of the assignment rule, for companies that assign by rule. */
  defaultRuleCenterList?: readonly { workCenterId?: string | null }[] | null
  /** Who works on the task already, and can't be chosen. */
  presentPeoples?: readonly string[] | null
  /** It serves a list's filter, which no assignment rule limits. */
  searchModel?: boolean
  /** "WO" or "SR": whose setting says whether centres come by rule. */
  sourceType?: string
  mgtLimit?: boolean
}

export interface TopLevel {
  centres: WorkCenterNode[]
  /** The sites where the user gives work to anyone, joined by ",". */
  allSiteString: string
}

const goesByRule = ({ searchModel, sourceType }: CentreOptions, source = sourceType) =>
  !searchModel && session.user()?.[source === 'SR' ? 'srSelectWc' : 'woSelectWc'] === 'RULE'

const ruleCentres = (options: CentreOptions) =>
  options.defaultRuleCenterList?.map(({ workCenterId }) => workCenterId).join(',') || -1

const listCentres = async (options: CentreOptions, query: object) => {
  const limits = { enableGis: options.workCenterByGis === 'GIS_Only', mgtLimit: !!options.mgtLimit }
  return (await getWorkCenterListByDispatchRange({ ...limits, ...query })).data ?? []
}

const byDispatchRange = async (options: CentreOptions): Promise<TopLevel> => {
  const { rangeIn, sites, ownCentres } = dispatchReach((await loginService.getUserInfoData()).data?.workcenters ?? [])
  const allSiteString = sites.join(',')
  const [ownRows, siteRows] = await Promise.all([
    ownCentres.length ? listCentres(options, { workCenters: ownCentres.join(',') }) : [],
    listCentres(options, { siteId: allSiteString, keyword: '', workCenterParentId: 0 }),
  ])
  const own = linkCentres(ownRows, options, ({ siteId }) => ({ dispatchRange: rangeIn(siteId) }))
  const others = linkCentres(siteRows, options, ({ siteIds, siteId }) => ({
    dispatchRange: widestRange(
      String(siteIds ?? siteId)
        .split(',')
        .map(rangeIn),
    ),
  })).filter((centre) => !own.some(({ workCenterId }) => workCenterId === centre.workCenterId))
  return { centres: [...own, ...others], allSiteString }
}

const ownRows = async (options: CentreOptions) => {
  const { data } = await getWorkCenterByCurrentUserList(options.siteId)
  const ids = data?.length ? data.map(({ id }) => id) : session.user()?.workcenters.map((each) => each.workcenterId)
  return ids?.length ? listCentres(options, { workCenters: ids.join(',') }) : []
}

const ruleOrSiteRows = (options: CentreOptions) =>
  listCentres(options, {
    siteId: options.siteId,
    keyword: '',
    ...(goesByRule(options) ? { workCenters: ruleCentres(options) } : { workCenterParentId: 0, mgtLimit: undefined }),
  })

/** All centres that the user may choose from, as trees. */
export const loadTopLevel = async (options: CentreOptions): Promise<TopLevel> => {
  const ordersByRule = goesByRule(options, 'WO')
  if (options.reassignModal && !ordersByRule) return byDispatchRange(options)
  const rows = await (options.allowChooseAllCenter || ordersByRule ? ruleOrSiteRows(options) : ownRows(options))
  return { centres: linkCentres(rows, options), allSiteString: '' }
}

const listPeople = async (options: CentreOptions, query: Parameters<typeof getWorkCenterPeopleList>[0]) => {
  if (!listsPeople(options)) return []
  const { data } = await getWorkCenterPeopleList(query)
  return (data?.workCenterPeopleList ?? []).map((row) => peopleNode(row, options.presentPeoples ?? []))
}

export const loadPeople = async (options: CentreOptions, centre: WorkCenterNode) => {
  if (!centre.hasWorkCenterPeople) return []
  const people = await listPeople(options, { siteId: options.siteId, keyWords: '', workCenterId: centre.workCenterId })
  return people.filter((person) => isInRange(person, centre))
}

/** Centres and people for a keyword, everywhere or `within` a centre. What is found keeps the range that it has in the tree. */
export const searchCentres = async (options: CentreOptions, top: TopLevel, keyword: string, within?: string) => {
  const where = within
    ? { siteId: top.allSiteString }
    : {
        siteId: top.allSiteString || options.siteId || (options.allowChooseAllCenter ? '' : undefined),
        ...(goesByRule(options) && { workCenters: ruleCentres(options) }),
      }
  const [rows, people] = await Promise.all([
    listCentres(options, { ...where, keyword, workCenterParentId: within }),
    listPeople(options, { ...where, keyWords: keyword, workCenterId: within }),
  ])
  const known = new Map(chainsOf(top.centres).map((chain) => [chain.at(-1)!.workCenterId, chain.at(-1)!]))
  const standingOf = (row: WorkCenterRow) => {
    const { dispatchRange } = known.get(row.workCenterId) ?? {}
    return dispatchRange ? { dispatchRange, openDisabled: dispatchRange === 'SELF' } : {}
  }
  return {
    centres: linkCentres(rows, options, standingOf).filter((centre) => isAttachable(centre, options)),
    people: people.filter((person) => isInRange(person, known.get(person.workCenterId ?? ''))),
  }
}
