import type { Company } from '..'
import type { Centre } from '../centres'
import { locatorId, seedStock, storeroomId, type StockPlace } from '../stock/stock'
import { text } from '../texts'
import { id, type Calendar } from '../values'
import { seedMaterialTypes, seedPriceLines, seedReworkParts } from './material-types'
import { materialId, seedMaterials } from './materials'

/** A serial number on a line: one of the books, or one typed without a record, whose id is "". */
export interface LineSerial {
  id: string
  number: string
}

/** What every line names. A line without a material of the master has the `materialId` "0". */
export interface Goods extends StockPlace {
  qty: number
  unitId: string
  serials: LineSerial[]
  /** Where in the asset it is fitted. */
  configuration: string
}

interface Signed {
  personId: string
  createdAt: string
}

interface TaskLine extends Goods, Signed {
  id: string
  woId: string
  woopId: string
  description: string
}

/** What the material form adds to a line. */
interface Entered {
  typeId: string
  /** The name of a line without a material, as it was typed. */
  text: string
  reworkPartId: string
  /** The values of the type's own fields. */
  fields: Record<string, string>
}

/** What a task needs. How much it has got is the sum of its issues. */
export interface Demand extends TaskLine, Entered {
  inputCtl: string
}

export interface Issue extends TaskLine {
  demandId: string
  issueType: 'MANUAL' | 'DIRECT' | 'OUT OF STOCK'
  /** The bill by which it left its storeroom, and the requisition that asked for it; "0" for none. */
  billId: string
  requisitionId: string
}

export interface MaterialReturn extends TaskLine, Entered {
  number: string
  issueId: string
  /** What the storeroom has taken in. */
  receipts: (Signed & { id: string; number: string; qty: number })[]
}

/** Tells the buyers what a task needs; made with every save of the material form. */
export interface DemandApplication extends Signed {
  id: string
  number: string
  demandIds: string[]
}

/** Asks a storeroom to hand out what tasks need. */
export interface Requisition extends Signed {
  id: string
  number: string
  siteId: string
  /** "A" open, "B" partly issued, "C" issued, "D" cancelled. */
  status: 'A' | 'B' | 'C' | 'D'
  lines: (Goods & { id: string; demandId: string })[]
}

