/*
 * Describes the kinds of record that can be searched for, each as one object that tells how hits
 * are loaded, drawn and opened. A keyword query goes into `load`, the rows that come back pass
 * through `shown` where a kind has one, and what is left is meant for `line` and `open` of the
 * same kind. The sales kinds differ only in a few values, so they share one builder. `searchKinds`
 * fixes their order.
 */
import { h, type VNode } from 'vue'
import ListLine from '@/components/common/lines/ListLine.vue'
import MaterialSumLine from '@/components/common/lines/MaterialSumLine.vue'
import { ownTaskLine } from '@/components/common/lines/record-lines'
import TovaAssetLine from '@/components/common/lines/TovaAssetLine.vue'
import TovaTaskLine from '@/components/common/lines/TovaTaskLine.vue'
import { assetIcon } from '@/components/objects/asset-icon'
import * as lines from '@/components/sales/sales-lines'
import type { PagedData } from '@/core/envelope'
import type { SalesRow } from '@/domain/sales/rows'
import { openPage } from '@/runtime/pages'
import { getContactManPage } from '@/services/customers/customers'
import { searchService, type KeywordQuery } from '@/services/lists/search'
import { getAssetSearchPage, getLocationPage } from '@/services/objects/assets'
import { openObject, openTask } from '@/store/open-record'
import { withTags } from '@/store/tasks/task-tags'

/** A kind of record that can be searched for. */
export interface SearchKind<Row extends object = object> {
  /** The key of the page's query that offers it. */
  flag: string
  /**
   * The key of a label, not its text; nothing here translates it.
   */
  label: string
  /** `warehouseId`: the storerooms that the page is limited to. */
  load(query: KeywordQuery, warehouseId?: string): Promise<{ data: PagedData<Row> | null }>
  /** What is shown of a page's rows, if not all as they came. */
  shown?(rows: Row[]): Row[]
  line(row: Row): VNode
  open(row: Row): unknown
}

/**
 * Drops the row type so that kinds with different rows fit in one list. Inside a description the
 * compiler still holds `load`, `line` and `open` to the same Row; afterwards it no longer notices
 * when a row of one kind is handed to another.
 */
const kind = <Row extends object>(described: SearchKind<Row>) => described as SearchKind

/**
 * The last argument pairs a page with the name under which it gets the id: a lead with id '7'
 * opens the lead page with `{ leadId: '7' }`.
 */
const salesKind = <Row extends SalesRow>(
  flag: string,
  label: string,
  load: (query: KeywordQuery) => Promise<{ data: PagedData<Row> | null }>,
  line: (row: Row) => lines.SalesLine,
  [page, key]: [address: PageAddress, idKey: string],
) =>
  kind({
    flag,
    label,
    load,
    // The two fixed values come after the spread, so they win over the same keys from `line`.
    line: (row) => h(ListLine, { ...line(row), iconType: 'ICON', borderBottom: true }),
    open: ({ id }) => openPage(page, { [key]: id }),
  })

export const assets = kind({
  flag: 'searchAsset',
  label: 'LBL_ASSET_SINGLE',
  // Passes on the query alone; a `warehouseId` given as second argument ends here.
  load: (query: KeywordQuery) => getAssetSearchPage(query),
  // A row without an id is the template of an asset that could be created.
  shown: (rows) => rows.filter(({ assetId }) => assetId),
  line: (row) =>
    h(TovaAssetLine, {
      icon: assetIcon(row),
      name: row.assetDisplayName,
      number: row.assetDisplayNumber,
      location: row.locationMainDisplay || row.locationAuxDisplay,
      borderBottom: true,
    }),
  // The `!` relies on `shown` having removed the rows without an id.
  open: ({ assetId }) => openObject('asset', assetId!),
})

const locations = kind({
  flag: 'searchLocation',
  label: 'LBL_LOCATION_SINGEL',
  load: (query: KeywordQuery) => getLocationPage(query),
  // With main 'Hall 2' and aux 'B-07' both are shown. With aux alone it becomes the name, and the
  // number stays empty rather than repeating it.
  line: ({ locationMainDisplay: main, locationAuxDisplay: aux }) =>
    h(TovaAssetLine, { icon: 'icon-map-marker', name: main || aux, number: main && aux, borderBottom: true }),
  open: ({ id }) => openObject('location', id),
})

const materials = kind({
  flag: 'searchMaterial',
  label: 'LBL_WO_MATERIALS',
  // Set after the spread, so `warehouseId` replaces one in the query, even when it is undefined.
  load: (query: KeywordQuery, warehouseId?: string) => searchService.getMaterialSumPage({ ...query, warehouseId }),
  line: (material) => h(MaterialSumLine, { material, borderBottom: true }),
  open: ({ id, number, name, enablelot, enableserial }) =>
    openPage('/pages/inventory/view/material-detail', {
      materialId: id,
      materialCode: number,
      materialName: name,
      enablelot,
      enableserial,
    }),
})

const tasks = kind({
  flag: 'searchTask',
  label: 'LBL_TASKS',
  load: searchService.getWoOperationList,
  shown: withTags,
  // The keys after the spread replace those of `ownTaskLine`: the account becomes the asset's
  // name, and the explicit undefined removes any account icon.
  line: (row) =>
    h(TovaTaskLine, {
      ...ownTaskLine({ ...row, multiwoopFlag: true }),
      dateType: 'hh-mm',
      account: row.woopAssetName,
      accountIcon: undefined,
      location: row.woopLocationName,
      borderBottom: true,
    }),
  // Here the task's own state tells a draft.
  open: ({ woopId, woopStatusCode }) => openTask({ woopId, woStatus: woopStatusCode }),
})

/** In the order in which they are offered. */
export const searchKinds: readonly SearchKind[] = [
  assets,
  locations,
  materials,
  tasks,
  salesKind('searchLead', 'LBL_LEADS', searchService.getLeadPage, lines.foundLeadLine, [
    '/pages/leads/lead-detail',
    'leadId',
  ]),
  salesKind('searchOpportunity', 'LBL_OPPORTUNITY', searchService.getOpportunityPage, lines.foundOpportunityLine, [
    '/pages/opportunities/opportunitie-detail',
    'opportId',
  ]),
  salesKind('searchContact', 'LBL_CONTACTS', getContactManPage, lines.contactLine, [
    '/pages/contacts/contact-detail',
    'contactId',
  ]),
  salesKind('searchAccount', 'LBL_ACCOUNTS', searchService.getCustomerList, lines.accountLine, [
    '/pages/accounts/account-detail',
    'accountId',
  ]),
  salesKind('searchAction', 'LBL_MARKETING', searchService.getMarketingPage, lines.marketingLine, [
    '/pages/actions/action-detail',
    'actionId',
  ]),
]
