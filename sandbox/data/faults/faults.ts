import type { Company } from '..'
import { text } from '../texts'
import { id } from '../values'
import { seedFailureSets, type FailureSet } from './failure-sets'
import { seedFaultTemplates } from './templates'

export const faultTypes = ['part', 'risk', 'cause', 'remedy'] as const

/** What a fault keeps as it was sent. */
export const faultTexts = [
  ...faultTypes.map((type) => `${type}Manual` as const),
  ...(['description', 'failureReason', 'duty', 'extend1', 'extend2', 'extend3'] as const),
  ...(['remarks1', 'remarks2', 'remarks3', 'bomLineId', 'bomLineName', 'bomId', 'bomName'] as const),
]

/** A fault of a work order or of a request; the other's id is "0". Of each type it names the lowest chosen node. */
export type Fault = {
  id: string
  woId: string
  srId: string
  assetId: string
  /** "SR": taken over from the request. */
  source: 'Manual' | 'SR'
} & Partial<Record<`${(typeof faultTypes)[number]}Id` | (typeof faultTexts)[number], string>>

export const failureSetFor = (sets: FailureSet[], assetNumber = '') =>
  sets.find(({ assetNumbers }) => assetNumbers.includes(assetNumber)) ??
  sets.find(({ assetNumbers }) => !assetNumbers.length)

/** Words in the name of an order or a request, and the part, symptom, cause and remedy that they stand for. */
const signs: [RegExp, string[]][] = [
  [/漏/, ['密封件', '泄漏', '老化', '更换部件']],
  [/异响|噪声/, ['轴承', '异响', '润滑不足', '补充润滑脂']],
  [/振动/, ['轴承', '振动大', '紧固件松动', '紧固']],
  [/温/, ['轴承', '过热', '润滑不足', '补充润滑脂']],
  [/松动|流量计/, ['传感器', '无信号', '紧固件松动', '紧固']],
]

export const seedFaults = ({ workOrders, workOrderTypes, requests }: Company) => {
  const { failureSets, failureNodes } = seedFailureSets()

  /** Down to the symptom while the work is open; where the name says nothing, the symptom is not described. */
  const chain = (name: string, solved: boolean): Partial<Fault> => {
    const names = signs.find(([sign]) => sign.test(name))?.[1]
    if (!names) return { riskManual: text('未详细描述的故障', 'Fault without a description') }
    let above = '0'
    return Object.fromEntries(
      names.slice(0, solved ? 4 : 2).map((text, at) => {
        above = failureNodes.find(({ parentId, name }) => parentId === above && name.zh_CN === text)!.id
        return [`${faultTypes[at]}Id`, above]
      }),
    )
  }

  const repair = workOrderTypes.find(({ number }) => number === 'REPAIR')!
  const ofOrders = workOrders
    .filter(({ typeId }) => typeId === repair.id)
    .map(({ id, assetId, name, status }) => ({ woId: id, srId: '0', assetId, ...chain(name, status === 'CLOSED') }))
  const ofRequests = requests
    .filter(({ name }) => signs.some(([sign]) => sign.test(name)))
    .map(({ id, assetId, name }) => ({ woId: '0', srId: id, assetId, ...chain(name, false) }))

  return {
    failureSets,
    failureNodes,
    faultTemplates: seedFaultTemplates(),
    faults: [...ofOrders, ...ofRequests].map((fault, n): Fault => ({
      ...fault,
      id: id('faults', n + 1),
      source: 'Manual',
    })),
  }
}
