/*
 * Builds four search operations from one recipe. `search` takes a table, turns its records into
 * display rows, keeps the rows whose name or number holds the keywords, and hands them to `pageOf`
 * with the page settings sent.
 */
import type { Data } from '../../data'
import { get, type Call } from '../../operation'
import { holds, pageOf, type Paged } from '../lists'
import { accountRow, leadRow, marketingRow, opportunityRow } from './rows'

type Search = Paged & { keywords: string }

const search = <Record>(
  area: string,
  name: string,
  table: (data: Data) => Record[],
  show: (call: Call<Search>, record: Record) => { name: string; number: string },
) =>
  get<Search>(area, name, (call) => {
    // Rows are made before the filter, so the keywords meet the name and number that `show` gives
    // this user, not the raw fields of the record.
    const rows = table(call.data).map((record) => show(call, record))
    const found = rows.filter((row) => holds(row.name, call.sent.keywords) || holds(row.number, call.sent.keywords))
    return pageOf(found, call.sent)
  })

/** The sales records by a word of their name or number; all of them without one. */
export const operations = [
  search('tova_sales', 'getLeadPage', (data) => data.leads, leadRow),
  search('tova_sales', 'getOpportunityPage', (data) => data.opportunities, opportunityRow),
  search('tova_sales', 'getMarketingPage', (data) => data.marketings, marketingRow),
  search('tova_interface_config', 'getCustomerList', (data) => data.customers, accountRow),
]
