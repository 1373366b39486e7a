/*
 * Loads an order first and then, by the asset id found in it, the install tree of that asset. Both
 * live in shared refs, so installing a part or a doubt about freshness only has to ask for the
 * tree again. Answers can overtake each other, and only the latest tree request may write its
 * result. A tree that can't be read again stays on show and is marked in `unread`.
 */
import { ref, shallowRef } from 'vue'
import { notify } from '@/components/assembly/look-up'
import { told } from '@/core/http'
import { saves } from '@/core/saves'
import { session } from '@/core/session'
import { sending, reading } from '@/core/writes'
import {
  nodesOfBill,
  nodeTreeListSort,
  type BomInstallNode,
  type ComponentInstallChoice,
} from '@/domain/assembly/install'
import { actorOf, type AssemblyOrder } from '@/domain/assembly/order'
import { hasId } from '@/domain/ids'
import { createTurns } from '@/domain/turns'
import { onDoubt } from '@/runtime/pages'
import { assembleWoService, succeeded } from '@/services/assembly/assemble-wo'
import type { Unread } from '@/store/record-session'

/** One assembly order with the install tree of its asset. Without an id there is none yet. */
export const useAssembly = (id: string | undefined) => {
  const woId = shallowRef(id)
  const woDetailData = shallowRef<AssemblyOrder>()
  const nodes = ref<BomInstallNode[]>([])
  const failed = shallowRef(false)
  /** The tree that shows may be old; "saved": it lacks what the server has taken since. */
  const unread = shallowRef<Unread>()
  // Infinity keeps the comparison false until a tree has come, so a first failure gives "unread".
  // If a tree was read at count 3, a failure at count 4 gives "saved", and one still at 3 gives
  // "unread".
  let savesSeen = Infinity
  const treeLoads = createTurns()

  const getBomLineNode = async () => {
    const assetId = woDetailData.value?.assetId
    if (!hasId(assetId)) return
    const isLatest = treeLoads.begin()
    // Taken before the request: a save made while it runs may be lacking in the answer, and must
    // still count as unseen.
    const savesBefore = saves.count
    const came = await assembleWoService.getBomLineNode({ assetId }).catch(told)
    if (!isLatest()) return
    if (!came) return void (unread.value = savesBefore > savesSeen ? 'saved' : 'unread')
    savesSeen = savesBefore
    unread.value = undefined
    nodes.value = nodeTreeListSort(came.data ?? [])
  }

  const getWoDetail = async (asked: string) => {
    woId.value = asked
    failed.value = false
    const read = async () => {
      const came = await assembleWoService.getWoDetail(asked).catch(told)
      woDetailData.value = came?.data?.woId ? came.data : undefined
      failed.value = !woDetailData.value
      // Not awaited, so `read` ends with the order itself. When the order failed there is no asset
      // id, and the call returns at once.
      void getBomLineNode()
    }
    await reading(read).catch(told)
  }
  if (id) void getWoDetail(id)

  /** In place: a sheet with what the user has entered may be open. */
  const readAgain = async () => {
    const came = woId.value && (await assembleWoService.getWoDetail(woId.value).catch(told))
    // A failed or empty answer leaves the former order in place, and its asset id still serves to
    // read the tree.
    if (came && came.data?.woId) woDetailData.value = came.data
    await getBomLineNode()
  }
  onDoubt(readAgain)

  /** Opens or closes a node. A sub-assembly gets its lines when it is first opened. */
  const select = async (node: BomInstallNode) => {
    node.show = !node.show
    if (!node.show || node.lineType !== 'BOM' || node.childrenNode?.length || !hasId(node.tovaBomId)) return
    const came = await assembleWoService.getAssetBomDetailOne({ assetBomId: node.tovaBomId }).catch(told)
    // A failed request closes the node again, so that the next tap asks once more.
    if (came?.data) node.childrenNode = nodesOfBill(came.data, node)
    else if (!came) node.show = false
  }

  const putMaterialWoop = async (choice: ComponentInstallChoice) => {
    const request = { woId: woId.value, ...choice, ...actorOf(session.user()) }
    const came = await sending(() => assembleWoService.putMaterialWoop(request), '正在安装部件/物料')
    if (!succeeded(came)) {
      void notify('安装失败')
      // The rejection lets a caller that awaits the installation tell it from a success; the
      // notice alone would not stop it.
      return Promise.reject('refused')
    }
    void getBomLineNode()
  }

  return { woId, woDetailData, nodes, failed, unread, getWoDetail, getBomLineNode, select, putMaterialWoop }
}
