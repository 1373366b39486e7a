/*
 * Sets the zone, then checks the resulting instant through serverInstant: noon at GMT+8 is 04:00
 * universal, at GMT-5 17:00.
 */
import { expect, test } from 'vitest'
import { serverInstant } from './clock'
import { setUserZone } from './zone'

test.each([
  ['GMT+8', '04'],
  ['GMT-5', '17'],
])('Noon in %s is %s:00 in universal time', (zone, hour) => {
  setUserZone(zone)
  expect(serverInstant('2025-03-05 12:00:00')).toBe(Date.parse(`2025-03-05T${hour}:00:00Z`))
})
