/*
 * Builds the nodes of an asset tree that is read one level at a time: the root comes from the
 * task's own asset without a request, the nodes below it from the server. Loading leaves the
 * parent untouched and answers nodes with empty `children`, so hanging them into the tree is up to
 * the caller.
 */
import type { FormTask } from '@/domain/materials/form-line'
import type { StructureNode } from '@/domain/materials/picked'
import { getAssetTree, postCheckAssetChildrenInfo } from '@/services/objects/tree'

export interface AssetTreeNode extends StructureNode {
  hasChildren: boolean
  children: AssetTreeNode[]
}

export const structureRoot = ({ woopAssetId, assetDisplayName, assetDisplayNumber }: FormTask): AssetTreeNode => ({
  id: woopAssetId ?? '',
  assetDisplayName,
  assetDisplayNumber,
  parentAssetId: '',
  parentAssetName: '',
  hasChildren: false,
  children: [],
})

/** The first 50 assets that are built into one; each knows whether it has parts of its own. */
export const loadChildNodes = async (parent: StructureNode): Promise<AssetTreeNode[]> => {
  const query = {
    parentId: parent.id,
    parentType: 'ASSET',
    isReworkPart: true,
    page: 0,
    size: 50,
    assetCount: 0,
  } as const
  const rows = (await getAssetTree(query)).data ?? []
  // The answers are matched to the rows by position, and a missing one counts as no parts. Without
  // rows the second request is spared.
  const checks = rows.length ? (await postCheckAssetChildrenInfo(rows.map(({ id }) => id))).data : []
  return rows.map(({ id, assetDisplayName, assetDisplayNumber }: Omit<StructureNode, `parent${string}`>, at) => ({
    id,
    assetDisplayName,
    assetDisplayNumber,
    parentAssetId: parent.id,
    parentAssetName: parent.assetDisplayName ?? '',
    hasChildren: !!checks?.[at]?.hasChildren,
    children: [],
  }))
}
