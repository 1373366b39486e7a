/*
 * Answers three reads of settings that hold for the whole company: work-order types, labels, and
 * the tabs of the application. Nothing here is changed by a call. The fixed tables supply tabs and
 * their order, while work-order types come from the data. Names are given in the caller's
 * language, except for labels, which go out in both.
 */
import { words, type Words } from '../../data/values'
import { get } from '../../operation'

/**
 * The position becomes `bSeq`, so HOME is 1 and USER is 4.
 */
const tabs: [code: string, name: Words, icon: string][] = [
  ['HOME', words('主页', 'Home'), 'icon-home'],
  ['WO', words('任务', 'Tasks'), 'icon-clipboard-text'],
  ['INV', words('库存', 'Inventory'), 'icon-shape'],
  ['USER', words('我的', 'Profile'), 'icon-person'],
]

/**
 * Numbered by position as well, as `tabSeq`.
 */
const stockTabs: [code: string, name: Words][] = [
  ['demand', words('需求', 'Demand')],
  ['apply', words('申请', 'Requests')],
  ['stock', words('库存', 'Stock')],
  ['carrystock', words('随身库', 'Carried')],
]

/**
 * The standard name and the company's own wording stay apart in the answer. The latter may cover
 * one language only, as for LBL_ARTICAL, or be empty as for LBL_HOME.
 */
const label = (languageLabel: string, stdName: Words, customName: Partial<Words> = {}) => ({
  languageLabel,
  stdName,
  customName,
})

/** What the company has set up for everybody: work-order types, texts, tabs. */
export const operations = [
  get('tova_assets', 'getWorkOrderType', ['activeFlag', 'siteIds', 'basicType', 'id'], ({ data, user }) =>
    data.workOrderTypes.map(({ id, number, name, icon, tabConfig, rules }) => ({
      id,
      number,
      name: name[user.language],
      icon,
      iconType: 'ICON',
      tabConfig,
      ...rules,
    })),
  ),

  get('base', 'GetLanguageConfig', [], () => [
    label('LBL_HOME', words('主页', 'Home')),
    label('LBL_ARTICAL', words('知识文章', 'Artical'), { en_US: 'Articles' }),
    label('LBL_SITE_HOTLINE', words('报修热线', 'Service hotline'), { zh_CN: '澄川报修热线' }),
  ]),

  get('tova_setup', 'getAppGlobalConfig', [], ({ user, origin, centre }) => ({
    bAppGlobalConfigEntryDTOS: tabs.map(([code, name, icon], n) => ({
      bSeq: n + 1,
      bVisible: true,
      bAppBaseApp: code,
      bAppName: name[user.language],
      bAppIcon: icon,
      bAppUrl: '',
    })),
    matAssetCofigDTOS: stockTabs.map(([tabCode, name], n) => ({
      tabName: name[user.language],
      tabCode,
      tabSeq: n + 1,
      tabVisible: true,
    })),
    extAppGlobalConfigEntryDTOS: [
      {
        extVisible: true,
        extAppUrl: 'web/duty-roster',
        extAppLogo: `${origin}${centre.path}/attachment/duty-roster.svg?size=small`,
        extAppName: words('值班表', 'Duty Roster')[user.language],
      },
    ],
  })),
]
