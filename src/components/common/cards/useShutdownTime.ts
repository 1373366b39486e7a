import { computed } from 'vue'
import { serverInstant } from '@/core/clock'
import { dateFormat } from '@/core/formats'
import { getShutdownDuration, type ShutdownRecord } from '@/domain/tasks/shutdown'
import { useNow } from '@/runtime/ticker'

const read = { instant: serverInstant, format: dateFormat }

/** Whether passing time changes what there is to tell of a downtime: while it lasts, and before it begins. */
const isOpen = ({ startTime, endTime }: ShutdownRecord, now: number) => {
  const start = serverInstant(startTime)
  return start > now || (start <= now && Number.isNaN(serverInstant(endTime)))
}

/** The `shutdownTimeInfo` of the shutdown card, from the downtime that a page has loaded; it counts on by itself. */
export const useShutdownTime = (record: () => ShutdownRecord | undefined) => {
  const now = useNow((moment) => isOpen(record() ?? {}, moment))
  return computed(() => getShutdownDuration(record(), now.value, read))
}
