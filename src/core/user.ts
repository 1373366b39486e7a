/** The signed-in user's record, as the server sends it and most pages read it. */
export interface CurrentUserInfo extends PhotoWatermarkSettings {
  id: string
  number?: string
  name?: Record<string, string> | string
  phone?: string
  email?: string
  avatarUrl?: string
  picturefield?: string
  external?: boolean
  entryentity?: Post[]
  workcenters?: WorkCenter[]
  userAccessInfo?: ModuleAccess[]
  configEntry?: ModuleEntry[]
  map_engine?: string
  /** The user works with the newer stock module; with `isOpenInv` its bills are worded as outbound and inbound. */
  newInv?: boolean
  isOpenInv?: boolean
  main_department_id?: string
  main_department_name?: Record<string, string> | string | null
  /** New requests take the user as their reporter and contact. */
  srcreater_default?: boolean
  userLang?: string
  userTimezoneNumber?: string
  userDateFormat?: string
  userTimeFormat?: string
  asset_icon?: string
  scanRules?: ScanRule[]
  fromalbumFlag?: boolean
  updateFlag?: '' | 'NO_MEG' | 'FORCE_UPDATING' | 'UPDATING_STOP'
  version?: string | null
  standardUrl?: string | null
  watermarkDTO?: PageWatermark
  /** "WORKCENTER": the work centres of an order accept its work. */
  woCmpConfirm?: string
  limit_inprg_woop?: number
  /** Whether work orders and requests find their centres by "SITE" or by "RULE". */
  woSelectWc?: string
  /** The plan types that the user may choose, such as "IMMEDIATE,ARRANGE"; empty for all. */
  workorder_plan?: string | string[] | null
  srSelectWc?: string
}

/** The record as the session holds it. */
export interface SignedInUser extends CurrentUserInfo {
  workcenters: WorkCenter[]
}

/** A place in the enterprise that the user holds. */
export interface Post {
  dpt?: { id?: string; name?: Record<string, string> | string } | null
  position?: Record<string, string> | string
}

export interface WorkCenter {
  sitp_id?: string
  sitp_name?: string
  workcenterId: string
  workcenterPeopleId: string
  workcenterPeopleName?: string
  planerFlag?: boolean
  locations?: { warehouseId?: string | null }[] | null
  dispatchRange?: string
  wo_access?: string
  wo_access_number?: string
  /** Who of the centre answers for its requests: "ALL", or "PRINCIPAL" for its planners. */
  srAccess?: string
  /** Empty or holding "MAINTAIN": its people maintain. */
  tova_type?: string
}

/** A right: what the user may do in a module such as "SR" or "WO_MAINT". */
export interface ModuleAccess {
  appCode: string
  permission: { view?: boolean; add?: boolean; delete?: boolean }
}

/** A module as the company has set it up for the launcher, the home page and the create menu. */
export interface ModuleEntry {
  appCode: string
  baseApp?: string
  appName?: string
  seq?: number
  visible?: boolean
  myVisable?: boolean
  homeVisable?: boolean
  defWoType?: { id: string; name: string }[]
  cosmosCode?: { number?: string }
}

export interface ScanRule {
  prefix?: string
  suffix_flag?: boolean
  suffix?: string
  fixed_len?: boolean
  length?: number | string
}

/** What photos are stamped with, and where. */
export interface PhotoWatermarkSettings {
  watermark_flag?: boolean
  watermark_time?: boolean
  watermark_loc?: boolean
  /** The text of the title line; without one there is no such line. */
  watermark_title?: string
  watermark_posn?: '' | 'LEFT_UP' | 'RIGHT_UP' | 'LEFT_DOWN' | 'RIGHT_DOWN' | 'MIDDLE'
}

export interface PageWatermark {
  watermarkText?: string
  color?: string
  fontsize?: number | string
  /** In percent. */
  globalAlpha?: number | string
}

/** A user with a work centre whose kind is empty or maintenance sees tasks and stock. */
export const isMaintainer = (user: SignedInUser | undefined) =>
  !!user?.workcenters.some(({ tova_type: kind }) => !kind || kind.includes('MAINTAIN'))
