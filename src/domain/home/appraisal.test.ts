/*
 * Checks how an evaluation sheet's answers are marked, toggled, tested for gaps and turned into
 * what is saved.
 */
import { expect, it } from 'vitest'
import { answersOf, markChosen, toggleEntry, unansweredLines, type AppraisalLine } from './appraisal'

const entries = (...names: string[]) => names.map((name) => ({ woAppraisalListId: name, name }))
const object = { objectType: 'WO', objectId: '1680010000000000001' }

it('names the answers by the places of their questions', () => {
  const lines: AppraisalLine[] = [
    { woAppraisalLinesId: '7', valueType: 'STAR', actualValue: 4 },
    { woAppraisalLinesId: '8', valueType: 'TEXT', actualValue: '' },
    { woAppraisalLinesId: '9', valueType: 'TEXT', actualValue: '0' },
  ]
  // Key 1 is absent because the empty text is no answer, and the third question still keeps place
  // 2. The text "0" counts, as only stars are compared as numbers.
  expect(answersOf(lines, object)).toEqual({
    0: { ...object, appraisalLineId: '7', value: 4 },
    2: { ...object, appraisalLineId: '9', value: '0' },
  })
})

it('joins the chosen entries in the order of the list, and misses none when all are taken back', () => {
  const line: AppraisalLine = {
    woAppraisalLinesId: '1',
    valueType: 'LIST',
    requiredFlag: true,
    actualValue: '准时,态度好',
    woAppraisalLists: entries('态度', '态度好', '准时'),
  }
  // Toggling rebuilds the answer from the marks, so the saved answer must be marked first. "态度" is
  // part of "态度好" but must not be marked by it, or the next toggle would take it away.
  markChosen(line)
  const [manner, kind, inTime] = line.woAppraisalLists!
  toggleEntry(line, manner!)
  expect(line.actualValue).toBe('态度,态度好,准时')
  ;[manner!, kind!, inTime!].forEach((entry) => toggleEntry(line, entry))
  expect(unansweredLines([line])).toEqual([line])
})

it('takes no stars for no answer, as a number and as a text', () => {
  const stars = (actualValue: AppraisalLine['actualValue']): AppraisalLine => ({
    woAppraisalLinesId: '1',
    valueType: 'STAR',
    requiredFlag: true,
    actualValue,
  })
  // Only "3" is an answer; undefined becomes NaN, which isn't above 0.
  expect(unansweredLines([stars(0), stars('0'), stars(''), stars(undefined), stars('3')])).toHaveLength(4)
})
