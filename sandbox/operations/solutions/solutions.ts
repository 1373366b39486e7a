/*
 * Keeps the solutions proposed for a work order or a request, and serves the prices and units
 * needed to write one. A solution is created as "SUBMITTED" and then approved or rejected once, by
 * one of the people `decidersOf` finds through its source. Two different forms create solutions,
 * so their lists are brought into one shape on the way in, and what was sent is kept whole in
 * `more`.
 */
import type { Data } from '../../data'
import type { FormRow } from '../../data/base/forms'
import { solutionStatuses, type Line, type Solution } from '../../data/solutions/solutions'
import { forms } from '../../data/tables'
import { nextId, type Words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, paged, post, type Call } from '../../operation'
import { linkFiles, type SentFile } from '../capture/files'
import { pageOf } from '../lists'

const area = 'tova_maint_pf'

/** The app's form names its source in `wsSourceData`; the builder names a work order, and has lists of its own. */
interface SentSolution extends Record<
  `ws${'InvMaterial' | 'OutMaterial' | 'ServiceOther' | 'Material' | 'StandardCost' | 'OtherCost'}Data`,
  Line[]
> {
  name: string
  totalAmount: number
  woId: string
  wsSourceData: { sourceId: string }[]
  attachment: { formMark: string; attachmentInfo: SentFile[] } | null
}

/** Who reported the request behind it; without one, those who answer for the work. */
const decidersOf = (data: Data, { sourceId }: Solution) => {
  // The source may be the request itself or a record that came from it. In the second case
  // `origins` leads from that record back to the request's id.
  const srId = data.origins.find(({ recordId, sourceKind }) => recordId === sourceId && sourceKind === 'SR')?.sourceId
  const request = data.requests.find(({ id }) => id === sourceId || id === srId)
  if (request) return [request.reporterId]
  // With no request behind it, the members assigned to the work order or to its tasks decide. They
  // are found by member id and answered as person ids, which is what `user.id` is compared with.
  const work = [
    ...data.workOrders.filter(({ id }) => id === sourceId),
    ...data.tasks.filter(({ woId }) => woId === sourceId),
  ]
  return data.members.filter(({ id }) => work.some(({ memberId }) => memberId === id)).map(({ personId }) => personId)
}

const named = ({ user }: Call<object>, { id, name }: FormRow) => ({ id, name: (name as Words)[user.language] })

/**
 * In the list below, an `id` wins over `sourceId`. `more` is spread first so that the stored
 * fields, such as the present status, override what was once sent.
 */
export const operations = [
  get(area, 'getWoSolutionList', ['id', 'source', 'sourceId'], ({ data, sent, user }) =>
    data.solutions
      .filter(({ id, sourceId }) => (sent.id ? id === sent.id : sourceId === sent.sourceId))
      .map(({ more, ...solution }) => ({
        ...more,
        ...solution,
        statusText: solutionStatuses[solution.status][user.language],
      })),
  ),

  post<SentSolution>(area, 'postCreateAndUpdateWoSolutionInfo', (call) => {
    const { data, sent } = call
    if (!sent.name) throw new Refusal('方案名称不能为空', 'The name of the solution is missing')
    // The builder's `woId` comes first, then the first source of the app's form. "0" stands for a
    // solution without a source and skips the check below.
    const sourceId = sent.woId ?? sent.wsSourceData?.[0]?.sourceId ?? '0'
    const source = [...data.workOrders, ...data.requests].find(({ id }) => id === sourceId)
    if (sourceId !== '0' && (!source || source.status === 'CLOSED'))
      throw new Refusal('来源单据不存在或已关闭', 'The source does not exist or is closed')
    // The builder's lists; they are used further down where the app's own lists are missing.
    const { wsMaterialData = [], wsStandardCostData = [], wsOtherCostData = [] } = sent
    const id = nextId('solutions', data.solutions)
    // The id is drawn before the solution is stored because the files are linked to it.
    if (sent.attachment) linkFiles(call, sent.attachment.formMark, id, sent.attachment.attachmentInfo)
    // `??` lets an empty list from the app count as given; only a missing one falls back to the
    // builder's lines, whose item names are copied to the fields the app uses. Standard and other
    // costs become one list of services, and a line without an item name takes its `typeName`.
    data.solutions.push({
      id,
      sourceId,
      name: sent.name,
      status: 'SUBMITTED',
      totalAmount: sent.totalAmount ?? 0,
      wsInvMaterialData:
        sent.wsInvMaterialData ??
        wsMaterialData.map((line) => ({ ...line, itemName: line.itemsName, itemNumber: line.itemsNumber })),
      wsOutMaterialData: sent.wsOutMaterialData ?? [],
      wsServiceOtherData:
        sent.wsServiceOtherData ??
        [...wsStandardCostData, ...wsOtherCostData].map((line) => ({
          ...line,
          serviceItemName: line.itemsName ?? line.typeName,
        })),
      more: sent,
    })
  }),

  post<Record<'id' | 'status' | 'receivedMethod' | 'sendAddress', string>>(
    area,
    'saveWoSolutionInfo',
    ({ data, user, sent }) => {
      const { status, receivedMethod, sendAddress } = sent
      const solution = data.solutions.find(({ id }) => id === sent.id)
      // An unknown id gives no status and is refused as well. Since the status changes below, a
      // second decision on the same solution ends here.
      if (solution?.status !== 'SUBMITTED')
        throw new Refusal('方案不存在或已确认', 'The solution does not exist or has been confirmed')
      if (!decidersOf(data, solution).includes(user.id))
        throw new Refusal('您没有确认此方案的权限', 'You have no right to confirm this solution')
      if (status !== 'APPROVED' && status !== 'REJECTED')
        throw new Refusal('方案只能确认或拒绝', 'A solution can only be confirmed or rejected')
      // The way of receiving and the address go into `more`, from where the list of solutions
      // spreads them into its answer.
      Object.assign(solution, { status, more: { ...solution.more, receivedMethod, sendAddress } })
    },
  ),

  get(area, 'getPriceList', paged, (call) =>
    forms.get('tova_price_list')!(call.data).map((list) => ({
      ...named(call, list),
      lines: (list.tova_entryentity as FormRow[]).map((entry) => ({
        itemsId: entry['tova_items.id'],
        price: entry.tova_price,
      })),
    })),
  ),

  get(area, 'getMeasureUnitPage', paged, (call) =>
    pageOf(
      forms.get('bd_measureunits')!(call.data).map((unit) => named(call, unit)),
      call.sent,
    ),
  ),
]
