import type { UploadStatus } from '../offline/journal'
import type { Text } from '../texts'

export type Flag = boolean | null

/** A text per language. */
export type Words = { zh_CN?: Text; en_US?: Text } | null

/** A kind of file that a work-order type asks for. */
export interface AttachmentClass {
  attTypeId: string
  attTypeName: string
  requiredFlag?: Flag
  /** "START": asked for before the start; "CLOSE": before the closing; any other: at the completion. */
  showNode?: Text
  /** The kinds of files that it takes. */
  showForm?: Text
  qty_ctl?: Text
  qty_attach?: number | string | null
}

export interface MapLocation {
  country?: Text
  province?: Text
  city?: Text
  addressName?: Text
  addressDesc?: Text
  mapLat?: number | Text
  mapLng?: number | Text
  customerAddId?: Text
}

/** The record of the host that a configured field refers to. */
export interface FieldReference {
  fieldKey: string
  id?: Text
  name?: Text
  number?: Text
}

/** A task (`woop…`) joined with its work order (`wo…`) and the rules of the order's type. */
export interface TaskRecord {
  woopId: string
  woopNumber?: Text
  woopName?: Text
  /** An assembly; its name is `woName`. */
  assembleFlag?: Flag
  woName?: Text
  woopDescription?: Text
  woopStatusCode: string
  woopStatus?: Words | Text
  /** What the user is to this task: "TASK_OWNER", "TASK_MGR", "WO_MGR" or "VIEWER". */
  userRestrict?: Text
  /** Its place among the tasks of its order: "ONLY", "START", "CENTER" or "FINISH". */
  taskOrder?: Text
  multiwoopFlag?: Flag
  /** "OFFLINE" while somebody has taken it along. */
  offlineStatus?: Text
  /** Of a task in the phone's own store. */
  local_uploadStatus?: UploadStatus
  woopWorkcenterId?: Text
  woopWorkcenterName?: Text
  woopWorkcenterPeopleId?: Text
  woopWorkcenterPeopleName?: Text
  /** "ASAP"; "PENDING" and "FIXED" while the plan is not released. */
  skdStatusValue?: Text
  woopSchedualedStart?: Text
  woopSchedualedFinish?: Text
  woopActualStart?: Text
  woopActualFinish?: Text
  woopDurationSchedualed?: number | Text
  woopDurationUom?: Text
  woopWarranty?: Text
  woopWarrantyText?: Words
  sourceType?: Text
  sourceId?: Text

  woId: string
  woNumber?: Text
  name?: Text
  woDescription?: Text
  /** The same for the configured field of this name. */
  description?: Text
  /** Finished work that was only recorded. */
  onlyRecorded?: Flag | Text
  woStatusCode?: Text
  woStatus?: Words | Text
  hasApproval?: Flag
  approvedTime?: Text
  woSiteId?: Text
  woSiteName?: Text
  woPriorityId?: Text
  woPriorityName?: Text
  woPriorityColor?: Text
  woPriorityDescription?: Text
  professionalClassId?: Text
  professionalClassName?: Text
  actId?: Text
  woWorkcenterId?: Text
  woWorkcenterName?: Text
  woWorkcenterPeopleId?: Text
  woWorkcenterPeopleName?: Text
  woSchedualedStart?: Text
  woSchedualedFinish?: Text
  woDurationSchedualed?: number | Text
  woDurationUom?: Text
  woNeedShut?: Flag
  woDowntimeStart?: Text
  woProjectId?: Text
  woProjectName?: Text
  woProjectNumber?: Text
  woProjectTaskId?: Text
  woProjectTaskName?: Text
  warranty?: Text
  warrantyText?: Words
  failureTime?: Text
  /** False once somebody has said that there is no fault to record. */
  woTypeIsFailure?: Flag
  extFieldList?: FieldReference[] | null

  customerId?: Text
  customerName?: Text
  customerNumber?: Text
  woContacts?: Text
  woContactMobile?: Text
  woContactOther?: Text
  reporterOrgName?: Text
  mapLocation?: MapLocation | null

  /** The asset's glyph. */
  icon?: Text
  woAssetId?: Text
  woAssetName?: Text
  woAssetNameplate?: Text
  woopAssetId?: Text
  woopAssetNumber?: Text
  woopAssetNameplate?: Text
  woopAssetName?: Text
  woopAssetCategoryId?: Text
  woopAssetMapLocationId?: Text
  assetDisplayName?: Text
  assetDisplayNumber?: Text
  treeAssetDisplay?: Text
  woLocationId?: Text
  woLocationName?: Text
  woopLocationId?: Text
  woopLocationNumber?: Text
  woopLocationNameplate?: Text
  woopLocationMainDisplay?: Text
  woopLocationAuxDisplay?: Text
  woopLocationCount?: number | Text
  woopAssetLocationId?: Text
  woopAssetLocationName?: Text
  inspectionRoute?: boolean | Text

  woTypeId?: Text
  woTypeName?: Text
  woTypeIcon?: Text
  woTypeIconType?: Text
  /** "INS" for inspections. */
  woTypeBasicType?: Text
  /** "MANUAL", "AUTO" or "WORKFLOW". */
  woTypeClosedRules?: Text
  woTypeProject?: Text
  woTypeCustomerConfig?: Text
  /** Where backup assets come from: "INVENTORY", "ONSITE" or "INVISIBLE". */
  woTypeBackupAsset?: Text
  /** An asset that the books lack may be created from the task. */
  woTypeCreateAsset?: Flag
  woTypeAttClassList?: AttachmentClass[] | null
  /** The technician says when he sets out. */
  isLeaveSign?: Flag
  /** Where tools come from: "ANYTHING", "FROM_WC", or "ALL" for both. */
  toolInputCtl?: Text
  woSign?: Text
  woSignMethods?: { key: string }[] | null
  shutdownTimeCtl?: Text
  workcenterByGis?: Text
  objectCheckFlag?: Text
  /** "Must": all demanded material is issued before the end; "MAUNAL": the user is asked. */
  materialCheck?: Text
  checkManual?: Flag
  isFailureType?: Flag
  /** Faults are "0" not recorded, "1" optional, "2" expected, "3" required for the closing. */
  malFailureRequiredCode?: Text
}

/** The parts of a task that its type switches on; a missing flag is off. */
export type TabConfig = Partial<
  Record<
    | 'check'
    | 'condition'
    | 'expense'
    | 'fault'
    | 'hour'
    | 'material'
    | 'material_return'
    | 'qualification'
    | 'step'
    | 'tool',
    boolean
  >
>

/** A kind of record that may follow from a work order. */
export interface RelatedType {
  /** "UPGRADE", "FOLLOW", "EXTEND" or "REWORK". */
  type: string
  typeName?: Text
  /** "tova_servicerequesttypes" or "tova_workordertypes". */
  orderType: string
  orderTypeId: string
  orderTypeName: string
  description?: Text
  copyObjects?: Text
}

/** A work-order type, as the sign-in has stored it. */
export interface WoType {
  id?: string
  tabConfig?: TabConfig | null
  woTypeRelated?: RelatedType[] | null
  assistWhRule?: Text
  itemRequired?: Text
  itemReturn?: Text
  itemInput?: Text
  itemCtl?: Text
  outsourceFlag?: Flag
  bomConfigKey?: Text
  shutdownTimeCtl?: Text
  maintenancePlan?: Text
  warrenty_config?: Text
  warrenty_modify?: boolean | Text
}
