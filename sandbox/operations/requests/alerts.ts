/*
 * Shows an alert with the requests and work orders made from it, and lets a planner close it or
 * turn it into one of these. The test in mayHandle decides both which buttons the record shows and
 * whether openAlert lets a step go ahead, so the two agree. Each step moves the alert out of
 * 'PENDING', which makes that test fail from then on; an alert is therefore dealt with once. Links
 * in alertLinks lead from the alert to what was made of it.
 */
import { byId, type Data } from '../../data'
import { faultType } from '../../data/requests/request-types'
import type { Alert } from '../../data/requests/requests'
import { inLanguage, text } from '../../data/texts'
import { id } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { saveOrder } from '../creation/orders'
import { dutiesOf } from '../home/duties'
import { alertRow, orderRow, requestRow } from '../rows'
import { storeRequest } from './books'

const area = 'tova_iot_platform'
/**
 * Used both for the priority shown on the alert and for the request or order made from it, so that
 * the user gets what the screen has announced.
 */
const priorityId = id('priorities', 2)

const linked = ({ alertLinks }: Data, alert: Alert, kind: 'WO' | 'SR') =>
  alertLinks.filter((link) => link.alertId === alert.id && link.kind === kind).map(({ recordId }) => recordId)

/** Alerts are handled by those who plan at their site. */
const mayHandle = ({ data, user }: Call<object>, alert: Alert) =>
  alert.status === 'PENDING' && dutiesOf(data, user).alerts.includes(alert)

/**
 * Every step that changes an alert fetches it here. It returns the stored object, so setting its
 * status changes the data directly.
 */
const openAlert = (call: Call<object>, alertId: unknown) => {
  const alert = call.data.alerts.find((each) => each.id === alertId)
  // An unknown id and a missing right end in the same refusal. mayHandle looks the alert up by
  // identity, so it has to be the object from the data and not a copy.
  if (!alert || !mayHandle(call, alert))
    throw new Refusal(
      '告警已处理，或您没有处理它的权限',
      'The alert has been dealt with, or you have no right to do so',
    )
  return alert
}

const alertRecord = (call: Call<object>, alert: Alert) => {
  const { data, user } = call
  const asset = byId(data.assets, alert.assetId)
  // Worked out once, as the three buttons stand or fall together.
  const open = mayHandle(call, alert)
  return {
    ...alertRow(data, alert, user),
    alertTypeName: byId(data.alertTypes, alert.typeId).name[user.language],
    alertTypePriorityName: byId(data.priorities, priorityId).name[user.language],
    assetId: asset.id,
    assetDisplayName: asset.name[user.language],
    assetDisplayNumber: asset.number,
    locationId: alert.locationId,
    showCloseButton: open,
    showCreateSrButton: open,
    showCreateWoButton: open,
    woList: linked(data, alert, 'WO').map((woId) => {
      // The order itself is needed for its creation time; the other values come from the row made
      // of it.
      const order = byId(data.workOrders, woId)
      const row = orderRow(data, order, user)
      return {
        id: woId,
        name: row.name,
        number: row.woNumber,
        status: row.statusCode,
        statusName: row.statusName[user.language],
        priorityBgColor: row.priorityBgColor,
        createTime: order.createdAt,
        typeIcon: row.icon,
        typeIconType: row.iconType,
        assetDisplayName: row.assetDisplayName,
        locationMainDisplay: row.locationMainDisplay,
        woopList: row.workOrderOperationDTOList.map(({ woopId }) => ({ id: woopId })),
      }
    }),
    srList: linked(data, alert, 'SR').map((srId) => {
      const row = requestRow(data, byId(data.requests, srId), user)
      return {
        id: srId,
        name: row.srName,
        number: row.srNumber,
        status: row.srStatusCode,
        statusName: row.srStatusName[user.language],
        priorityBgColor: row.srPriorityColor,
        createTime: row.srReportTime,
        typeIcon: row.srTypeIcon,
        typeIconType: row.srTypeIconType,
        assetName: row.srAssetDisplayName,
        assetIcon: row.icon,
        locationMainDisplay: row.srLocationMainDisplay,
      }
    }),
  }
}

export const operations = [
  get(area, 'getAssetAlertDetail', ['id'], (call) => {
    const alert = call.data.alerts.find((each) => each.id === call.sent.id)
    // An unknown id is answered with an empty list here, whereas openAlert refuses it.
    return alert ? alertRecord(call, alert) : []
  }),

  post<{ billId: string; operationKey: string }>(area, 'postInvokeBillOperation', (call) => {
    if (call.sent.operationKey !== 'manual_close') throw new Refusal('没有这个操作', 'There is no such step')
    openAlert(call, call.sent.billId).status = 'CLOSED'
  }),

  post<{ id: string; type: 'SR' | 'WO' }>(area, 'postAssetAlertCreateBill', (call) => {
    const { data, sent } = call
    // Comes before anything is stored, so a refusal leaves no request or order behind.
    const alert = openAlert(call, sent.id)
    const { name, siteId, assetId, locationId } = alert
    const facts = {
      name,
      description: text(`${alert.number} ${name}`, `${alert.number} ${inLanguage(name, 'en_US')}`),
      siteId,
      assetId,
      locationId,
      priorityId,
    }
    // Takes the first centre of the site that has a parent, passing over top centres. A site
    // without such a centre falls back to the first centre of all, which may belong to another
    // site; at least one centre must exist.
    const centre =
      data.workCentres.find((each) => each.siteId === siteId && each.parentId !== '0') ?? data.workCentres[0]!
    // Links the new record and takes the alert out of 'PENDING'. The record is stored while the
    // arguments are worked out, so if storing throws, the alert stays open and unlinked.
    const book = (kind: 'SR' | 'WO', recordId: string, billId = recordId) => {
      data.alertLinks.push({ alertId: alert.id, kind, recordId })
      alert.status = kind
      return { billId }
    }
    if (sent.type === 'SR') {
      // No lines are passed, so storeRequest makes one from the centre given here. The request
      // starts as 'APPROVED' and thus gets its first log entry at once.
      return book(
        'SR',
        storeRequest(call, { ...facts, typeId: faultType, status: 'APPROVED', workCentreId: centre.id }).id,
      )
    }
    const woTypeId = data.workOrderTypes.find(({ number }) => number === 'REPAIR')!.id
    const order = saveOrder(call, { ...facts, woTypeId, workcenterId: centre.id })
    // The link keeps the order's id, but the answer carries the id of its first operation, so the
    // saved order must have at least one.
    return book('WO', order.id, order.workorder_operations[0]!.id)
  }),
]
