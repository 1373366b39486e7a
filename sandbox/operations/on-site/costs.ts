/*
 * Lists, adds and changes the costs booked on a task, together with their attached files. Adding
 * and changing both end in keepCost, which checks the type, writes the line and then replaces its
 * file links. The operations first pass the task through openTask, so an ended task takes no more
 * costs. Listing renames the stored fields back to those the client sends and adds readable names.
 */
import type { Cost } from '../../data/on-site/records'
import type { Task } from '../../data/tasks/work'
import { nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, post, type Call } from '../../operation'
import { filesOn, linkFiles, type SentFile } from '../capture/files'
import { formName, formRow } from '../look-ups'
import { anyTime } from '../times'
import { area, openTask } from './task'

export interface SentCost {
  id: string
  woopId: string
  typeCode: string
  serviceItemId: string | null
  supplierId: string | null
  coUomId: string | null
  timeStart: string
  timeFinish: string | null
  qty: number
  unitPrice: number
  total: number
  description: string | null
  fileLogDTO: { attachmentInfo: SentFile[] }
}

/**
 * Cost files are linked under this mark plus the cost's id, so removing and linking must use the
 * same one.
 */
const costFiles = 'tk_tova_wo_costs_atts'

/** Books a cost line on a task, in place of the one with the same id. */
export const keepCost = (call: Call<object>, task: Task, line: Partial<SentCost>) => {
  const { data } = call
  // Checked before anything is written, so a refused line leaves no trace.
  if (!formRow(data, 'tova_wo_costtype', line.typeCode))
    throw new Refusal('费用类型不存在', 'There is no such type of cost')
  // An empty id asks for a new one, which is why postWoCostOne blanks whatever id was sent. The
  // work order and task come from the task given, not from the line. A missing service, supplier
  // or unit is stored as "0".
  const cost: Cost = {
    id: line.id || nextId('costs', data.costs),
    woId: task.woId,
    taskId: task.id,
    typeId: line.typeCode!,
    serviceId: line.serviceItemId ?? '0',
    supplierId: line.supplierId ?? '0',
    unitId: line.coUomId ?? '0',
    start: anyTime(line.timeStart),
    finish: anyTime(line.timeFinish),
    qty: line.qty ?? 0,
    unitPrice: line.unitPrice ?? 0,
    total: line.total ?? 0,
    description: line.description ?? '',
  }
  const stored = data.costs.find(({ id }) => id === cost.id)
  // Overwrites the stored object in place, so the line keeps its position in the list.
  if (stored) Object.assign(stored, cost)
  else data.costs.push(cost)
  // The files sent are the complete new set: old links of this cost go first, and a line sent
  // without attachments ends up with none. Links of other costs or other marks stay.
  data.fileLinks = data.fileLinks.filter(({ formMark, pkId }) => formMark !== costFiles || pkId !== cost.id)
  linkFiles(call, costFiles, cost.id, line.fileLogDTO?.attachmentInfo ?? [])
}

const listed = ({ data, sent, user }: Call<{ woId: string; woopId: string }>) => {
  const nameOf = (form: string, id: string) => formName({ data, user }, form, id) ?? ''
  // With no task named, the costs of the whole work order are listed.
  return data.costs
    .filter(({ woId, taskId }) => woId === sent.woId && (!sent.woopId || taskId === sent.woopId))
    .map(({ taskId, typeId, serviceId, unitId, start, finish, ...cost }) => ({
      ...cost,
      woopId: taskId,
      typeCode: typeId,
      typeName: nameOf('tova_wo_costtype', typeId),
      serviceItemId: serviceId,
      serviceItemName: nameOf('tova_request_service', serviceId),
      supplierName: nameOf('bd_supplier', cost.supplierId),
      coUomId: unitId,
      coUomName: nameOf('bd_measureunits', unitId),
      timeStart: start,
      timeFinish: finish,
    }))
}

export const operations = [
  get(area, 'getWoCostList', ofTask, listed),
  post(area, 'getWoCostList', listed),

  get(area, 'getWoSubCost', ['woId'], ({ data, sent }) => data.subCosts.find(({ woId }) => woId === sent.woId) ?? {}),

  post<SentCost>(area, 'postWoCostOne', (call) =>
    keepCost(call, openTask(call.data, call.sent.woopId), { ...call.sent, id: '' }),
  ),

  post<SentCost>(area, 'putWoCostOne', (call) => {
    const cost = call.data.costs.find(({ id }) => id === call.sent.id)
    // Without this check keepCost would add a line under the unknown id instead of changing one.
    if (!cost) throw new Refusal('费用记录不存在', 'The cost does not exist')
    // The task is taken from the stored cost, not from the request, so a change cannot move a cost
    // to another task.
    keepCost(call, openTask(call.data, cost.taskId), call.sent)
  }),

  post<{ pkId: string; tName: string }>('tova_base_data', 'getAttachFieldFileApi', (call) =>
    filesOn(call, call.sent.tName, call.sent.pkId).map((file) => ({ ...file, url: file.url.replace(/\?.*/, '') })),
  ),
]
