import type { Customer } from '../../data/customers/customers'
import { leadStatuses, salesStages, type Lead, type Marketing, type Opportunity } from '../../data/sales/sales'
import { forms } from '../../data/tables'
import { words, type Words } from '../../data/values'
import type { Call } from '../../operation'

type Reader = Pick<Call, 'data' | 'user'>

/** The name of a row in the user's language; empty where there is no such row. */
const nameIn = ({ user }: Reader, rows: readonly { id?: unknown; name?: unknown }[], id: string) => {
  const name = rows.find((row) => row.id === id)?.name as Words | string | undefined
  return typeof name === 'object' ? name[user.language] : (name ?? '')
}

const formName = (call: Reader, formId: string, id: string) => nameIn(call, forms.get(formId)!(call.data), id)

const common = (call: Reader, { id, number, name, departmentId, updateTime }: Lead | Opportunity | Marketing) => ({
  id,
  number,
  name,
  updateTime,
  organizationName: nameIn(call, call.data.departments, departmentId),
})

export const leadRow = (call: Reader, lead: Lead) => ({
  ...common(call, lead),
  statusCode: lead.status,
  statusValue: leadStatuses[lead.status][call.user.language],
  typeName: formName(call, 'tova_lead_types', lead.typeId),
  sourceName: formName(call, 'tova_lead_source', lead.sourceId),
  ownerName: nameIn(call, call.data.people, lead.ownerId),
  exptBiddingDate: lead.exptBiddingDate,
})

export const opportunityRow = (call: Reader, opportunity: Opportunity) => ({
  ...common(call, opportunity),
  systemCode: opportunity.stage,
  salesStage: salesStages[opportunity.stage][call.user.language],
  focusFollow: opportunity.focusFollow,
  importanceName: formName(call, 'tova_op_importance', opportunity.importanceId),
  oppoType: formName(call, 'tova_opportunities_types', opportunity.typeId),
  oppoSource: formName(call, 'tova_lead_source', opportunity.sourceId),
  areaName: formName(call, 'tova_sale_areas', opportunity.areaId),
  wayName: formName(call, 'tova_purchse_way', opportunity.wayId),
  principal: nameIn(call, call.data.people, opportunity.ownerId),
  probability: opportunity.probability,
  exptBiddingDate: opportunity.exptBiddingDate,
})

export const marketingRow = (call: Reader, marketing: Marketing) => {
  const { leads, opportunities, customers } = call.data
  const tables = { tova_leads: leads, tova_opportunities: opportunities, bd_customer: customers }
  return {
    ...common(call, marketing),
    activeTypeName: formName(call, 'tova_marketing_types', marketing.typeId),
    marketingBus: marketing.related.map(({ businessType, id, main }) => ({
      businessType,
      businessName: nameIn(call, tables[businessType], id),
      mainBusiness: main,
    })),
  }
}

export const accountRow = ({ user }: Reader, { id, number, name }: Customer) => ({
  id,
  number,
  name: name[user.language],
  partnerTypeName: words('法人企业', 'Company'),
})
