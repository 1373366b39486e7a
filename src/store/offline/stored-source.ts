/*
 * Lets a task be read and changed from what the phone holds. The downloaded pack is never
 * rewritten here: steps and notes go into the task's journal, saved check groups into its answers,
 * and reading lays both over the pack. Each change runs under `alone` and reads the pack and
 * journal afresh, so it builds on what another tab stored last.
 */
import { inLanguage } from '@/core/labels'
import { session } from '@/core/session'
import { zonedNow } from '@/core/times'
import { guid } from '@/core/utils'
import { groupNow, withSave, type SavedGroup, type Visit } from '@/domain/offline/answers'
import { recordNow, withNote, withStep, type Author, type Journal } from '@/domain/offline/journal'
import type { PackedGroup, TaskPack } from '@/domain/offline/pack'
import { summariseLabour } from '@/domain/on-site/labour'
import { dashed } from '@/domain/server-time'
import { labourClock } from '../on-site/loads'
import { onlyParts, type TaskSource } from '../tasks/task-source'
import { alone, notRead, notStored, shelf, telling } from './shelf'

/**
 * The name may be plain text or a record by language, of which `zh_CN` is taken.
 */
const author = (): Author => {
  const { name, workcenters } = session.user() ?? {}
  return {
    name: (typeof name === 'string' ? name : name?.zh_CN) ?? '',
    places: workcenters ?? [],
    now: zonedNow().format(dashed.second),
    newId: guid,
  }
}

const alreadyUploaded = telling(() =>
  inLanguage(
    '任务已在其他窗口上传，本次更改未保存',
    'The task has been uploaded in another window. This change was not saved',
  ),
)

const movedOn = telling(() =>
  inLanguage(
    '任务状态已在其他窗口更改，本次操作未保存',
    'The task has moved on in another window. This step was not saved',
  ),
)

/** A task that may still be changed. Another tab may have uploaded it, and have left offline mode since. */
const openTask = async (woopId: string) => {
  // `notRead` and `alreadyUploaded` both reject once they have told the user, so a caller goes on
  // only with a task that is still open.
  const [pack, journal] = await Promise.all([shelf.pack(woopId), shelf.journal(woopId)]).catch(notRead)
  if (!pack || journal.local_uploadStatus === 'uploaded') return alreadyUploaded()
  return { pack, journal }
}

const change = (woopId: string, changed: (journal: Journal, pack: TaskPack) => Journal | Promise<never>) =>
  alone(async () => {
    const { pack, journal } = await openTask(woopId)
    // `changed` is awaited before the `catch` is attached, so a step that `movedOn` turns down
    // does not also report full storage.
    await shelf.keepJournal(woopId, await changed(journal, pack)).catch(notStored)
  })

/** Resolves once the save is stored. */
export const saveGroup = (visit: Visit) =>
  alone(async () => {
    const { woopId, woChecklistGroupId: id } = visit.group
    const { pack, journal } = await openTask(woopId)
    const group = pack.local_TaskCheckList.find((each) => each.woChecklistGroupId === id)
    if (!group) return alreadyUploaded()
    const all = await shelf.answers(woopId).catch(notRead)
    await shelf.keepAnswers(woopId, withSave(all, group, visit, journal.taken.saves)).catch(notStored)
  })

const savedOf = (all: readonly SavedGroup[], { woChecklistGroupId }: PackedGroup) =>
  all.find(({ record }) => record.woChecklistGroupId === woChecklistGroupId)

/** The phone in the place of the server, for one session of a task. */
export const storedSource = (): TaskSource => {
  /** Parts are read after their record. */
  let pack: TaskPack

  const journalOf = (woopId: string) => shelf.journal(woopId).catch(notRead)

  return {
    async read(woopId) {
      const [stored, journal] = await Promise.all([shelf.pack(woopId), shelf.journal(woopId)]).catch(notRead)
      if (!stored) return undefined
      // Kept for the parts, which take the pack from here but read the journal and answers anew
      // each time.
      pack = stored
      return { ...recordNow(pack, journal), offlineStatus: '', local_uploadStatus: journal.local_uploadStatus }
    },

    parts: onlyParts({
      // Lines written on the phone come before the downloaded ones.
      logs: async ({ woopId }) => [...(await journalOf(woopId)).lines, ...pack.local_TaskLogs],
      slaCommitment: async () => pack.local_SlaCommitment,
      shutdownDate: async () => pack.local_TaskShutdownRecord ?? {},
      taskConnectSr: async () => pack.local_TaskConnectSr,
      defaultRuleCenterList: async () => pack.local_DefaultRuleCenterList,
      // Once the journal has `stays`, they replace the downloaded list as a whole, even when they
      // are empty.
      taskLabourList: async ({ woopId }) =>
        summariseLabour((await journalOf(woopId)).stays ?? pack.local_TaskLabourList, labourClock()),
      async taskCheckList({ woopId }) {
        const all = await shelf.answers(woopId).catch(notRead)
        return pack.local_TaskCheckList.map((group) => groupNow(group, savedOf(all, group)))
      },
    }),

    operable: (task) => task.local_uploadStatus !== 'uploaded',
    // The step carries the status that its page showed. If two tabs show the same status and the
    // first moves the task on, the second one's step no longer matches the journal and is turned
    // down, not applied twice.
    taskOperation: (step) =>
      change(step.woopData.id, (journal, pack) =>
        step.woopNowStatus === recordNow(pack, journal).woopStatusCode
          ? withStep(journal, pack, step, author())
          : movedOn(),
      ),
    saveLog: (note) => change(note.woopId, (journal, pack) => withNote(journal, pack, note, author())),
  }
}
