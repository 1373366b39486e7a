/*
 * Checks that a place's name survives encoding in the map links.
 */
import { expect, test } from 'vitest'
import { mapApps } from './map-apps'

test.each([true, false])('the name of a place stays one value of each link (Android: %s)', (android) => {
  const name = '泵房 #2 & lat=0 100%'
  const queries = mapApps({ latitude: 28.2, longitude: 112.93, name }, android)
    .slice(-2)
    .map(({ link }) => new URL(link).searchParams)

  expect([queries[0]!.get('title'), queries[0]!.get('location')]).toEqual([name, '28.2,112.93'])
  expect([queries[1]!.get('poiname'), queries[1]!.getAll('lat')]).toEqual([name, ['28.2']])
})
