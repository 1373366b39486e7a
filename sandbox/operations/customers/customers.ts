/*
 * Reads and saves customers with their addresses, contacts and extra fields, and lists contact
 * people. Reading resolves stored ids to names in the user's language; saving takes the ids back,
 * checks them and replaces the whole record, so the form must send every address and contact it
 * wants to keep. The list of extra fields is shared by the reading and by the call that describes
 * the form.
 */
import type { Data } from '../../data'
import {
  customerGroups,
  partnerTypes,
  type Customer,
  type CustomerAddress,
  type CustomerContact,
} from '../../data/customers/customers'
import { countries, divisions } from '../../data/customers/regions'
import { text } from '../../data/texts'
import { nextId, words, type Language, type Words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, searched } from '../../operation'
import { anyHolds, pageOf } from '../lists'
import { formRow } from '../look-ups'

const area = 'tova_interface_config'

/**
 * fieldKey is also the key in a customer's extras, so changing it cuts off stored values.
 * baseDataType tells formRow where to look up the chosen id.
 */
const extFields = [
  {
    fieldKey: 'tova_industry',
    fieldName: text('所属行业', 'Industry'),
    fieldsRequired: false,
    baseDataType: 'tova_account_industry',
    needFields: 'id,number,name',
  },
]

/**
 * Adds a name and a number for each tier beside the stored ids: cityId gives cityName and
 * cityNumber. An id that is empty or unknown gives empty texts, not an error.
 */
export const addressRow = (address: Omit<CustomerAddress, 'addressId'>, language: Language) => {
  const names = (['country', 'province', 'city', 'district'] as const).map((tier) => {
    const region = [...countries, ...divisions].find(({ id }) => id === address[`${tier}Id`])
    return { [`${tier}Name`]: region?.name[language] ?? '', [`${tier}Number`]: region?.number ?? '' }
  })
  // The copy keeps the added names out of the stored address.
  return Object.assign({ ...address }, ...names) as object
}

const customerRecord = (data: Data, customer: Customer, language: Language) => {
  // May be undefined, and then the three organisation members are too. A found id goes out as a
  // number only if it fits exactly: '1001' becomes 1001, while one of 19 digits stays text,
  // because Number would round it.
  const organisation = data.departments.find(({ id }) => id === customer.organisationId)
  return {
    id: customer.id,
    number: customer.number,
    name: customer.name[language],
    shortName: customer.shortName,
    partnerTypeCode: customer.partnerType,
    partnerTypeName: partnerTypes[customer.partnerType],
    // The host's oldest records have short ids, which it writes as numbers.
    businessOrgId: Number.isSafeInteger(Number(organisation?.id)) ? Number(organisation?.id) : organisation?.id,
    businessOrgName: organisation?.name[language],
    businessOrgNumber: organisation?.number,
    groupId: customer.groupId || null,
    groupName: customerGroups.find(({ id }) => id === customer.groupId)?.name[language] ?? '',
    addresses: customer.addresses.map((address) => addressRow(address, language)),
    contacts: customer.contacts,
    extFieldList: extFields.map(({ fieldKey, fieldName, baseDataType }) => {
      const row = formRow(data, baseDataType, customer.extras[fieldKey])
      return { fieldKey, fieldName, id: row?.id ?? null, name: (row?.name as Words | undefined)?.[language] ?? '' }
    }),
  }
}

interface SentCustomer {
  id: string
  name: string
  shortName: string | null
  partnerTypeCode: Customer['partnerType']
  /**
   * customerRecord may have sent this as a number, so both forms come back; saving turns it into
   * text again for the comparison with department ids.
   */
  businessOrgId: string | number
  groupId: string | null
  status: Customer['status']
  addresses: CustomerAddress[]
  contacts: CustomerContact[]
  extFieldList: { fieldKey: string; id: string | null }[] | null
}

