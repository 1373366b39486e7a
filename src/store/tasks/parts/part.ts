import type { TabConfig, TaskRecord, WoType } from '@/domain/tasks/task-record'
import { partOf } from '../../record-session'

/** What a part of a task is told when it is read. */
export interface TaskContext {
  task: TaskRecord
  woId: string
  woopId: string
  type: WoType
  tabs: TabConfig
}

export const part = partOf<TaskContext>()

/** The rows of an answer that may have none. */
export const rows = async <Row>(asked: Promise<{ data: Row[] | null }>) => (await asked).data ?? []
