/*
 * Exercises the functions behind the fault picker on small hand-built data: the chain of levels,
 * the restoring of an edited fault, and the collection fields with their rules. Level tests build
 * a chain, offer it entries, give it values and then read it back as a record. Collection tests
 * prepare a template first and then judge rules or restore a line on that same object. Both halves
 * work by changing their arguments in place, so the order of the calls matters and later
 * expectations rest on earlier steps.
 */
import { describe, expect, test } from 'vitest'
import {
  bomValues,
  collectionValues,
  judgeShowRule,
  lacksRequired,
  offeredNodes,
  offeredOptions,
  prepareCollection,
  restoreCollection,
} from './collection'
import { shownFault } from './fault-line'
import {
  chainOf,
  clearFrom,
  holdsSeparator,
  isComplete,
  levelsOf,
  namedEntries,
  offer,
  savedEntries,
  searchEntries,
  take,
  weightOf,
  withoutPlaceholder,
} from './levels'

/**
 * Numbers follow the position, so `levels('PART', 'RISK')` yields L1 and L2, the numbers that the
 * rules and fields below refer to. Without a default set both entry lists start empty.
 */
const levels = (...types: string[]) =>
  levelsOf({ failureStructuresDTOList: types.map((type, n) => ({ id: type, number: `L${n + 1}`, name: type, type })) })

/**
 * A row without a rate sorts behind one with a rate of 0, since the sort counts a missing rate as
 * -1.
 */
const row = (failureSetId: string, failureSetContent: string, rate?: number) => ({
  failureSetId,
  failureSetContent,
  rate,
})

describe('levels', () => {
  test('give a type the last id, all names and the typed texts; choosing again empties what follows', () => {
    const chain = levels('PART', 'PART', 'RISK')
    offer(chain[0]!, [row('11', 'A')])
    take(chain[0]!, chain[0]!.typeList[0]!)
    offer(chain[1]!, [row('12', 'C')])
    // An entry without an id is kept as `Manual` only, although a row with an id was on offer.
    take(chain[1]!, { message: 'B' })
    // `riskId` is empty and not null because another level has a value; null would mean that the
    // whole chain is empty.
    expect(chainOf(chain)).toMatchObject({ partId: '11', partName: 'A / B', partManual: 'B', riskId: '' })
    clearFrom(chain, 0)
    expect(chainOf(chain).partName).toBe('')
    // The level where clearing starts keeps its entries, so that another can be chosen; those
    // below fall back to their defaults, here none.
    expect(chain.map(({ typeList }) => typeList.length)).toEqual([1, 0, 0])
  })

  // Rates are divided by the highest one, but by no less than 4: 10, 5 and 1 over 10 give 1, 0.5
  // and 0.1, while 2 and 1 over 4 give 0.5 and 0.25. Weights come in sorted order, and an entry
  // without a rate has none.
  test.each([
    [
      [1, 10, 5],
      [1, 0.5, 0.1],
    ],
    [
      [1, 2],
      [0.5, 0.25],
    ],
    [
      [undefined, 8],
      [1, undefined],
    ],
  ])('weigh the rates %j as %j', (rates, weights) => {
    const [level] = levels('PART')
    // Each row needs a text of its own, as `offer` keeps one entry per text.
    offer(
      level!,
      rates.map((rate, n) => row(`${n + 1}`, `${n}`, rate)),
    )
    expect(level!.typeList.map((entry) => weightOf(entry, level!))).toEqual(weights)
  })

  test('offer a row in place of the default with its text, and never the entry above', () => {
    const [level] = levels('PART')
    level!.defaults = [{ message: 'A' }, { message: 'B' }]
    // The row "A" comes after the default "A" and so replaces it; row 9 drops out because its id
    // is the parent's.
    offer(level!, [row('1', 'A', 3), row('9', 'Above', 5)], '9')
    expect(level!.typeList).toEqual([{ failureSetId: '1', message: 'A', rate: 3 }, { message: 'B' }])
  })

  // The list holds 15 entries with "a" and 5 with "b". The limit is 8 without a keyword and 12
  // with one, so "a" is cut from 15 to 12. Expanding lifts the cut, but `folds` stays true because
  // it compares the matches with the limit. Case counts, so "A" finds nothing.
  test.each([
    ['', false, 8, true],
    ['', true, 20, true],
    ['a', false, 12, true],
    ['b', false, 5, false],
    ['A', false, 0, false],
  ])('show for "%s" (expanded: %s) %i of 20 entries', (keyword, expanded, count, folds) => {
    const entries = Array.from({ length: 20 }, (_, n) => ({ message: `${n < 15 ? 'a' : 'b'}${n}` }))
    const found = searchEntries(entries, keyword, expanded)
    expect([found.shown.length, found.folds]).toEqual([count, folds])
  })

  test('are complete down to one that can have no value, but not while its rows may still come', () => {
    const chain = levels('PART', 'RISK', 'CAUSE')
    take(chain[0]!, { message: 'A' })
    // The empty second level still accepts a typed text, so the chain is open.
    expect(isComplete(chain)).toBe(false)
    chain[1]!.noAutoIncrease = true
    // With no typed texts and no entries that level ends the chain, even though the third is empty
    // too.
    expect(isComplete(chain)).toBe(true)
    chain[1]!.pending = 'failed'
    expect(isComplete(chain)).toBe(false)
  })

  test('refuse texts that would come back as two', () => {
    // The text is padded with blanks before the search, so a slash at its start or end counts as
    // well: joined to a neighbour it would form " / ". A slash without blanks and the full-width
    // semicolon pass.
    expect(['a;b', 'a / b', 'a /', '/ b', 'a/b', 'a；b'].filter(holdsSeparator)).toEqual(['a;b', 'a / b', 'a /', '/ b'])
  })
})

