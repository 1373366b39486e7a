/*
 * Seeds two worked solutions, one for the pump order and one for the flow meter request, along
 * with two requests to outside firms that both hang on the pump order. `seedSolutions` looks up
 * its source records by name in the company it is given, so work orders, requests and people must
 * be seeded first. Material and service lines stay loose records, and nothing here checks their
 * members.
 */
import type { Company } from '..'
import { text } from '../texts'
import { id, words, type Calendar } from '../values'

export type Line = Record<string, unknown>

/**
 * The keys are the values that `Solution.status` may take, so a status added here widens that type
 * too.
 */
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
  /**
   * Stored, not computed, so it must be kept equal to the sum of the lines. For the pump, 2 × 86 =
   * 172 for bearings plus 360 for alignment gives 532; for the meter, 12.6 + 4800 + 900 gives
   * 5712.6.
   */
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
  /**
   * The seeded entry holds its workload and amount as strings, unlike the numeric amounts in the
   * lines of a solution.
   */
  entryList: Line[]
}

/** What the company has changed on the form of a solution. */
export const solutionFields = [
  { fieldLogo: 'dignosis', fieldVisible: 'Visible', tips: text('故障的现象和判断的原因', 'What is wrong, and why') },
]

export const seedSolutions = ({ workOrders, requests, people }: Company, { past }: Calendar) => {
  // Matched on the Chinese name: if the order or the request is renamed, `find` yields undefined
  // and reading `id` throws here.
  const pump = workOrders.find(({ name }) => name === '一号循环水泵轴承异响')!.id
  const meter = requests.find(({ name }) => name === '二号空压机加装流量计')!.id
  const solutions: Solution[] = [
    {
      id: id('solutions', 1),
      sourceId: pump,
      name: text('更换驱动端轴承并重新对中', 'New bearings at the drive end, then alignment'),
      status: 'APPROVED',
      totalAmount: 532,
      wsInvMaterialData: [
        {
          itemName: text('深沟球轴承', 'Ball Bearing'),
          itemNumber: 'M-1001',
          qty: 2,
          uomName: text('个', 'Piece'),
          price: 86,
          totalAmount: 172,
        },
      ],
      wsOutMaterialData: [],
      wsServiceOtherData: [{ serviceItemName: text('激光对中', 'Laser alignment'), totalAmount: 360 }],
    },
    {
      id: id('solutions', 2),
      sourceId: meter,
      name: text('插入式热式流量计，带压开孔', 'Thermal flow meter, fitted under pressure'),
      status: 'SUBMITTED',
      totalAmount: 5712.6,
      wsInvMaterialData: [
        {
          itemName: text('O 形圈', 'O-Ring'),
          itemNumber: 'M-1005',
          qty: 3,
          uomName: text('个', 'Piece'),
          price: 4.2,
          totalAmount: 12.6,
        },
      ],
      wsOutMaterialData: [{ itemName: text('热式气体流量计 DN80', 'Thermal gas flow meter DN80'), totalAmount: 4800 }],
      wsServiceOtherData: [{ serviceItemName: text('带压开孔', 'Tapping under pressure'), totalAmount: 900 }],
    },
  ]
  // Spread first into both requests, so they share source, person and time, while the members
  // written after it stay their own.
  const asked = { sourceId: pump, personId: people[0]!.id, createTime: past(0, '09:10') }
  const entryList = [
    {
      entryType: 'service',
      serviceItemName: text('动平衡', 'Balancing'),
      serviceName: text('两面平衡', 'In two planes'),
      serviceWorkload: '1',
      serviceAmount: '1200',
    },
  ]
  const outsourceRequests: OutsourceRequest[] = [
    {
      ...asked,
      id: id('outsourceRequests', 1),
      number: 'OS0001',
      name: text('泵轴激光熔覆', 'Laser cladding of the pump shaft'),
      type: 'single',
      status: 'A',
      entryList: [],
    },
    {
      ...asked,
      id: id('outsourceRequests', 2),
      number: 'OS0002',
      name: text('叶轮动平衡', 'Balancing of the impeller'),
      type: 'protocol',
      status: 'C',
      entryList,
    },
  ]
  return { solutions, outsourceRequests }
}
