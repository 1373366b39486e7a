/*
 * Builds the four seeded work order types, each with its tab switches and the rules for its work.
 * Shared defaults come first and are then overridden in layers, so a type states just where it
 * differs. The number of the type, such as REPAIR, ties the layers together: it picks the entry in
 * `work` and is the argument of `formRules`.
 */
import { formRules } from '../creation/form-rules'
import { text } from '../texts'
import { id, words, type Words } from '../values'

export interface WorkOrderType {
  id: string
  number: string
  name: Words
  icon: string
  tabConfig: Record<string, boolean>
  /** The rules of the type, under the names in which the app reads them. */
  rules: Record<string, unknown>
}

/**
 * A type passes just the switches that differ from these. INSPECT turns off four: fault, material,
 * material_return and expense.
 */
const everyTab = {
  check: true,
  condition: false,
  expense: true,
  fault: true,
  hour: true,
  material: true,
  material_return: true,
  qualification: true,
  step: true,
  tool: false,
}

const usualRules = {
  woTypeRelated: [],
  assistWhRule: 'ASSIST_SIGN',
  woTypeClosedRules: 'MANUAL',
  itemRequired: 'OPTIONAL',
  itemReturn: 'OPTIONAL',
  itemInput: 'INV_TO_WO',
  itemCtl: 'WO_TO_INV',
  outsourceFlag: true,
  warrenty_modify: true,
  shutdownTimeCtl: 'NOT_REQUIRED',
  skdMode: 'ASAP_ONLY',
}

/**
 * Points at a type by the number in its id, so `n` must agree with the seed of that table: 4 in
 * 'workOrderTypes' is INSTALL. `orderTypeName` is a separate copy of the name and has to be
 * changed along with it.
 */
const follows = (type: string, table: 'workOrderTypes' | 'requestTypes', n: number, orderTypeName: string) => ({
  type,
  orderType: table === 'workOrderTypes' ? 'tova_workordertypes' : 'tova_servicerequesttypes',
  orderTypeId: id(table, n),
  orderTypeName,
  copyObjects: 'DEFAULT',
})

const photos = (n: number, attTypeName: string, showNode: string, requiredFlag: boolean) => ({
  attTypeId: id('attachmentClasses', n),
  attTypeName,
  showNode,
  requiredFlag,
  qty_ctl: 'NO_MORE_THAN',
  qty_attach: 3,
})

const usualWork = {
  isLeaveSign: false,
  isFailureType: false,
  malFailureRequiredCode: '0',
  maintenancePlan: 'INVISIBLE',
  objectCheckFlag: 'INVISIBLE',
  woTypeBackupAsset: 'INVISIBLE',
  woTypeCustomerConfig: 'INVISIBLE',
  woTypeProject: 'NOT_REQUIRED',
}

const faultReport = text('故障报修', 'Fault Report')

/** How the tasks of each type are worked. */
const work: Record<string, object> = {
  REPAIR: {
    isFailureType: true,
    malFailureRequiredCode: '1',
    maintenancePlan: 'NOT_REQUIRED',
    objectCheckFlag: 'NOT_REQUIRED',
    woTypeBackupAsset: 'ONSITE',
    woTypeCreateAsset: true,
    woTypeRelated: [
      follows('UPGRADE', 'workOrderTypes', 4, text('安装调试', 'Installation')),
      follows('FOLLOW', 'workOrderTypes', 2, text('计划保养', 'Planned Maintenance')),
      follows('FOLLOW', 'requestTypes', 1, faultReport),
    ],
  },
  MAINT: { isLeaveSign: true, woTypeRelated: [follows('FOLLOW', 'workOrderTypes', 1, text('故障维修', 'Repair'))] },
  INSPECT: { woTypeBasicType: 'INS', woTypeRelated: [follows('FOLLOW', 'requestTypes', 1, faultReport)] },
  INSTALL: {
    woTypeCustomerConfig: 'NOT_REQUIRED',
    woTypeAttClassList: [
      photos(1, text('开工照片', 'Photos before work'), 'START', true),
      photos(2, text('完工照片', 'Photos after work'), 'FINISH', false),
    ],
  },
}

export const seedWorkOrderTypes = (): WorkOrderType[] => {
  // A later spread wins, so `rules` beats all before it: MAINT starts with skdMode 'ASAP_ONLY' and
  // ends with 'SKD_REQUIRED'. The merge is shallow, so a `woTypeRelated` list in `work` replaces
  // the empty default whole.
  const row = (n: number, number: string, name: Words, icon: string, tabs = {}, rules = {}): WorkOrderType => ({
    id: id('workOrderTypes', n),
    number,
    name,
    icon,
    tabConfig: { ...everyTab, ...tabs },
    rules: { ...usualRules, ...usualWork, ...work[number], ...formRules(number), ...rules },
  })
  // The first argument becomes the id that `follows` refers to. Renumbering a row would make those
  // links point at another type, so a new type takes the next free number.
  return [
    row(1, 'REPAIR', words('故障维修', 'Repair'), 'wrench', { tool: true, condition: true }),
    row(
      2,
      'MAINT',
      words('计划保养', 'Planned Maintenance'),
      'calendar-check',
      { fault: false },
      { skdMode: 'SKD_REQUIRED' },
    ),
    row(
      3,
      'INSPECT',
      words('巡检', 'Inspection'),
      'clipboard-check',
      { fault: false, material: false, material_return: false, expense: false },
      { woTypeClosedRules: 'AUTO' },
    ),
    row(
      4,
      'INSTALL',
      words('安装调试', 'Installation'),
      'robot-industrial',
      { condition: true, tool: true },
      { skdMode: 'APPT_REQUIRED' },
    ),
  ]
}
