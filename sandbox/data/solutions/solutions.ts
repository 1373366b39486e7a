import type { Company } from '..'
import { id, words, type Calendar } from '../values'

export type Line = Record<string, unknown>

export const solutionStatuses = {
  SUBMITTED: words('待确认', 'Submitted'),
  APPROVED: words('已审核', 'Approved'),
  REJECTED: words('已拒绝', 'Rejected'),
}

/** How a work order or a request is to be dealt with. */
export interface Solution {
  id: string
  /** The work order or the request; "0" for none. */
  sourceId: string
  name: string
  status: keyof typeof solutionStatuses
  totalAmount: number
  wsInvMaterialData: Line[]
  wsOutMaterialData: Line[]
  wsServiceOtherData: Line[]
  /** All else that was posted with it, or with its rejection. */
  more?: Line
}

/** Work that an outside firm is asked to do. */
export interface OutsourceRequest extends Partial<
  Record<'dignosis' | 'contractId' | 'supplierId' | 'sourcingNotes', string>
> {
  id: string
  /** The work order or the request. */
  sourceId: string
  number: string
  name: string
  type: string
  /** "A" a draft, "B" handed in, "C" approved. */
  status: 'A' | 'B' | 'C'
  personId: string
  createTime: string
  entryList: Line[]
}

/** What the company has changed on the form of a solution. */
export const solutionFields = [{ fieldLogo: 'dignosis', fieldVisible: 'Visible', tips: '故障的现象和判断的原因' }]

export const seedSolutions = ({ workOrders, requests, people }: Company, at: Calendar) => {
  const pump = workOrders.find(({ name }) => name === '一号循环水泵轴承异响')!.id
  const meter = requests.find(({ name }) => name === '二号空压机加装流量计')!.id
  const solutions: Solution[] = [
    {
      id: id('solutions', 1),
      sourceId: pump,
      name: '更换驱动端轴承并重新对中',
      status: 'APPROVED',
      totalAmount: 532,
      wsInvMaterialData: [
        { itemName: '深沟球轴承', itemNumber: 'M-1001', qty: 2, uomName: '个', price: 86, totalAmount: 172 },
      ],
      wsOutMaterialData: [],
      wsServiceOtherData: [{ serviceItemName: '激光对中', totalAmount: 360 }],
    },
    {
      id: id('solutions', 2),
      sourceId: meter,
      name: '插入式热式流量计，带压开孔',
      status: 'SUBMITTED',
      totalAmount: 5712.6,
      wsInvMaterialData: [
        { itemName: 'O 形圈', itemNumber: 'M-1005', qty: 3, uomName: '个', price: 4.2, totalAmount: 12.6 },
      ],
      wsOutMaterialData: [{ itemName: '热式气体流量计 DN80', totalAmount: 4800 }],
      wsServiceOtherData: [{ serviceItemName: '带压开孔', totalAmount: 900 }],
    },
  ]
  const asked = { sourceId: pump, personId: people[0]!.id, createTime: at(0, '09:10') }
  const entryList = [
    {
      entryType: 'service',
      serviceItemName: '动平衡',
      serviceName: '两面平衡',
      serviceWorkload: '1',
      serviceAmount: '1200',
    },
  ]
  const outsourceRequests: OutsourceRequest[] = [
    {
      ...asked,
      id: id('outsourceRequests', 1),
      number: 'OS0001',
      name: '泵轴激光熔覆',
      type: 'single',
      status: 'A',
      entryList: [],
    },
    {
      ...asked,
      id: id('outsourceRequests', 2),
      number: 'OS0002',
      name: '叶轮动平衡',
      type: 'protocol',
      status: 'C',
      entryList,
    },
  ]
  return { solutions, outsourceRequests }
}
