/*
 * Loads one work order with the parts around it, and hands all of it out as one flat reactive
 * object. The order itself is the context of its parts, which take from it the keys they ask with.
 * A new session is turned to its order at once, but the caller has to start the reading with
 * `DATA_INIT`.
 */
import { reactive, toRefs } from 'vue'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import type { ProposedCentre, RelatedRequest } from '@/domain/tasks/task-parts'
import { orderAssignmentKeys, type WorkOrderRecord } from '@/domain/tasks/work-order'
import { taskDetailService as service } from '@/services/tasks/task-detail'
import { createRecordSession, partOf } from '../record-session'
import { rows } from './parts/part'

const part = partOf<WorkOrderRecord>()

const parts = {
  shutdownDate: part<ShutdownRecord>({
    empty: () => ({}),
    // The answer is a list, of which the first row counts. Without rows the value is an empty
    // object, as before the load.
    loadById: async (woId) => (await rows(service.getShutdownRecord(woId)))[0] ?? {},
  }),
  woConnectSr: part<RelatedRequest[]>({
    empty: () => [],
    onDemand: true,
    load: ({ woId }) => rows(service.getWoConnecSr(woId)),
  }),
  defaultRuleCenterList: part<ProposedCentre[]>({
    empty: () => [],
    onDemand: true,
    load: (order) => rows(service.getDefaultWorkResPeople(orderAssignmentKeys(order))),
  }),
}

/** One open work order, as one reactive object. */
export const createWoSession = (woId: string) => {
  // `open` is kept back, so a session stays with the order it was made for.
  const { values, record, open, load, ...session } = createRecordSession({
    read: async (id) => (await service.getWoDetail(id)).data ?? undefined,
    context: (order: WorkOrderRecord) => order,
    parts,
  })
  open(woId)
  // `toRefs` keeps the parts tied to `values`; spreading `values` itself would freeze what it
  // holds now.
  return reactive({ ...session, ...toRefs(values), woDetailData: record, DATA_INIT: load })
}

export type WoSession = ReturnType<typeof createWoSession>
