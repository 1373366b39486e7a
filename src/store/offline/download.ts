/*
 * Fetches tasks for offline work and takes the phone into offline mode. `downloadTaskDataPack`
 * gathers one task and stores nothing; `saveDownloadedData` then takes the rows with their packs.
 * It saves the app's files, locks the new tasks on the server, stores them and sets the offline
 * flag last. The ids are noted as stranded before the lock is asked for, and struck off once the
 * tasks are stored or free again.
 */
import { isRefusal } from '@/core/http'
import { inLanguage } from '@/core/labels'
import { sending, reading } from '@/core/writes'
import type { CheckGroup } from '@/domain/checks/groups'
import { conditionsOf } from '@/domain/checks/rules'
import { assetBindingOf, needsTree, openRequiredItems, type PackedGroup, type TaskPack } from '@/domain/offline/pack'
import { noPlaces } from '@/domain/offline/stored-places'
import type { TaskRecord } from '@/domain/tasks/task-record'
import { assignmentKeys } from '@/domain/tasks/task-roles'
import { keepAppFiles } from '@/runtime/app-files'
import { showModal } from '@/runtime/dialogs'
import { getAssetLocGroupsDetail, getStdCheckRuleList, getWoCheckTree } from '@/services/checks/checks'
import type { PlannedTaskRow } from '@/services/lists/work'
import { offlineServer as server } from '@/services/offline/server'
import { alone, notRead, notStored, shelf } from './shelf'
import { noteStranded, strandedTasks } from './stranded'

/**
 * Members are asked for only when the group's binding names an object group; otherwise
 * `assetLocGroupsDetail` stays undefined. Of the members only enabled assets are kept.
 */
const packGroup = async (group: CheckGroup, task: TaskRecord): Promise<PackedGroup> => {
  const { objectGroupId } = assetBindingOf(group, task)
  const members = objectGroupId ? (await getAssetLocGroupsDetail(objectGroupId)).data?.assetLocDTOS : undefined
  const id = group.woChecklistGroupId
  const [tree, rules] = await Promise.all([getWoCheckTree(id), getStdCheckRuleList(id)])
  const checkRuleList = rules.data ?? []
  // One rule without readable conditions rejects the whole download, while the server can still be
  // reached.
  if (!checkRuleList.every(({ rule }) => conditionsOf(rule))) throw new Error(`A rule of "${group.name}" is no JSON`)
  const checkItemList = tree.data
  // An empty editor would let a step pass over what it requires.
  if (!Array.isArray(checkItemList)) throw new Error(`The items of "${group.name}" are missing`)
  return {
    ...group,
    // Its pictures and manuals stay on the server.
    attachmentInfoList: null,
    uncheckNeedQty: openRequiredItems(checkItemList),
    checkItemList,
    checkRuleList,
    assetLocGroupsDetail: members?.filter(({ type, enable }) => type === 'tova_assets' && enable),
  }
}

/**
 * One group after another, as each sends up to three requests; the order of the groups is kept.
 */
const packGroups = async (groups: readonly CheckGroup[], task: TaskRecord) => {
  const packed: PackedGroup[] = []
  for (const group of groups) packed.push(await packGroup(group, task))
  return packed
}

/** All that the offline pages need of one task. Rejects when any of it is missing. */
export const downloadTaskDataPack = async ({
  woId,
  woopId,
}: Pick<TaskRecord, 'woId' | 'woopId'>): Promise<TaskPack> => {
  const [detail, clocks, logs, requests, groups, labour, shutdowns] = await Promise.all([
    server.downloadTaskDetail(woopId),
    server.downloadSlaCommitment(woId),
    server.downloadTaskLogs(woopId),
    server.downloadWoConnecSr(woId, woopId),
    server.downloadCheckGroupCount(woId, woopId),
    server.downloadLaborTransList(woId, woopId),
    server.downloadShutdownRecord(woId, woopId),
  ])
  const task = detail.data?.[0]
  if (!task) throw new Error('The server knows no such task')
  // These need the task itself, so they wait for the first round of requests.
  const [centres, packedGroups] = await Promise.all([
    server.downloadDefaultWorkResPeople({ ...assignmentKeys(task), actTypeId: undefined }),
    packGroups(groups.data ?? [], task),
  ])
  return {
    local_TaskDetail: task,
    local_SlaCommitment: clocks.data ?? [],
    local_TaskLogs: logs.data ?? [],
    local_TaskConnectSr: requests.data ?? [],
    local_TaskCheckList: packedGroups,
    local_TaskLabourList: labour.data?.data ?? [],
    local_TaskShutdownRecord: shutdowns.data?.[0] ?? null,
    local_DefaultRuleCenterList: centres.data ?? [],
  }
}

const tell = (zh: string, en: string) =>
  showModal({ title: inLanguage('提示', 'Notice'), content: inLanguage(zh, en), showCancel: false })

