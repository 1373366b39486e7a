import { expect, test } from 'vitest'
import { joinAddress, queryText } from './http'

test.each([
  ['http://host/ierp', '/kapi/app/x', 'http://host/ierp/kapi/app/x'],
  ['http://host/ierp//', 'kapi/app/x', 'http://host/ierp/kapi/app/x'],
  ['http://host/ierp', 'https://other/x', 'https://other/x'],
  // A path that only holds an address is no address.
  ['http://host', 'go?to=http://evil', 'http://host/go?to=http://evil'],
])('%s and %s make %s', (base, path, address) => expect(joinAddress(base, path)).toBe(address))

test('A query leaves out what is not there and keeps every value one value', () => {
  const query = { a: 'R&D #2', none: null, no: undefined, list: ['1', '2'], time: '10:30', record: { x: 1 }, empty: '' }
  expect(queryText(query)).toBe('a=R%26D+%232&list[]=1&list[]=2&time=10:30&record=%7B%22x%22:1%7D&empty=')
})
