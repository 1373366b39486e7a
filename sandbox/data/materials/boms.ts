import type { Company } from '..'
import type { Asset } from '../objects/places'
import { id, nextId, words, type Words } from '../values'
import { materialId } from './materials'
import type { Goods } from './task-materials'

/** A bill of materials: of an asset, or of a sub-assembly that other bills name. */
export interface Bom {
  id: string
  name: Words
  /** "0" for a sub-assembly. */
  assetId: string
}

export interface BomLine {
  id: string
  bomId: string
  /** "0" at the top level. */
  parentId: string
  type: 'NODE' | 'PART' | 'ITEM' | 'BOM'
  /** The name of the position; without it the line goes by its material or asset. */
  name?: Words
  materialId?: string
  /** The component of a "PART" line. */
  assetId?: string
  /** The bill that a "BOM" line stands for. */
  subBomId?: string
  quantity: number
  serialText: string
  assembled: boolean
  /** The assembly task that has installed it. */
  taskId?: string
  /** What its install has taken out of stock. */
  taken?: Goods
}

type Draft = Pick<BomLine, 'type'> & Partial<BomLine> & { below?: Draft[] }

const node = (zh: string, en: string, ...below: Draft[]): Draft => ({ type: 'NODE', name: words(zh, en), below })

const item = (number: string, quantity = 1, serialText = ''): Draft => ({
  type: 'ITEM',
  materialId: materialId(number),
  quantity,
  serialText,
})

// Of what a bill lists, one piece is issued at a time: oil, grease and O-rings stay out of it.
const motorLines = [item('M-1001', 2), item('M-1006', 2)]

const motor: Draft = {
  type: 'BOM',
  name: words('电机总成', 'Motor Assembly'),
  materialId: materialId('M-3003'),
  subBomId: id('boms', 1),
  below: motorLines,
}

const pump = [
  node(
    '泵体',
    'Pump Body',
    node('转子部件', 'Rotor', item('M-1003'), item('M-1008'), item('M-1001', 2)),
    item('M-1002'),
  ),
  node('驱动端', 'Drive End', motor, item('M-1004')),
  item('M-3001', 1, 'PT16-2203'),
]

const compressor = [
  node('主机', 'Air End', item('M-1001', 4), item('M-1006', 2), item('M-1007', 3)),
  node('过滤系统', 'Filters', item('M-2004'), item('M-2005')),
  motor,
]

const vacant = (draft: Draft, name?: Words): Draft => ({ ...draft, assembled: false, ...(name && { name }) })

/** The bill of whatever is assembled without one of its own: nothing is installed yet. */
export const toAssemble = [
  vacant(item('M-1001'), words('前轴承', 'Front Bearing')),
  vacant(item('M-1001'), words('后轴承', 'Rear Bearing')),
  vacant(node('电气部分', 'Electrics', vacant(item('M-3002')), vacant(item('M-3005', 2)))),
  vacant({ type: 'PART' }, words('辅助泵', 'Auxiliary Pump')),
]

interface Bills {
  boms: Bom[]
  bomLines: BomLine[]
}

const addLines = (bills: Bills, bomId: string, parentId: string, drafts: Draft[]) => {
  for (const { below = [], ...draft } of drafts) {
    const lineId = nextId('bomLines', bills.bomLines)
    bills.bomLines.push({ id: lineId, bomId, parentId, quantity: 1, serialText: '', assembled: true, ...draft })
    addLines(bills, bomId, lineId, below)
  }
}

/** Gives an asset its bill, and answers with the id of that. */
export const addBom = (bills: Bills, { id: assetId, name }: Asset, drafts: Draft[]) => {
  const bomId = nextId('boms', bills.boms)
  bills.boms.push({ id: bomId, name: words(`${name.zh_CN} BOM`, `BOM of ${name.en_US}`), assetId })
  addLines(bills, bomId, '0', drafts)
  return bomId
}

export const seedBoms = ({ assets }: Company) => {
  const asset = (number: string) => assets.find((each) => each.number === number)!
  const part = (number: string, ...below: Draft[]): Draft => ({ type: 'PART', assetId: asset(number).id, below })
  const press = [
    node('液压系统', 'Hydraulics', part('A-1002', item('M-3004', 1, 'PV140-0871'))),
    node('电气系统', 'Electrics', part('A-1003'), item('M-3005', 3), item('M-3007', 2)),
  ]

  const bills: Bills = { boms: [{ id: motor.subBomId!, name: motor.name!, assetId: '0' }], bomLines: [] }
  addLines(bills, motor.subBomId!, '0', motorLines)
  const byAsset = { 'A-1001': press, 'A-2001': compressor, 'A-2002': compressor, 'A-2003': pump, 'A-2004': pump }
  for (const [number, drafts] of Object.entries(byAsset)) addBom(bills, asset(number), drafts)
  addBom(bills, asset('A-4001'), [...toAssemble, { ...motor, below: [] }])
  return bills
}
