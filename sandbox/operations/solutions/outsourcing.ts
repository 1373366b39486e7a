/*
 * Lists, saves and deletes requests for outsourcing in `data.outsourceRequests`. A request moves
 * between the statuses "A" (draft) and "B"; saving checks that move before it writes anything, and
 * deleting takes drafts alone. The books keep the source and person as flat fields, while the app
 * sends and receives them inside `sourceLineList`.
 */
import type { OutsourceRequest } from '../../data/solutions/solutions'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'
import { formName } from '../look-ups'
import { anyTime } from '../times'

const area = 'tova_maint_pf'

type SentRequest = OutsourceRequest & { sourceLineList: { sourceId: string; userId: string }[] }

/** Applications for work that others must do. */
export const operations = [
  get(area, 'getOutsourceReqPage', ['sourceId', 'page'], ({ data, sent, user }) => {
    const nameOf = (form: string, id?: string) => formName({ data, user }, form, id)
    const rows = data.outsourceRequests
      .filter(({ sourceId }) => sourceId === sent.sourceId)
      .map(({ personId, sourceId, ...request }) => ({
        ...request,
        contractName: nameOf('tova_purchase_agree_bd', request.contractId),
        supplierName: nameOf('bd_supplier', request.supplierId),
        sourceLineList: [{ sourceId, userId: personId, userName: nameOf('bos_user', personId) }],
      }))
    return { data: rows, totalSize: rows.length }
  }),

  post<SentRequest>(area, 'saveOutsourceReqInfo', ({ data, sent }) => {
    // `id` is split off so that `rest` cannot overwrite the stored one.
    const { id, status, sourceLineList: [source] = [], name = '', type = '', entryList = [], ...rest } = sent
    const stored = data.outsourceRequests.find((each) => each.id === id)
    // No `id` means a new request; an `id` that finds nothing is refused rather than entered as
    // new.
    if (!source || (id && !stored))
      throw new Refusal('委外申请或其来源单据不存在', 'The request for outsourcing or its source does not exist')
    // Moves allowed from each status. A new request counts as "A", so it may be saved as "A" or
    // "B"; one in "B" can only go back to "A", and saving "B" again is refused.
    const steps: Record<string, string[]> = { A: ['A', 'B'], B: ['A'] }
    if (!status || !steps[stored?.status ?? 'A']?.includes(status))
      throw new Refusal('当前状态不能执行此操作', 'This cannot be done in the present status')
    // A draft may have gaps, which the defaults above fill; they are refused once the request goes
    // to "B".
    if (status === 'B' && !(name && type && sent.createTime))
      throw new Refusal('申请信息不完整', 'The request is not complete')
    const content = {
      ...rest,
      status,
      name,
      type,
      entryList,
      sourceId: source.sourceId,
      personId: source.userId,
      createTime: anyTime(sent.createTime),
    }
    if (stored) return void Object.assign(stored, content)
    // The number comes from the end of the id: an id ending in 0012 gives OS0012.
    const newId = nextId('outsourceRequests', data.outsourceRequests)
    data.outsourceRequests.push({ ...content, id: newId, number: `OS${newId.slice(-4)}` })
  }),

  post<{ id: string }>(area, 'deleteOutsourceReq', ({ data, sent }) => {
    // An unknown id has no status and is refused here too. A request in "B" must first be saved
    // back to "A".
    if (data.outsourceRequests.find(({ id }) => id === sent.id)?.status !== 'A')
      throw new Refusal('只能删除暂存的委外申请', 'Only drafts can be deleted')
    data.outsourceRequests = data.outsourceRequests.filter(({ id }) => id !== sent.id)
  }),
]
