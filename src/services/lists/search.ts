/*
 * Searches materials, tasks, leads and opportunities by GET through one builder, which binds the
 * address and the row type and leaves the query to the caller. The searches for customers and
 * marketing are the sales service's own functions, passed on as they are.
 */
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import type { LeadRow, OpportunityRow } from '@/domain/sales/rows'
import type { Text } from '@/domain/texts'
import { salesService } from '../sales/sales'
import type { WoopListRow } from './work'

/** A material with its stock in all storerooms that were asked about. */
export interface MaterialSumRow {
  id: string
  number?: Text
  name?: Text
  modelNum?: Text
  description?: Text
  /**
   * This may arrive as text, so convert it before calculating with it.
   */
  baseqty?: number | Text
  baseUnitName?: Text
  enablelot?: boolean
  enableserial?: boolean
}

export const materialSumUrl = '/kapi/app/tova_maint_pf/getMaterialSumPage'

export type KeywordQuery = { size: number; page: number; keywords: string }

/**
 * The query defaults to a page of keywords. The material search widens that type, so that a lookup
 * by `materialNumber` alone, without page or size, is accepted too.
 */
const search =
  <Row, Query extends object = KeywordQuery>(operation: string) =>
  (query: Query) =>
    http.get<PagedData<Row> | null>(operation, query)

/** Records by a word of their name or number. */
export const searchService = {
  /** `warehouseId`: storerooms, joined by ",". */
  getMaterialSumPage: search<MaterialSumRow, (KeywordQuery & { warehouseId?: string }) | { materialNumber: string }>(
    materialSumUrl,
  ),
  getWoOperationList: search<WoopListRow>('/kapi/app/tova_maint_pf/getWoOperationList'),
  getLeadPage: search<LeadRow>('/kapi/app/tova_sales/getLeadPage'),
  getOpportunityPage: search<OpportunityRow>('/kapi/app/tova_sales/getOpportunityPage'),
  getCustomerList: salesService.getCustomerList,
  getMarketingPage: salesService.getMarketingPage,
}
