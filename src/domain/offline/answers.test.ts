/*
 * Replays editor visits and uploads on one small group, then compares what would still be sent and
 * how the group stands. `play` carries the saved groups from visit to visit through `withSave`,
 * while an upload moves only the journal's `taken` counts, against which `withSave` and `queueOf`
 * measure. The last test checks `openRequiredItems` on a tree of its own.
 */
import { expect, test } from 'vitest'
import type { CheckRecord } from '../checks/changes'
import { answer, createRun, startRun } from '../checks/engine'
import { groupNow, withSave, type SavedGroup } from './answers'
import { emptyJournal, queueOf } from './journal'
import { openRequiredItems, type PackedGroup } from './pack'

/**
 * One id serves as both the item's own and its standard one, so a word finds its item through
 * `byStandard` and the sent line reads back under the same letter.
 */
const node = (id: string, more = {}) => ({
  woChecklistId: id,
  sourceStdChecklistId: id,
  name: id,
  valueType: 'Y/N',
  ...more,
})

/** "a" answered with "N" hides "b"; "c" came with an answer. */
const checks = {
  woChecklistGroupId: 'g',
  checkItemList: [node('a'), node('b', { mustCheckFlag: true }), node('c', { actualValue: 'Y', normalFlag: 'true' })],
  checkRuleList: [{ hideFieldIds: 'b', rule: JSON.stringify([{ lineId: 'a', condition: '=', value: 'N' }]) }],
} as PackedGroup

/**
 * Each word is an answer such as "a=Y", each text a visit to the editor; "upload" sends what there is. A visit with "&" is
 * another tab's, which began before the last save.
 */
const play = (visits: string[], group = checks) => {
  let all: SavedGroup[] = []
  let before = all
  const journal = emptyJournal()
  const queue = () => queueOf('t', journal, all)
  for (const visit of visits) {
    if (visit === 'upload') {
      // `queueOf` gives undefined when nothing is owed, and the earlier counts must then stand.
      journal.taken = queue()?.taken ?? journal.taken
      continue
    }
    const [, isBehind, words] = /^(&?)(.*)/.exec(visit)!
    const opened = groupNow(group, (isBehind ? before : all)[0])
    const run = createRun(
      { tree: opened.checkItemList, displayRules: group.checkRuleList, createRules: [] },
      { editable: true },
    )
    startRun(run, true)
    for (const [id, value] of words!.split(' ').map((word) => word.split('=')))
      answer(run, run.byStandard.get(id!)![0]!, value!)
    const record = { woChecklistGroupId: 'g' } as CheckRecord
    // Must precede the save: a visit with "&" opens from here, one save behind, and that older
    // save number makes `withSave` catch it up.
    before = all
    // JSON drops undefined fields; laid over a node, they would blank what was downloaded.
    all = JSON.parse(
      JSON.stringify(withSave(all, group, { group: opened, record, run, object: {} }, journal.taken.saves)),
    ) as SavedGroup[]
  }
  const records = queue()?.body.woCheckListRecMap.t
  return {
    sent: records?.map((record) =>
      record.checklistRecLines.map((line) => `${line.woChecklistId}=${line.value}`).join(' '),
    ),
    now: groupNow(group, all[0]),
  }
}

// Order within a text counts: queued lines come first, then those touched in the visit, then other
// answers. So "b=Y", "a=N", "a=Y" ends as "a=Y b=Y", because the second save left only "a" queued.
test.each([
  ['saves add up in one record', ['b=Y', 'a=Y'], ['b=Y a=Y']],
  ['an answer set back to the download leaves it', ['c=N a=Y', 'c=Y'], ['a=Y']],
  ['a hidden answer leaves it', ['b=Y', 'a=N'], ['a=N']],
  ['and comes back with its item', ['b=Y', 'a=N', 'a=Y'], ['a=Y b=Y']],
  ['what was uploaded is not sent again', ['a=Y', 'upload'], undefined],
  ['only what was added since', ['a=Y', 'upload', 'b=Y', 'c=N'], ['b=Y c=N']],
  ['an uploaded answer set back to the download is a change', ['c=N', 'upload', 'c=Y'], ['c=Y']],
  ['over several uploads', ['a=Y', 'upload', 'b=Y', 'upload', 'c=N'], ['c=N']],
  ['an answer that was hidden at the upload is still owed', ['b=Y a=N', 'upload', 'a=Y'], ['a=Y b=Y']],
  ['another tab keeps what it did not touch', ['c=N', '&b=Y'], ['c=N b=Y']],
  ['and has the last word on what it did', ['b=Y c=N', '&b=N'], ['b=N c=N']],
  ['what the other has hidden stays so', ['b=Y a=N', '&c=N'], ['a=N c=N']],
  ['also after an upload', ['b=Y', 'upload', '&c=N'], ['c=N']],
])('%s', (_, visits, sent) => expect(play(visits).sent).toEqual(sent))

test('A default that another tab has not touched gives way to an answer', () => {
  const fresh = { ...checks, checkItemList: [node('a', { defaultBool: 'Y' }), node('c')] }
  expect(play(['a=N', '&c=Y'], fresh).sent).toEqual(['a=N c=Y'])
})

test('A required item holds the task up only while it shows', () => {
  expect(play(['a=N']).now.uncheckNeedQty).toBe(0)
  expect(play(['a=N', 'a=Y']).now.uncheckNeedQty).toBe(1)
  // The late tab opened while "b" still showed, yet the saved N on "a" hides it; the two N answers
  // make the 2.
  expect(play(['a=N', '&c=N']).now).toMatchObject({ uncheckNeedQty: 0, checkedAbnormalQty: 2 })
})

test('Only required items that show and have no answer hold up a step, at whatever depth', () => {
  const required = (id: string, more = {}) => node(id, { mustCheckFlag: true, ...more })
  // `visable: true` marks an item as hidden, just as `groupNow` writes it. That leaves "open", one
  // level down, as the 1.
  const tree = [
    node('optional'),
    required('hidden', { visable: true }),
    required('answered', { actualValue: 'Y', normalFlag: 'true' }),
    node('group', { valueType: 'CLASS', subCheckList: [required('open')] }),
  ]
  expect(openRequiredItems(tree as PackedGroup['checkItemList'])).toBe(1)
})
