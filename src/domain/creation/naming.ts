import { assetNameDisplay, type WorkObject } from './object'

type Text = string | null
type Level = 'part' | 'risk' | 'cause' | 'remedy'

/** What is wrong with the object, level by level: picked from its fault set, or typed. */
export interface FaultLine extends Partial<Record<`${Level}${'Id' | 'Name' | 'Manual'}`, Text>> {
  assetId?: Text
  bomLineName?: Text
  /** Every level is filled, as finished work needs it. */
  isOver?: boolean
  /** Of a line that the server has stored. */
  woFailureId?: Text
  failureSourceCode?: Text
}

const levels: readonly Level[] = ['part', 'risk', 'cause', 'remedy']

export const faultText = (line: FaultLine) =>
  levels
    .map((level) => line[`${level}Name`] || line[`${level}Manual`])
    .filter(Boolean)
    .join(' / ')

const joined = (parts: readonly (Text | undefined)[], separator: string) => parts.filter(Boolean).join(separator)

/** Nobody types the name: it is the object and the type. An object that has no type yet leaves it as it is. */
export const generateCreateName = (params: WorkObject & { typeName: string; name: string }) => {
  const object = assetNameDisplay(params) || params.locationName
  return object && !params.typeName ? params.name : joined([object, params.typeName], '：')
}

/** With faults it is the object and the first of them. */
export const nameByFault = (object: WorkObject, { bomLineName, partName, riskName }: FaultLine, separator: string) =>
  joined([object.assetName || object.locationName, joined([bomLineName || partName, riskName], separator)], '：')
