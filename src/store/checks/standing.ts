import type { CheckStanding } from '@/domain/checks/listing'
import type { TaskSession } from '../tasks/task-session'

/** What decides which checks of an open task show, and which the user may answer. */
export const standingOf = ({
  taskDetailData: task,
  taskLabourList,
  currentUserInfo,
  operable,
}: TaskSession): CheckStanding => {
  const worksOnIt = currentUserInfo?.workcenters.some(({ workcenterPeopleId }) =>
    taskLabourList.some(({ workCenterPeopleId }) => workCenterPeopleId === workcenterPeopleId),
  )
  return {
    status: task.woopStatusCode,
    taskOrder: task.taskOrder ?? '',
    hasPerson: !!task.woopWorkcenterPeopleId,
    mayEdit: operable && (task.userRestrict !== 'VIEWER' || !!worksOnIt),
  }
}
