import type { Company } from '..'
import { id, words, type Calendar, type Words } from '../values'

/** What every sales record has. Ids of types, sources and the like are rows of the forms of those names. */
interface SalesRecord {
  id: string
  number: string
  name: string
  ownerId: string
  departmentId: string
  updateTime: string
}

export const leadStatuses = {
  FOLLOWING: words('跟进中', 'Being followed'),
  QUALIFIED: words('已转商机', 'Qualified'),
  CLOSED: words('已关闭', 'Closed'),
} satisfies Record<string, Words>

export const salesStages = {
  FOLLOWING: words('方案交流', 'Proposal'),
  PREWIN: words('商务谈判', 'Negotiation'),
  WIN: words('赢单', 'Won'),
  LOSE: words('输单', 'Lost'),
} satisfies Record<string, Words>

export interface Lead extends SalesRecord {
  status: keyof typeof leadStatuses
  typeId: string
  sourceId: string
  areaId: string
  customerId: string
  exptBiddingDate: string
}

export interface Opportunity extends SalesRecord {
  stage: keyof typeof salesStages
  typeId: string
  sourceId: string
  areaId: string
  importanceId: string
  /** The way in which the customer buys. */
  wayId: string
  customerId: string
  /** The lead that it has come of; "0" for none. */
  leadId: string
  focusFollow: boolean
  /** From 0 to 1. */
  probability: number
  exptBiddingDate: string
}

export interface Marketing extends SalesRecord {
  typeId: string
  /** The records that the activity is about, of which one is the main one. */
  related: { businessType: 'tova_leads' | 'tova_opportunities' | 'bd_customer'; id: string; main: boolean }[]
}

export const seedSales = ({ people, customers }: Company, at: Calendar) => {
  const owner = people.find(({ login }) => login === 'sales')!
  const form = (n: number) => id('forms', n)
  const record = (table: string, prefix: string, n: number, name: string): SalesRecord => ({
    id: id(table, n),
    number: `${prefix}${String(n).padStart(5, '0')}`,
    name,
    ownerId: owner.id,
    departmentId: owner.departmentId,
    updateTime: at(-3 * n, '10:30'),
  })
  const prospect = (n: number) => ({
    sourceId: form(441 + (n % 3)),
    areaId: form(431 + ((n - 1) % 3)),
    customerId: customers[(n - 1) * 7]!.id,
    exptBiddingDate: at(15 * n, '00:00'),
  })

  const lead = (n: number, name: string, status: Lead['status']): Lead => ({
    ...record('leads', 'LD', n, name),
    ...prospect(n),
    status,
    typeId: form(451 + (n % 2)),
  })
  const leads = [
    lead(1, '晨湖机械空压站节能改造', 'QUALIFIED'),
    lead(2, '远岭物流堆垛机维保询价', 'FOLLOWING'),
    lead(3, '青禾食品冷却塔更新', 'CLOSED'),
  ]

  const opportunity = (n: number, name: string, stage: Opportunity['stage'], probability: number): Opportunity => ({
    ...record('opportunities', 'OP', n, name),
    ...prospect(n),
    stage,
    probability,
    typeId: form(461 + ((n - 1) % 2)),
    importanceId: form(n === 1 ? 471 : 472),
    wayId: form(501 + (n % 2)),
    leadId: n === 1 ? leads[0]!.id : '0',
    focusFollow: n === 1,
  })
  const opportunities = [
    opportunity(1, '晨湖机械两台变频空压机', 'FOLLOWING', 0.29),
    opportunity(2, '远岭物流三年维保合同', 'PREWIN', 0.8),
    opportunity(3, '青禾食品循环水泵备件', 'WIN', 1),
  ]

  type Kind = Marketing['related'][number]['businessType']
  const marketing = (n: number, name: string, businessType: Kind, about: { id: string }): Marketing => ({
    ...record('marketings', 'MK', n, name),
    typeId: form(510 + n),
    related: [{ businessType, id: about.id, main: true }],
  })
  const marketings = [
    marketing(1, '拜访晨湖机械设备部', 'tova_opportunities', opportunities[0]!),
    marketing(2, '电话确认远岭物流设备清单', 'tova_leads', leads[1]!),
    marketing(3, '预防性维护研讨会', 'bd_customer', customers[14]!),
  ]

  return { leads, opportunities, marketings }
}