/** The material master, the stock, and what tasks have asked for, got and given back. */
export const seedMaterialBooks = (company: Company, centre: Centre, calendar: Calendar) => {
  const materials = seedMaterials()
  const books = seedStock(company, materials, calendar)
  const signed = { personId: company.people[0]!.id, createdAt: calendar.at(-1, '16:10') }
  const [pump, tower, compressor] = ['一号循环水泵轴承异响', '冷却塔风机更换皮带', '一号螺杆空压机换油']

  const line = (taskName: string, number: string, qty: number, storeroom = '', locator = '', lot = '') => {
    const task = company.tasks.find(({ name }) => name === taskName)!
    return {
      ...signed,
      woId: task.woId,
      woopId: task.id,
      materialId: materialId(number),
      qty,
      unitId: materials.find((material) => material.number === number)!.unitId,
      storeroomId: storeroom && storeroomId(storeroom),
      locatorId: locator && locatorId(locator),
      lot,
      serials: [] as LineSerial[],
      configuration: '',
      description: '',
    }
  }
  const entered = (type: number) => ({ typeId: id('materialTypes', type), text: '', reworkPartId: '0', fields: {} })

  const fitted = ['VS-20-0901', 'VS-20-0902', 'VS-20-0903'].map((number, n) => ({ id: id('serials', 901 + n), number }))
  const outOfStock = { materialId: materialId('M-3002'), storeroomId: '', locatorId: '', lot: '' }
  books.serials.push(...fitted.map((serial) => ({ ...serial, ...outOfStock, status: 'D' as const })))

  const demands = [
    {
      ...line(pump, 'M-1001', 5, 'WH-01', 'A-01'),
      description: text('两端轴承一并更换，留一只备用', 'Both ends at once, and one to spare'),
    },
    line(pump, 'M-1002', 1, 'WH-03'),
    line(pump, 'M-2001', 0.5, 'VAN-01', '', 'GR-2406'),
    { ...line(pump, 'M-3002', 3, 'VAN-01'), serials: fitted },
    line(pump, 'M-1005', 4, 'WH-01', 'A-01'),
    line(tower, 'M-1007', 3, 'WH-01', 'A-01'),
    line(compressor, 'M-2003', 18, 'WH-01', 'B-01', 'CO-2410'),
    line('二号螺杆空压机月度保养', 'M-2004', 1, 'WH-01', 'A-01'),
    line('二号螺杆空压机月度保养', 'M-2005', 1, 'WH-01', 'A-01'),
    line('液压机更换密封件', 'M-1006', 6, 'WH-03'),
    line('液压机更换密封件', 'M-2006', 5, 'WH-01', 'A-01'),
    line('液压机更换密封件', 'M-3001', 2, 'WH-01', 'C-01'),
  ].map((each, n): Demand => ({ ...each, ...entered(1), id: id('demands', n + 1), inputCtl: 'INV_TO_WO' }))

  const goodsOf = ({ materialId, qty, unitId, storeroomId, locatorId, lot, serials, configuration }: Goods): Goods =>
    structuredClone({ materialId, qty, unitId, storeroomId, locatorId, lot, serials, configuration })

  const asked: [demand: number, status: Requisition['status']][] = [
    [0, 'B'],
    [5, 'A'],
    [6, 'C'],
  ]
  const requisitions = asked.map(([demand, status], n): Requisition => ({
    ...signed,
    id: id('requisitions', n + 1),
    number: `MR-${1001 + n}`,
    siteId: company.sites[0]!.id,
    status,
    lines: [{ ...goodsOf(demands[demand]!), id: id('requisitionLines', n + 1), demandId: demands[demand]!.id }],
  }))

  const issued: [demand: number, qty: number, requisition?: number][] = [
    [0, 2, 1],
    [2, 0.5],
    [3, 3],
    [6, 18, 3],
    [10, 2],
  ]
  const issues = issued.map(([demand, qty, requisition], n): Issue => {
    const { id: demandId, woId, woopId } = demands[demand]!
    return {
      ...goodsOf(demands[demand]!),
      ...signed,
      id: id('issues', n + 1),
      woId,
      woopId,
      demandId,
      qty,
      description: '',
      issueType: requisition ? 'OUT OF STOCK' : 'DIRECT',
      billId: id('issueBills', n + 1),
      requisitionId: requisition ? id('requisitions', requisition) : '0',
    }
  })

  const materialReturns = [
    {
      ...line(pump, 'M-1003', 1, 'WH-09', 'R-01'),
      description: text('叶片汽蚀，可修复', 'Blades pitted, can be repaired'),
      receipts: [],
    },
    {
      ...line(pump, 'M-1004', 2, 'WH-03'),
      receipts: [{ ...signed, id: id('receipts', 1), number: 'IN-1001', qty: 1 }],
    },
  ].map((each, n): MaterialReturn => ({
    ...each,
    ...entered(11),
    id: id('materialReturns', n + 1),
    number: `RT-${1001 + n}`,
    issueId: '0',
  }))

  const demandApplications: DemandApplication[] = [
    { ...signed, id: id('demandApplications', 1), number: 'DA-1001', demandIds: [demands[0]!.id, demands[1]!.id] },
  ]

  return {
    materials,
    ...books,
    materialTypes: seedMaterialTypes(centre.path !== '/ierp'),
    priceLines: seedPriceLines(),
    reworkParts: seedReworkParts(company.assets),
    demands,
    issues,
    materialReturns,
    demandApplications,
    requisitions,
  }
}
