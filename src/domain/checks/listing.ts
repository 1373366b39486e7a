import type { CheckGroup, Scenario } from './groups'

/** Where a task stands, and who looks at it. */
export interface CheckStanding {
  status: string
  /** Its place among the tasks of its work order. */
  taskOrder: string
  hasPerson: boolean
  /** The user is no mere viewer, or works on the task. */
  mayEdit: boolean
}

type Test = (standing: CheckStanding) => boolean

const is = (standing: CheckStanding, ...statuses: string[]) => statuses.includes(standing.status)
const beforeStart: Test = (task) => is(task, 'APPROVED', 'DEPART', 'WRD')
const atWork: Test = (task) => is(task, 'INPRG', 'WRD')
const isFirst: Test = ({ taskOrder }) => ['START', 'ONLY'].includes(taskOrder)
const isLast: Test = ({ taskOrder }) => ['FINISH', 'ONLY'].includes(taskOrder)
const always = () => true

/** In the order of the panel. A stage that doesn't count is still listed beside one that does. */
const stages: { scenario: Scenario; isOpen: Test; counts: Test }[] = [
  {
    scenario: 'WO_START',
    isOpen: (task) => beforeStart(task) && isFirst(task),
    counts: (task) => !(is(task, 'APPROVED', 'DEPART', 'INPRG') && task.hasPerson) || isFirst(task),
  },
  { scenario: 'WOOP_START', isOpen: beforeStart, counts: always },
  { scenario: 'WOOP_INPRG', isOpen: atWork, counts: always },
  { scenario: 'WOOP_FINISH', isOpen: atWork, counts: (task) => is(task, 'INPRG') },
  {
    scenario: 'WO_FINISH',
    isOpen: (task) => atWork(task) && isLast(task),
    counts: (task) => !is(task, 'APPROVED', 'DEPART') && (!is(task, 'INPRG') || isLast(task)),
  },
  { scenario: 'WOOP_WSCH', isOpen: (task) => is(task, 'WSCH'), counts: always },
]

export const mayAnswer = (group: CheckGroup, standing: CheckStanding) =>
  standing.mayEdit && stages.some(({ scenario, isOpen }) => scenario === group.scenario && isOpen(standing))

export interface CheckSection {
  scenario: Scenario
  /** Empty where the checks of the work itself are all there is. */
  heading: string
  editable: boolean
  /** Groups of one source share a line. */
  lines: CheckGroup[][]
}

const linesOf = (groups: readonly CheckGroup[]) => {
  const lines = new Map<unknown, CheckGroup[]>()
  for (const group of groups) lines.set(group.sourceactRelId, [...(lines.get(group.sourceactRelId) ?? []), group])
  return [...lines.values()]
}

/** No sections at all while none counts. */
export const listChecks = (groups: readonly CheckGroup[], standing: CheckStanding): CheckSection[] => {
  const used = stages.filter(({ scenario }) => groups.some((group) => group.scenario === scenario))
  const counting = used.filter(({ counts }) => counts(standing))
  if (!counting.length) return []
  return used.map(({ scenario }) => {
    const own = groups.filter((group) => group.scenario === scenario)
    const alone = scenario === 'WOOP_INPRG' && counting.length === 1
    const heading = alone ? '' : (own[0]!.scenarioName?.zh_CN ?? '')
    return { scenario, heading, editable: mayAnswer(own[0]!, standing), lines: linesOf(own) }
  })
}

export const followUpsOf = ({ trigerList }: CheckGroup) => ({
  created: (trigerList ?? []).filter(({ docId }) => docId),
  pending: (trigerList ?? []).filter(({ docId }) => !docId),
})
