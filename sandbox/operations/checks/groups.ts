import { get } from '../../operation'
import { groupRow } from './rows'

const area = 'tova_maint_pf'

/** The check groups of a task. */
export const operations = [
  get<{ woopId: string }>(area, 'GetWoCheckListGroupCount', (call) =>
    call.data.checkGroups.filter(({ taskId }) => taskId === call.sent.woopId).map((group) => groupRow(call, group)),
  ),
]
