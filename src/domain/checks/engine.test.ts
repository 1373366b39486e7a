/*
 * Plays visits to a checklist group against the engine and looks at what comes out: the lines to
 * save, the hidden ids, the counters and the triggers. `open` builds a run from a small tree and
 * starts it, so stored answers or defaults have passed the rules before a test gives its first
 * answer. The other helpers work on that one run, which keeps its state from step to step, so the
 * order of calls within a test matters. Most tests fix one rule by example; a seeded random one
 * compares the engine with a plain recount.
 */
import { describe, expect, test } from 'vitest'
import { firstGap } from '../ordered-checks'
import { changesOf, hiddenIdsOf } from './changes'
import {
  amend,
  answer,
  countersOf,
  createRun,
  readingsCheck,
  remark,
  rowsOf,
  startRun,
  type LoadedChecks,
} from './engine'
import type { CheckTreeNode } from './items'

/** "b#2" is a second item made from the standard item "b". */
const node = (id: string, more: Partial<CheckTreeNode> = {}): CheckTreeNode => ({
  woChecklistId: id,
  sourceStdChecklistId: id.split('#')[0]!,
  name: id,
  valueType: more.subCheckList ? 'CLASS' : 'Y/N',
  ...more,
})

/** Such as "a=Y OR b!N". */
const when = (text: string) =>
  JSON.stringify(
    [...text.matchAll(/(\w+)([=!])(\S*) ?(\w*)/g)].map(([, lineId, condition, value, relation]) => ({
      lineId,
      condition,
      value,
      relation,
    })),
  )

/**
 * An id named in both lists ends up hidden, since the engine lets hiding win within one rule.
 */
const rule = (text: string, hideFieldIds: string, displayFieldIds = '') => ({
  rule: when(text),
  hideFieldIds,
  displayFieldIds,
})

/**
 * Starts with defaults allowed, so a tree without any stored answer may already hold touched items
 * when this returns.
 */
const open = (tree: CheckTreeNode[], rules: Partial<LoadedChecks> = {}) => {
  const run = createRun({ tree, displayRules: [], createRules: [], ...rules }, { editable: true })
  startRun(run, true)
  // Looks up by `woChecklistId`, so "b#2" finds the second item alone, although it shares its
  // standard id with "b".
  const item = (id: string) => run.items.find(({ node }) => node.woChecklistId === id)!
  // Answers are given in the order of the keys, and the rules run after each one: `{ b: 'N', a:
  // 'Y' }` answers "b" before a rule on "a" can hide it.
  const say = (answers: Record<string, string>) =>
    Object.entries(answers).forEach(([id, value]) => answer(run, item(id), value))
  // The ids come in the order of the first touch, not in that of the tree.
  const saved = () => changesOf(run).map(({ woChecklistId }) => woChecklistId)
  return { run, item, say, saved, hidden: () => hiddenIdsOf(run) }
}

