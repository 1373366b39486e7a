/*
 * Shows the bill of an asset as a tree of nodes and records what is installed on them and removed.
 * Both writes first resolve the order and the line through `lineOfOrder`, which refuses ended
 * orders and lines of other equipment. Installing then takes goods from stock and keeps them in
 * the line's `taken`; removing puts exactly those back. After either change `settleGroups` must
 * run, because the flags of the groups are derived from the lines below them.
 */
import type { Data } from '../../data'
import type { BomLine } from '../../data/materials/boms'
import { text } from '../../data/texts'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'
import { lineRow } from '../materials/boms'
import { goodsOf, type Writer } from '../materials/entering'
import type { Reader } from '../materials/rows'
import { heldAt, moving, putIn, quantitiesOf, takeOut } from '../stock/ledger'
import { named, type Naming } from './naming'
import { openOrder } from './orders'

const area = 'tova_maint_pf'

interface Install extends Naming {
  woId: string
  bomlineId: string
  quantitys: number | null
}

/**
 * An asset without a bill gives an empty list, as no line has an undefined `bomId`.
 */
const linesOf = ({ boms, bomLines }: Data, assetId: string | undefined) => {
  const bom = boms.find((each) => each.assetId === assetId)
  return bomLines.filter(({ bomId }) => bomId === bom?.id)
}

/** A group counts as installed once all that is under it is. */
const settleGroups = (lines: BomLine[]) => {
  // Goes from the end to the start, so that an inner group is settled before the one around it,
  // given that parents stand before their children in the list. With G1 around G2, G2 is updated
  // first; the other way round G1 would read its old flag.
  for (const group of lines.filter(({ type }) => type === 'NODE').toReversed()) {
    // Looks at direct children only, since the inner groups carry the state of what lies deeper. A
    // group without children counts as installed.
    group.assembled = lines.every(({ parentId, assembled }) => parentId !== group.id || assembled)
  }
}

/**
 * Calls itself for the children, so a row holds its whole subtree. The parent links must not form
 * a circle, or this would not end.
 */
const nodeRow = (reader: Reader, line: BomLine, lines: BomLine[]): object => {
  const { nodeName, tovaBomId, serialNumber } = lineRow(reader, line)
  const parent = lines.find(({ id }) => id === line.parentId)
  return {
    entryId: line.id,
    bomId: line.bomId,
    tovaBomId,
    lineType: line.type,
    nodeName,
    itemNumber: reader.data.materials.find(({ id }) => id === line.materialId)?.number ?? '',
    assembledFlag: line.assembled,
    serialNumber,
    SNumber: serialNumber,
    tovaWoopId: line.taskId ?? '0',
    parentEntryId: line.parentId,
    parentNodeName: parent ? lineRow(reader, parent).nodeName : '',
    childrenNode: lines.filter(({ parentId }) => parentId === line.id).map((child) => nodeRow(reader, child, lines)),
  }
}

const lineOfOrder = (data: Data, { woId, bomlineId }: Partial<Install>) => {
  const order = openOrder(data, woId)
  const lines = linesOf(data, order.assetId)
  // Groups are left out: their flag comes from `settleGroups`, and nothing is installed on them
  // directly.
  const line = lines.find(({ id, type }) => id === bomlineId && type !== 'NODE')
  if (!line) throw new Refusal('该节点不属于此设备', 'This position belongs to other equipment')
  return { order, lines, line }
}

/** An install names no storeroom: a numbered unit leaves the one it lies in, the rest the user's own before the plant's. */
const takeFromStock = ({ data, user }: Writer, materialId: string, qty: number, serial: string) => {
  if (serial) {
    // A number just made through `needCreateSn` has no unit in stock, as `named` refuses existing
    // ones. Then nothing is taken, and the result is undefined rather than a refusal.
    const unit = data.serials.find(({ number, status }) => number === serial && status === 'B')
    return unit && takeOut(data, { ...goodsOf({ ...unit, qty }), serials: [{ id: unit.id, number: serial }] })
  }
  // The order of the list is the preference, and one storeroom must cover the whole quantity. With
  // 5 needed, 3 in the user's own and 4 in the main one, the install is refused.
  const source = [
    ...data.storerooms.filter(({ keeperId }) => keeperId === user.id),
    ...data.storerooms.filter(({ kind }) => kind === 'MAIN'),
  ].find(({ id }) => quantitiesOf(heldAt(data.stock, { materialId, storeroomId: id })).avbbaseqty >= qty)
  if (!source) throw new Refusal('该物料库存不足', 'There is not enough of this material in stock')
  return takeOut(data, goodsOf({ materialId, qty, storeroomId: source.id }))
}

