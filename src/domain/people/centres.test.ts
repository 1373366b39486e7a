/*
 * Checks how far a user may give out work, how centres are linked into trees and how running tasks
 * are summed. The trees are compared as printed paths, which show nesting, order and inherited
 * range at once.
 */
import { expect, test } from 'vitest'
import { chainsOf, dispatchReach, linkCentres, runningTasksOf, type CentreControl, type WorkCenterRow } from './centres'

/**
 * With people in every centre, a child drops out only where its parent's range closes it.
 */
const centre = (workCenterId: string, workCenterParentId = '0', more = {}): WorkCenterRow => ({
  workCenterId,
  workCenterParentId,
  hasWorkCenterPeople: true,
  ...more,
})

const paths = (rows: WorkCenterRow[], dispatchRange: string, control: CentreControl = {}) =>
  chainsOf(linkCentres(rows, control, () => ({ dispatchRange }))).map(
    (chain) => `${chain.map(({ workCenterId }) => workCenterId).join('/')} ${chain.at(-1)!.dispatchRange}`,
  )

test('A site has the widest range of the memberships in it, and only narrow ones list own centres', () => {
  // In s2 the unknown "other" counts for nothing beside SELF_SUB, and centre "0" is no id, so only
  // "c" remains. The row without a site is ignored despite its ALL.
  const reach = dispatchReach([
    { sitp_id: 's1', workcenterId: 'a', dispatchRange: 'SELF' },
    { sitp_id: 's1', workcenterId: 'b', dispatchRange: 'LEADER' },
    { sitp_id: 's2', workcenterId: 'c', dispatchRange: 'other' },
    { sitp_id: 's2', workcenterId: '0', dispatchRange: 'SELF_SUB' },
    { workcenterId: 'd', dispatchRange: 'ALL' },
  ])
  expect(reach).toMatchObject({ sites: ['s1'], ownCentres: ['c'] })
  expect(['s1', 's2', 's3'].map(reach.rangeIn)).toEqual(['LEADER', 'SELF_SUB', 'SELF'])
})

test('The range reaches every centre below, in whatever order they come; odd parents hang nothing', () => {
  // "x" names an absent parent and "y" itself, so both stand at the top; growing "y" beneath
  // itself would never end.
  const rows = [centre('c', 'b'), centre('b', 'a'), centre('a'), centre('x', 'gone'), centre('y', 'y')]
  expect(paths(rows, 'LEADER')).toEqual(['a LEADER', 'a/b LEADER', 'a/b/c LEADER', 'x LEADER', 'y LEADER'])
})

test('Below an own centre of the narrowest range stands only what can be chosen as a centre', () => {
  // SELF closes the children, so only being choosable keeps one: "b" needs both its dispatch flag
  // and `centerEnable`, and "c" lacks the flag.
  const rows = [centre('a'), centre('b', 'a', { workCenterDispatch: true }), centre('c', 'a')]
  expect(paths(rows, 'SELF')).toEqual(['a SELF'])
  expect(paths(rows, 'SELF', { centerEnable: true })).toEqual(['a SELF', 'a/b SELF'])
  expect(paths(rows, 'SELF', { centerEnable: true, workCenterControl: 'PEOPLE_REQUIRED' })).toEqual(['a SELF'])
})

test('Running tasks count over all centres of a user, and not over strangers without one', () => {
  // "a" and "b" share a user, giving 1 + 2 = 3 for either. "c" and "d" have none, so "c" stays at
  // 4 and not 12; the unknown "e" gives 0.
  const counts = [
    { woCenterPeopleId: 'a', userId: 'u', num: 1 },
    { woCenterPeopleId: 'b', userId: 'u', num: '2' },
    { woCenterPeopleId: 'c', num: 4 },
    { woCenterPeopleId: 'd', num: 8 },
  ]
  expect(['a', 'b', 'c', 'e'].map((id) => runningTasksOf(id, counts))).toEqual([3, 3, 4, 0])
})
