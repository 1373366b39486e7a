import { pageSize } from '@/components/common/lists/usePagedList'
import { told } from '@/core/http'
import { listedAssetNode, type LocationAssetNode, type LocationNode } from '@/domain/objects/selection'
import { postAssetIotStatusBatch } from '@/services/objects/assets'
import {
  getAssetTree,
  getLocationAllParentList,
  postCheckAssetChildrenInfo,
  postCheckLocationChildrenInfo,
  PostLocationAndAssetListPage,
  type TreeScope,
} from '@/services/objects/tree'

/** What the server adds to some rows. */
const about = async <Entry>(ids: string[], ask: (ids: string[]) => Promise<{ data?: Entry[] | null }>) =>
  (ids.length ? (await ask(ids)).data : undefined) ?? []

/** Rows are worth showing without their colours; without knowing where they lead, they would be dead ends. */
const coloursOf = (ids: string[]) =>
  about(ids, postAssetIotStatusBatch).catch((failure: unknown) => told(failure) ?? [])

const idsOf = (nodes: readonly LocationAssetNode[], type: LocationAssetNode['typeCode']) =>
  nodes.filter(({ typeCode }) => typeCode === type).map(({ id }) => id)

const pageAfter = (page: number, came: readonly unknown[]) => (came.length < pageSize ? -1 : page + 1)

interface Listing extends TreeScope {
  sort: number
  /** Without it the only assets are those of the top level, and nothing is asked about them. */
  showAsset: boolean
}

/** A page of the places and assets under a node, each knowing whether it leads on and how it is doing. */
export const loadTreePage = async (
  { showAsset, ...scope }: Listing,
  parent: LocationAssetNode | undefined,
  page: number,
  held: readonly LocationAssetNode[],
) => {
  const { data } = await getAssetTree({
    ...scope,
    ...(scope.isReworkPart === true
      ? { parentId: '0', parentType: 'REWORKPART' }
      : { parentId: parent?.id ?? '', parentType: parent?.typeCode ?? '' }),
    page,
    size: pageSize,
    assetCount: idsOf(held, 'ASSET').length,
  })
  const came = data ?? []
  const nodes = came
    .map((row) => (row.typeCode === 'ASSET' || parent?.typeCode === 'ASSET' ? listedAssetNode(row) : row))
    .filter(({ typeCode }) => typeCode === 'LOCATION' || showAsset || parent?.typeCode !== 'LOCATION')

  const assetIds = showAsset ? idsOf(nodes, 'ASSET') : []
  const [places, assets, states] = await Promise.all([
    about(idsOf(nodes, 'LOCATION'), (ids) => postCheckLocationChildrenInfo(ids, scope.permType)),
    about(assetIds, postCheckAssetChildrenInfo),
    coloursOf(assetIds),
  ])
  const decorated = (node: LocationAssetNode): LocationAssetNode =>
    node.typeCode === 'LOCATION'
      ? { ...node, hasChildren: !!places.find(({ locationId }) => locationId === node.id)?.hasChildren }
      : {
          ...node,
          hasChildren: !!assets.find(({ assetId }) => assetId === node.id)?.hasChildren,
          color: states.find(({ assetId }) => assetId === node.id)?.color,
        }
  return { data: nodes.map(decorated), nextPage: pageAfter(page, came) }
}

/** The places from the top level down to this one. */
export const loadChain = async (locationId: string) =>
  ((await getLocationAllParentList(locationId)).data ?? []).map((row): LocationNode => ({
    ...row,
    typeCode: 'LOCATION',
    locationMainDisplay: row.name,
    locationAuxDisplay: row.number,
  }))

/** A result of the search; an asset's `place` tells where it stands. */
export type FoundNode = LocationAssetNode & { place: string }

export const loadSearchPage = async (
  query: TreeScope & { keywords: string; parentLocationId?: string },
  page: number,
) => {
  const siteId = query.isReworkPart === true ? undefined : query.siteId
  const came = (await PostLocationAndAssetListPage({ ...query, siteId, page, size: pageSize })).data?.data ?? []
  const nodes = came.map((row): FoundNode => ({
    ...row,
    typeCode: row.dataType,
    hasChildren: row.dataType === 'LOCATION' || row.haveChildren === 'true',
    place: [row.assetOfLocationMainDisplay, row.assetOfLocationAuxDisplay].filter(Boolean).join(' '),
  }))
  const states = await coloursOf(idsOf(nodes, 'ASSET'))
  return {
    data: nodes.map((node) => ({ ...node, color: states.find(({ assetId }) => assetId === node.id)?.color })),
    nextPage: pageAfter(page, came),
  }
}
