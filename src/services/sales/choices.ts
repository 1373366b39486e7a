import { commonApi, rowsOf } from '@/core/base-data'
import { all, contains, equals } from '@/core/filter'
import { i18nLabelFilter } from '@/core/formats'
import type { Currency } from '@/domain/sales/amounts'
import type { Factor, Importance } from '@/domain/sales/opportunity'
import { loginService } from '../account/login-service'

export interface Choice {
  id: string
  name: string
  number?: string
}

const named = 'id,number,name'

/** How much of a list is read: all of it, or the page that the server gives when none is named. */
export type Extent = 'whole' | 'firstPage'

const rows =
  <Row = Choice>(formId: string, needRes = named, filter?: string) =>
  async (extent: Extent) => {
    const query = { formId, needRes, filter, ...(extent === 'whole' && { page: -2 }) }
    return rowsOf((await commonApi.getCommonDataList<Row>(query)).data)
  }

const values = async (form: string, field: string): Promise<Choice[]> =>
  (await commonApi.getDownListDefault(form, '', field)).map(({ value, name }) => ({ id: value, name }))

/** The short lists of the sales records. */
export const salesChoices = {
  leadTypes: rows('tova_lead_types'),
  opportunityTypes: rows('tova_opportunities_types'),
  activityTypes: rows('tova_marketing_types'),
  sources: rows('tova_lead_source'),
  areas: rows('tova_sale_areas'),
  industries: rows('tova_account_industry'),
  purchaseWays: rows('tova_purchse_way'),
  relations: rows('tova_co_relations', 'id,name'),
  importances: rows<Importance>('tova_op_importance', 'id,name,tova_default_impt,tova_lock_impt'),
  // Always whole: an amount in a currency that the list lacks would show under the sign of the base currency.
  currencies: () =>
    rows<Currency>('bd_currency', 'id,name,number,amtprecision,priceprecision,description,sign')('whole'),
  businessClasses: () => values('tova_leads', 'tova_business_class'),
  credibilities: () => values('tova_opportunities', 'tova_budget_credibility'),
  customerTypes: () => values('tova_opportunities', 'tova_bd_customer_type'),
  characters: () => values('tova_contact_mans', 'tova_character'),
}

type Name = keyof typeof salesChoices
export type Choices<Names extends Name> = { [Each in Names]: Awaited<ReturnType<(typeof salesChoices)[Each]>> }

/** Several lists, side by side. */
export const loadChoices = async <Names extends Name>(extent: Extent, names: readonly Names[]) =>
  Object.fromEntries(
    await Promise.all(names.map(async (name) => [name, await salesChoices[name](extent)])),
  ) as Choices<Names>

export const getFactors = (outcome: string) =>
  rows<Factor>('tova_element', 'id,name,tova_combofield', contains('tova_combofield', outcome))('firstPage')

/** The long lists, for pickers that page through them. */
export const lookups = {
  users: { formId: 'bos_user', needRes: named },
  departments: { formId: 'bos_adminorg', needRes: named, filter: 'structure.isfreeze eq 0' },
  customers: { formId: 'bd_customer', needRes: named, filter: equals('status', 'C') },
}

export const findCustomers = (text: string) =>
  rows('bd_customer', named, all(lookups.customers.filter, contains('name', text)))('whole')

/** Who is signed in and his department, as the server has them now: what a new record begins with. */
export const getOwnDefaults = async () => {
  const { data: user } = await loginService.getUserInfoData()
  const choice = (of?: { id?: string; name?: unknown } | null) => ({
    id: of?.id ?? '',
    name: String(i18nLabelFilter(of?.name) ?? ''),
  })
  return { user: choice(user), department: choice(user.entryentity?.[0]?.dpt) }
}
