import { invChoice } from '../stock/storerooms'
import type { FormRules, MaterialLine } from './form-line'
import type { PickedMaterial, ReworkPart, SelectItem } from './picked'
import { decimalsOf } from './units'

/* What a choice does to a rework line. Each of these changes the line that it is given. */

const set = (line: MaterialLine, changes: Partial<MaterialLine>) => void Object.assign(line, changes)

export const takeReworkPart = (line: MaterialLine, part: ReworkPart) =>
  set(line, {
    uomRange: [],
    uomId: part.unitId ?? null,
    uomName: part.unitName ?? null,
    uomPrecision: decimalsOf(part),
    precisionProcess: part.precisionProcess,
    itemsId: part.id,
    materialName: part.name ?? null,
    materialNumber: part.number ?? null,
    reworkMaterialId: part.materielId,
    reworkAssetId: part.assetId,
    reworkAssetName: part.assetName,
  })

/** What belonged to another handling goes; where this one leaves no choice, the line gets what there is. */
export const takeHandling = (line: MaterialLine, { value = '', name = '' }, { rpAssetTs, rpAssetWh }: FormRules) => {
  const status = value === 'NONE' && rpAssetTs.length === 1 ? rpAssetTs[0] : undefined
  set(line, {
    rpAssetHandle: value,
    rpAssetHandleName: name,
    targetStatusId: status?.id ?? null,
    targetStatusName: status?.name ?? '',
    ...invChoice(value === 'INV' && rpAssetWh.length === 1 ? rpAssetWh[0] : undefined),
    rpAssetWhLoc: [],
  })
}

/** Without a node the part has no place in the structure. */
export const takeNode = (line: MaterialLine, node: SelectItem | undefined, rules: FormRules) => {
  const replaced = node?.type === 'ADD' ? undefined : node
  set(line, {
    rwType: node?.type ?? '',
    parentAssetId: (replaced ? replaced.parentAssetId : node?.id) ?? null,
    parentAssetName: (replaced ? replaced.parentAssetName : node?.assetDisplayName) ?? '',
    replaceAssetId: replaced?.id ?? null,
    replaceAssetName: replaced?.assetDisplayName ?? '',
  })
  const codes = rules.rpAssetHandleConfig
  takeHandling(line, { value: replaced && codes.length === 1 ? codes[0] : '' }, rules)
}

/** The material that a new part is made of. */
export const takePartMaterial = (line: MaterialLine, material: PickedMaterial) =>
  set(line, {
    reworkMaterialId: material.id,
    reworkMaterialName: material.name,
    uomId: material.baseUnitId ?? null,
    uomName: material.baseUnitName ?? null,
    uomPrecision: material.uomPrecision,
    precisionProcess: material.precisionProcess,
    serialruleId: material.serialruleId,
    materialInventoryInfoId: material.materialInventoryInfoId,
  })

export const takeNumber = (line: MaterialLine, number: string) => {
  line.materialNumber = number
  if (line.snRuleValue === 'REP') line.reworkSerialNum = number
}

export const takeSerialRule = (line: MaterialLine, { value = '', name = '' }) => {
  set(line, { snRuleValue: value, snRuleName: name })
  if (value === 'REP') line.reworkSerialNum = line.materialNumber
  if (value === 'SNUMBER') line.reworkSerialNum = ''
}
