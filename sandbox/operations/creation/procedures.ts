import { byId, type Data } from '../../data'
import { copyStandard } from '../../data/checks/checks'
import type { Task, WorkOrder } from '../../data/tasks/work'

/** How the company wants a type of work done on an asset, by their numbers. Any one way to sign in will do. */
const procedures = [
  { type: 'REPAIR', asset: 'A-2004', departs: true, signIn: ['POSITION', 'PHOTO', 'SCAN'], standards: ['CL-01'] },
]

/** Gives the task of a new work order what its procedure asks for. */
export const applyProcedure = (data: Data, order: WorkOrder, task: Task) => {
  const type = byId(data.workOrderTypes, order.typeId).number
  const asset = data.assets.find(({ id }) => id === order.assetId)?.number
  const procedure = procedures.find((each) => each.type === type && each.asset === asset)
  if (!procedure) return

  const woSignMethods = procedure.signIn.map((key) => ({ key }))
  task.more = { ...task.more, isLeaveSign: procedure.departs, woSign: 'ANY', woSignMethods }
  for (const { id, number } of data.standards) {
    const has = data.checkGroups.some(({ taskId, standardId }) => taskId === task.id && standardId === id)
    if (procedure.standards.includes(number) && !has) copyStandard(data, id, task.id)
  }
}
