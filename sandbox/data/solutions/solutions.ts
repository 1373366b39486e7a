import type { Company } from '..'
import { id, type Calendar } from '../values'

/** How a work order is to be done. */
export interface Solution {
  id: string
  woId: string
  name: string
  statusText: string
}

/** Work that an outside firm is asked to do. */
export interface OutsourceRequest {
  id: string
  woId: string
  number: string
  name: string
  type: 'single' | 'Sourcing' | 'protocol'
  /** "A" a draft, "B" handed in, "C" approved. */
  status: 'A' | 'B' | 'C'
  personId: string
  createTime: string
}

export const seedSolutions = ({ workOrders, people }: Company, at: Calendar) => {
  const woId = workOrders.find(({ name }) => name === '一号循环水泵轴承异响')!.id
  const asked = { woId, personId: people[0]!.id, createTime: at(0, '09:10') }
  const solutions: Solution[] = [
    { id: id('solutions', 1), woId, name: '更换驱动端轴承并重新对中', statusText: '已审核' },
  ]
  const outsourceRequests: OutsourceRequest[] = [
    { ...asked, id: id('outsourceRequests', 1), number: 'OS0001', name: '泵轴激光熔覆', type: 'single', status: 'A' },
    { ...asked, id: id('outsourceRequests', 2), number: 'OS0002', name: '叶轮动平衡', type: 'protocol', status: 'C' },
  ]
  return { solutions, outsourceRequests }
}
