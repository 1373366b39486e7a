import { hasId } from '../ids'
import type { Text } from '../texts'

/** A line of an asset's bill of materials, as the server sends it. */
export interface AssetBomLine {
  id: string
  /** "0" or empty at the top level. */
  parentId?: Text
  /** "BOM" a sub-assembly, "PART" a component asset, "NODE" a group of lines, "ITEM" a material. */
  lineType: string
  nodeId?: Text
  nodeName?: Text
  assetId?: Text
  assetName?: Text
  itemId?: Text
  itemName?: Text
  itemNumber?: Text
  uomId?: Text
  uomName?: Text
  measureunitsId?: Text
  measureunitsName?: Text
  baseqty?: number | Text
  quantitys?: number | Text
  enablelot?: boolean
  enableserial?: boolean
  materialImg?: Text
  materialInventoryInfoId?: Text
  model?: Text
  assembledFlag?: boolean
  tovaWoopId?: Text
  tovaBomId?: Text
  serialNumberId?: Text
  serialNumber?: Text
  serialNumberNumber?: Text
  serialText?: Text
  /** The asset of a sub-assembly. */
  asset?: {
    material?: { id?: Text; name?: Text; number?: Text } & Pick<
      AssetBomLine,
      'enablelot' | 'enableserial' | 'uomId' | 'uomName'
    >
  } | null
}

export interface AssetBom {
  id?: string
  name?: Text
  assetBomLineList?: AssetBomLine[] | null
}

/** A line at its place in the tree. */
export interface BomNode extends AssetBomLine {
  uuid: string
  parentName?: string
  /** The lines above it, from the top. */
  ancestorIds: string[]
  nodeLine: BomNode[]
}

export interface BomTree {
  name: string
  /** All lines in the server's order, also those that no level shows. */
  lines: BomNode[]
  top: BomNode[]
}

export const emptyBom: BomTree = { name: 'BOM清单', lines: [], top: [] }

export const shownName = ({ lineType, itemName, assetName, nodeName }: AssetBomLine) =>
  (lineType === 'ITEM' ? itemName : lineType === 'PART' ? assetName : nodeName) || nodeName || ''

/** A sub-assembly counts as the material that it is kept under. */
const prepared = (line: AssetBomLine): AssetBomLine => {
  const material = line.lineType === 'BOM' ? line.asset?.material : undefined
  if (!material?.id) return line
  const { id, name, number, enablelot, enableserial, uomId, uomName } = material
  return { ...line, itemId: id, itemName: name, itemNumber: number, enablelot, enableserial, uomId, uomName }
}

/** Each line finds one place at most, so neither a repeated id nor a ring of parents can keep this going. */
export const formBomTree = (bom: AssetBom | null | undefined, newId: () => string): BomTree => {
  const name = bom?.name || emptyBom.name
  const lines = (bom?.assetBomLineList ?? []).map((line): BomNode => ({
    ...prepared(line),
    uuid: newId(),
    ancestorIds: [],
    nodeLine: [],
  }))
  const waiting = new Map<string, BomNode[]>()
  for (const line of lines) {
    if (!hasId(line.parentId)) continue
    if (!waiting.has(line.parentId)) waiting.set(line.parentId, [])
    waiting.get(line.parentId)!.push(line)
  }

  const top = lines.filter(({ parentId }) => !hasId(parentId))
  for (const line of top) line.parentName = name
  const placed = [...top]
  for (const parent of placed) {
    parent.nodeLine = waiting.get(parent.id) ?? []
    waiting.delete(parent.id)
    for (const line of parent.nodeLine) {
      line.parentName = shownName(parent)
      line.ancestorIds = [...parent.ancestorIds, parent.id]
      placed.push(line)
    }
  }
  return { name, lines, top }
}

/** The materials of all levels that hold the text as it was typed. */
export const searchBom = ({ lines }: BomTree, text: string) =>
  lines.filter(
    ({ lineType, nodeName, itemName, itemNumber, serialNumber }) =>
      text && lineType === 'ITEM' && [nodeName, itemName, itemNumber, serialNumber].some((own) => own?.includes(text)),
  )

/** One of the two stands above the other. */
export const onOneBranch = (one: BomNode, other: BomNode) =>
  one.ancestorIds.includes(other.id) || other.ancestorIds.includes(one.id)

/** A chosen line as the material forms take it; they assign storerooms, lots and serial numbers afterwards. */
export const materialLineOf = (line: BomNode, { quantity = 1, bySearch = false } = {}) => ({
  uuid: line.uuid,
  id: line.itemId,
  name: line.itemName,
  number: line.itemNumber,
  modelNum: '',
  baseUnitId: line.uomId,
  baseUnitName: line.uomName,
  enablelot: line.enablelot,
  enableserial: line.enableserial,
  quantity,
  lotNumber: null,
  serials: [],
  materialInventoryInfoId: line.materialInventoryInfoId,
  parentName: line.parentName,
  isBomMaterial: true,
  connectBomLineId: line.id,
  connectBomLineName: line.itemName,
  connectSerialNumberId: line.serialNumberId,
  connectSerialNumber: line.serialNumber,
  connectSerialNumberNumber: line.serialNumberNumber,
  connectSerialText: line.serialText,
  ...(!bySearch && {
    measureunitsId: line.measureunitsId,
    measureunitsName: line.measureunitsName,
    connectTovaBomLineId: line.tovaBomId,
  }),
})

export type BomMaterialLine = ReturnType<typeof materialLineOf>
