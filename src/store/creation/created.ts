import { told } from '@/core/http'
import { session } from '@/core/session'
import { removedFiles, type CreationForm } from '@/domain/creation/form'
import type { Creator } from '@/domain/creation/order-record'
import { replacePage } from '@/runtime/pages'
import { deleteFileLogList } from '@/services/capture/attachment-service'
import { createService, type SavedOrder } from '@/services/creation/create-service'
import { deleteToolLine, getToolList } from '@/services/on-site/tools'
import { useTaskDetailStore } from '../tasks/task-detail'

export const currentCreator = (): Creator => {
  const user = session.user()
  return { id: user?.id ?? '', phone: user?.phone, orgId: user?.entryentity?.[0]?.dpt?.id }
}

/** The first task of an order that has been saved. The order stands whether or not its task can be read. */
export const createdTask = async ({ workorder_operations: tasks }: SavedOrder) => {
  const woopId = tasks?.[0]?.id
  return woopId ? (await createService.getTaskDetail(woopId).catch(told))?.data?.[0] : undefined
}

/** For a stored record that has been saved: what the user has taken out of its panels still hangs on it. */
export const deleteRemovedFiles = async (form: CreationForm, formMark: string, pkId: string) => {
  const files = pkId ? removedFiles(form) : []
  if (files.length) await deleteFileLogList(files.map(({ uid: fileUid }) => ({ formMark, pkId, fileUid })))
}

/** Likewise the tools. Those that somebody, or a try without an answer, has withdrawn by now are not listed any more. */
export const deleteRemovedTools = async ({ entry: { woId, woopId }, removedTools }: CreationForm) => {
  if (!removedTools.length) return
  const { data } = await getToolList({ woId, woopId })
  for (const { id } of data?.woToolEntryDTOList ?? []) if (removedTools.includes(id)) await deleteToolLine(woId, id)
}

/** Opens the task in the form's place; with `starts`, its page starts it. */
export const toWoopDetail = async (woopId: string, starts = false) => {
  const store = useTaskDetailStore()
  store.UPDATE_WOOP_ID(woopId)
  store.UPDATE_CURRENT_EDIT_WO(false)
  store.UPDATE_OPERABLE(true)
  store.UPDATE_AUTO_START_WORK(starts)
  await replacePage('/pages/task-detail/view/task-detail', { woopId })
}
