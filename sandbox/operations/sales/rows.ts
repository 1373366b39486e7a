/*
 * Joins stored sales records with the names their ids stand for, in the user's language. Leads and
 * opportunities share the joins for owner, department, products and sales team, and the builders
 * spread the stored row first so that joined members can replace stored ones. The builders nest in
 * one direction: a contact contains leads and opportunities, a lead contains opportunities, and
 * both of these contain activities. Activities name their subjects through `nameIn` alone;
 * building full records there would make the calls run in a circle.
 */
import { partnerTypes, type ContactMan, type Customer } from '../../data/customers/customers'
import {
  leadStatuses,
  salesRoles,
  salesStages,
  type Lead,
  type Marketing,
  type Opportunity,
  type Prospect,
} from '../../data/sales/sales'
import { choices, forms } from '../../data/tables'
import type { Words } from '../../data/values'
import type { Call } from '../../operation'
import { addressRow } from '../customers/customers'

type Reader = Pick<Call, 'data' | 'user'>

/** The name of a row in the user's language; empty where there is no such row. */
const nameIn = ({ user }: Reader, rows: readonly { id?: unknown; name?: unknown }[], id: string) => {
  // Some tables hold a name per language and others a plain text, and both kinds are accepted.
  const name = rows.find((row) => row.id === id)?.name as Words | string | undefined
  return typeof name === 'object' ? name[user.language] : (name ?? '')
}

/**
 * The form must be registered in `forms`, as its entry is called without a check. An id that the
 * form's rows do not contain merely gives an empty name.
 */
const formName = (call: Reader, formId: string, id: string) => nameIn(call, forms.get(formId)!(call.data), id)

/**
 * The key joins form and field, as in "tova_leads//tova_business_class". A value that is not
 * listed gives undefined, and the callers choose their own fallback: an empty text, null or the
 * text "null".
 */
const valueName = (form: string, field: string, value = '') => choices.get(`${form}//${field}`)![value]

/**
 * The result is taken to exist. `postOpportunitySave` upholds this by refusing a stage that is not
 * in `salesStages`.
 */
export const stageOf = ({ salesStageId }: Opportunity) => salesStages.find(({ id }) => id === salesStageId)!

const person = (call: Reader, id: string) => {
  // For an unknown person the names are empty and the other members undefined, so callers can read
  // them without a check.
  const found = call.data.people.find((each) => each.id === id)
  return {
    name: nameIn(call, call.data.people, id),
    departmentId: found?.departmentId,
    departmentName: nameIn(call, call.data.departments, found?.departmentId ?? ''),
    position: found?.position[call.user.language],
    number: found?.number,
    phone: found?.phone,
    email: found?.email,
  }
}

const prospect = (call: Reader, { ownerId, organizationId, products, sales }: Prospect) => ({
  ownerName: person(call, ownerId).name,
  organizationName: nameIn(call, call.data.departments, organizationId),
  products: products.map(({ productId }) => ({
    productId,
    productName: formName(call, 'tova_product_serve', productId),
  })),
  sales: sales.map((member) => {
    // The person's name is sent as `userName` and the number is left out; department, position,
    // phone and email are spread into the member as they are.
    const { name, number: _, ...post } = person(call, member.userId)
    return { ...member, ...post, userName: name, roleName: nameIn(call, salesRoles, member.roleId) }
  }),
})

/**
 * The name of the linked customer comes first. A contact whose customer is not found falls back on
 * the `customerName` it holds itself, and then on an empty text.
 */
const customerNameOf = (call: Reader, man: ContactMan) =>
  nameIn(call, call.data.customers, man.customerId) || (man.customerName ?? '')

/**
 * Keeps the order of the links and skips a link whose contact is not found. `main` is taken from
 * the link, because one contact can be the main one in one record and not in another.
 */
const contactsOf = ({ data }: Reader, { contacts }: Prospect) =>
  contacts.flatMap(({ id, main }) => data.contactMen.filter((man) => man.id === id).map((man) => ({ ...man, main })))

/**
 * An activity is included when any of its subjects has this id, whether or not it is the main one.
 */
const activitiesOn = (call: Reader, id: string) =>
  call.data.marketings
    .filter(({ marketingBus }) => marketingBus.some(({ businessId }) => businessId === id))
    .map((marketing) => marketingRecord(call, marketing))

