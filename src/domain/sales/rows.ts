import Decimal from 'decimal.js'
import type { Text } from '../texts'

/** The sales records as their lists and the searches have them. */
export interface SalesRow {
  id: string
  name?: Text
  number?: Text
  updateTime?: Text
}

export interface LeadRow extends SalesRow {
  statusCode?: Text
  statusValue?: Text
  typeName?: Text
  sourceName?: Text
  exptBiddingDate?: Text
  organizationName?: Text
  ownerName?: Text
  opportunities?: { salesStageName?: Text }[] | null
}

export interface OpportunityRow extends SalesRow {
  focusFollow?: boolean | Text
  importanceName?: Text
  systemCode?: Text
  salesStage?: Text
  oppoType?: Text
  oppoSource?: Text
  sourceNote?: Text
  customerName?: Text
  areaName?: Text
  principal?: Text
  organizationName?: Text
  wayName?: Text
  exptBiddingDate?: Text
  /** From 0 to 1. */
  probability?: number | Text
}

export interface AccountRow extends SalesRow {
  partnerTypeName?: Record<string, string> | null
}

export interface MarketingRow extends SalesRow {
  activeTypeName?: Text
  /** The records that the activity is about. */
  marketingBus?: { mainBusiness?: boolean; businessType?: Text; businessName?: Text }[] | null
}

/** In whole percent, rounded down: 0.29 reads "29%", which binary fractions would make 28. */
export const percentText = (probability: OpportunityRow['probability']) =>
  `${new Decimal(Number(probability) || 0).times(100).trunc().toFixed()}%`
