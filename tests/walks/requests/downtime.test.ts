/*
 * Confirms the downtime form of one request twice, first as it opens and then with its switch
 * turned over, and compares both writes. While the downtime stands, the known start goes out with
 * an empty end and the type FAULT; once taken back, the write carries no times and the type is
 * PLAN_MAINT.
 */
import { expect, test } from 'vitest'
import { answer, press } from '../steps'
import { openApp, sandbox } from '../support'
import { curtain } from './request-page'

test('A downtime without an end is saved for its request; taken back, it is sent without times', async () => {
  const startTime = '2024-05-01 08:00:00'
  await sandbox.change('requests', { name: curtain }, { needShut: true, downtimeStart: startTime })
  const { id: srId, assetId } = await sandbox.row('requests', { name: curtain })
  const { page } = await openApp({ path: '/?trial=Downtime' })
  await press(page, 'Downtime of a request', '确定', 'Downtime of a request')
  await page.getByRole('switch').tap()
  await press(page, '确定')
  expect(await sandbox.sent('saveShutdownRecordInfo')).toEqual([
    { needShut: true, srId, assetId, startTime, endTime: '', shutType: 'FAULT', shutSorce: 'SR' },
    { needShut: false, srId, assetId, shutType: 'PLAN_MAINT' },
  ])
  expect(await answer(page)).toEqual({})
})
