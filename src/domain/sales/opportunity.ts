/*
 * Carries a sales opportunity from a blank form, or from the lead it grew out of, to the saved
 * record and its closing analysis. Choosing a stage sets the suggested and the expected
 * probability together; a later difference between them demands a written reason, which
 * `opportunityBody` drops once they agree again. The stage's `systemCode` also decides which
 * actions are shown: an open opportunity can be moved on, frozen or terminated, a decided one only
 * analysed, and only once.
 */
import type { Action } from '../action-table'
import type { ContactSelection, LeadContact } from '../customers/contact'
import { hasId } from '../ids'
import { emptyTexts, type Text } from '../texts'
import { baseCurrency, inBaseCurrency, isForeign, positive, type Amount } from './amounts'
import { checksOf } from './checks'
import type { FollowUp, ProductLine, SalesMember } from './entries'
import type { Lead } from './lead'
import type { Texts } from './texts'

/**
 * As for leads, these names are both members of the type and the empty texts of a new form.
 */
const formTexts = [
  'name',
  'typeId',
  'typeName',
  'fromId',
  'fromName',
  'customerNumber',
  'customerName',
  'customerFullName',
  'ownerId',
  'ownerName',
  'organizationId',
  'organizationName',
  'siteId',
  'siteName',
  'description',
  'sourcingTypeId',
  'sourcingTypeName',
  'sourcingTypeNumber',
  'salesStageId',
  'salesStageName',
  'offsetDesc',
  'sourceNote',
  'industryId',
  'industryName',
  'budgetCredibility',
  'exptBiddingDate',
  'exptCloseDate',
  'relationsId',
  'relationsName',
  'importanceId',
  'importanceName',
  'competitionNote',
  'advantage',
  'defect',
  'advice',
  'nextAction',
] as const

/**
 * These start as empty texts like the other form members, and calculations count an empty one as
 * 0. `probability` is kept apart because a new form starts it at the number 0.
 */
const formAmounts = ['oriAmount', 'changeRate', 'targetAmount', 'budget', 'progressRate'] as const

/** Why an opportunity was won or lost. */
export interface Factor {
  id: string
  name?: Text
  selected?: boolean
}

export type OpportunityContact = ContactSelection & { customerId?: Text; showOutlineFlag?: boolean }

/** Members that no page knows travel back with every save. `progressRate` is the probability that its stage suggests. */
export interface Opportunity
  extends
    Texts<
      | (typeof formTexts)[number]
      | 'id'
      | 'number'
      | 'leadId'
      | 'leadName'
      | 'customerId'
      | 'customerType'
      | 'customerTypeName'
      | 'systemCode'
      | 'fromCurrId'
      | 'fromCurrName'
      | 'targetCurrId'
      /** "1" frozen, "2" terminated. */
      | 'tovaStatus'
      | 'result'
      | 'exposition'
      | 'updateTime'
    >,
    Partial<Record<(typeof formAmounts)[number] | 'probability', Amount>> {
  /** The server sends it in every language, the forms in one. */
  budgetCredibilityName?: Text | Record<string, string>
  /**
   * The switch that `focusOf` sets when an importance is chosen.
   */
  focusFollow?: boolean
  concatMans?: OpportunityContact[]
  sales?: SalesMember[]
  products?: ProductLine[]
  /**
   * Shown for a win; `defeatElementsDTOS` is its counterpart for a loss. `analysisOf` picks
   * between the two.
   */
  successElementsDTOS?: Factor[] | null
  defeatElementsDTOS?: Factor[] | null
  salesActivity?: Texts<'marketingId' | 'marketingsName' | 'activityType' | 'marketingsCTime' | 'marketingsCracto'>[]
}

export type LinkedOpportunity = Pick<
  Opportunity,
  'name' | 'typeName' | 'fromName' | 'organizationName' | 'ownerName' | 'salesStageName' | 'systemCode'
>

export interface Stage {
  id: string
  name: string
  description?: Text
  systemCode: string
  /** From 0 to 1. */
  defaultPosibility: number
  amountRequired?: boolean
}

export interface Importance {
  id: string
  name: string
  tova_default_impt?: Text
  tova_lock_impt?: boolean
}

/**
 * The spread comes first so that the members after it replace its empty texts. The customer type
 * starts as `EXISTED`, so `opportunityChecks` asks for a customer until one has been chosen. Both
 * probabilities count as 0 here, so there is no deviation to explain yet.
 */
