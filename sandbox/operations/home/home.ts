/*
 * Serves the counts on the home page and the user's tasks of the current day. The card counts are
 * the lengths of the lists from dutiesOf, while dayOf sorts the user's tasks into groups that both
 * the day's count and its page read, so the two agree. The page operation picks one group and
 * leaves narrowing, order and paging to taskPage.
 */
import { endedStatuses } from '../../data/statuses'
import { clock } from '../../data/values'
import { get, post, type Call } from '../../operation'
import type { Paged } from '../lists'
import { taskPage } from '../lists/narrowing'
import { dutiesOf } from './duties'

const area = 'tova_maint_pf'

/** The user's own tasks of a day: left over from earlier, still to do, done. */
const dayOf = ({ data, user, world }: Pick<Call, 'data' | 'user' | 'world'>) => {
  // The first ten characters are the date, as in '2025-03-12', so dates compare correctly as plain
  // text.
  const today = clock(world.now()).slice(0, 10)
  const { mine } = dutiesOf(data, user)
  const own = data.tasks.filter(({ memberId }) => mine.has(memberId))
  const open = own.filter(({ status }) => !endedStatuses.includes(status) && status !== 'WSCH')
  const finished = own.filter(({ actualFinish }) => actualFinish.startsWith(today))
  // With today at '2025-03-12', a plan to finish at '2025-03-11 18:00:00' is late and one at
  // '2025-03-12 18:00:00' is due. An open task planned for a later day falls into neither group.
  const late = open.filter(({ plannedFinish }) => plannedFinish.slice(0, 10) < today)
  const due = open.filter(({ plannedFinish }) => plannedFinish.startsWith(today))
  // The keys are the values that a caller sends as type; DayQuery takes its type from them.
  return { DELAY_FINISH: late, UNFINISHED: due, FINISHED: finished, ALL: [...late, ...due, ...finished] }
}

interface DayQuery extends Paged {
  type: keyof ReturnType<typeof dayOf>
  orders: unknown
}

/** The home page: what waits for the user, counted, and the tasks of the day. */
export const operations = [
  get(area, 'getCardSumNum', ['workcenterPeopleIds'], ({ data, user }) => {
    const duties = dutiesOf(data, user)
    return {
      woopGoingNum: duties.underWay.length,
      selfNum: duties.toTake.length,
      woopWrdNum: duties.toDecide.length,
      srSpendingNum: duties.openRequests.length,
      waitCloseNum: duties.toClose.length,
      manualNum: duties.toGiveOut.length,
      woopReportNum: duties.reported.length,
      srByCurrentNum: duties.ownRequests.length,
      draftTaskNum: duties.toAppraise.length,
      multiTaskNum: duties.toIssue.length,
      assetAlertNum: duties.alerts.length,
      woopParticipantsNum: duties.joined.length,
      totalSize: duties.underWay.length,
    }
  }),

  get(area, 'getWoopTodayCount', [], (call) => {
    const day = dayOf(call)
    return {
      total: day.ALL.length,
      delayFinish: day.DELAY_FINISH.length,
      unfinished: day.UNFINISHED.length,
      finished: day.FINISHED.length,
    }
  }),

  post<DayQuery>(area, 'getWoopTodayPage', (call) => taskPage(call, dayOf(call)[call.sent.type ?? 'ALL'])),

  // The real server keeps a user's answers for a while; here every answer is fresh.
  get('tova_base_data', 'userCache/remove', [], () => null),
]
