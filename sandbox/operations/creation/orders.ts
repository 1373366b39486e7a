/*
 * Saves, changes and deletes work orders, each with its one task. A save checks the request,
 * builds order and task from it, stores both, and then hangs materials, costs, tools, faults,
 * fields, files and origins on them. It runs as a whole: a failure brings the tables back. The
 * order of steps matters, since lines need the stored task and the procedure needs the final
 * status. Deleting clears whatever points at the order or its tasks.
 */
import type { Data } from '../../data'
import type { Report } from '../../data/on-site/records'
import type { Task, WorkOrder } from '../../data/tasks/work'
import { text } from '../../data/texts'
import { clock, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { linkFiles, type SentFile } from '../capture/files'
import { addFault, contentOf } from '../faults/faults'
import { found, has } from '../look-ups'
import { without } from '../materials/entering'
import { saveMaterialLines, saveUsedParts, type DemandSave } from '../materials/form'
import { issueDemands } from '../materials/issues'
import { issuedOf } from '../materials/rows'
import { keepCost, type SentCost } from '../on-site/costs'
import { keepReport } from '../on-site/reports'
import { keepTool, type SentTool } from '../on-site/tools'
import { moving } from '../stock/ledger'
import { keepField } from '../tasks/fields'
import { logWork } from '../tasks/work-log'
import { slashed } from '../times'
import { answeringFor } from './choices'
import { applyProcedure } from './procedures'

const area = 'tova_maint_pf'
/**
 * Files are linked under this mark in saveOrder and unlinked by it in dropOrder, so both must use
 * the same one.
 */
const form = 'tova_workorders'

type Text = string | null | undefined
type Lines = DemandSave['materialDemandDTOList']

/**
 * The template types spell out combinations: the second line gives workcenterId,
 * workcenterPeopleId, woWorkcenterId and woWorkcenterPeopleId. The plain pair goes to the task,
 * the woW pair to the order, which falls back on workcenterId for its centre.
 */
type TextMember =
  | `${'wo' | 'woType' | 'site' | 'priority' | 'professionalClass' | 'act' | 'projectTask' | 'location' | 'asset'}Id`
  | `${'w' | 'woW'}orkcenter${'' | 'People'}Id`
  | `${'schedualed' | 'actual' | 'downtime'}${'Start' | 'Finish'}`
  | `contact${'s' | 'Mobile' | 'Other'}`
  | ('name' | 'description' | 'status' | 'saveWay' | 'skdStatus' | 'durationUom' | 'warranty' | 'failureTime')
  | ('customer' | 'customerAddId' | 'country' | 'province' | 'city' | 'addressName' | 'addressDesc')
  | ('longitude' | 'latitude')

/**
 * Any text may be absent or null, so orderOf and taskOf give each a fallback or pass it on as it
 * is.
 */
export interface SentOrder extends Partial<Record<TextMember, Text>> {
  durationSchedualed?: number | string | null
  needShut?: number | null
  workOrderSources?: { sourceType?: Text; sourceReference?: Text }[]
  woFailures?: (Parameters<typeof addFault>[2] & { woFailureId?: Text; failureSourceCode?: Text })[]
  woMaterials?: Lines
  woReturnMaterials?: Lines
  reworkPartList?: Lines
  WoCostList?: Partial<SentCost>[]
  woToolEntryDTOList?: SentTool[]
  abnormalRptDTO?: Partial<Report>
  woFileLogs?: { attachmentInfo: SentFile[] }
  extFieldList?: { fieldKey: string; id?: Text }[]
}

/**
 * Must run before orderOf, which takes typeId and siteId as present without testing them again.
 */
const refuseGaps = (data: Data, sent: SentOrder, stored?: WorkOrder) => {
  if (sent.woId && !stored) throw new Refusal('工作单不存在', 'The work order does not exist')
  // Only a draft or a rejected order may be saved again; the other statuses lock it.
  if (stored && !['DRAFT', 'REJECTED'].includes(stored.status))
    throw new Refusal('工作单已提交，不能再修改', 'The work order has been handed in and can no longer be changed')
  if (!has(data.sites, sent.siteId) || !has(data.workOrderTypes, sent.woTypeId))
    throw new Refusal('区域和类型不能为空', 'The site or the type is missing')
  // A draft may lack priority and work centre, but never site and type. orderOf stores '0' for the
  // missing ones.
  if (sent.status === 'DRAFT') return
  if (!has(data.priorities, sent.priorityId)) throw new Refusal('优先级不能为空', 'The priority is missing')
  if (!has(data.workCentres, sent.workcenterId)) throw new Refusal('工作中心不能为空', 'The work centre is missing')
}

/** A refused save leaves no row behind, and the stock as it was. */
const wholly = <Result>(data: Data, write: () => Result) =>
  moving(data, () => {
    // Copies the lists, not the rows: it remembers which rows each table held, while the row
    // objects stay shared with the live tables. Members of data that are not arrays are left out.
    const tables = Object.entries(data).flatMap(([name, rows]) => (Array.isArray(rows) ? [[name, [...rows]]] : []))
    try {
      return write()
    } catch (refusal) {
      // Puts the copied lists in place of the live ones. A reference to a list taken before the
      // save is stale after this, so read it from data again.
      Object.assign(data, Object.fromEntries(tables))
      throw refusal
    }
  })

const put = <Row extends { id: string }>(rows: Row[], row: Row) => {
  const at = rows.findIndex(({ id }) => id === row.id)
  // Replaces the row where it stands, or appends it. With three rows and no match, splice starts
  // at 3, finds nothing to remove and adds the row at the end.
  rows.splice(at < 0 ? rows.length : at, 1, row)
}

/**
 * Only these three statuses are taken over from the request. Anything else, a missing status
 * included, becomes APPROVED, so a rejected order that is sent again is approved unless it is
 * saved as a draft.
 */
const statusOf = ({ status }: SentOrder): WorkOrder['status'] =>
  status === 'DRAFT' || status === 'CLOSED' || status === 'COMPLETED' ? status : 'APPROVED'

const orderOf = ({ data, user, world }: Call<object>, sent: SentOrder, stored?: WorkOrder): WorkOrder => {
  const now = clock(world.now())
  const asset = data.assets.find(({ id }) => id === sent.assetId)
  const { country, province, city, addressName, addressDesc, customerAddId, longitude: mapLng, latitude: mapLat } = sent
  // The first four characters, 'WO' and two digits of the year, are cut off before comparing.
  // WO2417 and WO259 give 17 and 9, so the next number ends in 18: the count runs on across years.
  // A number that does not parse counts as 0.
  const last = Math.max(...data.workOrders.map(({ number }) => Number(number.slice(4)) || 0))
  // The order of the spread decides what survives. Members above ...stored are defaults for a new
  // order, and a stored one keeps its own id, number, reporter and creation time. Members below it
  // are written anew from the request at each save, so a value left out there is reset, not kept.
  return {
    id: nextId('workOrders', data.workOrders),
    number: `WO${now.slice(2, 4)}${last + 1}`,
    reporterId: user.id,
    createdAt: now,
    materialStatus: '',
    appraisalId: '0',
    assembly: false,
    ...stored,
    name: sent.name ?? '',
    description: sent.description ?? '',
    status: statusOf(sent),
    typeId: sent.woTypeId!,
    siteId: sent.siteId!,
    priorityId: sent.priorityId || '0',
    classId: sent.professionalClassId || asset?.classId || '0',
    activityId: sent.actId || '0',
    projectTaskId: sent.projectTaskId || '0',
    assetId: asset?.id ?? '0',
    locationId: sent.locationId || asset?.locationId || '0',
    customerId: sent.customer || '0',
    workCentreId: sent.woWorkcenterId || sent.workcenterId || '0',
    memberId: sent.woWorkcenterPeopleId || answeringFor(data, sent.workcenterId),
    plannedStart: slashed(sent.schedualedStart),
    plannedFinish: slashed(sent.schedualedFinish),
    scheduling: (sent.skdStatus ?? 'ASAP') as WorkOrder['scheduling'],
    needShut: !!sent.needShut,
    downtimeStart: slashed(sent.downtimeStart),
    downtimeFinish: slashed(sent.downtimeFinish),
    more: {
      ...stored?.more,
      onlyRecorded: String(sent.saveWay === 'SUPPLEMENT'),
      woContacts: sent.contacts,
      woContactMobile: sent.contactMobile,
      woContactOther: sent.contactOther,
      woDurationSchedualed: sent.durationSchedualed,
      woDurationUom: sent.durationUom,
      warranty: sent.warranty || 'unknow',
      failureTime: slashed(sent.failureTime),
      mapLocation: addressName
        ? { country, province, city, addressName, addressDesc, customerAddId, mapLng, mapLat }
        : null,
    },
  }
}

const taskOf = (data: Data, order: WorkOrder, sent: SentOrder): Task => ({
  id: nextId('tasks', data.tasks),
  number: '10',
  participants: [],
  assignMethod: 'SELF',
  ...data.tasks.find(({ woId }) => woId === order.id),
  woId: order.id,
  name: order.name,
  status: 'APPROVED',
  workCentreId: sent.workcenterId || '0',
  memberId: sent.workcenterPeopleId || '0',
  plannedStart: order.plannedStart,
  plannedFinish: order.plannedFinish,
  actualStart: order.status === 'DRAFT' ? '' : slashed(sent.actualStart),
  actualFinish: order.status === 'DRAFT' ? '' : slashed(sent.actualFinish),
  more: { woopDurationSchedualed: sent.durationSchedualed, woopDurationUom: sent.durationUom },
})

/** Stored materials come back with their ids. Costs and tools stay, and those sent are added. */
const keepLines = (call: Call<object>, task: Task, sent: SentOrder) => {
  // Lines that carry an id are stored already, so only the rest go on to be saved.
  const issues = sent.woMaterials?.filter(({ woMaterialId }) => !woMaterialId) ?? []
  const returns = sent.woReturnMaterials?.filter(({ woMtlReturnreqId }) => !woMtlReturnreqId)
  saveMaterialLines(
    call,
    { isInput: true, inputCtl: issues[0]?.inputCtl ?? '', materialDemandDTOList: issues },
    task.id,
  )
  // The same call as for issues, told apart by isInput. The list may be undefined here, when the
  // request has no returns at all.
  saveMaterialLines(call, { isInput: false, materialDemandDTOList: returns }, task.id)
  saveUsedParts(call, sent.reworkPartList ?? [], task.id)
  // Work recorded afterwards has used its material already, so the demands are issued at once.
  // This has to follow the saving of the lines, and a draft leaves the stock alone.
  if (sent.saveWay === 'SUPPLEMENT' && sent.status !== 'DRAFT') issueDemands(call, task.id)
  for (const cost of sent.WoCostList ?? []) keepCost(call, task, cost)
  for (const tool of sent.woToolEntryDTOList ?? []) keepTool(call.data, task, tool)
  if (sent.abnormalRptDTO) keepReport(call, task, sent.abnormalRptDTO)
}

/**
 * The sent lines are the full list. With F1 and F2 stored, sending F1 and a line without id drops
 * F2, changes F1 and adds a third; an empty list drops all faults of the order.
 */
const keepFaults = (data: Data, woId: string, lines: NonNullable<SentOrder['woFailures']>) => {
  data.faults = data.faults.filter(
    (fault) => fault.woId !== woId || lines.some((line) => line.woFailureId === fault.id),
  )
  for (const line of lines) {
    // Asks for the order as well as the id, so a line naming another order's fault cannot change
    // that one and is added as new.
    const stored = data.faults.find((fault) => fault.woId === woId && fault.id === line.woFailureId)
    if (stored) Object.assign(stored, contentOf(line))
    else addFault(data, { woId }, line, line.failureSourceCode === 'SR' ? 'SR' : 'Manual')
  }
}

/** Stores a work order with its one task, or changes a draft or a rejected one. Answers as the save does. */
export const saveOrder = (call: Call<object>, sent: SentOrder) =>
  wholly(call.data, () => {
    const { data } = call
    // Without a woId nothing is found, and the save creates an order. A woId that finds nothing is
    // refused by refuseGaps instead of creating one.
    const stored = data.workOrders.find(({ id }) => id === sent.woId)
    refuseGaps(data, sent, stored)
    const order = orderOf(call, sent, stored)
    // Needs the finished order: taskOf looks for an earlier task by its id and copies its name and
    // planned times.
    const task = taskOf(data, order, sent)
    // Both are stored before the lines, faults and files, which refer to them by id.
    put(data.workOrders, order)
    put(data.tasks, task)

    // Lines are entered while the task is open, whatever it becomes.
    keepLines(call, task, sent)
    task.status = order.status
    keepFaults(data, order.id, sent.woFailures ?? [])
    for (const [key, value] of Object.entries(sent)) keepField(data, order, key, value)
    // Only the first 'tova_' is cut out of the key, so 'tova_industry' reaches keepField as
    // 'industry'.
    for (const { fieldKey, id } of sent.extFieldList ?? []) keepField(data, order, fieldKey.replace('tova_', ''), id)
    if (sent.woFileLogs) linkFiles(call, form, order.id, sent.woFileLogs.attachmentInfo)
    // Origins are written once, when the order is new. Saving a draft again would otherwise add
    // the same links a second time.
    for (const { sourceType, sourceReference } of stored ? [] : (sent.workOrderSources ?? [])) {
      // Sources without a reference or of another type are passed over in silence. Of the accepted
      // ones, SR keeps its kind, and both WO and CLL are stored as WO.
      if (!sourceReference || !['WO', 'CLL', 'SR'].includes(sourceType ?? '')) continue
      data.origins.push({
        kind: 'WO',
        recordId: order.id,
        sourceKind: sourceType === 'SR' ? 'SR' : 'WO',
        sourceId: sourceReference,
      })
    }
    // A draft gets its procedure only when it is later saved as approved. This must come after
    // taskOf, which builds the task's more afresh, or the sign-in settings would be lost.
    if (order.status === 'APPROVED') applyProcedure(data, order, task)
    // Drafts leave no trace in the log; the entry is written when the order leaves that state,
    // whether or not it was stored before.
    if (order.status !== 'DRAFT')
      logWork(call, task, { text: text('创建工作单', 'Created the work order'), from: 'DRAFT' })

    return {
      id: order.id,
      billno: order.number,
      status: order.status,
      workorder_operations: [{ id: task.id }],
      workcenter_people_id: { id: order.memberId },
    }
  })

export const dropOrder = (data: Data, woId: string) => {
  // The task ids are gathered before the loop, because the loop empties data.tasks of these very
  // rows.
  const tasks = data.tasks.filter((task) => task.woId === woId).map(({ id }) => id)
  // Ids are given out again: nothing of this one may be left for the next order to find.
  const belongs = (row: Record<string, unknown>) =>
    [row.id, row.woId, row.recordId].includes(woId) || [row.taskId, row.woopId].some((id) => tasks.includes(String(id)))
  // Goes through the tables by their shape, not by name, so a new table is covered as long as its
  // rows point here by woId, recordId, taskId or woopId.
  for (const [name, rows] of Object.entries(data)) {
    if (Array.isArray(rows))
      Object.assign(data, { [name]: (rows as Record<string, unknown>[]).filter((row) => !belongs(row)) })
  }
  // File links name their owner by pkId, which the loop does not look at. The mark is compared
  // too, since another form's record may have the same id.
  data.fileLinks = data.fileLinks.filter(({ formMark, pkId }) => formMark !== form || pkId !== woId)
}

export const operations = [
  post<SentOrder>(area, 'PostWorkOrderSave', (call) => {
    if (!call.user.rights.WO_MAINT?.add)
      throw new Refusal('没有创建工作单的权限', 'You have no right to create work orders')
    return saveOrder(call, call.sent)
  }),

  post<{ woId: string }>(area, 'deleteWo', ({ data, sent: { woId = '' } }) => {
    // An unknown id has no status and gets the same refusal as an order that is no longer a draft.
    if (data.workOrders.find(({ id }) => id === woId)?.status !== 'DRAFT')
      throw new Refusal('只能删除草稿状态的工作单', 'Only drafts of work orders can be deleted')
    dropOrder(data, woId)
  }),

  // The form deletes the stored lines of an order that it edits by reads.
  get('tova_inv', 'deleteWoMaterial', ['woId', 'woMaterialId'], ({ data, sent }) => {
    const demand = found(data.demands, sent.woMaterialId, '物料需求')
    // Any issued quantity other than zero blocks the deletion, since stock has moved for this
    // demand.
    if (issuedOf(data, demand))
      throw new Refusal('物料已被投入不允许取消', 'The material has been issued: it can no longer be cancelled')
    data.demands = without(data.demands, demand)
  }),

  get(area, 'deleteWoMtlReturnreq', ['id'], ({ data, sent }) => {
    const line = found(data.materialReturns, sent.id, '退料申请')
    // One receipt is enough to block it: material that is back in the storeroom needs its return
    // line.
    if (line.receipts.length)
      throw new Refusal(
        '物料已入库，不能取消退回',
        'The storeroom has the material back: the return can no longer be cancelled',
      )
    data.materialReturns = without(data.materialReturns, line)
  }),
]
