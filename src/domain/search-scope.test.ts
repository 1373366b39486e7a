/*
 * Checks which search flags come out true for a user and an edition, in the order in which the
 * scope lists them.
 */
import { expect, it } from 'vitest'
import type { RightsHolder } from './rights'
import { searchScope } from './search-scope'

/**
 * Lacks a view right in three ways: CONTACTS denies it, ACCOUNTS has no permission at all, and
 * OPPORTUNITY isn't listed.
 */
const seller: RightsHolder = {
  userAccessInfo: [
    { appCode: 'LEADS', permission: { view: true } },
    { appCode: 'MARKETING', permission: { view: true } },
    { appCode: 'CONTACTS', permission: { add: true, view: false } },
    { appCode: 'ACCOUNTS' },
  ],
}

it.each<[string, RightsHolder | undefined, boolean, string[]]>([
  ['a seller in the sales edition', seller, true, ['searchLead', 'searchAction']],
  ['a seller in another edition', seller, false, []],
  ['nobody', undefined, true, []],
])('looks for %s through the right records', (_who, user, salesEdition, sales) => {
  const scope = searchScope(user, salesEdition)
  expect(Object.keys(scope).filter((flag) => scope[flag])).toEqual([
    'searchAsset',
    'searchLocation',
    'searchMaterial',
    'searchTask',
    ...sales,
  ])
})