/** The nodes of an asset's bill, and what goes into them and out. */
export const operations = [
  get(area, 'GetAssemblyWoInstallNodeApi', ['assetId', 'itemId', 'partId', 'showType'], (call) => {
    const { assetId, itemId, partId } = call.sent
    const lines = linesOf(call.data, assetId)
    // With `itemId` or `partId` the search covers the lines at any depth; `partId` brings all
    // lines of type PART, whatever its value. With neither, only the top level is returned, and
    // the rows bring their children along.
    const asked = ({ parentId, materialId, type }: BomLine) =>
      itemId || partId ? (itemId && materialId === itemId) || (partId && type === 'PART') : parentId === '0'
    return lines.filter(asked).map((line) => nodeRow(call, line, lines))
  }),

  get('tova_base_data', 'GetBOMIsInstallCompletelyApi', ['bomId', 'entryId', 'assetId'], ({ data, sent }) =>
    linesOf(data, sent.assetId).every(({ assembled }) => assembled)
      ? 'true'
      : text('该部件尚未装配完成，不能安装', 'This part is not complete yet and cannot be installed'),
  ),

  post<Install>(area, 'PutAssemblyWorkOrderOpApi', (call) => {
    const { data, sent } = call
    const { order, lines, line } = lineOfOrder(data, sent)
    const { asset, material, serial = '' } = named(data, sent)
    // A PART line takes an asset, but not the very one that the order builds. Other lines take
    // only the material that they name.
    const fits = line.type === 'PART' ? asset && asset.id !== order.assetId : material?.id === line.materialId
    if (!fits) throw new Refusal('该物料或部件不能安装在此节点', 'This material or part cannot be installed here')
    if (material?.serialControlled && !serial)
      throw new Refusal('该物料启用了序列号管理，请填写序列号', 'This material needs a serial number')
    // The line itself is left out of the comparison, so the same number can be installed again on
    // its own position.
    if (serial && data.bomLines.some((other) => other !== line && other.serialText === serial)) {
      throw new Refusal('该序列号已安装在其他节点', 'This serial number is installed elsewhere')
    }
    const quantity = sent.quantitys ?? 1
    // What the line held goes back first, so it counts as available for the new withdrawal. The
    // line is changed only after this has returned; a refusal in here leaves its fields as they
    // were. An installed asset has no material, so nothing is taken for it.
    const taken = moving(data, () => {
      if (line.taken) putIn(data, line.taken)
      return material && takeFromStock(call, material.id, serial ? 1 : quantity, serial)
    })
    // `taken` has to be stored along with the rest, because a later removal or replacement returns
    // just that to stock.
    Object.assign(line, {
      taken,
      assembled: true,
      assetId: asset?.id,
      serialText: asset?.nameplate ?? serial,
      quantity,
      taskId: data.tasks.find(({ woId }) => woId === order.id)?.id,
    })
    settleGroups(lines)
  }),

  post<Install>(area, 'UpdateBomLineInfoApi', ({ data, sent }) => {
    const { lines, line } = lineOfOrder(data, sent)
    if (!line.assembled) throw new Refusal('该节点未安装', 'Nothing is installed here')
    if (line.taken) putIn(data, line.taken)
    // Clearing `taken` together with the flag keeps the same goods from being returned twice.
    Object.assign(line, { taken: undefined, assembled: false, serialText: '', taskId: undefined })
    // Groups above the emptied line lose their installed state again.
    settleGroups(lines)
  }),
]
