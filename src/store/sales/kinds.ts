import { hasId } from '@/domain/ids'
import { openPage } from '@/runtime/pages'

/** The five kinds of sales records: their title, the right to them, their page with the key of its id, and their form. */
export const salesKinds = {
  LEAD: {
    title: 'LBL_LEADS',
    right: 'LEADS',
    page: '/pages/leads/lead-detail',
    idKey: 'leadId',
    form: '/pages/leads/add-lead',
  },
  OPPORTUNITY: {
    title: 'LBL_OPPORTUNITY',
    right: 'OPPORTUNITY',
    page: '/pages/opportunities/opportunitie-detail',
    idKey: 'opportId',
    form: '/pages/opportunities/add-opportunitie',
  },
  ACCOUNT: {
    title: 'LBL_ACCOUNTS',
    right: 'ACCOUNTS',
    page: '/pages/accounts/account-detail',
    idKey: 'accountId',
    form: '/pages/accounts/add-account',
  },
  CONTACT: {
    title: 'LBL_CONTACTS',
    right: 'CONTACTS',
    page: '/pages/contacts/contact-detail',
    idKey: 'contactId',
    form: '/pages/contacts/add-contact',
  },
  ACTION: {
    title: 'LBL_MARKETING',
    right: 'MARKETING',
    page: '/pages/actions/action-detail',
    idKey: 'actionId',
    form: '/pages/actions/add-action',
  },
} as const

export type SalesKind = keyof typeof salesKinds

/** `by`: `replacePage`, where the record takes the place of its form. */
export const openSalesRecord = (
  kind: SalesKind,
  id: string | null | undefined,
  by: (address: PageAddress, query: object) => unknown = openPage,
) => {
  const { page, idKey } = salesKinds[kind]
  if (hasId(id)) return by(page, { [idKey]: id })
}

export const openSalesForm = (kind: SalesKind, query: object) => void openPage(salesKinds[kind].form, query)
