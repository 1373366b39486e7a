import { timeZoneDateFilter } from '@/core/formats'
import type { ContactRow } from '@/domain/customers/contact'
import { percentText, type AccountRow, type LeadRow, type MarketingRow, type OpportunityRow } from '@/domain/sales/rows'
import type ListLine from '../lines/ListLine.vue'

/** How the sales records read on a list line. */

export type SalesLine = InstanceType<typeof ListLine>['$props']
type Part = string | null | undefined

const joined = (...parts: Part[]) => parts.filter(Boolean).join(' / ')

/** Nothing unless both are there. */
const pair = (one: Part, between: string, other: Part) => (one && other ? one + between + other : '')

export const foundLeadLine = (row: LeadRow): SalesLine => ({
  icon: 'card-account-details',
  name: row.name,
  status: row.statusValue === 'null' ? '' : row.statusValue,
  statusClass: row.statusCode,
  number: pair(row.typeName, '-', row.sourceName),
  probability: timeZoneDateFilter(row.exptBiddingDate),
  account: row.organizationName,
  accountIcon: 'icon-card-bulleted',
  location: row.ownerName,
  locationIcon: 'icon-person',
})

export const foundOpportunityLine = (row: OpportunityRow): SalesLine => ({
  icon: 'handshake',
  name: row.name,
  isImportant: row.focusFollow,
  importanceName: row.importanceName,
  status: row.salesStage,
  statusClass: row.systemCode,
  number: joined(row.oppoType, row.oppoSource),
  account: joined(row.areaName, row.principal, row.organizationName),
  accountIcon: '',
  fourthLine: joined(row.wayName, row.exptBiddingDate?.split(' ')[0]),
  probability: percentText(row.probability),
})

export const contactLine = (row: ContactRow): SalesLine => ({
  icon: 'clipboard-account',
  name: row.name,
  number: pair(row.department, ' / ', row.contactRoles),
  account: row.customerName,
  accountIcon: 'icon-domain',
})

export const accountLine = (row: AccountRow): SalesLine => ({
  icon: 'domain',
  name: row.name,
  number: row.partnerTypeName?.zh_CN,
})

const businessIcons: Record<string, string> = {
  tova_leads: 'icon-card-account-details',
  tova_opportunities: 'icon-handshake',
}

export const marketingLine = (row: MarketingRow): SalesLine => {
  const main = row.marketingBus?.find(({ mainBusiness }) => mainBusiness)
  return {
    icon: 'coffee',
    name: row.name,
    number: row.activeTypeName,
    account: main?.businessName,
    accountIcon: businessIcons[main?.businessType ?? ''] ?? 'icon-account-switch-outline',
  }
}
