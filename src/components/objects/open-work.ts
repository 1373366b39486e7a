/*
 * Loads the open requests and unfinished work orders of one asset and turns either kind of row
 * into the props of a task line. The asset is fetched first, as the other three requests run side
 * by side with its id. The two line builders share what they say about the object and differ in
 * the fields they read.
 */
import type { TaskLineProps } from '@/components/common/lines/TovaTaskLine.vue'
import {
  getAssetDetailOne,
  getSrList,
  getUnFinishedWoList,
  postAssetIotStatusBatch,
  type SrListRow,
  type UnfinishedWoRow,
} from '@/services/objects/assets'

const statusList = ['DRAFT', 'APPROVED', 'INPRG', 'COMPLETED', 'ACCEPTED', 'REWORK']

/** An asset with what has been reported or ordered for it and is not done; undefined when there is no such asset. */
export const loadOpenWork = async (id: string) => {
  const { data: asset } = await getAssetDetailOne({ id })
  if (!asset) return undefined
  const assetId = asset.id
  const [states, reported, ordered] = await Promise.all([
    postAssetIotStatusBatch([assetId]),
    getSrList({ assetId, statusList }),
    getUnFinishedWoList({ assetId }),
  ])
  const requests = reported.data?.data ?? []
  // Requests without work orders add nothing to the set.
  const ofRequests = new Set<unknown>(requests.flatMap(({ wo }) => wo ?? []).map(({ woId }) => woId))
  const unfinished = ordered.data ?? []
  // A work order that has come of a listed request is the same matter.
  const tasks = unfinished.filter(({ woId }) => !ofRequests.has(woId))
  // hides tells that some work orders were left out: with five unfinished and two of them
  // belonging to requests, tasks has three and hides is true. An asset without a reported state
  // counts as not down.
  return { asset, isDown: states.data?.[0]?.color === 'RED', requests, tasks, hides: tasks.length < unfinished.length }
}

export type OpenWork = NonNullable<Awaited<ReturnType<typeof loadOpenWork>>>

const objectOf = (row: SrListRow | UnfinishedWoRow): TaskLineProps => ({
  account: row.assetDisplayName,
  accountIcon: row.icon || undefined,
  location: row.locationMainDisplay || row.locationAuxDisplay,
  isWO: !!row.woId,
})

export const openRequestLine = (row: SrListRow): TaskLineProps => ({
  ...objectOf(row),
  iconColor: row.sr_priority_color,
  date: row.report_time,
  icon: row.sr_type_icon,
  iconType: row.sr_type_icon_type,
  name: row.name,
  number: row.billno,
  status: row.statusName?.zh_CN,
  statusClass: row.statusCode,
})

/**
 * With multiwoopFlag set, order W12 and operation 20 show as W12-20; otherwise W12 stands alone.
 */
export const unfinishedTaskLine = (row: UnfinishedWoRow): TaskLineProps => ({
  ...objectOf(row),
  iconColor: row.priorityBgColor,
  date: row.schedualedStart,
  icon: row.workordertypesIcon,
  iconType: row.workordertypesIconType,
  name: row.woopName,
  number: row.multiwoopFlag ? `${row.woNumber}-${row.woopNumber}` : row.woNumber,
  status: row.woopStatusText?.zh_CN,
  statusClass: row.woopStatus,
})
