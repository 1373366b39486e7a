/*
 * Defines the parts around a task in two tables, one for the cards above the panels and one for
 * those below them and for actions. A part loads by the task's id alone or from the context of the
 * loaded task, and `on` holds it back where the task gives no reason to ask. Missing answers are
 * mapped to the part's `empty` value, so readers meet one shape throughout.
 */
import { rowsOf } from '@/core/base-data'
import { showable } from '@/domain/capture/attachments'
import type { FieldDescription, ReferenceField, ReferenceFilter } from '@/domain/configured-fields'
import type { FaultLine } from '@/domain/faults/fault-line'
import { hasId } from '@/domain/ids'
import type { KbArticle } from '@/domain/knowledge/articles'
import type { BackupAssetCandidate } from '@/domain/objects/backups'
import type { ShutdownRecord } from '@/domain/tasks/shutdown'
import type * as Row from '@/domain/tasks/task-parts'
import type { TaskRecord } from '@/domain/tasks/task-record'
import { assignmentKeys } from '@/domain/tasks/task-roles'
import type { WorkLog } from '@/domain/tasks/work-logs'
import type { Text } from '@/domain/texts'
import { taskDetailService as service } from '@/services/tasks/task-detail'
import { part, rows } from './part'

/** What the cards above the panels show. */
export const overviewParts = {
  logs: part<WorkLog[]>({ empty: () => [], loadById: (id) => rows(service.getTaskLogs(undefined, id)) }),
  taskMalfunction: part<FaultLine[]>({ empty: () => [], loadById: (id) => rows(service.getMalfunction(id)) }),
  extContractFields: part<ReferenceField[]>({ empty: () => [], loadById: () => service.getExtContractFeild() }),
  maintainReliability: part<{ cxlByWoowner?: Text } | undefined>({
    empty: () => undefined,
    // Asks without the task's id, as the call takes no argument.
    loadById: async () => (await service.GetReliabilityConfigInfo()).data ?? undefined,
  }),

  fieldTemplate: part<FieldDescription[]>({
    empty: () => [],
    load: async ({ task }) => {
      // The template depends on the order type and the professional class, so it needs the loaded
      // task and can't go by id alone.
      const query = { woTypeId: task.woTypeId, mgmtClassId: task.professionalClassId }
      return (await service.getExtendedFields(query)).data?.fieldRowDTOList ?? []
    },
  }),
  shutdownDate: part<ShutdownRecord>({
    empty: () => ({}),
    load: async ({ woId, woopId }) => (await rows(service.getShutdownRecord(woId, woopId)))[0] ?? {},
  }),
  woSolutionList: part<Row.Solution[]>({
    empty: () => [],
    load: ({ woId }) => rows(service.getWoSolutionList({ source: 'tova_workorders_bd', sourceId: woId })),
  }),
  attachList: part<Row.OrderFile[]>({
    empty: () => [],
    // The files are filtered here, so the stored value is already the showable list. The request
    // session keeps the raw files and filters them in a computed value instead.
    load: async ({ woId }) => showable(await rows(service.postFileLogFetch(woId))),
  }),
  slaCommitment: part<Row.SlaClock[]>({
    empty: () => [],
    // The id is its own condition: without an order there is nothing to ask for.
    on: ({ woId }) => woId,
    load: ({ woId }) => rows(service.getSlaCommitment({ woIds: woId })),
  }),
  sourceWoopDetail: part<TaskRecord | undefined>({
    empty: () => undefined,
    // A `sourceId` under another `sourceType` isn't the id of a task and must not be read as one.
    // The check also backs the `!` in `load`.
    on: ({ task }) => task.sourceType === 'WOOP' && hasId(task.sourceId),
    load: async ({ task }) => (await rows(service.getTaskDetail(task.sourceId!)))[0],
  }),
  /** The task's object has a catalogue of faults. */
  assetMalRelation: part({
    empty: () => false,
    // An object can be an asset or a location, and either is enough to ask.
    on: ({ task }) => hasId(task.woopAssetId) || hasId(task.woopLocationId),
    // Only the existence of rows is kept: 3 themes give true, none gives false.
    load: async ({ task }) =>
      (await rows(service.getMalTheme(task.woopLocationId, task.woopAssetId, task.woSiteId))).length > 0,
  }),
  taskConnectSr: part<Row.RelatedRequest[]>({
    empty: () => [],
    load: ({ woId, woopId }) => rows(service.getWoConnecSr(woId, woopId)),
  }),
  connectOutsourceList: part<Row.OutsourceRequest[]>({
    empty: () => [],
    // The flag comes from the order type in the context, not from the task.
    on: ({ type }) => type.outsourceFlag,
    load: async ({ woId }) => rowsOf((await service.getOutsourceReqPage(woId)).data),
  }),
  backUpAssetData: part<Row.BackupSwitch[]>({
    empty: () => [],
    on: ({ task }) => hasId(task.woopAssetId),
    load: ({ task, woId }) => rows(service.getBackUpAsset({ woId, downAssetId: task.woopAssetId })),
  }),
  backUpAssetList: part<BackupAssetCandidate[]>({
    empty: () => [],
    // Needs an asset and a backup setting that is neither missing nor 'INVISIBLE'. The setting is
    // then sent along in the query.
    on: ({ task }) => hasId(task.woopAssetId) && task.woTypeBackupAsset && task.woTypeBackupAsset !== 'INVISIBLE',
    load: ({ task }) =>
      rows(service.getBackUpAssetList({ backupAsset: task.woTypeBackupAsset, assetId: task.woopAssetId })),
  }),
}

