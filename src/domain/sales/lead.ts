/*
 * Takes a sales lead from blank form to saved record. `newLead` or `loadedLead` supplies the
 * record that a form edits, the checks name what is still missing from it, and `leadBody` derives
 * the rate and base amount for the save. Separately, the status code decides which entries of
 * `leadActions` are shown, and `inStatus` gives the members that put a lead into another status.
 */
import type { Action } from '../action-table'
import type { LeadAddress } from '../customers/address'
import type { LeadContact } from '../customers/contact'
import { emptyTexts } from '../texts'
import { baseCurrency, inBaseCurrency, isForeign, positive, type Amount } from './amounts'
import { checksOf, checksOfPart, salesAddressChecks } from './checks'
import type { FollowUp, ProductLine, SalesMember } from './entries'
import type { Texts } from './texts'

/**
 * Feeds both the type and the blank form: a name added here becomes a member of `Lead` and is
 * handed to `emptyTexts` by `newLead`.
 */
const formTexts = [
  'type',
  'typeName',
  'name',
  'description',
  'source',
  'sourceName',
  'sourceNote',
  'ownerId',
  'ownerName',
  'leadCreatorId',
  'leadCreatorName',
  'organizationId',
  'organizationName',
  'site',
  'siteName',
  'customer',
  'customerIndustry',
  'customerIndustryName',
  'businessClass',
  'businessClassName',
  'purWayName',
  'exptBiddingDate',
] as const

/** Members that no page knows travel back with every save. */
export interface Lead extends Texts<
  | (typeof formTexts)[number]
  | 'id'
  | 'number'
  | 'purWayId'
  | 'currencyId'
  | 'currencyName'
  | 'currencyBaseId'
  | 'ogrSiteName'
  | 'cusIndustry'
  | 'statusCode'
  | 'statusValue'
  | 'updateTime'
> {
  /**
   * Counted in the currency of `currencyId`; `leadBody` derives `budgetBase` from it.
   */
  oriAmount?: Amount
  exchangeRate?: Amount
  /** The amount in the base currency. */
  budgetBase?: Amount
  /** In percent, as is the completion rate. */
  expGrossMargin?: number | null
  completionRate?: number | null
  addresses: LeadAddress[]
  contacts: LeadContact[]
  products?: ProductLine[]
  sales?: SalesMember[]
  markets?: FollowUp[]
  opportunities?: ({ id: string } & Texts<
    'name' | 'typeName' | 'sourceName' | 'orgName' | 'principalName' | 'statusCode' | 'salesStageName'
  >)[]
}

/**
 * Starts in the base currency at rate 1, so the checks on amount and rate stay silent until a
 * foreign currency is chosen. Each call makes its own arrays, so two forms share no list.
 */
export const newLead = (): Lead => ({
  ...emptyTexts(formTexts),
  purWayId: null,
  oriAmount: '',
  currencyId: baseCurrency.id,
  currencyName: baseCurrency.name,
  currencyBaseId: baseCurrency.id,
  exchangeRate: 1,
  budgetBase: 0,
  expGrossMargin: 0,
  completionRate: 0,
  addresses: [],
  contacts: [],
})

/** The server takes no address without a district; "0" is none. */
export const loadedLead = (lead: Lead): Lead => ({
  ...lead,
  addresses: (lead.addresses ?? []).map((address) => ({ ...address, districId: address.districId || '0' })),
  contacts: lead.contacts ?? [],
})

/**
 * Overwrites whatever rate and base amount the form held. In a foreign currency 1234.5 at 0.1234
 * is saved as 152.34; in the base currency the rate becomes 1 and the amount passes through
 * unrounded, even when empty.
 */
export const leadBody = (lead: Lead): Lead => {
  const { rate, base } = inBaseCurrency(lead.currencyId, lead.oriAmount, lead.exchangeRate)
  return { ...lead, exchangeRate: rate, budgetBase: base }
}

const { when, filled, chosen } = checksOf<Lead>('提示')

/**
 * `positive` turns 0 and negative amounts into an empty text, so in a foreign currency those count
 * as missing.
 */
export const leadChecks = [
  chosen('type', '请选择线索类型'),
  filled('name', '请输入线索名称'),
  chosen('source', '请选择线索来源'),
  chosen('ownerId', '请选择负责人'),
  chosen('leadCreatorId', '请选择线索建立人'),
  chosen('organizationId', '请选择业务归属部门'),
  chosen('site', '请选择所属区域'),
  filled('customer', '请填写客户名称'),
  chosen('customerIndustry', '请选择客户行业'),
  when((lead) => isForeign(lead.currencyId) && !positive(lead.oriAmount), '请输入预计成交金额'),
  when((lead) => isForeign(lead.currencyId) && !positive(lead.exchangeRate), '请输入汇率'),
  chosen('purWayId', '请选择预计采购方式'),
  filled('exptBiddingDate', '请选择预计投标/商洽日期'),
]

/** Further addresses have been checked in their sheet. */
export const newLeadChecks = [
  ...leadChecks,
  ...checksOfPart(salesAddressChecks(), (lead: Lead) => lead.addresses[0] ?? {}),
]

/**
 * The keys also make up `LeadStatus`.
 */
const statusTexts = { FOLLOWING: '跟进中', HOLD: '暂停', CANCELED: '已取消', QUALIFIED: '已证实' }
export type LeadStatus = keyof typeof statusTexts

export const inStatus = (statusCode: LeadStatus) => ({ statusCode, statusValue: statusTexts[statusCode] })

/**
 * The cast only satisfies `includes`: a code that is empty or unknown matches no status, so such a
 * lead is offered no action.
 */
const is =
  (...statuses: LeadStatus[]) =>
  ({ statusCode }: Lead) =>
    statuses.includes(statusCode as LeadStatus)

/** Each is named after the status that it leads to. */
export const leadActions: Action<Lead, LeadStatus>[] = [
  { name: 'FOLLOWING', text: '继续跟进', kind: 'primary', icon: 'icon-play', shown: is('HOLD') },
  { name: 'QUALIFIED', text: '证实为商机', kind: 'primary', icon: 'icon-handshake', shown: is('FOLLOWING') },
  { name: 'QUALIFIED', text: '证实为商机', icon: 'icon-handshake', shown: is('HOLD') },
  { name: 'HOLD', text: '暂时冻结', icon: 'icon-pause', shown: is('FOLLOWING') },
  { name: 'CANCELED', text: '终止', icon: 'icon-close', shown: is('FOLLOWING', 'HOLD') },
]
