/*
 * Reports the state of assets and lists the requests and tasks that concern them. Tasks do not
 * name an asset themselves, so they are reached through the work orders that do. Lists go through
 * answered, where a sent size replaces the default of all rows. Requests are renamed from
 * requestRow's fields and carry the work orders that arose from them, found through data.origins.
 */
import type { Data } from '../../data'
import { endedStatuses } from '../../data/statuses'
import { get, paged, post } from '../../operation'
import { pageOf, type Paged } from '../lists'
import { requestRow, taskRow } from '../rows'

/**
 * The ids of the asset's orders are put in a set first, so that each task needs one lookup instead
 * of a search through all orders. An asset without orders gives an empty list.
 */
const unfinishedTasks = ({ tasks, workOrders }: Data, assetId: string | undefined) => {
  const orders = new Set(workOrders.filter((order) => order.assetId === assetId).map(({ id }) => id))
  return tasks.filter(({ woId, status }) => orders.has(woId) && !endedStatuses.includes(status))
}

/** Who asks for no size gets all. */
const answered = <Row>(rows: Row[], sent: Partial<Paged>) => pageOf(rows, { size: rows.length, ...sent })

/** How an asset is doing, and what is open on it. */
export const operations = [
  // Only assets that something is the matter with are answered for.
  post<{ assetIds: string[] }>('tova_assets', 'postAssetIotStatusBatch', ({ data, sent }) =>
    data.assets
      .filter(({ id }) => sent.assetIds?.includes(id))
      .flatMap(({ id, down }) => {
        // Being down outranks work in progress: an asset with both is RED, one only in work is
        // YELLOW. One with neither gives an empty list, which flatMap drops from the answer.
        const inWork = unfinishedTasks(data, id).some(({ status }) => status === 'INPRG')
        return down || inWork ? [{ assetId: id, color: down ? 'RED' : 'YELLOW' }] : []
      }),
  ),

  post<Paged & { assetId: string; statusList: string[] }>('tova_maint_pf', 'getSrList', ({ data, user, sent }) =>
    answered(
      data.requests
        .filter(({ assetId, status }) => assetId === sent.assetId && (sent.statusList?.includes(status) ?? true))
        .map((request) => requestRow(data, request, user))
        .map((row) => ({
          id: row.srId,
          name: row.srName,
          billno: row.srNumber,
          statusCode: row.srStatusCode,
          statusName: row.srStatusName,
          sr_priority_color: row.srPriorityColor,
          report_time: row.srReportTime,
          sr_type_icon: row.srTypeIcon,
          sr_type_icon_type: row.srTypeIconType,
          assetDisplayName: row.srAssetDisplayName,
          icon: row.icon,
          locationMainDisplay: row.srLocationMainDisplay,
          locationAuxDisplay: row.srLocationAuxDisplay,
          wo: data.origins
            .filter(({ kind, sourceId }) => kind === 'WO' && sourceId === row.srId)
            .map(({ recordId }) => ({ woId: recordId })),
        })),
      sent,
    ),
  ),

  get('tova_assets', 'getUnFinishedWoList', ['assetId', ...paged], ({ data, user, sent }) =>
    answered(unfinishedTasks(data, sent.assetId), sent).data.map((task) => ({
      ...taskRow(data, task, user),
      schedualedStart: task.plannedStart,
    })),
  ),
]
