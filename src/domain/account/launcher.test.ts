/*
 * Checks which tiles a user gets from three inputs: the rights, the company's configuration and
 * the edition. Without a configuration the built-in table sets the order; with one, its entries
 * do, and each must still match a known module that the user may view. The later tests look at
 * what a tile carries: name, page, work-order types and icon.
 */
import { expect, it } from 'vitest'
import { launcherTiles, type LauncherModule, type LauncherUser } from './launcher'

/**
 * The launcher needs the view right, so these grant just that.
 */
const rights = (...codes: string[]) => codes.map((appCode) => ({ appCode, permission: { view: true } }))
/**
 * An entry that passes the visibility filter by default, since both flags are set; a case turns
 * one off through the last argument to hide it.
 */
const shown = (appCode: string, seq: number, more: LauncherModule = {}): LauncherModule => ({
  appCode,
  baseApp: appCode,
  appName: `my ${appCode}`,
  seq,
  visible: true,
  myVisable: true,
  ...more,
})

// An empty configuration counts as none, so the table's order holds and SR precedes OFFLINE_MODE
// whatever the order of the rights. A configuration whose entries are all hidden doesn't fall back
// to the table: it gives no tiles. Entries with the same seq stay as they came, because the sort
// is stable.
it.each<[string, LauncherUser, string[], boolean?]>([
  ['nobody', {}, []],
  [
    'rights without a configuration',
    { userAccessInfo: rights('OFFLINE_MODE', 'SR'), configEntry: [] },
    ['SR', 'OFFLINE_MODE'],
  ],
  ['a right that does not let view', { userAccessInfo: [{ appCode: 'SR', permission: {} }, { appCode: 'ASSET' }] }, []],
  ['sales rights', { userAccessInfo: rights('LEADS', 'SR') }, ['SR']],
  ['sales rights in the sales edition', { userAccessInfo: rights('LEADS', 'SR') }, ['SR', 'LEADS'], true],
  [
    'a configuration: its order, equal places as they came',
    {
      userAccessInfo: rights('SR', 'ASSET', 'WO_MAINT', 'KB_ARTICAL'),
      configEntry: [shown('SR', 3), shown('ASSET', 1), shown('KB_ARTICAL', 2), shown('WO_MAINT', 2)],
    },
    ['ASSET', 'KB_ARTICAL', 'WO_MAINT', 'SR'],
  ],
  [
    'modules that are configured but not allowed, not known, or of another edition',
    {
      userAccessInfo: rights('SR', 'ROSTER', 'LEADS'),
      configEntry: [shown('ASSET', 1), shown('ROSTER', 2), shown('LEADS', 3)],
    },
    [],
  ],
  [
    'a configuration that shows none here',
    {
      userAccessInfo: rights('SR', 'ASSET'),
      configEntry: [shown('SR', 1, { myVisable: false }), shown('ASSET', 2, { visible: false })],
    },
    [],
  ],
])('offers for %s', (_case, user, codes, salesEdition = false) => {
  expect(launcherTiles(user, salesEdition).map(({ code }) => code)).toEqual(codes)
})

it('opens the page of the module that the company built on, under its own name', () => {
  const urgent = shown('URGENT', 1, { baseApp: 'WO_MAINT', appName: 'Urgent work' })
  // The right to WO_MAINT is enough: it is checked for the module of the table, not for the
  // company's code URGENT.
  const [tile] = launcherTiles({ userAccessInfo: rights('WO_MAINT'), configEntry: [urgent] }, false)
  expect(tile).toMatchObject({ name: 'Urgent work', page: '/pages/task-list/view/task-list' })
})

it.each<[string, LauncherModule, boolean]>([
  ['the work orders', shown('WO_MAINT', 1), true],
  [
    'a module made of them',
    shown('URGENT', 1, { baseApp: 'WO_MAINT', cosmosCode: { number: 'tova_workorders' } }),
    true,
  ],
  ['one that the server ties to no form', shown('URGENT', 1, { baseApp: 'WO_MAINT' }), false],
  ['any other module', shown('SR', 1), false],
])('narrows the work-order types of %s', (_case, module, narrowed) => {
  const defWoType = [{ id: '1900000000000000001', name: 'R&D #2' }]
  const user = { userAccessInfo: rights('WO_MAINT', 'SR'), configEntry: [{ ...module, defWoType }] }
  expect(launcherTiles(user, false)[0]?.defaultWoTypeIds).toEqual(narrowed ? defWoType : [])
})

// Only the ASSET tile reads asset_icon; a falsy value falls back to the icon of the table.
it('shows assets with the icon that the user has for them', () => {
  const icons = ['icon-engine', ''].map(
    (asset_icon) => launcherTiles({ userAccessInfo: rights('ASSET'), asset_icon }, false)[0]?.icon,
  )
  expect(icons).toEqual(['icon-engine', 'icon-asset'])
})
