/*
 * Keeps the draft of an installation together with the nodes fetched for it. Changes to the
 * material or asset lead to getBomLineNode, which empties the old list, fetches a new one and may
 * pass a single node on to selectNode. That asks the server about the node before it becomes the
 * chosen one. Both requests compare the shared counter before and after, so a late answer can't
 * touch a newer list.
 */
import { shallowReactive, shallowRef } from 'vue'
import { told } from '@/core/http'
import { packToast } from '@/core/toast'
import { reading } from '@/core/writes'
import {
  namedBy,
  withSerial,
  type AssemblyItemInfo,
  type BomInstallNode,
  type InstallDraft,
  type SerialRow,
} from '@/domain/assembly/install'
import type { LocationAssetSelection } from '@/domain/objects/selection'
import { assembleWoService, succeeded, type MaterialListRow } from '@/services/assembly/assemble-wo'

/** What is to be installed into an asset, the nodes that it fits, and the chosen one of them. */
export const useInstallDraft = (assetId: () => string) => {
  // Only the top fields are reactive, so materialData and assetData are replaced whole; a change
  // inside one would go unnoticed.
  const draft = shallowReactive<InstallDraft>({ kind: 'material', materialData: {}, assetData: {}, quantity: 1 })
  const nodes = shallowRef<readonly BomInstallNode[]>([])
  const chosen = shallowRef<BomInstallNode>()
  /** Counts the lists of nodes: an answer for an earlier one is dropped. */
  let lists = 0

  const forgetChoice = () => (chosen.value = undefined)

  const emptyNodes = () => {
    nodes.value = []
    forgetChoice()
    return ++lists
  }

  const selectNode = async (node: BomInstallNode) => {
    const list = lists
    const came = await reading(() =>
      assembleWoService.getBOMIsInstallCompletelyApi(node.tovaBomId, node.entryId, draft.assetData.assetId),
    ).catch(told)
    if (!came || list !== lists) return
    // Both true and 'true' pass. Any other answer is shown to the user as the reason, and an empty
    // one becomes the general failure text.
    const answer = succeeded(came) ? String(came.data ?? '校验失败') : '校验失败'
    if (answer !== 'true') packToast({ title: answer, duration: 2000 })
    else chosen.value = chosen.value === node ? undefined : node
  }

  /** False when the nodes could not be had. */
  const getBomLineNode = async () => {
    // Raises the counter before asking, which also outdates a node check still under way.
    const list = emptyNodes()
    const query = { itemId: draft.materialData.itemId, assetId: assetId(), partId: draft.assetData.assetId }
    const came = await reading(() => assembleWoService.getBomLineNode(query)).catch(told)
    // An answer overtaken by a newer list gives false, too.
    if (!came || list !== lists) return false
    nodes.value = (came.data ?? []).filter(({ needHideFlag }) => !needHideFlag)
    // Counts the nodes before hiding: of two nodes with one hidden, the remaining one is not
    // selected by itself.
    if (came.data?.length === 1 && nodes.value[0]) await selectNode(nodes.value[0])
    return true
  }

  const name = async (record: AssemblyItemInfo) => {
    Object.assign(draft, namedBy(record))
    // With neither id there is nothing to ask for, which counts as success.
    return draft.materialData.itemId || draft.assetData.assetId ? getBomLineNode() : true
  }

  return {
    draft,
    nodes,
    chosen,
    forgetChoice,
    selectNode,
    name,

    /** Begins anew but for the quantity. */
    begin(record: AssemblyItemInfo) {
      // Clears first, since name fetches nothing for a record without ids and the former nodes
      // would stay.
      emptyNodes()
      Object.assign(draft, { materialData: {}, assetData: {} })
      return name(record)
    },

    switchType(kind: InstallDraft['kind']) {
      if (kind === draft.kind) return
      draft.kind = kind
      if ((kind === 'part' ? draft.assetData : draft.materialData).keyword) void getBomLineNode()
      else emptyNodes()
    },

    setMaterial({ materialId: itemId, materialName, materialNumber, uomName, modal }: MaterialListRow) {
      draft.materialData = { itemId, materialName, materialNumber, uomName, modal, keyword: '' }
      if (itemId) void getBomLineNode()
    },

    setSerialNumber(row: SerialRow) {
      draft.materialData = withSerial(draft.materialData, row)
    },

    setLocationAndAsset({ assetId, assetName, assetNumber, assetNameplate: nameplate }: LocationAssetSelection) {
      draft.assetData = { assetId, assetName, assetNumber, nameplate, keyword: nameplate }
      if (nameplate) void getBomLineNode()
    },
  }
}
