import { id, words, type Words } from '../values'
import type { Site } from './sites'

export interface Location {
  id: string
  number: string
  nameplate: string
  name: Words
  parentId: string
  siteId: string
}

export interface Asset {
  id: string
  number: string
  nameplate: string
  name: Words
  /** The asset that it is built into; "0" for none. */
  parentId: string
  locationId: string
  siteId: string
  classId: string
  icon: string
  model: string
  /** It stands still with a fault. */
  down?: boolean
  /** Without one, its icon tells its category. */
  categoryId?: string
  /** What else has been saved with it, by the names of its record. */
  more?: Record<string, unknown>
}

type LocationRow = [number: string, parent: string, site: number, name: Words]

const locationRows: LocationRow[] = [
  ['L1', '', 0, words('一号厂房', 'Hall 1')],
  ['L1-A', 'L1', 0, words('冲压线', 'Press Line')],
  ['L1-B', 'L1', 0, words('装配线', 'Assembly Line')],
  ['L1-C', 'L1', 0, words('涂装间', 'Paint Shop')],
  ['L2', '', 0, words('动力站', 'Utility House')],
  ['L2-A', 'L2', 0, words('空压机房', 'Compressor Room')],
  ['L2-B', 'L2', 0, words('水泵房', 'Pump Room')],
  ['L2-C', 'L2', 0, words('配电室', 'Switch Room')],
  ['L3', '', 0, words('办公楼', 'Office Building')],
  ['L3-1', 'L3', 0, words('一层大厅', 'Ground Floor Hall')],
  ['L3-R', 'L3', 0, words('屋面', 'Roof')],
  ['L4', '', 1, words('二号厂房', 'Hall 2')],
  ['L4-A', 'L4', 1, words('机加工区', 'Machining Area')],
  ['L4-B', 'L4', 1, words('热处理区', 'Heat Treatment')],
  ['L5', '', 2, words('立体仓库', 'High-Bay Store')],
  ['L5-A', 'L5', 2, words('收货区', 'Goods In')],
  ['L1-A-1', 'L1-A', 0, words('上料工位', 'Feeding Station')],
  ['L1-A-2', 'L1-A', 0, words('拉深工位', 'Drawing Station')],
  ['L1-A-3', 'L1-A', 0, words('切边工位', 'Trimming Station')],
  ['L1-A-4', 'L1-A', 0, words('下料工位', 'Unloading Station')],
  ['L1-A-2-P', 'L1-A-2', 0, words('地坑', 'Pit')],
  ['L2-D', 'L2', 0, words('计量间', 'Meter Room')],
  ['L4-A-1', 'L4-A', 1, words('磨削单元', 'Grinding Cell')],
  ['L4-A-1-F', 'L4-A-1', 1, words('过滤站', 'Filter Station')],
]

export const seedLocations = (sites: Site[]): Location[] =>
  locationRows.map(([number, parent, site, name], n) => ({
    id: id('locations', n + 1),
    number,
    nameplate: `CB-L-${String(n + 1).padStart(3, '0')}`,
    name,
    parentId: parent ? id('locations', locationRows.findIndex((row) => row[0] === parent) + 1) : '0',
    siteId: sites[site]!.id,
  }))

type AssetRow = [
  number: string,
  location: string,
  parent: string,
  discipline: number,
  icon: string,
  model: string,
  name: Words,
]

