import type { Action } from '../action-table'
import { hasId } from '../ids'
import type { Text } from '../texts'
import type { Words } from './task-record'

export interface OrderTask {
  woopId: string
  woopNumber?: Text
  woopName?: Text
  woopStatus?: Text
  woopStatusText?: Words
  woopSchedualedStart?: Text
}

type Described =
  | 'woNumber'
  | 'name'
  | 'description'
  | 'statusCode'
  | 'icon'
  | 'iconType'
  | 'woTypeId'
  | 'woTypeName'
  | 'priorityId'
  | 'priorityName'
  | 'priorityColor'
  | 'professionalClassId'
  | 'professionalClassName'
  | 'siteId'
  | 'customerId'
  | 'workcenterName'
  | 'workcenterPeopleName'
  | `assetLocation${'Id' | 'Name' | 'Number'}`
  | `asset${'Id' | 'Name' | 'Number' | 'Nameplate' | 'DisplayName' | 'CategoryId'}`
  | 'treeAssetDisplay'
  | `location${'Id' | 'Name' | 'Number' | 'MainDisplay' | 'AuxDisplay'}`

/** A work order with its tasks. */
export interface WorkOrderRecord extends Partial<Record<Described, Text>> {
  woId: string
  workOrderOperationDTOList?: OrderTask[] | null
}

/** What the assignment rules are asked for a work order. */
export const orderAssignmentKeys = (order: WorkOrderRecord) => ({
  woTypeId: order.woTypeId,
  locationId: order.locationId,
  assetId: order.assetId,
  siteId: order.siteId,
  assetCategoryId: order.assetCategoryId,
  woPriorityId: order.priorityId,
  mgmtClassId: order.professionalClassId,
  customerId: order.customerId,
  assetLocGroupId: hasId(order.assetLocationId) ? order.assetLocationId : undefined,
})

/** A task that somebody works on is given to nobody else. */
export const isAssignable = ({ woopStatus }: OrderTask) => woopStatus !== 'INPRG'

export const orderAssetLine = (order: WorkOrderRecord) => ({
  label:
    order.assetDisplayName || (order.treeAssetDisplay === 'NAMEPLATE_NAME' ? order.assetNameplate : order.assetNumber),
  description: order.assetDisplayName ? '' : order.assetName,
})

const isIn = (status: string) => (order: WorkOrderRecord) => order.statusCode === status

export const orderActions: Action<WorkOrderRecord, 'closeWo' | 'submitWo' | 'backWo' | 'showServiceEvaluate'>[] = [
  { name: 'closeWo', text: 'LBL_WO_BTN_CLOSE', kind: 'primary', shown: isIn('COMPLETED') },
  { name: 'submitWo', text: '提交', kind: 'secondary', shown: isIn('REJECTED') },
  { name: 'backWo', text: 'LBL_WO_BTN_REWORK', shown: isIn('REJECTED') },
  { name: 'showServiceEvaluate', text: '查看验收报告', icon: 'icon-clipboard-check-outline', shown: isIn('REJECTED') },
]
