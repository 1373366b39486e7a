import { expect, test, vi } from 'vitest'
import { session } from '@/core/session'
import { withTags } from './task-tags'

test('The tag of the service agreement joins the others, and stays while the list is read again', async () => {
  session.init('http://host/ierp')
  let status = 'START'
  vi.stubGlobal('fetch', async () => Response.json({ success: true, data: [{ originWoId: '1', status }] }))
  const rows = [{ woId: '1', skdStatusCode: 'ASAP' }, { woId: '2' }]

  const [first, other] = withTags(rows)
  expect(first!.specialStatus).toEqual(['Fast'])
  await vi.waitFor(() => expect(first!.specialStatus).toEqual(['Fast', 'SLATrack']))
  expect(other!.specialStatus).toEqual([])

  status = 'FAIL'
  const [again] = withTags(rows)
  expect(again!.specialStatus).toEqual(['Fast', 'SLATrack'])
  await vi.waitFor(() => expect(again!.specialStatus).toEqual(['Fast', 'SLADelay']))
})
