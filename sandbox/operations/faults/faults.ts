/*
 * Keeps the faults of work orders and service requests in data.faults and lists them with the
 * routes of nodes behind them. The list operations pick one owner's faults and pass them through
 * faultRow. The save operations check the owner first, then hand over to save, which adds a fault
 * or rewrites a stored one; refusals come before anything is written.
 */
import type { Data } from '../../data'
import { faultTexts, faultTypes, type Fault } from '../../data/faults/faults'
import { nextId, type Language } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'

const area = 'tova_maint_pf'

type SentFault = Record<string, unknown>
type Owner = { woId: string } | { srId: string }

const routeNames = { part: 'allPartRoute', risk: 'allRiskRoute', cause: 'allCauseRoute', remedy: 'allRemedyRoute' }

/** An empty list stands for an empty text. */
const text = (value: unknown) => String(value ?? '')

/**
 * A member that was not sent comes out as '' instead of being absent, so a save over a stored
 * fault also clears what the sender left out.
 */
export const contentOf = (sent: SentFault): Partial<Fault> =>
  Object.fromEntries(
    [...faultTypes.map((type) => `${type}Id`), ...faultTexts].map((member) => [member, text(sent[member])]),
  )

/** Also for the operations that save a whole work order or request with its faults. */
export const addFault = (data: Data, owner: Owner, sent: SentFault, source: Fault['source'] = 'Manual') => {
  const id = nextId('faults', data.faults)
  // Both owners start at '0' and the spread replaces the one that applies; faultRow reads a woId
  // of '0' as a fault on a request.
  data.faults.push({ id, woId: '0', srId: '0', ...owner, assetId: text(sent.assetId), source, ...contentOf(sent) })
  return id
}

/** A type's route leads from its node up to the node of the type before. */
const faultRow = ({ failureNodes }: Data, fault: Fault, language: Language) => {
  const { id, source, woId, srId, ...content } = fault
  const row: Record<string, unknown> = {
    ...contentOf(content),
    assetId: fault.assetId,
    failureSourceCode: source,
    ...(woId === '0' ? { srId, srFailureId: id } : { woId, woFailureId: id }),
  }
  const nodeOf = (nodeId?: string) => failureNodes.find((node) => node.id === nodeId)
  let end: string | undefined
  for (const type of faultTypes) {
    const route = []
    // The walk climbs from the chosen node and stops short of end. With part node P2 under P1 and
    // risk node R1 under P2, part gives [P2, P1], end becomes P2, and risk gives [R1] alone.
    for (let node = nodeOf(fault[`${type}Id`]); node && node.id !== end; node = nodeOf(node.parentId)) {
      route.push({ id: node.id, name: node.name[language] })
      row.failuresetRelationId = node.setId
    }
    // A type without a node leaves end as it was, so the next type still stops at the last node
    // chosen before it.
    end = route[0]?.id ?? end
    row[routeNames[type]] = route
    const typed = fault[`${type}Manual`]?.split(';') ?? []
    // The route climbs, so it is reversed to read from the top down; typed texts follow, and empty
    // pieces are dropped.
    row[`${type}Name`] = [...route.map(({ name }) => name).reverse(), ...typed].filter(Boolean).join(' / ')
  }
  return row
}

const save = (data: Data, owner: Owner, lineId: unknown, sent: SentFault) => {
  if (!faultTypes.some((type) => sent[`${type}Id`] || sent[`${type}Manual`]))
    throw new Refusal('故障信息不能为空', 'The fault is missing')
  if (!lineId) return addFault(data, owner, sent)
  const fault = data.faults.find(({ id }) => id === lineId)
  if (!fault) throw new Refusal('该故障记录已不存在', 'The fault no longer exists')
  return Object.assign(fault, contentOf(sent)).id
}

/** The faults that have been recorded on work orders and requests. */
export const operations = [
  get(area, 'GetWoFailuresList', ['woopId'], ({ data, sent, user }) => {
    const task = data.tasks.find(({ id }) => id === sent.woopId)
    // An unknown task gives undefined here, which equals no woId, so the list is empty.
    return data.faults.filter(({ woId }) => woId === task?.woId).map((fault) => faultRow(data, fault, user.language))
  }),

  get(area, 'GetSrFailuresList', ['srId'], ({ data, sent, user }) =>
    data.faults
      .filter(({ srId }) => srId !== '0' && srId === sent.srId)
      .map((fault) => faultRow(data, fault, user.language)),
  ),

  post(area, 'PostWoFailuresSave', ({ data, sent }) => {
    const order = data.workOrders.find(({ id }) => id === sent.woId)
    if (!order) throw new Refusal('工单不存在', 'The work order does not exist')
    if (order.status === 'CLOSED')
      throw new Refusal('工单已关闭，不能修改故障信息', 'The work order is closed: its faults can no longer be changed')
    return save(data, { woId: order.id }, sent.woFailureId, sent)
  }),

  post(area, 'srFailuresSave', ({ data, sent }) => {
    const request = data.requests.find(({ id }) => id === sent.srId)
    if (!request) throw new Refusal('服务请求不存在', 'The request does not exist')
    return save(data, { srId: request.id }, sent.srFailureId, sent)
  }),
]
