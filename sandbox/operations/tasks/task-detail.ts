/*
 * Answers for one task or work order with what surrounds it, and takes the changes made there: its
 * fields, shutdown times and switches to a backup asset. Reads gather names and numbers from the
 * other tables and mostly answer empty when nothing matches. Changes to an order first pass
 * changeableOrder, which refuses an unknown or closed one; shutdown times sent for a request alone
 * go to that request instead.
 */
import { byId, type Data } from '../../data'
import { endedStatuses } from '../../data/statuses'
import { nextId, words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, post } from '../../operation'
import { checkFieldsOf } from '../checks/rows'
import { assetRecord, assetRow } from '../objects/records'
import { clocksOf, requestOf } from '../requests/books'
import { orderRow } from '../rows'
import { dashed } from '../times'
import { keepField } from './fields'
import { taskRecord } from './task-record'

const area = 'tova_maint_pf'

const changeableOrder = (data: Data, woId: unknown) => {
  // Callers may pass undefined when a task was not found; it matches no order and ends in the
  // refusal below.
  const order = data.workOrders.find(({ id }) => id === woId)
  if (!order) throw new Refusal('工作单不存在', 'The work order does not exist')
  // CLOSED alone locks an order; one that is completed or cancelled can still be changed.
  if (order.status === 'CLOSED')
    throw new Refusal('工作单已关闭，不能再修改', 'The work order is closed and can no longer be changed')
  return order
}

/**
 * With type 1 the id is that of a task, otherwise that of a work order.
 */
interface Update {
  type: 0 | 1
  id: string
  attrs: { key: string; val?: unknown }[]
}

interface Shutdown {
  srId: string
  woId: string
  needShut: boolean
  startTime: string
  endTime: string
}

/**
 * Without a known id this describes a new switch; with one, only the status is used.
 */
interface Switch {
  id: string
  woopId: string
  downAssetId: string
  upAssetId: string
  status: 'READY' | 'PROCESSED' | 'RESTORE'
}