describe('answers', () => {
  test('an abnormal one unfolds its item; taken back, it leaves nothing to save', () => {
    const { item, say, saved } = open([node('a', { actualValue: 'Y', normalFlag: 'true', isTrack: 'Y' })])
    say({ a: 'N' })
    expect(item('a')).toMatchObject({ unfolded: true, answer: { isRecovered: 'N', isTrack: 'N' } })
    expect(saved()).toEqual(['a'])
    // Going back to "Y" takes repair and tracking from the loaded answer again. The item stays
    // touched, but it equals what was loaded, so no line is left. It folds because it has neither
    // description nor photo.
    say({ a: 'Y' })
    expect(item('a')).toMatchObject({ unfolded: false, answer: { isTrack: 'Y' } })
    expect(saved()).toEqual([])
  })

  test('a line names the objects of a finding while it is abnormal, and a photo alone is a change', () => {
    const { run, item, say } = open([node('a'), node('b')])
    const photo = { uid: '1', name: 'p.png', size: 3, url: '/p', copy: 'blob:' }
    amend(run, item('b'), { photos: [photo] })
    // The objects are set while "a" is still unanswered and show up in its line only once "N"
    // makes it abnormal. An asset "0" does not replace the "7" before it, while the later location
    // "2" replaces "1".
    amend(run, item('a'), { slots: [{ assetId: '7', locationId: '1' }, { assetId: '0', locationId: '2' }, {}] })
    say({ a: 'N' })
    // "b" comes first because it was touched first, and its value is empty because it has only a
    // photo.
    expect(changesOf(run)).toMatchObject([
      {
        value: '',
        fileLogs: [{ formMark: 'CHECKLIST', attachmentInfo: [{ uid: '1', name: 'p.png', size: 3, url: '/p' }] }],
      },
      { value: 'N', assetId: '7', locationId: '2', fileLogs: [] },
    ])
    say({ a: 'Y' })
    expect(changesOf(run)[1]).not.toHaveProperty('assetId')
  })

  test.each([
    ['9..8', 'one'],
    ['9,8', undefined],
    ['９。８', undefined],
    ['1e-7', undefined],
    ['', undefined],
  ])('the reading %j is a gap in %s, whatever was stored before', (reading, gap) => {
    // "much" is no number, but it was loaded and not entered in this visit. The remark touches the
    // item without changing its value, so it must not be reported.
    const stored = { valueType: 'NUM', actualValue: 'much', normalFlag: 'false' } as const
    const several = { valueType: 'NUM', multiSelect: true, checkValueList: [{}, {}] }
    const { run, item } = open([node('stored', stored), node('one', several)])
    remark(run, item('stored'), { description: 'since the overhaul' })
    answer(run, item('one'), reading, 1)
    expect(firstGap(run, [readingsCheck])?.text).toBe(gap)
  })

  test('defaults fill a group only while nothing in it is answered, and pass the rules', () => {
    const tree = [
      node('a', { defaultBool: 'Y' }),
      node('b'),
      node('c', { defaultBool: 'N', multiSelect: true, checkValueList: [{}, {}] }),
    ]
    // Defaults are given like answers, one item after the other: "Y" for "a" fulfils the rule and
    // hides "b". "c" gets its "N" in both entries.
    const fresh = open(tree, { displayRules: [rule('a=Y', 'b')] })
    expect(changesOf(fresh.run)).toMatchObject([{ value: 'Y' }, { values: ['N', 'N'], normalFlag: 'false' }])
    expect(fresh.hidden()).toEqual(['b'])
    // A stored 0 counts as an answer, even on an item that starts out hidden because `visable` is
    // true, so "a" and "c" get no defaults.
    expect(open([...tree, node('d', { valueType: 'NUM', actualValue: 0, visable: true })]).saved()).toEqual([])
  })
})

describe('rules', () => {
  const tree = [node('a'), node('b'), node('b#2'), node('c'), node('x')]

  // Conditions are joined from left to right, without precedence for AND: in the first case (a OR
  // b) AND c fails for want of "c". Items of one standard item answer together, so "b#2" fulfils a
  // condition on "b". An empty answer does not fulfil "a=", and the order of several choices
  // counts.
  test.each<[string, Record<string, string>, boolean]>([
    ['a=Y OR b=Y AND c=Y', { a: 'Y' }, false],
    ['a=Y OR b=Y AND c=Y', { a: 'Y', c: 'Y' }, true],
    ['a=Y NOR b=Y', { a: 'Y' }, true],
    ['b=Y', { 'b#2': 'Y' }, true],
    ['a=', { a: '' }, false],
    ['a!Y', { a: 'N' }, true],
    ['a=A,B', { a: 'A;B' }, true],
    ['a=A,B', { a: 'B;A' }, false],
  ])('"%s" after %j holds: %s', (text, answers, hides) => {
    const { say, hidden } = open(tree, { displayRules: [rule(text, 'x')] })
    say(answers)
    expect(hidden()).toEqual(hides ? ['x'] : [])
  })

  test('one that ends brings back what it hid, with its answer, and leaves what it showed', () => {
    const { run, say, saved, hidden } = open([node('a'), node('b'), node('c', { visable: true })], {
      displayRules: [rule('a=Y', 'b', 'c')],
    })
    // "b" is answered while still in sight and then hidden, so its answer is kept but not saved.
    // "c" is numbered "3." because the hidden "b" keeps its place.
    say({ b: 'N', a: 'Y' })
    expect([saved(), rowsOf(run.tree).map(({ number }) => number)]).toEqual([['a'], ['1.', '3.']])
    say({ a: 'N' })
    expect([saved(), hidden()]).toEqual([['b', 'a'], []])
  })

  test('the one that comes into force has the last word', () => {
    const { say, hidden } = open(tree, { displayRules: [rule('a=Y', '', 'x'), rule('c=Y', 'x')] })
    // "c" hides "x" first. When "a" is answered, the rule already in force is applied before the
    // new one, so "x" is shown last; in the order of loading it would be hidden again.
    say({ c: 'Y', a: 'Y' })
    expect(hidden()).toEqual([])
  })

  test('stored answers switch follow-ups on; a rule that is no JSON is skipped; long ids keep their figures', () => {
    // The id is beyond the integers that a number holds exactly and stands unquoted in the rule
    // below. Read as a plain number it would end in 0 and no longer match the item.
    const id = '1680000000000000001'
    const { run, say } = open([node(id, { actualValue: 'N', normalFlag: 'false' })], {
      displayRules: [{ rule: '[{' }],
      createRules: [
        { id: 'r', srType: 'Leak', rule: { rule: `[{"lineId":${id},"condition":"=","value":"N"}]` } },
        { id: 'm', triggerType: 'MANUAL' },
      ],
    })
    expect(run).toMatchObject({
      hasBrokenRules: true,
      manualRules: [{ id: 'm' }],
      triggers: [{ trigerTypeId: 'r', triggerType: 'SR', woChecklistId: id, typeName: 'Leak' }],
    })
    say({ [id]: 'Y' })
    expect(run.triggers).toEqual([])
  })
})

