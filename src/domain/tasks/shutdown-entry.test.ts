/*
 * Checks what is sent about the downtime of a repair that is given up: needShut holds only with a
 * request to take it and either a demand for a shutdown or a recorded start.
 */
import { expect, test } from 'vitest'
import { givenUpShutdown } from './shutdown-entry'

const task = { woId: '1', woopId: '2', woopAssetId: '3', woopStatusCode: 'INPRG' }
const startTime = '2025-03-05 08:10:00'

test.each([
  ['that asks for a shutdown', true, {}, '4', { needShut: true, srId: '4' }],
  ['with nothing but a recorded start', null, { startTime }, '4', { needShut: true, srId: '4' }],
  ['whose asset runs', false, {}, '4', { needShut: false }],
  ['without a request', true, { startTime }, undefined, { needShut: false }],
])('A repair %s is given up', (_, woNeedShut, record, srId, sent) => {
  const about = { woId: '1', woopId: '2', assetId: '3' }
  expect(givenUpShutdown({ ...task, woNeedShut }, record, srId)).toEqual({ ...about, ...sent })
})
