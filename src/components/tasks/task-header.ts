/*
 * Flattens the task record and the tags of a session into one object for display. The status text
 * is looked up by a key made from the code, so each status code needs its own LBL_WO_ label.
 */
import { t } from '@/core/labels'
import { displayWoNumber, typeIcon } from '@/domain/tasks/task-display'
import type { TaskSession } from '@/store/tasks/task-session'

export const taskHeader = ({ taskDetailData: record, headerTags }: TaskSession) => ({
  ...typeIcon(record.woTypeIcon, record.woTypeIconType),
  name: record.woopName,
  number: displayWoNumber(record),
  priorityColor: record.woPriorityColor,
  priorityName: record.woPriorityName,
  typeName: record.woTypeName,
  professionalClassName: record.professionalClassName,
  statusCode: record.woopStatusCode,
  statusValue: t(`LBL_WO_${record.woopStatusCode}`),
  headerTags,
})
