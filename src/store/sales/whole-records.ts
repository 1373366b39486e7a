/*
 * Describes five kinds of sales records as data: how each is read by its id, where it is posted,
 * and which fields identify the rows of its lists. `readBy` joins a service call with the step
 * that brings the answer into its working form. Kinds that need no such step pass through
 * `asSent`.
 */
import { customerLists } from '@/domain/customers/customer'
import type { ListRules } from '@/domain/own-changes'
import { loadedAccount, type Account } from '@/domain/sales/account'
import { loadedActivity, type Activity } from '@/domain/sales/activity'
import type { ContactRecord } from '@/domain/sales/contact'
import { loadedLead, type Lead } from '@/domain/sales/lead'
import type { Opportunity } from '@/domain/sales/opportunity'
import { getCustomerInfo, saveCustomerInfo } from '@/services/customers/customers'
import { salesService } from '@/services/sales/sales'
import type { WholeRecord } from '../whole-record'

/**
 * Gives a reader by id. When the answer holds no data the result is undefined and `loaded` isn't
 * called, so the loaders can count on a record. A failed call rejects unchanged.
 */
const readBy =
  <Sent, Data>(read: (id: string) => Promise<{ data?: Sent | null }>, loaded: (sent: Sent) => Data) =>
  async (id: string) => {
    const { data } = await read(id)
    return data ? loaded(data) : undefined
  }

/**
 * Returns the very object it was given, not a copy.
 */
const asSent = <Data>(record: Data) => record

/** What the lists of a lead and of an opportunity have in common. */
const prospectLists = {
  products: { id: ['productId'] },
  // A server may give the members ids of their own.
  sales: { id: ['id'], like: ['userId'] },
} satisfies ListRules<Lead & Opportunity>

/** How each kind of sales record is read, stored, and laid over what others have made of it. */
export const wholeLead: WholeRecord<Lead> = {
  read: readBy(salesService.getLeadOne, loadedLead),
  post: salesService.postLeadSave,
  lists: {
    ...prospectLists,
    addresses: {
      id: ['addressId'],
      like: ['countryId', 'provinceId', 'cityId', 'districId', 'address'],
      only: 'mainFlag',
    },
    contacts: { id: ['contId'], like: ['contactName', 'contactPhone'], only: 'mainContactFlag' },
  },
}

/**
 * Shares the rules for products and sales with the lead, so a change to `prospectLists` affects
 * both.
 */
export const wholeOpportunity: WholeRecord<Opportunity> = {
  read: readBy(salesService.getOpportunityOne, asSent<Opportunity>),
  post: salesService.postOpportunitySave,
  lists: {
    ...prospectLists,
    concatMans: { id: ['contactId'], like: ['contactsManName', 'contactsPhone'], only: 'contactFlag' },
    successElementsDTOS: { id: ['id'] },
    defeatElementsDTOS: { id: ['id'] },
  },
}

/**
 * Its list rules come from the customer domain; a change there reaches this record too.
 */
export const wholeAccount: WholeRecord<Account> = {
  read: readBy(getCustomerInfo, loadedAccount),
  post: saveCustomerInfo,
  lists: customerLists,
}

/**
 * Has no `lists`, so no rules for single rows apply to a contact.
 */
export const wholeContact: WholeRecord<ContactRecord> = {
  read: readBy(salesService.getContactManDetailOne, asSent<ContactRecord>),
  post: salesService.putContactManUpdateOne,
}

/**
 * A business object is named by type and id together, because the id alone doesn't tell which kind
 * of record it belongs to.
 */
export const wholeActivity: WholeRecord<Activity> = {
  read: readBy(salesService.getMarketingDetail, loadedActivity),
  post: salesService.postMarketingSave,
  lists: {
    marketingBus: { id: ['businessType', 'businessId'], only: 'mainBusiness' },
    marketingPartis: { id: ['id'] },
  },
}
