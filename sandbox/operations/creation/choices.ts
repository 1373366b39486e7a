/*
 * Answers the lookups of a form that creates work orders: projects, standard activities, service
 * times, responsible people and warranties. Each operation filters a table by what was sent and
 * maps the rows to the names the form expects, in the user's language where there are names. The
 * rule for who answers for a work centre is exported, because saving an order applies it as well.
 */
import { byId, type Data } from '../../data'
import type { Entry } from '../../data/base/catalogue'
import { Refusal } from '../../envelope'
import { get, searched, type Call } from '../../operation'
import { holds, pageOf, type Paged } from '../lists'

const area = 'tova_maint_pf'

type Searched = Paged & { keywords: string }

/**
 * Names are put into the user's language before the filter, so keywords match what that user sees.
 * Paging comes last, so that it works on the matches alone.
 */
const pageOfEntries = ({ user, sent }: Call<Searched>, entries: Entry[]) =>
  pageOf(
    entries
      .map(({ id, number, name }) => ({ id, number, name: name[user.language] }))
      .filter(({ number, name }) => holds(`${name} ${number}`, sent.keywords)),
    sent,
  )

/** Who answers for the orders of a work centre: its planner, or that of the centre above it. */
export const answeringFor = ({ workCentres, members }: Data, centreId: string | null | undefined) => {
  const plannerOf = (id?: string) => members.find(({ planner, workCentreId }) => planner && workCentreId === id)
  const centre = workCentres.find(({ id }) => id === centreId)
  // Looks one level up and no further. If centre C2 has no planner but its parent C1 has M5, the
  // answer is 'M5'; if neither has one it is '0', which stands for nobody.
  return (plannerOf(centre?.id) ?? plannerOf(centre?.parentId))?.id ?? '0'
}

/** What a creation form asks about its choices. */
export const operations = [
  get(area, 'getProjectPage', searched, (call) => pageOfEntries(call, call.data.projects)),

  get(area, 'getProjectTaskPage', ['projectId', ...searched], (call) =>
    pageOfEntries(
      call,
      call.data.projectTasks.filter(({ projectId }) => projectId === call.sent.projectId),
    ),
  ),

  get(
    area,
    'getActListApi',
    ['siteId', 'woTypeId', 'assetId', 'locationId', 'actType', 'page', 'size'],
    ({ data, user, sent }) =>
      data.standardActivities
        .filter(({ typeId, assetIds }) => typeId === sent.woTypeId && assetIds.includes(sent.assetId ?? ''))
        .map((activity) => ({
          actId: activity.id,
          name: activity.name[user.language],
          priorityId: activity.priorityId,
          durationStandard: activity.hours,
          durationUom: 'HOUR',
          workcenterId: activity.workCentreId,
          workcenterName: byId(data.workCentres, activity.workCentreId).name[user.language],
          workcenterPeopleId: '0',
          workcenterPeopleName: '',
          needShut: activity.needShut,
        })),
  ),

  get(area, 'GetSlaRuleByWo', ['woTypeId', 'woPriorityId', 'assetId'], ({ data, sent }) =>
    data.serviceTimes
      .filter(({ typeId }) => typeId === sent.woTypeId)
      .map(({ hours }) => ({ duration: hours, durationUom: 'HOUR' })),
  ),

  // The centre that does the work answers for the order, too.
  get(area, 'GetWorkCenterInfoById', ['woopWorkcenterId'], ({ data, sent }) => {
    const centre = data.workCentres.find(({ id }) => id === sent.woopWorkcenterId)
    // An unknown centre is refused here, whereas answeringFor would let it pass and still give an
    // answer.
    if (!centre) throw new Refusal('工作中心不存在', 'The work centre does not exist')
    return { workCenterId: centre.id, workCenterPeorleId: answeringFor(data, centre.id) }
  }),

  get('tova_assets', 'getAssetWarrantyTermList', ['id'], ({ data, sent }) =>
    data.warranties
      .filter(({ assetId }) => assetId === sent.id)
      .map(({ from, to }) => ({ effectiveStartDate: from, endDate: to })),
  ),
]