/**
 * The `contacts` built below replace the stored links of id and flag from the spread. Some names
 * are sent twice, such as `siteName` and `ogrSiteName`, and both must come from the same lookup.
 * The opportunities are built as full records first and then cut down to the few members a lead
 * shows.
 */
export const leadRecord = (call: Reader, lead: Lead) => ({
  ...lead,
  ...prospect(call, lead),
  statusValue: leadStatuses[lead.statusCode][call.user.language],
  typeName: formName(call, 'tova_lead_types', lead.type),
  sourceName: formName(call, 'tova_lead_source', lead.source),
  siteName: formName(call, 'tova_sale_areas', lead.site),
  ogrSiteName: formName(call, 'tova_sale_areas', lead.site),
  customerIndustryName: formName(call, 'tova_account_industry', lead.customerIndustry),
  cusIndustry: formName(call, 'tova_account_industry', lead.customerIndustry),
  purWayName: formName(call, 'tova_purchse_way', lead.purWayId),
  currencyName: formName(call, 'bd_currency', lead.currencyId),
  businessClassName: valueName('tova_leads', 'tova_business_class', lead.businessClass)?.[call.user.language] ?? '',
  leadCreatorName: person(call, lead.leadCreatorId).name,
  addresses: lead.addresses.map((address) => {
    // A lead's address spells its key `districId`, while `addressRow` is handed `districtId`. The
    // key is renamed on the way in, and the district's name and number are renamed on the way out.
    const named = addressRow({ ...address, districtId: address.districId }, call.user.language) as Record<
      string,
      unknown
    >
    const { districtId: _, districtName, districtNumber, ...rest } = named
    return { ...rest, districName: districtName, districNumber: districtNumber }
  }),
  contacts: contactsOf(call, lead).map((man) => ({
    contId: man.id,
    contactName: man.name,
    contactPhone: man.phone,
    email: man.email,
    contactRole: man.contactRoles,
    department: man.department,
    description: man.desc,
    mainContactFlag: man.main,
  })),
  markets: activitiesOn(call, lead.id).map(({ id, name, activeTypeName, principalName, createTime }) => ({
    marketId: id,
    marketName: name,
    marketTypeName: activeTypeName,
    principalName,
    createTime,
  })),
  opportunities: call.data.opportunities
    .filter(({ leadId }) => leadId === lead.id)
    .map((opportunity) => opportunityRecord(call, opportunity))
    .map((each) => ({
      id: each.id,
      name: each.name,
      typeName: each.typeName,
      sourceName: each.fromName,
      orgName: each.organizationName,
      principalName: each.ownerName,
      statusCode: each.systemCode,
      salesStageName: each.salesStageName,
    })),
})

export const opportunityRecord = (call: Reader, opportunity: Opportunity) => {
  // The stored links are taken out because contacts are sent as `concatMans`, the name under which
  // `postOpportunitySave` expects them back.
  const { contacts: _, ...kept } = opportunity
  // Status and progress come from the stage rather than from the record, so they follow at once
  // when the stage changes. `progressRate` is the stage's default; the `probability` shown in
  // lists is a member of the opportunity itself.
  const { name, systemCode, defaultPosibility } = stageOf(opportunity)
  return {
    ...kept,
    ...prospect(call, opportunity),
    systemCode,
    statusCode: systemCode,
    salesStageName: name[call.user.language],
    progressRate: defaultPosibility,
    typeName: formName(call, 'tova_opportunities_types', kept.typeId),
    fromName: formName(call, 'tova_lead_source', kept.fromId),
    siteName: formName(call, 'tova_sale_areas', kept.siteId),
    industryName: formName(call, 'tova_account_industry', kept.industryId),
    importanceName: formName(call, 'tova_op_importance', kept.importanceId),
    relationsName: formName(call, 'tova_co_relations', kept.relationsId),
    sourcingTypeName: formName(call, 'tova_purchse_way', kept.sourcingTypeId),
    fromCurrName: formName(call, 'bd_currency', kept.fromCurrId),
    targetCurrId: '1',
    budgetCredibilityName: valueName('tova_opportunities', 'tova_budget_credibility', kept.budgetCredibility) ?? null,
    customerName: nameIn(call, call.data.customers, kept.customerId),
    leadName: nameIn(call, call.data.leads, kept.leadId),
    concatMans: contactsOf(call, opportunity).map((man) => ({
      contactId: man.id,
      contactsId: man.id,
      contactsManName: man.name,
      contactsPhone: man.phone,
      contactsMail: man.email,
      contactRoles: man.contactRoles,
      department: man.department,
      connDescription: man.desc,
      fax: man.fax,
      customerId: man.customerId,
      customerName: customerNameOf(call, man),
      contactFlag: man.main,
    })),
    salesActivity: activitiesOn(call, kept.id).map(({ id, name, activeTypeName, principalName, createTime }) => ({
      marketingId: id,
      marketingsName: name,
      activityType: activeTypeName,
      marketingsCTime: createTime,
      marketingsCracto: principalName,
    })),
  }
}

