/*
 * Runs `listChecks` on hand-made groups and standings to pin down which stages may be answered,
 * when a stage is listed and headed, and how groups fall into lines.
 */
import { expect, test } from 'vitest'
import type { CheckGroup, Scenario } from './groups'
import { listChecks } from './listing'

const group = (scenario: Scenario | '', sourceactRelId = '1') =>
  ({ scenario, scenarioName: { zh_CN: scenario }, sourceactRelId }) as CheckGroup
const standing = (status: string, taskOrder = 'ONLY', mayEdit = true) => ({
  status,
  taskOrder,
  hasPerson: true,
  mayEdit,
})
/**
 * Runs against the panel's order, so the expected lists also prove that sections follow the stages
 * and not the input. The group with an empty scenario matches no stage, hence six sections from
 * seven groups.
 */
const all = (['WOOP_WSCH', 'WO_FINISH', 'WOOP_FINISH', 'WOOP_INPRG', 'WOOP_START', 'WO_START', ''] as const).map(
  (each) => group(each),
)

test.each([
  [standing('APPROVED'), ['WO_START', 'WOOP_START']],
  [standing('DEPART', 'FINISH'), ['WOOP_START']],
  [standing('INPRG'), ['WOOP_INPRG', 'WOOP_FINISH', 'WO_FINISH']],
  [standing('INPRG', 'START'), ['WOOP_INPRG', 'WOOP_FINISH']],
  [standing('WRD', 'CENTER'), ['WOOP_START', 'WOOP_INPRG', 'WOOP_FINISH']],
  [standing('WSCH'), ['WOOP_WSCH']],
  [standing('PAUSE'), []],
  [standing('INPRG', 'ONLY', false), []],
])('%j may answer %j', (task, open) => {
  const sections = listChecks(all, task)
  expect(sections).toHaveLength(6)
  expect(sections.filter(({ editable }) => editable).map(({ scenario }) => scenario)).toEqual(open)
})

// On "APPROVED" only WOOP_INPRG counts, so it loses its heading although WOOP_FINISH is listed
// too. On "INPRG" both count and both are named.
test('a stage that does not count shows only beside one that does, and takes no heading from the work', () => {
  expect(listChecks([group('WOOP_FINISH')], standing('APPROVED'))).toEqual([])
  const headings = (status: string) =>
    listChecks([group('WOOP_FINISH'), group('WOOP_INPRG')], standing(status)).map(({ heading }) => heading)
  expect(headings('APPROVED')).toEqual(['', 'WOOP_FINISH'])
  expect(headings('INPRG')).toEqual(['WOOP_INPRG', 'WOOP_FINISH'])
})

test('groups of one source share a line', () => {
  const [section] = listChecks(
    ['1', '2', '1'].map((source) => group('WOOP_INPRG', source)),
    standing('INPRG'),
  )
  expect(section!.lines.map((line) => line.length)).toEqual([2, 1])
})