export const newOpportunity = (): Opportunity => ({
  ...emptyTexts([...formTexts, ...formAmounts]),
  leadId: null,
  customerId: '',
  customerType: 'EXISTED',
  customerTypeName: '存量客户',
  probability: 0,
  fromCurrId: baseCurrency.id,
  fromCurrName: baseCurrency.name,
  targetCurrId: baseCurrency.id,
  budgetCredibilityName: '',
  focusFollow: false,
  concatMans: [],
})

/**
 * The lead's contact id fills both `contactId` and `contactsId`.
 */
const contactOfLead = (contact: LeadContact): OpportunityContact => ({
  contactId: contact.contId,
  contactsId: contact.contId,
  contactFlag: contact.mainContactFlag,
  contactsManName: contact.contactName,
  contactsPhone: contact.contactPhone,
  contactsMail: contact.email,
  contactRoles: contact.contactRole,
  connDescription: contact.description,
  department: contact.department,
  fax: '',
})

/**
 * An id and its name travel together or not at all. Where the lead has no usable id, `hasId`
 * yields false, spreading false adds nothing, and the empty texts of `newOpportunity` remain.
 * Amount, currency and rate are not taken over.
 */
export const opportunityOfLead = (lead: Lead): Opportunity => ({
  ...newOpportunity(),
  leadId: lead.id,
  name: lead.name,
  ...(hasId(lead.ownerId) && { ownerId: lead.ownerId, ownerName: lead.ownerName }),
  ...(hasId(lead.organizationId) && { organizationId: lead.organizationId, organizationName: lead.organizationName }),
  ...(hasId(lead.source) && { fromId: lead.source, fromName: lead.sourceName }),
  ...(hasId(lead.site) && { siteId: lead.site, siteName: lead.siteName }),
  concatMans: (lead.contacts ?? []).map(contactOfLead),
})

/**
 * A decided opportunity can no longer be progressed, frozen or terminated; its analysis is all
 * that may be left to do.
 */
export const isDecided = ({ systemCode }: Opportunity) => systemCode === 'WIN' || systemCode === 'LOSE'

/** How far the expected probability lies above that of the stage. */
export const deviation = ({ probability, progressRate }: Opportunity) =>
  (Number(probability) || 0) - (Number(progressRate) || 0)

/**
 * Meant to be spread over a form. Both probabilities take the stage's default, say 0.3, so the
 * deviation is 0 and the old reason is cleared with it.
 */
export const inStage = (stage: Stage): Opportunity => ({
  salesStageId: stage.id,
  salesStageName: stage.name,
  systemCode: stage.systemCode,
  progressRate: stage.defaultPosibility,
  probability: stage.defaultPosibility,
  offsetDesc: '',
})

/**
 * One shared object: spread it into a form rather than write to it.
 */
export const withoutStage: Opportunity = {
  salesStageId: '',
  salesStageName: '',
  progressRate: 0,
  probability: 0,
  offsetDesc: '',
}

/** What choosing an importance does to the switch "重点跟进". Only a level with a default may lock it. */
export const focusOf = ({ tova_default_impt: preset, tova_lock_impt: locks }: Partial<Importance>) => ({
  focusFollow: preset === 'DFT_IMPT',
  locked: (preset === 'DFT_IMPT' || preset === 'DFT_NON_IMPT') && !!locks,
})

const { when, filled, chosen } = checksOf<Opportunity>('提示')

/**
 * A deviation in either direction needs a reason: 0.5 against 0.3 as much as 0.1 against 0.3. The
 * rate is demanded only once there is an amount to convert, so a foreign currency without an
 * amount passes unless `amountRequired` is set.
 */
export const progressChecks = (amountRequired: boolean) => [
  chosen('salesStageId', '请选择所处阶段'),
  chosen('sourcingTypeId', '请选择客户采购方式'),
  when((form) => deviation(form) && !form.offsetDesc?.trim(), '请输入偏差说明'),
  when((form) => amountRequired && !positive(form.oriAmount), '请输入预估金额'),
  when((form) => isForeign(form.fromCurrId) && positive(form.oriAmount) && !positive(form.changeRate), '请输入汇率'),
  filled('exptBiddingDate', '请选择预计投标/商洽日期'),
  filled('exptCloseDate', '请选择预计签订完结时间'),
  filled('nextAction', '请填写下一步关键行动'),
]

