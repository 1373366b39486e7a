import type { ConfiguredField } from '../configured-fields'
import { hasId } from '../ids'
import { recordIcon } from '../record-icons'
import type { Text } from '../texts'
import { isOnHold } from './task-actions'
import type { TabConfig, TaskRecord, WoType } from './task-record'

/** Which tabs, cards, lines and texts a task's page shows. Texts are label keys or the words themselves. */

const is = (task: TaskRecord, ...statuses: string[]) => statuses.includes(task.woopStatusCode)
const isViewer = (task: TaskRecord) => task.userRestrict === 'VIEWER'
const isOver = (task: TaskRecord) => is(task, 'CANCEL', 'CLOSED', 'UNABLE')
const shows = (setting: Text | undefined) => setting !== 'INVISIBLE'

const sections = [
  { id: 'basicTab', label: 'taskDetail.basicTab', flags: undefined },
  { id: 'LaborTab', label: 'LBL_WO_LABOR', flags: ['hour'] },
  { id: 'OperatingConditionTab', label: 'LBL_WO_CONDITIONS', flags: ['condition'] },
  { id: 'WoopStepTab', label: 'LBL_WO_STEPS', flags: ['step'] },
  { id: 'MaterialTab', label: 'LBL_WO_MATERIALS', flags: ['material', 'material_return'] },
  { id: 'ChecklistTab', label: 'LBL_WO_CHECKLIST', flags: ['check'] },
  { id: 'ExpenseTab', label: 'LBL_WO_EXPENSES', flags: ['expense'] },
  { id: 'ToolTab', label: 'LBL_WO_TOOLS', flags: ['tool'] },
] as const

export type SectionId = (typeof sections)[number]['id']

/** The tabs that the type switches on. An inspection has its checks right after the overview. */
export const sectionTabs = (task: TaskRecord, tabs: TabConfig) => {
  const leads = (id: SectionId) => id === 'basicTab' || (id === 'ChecklistTab' && task.woTypeBasicType === 'INS')
  const shown = sections.filter(({ flags }) => !flags || flags.some((flag) => tabs[flag]))
  return [...shown.filter(({ id }) => leads(id)), ...shown.filter(({ id }) => !leads(id))]
}

/** A work order that waits to be closed has a code of its own, for which there is neither word nor colour. */
export const shownStatus = <Code>(code: Code) => (code === 'PRECLOSE' ? 'PRECLOSED' : code)

export const displayWoNumber = ({ woNumber, woopNumber, multiwoopFlag }: TaskRecord) =>
  woNumber && woopNumber ? (multiwoopFlag ? `${woNumber}-${woopNumber}` : woNumber) : ''

/** A type's icon as headers take it. */
export const typeIcon = (icon: Text | undefined, iconType: Text | undefined, fallback = 'icon-clipboard-text') => {
  const { characters, glyph } = recordIcon(icon, iconType, fallback)
  return { icon: characters ?? glyph, iconType: characters ? 'CHAR' : 'ICON' }
}

/** A task that has no plan to show while it is open; undefined for one that has. */
export const planlessLine = (task: TaskRecord) => {
  if (is(task, 'REJECTED', 'COMPLETED', 'PRECLOSED', 'CANCEL', 'CLOSED', 'UNABLE')) return undefined
  if (isOnHold(task)) return { icon: 'icon-eye-off-outline', text: '计划暂未发布' }
  if (task.skdStatusValue !== 'ASAP') return undefined
  return { icon: 'icon-clock-fast', text: 'LBL_PROGRESS_STATUS_ASAP', hint: 'LBL_PROGRESS_STATUS_NO_PLAN' }
}

/** How a task stands to its plan, in a few words. */
export const scheduleChip = (task: TaskRecord): { icon?: string; text: string } => {
  const chip = (state: string, icon?: string) => ({ icon, text: `LBL_PROGRESS_STATUS_${state}` })
  const planless = planlessLine(task)
  if (planless) return planless
  if (is(task, 'CANCEL')) return chip('CANCELED', 'icon-close-thick')
  if (is(task, 'UNABLE')) return chip('UNABLE', 'icon-close-circle')
  if (task.woopActualFinish || is(task, 'PRECLOSED')) {
    return is(task, 'COMPLETED', 'PRECLOSED')
      ? chip('COMPLETED', 'icon-check-bold')
      : chip('CLOSED', 'icon-marker-check')
  }
  return task.woopSchedualedStart || task.woopSchedualedFinish ? chip('PLANED', 'icon-calendar-check') : chip('NO_PLAN')
}

