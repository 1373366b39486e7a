import { told } from '@/core/http'
import { queueOf, type Journal } from '@/domain/offline/journal'
import { offlineServer as server } from '@/services/offline/server'
import { alone, notRead, notStored, shelf } from './shelf'
import { noteStranded, strandedTasks } from './stranded'

const succeeds = (call: Promise<{ success?: unknown }>) =>
  // A hotel's network answers every address with its own page, which is no envelope.
  call.then((answer) => typeof answer === 'object', told)

/**
 * Sends what the server lacks of a task, then unlocks it; answers whether both went through. Each answer of the server
 * is stored before anything else is asked of it.
 */
export const uploadTask = (woopId: string) =>
  alone(async () => {
    const [stored, groups] = await Promise.all([shelf.journal(woopId), shelf.answers(woopId)]).catch(notRead)
    if (stored.local_uploadStatus === 'uploaded') return true
    let journal = stored
    const keep = (changes: Partial<Journal>) => shelf.keepJournal(woopId, (journal = { ...journal, ...changes }))

    const queue = queueOf(woopId, journal, groups)
    const arrived = !queue || (await succeeds(server.uploadOfflineTaskItem(queue.body)))
    // Should this fail, the last write brings it along, and tells if it fails too.
    if (queue && arrived) await keep({ taken: queue.taken }).catch(() => undefined)

    const whole = !!arrived && !!(await succeeds(server.updateTaskOfflineStatus(woopId)))
    await keep({ local_uploadStatus: whole ? 'uploaded' : 'uploadErr' }).catch(notStored)
    return whole
  })

/** Gives back the tasks that were locked for this phone and never reached its list. */
export const unlockStranded = () =>
  alone(async () => {
    const rows = await shelf.rows()
    const lost = strandedTasks().filter((id) => !rows.some(({ woopId }) => woopId === id))
    if (lost.length && !(await succeeds(server.updateTaskOfflineStatus(...lost)))) return
    await Promise.all(lost.map(shelf.forget))
    await noteStranded([])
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
