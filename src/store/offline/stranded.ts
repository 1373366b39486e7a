import { session } from '@/core/session'
import { storage } from '@/runtime/storage'

/*
 * Between the server's lock and the phone's storing the app may be killed. The tasks of that moment are noted before,
 * so that a later start can give them back. The note lies in the app's own storage: to find none costs nothing.
 */
const key = () => `offline_locking_${session.user()?.id}`

export const strandedTasks = () => storage.get<string[]>(key()) ?? []

export const noteStranded = (woopIds: readonly string[]) =>
  woopIds.length ? storage.set(key(), [...new Set(woopIds)]) : storage.remove(key())

/** Without a word to the user. What fails is tried again the next time. */
export const releaseStrandedTasks = async () => {
  if (!strandedTasks().length) return
  try {
    await (await import('./upload')).unlockStranded()
  } catch (fault) {
    console.warn('Tasks that never reached the phone are still locked.', fault)
  }
}
