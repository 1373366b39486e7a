import { reactive, shallowRef } from 'vue'
import { useDrillDown } from '@/components/common/drill-down/useDrillDown'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { reading } from '@/core/writes'
import { hasId } from '@/domain/ids'
import { locationTitle, type LocationAssetNode, type LocationNode } from '@/domain/objects/selection'
import { createTurns } from '@/domain/turns'
import { getLocationManagementClassesList, type TreeScope } from '@/services/objects/tree'
import { loadChain, loadTreePage } from './tree-pages'

export interface PlaceTreeOptions {
  siteId?: string | number | null
  /** The name of the top level. */
  siteName?: string | null
  /** Fixes the class filter. */
  managementClassId?: string | number | null
  /** Assets can be chosen. */
  enableAsset?: boolean
  /** Assets are listed below the top level. */
  showAsset?: boolean
  /** Only an asset can be chosen. */
  onSelectAsset?: boolean
  /** The tree holds the start location alone. */
  lockLocation?: boolean
  /** Whose rights limit the tree: "GLOBAL", "WO" or "SR". */
  permType?: string
  /** True lists the parts that wait for rework. */
  isReworkPart?: string | boolean
}

/** The tree of a site as one opening of the picker has it: its filters, the way down, and what is chosen. */
export const usePlaceTree = (options: Readonly<PlaceTreeOptions>) => {
  const classes = shallowRef<readonly { id: string; name: string }[]>()
  const classId = shallowRef('')
  const sort = shallowRef(1)
  const selection = shallowRef<LocationAssetNode>()
  /** The asset whose mark is filled. It becomes the selection when its place is opened. */
  const assetId = shallowRef('')
  /** The only place of a locked tree's top level. */
  let lockedId = ''
  const openings = createTurns()

  /** The ways down that this opening has asked for, by their last place. */
  const chains = new Map<string, readonly LocationNode[]>()
  const chainTo = async (locationId: string) => {
    const chain = chains.get(locationId) ?? (await loadChain(locationId))
    chains.set(locationId, chain)
    return chain
  }

  const scope = (): TreeScope => ({
    siteId: options.siteId,
    permType: options.permType ?? 'GLOBAL',
    managementClassesId: String(options.managementClassId || classId.value),
    isReworkPart: options.isReworkPart,
  })

  const load = async (parent: LocationAssetNode | undefined, page: number, held: readonly LocationAssetNode[]) => {
    const isLatest = openings.join()
    if (!classes.value && !options.managementClassId) {
      const { data } = await getLocationManagementClassesList(scope())
      if (isLatest()) classes.value = data ?? []
    }
    if (!parent && options.lockLocation) return hasId(lockedId) ? (await chainTo(lockedId)).slice(-1) : []
    const came = await loadTreePage(
      { ...scope(), sort: sort.value, showAsset: !!options.showAsset },
      parent,
      page,
      held,
    )
    const marked = came.data.find(({ typeCode, id }) => typeCode === 'ASSET' && id === assetId.value)
    const preselects = options.enableAsset && (parent?.typeCode === 'LOCATION' || (parent && page > 0))
    if (marked && preselects && isLatest()) selection.value = marked
    return came
  }

  const drill = useDrillDown<LocationAssetNode>({
    keyOf: ({ typeCode, id }) => `${typeCode} ${id}`,
    nameOf: (node) => (node.typeCode === 'ASSET' ? (node.assetName ?? '') : locationTitle(node)),
    rootName: () => options.siteName || t('LBL_ALL').trim(),
    iconOf: ({ typeCode }) => (typeCode === 'ASSET' ? 'icon-asset' : 'icon-map-marker'),
    opens: ({ hasChildren }) => !!hasChildren,
    load,
  })

  /** Chooses a place and, where something lies in it, opens it. True when it has opened. */
  const enterLocation = async (node: LocationNode, depth = drill.depth) => {
    if (!options.onSelectAsset) selection.value = node
    if (drill.isOpen(node, depth) || !node.hasChildren) {
      drill.backTo(depth)
      return false
    }
    return drill.open(node, depth)
  }

  const walkTo = async (locationId: string) => {
    const { level } = drill
    const whole = await chainTo(locationId)
    const chain = options.lockLocation ? whole.slice(whole.findIndex(({ id }) => id === lockedId)) : whole
    if (drill.level !== level) return
    for (const [at, link] of chain.entries()) {
      const listed = drill.level.rows.find(({ typeCode, id }) => typeCode === 'LOCATION' && id === link.id)
      const node = (listed as LocationNode | undefined) ?? { ...link, hasChildren: at === 0 || at < chain.length - 1 }
      if (!listed) drill.level.pin(node)
      if (!(await enterLocation(node))) return
    }
  }

  /** Begins anew, with an asset to mark and a place to open the path to. A locked tree is locked to that place, unless it `keepsLock`. */
  const begin = (markedId?: string | null, locationId?: string | number | null, keepsLock = false) => {
    const isLatest = openings.begin()
    classes.value = undefined
    classId.value = ''
    sort.value = 1
    selection.value = undefined
    assetId.value = markedId ?? ''
    const startId = String(locationId ?? '')
    if (!keepsLock) {
      lockedId = startId
      chains.clear()
    }
    return reading(async () => {
      await drill.start()
      if (isLatest() && hasId(startId) && drill.level.state !== 'failed') await walkTo(startId)
    }).catch(told)
  }

  return { drill, scope, begin, enterLocation, state: reactive({ classes, classId, sort, selection, assetId }) }
}
