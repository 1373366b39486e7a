import { sentSecond } from '@/domain/server-time'
import { getWoopLaborTransList, postWoLaborEnter, postWoLaborEnterAndExit } from '@/services/on-site/labour'
import { createEvidence } from '../evidence'
import type { TaskSession } from '../tasks/task-session'

type Entry = Parameters<typeof postWoLaborEnter>[0] & Partial<Parameters<typeof postWoLaborEnterAndExit>[0]>

/** Records who is, or was, on site for a task. The labour list tells of a stay whose answer is missing. */
export const useStays = (task: TaskSession) => {
  const saveWithProof = createEvidence(
    () =>
      task.states.taskLabourList === 'ready' ? task.taskLabourList.flatMap(({ transList }) => transList) : undefined,
    async () => (await getWoopLaborTransList(task.taskDetailData)).data?.data ?? [],
    ({ woLaborId }) => woLaborId,
  )

  return ({ endTime, ...entry }: Entry) =>
    saveWithProof(
      // He may have come and gone since: a stay proves only one that ends like it, or goes on like it.
      (stay) => stay.workCenterPeopleId === entry.workCenterPeopleId && sentSecond(stay.endTime) === (endTime || null),
      (proof) => (endTime ? postWoLaborEnterAndExit({ ...entry, endTime }, proof) : postWoLaborEnter(entry, proof)),
    )
}
