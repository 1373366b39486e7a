/*
 * Checks how the counts of waiting work split the home page between lists and count cards, how the
 * day's totals are added up, and which tasks are due at once.
 */
import { expect, test } from 'vitest'
import { homeLayout, isAsap, todayCounts, type CardCode } from './home-cards'

/**
 * homeLayout adds up every code, so each case needs all of them; one missing count would make the
 * total NaN.
 */
const none: Record<CardCode, number> = {
  BEEXECUTING: 0,
  WAITRECEIVE: 0,
  WAITCOORDINATE: 0,
  WAITPENDING: 0,
  WAITCONFIRM: 0,
  WAITDISTRIBUTED: 0,
  MYWO: 0,
  MYSR: 0,
  WAITACCEPTANCE: 0,
  WAITASSIGNWO: 0,
  ASSETALERT: 0,
  PARTICIPANTS: 0,
}

// Up to 8 in all, everything is listed. Beyond that only BEEXECUTING may stay a list, with 1 to 3
// tasks: 3 + 6 = 9 lists it, 4 + 6 does not.
test.each<[Partial<typeof none>, string, string]>([
  [{}, '', ''],
  [{ BEEXECUTING: 4, MYSR: 4 }, 'MYSR BEEXECUTING', ''],
  [{ BEEXECUTING: 8 }, 'BEEXECUTING', ''],
  [{ PARTICIPANTS: 4, ASSETALERT: 5 }, '', 'PARTICIPANTS ASSETALERT'],
  [{ BEEXECUTING: 3, MYWO: 6 }, 'BEEXECUTING', 'MYWO'],
  [{ BEEXECUTING: 4, MYWO: 6 }, '', 'BEEXECUTING MYWO'],
  [{ BEEXECUTING: 9 }, '', 'BEEXECUTING'],
])('%j shows the records of "%s" and the counts of "%s"', (counts, lists, grid) => {
  const layout = homeLayout({ ...none, ...counts })
  expect([layout.lists.join(' '), layout.grid.join(' ')]).toEqual([lists, grid])
})

test.each([
  [{ total: null, delayFinish: '2', unfinished: 3, finished: 4 }, [9, 2, 3, 4]],
  [{ total: '0', delayFinish: 1 }, [1, 1, 0, 0]],
  [{ total: 12, delayFinish: 2, unfinished: 3, finished: 4 }, [12, 2, 3, 4]],
  [{}, [0, 0, 0, 0]],
])('The day %j counts %j', (counts, shown) => {
  // The values compare by position, so the order of the keys that todayCounts returns matters.
  expect(Object.values(todayCounts(counts))).toEqual(shown)
})

test.each([
  ['ASAP', 'APPROVED', true],
  ['ASAP', 'COMPLETED', false],
  ['RELEASED', 'APPROVED', false],
])('A task with %s in the state %s is due at once: %s', (skdStatusCode, woopStatus, due) => {
  expect(isAsap({ skdStatusCode, woopStatus })).toBe(due)
})
