// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { session } from '@/core/session'
import { withTags } from './task-tags'

test('The tag of the service agreement joins the others, and stays while the list is read again', async () => {
  session.init('http://host/ierp')
  let status = 'START'
  // The stub reads `status` anew at every request, so the assignment further down changes the next
  // answer.
  vi.stubGlobal('fetch', async () => Response.json({ success: true, data: [{ originWoId: '1', status }] }))
  const rows = [{ woId: '1', skdStatusCode: 'ASAP' }, { woId: '2' }]

  const [first, other] = withTags(rows)
  expect(first!.specialStatus).toEqual(['Fast'])
  await vi.waitFor(() => expect(first!.specialStatus).toEqual(['Fast', 'SLATrack']))
  expect(other!.specialStatus).toEqual([])

  status = 'FAIL'
  // The second call makes new rows, yet they bear the tag of the former answer at once:
  // `agreements` outlives the list. FAIL replaces it when the new answer is in.
  const [again] = withTags(rows)
  expect(again!.specialStatus).toEqual(['Fast', 'SLATrack'])
  await vi.waitFor(() => expect(again!.specialStatus).toEqual(['Fast', 'SLADelay']))
})

test('Of a long list the server is asked by portions, and one that fails takes no tag from the others', async () => {
  const ask = vi.fn(async (address: string) => {
    const ids = new URL(address).searchParams.get('woIds')!.split(',')
    const data = ids.map((originWoId) => ({ originWoId, status: 'START' }))
    // The ids run from 1000 to 1249 and are asked by hundreds. 1150 lies in the second portion, so
    // 1100 to 1199 stay without a tag, and 100 + 50 = 150 rows get theirs.
    return Response.json(ids.includes('1150') ? { success: false } : { success: true, data })
  })
  vi.stubGlobal('fetch', ask)
  const rows = withTags(Array.from({ length: 250 }, (_, at) => ({ woId: `${1000 + at}` })))
  await vi.waitFor(() => expect(rows.filter(({ specialStatus }) => specialStatus.length)).toHaveLength(150))
  expect(Math.max(...ask.mock.calls.map(([address]) => address.length))).toBeLessThan(4000)
})