const sourceType = 'WO,CHECKLIST,CLL'

/** What the cards below the panels show, and what only an action needs. */
export const closingParts = {
  connectOrders: part<{ origins: Row.RelatedOrder[]; requests: Row.RelatedRequest[]; orders: Row.RelatedOrder[] }>({
    empty: () => ({ origins: [], requests: [], orders: [] }),
    load: async ({ woId }) => {
      // The three lists are read side by side, and one rejection rejects the whole part. The first
      // and the last use the same service in opposite directions: `woId` finds the orders this one
      // came from, `sourceId` those made from it.
      const [origins, requests, orders] = await Promise.all([
        rows(service.getWoListBySourceId({ sourceType, woId })),
        rows(service.getSrListBySourceId({ sourceType, sourceReference: woId })),
        rows(service.getWoListBySourceId({ sourceType, sourceId: woId })),
      ])
      return { origins, requests, orders }
    },
  }),
  kbArticleList: part<KbArticle[]>({
    empty: () => [],
    load: async ({ task }) => rowsOf((await service.postKbArticlePage(task.woopAssetId, task.woopLocationId)).data),
  }),

  defaultRuleCenterList: part<Row.ProposedCentre[]>({
    empty: () => [],
    onDemand: true,
    // The task's fields are turned into the query by `assignmentKeys`. As the part is on demand,
    // it is meant to be asked for by the action that needs the proposal.
    load: ({ task }) => rows(service.getDefaultWorkResPeople(assignmentKeys(task))),
  }),
  inProgressTasks: part<Row.RunningTask[]>({
    empty: () => [],
    onDemand: true,
    // Comparing as text catches both `true` and 'true'. A row without the flag becomes 'undefined'
    // and stays in the list.
    load: async () =>
      rowsOf((await service.getWoopGoingList()).data).filter(({ assembleFlag }) => String(assembleFlag) !== 'true'),
  }),
  workflowData: part<Row.WorkflowProcess[]>({
    empty: () => [],
    onDemand: true,
    load: ({ woId }) => rows(service.getWorkflowTask(woId)),
  }),
  extContractFilter: part<ReferenceFilter[]>({
    empty: () => [],
    onDemand: true,
    // This call answers with the list itself, so it doesn't go through `rows` like the others.
    load: ({ task }) => service.getExtContractFeildFilter(task.woSiteId, task.professionalClassId),
  }),
}
