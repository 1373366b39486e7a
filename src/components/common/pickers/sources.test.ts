/*
 * Checks the two kinds of picker source without a server. For ERP forms it compares the request
 * built from keyword and filter in both filter notations; for rows read whole it follows paging,
 * searching and the retry after a failed read.
 */
import { expect, it, vi } from 'vitest'
import { commonApi } from '@/core/base-data'
import { formSource, wholeSource } from './sources'

const unitQuery = { formId: 'bd_measureunits', fields: ['id', 'name'], searchFields: ['name', 'number'] }

// Each case names only the members it is about, as `toMatchObject` ignores the rest. A keyword
// raises the size from 20 to 1000, and a quote in it is doubled so that it stays inside the text.
it.each([
  ['', '', false, { needRes: 'id,name', filters: [], filterType: 'AND', size: 20 }],
  ['kg', '', false, { filters: ['name CS %kg% or number CS %kg%'], size: 1000 }],
  ['kg', 'status eq C', false, { filters: ['name CS %kg% or number CS %kg%', 'status eq C'] }],
  ['kg', 'F', true, { select: 'id,name', isQFilter: true, filter: "F AND (name like '%kg%' or number like '%kg%')" }],
  ['kg', '', true, { filter: "name like '%kg%' or number like '%kg%'" }],
  ["' or 1 eq 1", '', false, { filters: ["name CS '%'' or 1 eq 1%' or number CS '%'' or 1 eq 1%'"] }],
])('an ERP form asked for "%s" with the filter "%s", query filter: %s', async (keyword, filter, isQFilter, sent) => {
  const ask = vi.spyOn(commonApi, 'getCommonDataList').mockResolvedValue({ data: [] })
  await formSource({ ...unitQuery, filter, isQFilter })(0, 20, keyword)
  expect(ask.mock.lastCall?.[0]).toMatchObject({ formId: 'bd_measureunits', page: 0, ...sent })
})

it('pages and searches rows that are read once, and reads them again after a failure', async () => {
  const read = vi
    .fn()
    .mockRejectedValueOnce(new Error('no network'))
    .mockResolvedValue(
      Array.from({ length: 40 }, (_, at) => ({ name: `Person ${at}`, team: at % 2 ? 'North' : 'South' })),
    )
  const source = wholeSource(read, ['name', 'team'])
  // A rejected read leaves nothing stored, so the next call reads again; the later ones share its
  // rows, which makes two reads.
  await expect(source(0, 20, '')).rejects.toThrow()
  expect(await source(0, 20, '')).toMatchObject({ nextPage: 1 })
  // Page 1 ends at row 40 of 40, so no page follows.
  expect(await source(1, 20, '')).toMatchObject({ nextPage: -1, data: { length: 20 } })
  expect(await source(0, 20, 'North')).toMatchObject({ nextPage: -1, data: { length: 20 } })
  expect(await source(0, 20, 'north')).toMatchObject({ data: [] })
  expect(read).toHaveBeenCalledTimes(2)
})
