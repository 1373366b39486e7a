import type { Company } from '..'
import { materialId, type Material } from '../materials/materials'
import { id, words, type Calendar, type Words } from '../values'

export interface Storeroom {
  id: string
  number: string
  name: Words
  /** A store of the plant, the stock that one person carries, or where old parts go. */
  kind: 'MAIN' | 'CARRIED' | 'OLD_PARTS'
  /** Who carries it; "0" for a store of the plant. */
  keeperId: string
  /** The work centre whose own store it is; "0" for none. */
  workCentreId: string
  hasLocators: boolean
}

export interface Locator {
  id: string
  storeroomId: string
  number: string
  name: Words
}

/** Where something lies. Locator and lot are "" where there is none. */
export interface StockPlace {
  materialId: string
  storeroomId: string
  locatorId: string
  lot: string
}

export interface Stock extends StockPlace {
  id: string
  qty: number
  /** Promised to others: on hand, but not available. */
  reserved: number
  releaseDate: string
}

export interface Serial extends StockPlace {
  id: string
  number: string
  /** "B" lies in stock, "D" has been issued. */
  status: 'B' | 'D'
}

const storeroomRows: [number: string, name: Words, kind: Storeroom['kind'], keeper?: string][] = [
  ['WH-01', words('中心备件库', 'Central Spares Store'), 'MAIN'],
  ['WH-02', words('二厂备件库', 'Plant 2 Store'), 'MAIN'],
  ['WH-03', words('机修班组库', 'Mechanical Crew Store'), 'MAIN'],
  ['WH-09', words('旧件回收库', 'Used Parts Store'), 'OLD_PARTS'],
  ['VAN-01', words('李伟的服务车', "Wei Li's Van"), 'CARRIED', 'E0001'],
  ['VAN-02', words('赵强的服务车', "Qiang Zhao's Van"), 'CARRIED', 'E0005'],
  ['BOX-02', words('赵强的工具箱', "Qiang Zhao's Toolbox"), 'CARRIED', 'E0005'],
  ['VAN-03', words('王芳的服务车', "Fang Wang's Van"), 'CARRIED', 'E0007'],
]

const locatorRows: [number: string, storeroom: string, name: Words][] = [
  ['A-01', 'WH-01', words('机械件货架', 'Mechanical Rack')],
  ['B-01', 'WH-01', words('油品区', 'Lubricants Bay')],
  ['C-01', 'WH-01', words('电气件货架', 'Electrical Rack')],
  ['R-01', 'WH-09', words('待修区', 'Awaiting Repair')],
  ['R-02', 'WH-09', words('待报废区', 'Awaiting Scrapping')],
  ['V-01', 'VAN-02', words('左侧抽屉', 'Left Drawer')],
  ['V-02', 'VAN-02', words('后备箱', 'Boot')],
  ['D-01', 'WH-01', words('液压阀货架', 'Valve Rack')],
]

/** The ids of seeded storerooms and locators, by their numbers. */
export const storeroomId = (number: string) => id('storerooms', storeroomRows.findIndex((row) => row[0] === number) + 1)
export const locatorId = (number: string) => id('locators', locatorRows.findIndex((row) => row[0] === number) + 1)

/** What lies in a storeroom or locator: the material, how much, and of which lot. */
type Holding = [material: string, qty: number, lot?: string, reserved?: number]

