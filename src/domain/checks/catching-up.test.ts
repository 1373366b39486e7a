/*
 * Checks what is still to be saved when a checklist has changed on the server while the user was
 * working on it. Each test makes a run from the tree as first loaded, lets the user act on it, and
 * passes it to `caughtUp` with a second load that holds what was stored meanwhile. The run that
 * comes back is then compared with the user's own for the changes to send, and asked for the ids
 * to hide.
 */
import { expect, test } from 'vitest'
import { answersOf, caughtUp } from './catching-up'
import { changesOf, hiddenIdsOf } from './changes'
import { answer, createRun, remark, startRun } from './engine'
import type { CheckTreeNode } from './items'

/**
 * One id serves as both line and standard id, so `at` can look items up by the standard one while
 * the expected changes name the line.
 */
const node = (id: string, more: Partial<CheckTreeNode> = {}): CheckTreeNode => ({
  woChecklistId: id,
  sourceStdChecklistId: id,
  name: id,
  valueType: 'Y/N',
  ...more,
})

/** "a" answered with "N" hides "b"; "c" has an entry for each of two places; "e" was a finding once. */
const tree = (stored: Record<string, Partial<CheckTreeNode>> = {}) => [
  node('a', stored.a),
  node('b', stored.b),
  node('c', { multiSelect: true, checkValueList: [{}, {}], ...stored.c } as Partial<CheckTreeNode>),
  node('d', { defaultBool: 'Y', ...stored.d }),
  node('e', { actualValue: 'Y', normalFlag: 'true', isRecovered: 'Y', isTrack: 'Y' }),
]
const displayRules = [{ hideFieldIds: 'b', rule: JSON.stringify([{ lineId: 'a', condition: '=', value: 'N' }]) }]
/**
 * Makes new nodes at each call, so the first load and the later one share none.
 */
const loaded = (stored?: Parameters<typeof tree>[0]) => ({ tree: tree(stored), displayRules, createRules: [] })

type Run = ReturnType<typeof createRun>
/**
 * Takes the first item under a standard id, and throws for an id that the tree lacks.
 */
const at = (run: Run, id: string) => run.byStandard.get(id)![0]!

/**
 * Any value but "Y" is stored as not normal.
 */
const stored = (value: string, more: Partial<CheckTreeNode> = {}) => ({
  actualValue: value,
  normalFlag: value === 'Y' ? ('true' as const) : ('false' as const),
  ...more,
})

// Each row gives a title, the user's action, what was stored meanwhile, the changes to send and
// the hidden ids.
test.each<[string, (run: Run) => void, Parameters<typeof tree>[0], object[], string[]]>([
  [
    "a colleague's answer hides an item, and this save leaves it so",
    (run) => answer(run, at(run, 'd'), 'N'),
    { a: stored('N') },
    [{ woChecklistId: 'd', value: 'N' }],
    ['b'],
  ],
  [
    'the hidden item keeps what this user has said',
    (run) => answer(run, at(run, 'b'), 'Y'),
    { a: stored('N'), d: stored('N') },
    [{ woChecklistId: 'b', value: 'Y' }],
    ['b'],
  ],
  [
    'each fills another entry of one item',
    (run) => answer(run, at(run, 'c'), 'Y', 1),
    { c: { actualValues: ['N', ''], normalFlag: 'false' } },
    [{ woChecklistId: 'c', values: ['N', 'Y'] }],
    [],
  ],
  [
    'one answers, the other describes',
    (run) => remark(run, at(run, 'b'), { description: 'Worn' }),
    { b: stored('N', { checklistRecLineId: '7' }) },
    [{ woChecklistId: 'b', checklistRecLineId: '7', value: 'N', actualDescription: 'Worn' }],
    [],
  ],
  [
    'a finding comes back, repaired and followed up as it was',
    (run) => {
      answer(run, at(run, 'e'), 'N')
      // Both flags equal what the tree already holds for "e", yet the save must name them again
      // beside the new "N".
      remark(run, at(run, 'e'), { isRecovered: 'Y', isTrack: 'Y' })
    },
    { d: stored('N') },
    [{ woChecklistId: 'e', value: 'N', isRecovered: 'Y', isTrack: 'Y' }],
    [],
  ],
  [
    "a colleague's finding stays repaired beside this user's entry",
    (run) => answer(run, at(run, 'c'), 'Y', 1),
    { c: { actualValues: ['N', ''], normalFlag: 'false', isRecovered: 'Y', isTrack: 'N' } },
    [{ woChecklistId: 'c', values: ['N', 'Y'], isRecovered: 'Y', isTrack: 'N' }],
    [],
  ],
  ['a default gives way to an answer', (run) => startRun(run, true), { d: stored('N') }, [], []],
])('%s', (_, act, meanwhile, sent, hidden) => {
  const visit = createRun(loaded(), { editable: true })
  act(visit)
  const now = caughtUp(visit, loaded(meanwhile))
  // The number of changes must match exactly, but each may carry more fields than the row names.
  expect(changesOf(visit, now)).toMatchObject(sent)
  expect(hiddenIdsOf(now)).toEqual(hidden)
})

test('What an answer has shown stays so, although an earlier try has stored the answer alone', () => {
  const visit = createRun(loaded({ a: stored('N'), b: { visable: true } }), { editable: true })
  startRun(visit, false)
  answer(visit, at(visit, 'a'), 'Y')
  // The reload already holds the user's "Y" for "a", so nothing is left to send, and "b" must
  // still not be hidden.
  const now = caughtUp(visit, loaded({ a: stored('Y'), b: { visable: true } }))
  expect([changesOf(visit, now), hiddenIdsOf(now)]).toEqual([[], []])
})

test('An answer whose save got no reply is taken back, and what a colleague has said beside it stays', () => {
  const visit = createRun(loaded(), { editable: true })
  answer(visit, at(visit, 'c'), 'N')
  // The answers must be noted before the next line empties the entry, since they tell what the
  // unanswered save may have stored.
  const tries = [{ answers: answersOf(visit) }]
  answer(visit, at(visit, 'c'), '')
  // The reloaded "N" matches that earlier try, so it is the user's own and is emptied; the "Y" in
  // the second place was in no try and stays.
  const now = caughtUp(visit, loaded({ c: { actualValues: ['N', 'Y'], normalFlag: 'false' } }), undefined, tries)
  expect(changesOf(visit, now)).toMatchObject([{ woChecklistId: 'c', values: ['', 'Y'], normalFlag: 'true' }])
})
