/*
 * Checks the work done offline around a task: how steps change its stays and queue, when its pack
 * needs the tree of places, and how that tree finds a way down. The step tests fold their steps
 * through `withStep`, each on the journal that the one before has left.
 */
import { expect, test } from 'vitest'
import { taskOperationRequest, type TaskOperationType } from '../tasks/task-operation'
import { emptyJournal, queueOf, recordNow, withStep, type Author } from './journal'
import { needsTree, type TaskPack } from './pack'
import { placeTree } from './stored-places'

const pack = {
  local_TaskDetail: { woopId: 't', woId: 'w', woopStatusCode: 'APPROVED', woopWorkcenterId: 'centre' },
  local_TaskLabourList: [
    { workCenterPeopleId: 'left', startTime: '07:00', endTime: '08:00' },
    { workCenterPeopleId: 'helper', startTime: '07:00', endTime: null },
  ],
} as TaskPack

/**
 * The index sets the clock: the first step falls at 10:00, the second at 11:00. Each request is
 * built from `recordNow`, so it carries the status that the previous step has led to.
 */
const after = (types: TaskOperationType[], workcenterId = 'centre') =>
  types.reduce((journal, type, at) => {
    const places = [{ workcenterId, workcenterPeopleId: 'me' }]
    const author: Author = { name: '', places, now: `1${at}:00`, newId: () => `${at}` }
    return withStep(journal, pack, taskOperationRequest(type, recordNow(pack, journal)), author)
  }, emptyJournal())

test('The start brings the user on site, and the completion ends every open stay', () => {
  const stays = after(['depart', 'start', 'complete']).stays!
  expect(stays.map(({ workCenterPeopleId, startTime, endTime }) => [workCenterPeopleId, startTime, endTime])).toEqual([
    ['left', '07:00', '08:00'],
    ['helper', '07:00', '12:00'],
    ['me', '11:00', '12:00'],
  ])
  // With no place at the task's own centre, `enter` adds no stay and the downloaded list comes
  // back as it was.
  expect(after(['start'], 'another centre').stays).toEqual(pack.local_TaskLabourList)
})

test('Steps that the server has taken stay out of the queue', () => {
  const { taken } = queueOf('t', after(['depart']), [])!
  expect(queueOf('t', { ...after(['depart']), taken }, [])).toBeUndefined()
  expect(queueOf('t', { ...after(['depart', 'start']), taken }, [])!.body.woOperationList).toMatchObject([
    { type: 'start', woopNowStatus: 'DEPART', woopData: { id: 't', logTime: '11:00' } },
  ])
})

// A place alone does not spare the tree, since an upload can name assets only; "MANUAL" is treated
// as "USER".
test.each([
  [null, {}, false],
  ['USER', { woopAssetId: '1' }, true],
  ['MANUAL', {}, true],
  ['WO', { woopAssetId: '1', woopLocationId: '2' }, false],
  ['WO', { woopAssetId: '0', woopLocationId: '2' }, true],
  ['WO', { woopAssetLocationId: '3' }, false],
  ['WO', {}, true],
])('A group of the range %s on %o needs the tree: %s', (assetsRange, task, needed) =>
  expect(needsTree({ local_TaskDetail: task, local_TaskCheckList: [{ assetsRange }] } as TaskPack)).toBe(needed),
)

test('A tree that is locked to a place begins there, and has no way out of it', () => {
  const locationList = [
    { id: 'site', parentId: '0' },
    { id: 'hall', parentId: 'site' },
    { id: 'bay', parentId: 'hall' },
    { id: 'ring', parentId: 'ring' },
  ]
  const way = (to: string, locked?: string) =>
    placeTree({ locationList, assetList: [] }, locked)
      .wayTo(to)
      .map(({ id }) => id)
  // From "site" the climb never meets the locked "hall" and runs out of places. "ring" is its own
  // parent, so only the check for a repeated place ends that loop.
  expect([way('bay'), way('bay', 'hall'), way('site', 'hall'), way('ring')]).toEqual([
    ['site', 'hall', 'bay'],
    ['hall', 'bay'],
    [],
    [],
  ])
})