const headlines: Record<string, string> = {
  INPRG: 'LBL_PROGRESS_STARTED_WORK',
  DEPART: 'LBL_PROGRESS_GOTO_WORK',
  WPCOND: 'LBL_PROGRESS_NO_WORK_CONDITION',
  WRD: 'LBL_PROGRESS_REQUESTED_REARRANGE',
  REWORK: '返工，重新修正任务。',
  PAUSE: 'LBL_PROGRESS_BACK_TO_RESTRT',
  PRECANCEL: 'LBL_PROGRESS_REQUESTED_CANCEL',
  COMPLETED: 'LBL_PROGRESS_AWITING_COMPLETION',
  PRECLOSED: 'LBL_PROGRESS_AWITING_CLOSE',
  RETAINING: 'LBL_PROGRESS_REQUESTED_OBSERVATION',
  RETAINED: 'LBL_PROGRESS_OBSERVING_FAILURE',
  SUBMITTED: 'LBL_WO_APPROVAL_NEEDED',
}

export const awaitsAcceptance = (acceptances: readonly { status?: Text }[]) =>
  acceptances.some(({ status }) => status === 'DRAFT')

/** What the task waits for, at the head of its time line; `{A}` stands for its person. Empty when nothing is to come. */
export const lastTimeLineTitle = (task: TaskRecord, acceptances: readonly { status?: Text }[]) => {
  if (is(task, 'COMPLETED') && awaitsAcceptance(acceptances)) return 'LBL_PROGRESS_WAITING_EVALUATION'
  if (!is(task, 'APPROVED')) return headlines[task.woopStatusCode] ?? ''
  if (!hasId(task.woopWorkcenterPeopleId)) return 'LBL_PROGRESS_AWAITING_DISPATCH'
  return isOnHold(task) ? 'LBL_PROGRESS_AWITING_SCHEDULE' : 'LBL_PROGRESS_AWAITING_WO_START'
}

export const takesLogs = (task: TaskRecord) =>
  ['TASK_OWNER', 'TASK_MGR', 'WO_MGR'].includes(task.userRestrict ?? '') &&
  task.woStatusCode !== 'CLOSED' &&
  !is(task, 'CLOSED')

export const takesFiles = (task: TaskRecord) => !isViewer(task) && !isOver(task)

export const takesSolutions = (task: TaskRecord, type: WoType) =>
  shows(type.maintenancePlan) && !is(task, 'CANCEL', 'CLOSED')

export const showsProject = (task: TaskRecord) => shows(task.woTypeProject) && hasId(task.woProjectId)

export const warrantyEditAble = (task: TaskRecord, type: WoType) =>
  is(task, 'APPROVED', 'INPRG', 'COMPLETED', 'DEPART') && String(type.warrenty_modify) === 'true'

/** The description card has something to say, or takes files. */
export const showDescriptionCard = (task: TaskRecord, fields: readonly ConfiguredField[], files: number) =>
  !!(task.woDescription || task.woopDescription || task.woopWarranty || task.woopWarrantyText?.zh_CN) ||
  fields.some(({ fieldVisible }) => fieldVisible === 'Visible') ||
  files > 0 ||
  takesFiles(task) ||
  !!task.woTypeAttClassList?.length

export const hasSourceTask = (task: TaskRecord) => task.sourceType === 'WOOP' && hasId(task.sourceId)

export const recordsShutdown = (task: TaskRecord) => hasId(task.woopAssetId) && shows(task.shutdownTimeCtl)

export const takesDowntime = (task: TaskRecord) => !is(task, 'CLOSED', 'CANCEL')

export const takesCustomer = (task: TaskRecord) => !isOver(task) && !is(task, 'COMPLETED')

export const switchesAssets = (task: TaskRecord) => !isOver(task)

export const showAssetSwitchingBtn = (task: TaskRecord, backups: number) =>
  hasId(task.woopAssetId) &&
  !isViewer(task) &&
  !isOver(task) &&
  !is(task, 'DRAFT', 'REJECTED') &&
  (task.woTypeBackupAsset === 'INVENTORY' || (task.woTypeBackupAsset === 'ONSITE' && backups > 0))

export const checksAsset = (task: TaskRecord) =>
  shows(task.objectCheckFlag) && !isViewer(task) && (hasId(task.woopAssetId) || !isOver(task))

/** A place that is the task's only object tells how many assets stand there. */
export const locationLine = (task: TaskRecord) => {
  const { woopLocationMainDisplay: main, woopLocationAuxDisplay: aux } = task
  const alone = !hasId(task.woopAssetId) && !task.customerName && !task.woContacts
  const count = alone ? `(共${task.woopLocationCount ?? 0}个资产/设备)` : ''
  return { label: `${main || aux || ''}${count}`, description: main ? aux : '' }
}

export const editsFaults = (task: TaskRecord) => !is(task, 'SUBMITTED', 'CANCEL', 'CLOSED') && !isViewer(task)

/** Faults can be added: the type records them, and the task's object has a catalogue of them. */
export const takesFaults = (task: TaskRecord, hasCatalogue: boolean) =>
  task.malFailureRequiredCode !== '0' && !!task.isFailureType && hasCatalogue && editsFaults(task)