const downloadTree = async () => {
  const { data } = await reading(server.postLineAssetTreeApi, '正在下载基础资料...')
  return { locationList: data?.locationList ?? [], assetList: data?.assetList ?? [] }
}

/** Tasks that could not be stored must not stay locked. Answers whether they are free again. */
const giveBack = async (woopIds: string[]) => {
  // `forget` does not reject when a removal fails, so the unlocking is tried in any case.
  await Promise.all(woopIds.map(shelf.forget))
  // Without ids no request is sent. A failed request counts as still locked.
  const unlocked = !woopIds.length || (await server.updateTaskOfflineStatus(...woopIds).catch(() => undefined))
  if (unlocked) {
    void tell(
      '离线数据未能保存到手机，所选任务已解除锁定。请清理存储空间后重试',
      'The data could not be saved on the phone, and the chosen tasks are unlocked. Free some space and try again',
    )
  } else {
    void tell(
      '离线数据未能保存到手机，所选任务仍被锁定。请清理存储空间后重试',
      'The data could not be saved on the phone, and the chosen tasks are still locked. Free some space and try again',
    )
  }
  return !!unlocked
}

export interface DownloadedTask {
  row: PlannedTaskRow
  pack: TaskPack
}

/**
 * Rejects when reading the list, loading the tree or locking fails, before any pack is written.
 * Once storing has begun, a failure answers false instead, and `giveBack` has told the user.
 */
const lockAndStore = async (downloaded: readonly DownloadedTask[]) => {
  const stored = await shelf.rows().catch(notRead)
  // What another tab has stored meanwhile may already hold work.
  const fresh = downloaded.filter(({ row }) => !stored.some(({ woopId }) => woopId === row.woopId))
  // With A on the phone and A and B downloaded, only B is locked and written; A keeps its row and
  // its pack.
  const woopIds = fresh.map(({ row }) => row.woopId)
  const rows = [...stored, ...fresh.map(({ row, pack }) => ({ ...row, needsTree: needsTree(pack) }))]

  // All tasks share one stored tree, which is overwritten below. Rows stored earlier count too, or
  // they would lose the places they pick from.
  const tree = rows.some((row) => row.needsTree) ? await downloadTree() : noPlaces()
  const stranded = strandedTasks()
  // Works from the list as it was before this download. With 1 stranded and 2 new, 1 and 2 are
  // noted; both `settle([2])` and `settle([])` then leave just 1.
  const settle = (settled: readonly string[]) =>
    noteStranded(stranded.filter((id) => !settled.includes(id))).catch(() => undefined)

  if (woopIds.length) {
    await sending(async () => {
      // Noted first, so that the ids are still known if the app ends between the lock and the
      // storing.
      await noteStranded([...stranded, ...woopIds]).catch(notStored)
      // After any failure but a refusal the ids stay noted, since the server may have locked the
      // tasks before its answer was lost.
      await server.lockTasks(woopIds).catch(async (failure: unknown) => {
        // Then the lock may be somebody else's, and is not for this phone to lift.
        if (isRefusal(failure)) await settle([])
        throw failure
      })
    }, '正在锁定相关工单...')
  }

  return sending(async () => {
    try {
      // The order matters: the list names a task only after its pack is written, and offline mode
      // begins only when everything is there.
      await shelf.updateLocalLocsAndAssets(tree)
      for (const { row, pack } of fresh) await shelf.keepPack(row.woopId, pack)
      await shelf.keepRows(rows)
      await shelf.setOfflineModelFlag(true)
      await settle(woopIds)
      return true
    } catch (fault) {
      console.warn('The downloaded tasks could not be stored.', fault)
      // The earlier list goes back before `giveBack` removes the packs, so that no row is left
      // without one.
      await shelf.keepRows(stored).catch(() => undefined)
      // Tasks that are still locked stay noted as stranded.
      if (await giveBack(woopIds)) await settle(woopIds)
      return false
    }
  }, '保存中')
}

/** Enters offline mode, with the tasks on the phone and these. False, or a rejection, once the user knows why not. */
export const saveDownloadedData = async (downloaded: readonly DownloadedTask[]) => {
  const files = await reading(keepAppFiles, inLanguage('正在保存应用文件...', 'Saving the app...'))
  // Stops before any task is locked.
  if (files === 'failed') {
    void tell(
      '应用文件未能保存到手机，请检查网络后重试',
      'The app could not be saved on the phone. Check the network and try again',
    )
    return false
  }
  if (files === 'impossible') {
    await tell(
      '此浏览器无法保存应用文件，离线期间请勿关闭或刷新页面',
      'This browser cannot keep the app. Do not close or reload the page while you have no network',
    )
  }
  // The files are saved before this, so that a slow network does not keep other tabs from storing
  // their work.
  return alone(() => lockAndStore(downloaded))
}
