import { hasId } from '../ids'
import type { AssetBom, AssetBomLine } from '../materials/bom'
import type { Text } from '../texts'

/** A position of an asset's bill, where something is or can be installed. */
export interface BomInstallNode {
  /** The line, and the bill that holds it. */
  entryId: string
  bomId?: Text
  /** The bill that a "BOM" line stands for. */
  tovaBomId?: Text
  lineType?: Text
  nodeName?: Text
  itemNumber?: Text
  assembledFlag?: boolean
  serialNumber?: Text
  serialText?: Text
  /** The task that has installed it; "-1" hides the node. */
  tovaWoopId?: Text
  needHideFlag?: boolean
  parentEntryId?: Text
  parentNodeName?: Text
  childrenNode?: BomInstallNode[] | null
  /** The serial number that the tree shows. */
  SNumber?: Text
  /** Its row in the tree is open. */
  show?: boolean
}

export const isDrawn = (node: BomInstallNode) => node.tovaWoopId !== '-1' && !node.needHideFlag

export const canOpen = (node: BomInstallNode) =>
  !!node.childrenNode?.length || (node.lineType === 'BOM' && !!node.assembledFlag)

export const serialOf = (node: BomInstallNode) => node.serialNumber || node.serialText || ''

/** The top of the tree, all closed: what is installed stands first. */
export const nodeTreeListSort = (nodes: readonly BomInstallNode[]) =>
  nodes
    .filter(isDrawn)
    .map((node): BomInstallNode => ({ ...node, SNumber: serialOf(node), show: false }))
    .sort((one, other) => Number(!!other.assembledFlag) - Number(!!one.assembledFlag))

/** The bill of a sub-assembly, as the nodes under the line that stands for it. */
export const nodesOfBill = (bill: AssetBom, opened: BomInstallNode) => {
  const nodes = (bill.assetBomLineList ?? []).map((line): BomInstallNode => ({
    entryId: line.id,
    bomId: bill.id,
    tovaBomId: line.tovaBomId,
    tovaWoopId: line.tovaWoopId,
    lineType: line.lineType,
    nodeName: line.nodeName,
    itemNumber: line.itemNumber,
    assembledFlag: line.assembledFlag,
    parentEntryId: hasId(line.parentId) ? line.parentId : opened.entryId,
    SNumber: line.serialNumberNumber || line.serialText,
  }))
  const under = ({ entryId }: BomInstallNode) => nodes.filter(({ parentEntryId }) => parentEntryId === entryId)
  for (const node of nodes) node.childrenNode = under(node)
  return under(opened)
}

export type InstalledComponent = AssetBomLine & { nodeNameTier: string }

/** What is installed, from a bill that was asked for one line. */
export const installedComponent = (bill: AssetBom | null | undefined): InstalledComponent | undefined => {
  const line = bill?.assetBomLineList?.find(({ assembledFlag }) => assembledFlag)
  return line && { ...line, nodeNameTier: [bill?.name, line.itemName].filter(Boolean).join(' > ') }
}

export interface MaterialToInstall {
  itemId?: Text
  materialName?: Text
  materialNumber?: Text
  uomName?: Text
  /** Specification and model. */
  modal?: Text
  /** The serial number of the unit, or in its place one that the install is to create. */
  keyword?: Text
  needCreateSn?: Text
}

/** A part is an asset itself; an install names it by its nameplate. */
export interface PartToInstall {
  assetId?: Text
  assetName?: Text
  assetNumber?: Text
  nameplate?: Text
  keyword?: Text
}

/** What a code names: a part where `type` is "ASSET", else a material. */
export interface AssemblyItemInfo extends MaterialToInstall, PartToInstall {
  type?: Text
  serialNumber?: Text
}

/** A row of the list of serial numbers; one that the user has typed bears its text twice. */
export interface SerialRow {
  sn?: Text
  needCreateSn?: Text
}

/** Both kinds of component are kept side by side; the one that shows is installed. */
export interface InstallDraft {
  kind: 'material' | 'part'
  materialData: MaterialToInstall
  assetData: PartToInstall
  quantity: number
}

export type ComponentInstallChoice = { bomlineId: string; quantitys: number | null } & (
  | { keyword: string }
  | { needCreateSn: string; materialId?: Text }
)

/** What a code's record changes in the draft. */
export const namedBy = (record: AssemblyItemInfo): Partial<InstallDraft> =>
  record.type === 'ASSET'
    ? { kind: 'part', assetData: { ...record, keyword: record.nameplate } }
    : { kind: 'material', materialData: { ...record, keyword: record.serialNumber || '' } }

export const withSerial = (material: MaterialToInstall, { sn, needCreateSn }: SerialRow): MaterialToInstall => ({
  ...material,
  keyword: needCreateSn ? undefined : sn,
  needCreateSn: needCreateSn || undefined,
})

/** A material without a serial number goes by its own number. */
export const installChoice = (draft: InstallDraft, bomlineId: string): ComponentInstallChoice => {
  if (draft.kind === 'part') return { quantitys: null, bomlineId, keyword: draft.assetData.keyword ?? '' }
  const { itemId, materialNumber, keyword, needCreateSn } = draft.materialData
  const place = { quantitys: draft.quantity, bomlineId }
  return needCreateSn
    ? { ...place, needCreateSn, materialId: itemId }
    : { ...place, keyword: keyword || materialNumber || '' }
}
