import type { ServerFile } from '../capture/attachments'
import type { Text } from '../texts'
import type { Words } from './task-record'

/** The rows that are loaded around a task, as far as its own page reads them. */

/** A file of the work order. */
export interface OrderFile extends ServerFile {
  creator?: Words
  lastModified?: Text
}

export interface SlaClock {
  ruleName: string
  /** "NOT_START", "START", "SUCCESS" or "FAIL"; "DONE" for a running one that has passed its target. */
  status: string
  statusText?: Text
  startTime?: Text
  targetFinishTime?: Text
  actualFinishTime?: Text
}

export interface RelatedRequest {
  srId: string
  srNumber?: Text
  srName?: Text
  srUserName?: Text
  srTypeName?: Text
  srTypeIcon?: Text
  srTypeIconType?: Text
  srPriorityName?: Text
  srPriorityColor?: Text
  srAssetId?: Text
  srAssetName?: Text
  srAssetDisplayName?: Text
  srLocationName?: Text
  srLocationMainDisplay?: Text
  srLocationAuxDisplay?: Text
  statusCode?: Text
  statusName?: Words
  creatorId?: Text
  creatorName?: Text
  reportTime?: Text
}

export interface RelatedOrder {
  woId: string
  woNumber?: Text
  name?: Text
  icon?: Text
  iconType?: Text
  priorityColor?: Text
  schedualedStart?: Text
  statusCode?: Text
  statusName?: Words
  assetName?: Text
  assetDisplayName?: Text
  locationName?: Text
  locationMainDisplay?: Text
  locationAuxDisplay?: Text
  skdStatusCode?: Text
  workOrderOperationDTOList?: { woopId: string }[] | null
}

/** One of the user's tasks in progress. */
export interface RunningTask {
  woId: string
  woopId: string
  woNumber?: Text
  woopNumber?: Text
  woopName?: Text
  woopStatus?: Text
  woopStatusText?: Words
  priorityBgColor?: Text
  workordertypesIcon?: Text
  modifyTime?: Text
  assetName?: Text
  assetDisplayName?: Text
  locationName?: Text
  skdStatusCode?: Text
  assembleFlag?: boolean | Text
}

export interface Solution {
  id: string
  name?: Text
  statusText?: Text
}

export interface OutsourceRequest {
  id: string
  number?: Text
  name?: Text
  type?: Text
  /** "A" kept as a draft, "B" handed in, "C" approved. */
  status?: Text
  createTime?: Text
  sourceLineList?: { userName?: Text }[] | null
}

/** An approval of the work order that runs in the host. */
export interface WorkflowProcess {
  proInstId: string
  taskId?: Text
}

/** An asset that stands by for the task's, or has taken its place. */
export interface BackupSwitch {
  id: string
  woopId?: Text
  /** "READY", "PROCESSED" (the backup runs) or "RESTORE" (switched back). */
  status: string
  downAssetId?: Text
  downLocationId?: Text
  downItemId?: number | Text
  upAssetId?: Text
  upLocationId?: Text
  upAssetNumber?: Text
  upAssetName?: Text
  upLocationNumber?: Text
}

/** A work centre, or one of its people, that the assignment rules propose. */
export type ProposedCentre = Record<string, unknown>
