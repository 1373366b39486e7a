/*
 * Seeds a whole company and checks two things about it: that its texts go into English and back
 * without loss, and that only planned times lie after the present moment.
 */
import { expect, test } from 'vitest'
import { seed } from '.'
import { centres } from './centres'
import { forms } from './tables'
import { forBooks, inLanguage } from './texts'
import { clock } from './values'

const data = seed(centres[0]!, new Date())
/**
 * The passage through JSON drops undefined members, so that the comparison below is between plain
 * data.
 */
const books = JSON.parse(JSON.stringify([data, ...[...forms.values()].map((rows) => rows(data))])) as unknown
const inEnglish = inLanguage(books, 'en_US')

test('Who reads English gets no Chinese', () => {
  const texts = JSON.stringify(inEnglish, (key, value: unknown) => (key === 'zh_CN' ? undefined : value))
  // Matches whole strings, so a failure shows the texts that lack English.
  expect(texts.match(/[^"]*\p{Script=Han}[^"]*/gu)).toBe(null)
})

test('What comes back in English is kept as it was', () => expect(forBooks(inEnglish, 'en_US')).toEqual(books))

const plans = ['plannedStart', 'plannedFinish', 'targetFinishTime', 'appointedTime', 'finishTime']
const hopes = ['exptBiddingDate', 'exptCloseDate']

test.each(['00:01', '03:00', '12:00', '23:30'])('At %s only plans lie ahead', (time) => {
  const now = new Date(`2026-12-27T${time}:00+08:00`)
  const ahead = new Set<string>()
  JSON.stringify(seed(centres[0]!, now), (key, value: unknown) => {
    // Times in this fixed format sort as strings in order of time.
    if (/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(String(value)) && String(value) > clock(now)) ahead.add(key)
    return value
  })
  // Checks one direction only: a listed name need not occur ahead.
  expect([...plans, ...hopes]).toEqual(expect.arrayContaining([...ahead]))
})
