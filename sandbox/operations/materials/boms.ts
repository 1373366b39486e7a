/*
 * Answers with one bill of materials and its lines, found by its own id or by the asset it belongs
 * to. Each line is joined with its material and asset by lineRow, which takes the reader because
 * names depend on the user's language. The lines come back as a flat list; parentId tells how they
 * nest.
 */
import type { BomLine } from '../../data/materials/boms'
import { words } from '../../data/values'
import { get } from '../../operation'
import { pictureOf, unitOf, type Reader } from './rows'

const typeNames = {
  NODE: words('节点', 'Node'),
  PART: words('部件', 'Component'),
  ITEM: words('物料', 'Material'),
  BOM: words('BOM', 'BOM'),
}

/**
 * Either the material or the asset may be missing, so each value falls back to '0' or an empty
 * text. The name is taken from the line itself, then from the material, then from the asset.
 */
export const lineRow = (reader: Reader, line: BomLine) => {
  const { data, user } = reader
  const material = data.materials.find(({ id }) => id === line.materialId)
  const asset = data.assets.find(({ id }) => id === line.assetId)
  // Without a material both goods and item are undefined, and spreading them below adds no
  // members.
  const goods = material && {
    ...unitOf(reader, material.unitId),
    enablelot: material.lotControlled,
    enableserial: material.serialControlled,
  }
  const item = material && { id: material.id, name: material.name[user.language], number: material.number }
  const second = material?.secondUnitId ? unitOf(reader, material.secondUnitId) : undefined
  // For a line that stands for a sub-assembly, tovaBomId is the id of that other bill; for the
  // rest it is the bill the line is in.
  return {
    id: line.id,
    parentId: line.parentId,
    lineType: line.type,
    lineTypeName: typeNames[line.type],
    nodeId: line.id,
    nodeName: (line.name ?? material?.name ?? asset?.name)?.[user.language] ?? '',
    assetId: asset?.id ?? '0',
    assetName: asset?.name[user.language] ?? '',
    tovaBomId: line.subBomId ?? line.bomId,
    baseqty: line.quantity,
    quantitys: line.quantity,
    assembledFlag: line.assembled,
    serialNumberId: '0',
    serialNumber: line.serialText,
    serialNumberNumber: '',
    serialText: line.serialText,
    model: material?.model ?? '',
    materialImg: pictureOf(reader, material),
    materialInventoryInfoId: material?.inventoryId ?? '0',
    measureunitsId: second?.uomId ?? '0',
    measureunitsName: second?.uomName ?? '',
    // The material of a sub-assembly hangs on its asset.
    ...(line.type === 'BOM'
      ? { asset: { material: { ...item, ...goods } } }
      : item && { ...goods, itemId: item.id, itemName: item.name, itemNumber: item.number }),
  }
}

export const operations = [
  get('tova_base_data', 'getAssetBomDetailOne', ['assetId', 'assetBomId', 'bomLineId'], (call) => {
    const { assetId, assetBomId, bomLineId } = call.sent
    // A bill's id takes precedence over the asset. An assetId of '0' marks a bill that belongs to
    // no asset, so asking for asset '0' must not find one.
    const bom = call.data.boms.find((each) =>
      assetBomId ? each.id === assetBomId : each.assetId !== '0' && each.assetId === assetId,
    )
    // No bill is a normal answer here, given as null and not as a refusal.
    if (!bom) return null
    // With a bomLineId just that line is returned, without the lines below it.
    const lines = call.data.bomLines.filter(({ id, bomId }) => bomId === bom.id && (!bomLineId || id === bomLineId))
    return {
      id: bom.id,
      name: bom.name[call.user.language],
      assetBomLineList: lines.map((line) => lineRow(call, line)),
    }
  }),
]