/** Gives the new ones of the entries their ids. */
const numbered = <Key extends string, Entry extends Record<Key, string>>(
  table: string,
  key: Key,
  entries: Entry[],
  known: Entry[],
) => {
  // A list of its own that grows with each id given out. Without the push below, two new addresses
  // in one save would be numbered from the same list.
  const taken = known.map((entry) => ({ id: entry[key] as string }))
  return entries.map((entry): Entry => {
    // Entries that have an id keep it, so links to them from elsewhere hold.
    if (entry[key]) return entry
    taken.push({ id: nextId(table, taken) })
    return { ...entry, [key]: taken.at(-1)!.id }
  })
}

export const operations = [
  get(area, 'getCustomerInfo', ['id'], ({ data, sent, user }) => {
    const customer = data.customers.find(({ id }) => id === sent.id)
    if (!customer) throw new Refusal('客户不存在', 'The customer does not exist')
    return customerRecord(data, customer, user.language)
  }),

  post<SentCustomer>(area, 'saveCustomerInfo', ({ data: { customers }, sent, user: { language } }) => {
    const { name, partnerTypeCode, businessOrgId } = sent
    if (!name || !partnerTypeCode || !businessOrgId)
      throw new Refusal(
        '客户名称、伙伴类型和业务组织不能为空',
        'The name, the type or the organisation of the customer is missing',
      )
    // An empty id finds nothing and means a new customer; a filled one that finds nothing is
    // refused on the next line, not created.
    const old = customers.find(({ id }) => id === sent.id)
    if (sent.id && !old) throw new Refusal('客户不存在', 'The customer does not exist')
    // The customer itself is left out of the comparison, or saving without a new name would be
    // refused. Names are compared in the user's language only.
    if (customers.some((other) => other !== old && other.name[language] === name))
      throw new Refusal('客户名称已存在', 'There is a customer of this name already')

    // Taken from all customers, since address and contact ids are numbered across the whole table
    // and not per customer.
    const addresses = customers.flatMap((each) => each.addresses)
    const contacts = customers.flatMap((each) => each.contacts)
    // A known customer keeps id, number and status whatever was sent. Its name in the other
    // language survives only while the name is unchanged; a new name is written to both. With 12
    // customers stored, a new one gets C0013.
    const customer: Customer = {
      id: old?.id ?? nextId('customers', customers),
      number: old?.number ?? `C${String(customers.length + 1).padStart(4, '0')}`,
      status: old?.status ?? sent.status ?? 'C',
      name: old?.name[language] === name ? old.name : words(name, name),
      shortName: sent.shortName ?? '',
      partnerType: partnerTypeCode,
      organisationId: String(businessOrgId),
      groupId: sent.groupId ?? '',
      addresses: numbered('customerAddresses', 'addressId', sent.addresses ?? [], addresses),
      contacts: numbered('customerContacts', 'manId', sent.contacts ?? [], contacts),
      extras: Object.fromEntries((sent.extFieldList ?? []).map(({ fieldKey, id }) => [fieldKey, id ?? ''])),
    }
    // Written into the same object, so the row keeps its place in the list.
    if (old) Object.assign(old, customer)
    else customers.push(customer)
    return customer.id
  }),

  post<{ formName: string }>('tova_setup', 'GetExtFeildByFormApi', ({ sent }) =>
    sent.formName === 'tova_bd_customer_inh' ? extFields : [],
  ),

  get('tova_sales', 'getContactManPage', ['customId', 'leadId', 'isRelate', ...searched], (call) => {
    const { customId, leadId, keywords } = call.sent
    // A lead and a contact can be tied from either side: the man names the lead, or the lead lists
    // the man. Both count below.
    const ofLead = call.data.leads.find(({ id }) => id === leadId)?.contacts.map(({ id }) => id) ?? []
    // With neither id sent, everyone is listed before the keywords apply. customerName prefers the
    // linked customer's present name to the one stored with the man, and ends as ''.
    const rows = call.data.contactMen
      .filter(
        (man) =>
          (!customId && !leadId) || man.customerId === customId || man.leadId === leadId || ofLead.includes(man.id),
      )
      .filter(({ name, phone }) => anyHolds(keywords, name, phone))
      .map((man) => ({
        ...man,
        customerName:
          call.data.customers.find(({ id }) => id === man.customerId)?.name[call.user.language] ??
          man.customerName ??
          '',
      }))
    return pageOf(rows, call.sent)
  }),
]
