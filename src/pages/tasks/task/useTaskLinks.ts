/*
 * Builds the ways out of a task: the returned functions turn the task's values into a page path
 * with a query, or into a form of the host, and open it. They share one `task` object and read it
 * when they are called, not when `useTaskLinks` runs. Where a function needs a part of the task
 * that may not be there yet, it asks for it by name through `have` or `openCurrent`, inside `run`,
 * and reads that part only afterwards.
 */
import { operationPages } from '@/components/on-site/panels/panel'
import { isPC } from '@/core/app'
import { openHostForm } from '@/core/host-frame'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import { guid } from '@/core/utils'
import { reading } from '@/core/writes'
import { editRequest, leadsToRequest, relatedRequest } from '@/domain/creation/source-data'
import type { OutsourceRequest, RelatedOrder, Solution } from '@/domain/tasks/task-parts'
import type { RelatedType } from '@/domain/tasks/task-record'
import { openPage } from '@/runtime/pages'
import { taskDetailService } from '@/services/tasks/task-detail'
import { openWorkflow } from '@/store/on-site/workflow'
import { openWo } from '@/store/open-record'
import type { TaskWork } from './task-work'

const creation = '/pages/tova-create/view'
/**
 * Distributes over a union of paths: if `operationPages` were '/a', the path '/a/b' would give 'b'
 * and '/c/d' would give never. So `toPage` accepts just the names whose full path is a known page.
 */
type OperationOf<Path> = Path extends `${typeof operationPages}/${infer Name}` ? Name : never

/** One of the host's own forms. */
const hostForm = (query: Record<string, string>) => `${session.baseAddress()}/index.html?${new URLSearchParams(query)}`

/** Where a task leads. `showTask` turns the same page to another task. */
export const useTaskLinks = (
  { task, policy, run, have, openCurrent, tell }: TaskWork,
  showTask: (woopId: string) => void,
) => {
  /** One of the pages that work on this task. */
  const toPage = (name: OperationOf<PagePath>, query: object = {}, from?: 'bottom') =>
    openPage(`${operationPages}/${name}`, { woopId: task.woopId, ...query }, from)

  // The parts of the task that a form for an order takes over. `as const` keeps the literal names,
  // so that the list can be spread into `openCurrent` and `have`.
  const copied = ['taskMalfunction', 'fieldTemplate', 'extContractFields'] as const

  return {
    showTask,
    toPage,
    /** The same for a page that is a form of the task's own values. */
    toForm: (name: OperationOf<PagePath>, from?: 'bottom') => run(() => openCurrent(() => toPage(name, {}, from))),

    toWoDetail(order: RelatedOrder) {
      // Two elements are enough to tell one operation from several. Exactly one leads straight to
      // its task; none, several or a missing list lead to the order.
      const [only, second] = order.workOrderOperationDTOList ?? []
      return only && !second ? showTask(only.woopId) : openWo(order)
    },

    toAssetSwitching: () =>
      task.backUpAssetList.length
        ? openPage('/pages/task-detail/view/asset-switching/asset-switching', { woopId: task.woopId })
        : tell({ title: '没有可切换的设备' }),

    toWorkflow: (procInstId: string) =>
      run(async () => {
        // The processes are searched only once `workflowData` is there; otherwise the tap ends
        // here.
        if (!(await have('workflowData'))) return
        const process = task.workflowData.find(({ proInstId }) => proInstId === procInstId)
        if (!process) return packToast({ title: '数据错误' })
        await openWorkflow(process)
      }),

    changeWoInfo: () =>
      run(() =>
        openCurrent(
          () => openPage(`${creation}/create-wo`, { isPC: 'no', sourceData: editRequest(task, guid) }),
          ...copied,
        ),
      ),

    selectReleatedType: (entry: RelatedType) =>
      run(async () => {
        // Decides three things below: which list of types is read, whether the task's parts are
        // needed, and which form opens.
        const isRequest = leadsToRequest(entry)
        const { data } = await reading(isRequest ? taskDetailService.getSrType : taskDetailService.getWorkOrderType)
        const { isPC: layout, copiesWork } = policy.relatedOrder
        // Only an order that copies the work needs these parts. A request goes on without them,
        // and so does an order under a policy with `copiesWork: false`.
        if (!isRequest && copiesWork && !(await have(...copied))) return
        // Stays undefined when the list is missing or lacks the type; `relatedRequest` is called
        // all the same.
        const target = data?.find(({ id }) => id === entry.orderTypeId)
        const sourceData = relatedRequest(task, entry, target, guid, copiesWork)
        if (isRequest) await openPage(`${creation}/create-sr`, { isPC: 'no', sourceData })
        else await openPage(`${creation}/create-wo`, { isPC: layout, sourceData })
      }),

    createMaintScheme() {
      // The two forms are keyed differently: the app's page takes the `woopId` of the task, the
      // host's form the `woId` of the order it belongs to.
      if (!isPC.value) return openPage(`${creation}/create-wo-solution`, { sourceId: task.woopId, sourceType: 'WOOP' })
      const form = { formId: 'tova_wo_solution', source: 'tova_workorders_bd', sourceId: task.taskDetailData.woId }
      return openHostForm(hostForm(form), t('LBL_SR_BTN_CREATE') + t('LBL_WO_SOLUTION'))
    },

    createExtEntrust() {
      const externalUrl = hostForm({
        formId: 'tova_outsource_req',
        woId: task.taskDetailData.woId,
        woopId: task.woopId,
      })
      return openPage('/pages/external-webview/external-webview', { externalUrl })
    },

    toAccountDetail: (accountId: string) =>
      openPage('/pages/accounts/account-detail', { accountId, fromWoopId: task.woopId }),

    toMaintSchemeDetail: ({ id }: Solution) =>
      run(async () => {
        // `taskConnectSr` must be there before its first entry is read below. An empty list is
        // allowed: the reporter is then sent as the text 'null'.
        if (!(await have('taskConnectSr'))) return
        await openPage('/pages/maint-scheme/view/maint-scheme', {
          solutionId: id,
          srReporterId: task.taskConnectSr[0]?.creatorId ?? 'null',
          woCenterPeopleIsUser: task.woCenterPeopleIsUser,
          taskCenterPeopleIsUser: task.taskCenterPeopleIsUser,
        })
      }),

    /** Begins a request for outside help, or goes on with one. */
    createOutsourceApplication(request?: OutsourceRequest) {
      const record = task.taskDetailData
      const sourceLine = {
        source: 'tova_workorders_bd',
        sourceId: record.woId,
        sourceType: record.woTypeId,
        sourceTitle: record.name,
        sourceDescribe: record.woDescription,
        assetId: record.woAssetId,
        locationId: record.woLocationId,
        woopId: record.woopId,
      }
      const open = (sourceData: OutsourceRequest | '') =>
        openPage(`${creation}/create-outsource-application`, { sourceLine, sourceData })
      if (!request) return open('')
      return run(() =>
        openCurrent(() => {
          // Looks the request up again by its id, because the one that was tapped may be older
          // than the list is now. If it is no longer listed, no page opens.
          const current = task.connectOutsourceList.find(({ id }) => id === request.id)
          return current && open(current)
        }, 'connectOutsourceList'),
      )
    },
  }
}