/** Lists name the members of an opportunity in their own way. */
export const opportunityRow = (call: Reader, opportunity: Opportunity) => {
  // Starts from the full record so that lists and details agree on the names. Contacts and
  // activities are joined too, although the row does not use them.
  const record = opportunityRecord(call, opportunity)
  const { id, number, name, systemCode, focusFollow, importanceName, organizationName, customerName } = record
  return {
    id,
    number,
    name,
    systemCode,
    focusFollow,
    importanceName,
    organizationName,
    customerName,
    salesStage: record.salesStageName,
    oppoType: record.typeName,
    oppoSource: record.fromName,
    sourceNote: record.sourceNote,
    areaName: record.siteName,
    wayName: record.sourcingTypeName,
    principal: record.ownerName,
    probability: record.probability,
    exptBiddingDate: record.exptBiddingDate,
    updateTime: record.updateTime,
    salesList: record.sales.map(({ userId }) => ({ saleUserId: userId })),
  }
}

/**
 * The keys are the values of `businessType`. Saving an activity checks its subjects against these
 * tables and reading it takes their names from here, so a new kind of subject needs an entry.
 */
export const relatedTables = ({ data }: Reader) => ({
  tova_leads: data.leads,
  tova_opportunities: data.opportunities,
  tova_bd_customer_inh: data.customers,
})

/**
 * `participantIds` is split off so that it is sent only as `marketingPartis`, whose ids a save
 * turns back into `participantIds`.
 */
export const marketingRecord = (call: Reader, { participantIds, ...marketing }: Marketing) => {
  // Looked up once, since the name, department and position of the principal are all needed below.
  const principal = person(call, marketing.principalId)
  return {
    ...marketing,
    activeTypeName: formName(call, 'tova_marketing_types', marketing.activeTypeId),
    orgName: nameIn(call, call.data.departments, marketing.orgId),
    creatorName: person(call, marketing.creatorId).name,
    principalName: principal.name,
    principalPicture: '',
    marketPrins: [{ principalDptName: principal.departmentName, principalPosition: principal.position }],
    marketingPartis: participantIds.map((id) => ({
      id,
      number: person(call, id).number,
      name: person(call, id).name,
      picturefield: '',
    })),
    marketingBus: marketing.marketingBus.map((entry) => ({
      ...entry,
      businessName: nameIn(call, relatedTables(call)[entry.businessType], entry.businessId),
    })),
  }
}

export const contactRecord = (call: Reader, man: ContactMan) => {
  // Works for leads and opportunities alike, since both keep their contacts as links with an id.
  const knows = ({ contacts }: Prospect) => contacts.some(({ id }) => id === man.id)
  // `customerName` replaces the one stored on the contact. `leadList` holds full lead records,
  // whereas `oppList` holds the shorter rows of the opportunity list.
  return {
    ...man,
    customerName: customerNameOf(call, man),
    characterValue: valueName('tova_contact_mans', 'tova_character', man.characterCode)?.[call.user.language] ?? 'null',
    leadList: call.data.leads.filter(knows).map((lead) => leadRecord(call, lead)),
    oppList: call.data.opportunities.filter(knows).map((opportunity) => opportunityRow(call, opportunity)),
  }
}

/**
 * The name is reduced to one language here, before the customer list is searched, so a keyword is
 * compared with the name the user sees.
 */
export const accountRow = ({ user }: Reader, { id, number, name, partnerType }: Customer) => ({
  id,
  number,
  name: name[user.language],
  partnerTypeName: partnerTypes[partnerType],
})
