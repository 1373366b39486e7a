/*
 * Builds the reactive state behind one request's page. `createRequestSession` runs two record
 * sessions on the same id: one for the request with the parts that need only it or its id, one for
 * its work orders with the parts that hang on the first of them. Values, states and unread parts
 * of both are merged into one object, and roles, log and totals are computed from them, so they
 * follow whichever side arrives later. The page shares the object through `provideRequestSession`,
 * which has to run before a card below it calls `useRequestSession`.
 */
import { computed, inject, provide, reactive, toRefs, type InjectionKey } from 'vue'
import { rowsOf } from '@/core/base-data'
import { languageTransform, t } from '@/core/labels'
import { session as login } from '@/core/session'
import { showable } from '@/domain/capture/attachments'
import { shownFault } from '@/domain/faults/fault-line'
import { idOrEmpty } from '@/domain/ids'
import { addQuantity } from '@/domain/quantities'
import { fieldsOfRequest } from '@/domain/requests/request-fields'
import { firstTaskOf, priceGroups, type ConnectedOrder, type RequestRecord } from '@/domain/requests/request-record'
import { requestRoles, type ReporterInfo } from '@/domain/requests/request-roles'
import { requestLogs, waitingText, type RequestLog } from '@/domain/requests/time-line'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import { storage } from '@/runtime/storage'
import { srDetailService as service } from '@/services/requests/sr-detail'
import { taskDetailService } from '@/services/tasks/task-detail'
import { loadAppraisals } from '../on-site/loads'
import { createRecordSession, partOf, type PartState, type Unread } from '../record-session'
import { rows } from '../tasks/parts/part'
import { withTags } from '../tasks/task-tags'

/**
 * Fixes the context to the request record, so `on` and `load` of the parts below are typed with
 * its fields.
 */
const part = partOf<RequestRecord>()

/** A part that is a list, and needs no more than the request's id. */
const listById = <Row>(ask: (srId: string) => Promise<{ data: Row[] | null }>) =>
  part<Row[]>({ empty: () => [], loadById: (srId) => rows(ask(srId)) })

/**
 * A list that needs fields of the request, not just its id. `on` may return anything, so a flag of
 * the request can be handed over as it is.
 */
const list = <Row>(load: (request: RequestRecord) => Promise<Row[]>, on?: (request: RequestRecord) => unknown) =>
  part<Row[]>({ empty: () => [], on, load })

/**
 * Every key here becomes a value of the session, an entry in `states` and a key for `refresh`. The
 * centre list is spread open to add `onDemand`, and its condition looks at the user who is logged
 * in, not at the request.
 */
const requestParts = {
  srMalfunction: listById(service.getMalfunction),
  logs: listById(service.getSrWorkLogs),
  slaCommitment: listById((srId) => service.getSlaCommitment({ srId })),
  woSolutionList: listById((sourceId) => service.getWoSolutionList({ source: 'tova_servicerequest_bd', sourceId })),
  files: listById(service.postFileLogFetch),
  workflowData: listById(service.getWorkflowTask),
  fieldTemplate: list(async ({ srTypeId, professionalClassId }) => {
    // Missing data and missing rows both end as an empty list, the same value as `empty`, so
    // readers never meet null.
    const { data } = await service.getInterfaceTempByTypeAndDistrType(srTypeId, professionalClassId)
    return data?.fieldRowDTOList ?? []
  }),
  connectOutsourceList: list(
    async ({ srId }) => rowsOf((await service.getOutsourceReqPage(srId)).data),
    ({ outsourceFlag }) => outsourceFlag,
  ),
  priceList: list(
    async ({ srAssetId, srSiteId }) =>
      priceGroups((await service.getPriceRowList({ assetId: idOrEmpty(srAssetId), siteId: idOrEmpty(srSiteId) })).data),
    ({ contrPriceList }) => contrPriceList,
  ),
  defaultRuleCenterList: {
    ...list(
      (request) =>
        rows(
          taskDetailService.getDefaultWorkResPeople({
            siteId: request.srSiteId,
            srTypeId: request.srTypeId,
            locationId: request.srLocationId,
            assetId: request.srAssetId,
            assetCategoryId: request.srAssetCategoryId,
            srPriorityId: request.srPriorityId,
            mgmtClassId: idOrEmpty(request.professionalClassId),
            customerId: request.customerId,
          }),
        ),
      () => login.user()?.srSelectWc === 'RULE',
    ),
    onDemand: true,
  },
}

