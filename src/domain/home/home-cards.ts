import { restingStatuses } from '../tasks/resting-statuses'

/** The kinds of work that wait for a user, by the codes that the lists of them go by. */
export type CardCode =
  | 'BEEXECUTING'
  | 'WAITRECEIVE'
  | 'WAITCOORDINATE'
  | 'WAITPENDING'
  | 'WAITCONFIRM'
  | 'WAITDISTRIBUTED'
  | 'MYWO'
  | 'MYSR'
  | 'WAITACCEPTANCE'
  | 'WAITASSIGNWO'
  | 'ASSETALERT'
  | 'PARTICIPANTS'

/** The server's counts come as numbers, as texts or not at all. */
type ServerCount = number | string | null | undefined
type ServerCounts = Readonly<Record<string, ServerCount>>

export const wholeCount = (count: ServerCount) => Math.trunc(Number(count)) || 0

const listOrder: readonly CardCode[] = [
  'WAITRECEIVE',
  'WAITDISTRIBUTED',
  'WAITPENDING',
  'MYSR',
  'BEEXECUTING',
  'WAITCOORDINATE',
  'WAITCONFIRM',
  'WAITACCEPTANCE',
  'WAITASSIGNWO',
  'ASSETALERT',
  'MYWO',
  'PARTICIPANTS',
]

const gridOrder: readonly CardCode[] = [
  'WAITRECEIVE',
  'WAITDISTRIBUTED',
  'WAITPENDING',
  'MYSR',
  'WAITCONFIRM',
  'WAITACCEPTANCE',
  'BEEXECUTING',
  'WAITCOORDINATE',
  'MYWO',
  'WAITASSIGNWO',
  'PARTICIPANTS',
  'ASSETALERT',
]

const mostInLists = 8
/** So many tasks under way stay on the home page whatever else waits. */
const mostUnderWay = 3

/** The cards that show their records, and the ones that show their count only; each in its order. */
export interface HomeLayout {
  lists: readonly CardCode[]
  grid: readonly CardCode[]
}

/** Who has little to do sees the records themselves; who has more sees how many there are of each kind. */
export const homeLayout = (counts: Readonly<Record<CardCode, number>>): HomeLayout => {
  const total = listOrder.reduce((sum, code) => sum + counts[code], 0)
  if (total <= mostInLists) return { lists: listOrder.filter((code) => counts[code] > 0), grid: [] }
  const listed = counts.BEEXECUTING > 0 && counts.BEEXECUTING <= mostUnderWay
  return {
    lists: listed ? ['BEEXECUTING'] : [],
    grid: gridOrder.filter((code) => counts[code] > 0 && !(listed && code === 'BEEXECUTING')),
  }
}

/** The day's counts by the kinds of its tabs; a server that does not add them up leaves the total empty. */
export const todayCounts = ({ total, delayFinish, unfinished, finished }: ServerCounts) => {
  const parts = [delayFinish, unfinished, finished].map(wholeCount) as [number, number, number]
  const [DELAY_FINISH, UNFINISHED, FINISHED] = parts
  return { ALL: wholeCount(total) || parts.reduce((sum, part) => sum + part), DELAY_FINISH, UNFINISHED, FINISHED }
}

/** A task without an appointment shall be done as soon as possible, unless it has ended or not yet begun to count. */
export const isAsap = ({ skdStatusCode, woopStatus }: { skdStatusCode?: string | null; woopStatus?: string | null }) =>
  skdStatusCode === 'ASAP' && !restingStatuses.includes(woopStatus ?? '')
