/*
 * Confirms a filter with a chip, a date pick and a text, changes one of them without confirming,
 * and expects restore to bring back what was confirmed.
 */
import { expect, it, vi } from 'vitest'
import { useListFilter } from './useListFilter'

/** The filter of a list that is narrowed by a type, today's date and a word. */
const narrowed = async (changed: () => void) => {
  const filter = useListFilter(
    {
      chips: [{ key: 'typeIds', title: 'Types', load: async () => [{ id: '1', name: 'Repair' }] }],
      dates: 'Planned start',
      texts: [{ key: 'woName', label: 'Name' }],
      resetWaits: true,
    },
    changed,
  )
  // Lets the chips arrive first: confirm passes over a section without chips, so the mark would
  // set no condition.
  await new Promise((resolve) => setTimeout(resolve))
  filter.toggle(filter.sections[0]!, '1')
  filter.toggleDate('当天')
  filter.conditions.woName = 'pump'
  filter.confirm()
  return filter
}
type Filter = Awaited<ReturnType<typeof narrowed>>

it.each<[string, (filter: Filter) => void]>([
  ['unmarks a chip', ({ toggle, sections }) => toggle(sections[0]!, '1')],
  ['unmarks the dates', ({ toggleDate }) => toggleDate('当天')],
  [
    'begins a range of his own',
    ({ toggleDate, dates }) => {
      toggleDate('自定义')
      dates.start = '2026/01/01 00:00:00'
    },
  ],
  ['empties a text', ({ conditions }) => void (conditions.woName = '')],
  ['removes everything', ({ reset }) => void reset()],
])('Whoever %s and cancels sees what the list still goes by', async (_, change) => {
  const changed = vi.fn()
  const filter = await narrowed(changed)
  // The spreads turn reactive proxies into plain objects, which structuredClone needs; the clone
  // keeps later changes out of the earlier picture.
  const shown = () => structuredClone([{ ...filter.conditions }, filter.sections[0]!.marked, { ...filter.dates }])
  const before = shown()
  change(filter)
  expect(shown()).not.toEqual(before)
  filter.restore()
  expect(shown()).toEqual(before)
  // One chip, one date pick and one text.
  expect(filter.count.value).toBe(3)
  // The one call is from confirm; with resetWaits, reset does not call it.
  expect(changed).toHaveBeenCalledOnce()
})