/**
 * The context of the work order parts. The request's id travels along because the shutdown record
 * is asked for by it when there are no orders.
 */
interface Work {
  srId: string
  orders: ConnectedOrder[]
}

const workPart = partOf<Work>()
/**
 * The count is the condition: 0 orders is falsy. The parts that read `orders[0]!` depend on it,
 * since without an order that would be undefined.
 */
const hasOrder = ({ orders }: Work) => orders.length
const ofFirstOrder = <Row>(load: (woId: string) => Promise<Row[]>) =>
  workPart<Row[]>({ empty: () => [], on: hasOrder, load: ({ orders }) => load(orders[0]!.woId) })

/** What hangs on the first work order that was made of the request. */
const workParts = {
  shutdownDate: workPart<ShutdownRecord>({
    empty: () => ({}),
    load: async ({ srId, orders }) => {
      // With an order, the query names that order and its first task, if it has one; without an
      // order, it names the request. So this part works for an empty list too and carries no
      // `hasOrder` condition, unlike its neighbours.
      const query = orders[0] ? { woId: orders[0].woId, woopId: firstTaskOf(orders)?.woopId } : { srId }
      // Just the first row counts; an empty answer becomes the same `{}` that `empty` gives.
      return (await rows(service.getShutdownRecord(query)))[0] ?? {}
    },
  }),
  furtherOrders: ofFirstOrder(async (woId) => withTags(await rows(service.getWoListBySourceId(woId)))),
  connectWoCost: ofFirstOrder((woId) => rows(service.getConnectWoCost(woId))),
  appraisals: workPart<Awaited<ReturnType<typeof loadAppraisals>>>({
    empty: () => ({ acceptanceData: [], serviceEvaData: [] }),
    on: hasOrder,
    load: ({ orders }) => loadAppraisals(orders[0]!),
  }),
}

/**
 * Reads the type of each value off what its `empty` returns, so `empty` must be typed as the whole
 * value, not just as the literal it gives.
 */
type ValuesOf<Parts extends Record<string, { empty: () => unknown }>> = {
  [Key in keyof Parts]: ReturnType<Parts[Key]['empty']>
}
type RequestKey = keyof typeof requestParts
type WorkKey = keyof typeof workParts
/**
 * `connectWoList` is no part but the record of the work session. It is listed so that callers can
 * refresh it and read its state like any part.
 */
type PartKey = RequestKey | WorkKey | 'connectWoList'

/**
 * One request with all that is loaded around it. Its work orders are a record of their own, read side by side with it,
 * since several parts wait for the first of them. `onUnknown` hears that the server has no such request.
 */
