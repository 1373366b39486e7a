import { hasId } from '../ids'
import { emptyTexts, type Text } from '../texts'
import { positive, type Amount } from './amounts'
import { checksOf } from './checks'
import type { SalesMember } from './entries'
import type { Opportunity } from './opportunity'
import { percentText, type AccountRow, type LeadRow } from './rows'
import { pair, type Texts } from './texts'

/** What an activity can be about; `sort` is the kind's place on the activity's page. */
export const relatedKinds = {
  tova_leads: { name: '线索', kind: 'LEAD', icon: 'card-account-details', sort: 4 },
  tova_opportunities: { name: '商机', kind: 'OPPORTUNITY', icon: 'handshake', sort: 2 },
  tova_bd_customer_inh: { name: '客户', kind: 'ACCOUNT', icon: 'domain', sort: 3 },
} as const

export type BusinessType = keyof typeof relatedKinds

/** A lead, an opportunity or an account that an activity is about. Exactly one of an activity's is the main one. */
export interface MarketingBus extends Texts<'businessName' | 'name' | 'number'> {
  businessId: string
  businessType: BusinessType
  mainBusiness?: boolean
  sales?: SalesMember[]
  showInfo?: Partial<Record<'accountIcon' | 'locationIcon', string>> &
    Texts<'number' | 'account' | 'location' | 'status' | 'datePlaceholder'>
}

export type Participant = { id: string } & Texts<'number' | 'name' | 'picturefield'>

const formTexts = [
  'name',
  'activeTypeId',
  'activeTypeName',
  'description',
  'principalId',
  'principalName',
  'creatorId',
  'creatorName',
  'orgId',
  'orgName',
] as const

/** Members that no page knows travel back with every save. */
export interface Activity extends Texts<
  (typeof formTexts)[number] | 'id' | 'number' | 'feedback' | 'principalPicture'
> {
  cost?: boolean
  costBudget?: Amount
  marketingBus: MarketingBus[]
  marketingPartis?: Participant[] | null
  marketPrins?: Texts<'principalDptName' | 'principalPosition'>[] | null
}

export const newActivity = (): Activity => ({ ...emptyTexts(formTexts), cost: false, costBudget: '', marketingBus: [] })

/** Without costs there is no budget, whatever was typed for one before. */
export const activityBody = (activity: Activity): Activity =>
  activity.cost || !activity.costBudget ? activity : { ...activity, costBudget: '' }

/** The main object first; entries that point nowhere are dropped. */
export const loadedActivity = (activity: Activity): Activity => {
  const place = ({ mainBusiness, businessType }: MarketingBus) =>
    mainBusiness ? 1 : (relatedKinds[businessType]?.sort ?? 3)
  const related = (activity.marketingBus ?? []).filter(({ businessId }) => hasId(businessId))
  return { ...activity, marketingBus: related.sort((one, other) => place(one) - place(other)) }
}

export const relatedKey = ({ businessType, businessId }: MarketingBus) => `${businessType} ${businessId}`

/** A record, or its row in a list. */
type Source = Texts<'id' | 'name' | 'number'> & { sales?: SalesMember[] | null; salesList?: SalesMember[] | null }

const related = (businessType: BusinessType, source: Source, showInfo: MarketingBus['showInfo']): MarketingBus => ({
  businessId: source.id ?? '',
  businessName: source.name,
  businessType,
  name: source.name,
  number: source.number,
  sales: source.sales ?? source.salesList ?? [],
  showInfo,
})

export const relatedLead = (lead: Source & Omit<LeadRow, 'id'>) =>
  related('tova_leads', lead, {
    number: pair(lead.typeName, '-', lead.sourceName),
    account: lead.organizationName,
    accountIcon: 'icon-card-bulleted',
    location: lead.ownerName,
    locationIcon: 'icon-person',
  })

export const relatedOpportunity = (
  opportunity: Source &
    Pick<
      Opportunity,
      'typeName' | 'sourcingTypeName' | 'ownerName' | 'customerName' | 'probability' | 'salesStageName'
    >,
) =>
  related('tova_opportunities', opportunity, {
    number: `${[opportunity.typeName, opportunity.sourcingTypeName].filter(Boolean).join('-')} (${opportunity.ownerName ?? ''})`,
    account: opportunity.customerName,
    accountIcon: 'icon-domain',
    status: percentText(opportunity.probability),
    datePlaceholder: opportunity.salesStageName,
  })

export const relatedAccount = (account: Source & Pick<AccountRow, 'partnerTypeName'>) =>
  related('tova_bd_customer_inh', account, { number: account.partnerTypeName?.zh_CN ?? '' })

/** The sales teams of the related objects as a filter of users, in the server's spelling; empty when they have nobody. */
export const principalFilter = (objects: readonly MarketingBus[]) => {
  const ids = objects
    .flatMap(({ sales }) => sales ?? [])
    .map(({ userId, saleUserId }): Text | undefined => (hasId(userId) ? userId : saleUserId))
    // An entry may come by the page's address: nothing but an id gets into the filter.
    .filter((id) => hasId(id) && /^\w+$/.test(id))
  return ids.length ? ` and id in ${[...new Set(ids)].join(',')}` : ''
}

const { when, filled, chosen } = checksOf<Activity>('提示')

export const activityChecks = [
  chosen('activeTypeId', '请选择活动类型'),
  filled('name', '请输入活动名称'),
  when(({ marketingBus }) => !marketingBus.length, '请选择关联对象'),
  when(({ cost, costBudget }) => cost && !positive(costBudget), '请填写费用预算'),
  chosen('principalId', '请选择负责人'),
  chosen('orgId', '请选择责任部门'),
]
