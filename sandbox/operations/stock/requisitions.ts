/*
 * Shows what tasks need from the storeroom and the requisitions a user has made. The first list
 * goes from the tasks around the user to those with stock demands, narrows and sorts them, and
 * adds their demands as rows. The second looks up demands by id, and the third lists the user's
 * own requisitions with the work order behind each line. These operations read the books and
 * change nothing.
 */
import { byId, type Data } from '../../data'
import type { Requisition } from '../../data/materials/task-materials'
import type { Task } from '../../data/tasks/work'
import { get, post } from '../../operation'
import { among, sorted, type Paged } from '../lists'
import { narrowedTasks, shownPage } from '../lists/narrowing'
import { ownRow, ownTasks } from '../lists/tasks'
import { requisitionRow } from '../materials/demands'
import { demandRow, type Reader } from '../materials/rows'

type DemandQuery = Paged &
  Record<'woopStatusList' | 'orderList', string[]> &
  Record<`woopSchedualed${'Start' | 'Finish'}Time`, string> &
  Record<
    'siteId' | 'billno' | 'workcenterId' | 'woPriorityIds' | 'professionalClassId' | 'actTypeId' | 'woTypeIds',
    string | null
  >

/**
 * Columns the app may sort by, each with the text that is compared. The column sent has to be one
 * of these keys.
 */
const columns: Record<string, (task: Task) => string> = {
  WOOP_SCHEDUALED_START_TIME: (task) => task.plannedStart,
  WOOP_ACTUAL_START_TIME: (task) => task.actualStart,
  // No time of change is stored here, so the latest known step stands in: the finish, else the
  // start, else the planned start.
  WOOP_MODIFY_TIME: (task) => task.actualFinish || task.actualStart || task.plannedStart,
}

/** A storeroom can be asked only for materials of the master. */
const stockDemands = ({ demands }: Data, task: Task) =>
  demands.filter(({ woopId, materialId }) => woopId === task.id && materialId !== '0')

/** The user's own tasks, and those of his work centres. */
const tasksAround = ({ data, user }: Reader) => {
  const own = ownTasks(data, user)
  const centres = data.members.filter(({ personId }) => personId === user.id).map(({ workCentreId }) => workCentreId)
  // Filtering the whole table yields a task once, even when it is both the user's own and in one
  // of his work centres.
  return data.tasks.filter((task) => own.includes(task) || centres.includes(task.workCentreId))
}

/** The list's `billstatus` has codes of its own: "C" waits for the storeroom, "D" has been served. */
const billStatuses: Record<string, Requisition['status'][]> = { C: ['A', 'B'], D: ['C'] }

/**
 * Adds the work order to each line of a requisition. The lines of the row and of the bill are
 * matched by position, so `requisitionRow` must keep their order and number.
 */
const listedBill = (reader: Reader, bill: Requisition) => {
  const { demands, workOrders } = reader.data
  const row = requisitionRow(reader, bill)
  const materials = row.materials.map((line, at) => {
    // The way goes from line to demand to work order. If the demand is gone, the id and name of
    // the work order stay undefined and the line is still shown.
    const woId = demands.find(({ id }) => id === bill.lines[at]!.demandId)?.woId
    return { ...line, woId, srcsysbillid: woId, woName: workOrders.find(({ id }) => id === woId)?.name }
  })
  return { ...row, materials }
}

/** What many tasks need, and the requisitions that ask for it. */
export const operations = [
  post<DemandQuery>('tova_maint_pf', 'getWoopAndMaterialsPage', (call) => {
    const { data, user, sent } = call
    // Without a list of statuses any status passes; an empty list lets none through. Tasks without
    // demands on the storeroom are dropped before paging, so they take up no room on a page.
    const needing = tasksAround(call).filter(
      (task) => (sent.woopStatusList?.includes(task.status) ?? true) && stockDemands(data, task).length,
    )
    // The app may send null for a filter it does not use; these become empty text. The two times
    // are passed on as they came.
    const tasks = narrowedTasks(data, needing, {
      siteIds: sent.siteId ?? '',
      typeIds: sent.woTypeIds ?? '',
      priorityIds: sent.woPriorityIds ?? '',
      classIds: sent.professionalClassId ?? '',
      actTypeIds: sent.actTypeId ?? '',
      woopWorkcenterIds: sent.workcenterId ?? '',
      woNumber: sent.billno ?? '',
      schedualedStart: sent.woopSchedualedStartTime,
      schedualedEnd: sent.woopSchedualedFinishTime,
    })
    // Only the first order counts. "WOOP_ACTUAL_START_TIME desc" splits at the blanks into the
    // column and "desc"; with no order sent, the planned start is used and the direction is left
    // undefined.
    const [column = '', direction] = (sent.orderList?.[0] ?? 'WOOP_SCHEDUALED_START_TIME').split(/ +/)
    return shownPage(sorted(tasks, columns[column]!, direction), sent, (task) => ({
      ...ownRow(data, task, user),
      materialList: stockDemands(data, task).map((demand) => demandRow(call, demand)),
    }))
  }),

  get('tova_maintain', 'GetWoMaterialList', ['woopId', 'woMaterialId'], (call) =>
    call.data.demands
      .filter(({ id, woopId }) => among(call.sent.woopId, woopId) && among(call.sent.woMaterialId, id))
      .map((demand) => ({
        ...demandRow(call, demand),
        mtlTypeName: demand.typeId && byId(call.data.materialTypes, demand.typeId).name[call.user.language],
        excess: false,
        serials: demand.serials.map(({ id, number }) => ({ serialId: id || '0', number })),
      })),
  ),

  post<Paged & { billstatus: string; orderBys: string }>('tova_inv', 'getMaterialreqbiPage', (call) => {
    // `billstatus` is translated by `billStatuses`: "C" finds requisitions in "A" or "B", "D"
    // those in "C". Without a code all of the user's requisitions come, with an unknown code none.
    const { data, user, sent } = call
    // The books hold them in the order of their making.
    const bills = data.requisitions.filter(
      ({ personId, status }) =>
        personId === user.id && (!sent.billstatus || billStatuses[sent.billstatus]?.includes(status)),
    )
    // The newest come first unless the order sent ends in "ASC", in capitals. Reversing is enough
    // because of the order in which they are kept.
    return shownPage(sent.orderBys?.endsWith('ASC') ? bills : bills.toReversed(), sent, (bill) =>
      listedBill(call, bill),
    )
  }),
]
