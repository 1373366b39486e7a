import { filesOfClass, showable, type AttachmentRecord, type ServerFile } from '../capture/attachments'
import type { ConfiguredField, ReferenceField, ReferenceFilter } from '../configured-fields'
import type { FaultLine } from '../faults/fault-line'
import type { WoCost } from '../on-site/costs'
import type { AbnormalReport } from '../on-site/reports'
import type { ToolLine, WoToolEntry } from '../on-site/tools'
import { addressOf, type CustomerAddress, type CustomerContact } from './address'
import { unassigned, type ClassLine, type RuleRow, type StandardActivity } from './assignment'
import { plainEntry } from './entry'
import { isStored, type MaterialLine } from './lines'
import { freshParams } from './params'
import { freshPlan, isBackEntry, offeredPlanTypes, type Plan, type PlanType } from './plan'
import type { Division } from './regions'
import { noShutdown } from './shutdown'
import { requires, shows, switchesOf, type FormType } from './switches'

export interface Named {
  id: string
  name: string
}

export interface Priority extends Named {
  description?: string | null
  bgColor?: string
}

/** Everything that a creation form holds, whatever it creates. */
export const freshForm = (permittedPlans: readonly PlanType[] = []) => ({
  /** How the form was opened. */
  entry: plainEntry(),
  params: freshParams(),
  switches: switchesOf(),
  addressDetail: addressOf(),
  assignment: unassigned(),
  managementClassArray: [] as ClassLine[],
  plan: freshPlan(),
  /** What somebody has planned, by its type: it is there again when that is chosen again. */
  ownPlans: {} as Partial<Record<Plan['workPlanType'], Plan>>,
  /** The priority that the user has chosen himself. */
  ownPriorityId: '',
  shutdown: noShutdown(),
  needSaveMal: [] as FaultLine[],
  extendedFields: [] as ConfiguredField[],
  /** What the attachment panels hold, by the id of their class; "" for the one panel of a type without classes. */
  files: {} as Record<string, AttachmentRecord[]>,
  selectedCheckList: [] as string[],
  materialsDemand: [] as MaterialLine[],
  materialsReturn: [] as MaterialLine[],
  WoCostList: [] as WoCost[],
  woToolEntryDTOList: [] as (WoToolEntry | ToolLine)[],
  /** Ids of stored tools that the user has taken out: they go once the form is saved. */
  removedTools: [] as string[],
  overtimeReport: undefined as AbnormalReport | undefined,
  /** What its sheet holds, confirmed or not. */
  enteredReport: undefined as AbnormalReport | undefined,

  // What there is to choose from.
  permittedPlans,
  /** The chosen type's scheduling mode; a stored order is not held to it. */
  skdMode: '',
  siteList: [] as Named[],
  typeList: [] as FormType[],
  professionalList: [] as Named[],
  priorityList: [] as Priority[],
  warrantyList: [] as { name: string; value: string }[],
  maintenanceTimeList: [] as { name: string; value: string }[],
  abnormalCheckList: [] as { value: string; text: string }[],
  countryList: [] as Division[],
  customerAddressList: [] as CustomerAddress[],
  customerContacts: [] as CustomerContact[],
  /** Names and numbers of the contacts that the app has proposed or offered, each with the id of whose contact it is. */
  foundContacts: new Map<string, string>(),
  defaultRuleCenterList: [] as RuleRow[],
  activityList: [] as StandardActivity[],
  extContractFields: [] as ReferenceField[],
  extContractFilter: [] as ReferenceFilter[],
  /** The files that the panels start with, and the stored order that they hang on. */
  attachList: [] as ServerFile[],
  pkId: '',

  // What the server has said about the choices.
  /** The object has fault sets; and it has exactly one, so that a fault can be required. */
  assetMalRelation: false,
  malRelationFlag: false,
  showStandardOperation: false,
  warrantyDisabled: false,
  /** The warranty that an asset's periods have given; another one was chosen by hand. */
  workedOutWarranty: '',
  /** The one that the user has tapped. */
  ownWarranty: '',
  /** The day on which the service time runs out, while the plan ends later and a report is due. */
  overTimeReportTimeStamp: '',
  /** The work centre and the person that answer for the order as a whole. */
  woWorkCenterId: '',
  woWorkCenterPeopleId: '',
})

export type CreationForm = ReturnType<typeof freshForm>

export const needsClass = ({ switches }: CreationForm) => switches.professionalConfig.startsWith('REQUIRED')

/** The rest of the form waits for the type, and for the class where the type asks for one. */
export const isTypeChosen = (form: CreationForm) =>
  !!form.params.typeId && (!needsClass(form) || !!form.params.managementClassId)

/** What was copied from a related order must stay equal to it. */
export const isCopyLocked = ({ entry }: CreationForm) => entry.copyObjects === 'EQUAL'

