import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { Activity } from '@/domain/sales/activity'
import type { ContactRecord } from '@/domain/sales/contact'
import type { Lead } from '@/domain/sales/lead'
import type { LinkedOpportunity, Opportunity, Stage } from '@/domain/sales/opportunity'
import type { AccountRow, LeadRow, MarketingRow, OpportunityRow } from '@/domain/sales/rows'

const area = '/kapi/app/tova_sales'
const customerList = '/kapi/app/tova_interface_config/getCustomerList'

export type PageQuery = { page: number; size: number } & Record<string, string | number | undefined>
type Rows<Row> = PagedData<Row> | null

const one =
  <Data>(operation: string) =>
  (id: string) =>
    http.get<Data | null>(`${area}/${operation}`, { id })

/** Takes the whole record; one without an id is created. */
const save =
  <Data extends object>(operation: string) =>
  (record: Data) =>
    saves.post<{ id: string }>(`${area}/${operation}`, record)

export const salesService = {
  getLeadPage: (query: PageQuery) => http.post<Rows<LeadRow>>(`${area}/getLeadPage`, query),
  getLeadOne: one<Lead>('getLeadOne'),
  postLeadSave: save<Lead>('postLeadSave'),

  getOpportunityPage: (query: PageQuery) => http.post<Rows<OpportunityRow>>(`${area}/getOpportunityPage`, query),
  getOpportunityOne: one<Opportunity>('getOpportunityOne'),
  postOpportunitySave: save<Opportunity>('postOpportunitySave'),
  /** Without a type, the stages of all. */
  GetOppoStage: (typeId?: string) => http.get<Stage[] | null>(`${area}/GetOppoStage`, { typeId }),
  GetRoleListApi: () => http.get<{ id: string; name: string }[] | null>(`${area}/GetRoleListApi`, { name: '' }),

  getCustomerList: (query: PageQuery) => http.get<Rows<AccountRow>>(customerList, query),
  /** The same rows, as the picker of related objects asks for them. */
  postCustomerList: (query: PageQuery) => http.post<Rows<AccountRow>>(customerList, query),
  GetCustomerOppo: (customerId: string) =>
    http.get<(LinkedOpportunity & { id: string; statusCode?: string | null })[] | null>(`${area}/GetCustomerOppo`, {
      customerId,
    }),

  getContactManDetailOne: one<ContactRecord>('getContactManDetailOne'),
  postContactManSaveOne: save<ContactRecord>('postContactManSaveOne'),
  putContactManUpdateOne: save<ContactRecord>('putContactManUpdateOne'),

  getMarketingPage: (query: PageQuery) => http.get<Rows<MarketingRow>>(`${area}/getMarketingPage`, query),
  getMarketingDetail: one<Activity>('getMarketingDetail'),
  postMarketingSave: save<Activity>('postMarketingSave'),
}
