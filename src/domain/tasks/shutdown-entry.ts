import { dashed, serverTime } from '../server-time'
import type { Text } from '../texts'
import type { ShutdownRecord } from './shutdown'
import type { TaskRecord } from './task-record'

/** A downtime as the user enters it. The times are to the minute, in the form of the record or of the wheels; or empty. */
export interface ShutdownEntry {
  on: boolean
  start: string
  end: string
}

/** A time as the wheels take it, so many minutes later; empty for none. */
export const wheelTime = (time: Text | undefined, minutes = 0) =>
  time ? serverTime(time).add(minutes, 'minute').format(dashed.minute) : ''

export const shutdownEntry = (needShut: boolean | null | undefined, record: ShutdownRecord): ShutdownEntry => ({
  on: !!needShut || !!record.startTime,
  start: wheelTime(record.startTime),
  end: record.startTime ? wheelTime(record.endTime) : '',
})

export interface ShutdownResult {
  assetNeedShut: boolean
  startDateTime: string
  endDateTime: string
}

const sentMinute = (time: string) => time && `${wheelTime(time)}:00`

export const shutdownResult = ({ on, start, end }: ShutdownEntry): ShutdownResult => ({
  assetNeedShut: on,
  startDateTime: sentMinute(start),
  endDateTime: sentMinute(end),
})

const about = (task: TaskRecord) => ({ woId: task.woId, woopId: task.woopId, assetId: task.woopAssetId })

export const shutdownRequest = (task: TaskRecord, { assetNeedShut, startDateTime, endDateTime }: ShutdownResult) => ({
  needShut: assetNeedShut,
  ...about(task),
  ...(assetNeedShut && {
    startTime: startDateTime,
    endTime: endDateTime,
    woopDowntimeStart: startDateTime,
    woopDowntimeFinish: endDateTime,
    shutType: task.isFailureType ? 'FAULT' : 'PLAN_MAINT',
    shutSorce: 'WO',
  }),
})

/** A repair that is given up hands its downtime back to its request; without either there is no downtime any more. */
export const givenUpShutdown = (task: TaskRecord, record: ShutdownRecord, srId?: string) => {
  const goesBack = !!srId && shutdownEntry(task.woNeedShut, record).on
  return { needShut: goesBack, ...(goesBack && { srId }), ...about(task) }
}
