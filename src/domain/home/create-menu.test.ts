/*
 * Pins down which entries the create menu offers, and in what order, for a user's rights, the
 * company's configuration, the edition and people from outside. The helpers build rights and
 * configured modules, and the table compares the codes alone. The second group looks at a
 * configured module whose code differs from that of its base, and at the work order types passed
 * on.
 */
import { describe, expect, it } from 'vitest'
import { createMenuEntries, type ConfiguredModule, type Creator } from './create-menu'

const rights = (...codes: string[]) => codes.map((appCode) => ({ appCode, permission: { add: true, view: true } }))
/**
 * `more` is spread last, so a case can override any of these defaults.
 */
const shown = (appCode: string, more: ConfiguredModule = {}): ConfiguredModule => ({
  appCode,
  baseApp: appCode,
  appName: `my ${appCode}`,
  visible: true,
  homeVisable: true,
  defWoType: [],
  ...more,
})
/**
 * Such a module stays `visible` and is only not chosen for the home page, unlike the case with
 * `visible: false`.
 */
const hidden = (appCode: string) => shown(appCode, { homeVisable: false })

// Each row holds a description, the user, the expected codes and, where it matters, the sales
// edition. The order of the codes is part of the expectation.
it.each<[string, Creator, string[], boolean?]>([
  ['nobody', {}, []],
  ['no rights', { userAccessInfo: [], configEntry: [shown('SR')] }, []],
  ['no configuration', { userAccessInfo: rights('WO_MAINT', 'LEADS', 'SR') }, ['SR', 'WO_MAINT']],
  ['the sales edition', { userAccessInfo: rights('LEADS', 'SR') }, ['SR', 'LEADS'], true],
  ['the right to view only', { userAccessInfo: [{ appCode: 'SR', permission: { view: true } }] }, []],
  [
    'the order of the configuration, of which one module is not visible',
    {
      userAccessInfo: rights('SR', 'WO_MAINT', 'WO_ASSEMBLE'),
      configEntry: [shown('WO_ASSEMBLE'), shown('WO_MAINT', { visible: false }), shown('ASSET'), shown('SR')],
    },
    ['WO_ASSEMBLE', 'SR'],
  ],
  [
    'a configuration that chooses none: the order of the table, without what it lacks',
    { userAccessInfo: rights('SR', 'WO_MAINT', 'WO_ASSEMBLE'), configEntry: [hidden('WO_MAINT'), hidden('SR')] },
    ['SR', 'WO_MAINT'],
  ],
  ['somebody from outside', { external: true }, ['SR']],
  ['… with a configuration', { external: true, configEntry: [shown('WO_MAINT'), shown('SR')] }, ['SR']],
  ['… that chooses none', { external: true, configEntry: [hidden('SR')] }, ['SR']],
])('offers to %s: %j', (_who, user, codes, salesEdition = false) => {
  expect(createMenuEntries(user, salesEdition).map(({ code }) => code)).toEqual(codes)
})

describe('A module that the company made of another', () => {
  // The id is a string because a JavaScript number can't hold its 19 digits exactly.
  const types = [{ id: '1900000000000000001', name: 'R&D #2' }]
  const urgent: ConfiguredModule = {
    appCode: 'URGENT',
    baseApp: 'WO_MAINT',
    appName: 'Urgent work',
    visible: true,
    homeVisable: true,
    defWoType: types,
  }
  // The rights name the base WO_MAINT and never URGENT, so the entry must be granted through its
  // base.
  const entries = (module: ConfiguredModule) =>
    createMenuEntries({ userAccessInfo: rights('WO_MAINT', 'SR'), configEntry: [module] }, false)

  it('opens the page of that other under its own name', () => {
    // The list has exactly one entry: SR is missing from the configuration and stays out despite
    // the right to add it. The types of the module are not passed on here.
    expect(entries(urgent)).toEqual([
      expect.objectContaining({ name: 'Urgent work', page: '/pages/tova-create/view/create-wo', defaultWoTypeIds: [] }),
    ])
  })

  it('narrows the types where it makes work orders', () => {
    // Either the `cosmosCode` number or the module's own code WO_MAINT lets the types through; SR
    // gets none although its configuration lists some.
    expect(entries({ ...urgent, cosmosCode: { number: 'tova_workorders' } })[0]?.defaultWoTypeIds).toEqual(types)
    expect(entries({ ...urgent, appCode: 'WO_MAINT' })[0]?.defaultWoTypeIds).toEqual(types)
    expect(entries(shown('SR', { defWoType: types }))[0]?.defaultWoTypeIds).toEqual([])
  })
})
