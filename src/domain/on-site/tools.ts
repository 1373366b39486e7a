import type { Text } from '../texts'

/** A tool or piece of equipment that a task needs, as the server lists it. */
export interface ToolLine {
  id: string
  woId?: Text
  woopId?: Text
  toolId?: Text
  toolName?: Text
  toolNumber?: Text
  typeCode?: Text
  typeName?: Text
  needQty: number
  uomName?: Text
  /** Size and model. */
  standard?: Text
  parameter?: Text
  assetId?: Text
  assetName?: Text
  assetNumber?: Text
  materialId?: Text
  materialName?: Text
  materialNumber?: Text
}

/** A tool that a work centre keeps. */
export interface WorkCenterResource extends Pick<
  ToolLine,
  'assetId' | 'assetName' | 'assetNumber' | 'materialId' | 'materialName' | 'materialNumber'
> {
  toolId: string
  toolName: string
  toolNumber?: Text
  type: string
  specification?: Text
  uomId?: Text
}

/** A tool line while it is entered: picked from the resources, or typed. */
export interface WoToolEntry {
  inputType: 'CHOOSE' | 'INPUT'
  typeCode: string
  toolId: Text
  toolName: string
  needQty: number
  uomId: Text
  standard: string
  parameter: string
  guid: string
}

export const toolTabs = [
  { code: 'ANYTHING', name: '不限来源' },
  { code: 'FROM_WC', name: '来源工作中心资源' },
] as const

export type ToolTabCode = (typeof toolTabs)[number]['code']

export const firstToolTab = (toolInputCtl: Text | undefined): ToolTabCode =>
  toolInputCtl === 'FROM_WC' ? 'FROM_WC' : 'ANYTHING'

export const newTool = (inputType: WoToolEntry['inputType'], guid: string): WoToolEntry => ({
  inputType,
  typeCode: inputType === 'INPUT' ? 'TOOL' : '',
  toolId: null,
  toolName: '',
  needQty: 1,
  uomId: null,
  standard: '',
  parameter: '',
  guid,
})

export const isCompleteTool = ({ inputType, typeCode, toolId, toolName, needQty }: WoToolEntry) =>
  !!typeCode && !!(inputType === 'CHOOSE' ? toolId : toolName) && needQty > 0

export const mostOfTool = (typeCode: string) => (typeCode === 'EQUIPMENT' ? 1 : 10_000)

const withResource = (line: WoToolEntry, resource: WorkCenterResource): WoToolEntry => ({
  ...line,
  toolId: resource.toolId,
  toolName: resource.toolName,
  typeCode: resource.type,
  standard: resource.specification ?? '',
  uomId: resource.uomId ?? null,
  needQty: Math.min(line.needQty, mostOfTool(resource.type)),
})

/** The first resource fills the tapped line; each further one gets a line at the end. */
export const withResources = (
  lines: readonly WoToolEntry[],
  tapped: string,
  [first, ...further]: readonly WorkCenterResource[],
  newKey: () => string,
) => [
  ...lines.map((line) => (first && line.guid === tapped ? withResource(line, first) : line)),
  ...further.map((resource) => withResource(newTool('CHOOSE', newKey()), resource)),
]

/** Somebody has begun to fill these lines. */
export const isBegun = ([first]: readonly WoToolEntry[]) => !!(first?.toolId || first?.toolName)
