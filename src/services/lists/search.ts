import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { AccountRow, LeadRow, MarketingRow, OpportunityRow } from '@/domain/sales/rows'
import type { Text } from '@/domain/texts'
import type { WoopListRow } from './work'

/** A material with its stock in all storerooms that were asked about. */
export interface MaterialSumRow {
  id: string
  number?: Text
  name?: Text
  modelNum?: Text
  description?: Text
  baseqty?: number | Text
  baseUnitName?: Text
  enablelot?: boolean
  enableserial?: boolean
}

export type KeywordQuery = { size: number; page: number; keywords: string }

const search =
  <Row, Query extends object = KeywordQuery>(operation: string) =>
  (query: Query) =>
    http.get<PagedData<Row> | null>(`/kapi/app/${operation}`, query)

/** Records by a word of their name or number. */
export const searchService = {
  /** `warehouseId`: storerooms, joined by ",". */
  getMaterialSumPage: search<MaterialSumRow, (KeywordQuery & { warehouseId?: string }) | { materialNumber: string }>(
    'tova_maint_pf/getMaterialSumPage',
  ),
  getWoOperationList: search<WoopListRow>('tova_maint_pf/getWoOperationList'),
  getLeadPage: search<LeadRow>('tova_sales/getLeadPage'),
  getOpportunityPage: search<OpportunityRow>('tova_sales/getOpportunityPage'),
  getCustomerList: search<AccountRow>('tova_interface_config/getCustomerList'),
  getMarketingPage: search<MarketingRow>('tova_sales/getMarketingPage'),
}
