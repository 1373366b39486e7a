import type { Company } from '..'
import { id, words, type Words } from '../values'
import { materialId } from './materials'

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
}

type Draft = Pick<BomLine, 'type'> & Partial<BomLine> & { below?: Draft[] }

const node = (zh: string, en: string, ...below: Draft[]): Draft => ({ type: 'NODE', name: words(zh, en), below })

const item = (number: string, quantity = 1, serialText = ''): Draft => ({
  type: 'ITEM',
  materialId: materialId(number),
  quantity,
  serialText,
})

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
    item('M-1005', 4),
  ),
  node('驱动端', 'Drive End', motor, item('M-1004')),
  item('M-3001', 1, 'PT16-2203'),
  item('M-2001', 0.5),
]

const compressor = [
  node('主机', 'Air End', item('M-1001', 4), item('M-1006', 2), item('M-1007', 3)),
  node('过滤系统', 'Filters', item('M-2004'), item('M-2005')),
  motor,
  item('M-2003', 40),
]

export const seedBoms = ({ assets }: Company) => {
  const asset = (number: string) => assets.find((each) => each.number === number)!
  const part = (number: string, ...below: Draft[]): Draft => ({ type: 'PART', assetId: asset(number).id, below })
  const press = [
    node(
      '液压系统',
      'Hydraulics',
      part('A-1002', item('M-3004', 1, 'PV140-0871')),
      item('M-2006', 12),
      item('M-1005', 8),
    ),
    node('电气系统', 'Electrics', part('A-1003'), item('M-3005', 3), item('M-3007', 2)),
    item('M-2002', 600),
  ]

  const boms: Bom[] = []
  const bomLines: BomLine[] = []
  const addLines = (bomId: string, parentId: string, drafts: Draft[]) => {
    for (const { below = [], ...draft } of drafts) {
      const lineId = id('bomLines', bomLines.length + 1)
      bomLines.push({ id: lineId, bomId, parentId, quantity: 1, serialText: '', assembled: true, ...draft })
      addLines(bomId, lineId, below)
    }
  }
  const add = (name: Words, assetId: string, drafts: Draft[]) => {
    const bomId = id('boms', boms.length + 1)
    boms.push({ id: bomId, name, assetId })
    addLines(bomId, '0', drafts)
  }

  add(motor.name!, '0', motorLines)
  const byAsset = { 'A-1001': press, 'A-2001': compressor, 'A-2002': compressor, 'A-2003': pump, 'A-2004': pump }
  for (const [number, drafts] of Object.entries(byAsset)) {
    const { id, name } = asset(number)
    add(words(`${name.zh_CN} BOM`, `BOM of ${name.en_US}`), id, drafts)
  }
  return { boms, bomLines }
}