/** The object came with the form and stays. */
export const isScanLocked = ({ entry }: CreationForm) => entry.createMode === 'SCAN'

export const planTypesOf = (form: CreationForm) => offeredPlanTypes(form.permittedPlans, form.skdMode)

export const showsCustomer = ({ switches }: CreationForm) => shows(switches.customerConfig)

export const showsProject = ({ switches }: CreationForm) => shows(switches.requiredProject)

/** The object has faults to choose from. */
export const offersFaults = ({ params, switches, assetMalRelation }: CreationForm) =>
  !!(params.assetId || params.locationId) && switches.addMalfunctionFlag !== '0' && assetMalRelation

/** Such a fault is never deleted, and is changed only while the form has its asset. */
export const cameWithRequest = ({ failureSourceCode }: FaultLine) => failureSourceCode === 'SR'

export const showsFaults = (form: CreationForm) => offersFaults(form) || form.needSaveMal.some(cameWithRequest)

/** Finished work names its faults down to the remedy. */
export const needsWholeFaults = ({ plan, switches }: CreationForm) =>
  isBackEntry(plan) && ['2', '3'].includes(switches.addMalfunctionFlag)

export const showsShutdown = ({ params, switches }: CreationForm) => shows(switches.shutdownTimeCtl) && !!params.assetId

export const showWorkObjectCard = ({ switches, showStandardOperation }: CreationForm) =>
  showStandardOperation ||
  [switches.customerConfig, switches.requiredLocation, switches.requiredAsset, switches.addressConfig].some(shows)

export const needsStreet = ({ switches, addressDetail }: CreationForm) =>
  requires(switches.addressConfig) && (switches.needsStreetAbroad || addressDetail.countryName === '中国')

export const offersIssues = ({ plan, materialsDemand, switches: { itemRequired } }: CreationForm) =>
  isBackEntry(plan) && (materialsDemand.length > 0 || (!!itemRequired && itemRequired !== 'NOT_REQUIRED'))

export const offersReturns = ({ plan, materialsReturn, switches: { itemReturn } }: CreationForm) =>
  isBackEntry(plan) && (materialsReturn.length > 0 || (!!itemReturn && itemReturn !== 'NOT_RETURN'))

export const offersCosts = ({ plan, switches }: CreationForm) => isBackEntry(plan) && switches.expenseFlag

export const offersTools = ({ plan, switches }: CreationForm) => isBackEntry(plan) && switches.toolFlag

/** The lines that show. Where none can be added, these are the ones that the server has: it keeps them. */
export const shownLines = (form: CreationForm) => ({
  materialsDemand: offersIssues(form) ? form.materialsDemand : form.materialsDemand.filter(isStored),
  materialsReturn: offersReturns(form) ? form.materialsReturn : form.materialsReturn.filter(isStored),
  WoCostList: offersCosts(form) ? form.WoCostList : form.WoCostList.filter(isStored),
  woToolEntryDTOList: offersTools(form) ? form.woToolEntryDTOList : form.woToolEntryDTOList.filter(isStored),
})

/** Finished work brings the files of all stages. */
export const attachmentClasses = ({ plan, switches }: CreationForm) =>
  switches.allAttachmentList.filter(({ show_node }) => isBackEntry(plan) || show_node === 'CREATE')

/** The files of all panels in their order, each once: the files of a source show in every panel. */
export const collectedFiles = (form: CreationForm) => {
  const classes = attachmentClasses(form).map(({ att_type_id }) => att_type_id)
  const files = (classes.length ? classes : ['']).flatMap((id) => form.files[id] ?? [])
  return files.filter(({ uid }, at) => files.findIndex((file) => file.uid === uid) === at)
}

/** The user has added files. They go with their panels. */
export const hasAddedFiles = ({ files, attachList }: CreationForm) =>
  Object.values(files).some((panel) => panel.some(({ uid }) => !attachList.some((file) => file.uid === uid)))

/** What the user has taken out of the panels. The files of classes that no panel shows are not among it. */
export const removedFiles = ({ files, attachList, pkId }: CreationForm) => {
  const shown = Object.keys(files).flatMap((id) => (pkId ? filesOfClass(attachList, id) : showable(attachList)))
  const held = new Set(Object.values(files).flatMap((panel) => panel.map(({ uid }) => uid)))
  return [...new Set(shown)].filter(({ uid }) => !held.has(uid))
}

export const isStoredDraft = ({ entry, params }: CreationForm) => !!entry.woId && params.status === 'DRAFT'

/** What an abnormal check has raised is not put aside. */
export const showDraftBtn = (form: CreationForm) =>
  !!form.params.siteId &&
  !!form.params.typeId &&
  (!form.entry.woId || isStoredDraft(form)) &&
  form.entry.sources[0]?.sourceType !== 'CLL'
