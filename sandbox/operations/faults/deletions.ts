/*
 * Takes one fault out of the shared list in place, whichever of two form keys asks, unless it is
 * gone or has the request as its source.
 */
import { Refusal } from '../../envelope'
import type { Deletion } from '../base/deleting'

const deleteFault: Deletion = ({ data }, lineId) => {
  const at = data.faults.findIndex(({ id }) => id === lineId)
  if (at < 0) throw new Refusal('该故障记录已不存在', 'The fault no longer exists')
  if (data.faults[at]!.source === 'SR')
    throw new Refusal('来自服务请求的故障不能删除', 'A fault that comes from the request cannot be deleted')
  data.faults.splice(at, 1)
}

export const deletions = { 'tova_workorders/tova_wo_failures': deleteFault, tova_sr_failures: deleteFault }
