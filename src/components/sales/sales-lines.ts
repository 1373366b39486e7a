/*
 * Maps sales rows to the props of ListLine and neither loads nor keeps anything. Two of the lines
 * spread another line and then override some of its fields, so a change to the lead line or to the
 * found opportunity line also reaches its variant. The spread has to come first, or it would undo
 * the overrides.
 */
import type ListLine from '@/components/common/lines/ListLine.vue'
import { timeZoneDateFilter } from '@/core/formats'
import type { ContactRow } from '@/domain/customers/contact'
import { relatedKinds, type MarketingBus } from '@/domain/sales/activity'
import type { LinkedOpportunity } from '@/domain/sales/opportunity'
import { percentText, type AccountRow, type LeadRow, type MarketingRow, type OpportunityRow } from '@/domain/sales/rows'
import { pair } from '@/domain/sales/texts'
import { joined } from '@/domain/texts'

/** How the sales records read on a list line. */

export type SalesLine = InstanceType<typeof ListLine>['$props']

/**
 * A status that arrives as the text "null" is blanked; a real null or undefined passes through as
 * it is.
 */
export const leadLine = (row: LeadRow): SalesLine => ({
  icon: 'card-account-details',
  name: row.name,
  status: row.statusValue === 'null' ? '' : row.statusValue,
  statusClass: row.statusCode,
  number: pair(row.typeName, '-', row.sourceName),
  account: row.organizationName,
  accountIcon: 'icon-card-bulleted',
  location: row.ownerName,
  locationIcon: 'icon-person',
})

/**
 * The `probability` slot carries the formatted bidding date here, not a percentage.
 */
export const foundLeadLine = (row: LeadRow): SalesLine => ({
  ...leadLine(row),
  probability: timeZoneDateFilter(row.exptBiddingDate),
})

/**
 * The date is cut at its first space, so "2024-05-01 08:00:00" shows as "2024-05-01".
 * listedOpportunityLine replaces `number` and `fourthLine`, so a change to those two doesn't show
 * there.
 */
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

/** In its own list the second line ends with the badge of the bidding date. */
export const listedOpportunityLine = (row: OpportunityRow): SalesLine => ({
  ...foundOpportunityLine(row),
  number: joined(row.oppoType, row.wayName) + (row.exptBiddingDate ? ' / ' : ''),
  fourthLine: joined(row.oppoSource, row.sourceNote),
})

/** An opportunity on the page of a record that it belongs to. */
export const linkedOpportunityLine = (row: LinkedOpportunity): SalesLine => ({
  icon: 'handshake',
  name: row.name,
  status: row.salesStageName,
  namesStatus: true,
  statusClass: row.systemCode,
  number: joined(row.typeName, row.fromName),
  account: joined(row.organizationName, row.ownerName),
  accountIcon: '',
})

export const contactLine = (row: ContactRow): SalesLine => ({
  icon: 'clipboard-account',
  name: row.name,
  number: pair(row.department, ' / ', row.contactRoles),
  account: row.customerName,
  accountIcon: 'icon-domain',
})

/**
 * Reads the zh_CN name whatever the user's language; without a partner type `number` stays
 * undefined.
 */
export const accountLine = (row: AccountRow): SalesLine => ({
  icon: 'domain',
  name: row.name,
  number: row.partnerTypeName?.zh_CN,
})

/** A related object in the form of an activity, and in its picker. */
export const relatedLine = ({ businessType, businessName, showInfo, mainBusiness }: MarketingBus): SalesLine => ({
  icon: relatedKinds[businessType]?.icon ?? 'domain',
  name: businessName,
  number: (showInfo?.number ?? '') + (mainBusiness ? ' (主要对象)' : ''),
  account: showInfo?.account,
  accountIcon: showInfo?.accountIcon,
  location: showInfo?.location,
  locationIcon: showInfo?.locationIcon,
})

/**
 * Keyed by the `businessType` of an activity's main object; marketingLine has a general icon for
 * other types.
 */
const businessIcons: Record<string, string> = {
  tova_leads: 'icon-card-account-details',
  tova_opportunities: 'icon-handshake',
}

/**
 * The first entry flagged `mainBusiness` supplies account and icon: a "tova_leads" entry shows its
 * name beside icon-card-account-details. With no list or no flagged entry, the account is
 * undefined and the general icon stands.
 */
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
