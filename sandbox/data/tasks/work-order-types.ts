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

export const seedWorkOrderTypes = (): WorkOrderType[] => {
  const row = (n: number, number: string, name: Words, icon: string, tabs = {}, rules = {}): WorkOrderType => ({
    id: id('workOrderTypes', n),
    number,
    name,
    icon,
    tabConfig: { ...everyTab, ...tabs },
    rules: { ...usualRules, ...rules },
  })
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
