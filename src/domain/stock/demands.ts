import type { Dayjs } from 'dayjs'
import type { WoMaterial } from '../materials/records'
import { dashed } from '../server-time'
import type { Text } from '../texts'

/** The tasks whose needs are listed. */
export const demandStatuses = ['DRAFT', 'APPROVED', 'INPRG', 'COMPLETED', 'PAUSE', 'WRD']

export type DemandWindow = 'all' | 'today' | 'theWeek'

/** When the listed tasks are planned. A week runs from Monday to Sunday. */
export const plannedWithin = (window: DemandWindow, now: Dayjs) => {
  if (window === 'all') return {}
  const first = window === 'today' ? now : now.subtract((now.day() + 6) % 7, 'day')
  const last = window === 'today' ? now : first.add(6, 'day')
  return {
    woopSchedualedStartTime: first.format(`${dashed.day} 00:00:00`),
    woopSchedualedFinishTime: last.format(`${dashed.day} 23:59:59`),
  }
}

/** What the requisition form is opened with. */
export interface RequisitionOpening {
  /** Goes into the bill as it is: one site, several joined by ",", or none. */
  siteId?: Text
  materials: { woopId: string; woMaterialId: string }[]
}

export const isUnrequested = ({ status }: WoMaterial) => status === '0'

/** The lines that can still be asked for, task by task. */
export const unrequested = (tasks: readonly { woopId: string; materialList?: WoMaterial[] | null }[]) =>
  tasks.flatMap(({ woopId, materialList }) =>
    (materialList ?? []).filter(isUnrequested).map(({ woMaterialId }) => ({ woopId, woMaterialId })),
  )
