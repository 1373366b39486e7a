import type { AssetsRange, CheckObject } from './objects'

/** The stage of a task at which a group is answered. */
export type Scenario = 'WO_START' | 'WOOP_START' | 'WOOP_INPRG' | 'WOOP_FINISH' | 'WO_FINISH' | 'WOOP_WSCH'

export interface CheckCounters {
  qty: number
  uncheckQty: number
  /** Required items without an answer: they hold up the task. */
  uncheckNeedQty: number
  checkedNormalQty: number
  checkedAbnormalQty: number
}

/** A request or work order that the answers of a group have asked for; it has a `docId` once it exists. */
export interface FollowUp {
  typeName: string
  triggerType: string
  docId?: string | null
  docNumber?: string | null
}

/** One list of checks of a task, as the server sums it up. */
export interface CheckGroup extends CheckCounters {
  woChecklistGroupId: string
  stdChecklistGroupId: string
  woId: string
  woopId: string
  name: string
  allCheckName?: string | null
  scenario?: Scenario | '' | null
  scenarioName?: { zh_CN: string; en_US?: string } | null
  /** Groups of one source share a line. */
  sourceactRelId?: string | null
  /** "MANUAL" for a group that was added by hand. */
  clgroupSource?: string | null
  /** All items, those that rules hide included. */
  totalQty: number
  assetsRange?: AssetsRange | null
  /** What the typed name of a "MANUAL" object is called. */
  assetsName?: string | null
  assetSearchPageResultDTO?: CheckObject | null
  trigerList?: FollowUp[] | null
  attachmentInfoList?: { name: string; url: string; uid?: string }[] | null
  /** The points of the task's route at which it is answered. */
  stdActLocList?: { routeId: string }[] | null
}
