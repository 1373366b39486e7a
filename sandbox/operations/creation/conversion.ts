/*
 * Turns a service request into a work order. It settles which acceptance line is meant, stops if
 * that line already has a standing order, and otherwise saves the order inside convertRequest and
 * ties it to the line.
 */
import { byId } from '../../data'
import { Refusal } from '../../envelope'
import { post } from '../../operation'
import { convertRequest, linesOf, ordersFrom } from '../requests/books'
import { saveOrder, type SentOrder } from './orders'

interface SentConversion {
  serviceRequest: { id: string; srAcceptId?: string | null }
  workOrder: SentOrder & { reporterId?: string }
}

export const operations = [
  // An acceptance line has one work order, unless that is cancelled.
  post<SentConversion>('tova_maint_pf', 'PostSrToWo', (call) => {
    const { data } = call
    const { serviceRequest, workOrder } = call.sent
    if (!serviceRequest || !workOrder)
      throw new Refusal('服务请求和工作单不能为空', 'The request or the work order is missing')
    const { id: srId } = serviceRequest
    // An empty or null id counts as not sent, and the request's first line is taken. Without any
    // line the id stays undefined and the check for a standing order finds nothing.
    const srAcceptId = serviceRequest.srAcceptId || linesOf(data, srId)[0]?.id
    const standing = ordersFrom(data, srId).filter(({ status }) => status !== 'CANCEL')
    // Answers normally with a flag instead of throwing a Refusal.
    if (standing.some(({ more }) => srAcceptId && more?.srAcceptId === srAcceptId)) return { expired: true }

    return convertRequest(call, { srId, srAcceptId }, () => {
      // The null id forces a new order, even if the form sent one along.
      const saved = saveOrder(call, { ...workOrder, woId: null })
      const order = byId(data.workOrders, saved.id)
      // This mark is what the check above looks for next time. orderOf spreads the stored more, so
      // later saves keep it.
      order.more = { ...order.more, srAcceptId }
      order.reporterId = data.people.find(({ id }) => id === workOrder.reporterId)?.id ?? order.reporterId
      return saved
    })
  }),
]