const assetRows: AssetRow[] = [
  ['A-1001', 'L1-A', '', 1, 'factory', 'HP-630', words('630吨液压机', '630 t Hydraulic Press')],
  ['A-1002', 'L1-A', 'A-1001', 1, 'pump', 'PV-140', words('主油泵', 'Main Oil Pump')],
  ['A-1003', 'L1-A', 'A-1001', 2, 'engine', 'YE-132', words('主电机', 'Main Motor')],
  ['A-1004', 'L1-B', '', 1, 'robot-industrial', 'RA-20', words('装配机器人', 'Assembly Robot')],
  ['A-1005', 'L1-B', '', 1, 'factory', 'BC-12', words('皮带输送机', 'Belt Conveyor')],
  ['A-1006', 'L1-C', '', 4, 'fan', 'CF-45', words('喷漆室排风机', 'Paint Booth Exhaust Fan')],
  ['A-2001', 'L2-A', '', 1, 'engine', 'SC-75', words('一号螺杆空压机', 'Screw Compressor 1')],
  ['A-2002', 'L2-A', '', 1, 'engine', 'SC-75', words('二号螺杆空压机', 'Screw Compressor 2')],
  ['A-2003', 'L2-B', '', 1, 'pump', 'CP-200', words('一号循环水泵', 'Circulation Pump 1')],
  ['A-2004', 'L2-B', '', 1, 'pump', 'CP-200', words('二号循环水泵', 'Circulation Pump 2')],
  ['A-2005', 'L2-B', '', 5, 'fire-hydrant', 'FP-90', words('消防泵', 'Fire Pump')],
  ['A-2006', 'L2-C', '', 2, 'flash', 'MV-10', words('中压开关柜', 'Medium-Voltage Switchgear')],
  ['A-2007', 'L2-C', '', 2, 'battery', 'UP-60', words('不间断电源', 'Uninterruptible Power Supply')],
  ['A-3001', 'L3-R', '', 4, 'fan', 'CT-300', words('冷却塔', 'Cooling Tower')],
  ['A-3002', 'L3-1', '', 1, 'elevator', 'EL-8', words('客梯', 'Passenger Lift')],
  ['A-4001', 'L4-A', '', 1, 'factory', 'VM-850', words('立式加工中心', 'Vertical Machining Centre')],
  ['A-4002', 'L4-A', '', 1, 'factory', 'TL-400', words('数控车床', 'CNC Lathe')],
  ['A-4003', 'L4-B', '', 3, 'thermometer', 'HF-950', words('回火炉', 'Tempering Furnace')],
  ['A-5001', 'L5', '', 1, 'forklift', 'SR-12', words('堆垛机', 'Stacker Crane')],
  ['A-1101', 'L1-A-1', '', 1, 'robot-industrial', 'RF-8', words('上料机械手', 'Feeding Arm')],
  ['A-1102', 'L1-A-2-P', '', 1, 'pump', 'SP-15', words('地坑排污泵', 'Pit Drain Pump')],
  ['A-1103', 'L1-A-2-P', '', 1, 'factory', 'SC-4', words('废料输送机', 'Scrap Conveyor')],
  ['A-2008', 'L2-B', '', 1, 'pump', 'BP-40', words('补水泵', 'Make-Up Pump')],
  ['A-4101', 'L4-A-1-F', '', 1, 'filter', 'PF-200', words('纸带过滤机', 'Paper Band Filter')],
  ...Array.from({ length: 24 }, (_, n): AssetRow => {
    const number = String(n + 1).padStart(2, '0')
    return [`A-21${number}`, 'L2-D', '', 3, 'gauge', 'EM-3', words(`电能表 ${number}`, `Energy Meter ${number}`)]
  }),
  ['A 1/2', 'L2-A', '', 1, 'air-filter', 'RD-12', words('冷冻式干燥机', 'Refrigerant Dryer')],
]

/** One with an open request and a task, and one that nobody has reported. */
const down = ['A-2003', 'A-2008']

const assetId = (number: string) => (number ? id('assets', assetRows.findIndex((row) => row[0] === number) + 1) : '0')

export const seedAssets = (locations: Location[]): Asset[] =>
  assetRows.map(([number, place, parent, discipline, icon, model, name], n) => {
    const location = locations.find((each) => each.number === place)!
    return {
      id: assetId(number),
      number,
      nameplate: `CB-A-${String(n + 1).padStart(4, '0')}`,
      name,
      parentId: assetId(parent),
      locationId: location.id,
      siteId: location.siteId,
      classId: id('classes', discipline),
      icon,
      model,
      down: down.includes(number),
    }
  })
