import { id, words, type Words } from '../values'

/** A named choice of the company's books. */
export interface Entry {
  id: string
  number: string
  name: Words
}

const entries = (area: string, rows: [number: string, zh: string, en: string][]): Entry[] =>
  rows.map(([number, zh, en], n) => ({ id: id(area, n + 1), number, name: words(zh, en) }))

const withMore = <More>(list: Entry[], more: More[]) => list.map((entry, n) => ({ ...entry, ...more[n]! }))

/** What people, work orders and requests are sorted by: department, urgency, discipline, project, activity. */
export const seedCatalogue = () => ({
  departments: entries('departments', [
    ['D10', '设备维修部', 'Maintenance'],
    ['D20', '客户服务部', 'Customer Service'],
    ['D30', '销售部', 'Sales'],
    ['D40', '仓储物流部', 'Warehouse'],
    ['D90', '原技改部', 'Former Projects'],
  ]).map((entry) => (entry.number === 'D90' ? { ...entry, id: '100090' } : entry)),
  priorities: withMore(
    entries('priorities', [
      ['P1', '紧急', 'Urgent'],
      ['P2', '高', 'High'],
      ['P3', '普通', 'Normal'],
      ['P4', '低', 'Low'],
    ]),
    [{ color: 'COLOR_P3' }, { color: 'COLOR_P5' }, { color: 'COLOR_P9' }, { color: 'COLOR_P13' }],
  ),
  classes: withMore(
    entries('classes', [
      ['ME', '机械', 'Mechanical'],
      ['EL', '电气', 'Electrical'],
      ['IC', '仪控', 'Instruments'],
      ['AC', '暖通', 'Ventilation'],
      ['FP', '消防', 'Fire Protection'],
    ]),
    [{ rate: 120 }, { rate: 130 }, { rate: 150 }, { rate: 110 }, { rate: 100 }],
  ),
  projects: entries('projects', [
    ['PJ01', '一厂节能改造', 'Plant 1 Energy Saving'],
    ['PJ02', '年度大修', 'Yearly Overhaul'],
  ]),
  projectTasks: withMore(
    entries('projectTasks', [
      ['PJ01-1', '空压站改造', 'Compressor Station'],
      ['PJ02-1', '冲压线大修', 'Press Line Overhaul'],
    ]),
    [{ projectId: id('projects', 1) }, { projectId: id('projects', 2) }],
  ),
  activities: entries('activities', [
    ['LUB', '润滑', 'Lubrication'],
    ['ADJ', '调整', 'Adjustment'],
    ['REP', '更换部件', 'Part Replacement'],
    ['CLN', '清洁', 'Cleaning'],
    ['MEA', '测量', 'Measurement'],
  ]),
  requestTypes: withMore(
    entries('requestTypes', [
      ['FAULT', '故障报修', 'Fault Report'],
      ['SERVICE', '服务申请', 'Service'],
      ['MOVE', '搬迁安装', 'Move and Install'],
    ]),
    [{ icon: 'alert-rhombus' }, { icon: 'hand-heart' }, { icon: 'truck' }],
  ),
  alertTypes: withMore(
    entries('alertTypes', [
      ['TEMP', '温度过高', 'High Temperature'],
      ['VIB', '振动超限', 'Excess Vibration'],
      ['PRES', '压力异常', 'Pressure Fault'],
    ]),
    [
      { icon: 'thermometer', color: 'COLOR_P3' },
      { icon: 'vibrate', color: 'COLOR_P5' },
      { icon: 'gauge', color: 'COLOR_P7' },
    ],
  ),
})
