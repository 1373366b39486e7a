import { blankAddress } from '@/domain/customers/address'
import { salesAddressChecks } from '@/domain/sales/checks'

/** What the lead's page and its form tell their cards of addresses. */
export const leadAddresses = {
  noun: '地址',
  flag: 'mainFlag',
  checks: salesAddressChecks(),
  blank: () => blankAddress('lead'),
} as const
