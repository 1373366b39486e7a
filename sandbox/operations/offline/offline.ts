import type { UploadDatas } from '../../../src/domain/offline/journal'
import { byId, type Data } from '../../data'
import type { Task } from '../../data/tasks/work'
import { Refusal } from '../../envelope'
import { post, type Call } from '../../operation'
import { keepCheckRecord } from '../checks/answers'
import { createFollowUps } from '../checks/follow-ups'
import { assetRow, locationRow } from '../objects/records'
import { takeStep } from '../tasks/status-steps'
import { logWork, type FileLogs } from '../tasks/work-log'

const isLocked = ({ more }: Task) => more?.offlineStatus === 'OFFLINE'

/** A task that nobody else has taken along. */
const taskFor = ({ data, user }: Call<object>, woopId: string | undefined) => {
  const task = data.tasks.find(({ id }) => id === woopId)
  if (!task) throw new Refusal('任务不存在', 'The task does not exist')
  if (isLocked(task) && (task.more?.offlineBy ?? user.id) !== user.id)
    throw new Refusal('任务已被他人离线下载', 'Somebody else has taken the task offline')
  return task
}

/** The same call at the time that the phone has recorded. */
const at = (call: Call<object>, time: unknown): Call<object> => ({
  ...call,
  world: { ...call.world, now: () => new Date(`${String(time).replace(' ', 'T')}+08:00`) },
})

/** A phone that got no answer sends its queue again: what was booked is known by its time and content. */
const unbooked = <Entry>({ uploaded }: Data, entries: Entry[] = []) => {
  const fresh = entries.filter((entry) => !uploaded.includes(JSON.stringify(entry)))
  uploaded.push(...fresh.map((entry) => JSON.stringify(entry)))
  return fresh
}

const replay = (call: Call<UploadDatas>) => {
  const { data, sent } = call
  const { woCheckListRecMap = {} } = sent
  const task = taskFor(call, Object.keys(woCheckListRecMap)[0])
  const lock = task.more?.offlineStatus
  task.more = { ...task.more, offlineStatus: '' }

  for (const record of unbooked(data, Object.values(woCheckListRecMap).flat())) {
    // The phone names assets only, and no follow-ups: a group keeps its place or its typed name, and what it has promised.
    const { locationId, objectName } = byId(data.checkGroups, record.woChecklistGroupId)
    const object = !record.assetId && { locationId, assetsName: objectName }
    keepCheckRecord(call, { ...record, ...object, trigger: undefined })
  }
  const notes = unbooked(data, sent.woLogs).map(({ logTime, logText: text, description, fileLogs }) => ({
    time: logTime,
    book: () => logWork(at(call, logTime), task, { text, description, files: fileLogs as FileLogs, manual: true }),
  }))
  for (const { type, woopNowStatus, woopData } of unbooked(data, sent.woOperationList)) {
    const logTime = String(woopData.logTime)
    while (notes[0] && notes[0].time < logTime) notes.shift()!.book()
    takeStep(at(call, logTime), type, { id: woopData.id, logTime }, woopNowStatus)
    if (type !== 'complete') continue
    for (const group of data.checkGroups.filter(({ taskId }) => taskId === task.id))
      createFollowUps(at(call, logTime), group)
  }
  notes.forEach(({ book }) => book())
  task.more.offlineStatus = lock
}

/** Tasks are taken along, and brought back. */
export const operations = [
  post('tova_assets', 'postLineAssetTreeApi', ({ data, user }) => ({
    locationList: data.locations.map((place) => locationRow(data, place, user.language)),
    assetList: data.assets.map((asset) => assetRow(data, asset, user.language)),
  })),

  post<{ woopIds: string[]; offlineStatus: string }>('tova_maint_pf', 'postWoopOfflineStatusApi', (call) => {
    const { woopIds = [], offlineStatus } = call.sent
    for (const task of woopIds.map((id) => taskFor(call, id))) {
      task.more = { ...task.more, offlineStatus, offlineBy: call.user.id }
    }
  }),

  /** Books all of a queue, or nothing. */
  post<UploadDatas>('tova_sr', 'offlineWoSave', (call) => {
    const before = structuredClone(call.data)
    try {
      replay(call)
    } catch (refusal) {
      Object.assign(call.data, before)
      throw refusal
    }
  }),
]
