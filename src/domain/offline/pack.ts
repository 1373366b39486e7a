import type { CheckRecord } from '../checks/changes'
import { countersOf, createRun } from '../checks/engine'
import type { CheckGroup } from '../checks/groups'
import type { CheckTreeNode } from '../checks/items'
import type { AssetLocGroupMember } from '../checks/object-groups'
import { bindingOf, type Binding, type TaskObjects } from '../checks/objects'
import type { CheckDisplayRule } from '../checks/rules'
import type { LaborTrans } from '../on-site/labour'
import type { ShutdownRecord } from '../tasks/shutdown'
import type { ProposedCentre, RelatedRequest, SlaClock } from '../tasks/task-parts'
import type { TaskRecord } from '../tasks/task-record'
import type { WorkLog } from '../tasks/work-logs'

/** A check group with all that its editor would ask a server for. */
export interface PackedGroup extends CheckGroup {
  checkItemList: CheckTreeNode[]
  /** The number of the save whose answers lie over the tree. */
  save?: number
  /** The lines of its last save. */
  checkChangeData?: CheckRecord['checklistRecLines']
  checkRuleList: CheckDisplayRule[]
  /** The assets to choose from, where the task covers a group of them. */
  assetLocGroupsDetail?: AssetLocGroupMember[]
}

/** A task as it was downloaded. It is stored once and never changed. */
export interface TaskPack {
  local_TaskDetail: TaskRecord
  local_SlaCommitment: SlaClock[]
  local_TaskLogs: WorkLog[]
  local_TaskConnectSr: RelatedRequest[]
  local_TaskCheckList: PackedGroup[]
  local_TaskLabourList: LaborTrans[]
  local_TaskShutdownRecord: ShutdownRecord | null
  local_DefaultRuleCenterList: ProposedCentre[]
}

/** The required items of a tree that show and have no answer. Without a server, this is what holds up a step. */
export const openRequiredItems = (tree: CheckTreeNode[]) =>
  countersOf(createRun({ tree, displayRules: [], createRules: [] }, { editable: false })).uncheckNeedQty

/** An upload can name assets only: no place, and no typed name. */
export const assetBindingOf = ({ assetsRange }: CheckGroup, task: TaskObjects): Binding => {
  const { taskObject, ...binding } = bindingOf(assetsRange === 'MANUAL' ? 'USER' : assetsRange, task)
  return { ...binding, ...(binding.lockAsset && { taskObject }), assetsOnly: true }
}

/** Some group lets the user pick from all places and assets. */
export const needsTree = ({ local_TaskCheckList: groups, local_TaskDetail: task }: TaskPack) =>
  groups
    .map((group) => assetBindingOf(group, task))
    .some(({ range, lockAsset, objectGroupId }) => range !== 'UNABLE' && !lockAsset && !objectGroupId)