export const createRequestSession = (srId: string, onUnknown?: () => void) => {
  const main = createRecordSession<RequestRecord, ValuesOf<typeof requestParts>>({
    // `void` makes the answer undefined whatever `onUnknown` returns, so a request the server
    // doesn't know yields no record.
    read: async (id) => (await rows(service.getSrDetail(id)))[0] ?? void onUnknown?.(),
    context: (request) => request,
    parts: requestParts,
  })
  const work = createRecordSession<
    { orders: ReturnType<typeof withTags<ConnectedOrder>> },
    ValuesOf<typeof workParts>,
    Work
  >({
    // `withTags` returns the rows at once and adds the agreement tag to the same reactive rows
    // later, so the orders don't wait for it.
    read: async (id) => ({ orders: withTags(await rows(service.getConnectWos(id))) }),
    context: ({ orders }) => ({ srId, orders }),
    parts: workParts,
  })
  main.open(srId)
  work.open(srId)

  // Until a record is there, a stub with the id and an empty status stands in, so what is computed
  // from the request needs no null check.
  const request = computed(() => main.record.value ?? { srId, statusCode: '' })
  // The request's own orders come first, then the further ones of the first order: A and B with a
  // further C give A, B, C. The rows stay the same objects, so tags that arrive later still show.
  const connectWoList = computed(() => [...(work.record.value?.orders ?? []), ...work.values.furtherOrders])
  const roles = computed(() =>
    requestRoles(request.value, connectWoList.value, login.user(), storage.get<ReporterInfo>('reporter-info')),
  )

  const srAllWorkLogs = computed((): RequestLog[] => {
    // The waiting line is no log of the server but an entry put in front of them. It is left out
    // when `srCenterPeopleIsUser` holds or when there is no text.
    const waiting = roles.value.srCenterPeopleIsUser ? '' : waitingText(request.value)
    const logs = requestLogs(main.values.logs, {
      orders: connectWoList.value,
      workflow: main.values.workflowData,
      translate: languageTransform,
      created: ({ woTypeName, priorityName }) =>
        t('LBL_PROGRESS_CREATED_WITH_PIORITY', { A: woTypeName, B: priorityName }),
    })
    return waiting ? [{ logText: waiting }, ...logs] : logs
  })

  // The order of the checks matters: `connectWoList` is in neither table, and whatever isn't in
  // `workParts` goes to the main session. `appraisals` is refreshed by `work`, `logs` by `main`. A
  // key present in both tables would reach `work` alone.
  const refreshOne = (key: PartKey) =>
    key === 'connectWoList'
      ? work.load()
      : key in workParts
        ? work.refresh(key as WorkKey)
        : main.refresh(key as RequestKey)

  // `toRefs` keeps each value tied to its session; spreading the plain values would freeze them as
  // they are now. `reactive` unwraps the refs, so readers need no `.value`. The evaluations are
  // sorted into a new array by number, so group 10 follows group 2. Totals of '12.5', null and 'x'
  // enter the fee as 12.5, 0 and 0.
  return reactive({
    ...toRefs(main.values),
    ...toRefs(work.values),
    srId,
    state: main.state,
    unread: main.unread,
    unreadParts: computed(() => new Map<string, Unread>([...main.unreadParts, ...work.unreadParts])),
    states: computed((): Record<PartKey, PartState> => ({
      ...main.states,
      ...work.states,
      connectWoList: work.state.value,
    })),
    srDetailData: request,
    roles,
    connectWoList,
    srAllWorkLogs,
    malShowContent: computed(() => main.values.srMalfunction.map(shownFault)),
    attachList: computed(() => showable(main.values.files)),
    extendedFields: computed(() => fieldsOfRequest(request.value, main.values.fieldTemplate, t('LBL_DESCRIPTION'))),
    acceptanceData: computed(() => work.values.appraisals.acceptanceData),
    serviceEvaData: computed(() =>
      work.values.appraisals.serviceEvaData.toSorted((one, other) => Number(one.seqGroup) - Number(other.seqGroup)),
    ),
    totalFee: computed(() =>
      work.values.connectWoCost.reduce((sum, { total }) => addQuantity(sum, Number(total) || 0), 0),
    ),

    refresh: (...keys: PartKey[]) => Promise.all(keys.map(refreshOne)),
    /** Reads the request and these parts anew, for what sends them back; false when that failed. */
    current: async (...keys: PartKey[]) =>
      (await main.refreshRecord()) && (await Promise.all(keys.map(refreshOne))).every(Boolean),
    /** Reads everything again in place; answers as soon as the request itself is there. */
    DATA_INIT() {
      // Both readings start together, but the one of the orders isn't awaited: a caller that goes
      // on after the answer can still find the old orders.
      const arrived = main.reload()
      void work.load()
      return arrived
    },
    REFRESH_SR_MALFUNCTION: () => main.refresh('srMalfunction'),
  })
}

export type RequestSession = ReturnType<typeof createRequestSession>

/**
 * Not exported, so the session is reached through the two functions below. The `!` there only
 * quiets the type: without a providing component above the card, `inject` gives undefined.
 */
const sessionKey: InjectionKey<RequestSession> = Symbol('request')

/**
 * Has to be called during a component's setup, as `provide` demands. It returns the session so
 * that the page can create, provide and keep it in one expression.
 */
export const provideRequestSession = (request: RequestSession) => {
  provide(sessionKey, request)
  return request
}

/** The request of the page that the asking card stands on. */
export const useRequestSession = () => inject(sessionKey)!
