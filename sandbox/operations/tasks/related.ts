/*
 * Follows the links between service requests and work orders, in both directions. Each origin ties
 * a record to the source it came from: sourcesOf starts from the record, resultsOf from the
 * source, and the handlers turn the ids they find into rows. getWoListBySourceId can go either
 * way, and a woId takes precedence over a sourceId.
 */
import { byId, type Data } from '../../data'
import { requestStatuses } from '../../data/statuses'
import type { Origin } from '../../data/tasks/history'
import { get, ofTask, type Call } from '../../operation'
import { orderRow, requestRow } from '../rows'

/**
 * An origin with recordId '7', kind 'WO', sourceId '3' and sourceKind 'SR' answers '3' when order
 * '7' is asked for its 'SR' sources.
 */
const sourcesOf = ({ origins }: Data, woId: string | undefined, kind: Origin['kind']) =>
  origins.filter((origin) => origin.recordId === woId && origin.sourceKind === kind).map(({ sourceId }) => sourceId)

/**
 * The same origin read the other way: source '3' asked for 'WO' gives '7'.
 */
const resultsOf = ({ origins }: Data, woId: string | undefined, kind: Origin['kind']) =>
  origins.filter((origin) => origin.sourceId === woId && origin.kind === kind).map(({ recordId }) => recordId)

const relatedRequest = ({ data, user }: Call<object>, id: string) => {
  const request = byId(data.requests, id)
  // A row that is not found gives undefined instead of an error, so a request without an asset can
  // still be listed.
  const name = (rows: Data['activities'], rowId: string) => rows.find((row) => row.id === rowId)?.name[user.language]
  // The common row is spread first, so the fields below win where both have the same name.
  return {
    ...requestRow(data, request, user),
    statusCode: request.status,
    statusName: requestStatuses[request.status],
    srTypeName: name(data.requestTypes, request.typeId),
    srPriorityName: name(data.priorities, request.priorityId),
    srAssetId: request.assetId,
    srAssetName: name(data.assets, request.assetId),
    creatorId: request.reporterId,
    creatorName: name(data.people, request.reporterId),
    srUserName: name(data.people, request.reporterId),
    reportTime: request.reportTime,
  }
}

/** What a work order came from, and what came of it. */
export const operations = [
  get('tova_maint_pf', 'GetSrListByWo', ofTask, (call) =>
    sourcesOf(call.data, call.sent.woId, 'SR').map((id) => relatedRequest(call, id)),
  ),

  get('tova_maintain', 'getSrListBySourceId', ['sourceType', 'sourceReference'], (call) =>
    resultsOf(call.data, call.sent.sourceReference, 'SR').map((id) => relatedRequest(call, id)),
  ),

  get('tova_setup', 'getWoListBySourceId', ['sourceType', 'woId', 'sourceId'], ({ data, user, sent }) =>
    (sent.woId ? sourcesOf(data, sent.woId, 'WO') : resultsOf(data, sent.sourceId, 'WO')).map((id) =>
      orderRow(data, byId(data.workOrders, id), user),
    ),
  ),
]
