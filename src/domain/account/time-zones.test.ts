/*
 * Compares the zone list with the sandbox's data, then matches device zones by name or offset.
 */
import { expect, it } from 'vitest'
import { timeZones } from '../../../sandbox/data/timeZones'
import { timeZoneList, zoneOfDevice } from './time-zones'

it('offers the zones that the server knows', () => {
  expect(Object.fromEntries(timeZoneList.map(({ id, number }) => [id, number]))).toEqual(timeZones)
})

// Etc/GMT-10 is looked up as GMT+10, and the first zone with that offset wins. Etc/GMT has no
// sign, hence no offset.
it.each([
  ['Asia/Shanghai', '北京'],
  ['Etc/GMT-8', '北京'],
  ['Etc/GMT+5', '纽约'],
  ['Etc/GMT-10', '悉尼'],
  ['Etc/GMT+12', '国际日期变更线西'],
  ['Europe/Paris', undefined],
  ['UTC', undefined],
  ['Etc/GMT', undefined],
])('takes %s for %s', (deviceZone, city) => {
  expect(zoneOfDevice(deviceZone)?.simplecode).toBe(city)
})