describe('an edited fault', () => {
  test('of the server is restored from the root down, typed texts last', () => {
    // The route leads up from the chosen entry, so the seal stands before its pump; `shownFault`
    // turns it round.
    const line = shownFault({
      allPartRoute: [
        { id: '2', name: 'Seal' },
        { id: '1', name: 'Pump' },
      ],
      riskManual: 'x',
      duty: 'Supplier',
    })
    expect(line).toMatchObject({ partName: 'Pump / Seal', riskName: 'x', collectionName: 'Supplier' })
    // The restorer is made once and hands out its entries from a queue, so it must be called once
    // per level, from the top down.
    const entries = levels('PART', 'PART', 'RISK', 'CAUSE').map(savedEntries(line))
    expect(entries.map((entry) => entry && `${entry.failureSetId ?? ''}${entry.message}`)).toEqual([
      '1Pump',
      '2Seal',
      'x',
      undefined,
    ])
  })

  test('that nobody has described opens empty', () => {
    expect(savedEntries(withoutPlaceholder({ riskManual: '未详细描述的故障' }))(levels('PART')[0]!)).toBeUndefined()
  })

  test('of a form finds an entry whose own name holds the separator', () => {
    const chain = levels('PART', 'PART', 'RISK')
    offer(chain[0]!, [row('1', 'In'), row('2', 'In / Out')])
    // The longest run of names is tried first: "In / Out / Cable" isn't offered, "In / Out" is.
    // Starting with the shortest would pick row 1, "In".
    const entries = chain.map(namedEntries({ partName: 'In / Out / Cable', riskName: 'Burnt' }))
    expect(entries).toMatchObject([{ failureSetId: '2' }, { message: 'Cable' }, { message: 'Burnt' }])
  })
})

describe('collection fields', () => {
  // The code "unknown" belongs to no field and must do no harm.
  const rule = (value: string, more = {}, condition = '=') => ({
    rule: JSON.stringify([{ var: 'L1', condition, value }]),
    hideFields: ['duty', 'unknown'],
    ...more,
  })
  const options = ['1', '2', '3'].map((id) => ({ id, values: id }))
  const duty = { code: 'duty', type: 'CHOOSE', failureStructuresNumber: 'L1', values: options }
  const at = (message: string) => take(levels('PART')[0]!, { message })

  test.each([
    ['=', 'X', true],
    ['=', '', false],
    ['!=', 'X', false],
    ['!=', '', true],
  ])('under the rule "%s X" show and are required at "%s": %s', (condition, value, holds) => {
    // The rule "{" is no valid JSON; it must watch no level and not stop the other from working.
    const effectiveFules = [{ rule: '{' }, rule('X', { requireds: ['yes'] }, condition)]
    const collection = prepareCollection({ collection: [duty], effectiveFules })
    expect(collection.fields[0]!.show).toBe(false)
    judgeShowRule(collection, at(value))
    expect([collection.fields[0]!.show, lacksRequired(collection, [])]).toEqual([holds, holds])
  })

  test('share a choice between rules, and lose its value where none holds', () => {
    // Both rules name the same field, so each learns the values X and Y. At X the second rule
    // doesn't hold, but it leaves the field to the first; at Z both empty it.
    const effectiveFules = [
      rule('X', { valueSelections: [{ lineNo: '1' }] }),
      rule('Y', { valueSelections: [{ lineNo: '2' }, { lineNo: '3' }] }),
    ]
    const collection = prepareCollection({ collection: [duty], effectiveFules })
    const field = collection.fields[0]!
    const offered = (value: string) => {
      judgeShowRule(collection, at(value))
      return field.show ? offeredOptions(field).map(({ id }) => id) : []
    }
    field.value = '1'
    expect(['X', 'Y', 'Z'].map(offered)).toEqual([['1'], ['2', '3'], []])
    expect(collectionValues(collection).duty).toBe('')
  })

  test('walk a saved tree value as far as it exists', () => {
    const treeValue = [
      { id: 'a', value: 'A', children: [{ id: 'b', value: 'B', children: [{ id: 'c', value: 'C' }] }] },
    ]
    const collection = prepareCollection({ collection: [{ code: 'failure', type: 'TREE', treeValue }] })
    restoreCollection(collection, [], { failureReason: 'A;B;gone' })
    // The text is joined from the path, which stops before "gone".
    expect(collectionValues(collection).failureReason).toBe('A;B')
    expect(offeredNodes(collection.fields[0]!)).toMatchObject([{ value: 'C' }])
  })

  test('gather the nodes of all levels once, and keep those of an edited fault', () => {
    const chain = levels('PART', 'RISK')
    // Without a type the field counts as the one for nodes, and "L1,L2" shows it on both levels.
    const collection = prepareCollection({ collection: [{ code: 'bom', failureStructuresNumber: 'L1,L2' }] })
    collection.fields[0]!.required = true
    expect(bomValues(collection, chain)).toEqual({ bomId: [], bomName: [] })
    expect(lacksRequired(collection, chain)).toBe(true)

    const line = { bomId: '5,6', bomName: 'e,f' }
    // All nodes of the line land on the first level.
    restoreCollection(collection, chain, line)
    Object.assign(chain[1]!, { bomId: '6,7', bomName: 'f,g' })
    // Node 6 is on both levels and is told once.
    expect(bomValues(collection, chain, line)).toEqual({ bomId: '5,6,7', bomName: 'e,f,g' })
    expect(lacksRequired(collection, chain)).toBe(false)
    // Without such a field the line's own nodes come back unchanged.
    expect(bomValues(prepareCollection({}), chain, line)).toEqual(line)
  })
})
