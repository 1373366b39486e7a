/*
 * Checks that tabsOf turns configured entries and the maintainer flag into the expected tab codes
 * and web addresses, with the web tabs taking their numbered pages in the order of those
 * addresses.
 */
import { expect, test } from 'vitest'
import type { ConfiguredTab } from '@/services/account/login-service'
import { tabsOf } from './login-data'

const entry = (bSeq: number, bAppBaseApp: string, bVisible = true): ConfiguredTab => ({
  bSeq,
  bAppBaseApp,
  bVisible,
  bAppName: bAppBaseApp,
  bAppIcon: 'icon-home',
  bAppUrl: `/${bAppBaseApp}`,
})

// In the last row A, C and D use up the three web pages, so E gets no tab, while USER still
// follows because it has a page of its own.
test.each<[string, ConfiguredTab[], boolean, string[], string[]]>([
  ['nothing, for a maintainer', [], true, ['main', 'woopList', 'inventory', 'USER'], []],
  ['nothing, for others', [], false, ['main', 'USER'], []],
  ['entries out of order', [entry(2, 'USER'), entry(1, 'HOME')], true, ['HOME', 'USER'], []],
  ['no user centre', [entry(1, 'HOME')], true, ['HOME', 'USER'], []],
  ['no address and no icon', [{ ...entry(1, 'A'), bAppUrl: null, bAppIcon: null }], true, ['A', 'USER'], ['']],
  ['maintenance tabs, for others', [entry(1, 'WO'), entry(2, 'INV'), entry(3, 'USER')], false, ['USER'], []],
  [
    'more applications than pages for them, one hidden',
    [entry(1, 'A'), entry(2, 'B', false), entry(3, 'C'), entry(4, 'D'), entry(5, 'E'), entry(6, 'USER')],
    true,
    ['A', 'C', 'D', 'USER'],
    ['/A', '/C', '/D'],
  ],
])('The company has configured %s', (_case, configured, maintainer, codes, addresses) => {
  const built = tabsOf(configured, maintainer)
  expect(built.tabs.map(({ appCode }) => appCode)).toEqual(codes)
  expect(built.addresses).toEqual(addresses)
  const webPages = built.tabs
    .filter(({ pagePath }) => pagePath.includes('webview-tab'))
    .map(({ pagePath }) => pagePath.at(-1))
  // A web tab's path ends in its page number: /A, /C and /D must give 1, 2 and 3.
  expect(webPages).toEqual(addresses.map((_, at) => String(at + 1)))
})
