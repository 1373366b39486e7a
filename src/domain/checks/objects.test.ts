/*
 * Covers the way from a task's object to a save: how a group is bound, which slots a finding
 * starts with, and which ids are sent. The later tests take the members of a place and asset
 * group, where what other groups hold decides the order, and the sign-in along its route.
 */
import { expect, test } from 'vitest'
import type { CheckGroup } from './groups'
import { memberChoices, memberLines, visitRefusal, type RoutePoint } from './object-groups'
import { bindingOf, isObjectToSave, objectFields, startingSlots } from './objects'

// An id of "0" means none, so each case falls through to the next source: asset, place, group of
// places and assets, then the user's free choice.
test.each([
  [
    { woopAssetId: '7', woopLocationId: '1' },
    { range: 'WO', lockAsset: true, taskObject: { assetId: '7' } },
  ],
  [
    { woopAssetId: '0', woopLocationId: '1', woopAssetLocationId: '5' },
    { range: 'WO', withinLocationId: '1' },
  ],
  [
    { woopLocationId: '0', woopAssetLocationId: '5' },
    { range: 'WO', objectGroupId: '5' },
  ],
  [{ woopAssetLocationId: '0' }, { range: 'USER' }],
])('a group about the object of the task %j is bound as %j', (task, binding) => {
  expect(bindingOf('WO', task)).toMatchObject(binding)
})

// A stored slot counts only with a real id: asset "0" is no object, so the task's place fills in.
test('the stored place of a finding is not replaced by that of the task', () => {
  expect(startingSlots([{ locationId: '2' }], { locationId: '1' })).toEqual([{ locationId: '2' }])
  expect(startingSlots([{ assetId: '0' }], { locationId: '1' })).toEqual([{ locationId: '1' }])
})

test('a save names the asset, else the place, else the typed name', () => {
  expect(objectFields('USER', { assetId: '7', locationId: '1' })).toEqual({ assetId: '7', locationId: null })
  expect(objectFields('USER', { assetId: '0', locationId: '1' })).toEqual({ assetId: null, locationId: '1' })
  expect(objectFields('MANUAL', { assetsName: 'F-3' })).toEqual({ assetsName: 'F-3' })
  // An empty id and "0" both mean none, so this difference alone asks for no save. In the next
  // case the stored asset "7" is gone, which does.
  expect(isObjectToSave('USER', { assetId: '', locationId: '1' }, { assetId: '0', locationId: '1' })).toBe(false)
  expect(isObjectToSave('USER', { locationId: '1' }, { assetId: '7', locationId: '1' })).toBe(true)
})

test('members that other groups are about come last, but never the present one', () => {
  const asset = (assetId: string, enable = true) => ({
    id: assetId,
    type: 'tova_assets' as const,
    enable,
    assetSearchPageResultDTO: { assetId },
  })
  // Member 4 is disabled and drops out. Asset 2 is taken too, but being the current one it keeps
  // its place before 3, and only 1 moves back.
  const lines = memberLines({ id: 'g', assetLocDTOS: [asset('1'), asset('2'), asset('3'), asset('4', false)] })
  const groups = ['1', '2'].map((assetId) => ({ assetSearchPageResultDTO: { assetId } }) as CheckGroup)
  expect(memberChoices(lines, { assetId: '2' }, groups)).toMatchObject([
    { id: '2', active: true, taken: false },
    { id: '3', taken: false },
    { id: '1', taken: true },
  ])
})

test('a locked route looks at the point just before, and only a running task is walked', () => {
  // Only the middle point has a sign-in. Point 2 is therefore open although point 0 was never
  // visited.
  const workRouteDTOS = ['', 's', ''].map((id) => ({ signInDetailOneResultDTO: { id } }) as RoutePoint)
  const running = { woopStatusCode: 'INPRG' }
  const refusals = (lockOrder: boolean) =>
    [0, 1, 2].map((at) => visitRefusal({ id: 'g', lockOrder, workRouteDTOS }, at, running))
  expect(refusals(true)).toEqual([undefined, '请按顺序进行巡检', undefined])
  expect(refusals(false)).toEqual([undefined, undefined, undefined])
  expect(visitRefusal({ id: 'g' }, 0, { woopStatusCode: 'APPROVED' })).toBe('任务执行过程中才可操作')
  expect(visitRefusal({ id: 'g' }, 0, { ...running, userRestrict: 'VIEWER' })).toBe('当前用户暂无签到权限')
})
