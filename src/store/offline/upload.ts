import { told } from '@/core/http'
import { queueOf, type Journal } from '@/domain/offline/journal'
import { offlineServer as server } from '@/services/offline/server'
import { alone, notRead, notStored, shelf } from './shelf'
import { noteStranded, strandedTasks } from './stranded'

const succeeds = (call: Promise<unknown>) => call.then(() => true, told)

/**
 * Sends what the server lacks of a task, then unlocks it; answers whether both went through. Each answer of the server
 * is stored before anything else is asked of it.
 */
export const uploadTask = (woopId: string) =>
  alone(async () => {
    const [pack, stored, groups] = await Promise.all([
      shelf.pack(woopId),
      shelf.journal(woopId),
      shelf.answers(woopId),
    ]).catch(notRead)
    const queue = queueOf(woopId, stored, groups)
    // Another tab may have uploaded it, and have left offline mode since.
    if (stored.local_uploadStatus === 'uploaded' || (!pack && !queue)) return true
    let journal = stored
    const keep = (changes: Partial<Journal>) =>
      shelf.keepJournal(woopId, (journal = { ...journal, ...changes })).catch(notStored)

    // A phone that is full now would forget what the server has taken, and send it again.
    await keep({})
    const arrived = !queue || (await succeeds(server.uploadOfflineTaskItem(queue.body)))
    if (queue && arrived) await keep({ taken: queue.taken })

    const whole = !!arrived && !!(await succeeds(server.updateTaskOfflineStatus(woopId)))
    await keep({ local_uploadStatus: whole ? 'uploaded' : 'uploadErr' })
    return whole
  })

/** Gives back the tasks that were locked for this phone and never reached its list. */
export const unlockStranded = () =>
  alone(async () => {
    const rows = await shelf.rows()
    const lost = strandedTasks().filter((id) => !rows.some(({ woopId }) => woopId === id))
    // One by one: a task that somebody else has locked since holds up no other.
    const free = await Promise.all(lost.map((id) => succeeds(server.updateTaskOfflineStatus(id))))
    await Promise.all(lost.map(shelf.forget))
    await noteStranded(lost.filter((_, at) => !free[at]))
  })

const clearUploadedData = async () => {
  const [rows, tasks] = await Promise.all([shelf.rows(), shelf.getLocalTaskList()])
  const gone = tasks.filter((task) => task.local_uploadStatus === 'uploaded').map(({ woopId }) => woopId)
  await shelf.keepRows(rows.filter(({ woopId }) => !gone.includes(woopId)))
  await Promise.all(gone.map(shelf.forget))
}

/** Tasks that were not uploaded stay on the phone, and locked. Cut off anywhere, it leaves a state that the app can go on from. */
export const leaveOfflineMode = () =>
  alone(async () => {
    await clearUploadedData()
    await shelf.setOfflineModelFlag(false)
    await shelf.clearLocalLocsAndAssets().catch(() => undefined)
  }).catch(notStored)