/** One task or work order with everything around it. */
export const operations = [
  get(area, 'getWoOperationDetailList', ['woopId'], ({ data, user, sent }) =>
    data.tasks.filter(({ id }) => id === sent.woopId).map((task) => taskRecord(data, task, user)),
  ),

  /** A work order with its tasks; one that assembles an asset tells how far that is. */
  get(area, 'getWoAndWoop', ['woId'], ({ data, user, sent }) => {
    const order = data.workOrders.find(({ id }) => id === sent.woId)
    if (!order) return null
    const asset = data.assets.find(({ id }) => id === order.assetId)
    // Code and text are chosen as a pair so that they cannot disagree. Once an assembling order
    // has ended, its asset counts as ready; without an asset neither is sent.
    const [assetStatusCode, assetStatus] =
      order.assembly && !endedStatuses.includes(order.status)
        ? ['ASSEMBLING', words('装配中', 'Being assembled')]
        : ['RUNNING', words('可用', 'Ready')]
    // The location comes from the same source as the fields for checks, so both show the same
    // place.
    const { woopAssetLocationId, woopAssetLocationName } = checkFieldsOf(data, order, user.language)
    return {
      ...orderRow(data, order, user),
      description: order.description,
      woTypeId: order.typeId,
      siteId: order.siteId,
      priorityId: order.priorityId,
      customerId: order.customerId ?? '0',
      professionalClassId: order.classId,
      professionalClassName: data.classes.find(({ id }) => id === order.classId)?.name[user.language] ?? '',
      assetLocationId: woopAssetLocationId,
      assetLocationName: woopAssetLocationName,
      ...(asset && {
        assetNumber: asset.number,
        assetSerial: assetRecord(data, asset, user.language).serialNumber,
        assetStatusCode,
        assetStatusName: assetStatus[user.language],
      }),
    }
  }),

  get(area, 'getWoSlaCommitmentList', ['woIds', 'srId'], ({ data, sent }) =>
    sent.srId
      ? clocksOf(data, sent.srId)
      : data.commitments.filter(({ originWoId }) => sent.woIds?.split(',').includes(originWoId)),
  ),

  get(area, 'getAppraisalResults', ['id'], ({ data, sent }) => {
    const order = data.workOrders.find(({ appraisalId }) => appraisalId === sent.id)
    // An order may have several tasks; the first one found stands for it.
    const task = data.tasks.find(({ woId }) => woId === order?.id)
    return order && task && { woId: order.id, woopId: task.id, woSiteId: order.siteId, woopAssetId: order.assetId }
  }),

  get(area, 'GetReliabilityConfigInfo', [], () => ({ cxlByWoowner: 'WO_OWNER' })),

  post<Update>(area, 'PostWorkOrderUpdateApi', ({ data, sent }) => {
    const task = sent.type === 1 ? data.tasks.find(({ id }) => id === sent.id) : undefined
    // A change to a task is refused as well once its order is closed, as the order is looked up
    // through the task.
    const order = changeableOrder(data, sent.type === 1 ? task?.woId : sent.id)
    for (const { key, val } of sent.attrs ?? []) {
      // The warranty belongs to a task. Sent for an order, the key falls through to keepField,
      // which does not know it, and is refused. keepField has to stay last, because asking it also
      // stores the value.
      if (task && key === 'woop_warranty') task.more = { ...task.more, woopWarranty: val }
      else if (key === 'description') order.description = String(val ?? '')
      else if (key === 'tova_customer') order.customerId = String(val)
      else if (key === 'tova_if_failure') order.more = { ...order.more, woTypeIsFailure: val }
      else if (!keepField(data, order, key, val)) throw new Refusal(`没有字段 ${key}`, `There is no field ${key}`)
    }
  }),

  get(area, 'getShutdownRecordList', ['srId', ...ofTask], ({ data, sent }) =>
    [...data.workOrders, ...data.requests]
      .filter(({ id, downtimeStart }) => id === (sent.woId ?? sent.srId) && downtimeStart)
      .map((order) => ({ startTime: order.downtimeStart, endTime: order.downtimeFinish })),
  ),

  post<Shutdown>(area, 'saveShutdownRecordInfo', ({ data, sent }) => {
    // With both ids the times go to the work order; the request is used only when it is named
    // alone.
    const order = sent.srId && !sent.woId ? requestOf(data, sent.srId) : changeableOrder(data, sent.woId)
    const [start, end] = [dashed(sent.startTime), dashed(sent.endTime)]
    // Compares text, which follows time only because dashed has brought both into one form. Equal
    // times pass, and so does a shutdown that has no end yet.
    if (end && end < start)
      throw new Refusal('关停结束时间不能早于开始时间', 'The shutdown cannot end before it begins')
    // Set in any case, unlike the times: needShut true without a startTime leaves the stored times
    // alone, while needShut false without one writes over them.
    order.needShut = !!sent.needShut
    // A repair that is given up says no times: those of its request stay.
    if (sent.startTime !== undefined || !sent.needShut)
      Object.assign(order, { downtimeStart: start, downtimeFinish: end })
  }),

  get(area, 'getWoopBackUpAssetInfo', ['woId', 'downAssetId'], ({ data, user, sent }) =>
    data.backupSwitches
      .filter(({ woId }) => woId === sent.woId)
      .map(({ id, taskId, status, downAssetId, upAssetId }) => {
        // Looked up once, as the number, name and location of the replacement are all read from
        // it.
        const up = byId(data.assets, upAssetId)
        return {
          id,
          woopId: taskId,
          status,
          downAssetId,
          downLocationId: byId(data.assets, downAssetId).locationId,
          downItemId: '0',
          upAssetId,
          upLocationId: up.locationId,
          upAssetNumber: up.number,
          upAssetName: up.name[user.language],
          upLocationNumber: byId(data.locations, up.locationId).number,
        }
      }),
  ),

  /** Assets of the same kind at the same place can stand in for each other. */
  post<{ assetId: string }>(area, 'getBackUpAssetList', ({ data, user, sent }) => {
    const down = data.assets.find(({ id }) => id === sent.assetId)
    // The icon serves as the kind of asset. If the asset is not found, the comparison of locations
    // fails before its icon is read, and the list is empty.
    return data.assets
      .filter((asset) => asset !== down && asset.locationId === down?.locationId && asset.icon === down.icon)
      .map((asset) => assetRow(data, asset, user.language))
  }),

  /** The sandbox's assets are no items of stock: a booking is only checked. */
  post<{ workOrderId: string }>(
    area,
    'saveImOtherInBillInfo',
    ({ data, sent }) => void changeableOrder(data, sent.workOrderId),
  ),

  post<Switch>(area, 'saveBackUpAssetSwitchInfo', ({ data, sent }) => {
    const { woopId: taskId = '', downAssetId = '', upAssetId = '', status = 'READY' } = sent
    // The order is taken from the task, so a switch cannot name an order that its task does not
    // belong to; an unknown task is refused here.
    const { id: woId } = changeableOrder(data, data.tasks.find(({ id }) => id === taskId)?.woId)
    const known = data.backupSwitches.find(({ id }) => id === sent.id)
    // The assets and the task of a known switch stay as first stored. A call that leaves out the
    // status sets it back to READY.
    if (known) known.status = status
    else {
      const id = nextId('backupSwitches', data.backupSwitches)
      data.backupSwitches.push({ id, woId, taskId, downAssetId, upAssetId, status })
    }
  }),
]
