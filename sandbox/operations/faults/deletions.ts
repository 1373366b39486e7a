import { Refusal } from '../../envelope'
import type { Deletion } from '../base/deleting'

const deleteFault: Deletion = ({ data }, lineId) => {
  const at = data.faults.findIndex(({ id }) => id === lineId)
  if (at < 0) throw new Refusal('该故障记录已不存在')
  if (data.faults[at]!.source === 'SR') throw new Refusal('来自服务请求的故障不能删除')
  data.faults.splice(at, 1)
}

export const deletions = { 'tova_workorders/tova_wo_failures': deleteFault, tova_sr_failures: deleteFault }