const holdings = (materials: Material[]): Record<string, Holding[]> => {
  const bolts = materials.filter(({ number }) => number.startsWith('M-9'))
  return {
    'A-01': [
      ['M-1001', 24, '', 4],
      ['M-1003', 2],
      ['M-1004', 16],
      ['M-1005', 300],
      ['M-1006', 40],
      ['M-1007', 18],
      ['M-2004', 12, '', 2],
      ['M-2005', 9],
      ['M-2006', 85.5],
    ],
    'B-01': [
      ['M-2001', 36, 'GR-2406'],
      ['M-2001', 54, 'GR-2411'],
      ['M-2002', 600, 'HO-2409', 200],
      ['M-2003', 120, 'CO-2410'],
    ],
    'C-01': [
      ['M-3001', 3],
      ['M-3002', 2],
      ['M-3003', 1],
      ['M-3004', 1],
      ['M-3005', 14],
      ['M-3006', 500],
      ['M-3007', 10],
    ],
    'WH-02': [
      ['M-1001', 6],
      ['M-1002', 5],
      ['M-2002', 200, 'HO-2403'],
      ['M-3008', 60],
    ],
    'WH-03': [
      ['M-1001', 4],
      ['M-1002', 20],
      ['M-1006', 10],
      ['M-2001', 5, 'GR-2406'],
    ],
    'R-01': [
      ['M-1003', 1],
      ['M-1002', 2],
    ],
    'VAN-01': [
      ['M-1001', 6, '', 1],
      ['M-1004', 4],
      ['M-1005', 30],
      ['M-1006', 5],
      ['M-1007', 2],
      ['M-2001', 2.5, 'GR-2406'],
      ['M-2001', 4, 'GR-2411'],
      ['M-2002', 20, 'HO-2409'],
      ['M-2004', 2],
      ['M-2006', 6],
      ['M-3001', 3],
      ['M-3002', 2],
      ['M-3005', 2],
      ['M-3006', 25],
      ['M-3007', 3],
      ['M-3008', 12],
      ...bolts.map(({ number }): Holding => [number, 20]),
    ],
    'V-01': [
      ['M-1001', 2],
      ['M-3008', 8],
    ],
    'V-02': [
      ['M-1001', 3],
      ['M-2002', 10, 'HO-2403'],
    ],
    'BOX-02': [['M-1005', 12]],
    'VAN-03': [
      ['M-1002', 1],
      ['M-1004', 6],
      ['M-3002', 1],
    ],
    'D-01': [
      ['M-3009', 3, 'SV-2408', 1],
      ['M-3009', 2, 'SV-2412'],
    ],
  }
}

export const seedStock = ({ people, workCentres }: Company, materials: Material[], { at }: Calendar) => {
  const crews: Record<string, string> = { 'WH-02': 'WC-P2', 'WH-03': 'WC-ME' }
  const storerooms = storeroomRows.map(([number, name, kind, keeper]): Storeroom => ({
    id: storeroomId(number),
    number,
    name,
    kind,
    keeperId: people.find((person) => person.number === keeper)?.id ?? '0',
    workCentreId: workCentres.find((centre) => centre.number === crews[number])?.id ?? '0',
    hasLocators: locatorRows.some((row) => row[1] === number),
  }))
  const locators = locatorRows.map(([number, storeroom, name]): Locator => ({
    id: locatorId(number),
    storeroomId: storeroomId(storeroom),
    number,
    name,
  }))

  const stock: Stock[] = []
  const serials: Serial[] = []
  for (const [where, held] of Object.entries(holdings(materials))) {
    const locator = locators.find(({ number }) => number === where)
    for (const [number, qty, lot = '', reserved = 0] of held) {
      const place = {
        materialId: materialId(number),
        storeroomId: locator?.storeroomId ?? storeroomId(where),
        locatorId: locator?.id ?? '',
        lot,
      }
      const releaseDate = at(-400 + stock.length * 3, '00:00')
      stock.push({ ...place, id: id('stock', stock.length + 1), qty, reserved, releaseDate })
      const { serialControlled, model } = materials.find((material) => material.number === number)!
      for (let piece = 0; serialControlled && piece < qty; piece++) {
        const n = serials.length + 1
        serials.push({ ...place, id: id('serials', n), number: `${model}-${1000 + n}`, status: 'B' })
      }
    }
  }

  return {
    storerooms,
    locators,
    stock,
    serials,
    /** How many lot and serial numbers the server has made up. */
    numbersDrawn: { count: 0 },
    /** Who works with the newer stock module; all others meet the classic rows of the material form. */
    newInventoryUsers: people.filter(({ login }) => login === 'tech').map((person) => person.id),
  }
}
