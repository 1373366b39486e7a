import { id, words, type Words } from '../values'

/** A row of the material master. */
export interface Material {
  id: string
  number: string
  name: Words
  model: string
  /** Its record in the stock books, by which issues and serial numbers name it. */
  inventoryId: string
  /** The unit that its stock is counted in, a row of the form "bd_measureunits". */
  unitId: string
  /** Another unit that it may be asked for in; "" for none. */
  secondUnitId: string
  lotControlled: boolean
  serialControlled: boolean
  /** The old part comes back when a new one is fitted. */
  canReturn: boolean
  price: number
  /** Name of the picture among the stored files. */
  picture: string
}

const unitNumbers = { pcs: 1, kg: 2, g: 3, l: 5, m: 6, set: 8, h: 9, box: 10 }
type Unit = keyof typeof unitNumbers

export const unitId = (unit: Unit) => id('forms', unitNumbers[unit])

type More = Partial<Pick<Material, 'lotControlled' | 'serialControlled' | 'canReturn' | 'picture' | 'secondUnitId'>>
type Row = [number: string, zh: string, en: string, model: string, unit: Unit, price: number, more?: More]

const byLot = { lotControlled: true }
const bySerial = { serialControlled: true, canReturn: true }

const bolts = [6, 8, 10, 12, 16, 20].flatMap((thread, n) =>
  [20, 30, 40, 60, 80].map((length, k): Row => {
    const size = `M${thread}×${length}`
    return [`M-9${n + 1}0${k + 1}`, `六角螺栓 ${size}`, `Hex Bolt ${size}`, '8.8', 'pcs', (thread * length) / 200]
  }),
)

const rows: Row[] = [
  ['M-1001', '深沟球轴承', 'Ball Bearing', '6309-2RS', 'pcs', 86, { canReturn: true, picture: 'pump-section.svg' }],
  ['M-1002', '机械密封', 'Mechanical Seal', 'MS-45', 'set', 420, { canReturn: true }],
  ['M-1003', '叶轮', 'Impeller', 'CP-200-IM', 'pcs', 1350, { canReturn: true }],
  ['M-1004', '联轴器弹性体', 'Coupling Insert', 'GR-38', 'pcs', 48, { picture: 'alignment.svg' }],
  ['M-1005', 'O 形圈', 'O-Ring', '120×3.55', 'pcs', 3.5, { secondUnitId: unitId('box') }],
  ['M-1006', '骨架油封', 'Shaft Seal', 'TC 45×65×10', 'pcs', 12],
  ['M-1007', '三角带', 'V-Belt', 'SPB-2240', 'pcs', 64],
  ['M-1008', '泵轴', 'Pump Shaft', 'CP-200-SH', 'pcs', 980],
  ['M-2001', '锂基润滑脂', 'Lithium Grease', 'EP2', 'kg', 38, byLot],
  ['M-2002', '液压油', 'Hydraulic Oil', 'HM-46', 'l', 16.5, byLot],
  ['M-2003', '空压机油', 'Compressor Oil', 'SC-46', 'l', 52, byLot],
  ['M-2004', '油滤芯', 'Oil Filter', 'OF-75', 'pcs', 145],
  ['M-2005', '空气滤芯', 'Air Filter', 'AF-75', 'pcs', 210],
  ['M-2006', '液压软管', 'Hydraulic Hose', 'DN16', 'm', 45],
  ['M-3001', '压力变送器', 'Pressure Transmitter', 'PT-16', 'pcs', 760, bySerial],
  ['M-3002', '振动传感器', 'Vibration Sensor', 'VS-20', 'pcs', 540, bySerial],
  ['M-3003', '三相电机', 'Three-Phase Motor', 'YE-132', 'pcs', 3200, bySerial],
  ['M-3004', '柱塞泵', 'Piston Pump', 'PV-140', 'pcs', 8600, bySerial],
  ['M-3005', '交流接触器', 'Contactor', 'AC-32', 'pcs', 118],
  ['M-3006', '控制电缆', 'Control Cable', '4×1.5', 'm', 6.8],
  ['M-3007', '限位开关', 'Limit Switch', 'LS-11', 'pcs', 75],
  ['M-3008', '熔断器', 'Fuse', 'gG 16 A', 'pcs', 4.2],
  ...bolts,
  ['M-3009', '电磁换向阀', 'Solenoid Valve', 'SV-10', 'pcs', 430, { ...byLot, ...bySerial }],
]

/** The id of a seeded material, by its number. */
export const materialId = (number: string) => {
  const at = rows.findIndex((row) => row[0] === number)
  if (at < 0) throw new Error(`No material ${number}`)
  return id('materials', at + 1)
}

export const seedMaterials = (): Material[] =>
  rows.map(([number, zh, en, model, unit, price, more], n) => ({
    id: id('materials', n + 1),
    number,
    name: words(zh, en),
    model,
    inventoryId: id('materialInventories', n + 1),
    unitId: unitId(unit),
    secondUnitId: '',
    lotControlled: false,
    serialControlled: false,
    canReturn: false,
    price,
    picture: '',
    ...more,
  }))
