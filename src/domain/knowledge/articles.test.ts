/*
 * Checks the order, filtering and search of the knowledge tree, and how an article's objects and
 * attachments are shown.
 */
import { expect, test } from 'vitest'
import {
  attachmentKind,
  boardsOf,
  groupsOnBoards,
  objectLine,
  searchTree,
  sortedTree,
  type KbArticle,
  type KbGroup,
} from './articles'

const article = (name: string, createtime = ''): KbArticle => ({ id: name, name, createtime })
/**
 * The name doubles as the id, and `more` adds the board or children that a case needs.
 */
const group = (groupName: string, createtime: string, more: Partial<KbGroup> = {}): KbGroup => ({
  groupId: groupName,
  groupName,
  createtime,
  ...more,
})
const names = (groups: readonly KbGroup[] | null | undefined) => groups?.map(({ groupName }) => groupName)

test('Every level of the tree has its newest records first, equal times in the order of the server', () => {
  const [day1, day2] = ['2026-03-01 09:00:00', '2026-03-02 09:00:00']
  const tree = sortedTree([
    group('a', day1, {
      kbarticalGroups: [group('a1', day1), group('a2', day2)],
      kbarticals: [article('x', day1), article('y', day2)],
    }),
    group('b', day2),
    group('c', day2),
  ])
  // b and c share a time and keep their given order; a is older and moves to the end, which is why
  // its children are read from index 2 below.
  expect(names(tree)).toEqual(['b', 'c', 'a'])
  expect(names(tree[2]!.kbarticalGroups)).toEqual(['a2', 'a1'])
  expect(tree[2]!.kbarticals!.map(({ name }) => name)).toEqual(['y', 'x'])
})

test('A board hides its own groups only, and groups without a board always show', () => {
  const groups = [
    group('pumps', '', { kbboard: '维修' }),
    group('belts', '', { kbboard: '维修进阶' }),
    group('more pumps', '', { kbboard: '维修' }),
    group('general', '', { kbboard: '' }),
    group('older', ''),
  ]
  expect(boardsOf(groups)).toEqual(['维修', '维修进阶'])
  // Boards match as whole names: 维修进阶 contains 维修, yet its group stays. An empty board and an
  // absent one both count as none.
  expect(names(groupsOnBoards(groups, new Set(['维修'])))).toEqual(['belts', 'general', 'older'])
})

test('The search walks the whole tree and tells capitals from small letters', () => {
  const inner = group('pump S', '', { kbarticals: [article('pump A1')] })
  const tree = [group('pump G', '', { kbarticalGroups: [inner], kbarticals: [article('pump A2'), article('Pump')] })]
  const found = searchTree(tree, 'pump')
  expect(names(found.groups)).toEqual(['pump G', 'pump S'])
  // A group's subgroups are walked before its own articles are added, so the inner A1 comes before
  // the outer A2. "Pump" is missed for its capital.
  expect(found.articles.map(({ name }) => name)).toEqual(['pump A1', 'pump A2'])
})

// The first kind with a real id decides, so an asset wins over its location; "0" and "" both count
// as no id. The company's icon is passed in every case but shows for the asset only.
test.each([
  [
    { assetId: '7', assetName: 'P-1', locationId: '3' },
    { icon: 'icon-pump', text: 'P-1' },
  ],
  [
    { assetId: '0', modelId: '2', modelName: 'CP-200' },
    { icon: 'icon-list_alt', text: 'CP-200' },
  ],
  [
    { assetId: '', locationId: '3', locationName: 'Hall' },
    { icon: 'icon-map-marker', text: 'Hall' },
  ],
  [{ assetId: '0' }, { icon: '', text: '' }],
])('The object %j shows as %j', (object, line) => {
  expect(objectLine({ id: '1', ...object }, 'icon-pump')).toEqual(line)
})

// Only the text after the last dot counts, in any case. "pdf" without a dot has no extension and
// falls through to image, as svg does.
test.each([
  ['manual.pdf', 'file'],
  ['MANUAL.PDF', 'file'],
  ['parts.2026.xlsx', 'file'],
  ['start.MP4', 'video'],
  ['pump.svg', 'image'],
  ['pdf', 'image'],
])('The attachment %s is a %s', (name, type) => {
  expect(attachmentKind(name).type).toBe(type)
})
