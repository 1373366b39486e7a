import { told } from '@/core/http'
import { t } from '@/core/labels'
import { guid } from '@/core/utils'
import { appraisalAddress, objectAddress, type AppraisedWork } from '@/core/web-address'
import { reading } from '@/core/writes'
import { draftRequest } from '@/domain/creation/source-data'
import type { KbArticle } from '@/domain/knowledge/articles'
import { openPage } from '@/runtime/pages'
import { taskDetailService } from '@/services/tasks/task-detail'
import { useAssetAlertStore } from './requests/asset-alert'
import { useSrDetailStore } from './requests/sr-detail'
import { useTaskDetailStore } from './tasks/task-detail'
import { useWoDetailStore } from './tasks/wo-detail'

/**
 * How records open, from wherever they are opened: what is written into which store, and which page opens with which
 * query.
 */

/** The `sourceData` with which the form goes on with a task's work order; undefined when there is no such task. */
export const readDraft = async (woopId: string) => {
  const asked = taskDetailService.getMalfunction(woopId)
  // Its failure counts below, also when the task's own comes first.
  asked.catch(() => undefined)
  const record = (await taskDetailService.getTaskDetail(woopId)).data?.[0]
  if (!record) return undefined
  const [faults, template] = await Promise.all([
    asked,
    taskDetailService.getExtendedFields({ woTypeId: record.woTypeId, mgmtClassId: record.professionalClassId }),
  ])
  const parts = { faults: faults.data ?? [], fields: template.data?.fieldRowDTOList ?? [] }
  return draftRequest(record, parts, { descriptionLabel: t('LBL_DESCRIPTION'), newKey: guid })
}

/** Opens the creation form with all that a draft work order holds; `woopId` is the draft's task. */
export const reEditDraft = async (woopId: string) => {
  const sourceData = await reading(() => readDraft(woopId))
    // The user has read what went wrong, and may tap again.
    .catch(told)
  if (sourceData) await openPage('/pages/tova-create/view/create-wo', { isPC: 'no', sourceData })
}

interface TaskOpening {
  /** It is the only task of a work order that was opened from a list. */
  only?: boolean
  /** False: the task's page shall only show. */
  operable?: boolean
  /** Its back arrow leads to the page that opened it, wherever else it would lead. */
  canGoBack?: boolean
}

/** Tells the task's page that opens next what to show, and how. */
export const handOverTask = (woopId: string, { only = false, operable }: TaskOpening) => {
  const store = useTaskDetailStore()
  store.UPDATE_WOOP_ID(woopId)
  store.UPDATE_CURRENT_EDIT_WO(only)
  store.UPDATE_OPERABLE(operable !== false)
}

/** Opens a task; a list's row of a draft work order, whose state `woStatus` tells, opens in the creation form. */
export const openTask = async (
  { woopId, woStatus }: { woopId: string; woStatus?: string | null },
  { canGoBack, ...opening }: TaskOpening = {},
) => {
  if (woStatus === 'DRAFT') return reEditDraft(woopId)
  handOverTask(woopId, opening)
  await openPage('/pages/task-detail/view/task-detail', { woopId, ...(canGoBack && { canGoBack }) })
}

interface OpenedOrder {
  woId: string
  workOrderOperationDTOList?: readonly { woopId: string; woStatus?: string | null }[] | null
}

/** Opens a work order, or its task when a list's row has exactly one. */
export const openWo = async ({ woId, workOrderOperationDTOList: tasks }: OpenedOrder) => {
  if (tasks?.length === 1) return openTask(tasks[0]!, { only: true })
  useWoDetailStore().UPDATE_WO_ID(woId)
  await openPage('/pages/wo-detail/view/wo-detail', { woId })
}

/** As `openWo`, for lists that reopen no draft: an only task opens on its own page, whatever its state. */
export const openListedWo = ({ woId, workOrderOperationDTOList: tasks }: OpenedOrder) =>
  openWo({ woId, workOrderOperationDTOList: tasks?.map(({ woopId }) => ({ woopId })) })

export const openSr = async (srId: string, { canGoBack = false } = {}) => {
  useSrDetailStore().UPDATE_SR_ID(srId)
  await openPage('/pages/sr-detail/view/sr-detail', { srId, ...(canGoBack && { canGoBack }) })
}

export const openAlert = async (id: string) => {
  useAssetAlertStore().UPDATE_ALERT_ID(id)
  await openPage('/pages/asset-alert/view/asset-alert', { id })
}

export const openAssembly = async (woId: string) => {
  await openPage('/pages/assemble-wo/view/assemble-wo', { woId })
}

/** Opens the server's page on which the user evaluates finished work. */
export const openAppraisal = async (work: AppraisedWork) => {
  await openPage('/pages/external-webview/external-webview', { externalUrl: appraisalAddress(work) })
}

/** Opens the server's page of an asset or a place. */
export const openObject = async (kind: 'asset' | 'location', id: string) => {
  await openPage('/pages/external-webview/external-webview', { externalUrl: objectAddress(kind, id) })
}

/** Opens a knowledge article, which its page gets whole. */
export const openArticle = async (article: KbArticle) => {
  const page = await openPage('/pages/kbartical-detail/kbartical-detail')
  page.send('getFileDetailInfo', { data: article })
}
