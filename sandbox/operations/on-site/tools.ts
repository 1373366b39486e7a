/*
 * Lists, adds and removes the tools a task needs, and offers the tools of the work centres to
 * choose from. A tool line either points to a known resource or carries just a typed name, with
 * "0" as its resource. When listed, a known resource supplies the name, number, unit and asset,
 * and the typed name serves as the fallback.
 */
import type { Data } from '../../data'
import { toolTypes } from '../../data/on-site/choices'
import { piece } from '../../data/on-site/forms'
import type { Task } from '../../data/tasks/work'
import { nextId, type Language } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'
import { holds } from '../lists'
import { area, openTask } from './task'

export interface SentTool {
  woopId: string
  typeCode: string
  toolId: string | null
  toolName: string
  needQty: number
  standard: string
  parameter: string
}

/**
 * Stores the line unchecked; the callers must have made sure that the task is open and the type
 * exists.
 */
export const keepTool = (data: Data, task: Task, line: Omit<SentTool, 'woopId'>) =>
  data.tools.push({
    id: nextId('tools', data.tools),
    taskId: task.id,
    resourceId: line.toolId ?? '0',
    name: line.toolName,
    type: line.typeCode,
    qty: line.needQty,
    standard: line.standard,
    parameter: line.parameter,
  })

/**
 * Without a known asset the id is "0" and name and number stay undefined.
 */
const assetOf = (data: Data, assetId: string | undefined, language: Language) => {
  const asset = data.assets.find(({ id }) => id === assetId)
  return { assetId: asset?.id ?? '0', assetName: asset?.name[language], assetNumber: asset?.number, materialId: '0' }
}

export const operations = [
  get(area, 'getWoToolEntry', ['id', 'woopId'], ({ data, sent, user: { language } }) => ({
    woToolEntryDTOList: data.tools
      .filter(({ taskId }) => taskId === sent.woopId)
      .map(({ id, resourceId, name, type, qty, standard, parameter }) => {
        // Undefined for a line with a typed name, which then gets an empty number and no unit.
        const resource = data.toolResources.find((each) => each.id === resourceId)
        return {
          id,
          woId: sent.id,
          woopId: sent.woopId,
          toolId: resourceId,
          toolName: resource?.name[language] ?? name,
          toolNumber: resource?.number ?? '',
          typeCode: type,
          typeName: toolTypes[type]?.[language],
          needQty: qty,
          uomName: resource ? piece.name[language] : '',
          standard,
          parameter,
          ...assetOf(data, resource?.assetId, language),
        }
      }),
  })),

  get('tova_base_data', 'getWorkCenterResourcePage', ['keywords', 'unlimited'], ({ data, sent, user }) => {
    // A user may be a member of several work centres, and the tools of each are offered. The text
    // "true" in unlimited lifts that restriction.
    const own = data.members.filter(({ personId }) => personId === user.id).map(({ workCentreId }) => workCentreId)
    return data.toolResources
      .filter(({ workCentreId }) => sent.unlimited === 'true' || own.includes(workCentreId))
      .filter(({ name, number }) => holds(`${name[user.language]} ${number}`, sent.keywords))
      .map(({ id, name, number, type, specification, assetId }) => ({
        toolId: id,
        toolName: name[user.language],
        toolNumber: number,
        type,
        specification,
        uomId: piece.id,
        ...assetOf(data, assetId, user.language),
      }))
  }),

  post<{ woToolEntryDTOList: SentTool[] }>(area, 'saveWoToolEntryOneLine', ({ data, sent }) => {
    const lines = sent.woToolEntryDTOList ?? []
    // The first line names the task for the whole list. An empty list names none and is refused as
    // a task that does not exist.
    const task = openTask(data, lines[0]?.woopId)
    // All lines are checked before the first is stored, so one incomplete line keeps the whole
    // list out.
    if (lines.some(({ toolName, typeCode }) => !toolName || !toolTypes[typeCode]))
      throw new Refusal('工器具信息不完整', 'The tool lacks a name or a type')
    for (const line of lines) keepTool(data, task, line)
  }),

  post<{ toolsId: string }>(area, 'DeleteWoTabLineInfo', ({ data, sent }) => {
    const tool = data.tools.find(({ id }) => id === sent.toolsId)
    if (!tool) throw new Refusal('工器具记录不存在', 'The tool is no longer listed')
    // Removes the line from the existing array, so others holding that array see the change.
    data.tools.splice(data.tools.indexOf(tool), 1)
  }),
]