/**
 * `customerType` decides which customer check applies: an existing customer needs an id, a new one
 * a full name. The progress checks come last, so gaps in the basic data stand before gaps in the
 * progress.
 */
export const opportunityChecks = (amountRequired: boolean) => [
  chosen('typeId', '请选择商机类型'),
  filled('name', '请输入商机名称'),
  filled('description', '请填写项目内容（需求、标的）'),
  chosen('fromId', '请选择商机来源'),
  filled('customerType', '请选择客户类型'),
  when((form) => form.customerType === 'EXISTED' && !hasId(form.customerId), '请选择客户'),
  when((form) => form.customerType === 'NEW' && !form.customerFullName?.trim(), '请填写用户名称'),
  chosen('industryId', '请选择客户行业'),
  chosen('ownerId', '请选择责任人'),
  chosen('organizationId', '请选择所属部门'),
  chosen('siteId', '请选择所属区域'),
  ...progressChecks(amountRequired),
]

/**
 * Works on a copy and leaves the form untouched. The reason is kept only while the probabilities
 * differ, and `targetAmount` is always derived anew from amount and rate.
 */
export const opportunityBody = (form: Opportunity): Opportunity => {
  const { rate, base } = inBaseCurrency(form.fromCurrId, form.oriAmount, form.changeRate)
  return { ...form, offsetDesc: deviation(form) ? form.offsetDesc : '', changeRate: rate, targetAmount: base }
}

/**
 * The factors are not demanded; an analysis may consist of the result and its explanation alone.
 */
export const analysisChecks = [filled('result', '请输入最终结果'), filled('exposition', '请输入分析说明')]

/**
 * Every code but `WIN` gets the texts of a loss, so ask `isDecided` first. `as const` keeps
 * `member` a literal, with which the matching list of factors can be read from the record.
 */
export const analysisOf = ({ systemCode }: Opportunity) =>
  systemCode === 'WIN'
    ? ({ title: '赢单分析', heading: '成功因素', none: '暂无成功因素', member: 'successElementsDTOS' } as const)
    : ({ title: '输单分析', heading: '失败因素', none: '暂无失败因素', member: 'defeatElementsDTOS' } as const)

/**
 * Any one of the four is enough, and a factor counts whichever list it stands in. Empty lists and
 * empty texts count as nothing.
 */
export const hasAnalysis = (record: Opportunity) =>
  isDecided(record) &&
  !!(record.result || record.exposition || record.successElementsDTOS?.length || record.defeatElementsDTOS?.length)

export const opportunityActions: Action<Opportunity, 'progress' | 'analyse' | 'hold' | 'terminate'>[] = [
  {
    name: 'progress',
    text: '更新商机进展',
    kind: 'primary',
    icon: 'icon-arrow-right',
    // A cancelled opportunity is not decided, so it loses this action but can still be frozen or
    // terminated.
    shown: (record) => !isDecided(record) && record.systemCode !== 'CANCEL',
  },
  {
    name: 'analyse',
    text: (record) => [analysisOf(record).title],
    kind: 'primary',
    icon: 'icon-plus',
    // Disappears as soon as any part of an analysis has been saved.
    shown: (record) => isDecided(record) && !hasAnalysis(record),
  },
  {
    name: 'hold',
    text: '暂时冻结',
    icon: 'icon-pause',
    // Only the state already reached is hidden: a frozen opportunity can still be terminated, and
    // a terminated one frozen.
    shown: (record) => !isDecided(record) && record.tovaStatus !== '1',
  },
  {
    name: 'terminate',
    text: '终止',
    icon: 'icon-close',
    shown: (record) => !isDecided(record) && record.tovaStatus !== '2',
  },
]

/**
 * Renames the members to those of `FollowUp`, the shape that `timeLineOf` sorts. A missing or null
 * list gives an empty one.
 */
export const followUpsOf = ({ salesActivity }: Opportunity): FollowUp[] =>
  (salesActivity ?? []).map((entry) => ({
    marketId: entry.marketingId,
    marketName: entry.marketingsName,
    marketTypeName: entry.activityType,
    createTime: entry.marketingsCTime,
    principalName: entry.marketingsCracto,
  }))
