/*
 * Checks how a link's query becomes the `sourceData` of the three forms, from readLink through the
 * function for each form.
 */
import { expect, test } from 'vitest'
import { conversionSource, orderSource, readLink, requestSource } from './link'

test('A link sets known members only, by keys of any case, each as one value', () => {
  // The escaped "&" and "=" are decoded only after the query is split, so they stay inside
  // locationName. The locationId alone makes the mode SCAN, and the empty typeId leaves no
  // srTypeId.
  const link = readLink('?LOCATIONID=7&locationName=A%26woId%3D1&woId=9&status=CLOSED&contactName=Li&typeId=')
  expect(requestSource(link)).toEqual({
    createMode: 'SCAN',
    changeWorkCenter: true,
    createWoParam: { locationId: '7', locationName: 'A&woId=1', contacts: 'Li' },
  })
})

test('The record of an asset outranks what the link says of it', () => {
  // With a record, locationId=1 is dropped rather than merged in, while projectId still comes from
  // the link.
  const link = readLink('assetId=5&assetName=Old&locationId=1&projectId=3')
  expect(orderSource(link, { id: '5', name: 'Pump', siteId: '2' }).createWoParam).toEqual({
    assetId: '5',
    assetName: 'Pump',
    siteId: '2',
    projectId: '3',
  })
})

// A ProjectTask takes its sourceId from projectTaskId; XX is no known basic type, so that member
// is left out.
test.each([
  ['sourceType=SR&sourceId=1&projectTaskId=2&basicType=PM', ['1', 'PM']],
  ['sourceType=ProjectTask&sourceId=1&projectTaskId=2&basicType=XX', ['2', undefined]],
])('Source and basic type of %s', (search, expected) => {
  const { sourceId, basicType } = orderSource(readLink(search)) as Record<string, unknown>
  expect([sourceId, basicType]).toEqual(expected)
})

test('A conversion is of a request unless the link says otherwise', () => {
  expect(conversionSource(readLink('sourceId=1')).sourceType).toBe('SR')
  expect(conversionSource(readLink('sourceType=CLL')).sourceType).toBe('CLL')
})
