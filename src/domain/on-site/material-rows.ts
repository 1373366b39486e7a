import { hasId } from '../ids'
import type { WoMaterial, WoMaterialReturn } from '../materials/records'

type Text = string | null | undefined

/** A demand line or a return line as the material panel shows it. */
export interface MaterialRow {
  id: string
  picture: Text
  /** Undefined for a line that names no material of the master. */
  code: Text
  name: Text
  repaired: boolean
  details: string[]
  /** It can still go into a requisition. */
  open: boolean
  unit: Text
  needed: number | null | undefined
  moved: number | null | undefined
}

const shared = (line: WoMaterial | WoMaterialReturn, repaired: boolean) => ({
  picture: line.materialImg,
  name: repaired ? line.reworkPartName : line.itemsName || line.materialName,
  repaired,
  unit: line.uomName,
})

export const demandRow = (line: WoMaterial): MaterialRow => ({
  ...shared(line, !!line.reworkPartFlag),
  id: line.woMaterialId,
  code: line.reworkPartFlag
    ? (line.reworkPartNumber ?? '')
    : hasId(line.itemsId)
      ? (line.itemsNumber ?? '')
      : undefined,
  details: [[line.itemsModelnum, line.configuration].filter(Boolean).join(' ')],
  open: line.status === '0',
  needed: line.needQty,
  moved: line.issueQty,
})

export const returnRow = (line: WoMaterialReturn): MaterialRow => ({
  ...shared(line, hasId(line.reworkPartId)),
  id: line.id,
  code: (hasId(line.reworkPartId) ? line.reworkPartNumber : line.itemsNumber) ?? '',
  details: [line.itemsModelnum ?? '', line.configuration ?? ''],
  open: false,
  needed: line.returnNeedQty,
  moved: line.returnQty,
})
