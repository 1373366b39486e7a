import type { Text } from '../texts'

/** A class of files that a type asks for. */
export interface AttachmentClass {
  att_type_id: string
  att_type_name: string
  /** "CREATE" for the classes of the creation form. */
  show_node?: string
  required_flag?: number | string
  qty_ctl?: string
  qty_attach?: number
  show_form?: string
  sr_default_flag?: number | string
}

/** A type of work order or request, in the members that steer a form. */
export interface FormType {
  id: string
  name: string
  itemCtl?: Text
  itemInput?: Text
  itemRequired?: Text
  itemReturn?: Text
  failure_required?: Text
  asset_config?: Text
  location_config?: Text
  professionalConfig?: Text
  customerConfig?: Text
  addressConfig?: Text
  project_config?: Text
  isFailureType?: boolean
  /** What a request's type calls `isFailureType`. */
  isFailure?: boolean
  reportingKey?: Text
  shutdownTimeCtl?: Text
  rework_required?: boolean
  warrenty_source?: Text
  warrenty_config?: Text
  workcenter_ctl?: Text
  workcenterByGis?: Text
  objectCheckFlag?: Text
  createAsset?: boolean
  toolInput?: Text
  tabConfig?: Record<string, boolean | undefined> | null
  descDefaultText?: Text
  priorityId?: Text
  skdMode?: Text
  appointment?: boolean
  stockMax?: number | null
  wotype_att_class?: AttachmentClass[] | null
}

/** What a type shows, hides and requires; most switches read "REQUIRED", "NOT_REQUIRED" or "INVISIBLE". */
export const switchesOf = (type?: FormType) => ({
  requiredAsset: type ? (type.asset_config ?? 'NOT_REQUIRED') : 'INVISIBLE',
  requiredLocation: type ? (type.location_config ?? 'NOT_REQUIRED') : 'INVISIBLE',
  professionalConfig: type?.professionalConfig || 'INVISIBLE',
  professionalStockMax: Number(type?.stockMax) || 1,
  customerConfig: type?.customerConfig || 'INVISIBLE',
  addressConfig: type?.addressConfig || 'INVISIBLE',
  /** A required address needs its street in every country. */
  needsStreetAbroad: false,
  appointment: !!type?.appointment,
  requiredProject: type?.project_config || 'INVISIBLE',
  /** "0" no faults, "2" required, "3" required of finished work; any other offers them. */
  addMalfunctionFlag: type ? String(type.failure_required ?? '') : '0',
  isFailureType: !!type?.isFailureType,
  reportingKey: type?.reportingKey || 'INVISIBLE',
  shutdownTimeCtl: type?.shutdownTimeCtl ?? '',
  isReworkPart: !!type?.rework_required,
  warrentySource: type?.warrenty_source || 'INVISIBLE',
  warrentyConfig: type?.warrenty_config || 'EMPTY',
  workCenterControl: type?.workcenter_ctl || 'NO_CONTROL',
  workCenterByGis: type?.workcenterByGis || 'NONE',
  /** A code may be typed, and an asset that it doesn't find be made on the spot. */
  takesTypedCode: !!type?.createAsset && type.objectCheckFlag !== 'INVISIBLE',
  toolInputCtl: type?.toolInput || 'ALL',
  expenseFlag: !!type?.tabConfig?.expense,
  toolFlag: !!type?.tabConfig?.tool,
  itemRequired: type?.itemRequired ?? '',
  itemReturn: type?.itemReturn ?? '',
  allAttachmentList: type?.wotype_att_class ?? [],
})

export type Switches = ReturnType<typeof switchesOf>

export const shows = (setting: string) => setting !== 'INVISIBLE'
export const requires = (setting: string) => setting === 'REQUIRED'
