import { faultTypes, type FaultLine } from '../faults/fault-line'
import { assetNameDisplay, type WorkObject } from './object'

export const faultText = (line: FaultLine) =>
  faultTypes
    .map((level) => line[`${level}Name`] || line[`${level}Manual`])
    .filter(Boolean)
    .join(' / ')

const joined = (parts: readonly (string | null | undefined)[], separator: string) =>
  parts.filter(Boolean).join(separator)

/** Nobody types the name: it is the object and the type. An object that has no type yet leaves it as it is. */
export const generateCreateName = (params: WorkObject & { typeName: string; name: string }) => {
  const object = assetNameDisplay(params) || params.locationName
  return object && !params.typeName ? params.name : joined([object, params.typeName], '：')
}

/** With faults it is the object and the first of them. */
export const nameByFault = (object: WorkObject, { bomLineName, partName, riskName }: FaultLine, separator: string) =>
  joined([object.assetName || object.locationName, joined([bomLineName || partName, riskName], separator)], '：')
