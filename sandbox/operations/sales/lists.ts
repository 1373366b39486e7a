/*
 * Answers the paged lists of leads, opportunities, marketing activities and customers, along with
 * a few short lookups for forms. A list hands its row builder to `list`, which registers one name
 * for both GET and POST, searches the built rows by keyword and cuts the page. Leads and
 * opportunities first pass through `narrowed` for their common filters and order, then through
 * filters of their own, and are turned into records last.
 */
import { salesRoles, salesStages, type Opportunity, type Prospect } from '../../data/sales/sales'
import { clock, daysFrom } from '../../data/values'
import { get, post, searched, type Call } from '../../operation'
import { among, holds, pageOf, sorted, within, type Paged } from '../lists'
import { accountRow, leadRecord, marketingRecord, opportunityRecord, opportunityRow, stageOf } from './rows'

const area = 'tova_sales'

/**
 * Filters are typed as present, yet the handlers guard against missing ones with `?.`, `??` and
 * `||`. `tag` can hold several words separated by commas.
 */
type Query = Paged &
  Record<
    | 'keywords'
    | 'orderBy'
    | 'tag'
    | 'oppStageCode'
    | 'stageCode'
    | 'organizationId'
    | 'ownerId'
    | 'principalId'
    | 'typeIds'
    | 'sourceIds'
    | 'areaIds'
    | 'importanceIds'
    | 'particulasrsIds',
    string
  >

/** Lists post their filters; searches send a word of a name or number. */
const list = (area: string, name: string, rows: (call: Call<Query>) => { name: string; number: string }[]) => {
  // The keyword may be in the name or the number. The search has to come before `pageOf`, or it
  // would only look through one page.
  const found = (call: Call<Query>) =>
    pageOf(
      rows(call).filter((row) => holds(row.name, call.sent.keywords) || holds(row.number, call.sent.keywords)),
      call.sent,
    )
  return [get(area, name, searched, found), post(area, name, found)]
}

/**
 * Compares whole words: "RELATE,RECENT" carries both tags, but a part of a word matches nothing.
 */
const tagged = ({ sent }: Call<Query>, tag: string) => !!sent.tag?.split(',').includes(tag)

/** The conditions and the order that leads and opportunities share. */
const narrowed = <Row extends Prospect>(call: Call<Query>, rows: Row[]) => {
  const { sent, user } = call
  // A row is the user's own as its owner or as a member of its sales team.
  const isOwn = ({ ownerId, sales }: Row) => ownerId === user.id || sales.some(({ userId }) => userId === user.id)
  const found = rows
    .filter(
      (row) => among(sent.organizationId, row.organizationId) && among(sent.ownerId ?? sent.principalId, row.ownerId),
    )
    .filter((row) => !tagged(call, 'RELATE') || isOwn(row))
  // Without an order the latest change comes first. Any column other than `modifytime` sorts by
  // the expected bidding date.
  const [column, direction] = (sent.orderBy || 'modifytime desc').split(' ')
  return sorted(found, (row) => (column === 'modifytime' ? row.updateTime : row.exptBiddingDate), direction)
}

/** Under which status of the lists an opportunity stands. */
const standing = (opportunity: Opportunity) => {
  // The stage outranks `tovaStatus`: a WIN stage stays WIN even with status 1, while an open stage
  // with status 1 becomes HOLD. A status with no entry, such as the empty one of a new
  // opportunity, gives FOLLOWING.
  const { systemCode } = stageOf(opportunity)
  if (systemCode === 'WIN' || systemCode === 'LOSE') return systemCode
  return { 1: 'HOLD', 2: 'LOSE' }[opportunity.tovaStatus] ?? 'FOLLOWING'
}

const isSoon = (time: string) => within(time, clock(new Date()), clock(daysFrom(new Date(), 30)))

export const operations = [
  ...list(area, 'getLeadPage', (call) => {
    const { data, sent } = call
    // Only the first opportunity of a lead decides where the lead stands. If that one is on HOLD,
    // the lead is listed under FOLLOWING, even when a later one was won; a lead without
    // opportunities counts as NO.
    const outcomes = (id: string) => data.opportunities.filter(({ leadId }) => leadId === id).map(standing)
    return narrowed(call, data.leads)
      .filter(
        (lead) =>
          among(sent.typeIds, lead.type) && among(sent.sourceIds, lead.source) && among(sent.areaIds, lead.site),
      )
      .filter(({ id }) => among(sent.oppStageCode, outcomes(id)[0]?.replace('HOLD', 'FOLLOWING') ?? 'NO'))
      .map((lead) => leadRecord(call, lead))
  }),

  ...list(area, 'getOpportunityPage', (call) => {
    const { data, sent } = call
    // A tag filter lets everything through unless its tag was sent, and several tags add up:
    // "IMPORT,RECENT" keeps followed opportunities whose bidding date falls within the next 30
    // days.
    return narrowed(call, data.opportunities)
      .filter(
        (row) =>
          among(sent.typeIds, row.typeId) && among(sent.sourceIds, row.fromId) && among(sent.areaIds, row.siteId),
      )
      .filter((row) => among(sent.importanceIds, row.importanceId) && among(sent.particulasrsIds, row.salesStageId))
      .filter((row) => among(sent.stageCode, standing(row)))
      .filter((row) => !tagged(call, 'IMPORT') || row.focusFollow)
      .filter((row) => !tagged(call, 'RECENT') || isSoon(row.exptBiddingDate))
      .filter((row) => !tagged(call, 'PICK') || stageOf(row).systemCode === 'PREWIN')
      .map((row) => opportunityRow(call, row))
  }),

  ...list(area, 'getMarketingPage', (call) =>
    sorted(call.data.marketings, ({ createTime }) => createTime, 'desc').map((row) => marketingRecord(call, row)),
  ),

  ...list('tova_interface_config', 'getCustomerList', (call) =>
    call.data.customers.map((row) => accountRow(call, row)),
  ),

  get(area, 'GetCustomerOppo', ['customerId'], (call) =>
    call.data.opportunities
      .filter(({ customerId }) => customerId === call.sent.customerId)
      .map((row) => opportunityRecord(call, row)),
  ),

  get(area, 'GetOppoStage', ['typeId'], ({ sent: { typeId }, user }) =>
    salesStages
      .filter(({ typeIds }) => !typeId || typeIds.includes(typeId))
      .map(({ typeIds: _, name, ...stage }) => ({ ...stage, name: name[user.language] })),
  ),

  get(area, 'GetRoleListApi', ['name'], ({ user }) =>
    salesRoles.map(({ id, name }) => ({ id, name: name[user.language] })),
  ),
]
