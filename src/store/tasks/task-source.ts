import type { Proof } from '@/core/saves'
import type { ManualLog, TaskOperationRequest } from '@/domain/tasks/task-operation'
import type { TaskRecord, WoType } from '@/domain/tasks/task-record'
import { storage } from '@/runtime/storage'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { Parts } from '../record-session'
import { checkParts } from './parts/checks'
import { materialParts } from './parts/materials'
import { onSiteParts } from './parts/onsite'
import { closingParts, overviewParts } from './parts/overview'
import type { TaskContext } from './parts/part'

const taskParts = { ...overviewParts, ...checkParts, ...onSiteParts, ...materialParts, ...closingParts }

export type TaskPartKey = keyof typeof taskParts
export type TaskValues = { [Key in TaskPartKey]: ReturnType<(typeof taskParts)[Key]['empty']> }

/** Where a task session reads and writes. */
export interface TaskSource {
  read: (woopId: string) => Promise<TaskRecord | undefined>
  parts: Parts<TaskContext, TaskValues>
  /** Whether the task may be changed from here. */
  operable: (task: TaskRecord) => boolean
  taskOperation: (request: TaskOperationRequest, proof?: Proof) => Promise<unknown>
  saveLog: (log: ManualLog) => Promise<unknown>
}

export const serverSource: TaskSource = {
  read: async (woopId) => (await taskDetailService.getTaskDetail(woopId)).data?.[0],
  parts: taskParts,
  operable: ({ offlineStatus }) => offlineStatus !== 'OFFLINE',
  taskOperation: taskDetailService.taskOperation,
  saveLog: taskDetailService.postWoLogSaveOne,
}

/** The parts table of a source that holds only some parts; all others are off. */
export const onlyParts = (loads: {
  [Key in TaskPartKey]?: (context: TaskContext) => Promise<TaskValues[Key]>
}) =>
  Object.fromEntries(
    Object.entries(taskParts).map(([key, { empty }]) => {
      const load = loads[key as TaskPartKey]
      return [key, { empty, on: () => load, load }]
    }),
  ) as unknown as TaskSource['parts']

/** A work-order type as the sign-in has stored it; an unknown one switches nothing on. */
export const storedWoType = (id: string | null | undefined): WoType => {
  try {
    const types = JSON.parse(storage.get<string>('wo-type-list') || '[]') as WoType[]
    return types.findLast((type) => type.id === id) ?? {}
  } catch {
    return {}
  }
}