test('whatever the order of answers, the counters equal a recount and just the shown changes are saved', () => {
  let seed = 1
  // A generator with a fixed seed, so a failure can be repeated. The products stay below 2^53 and
  // are therefore exact.
  const pick = <Item>(from: readonly Item[]) => from[(seed = (seed * 48_271) % 2_147_483_647) % from.length]!
  const ids = ['a', 'b', 'c', 'd', 'e', 'f']
  const flags = { '': '', Y: 'true', N: 'false' } as const
  const values = ['', 'Y', 'N'] as const
  let droppedSome = false

  for (let round = 0; round < 300; round++) {
    const stored = Object.fromEntries(ids.map((id) => [id, pick(values)]))
    const [a, b, c, d, e, f] = ids.map((id) => node(id, { actualValue: stored[id], normalFlag: flags[stored[id]!] }))
    const tree = [a!, node('g', { subCheckList: [b!, node('h', { subCheckList: [c!, d!] })] }), e!, f!]
    const asLoaded = JSON.stringify(tree)
    const any = () => pick([...ids, 'g', 'h'])
    // Conditions name only items, while targets may also be the sub-groups "g" and "h".
    const displayRules = [1, 2, 3].map(() => rule(`${pick(ids)}${pick(['=', '!'])}${pick(['Y', 'N'])}`, any(), any()))
    const { run, item, say } = open(tree, { displayRules })
    const given = { ...stored }

    for (let step = 0; step < 25; step++) {
      const id = pick(ids)
      say({ [id]: (given[id] = pick(values)) })

      // An item is in sight only if the sub-groups around it are shown too. The flags come from
      // the engine, so this recount tests the counting and not the rules.
      const above: Record<string, string[]> = { b: ['g'], c: ['g', 'h'], d: ['g', 'h'] }
      const inSight = ids.filter((each) => [each, ...(above[each] ?? [])].every((one) => item(one).shown))
      const count = (value: string) => inSight.filter((each) => given[each] === value).length
      expect(countersOf(run)).toMatchObject({
        qty: inSight.length,
        uncheckQty: count(''),
        checkedNormalQty: count('Y'),
        checkedAbnormalQty: count('N'),
      })

      const lines = new Map(changesOf(run).map((line) => [line.woChecklistId, line.value]))
      // Here the item's own flag decides, unlike in the counters: a changed "b" inside a hidden
      // "g" is not counted but still saved.
      for (const each of ids) {
        const changed = given[each] !== stored[each]
        droppedSome ||= changed && !item(each).shown
        if (!item(each).shown) expect(lines.has(each)).toBe(false)
        else if (changed) expect(lines.get(each)).toBe(given[each])
        // An abnormal answer that is given again begins anew as "not repaired", which is a change.
        else if (given[each] !== 'N') expect(lines.has(each)).toBe(false)
      }
    }
    expect(JSON.stringify(tree)).toBe(asLoaded)
  }
  // Makes sure that the rounds did meet a changed answer that was hidden; otherwise that branch
  // would have proved nothing.
  expect(droppedSome).toBe(true)
}, 90_000)

test('a description alone puts its item to the rules', () => {
  const { run, item, hidden } = open([node('a'), node('b')], { displayRules: [rule('a!Y', 'b')] })
  // Nothing is hidden yet although "a" is not "Y": a group without answers or defaults does not go
  // through the rules at the start.
  expect(hidden()).toEqual([])
  remark(run, item('a'), { description: 'not reachable' })
  expect(hidden()).toEqual(['b'])
})
