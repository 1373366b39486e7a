// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { storage } from '@/runtime/storage'
import {
  labelCatalogEn,
  labelCatalogZhHans,
  labelRuns,
  languageTransform,
  layServerLabels,
  locale,
  multilingual,
  setCatalogueLocale,
  startLocale,
  t,
} from './labels'

// Storage stands in memory here and says so.
vi.spyOn(console, 'warn').mockReturnValue()

beforeEach(() => {
  // Restores the built-in texts. Keys that only a server supplied survive this, as a test below
  // shows, so the tests share them.
  layServerLabels([])
  setCatalogueLocale('zh-Hans')
})

describe('the catalogue', () => {
  it('holds every key in both languages but one', () => {
    const chineseOnly = [...labelCatalogZhHans.keys()].filter((key) => !labelCatalogEn.has(key))
    expect(chineseOnly).toEqual(['LBL_EXPENSE_FINISH_DATE'])
    // The trailing space belongs to the English text and must survive edits of the catalogue.
    expect(labelCatalogEn.get('LBL_SET')).toBe('Set ')
  })

  it('follows the locale where a text is shown', () => {
    // A `computed` caches its result, so the new text appears only if `t` reads the locale
    // reactively. A locale without a catalogue, such as 'fr', shows Chinese.
    const shown = computed(() => t('LBL_CONFIRM'))
    expect(shown.value).toBe('确定')
    setCatalogueLocale('en')
    expect(shown.value).toBe('OK')
    setCatalogueLocale('fr')
    expect(shown.value).toBe('确定')
  })

  it('fills values as they are, and shows an unknown key as itself', () => {
    setCatalogueLocale('en')
    expect(t('LBL_VIEW_FULL_TIMELINE', { A: 3 })).toBe('3  messages have been collapsed, click to view all.')
    // Values must not be read as patterns: '{B}' inside A is not filled again, and '$&', which
    // `String.replace` would expand to the match, stays literal.
    expect(t('LBL_FAILURE_NEXT_STEP', { A: '{B}', B: '$&' })).toBe('Next: Add $&. Please provide {B} first.')
    // Plain objects inherit a `constructor`, so a careless lookup would return a function here
    // instead of the key.
    expect(t('constructor')).toBe('constructor')
  })

  it('gives coloured runs as plain texts, whatever was typed', () => {
    // Looks like markup and like a placeholder at once; it has to come out as one untouched run.
    const typed = '<img src=x>{A}'
    expect(labelRuns('LBL_SEARCH_IN_ASSET', { A: '泵 </span>', B: typed })).toEqual([
      { text: '在当前资产' },
      { text: '泵 </span>', color: 'var(--Subtitle)' },
      { text: '下搜索：' },
      { text: typed, color: 'var(--Brand)' },
    ])
  })
})

it.each([
  ['zh-CN', 'zh-Hans'],
  ['', 'zh-Hans'],
  ['de-DE', 'en'],
])('starts on a device in "%s" with %s and keeps it', async (device, expected) => {
  // Clears what an earlier row or `beforeEach` may have left, so that the device's language
  // decides.
  await storage.remove('locale').catch(() => undefined)
  // `navigator.language` cannot simply be assigned. Being configurable, the property can be
  // defined again by the next row.
  Object.defineProperty(navigator, 'language', { value: device, configurable: true })
  expect(startLocale()).toBe(expected)
  expect(storage.get('locale')).toBe(expected)
})

describe('server labels', () => {
  // Leaves the locale at 'en'; `beforeEach` sets it back for the next test.
  const bothLanguages = (key: string) =>
    ['zh-Hans', 'en'].map((code) => {
      setCatalogueLocale(code)
      return t(key)
    })

  // The choice is made for each language by itself: LBL_CONFIRM has an empty custom Chinese text
  // and takes the standard '好', while its English ' Go ' wins and is trimmed. Two spaces are not
  // empty, so LBL_SUBMIT shows '' in Chinese rather than the built-in text.
  it('takes the custom text, else the standard one, else the built-in one', () => {
    layServerLabels([
      { languageLabel: 'LBL_CONFIRM', customName: { zh_CN: '', en_US: ' Go ' }, stdName: { zh_CN: '好', en_US: 'Ok' } },
      { languageLabel: 'LBL_CANCEL', customName: null, stdName: { en_US: 'Stop' } },
      { languageLabel: 'LBL_SUBMIT', customName: { zh_CN: '  ' } },
      { languageLabel: '', customName: { zh_CN: '无' } },
    ])
    expect(bothLanguages('LBL_CONFIRM')).toEqual(['好', 'Go'])
    expect(bothLanguages('LBL_CANCEL')).toEqual(['取消', 'Stop'])
    expect(bothLanguages('LBL_SUBMIT')).toEqual(['', 'Submit'])
  })

  it('brings back a built-in text at the next sign-in, and keeps what only a server knew', () => {
    layServerLabels([
      { languageLabel: 'LBL_CONFIRM', stdName: { zh_CN: '好' } },
      { languageLabel: 'LBL_OF_SERVER', stdName: { zh_CN: '服务器' } },
    ])
    // An empty list stands for a sign-in whose server sends no labels.
    layServerLabels([])
    expect(bothLanguages('LBL_CONFIRM')).toEqual(['确定', 'OK'])
    // A label in one language only is better than its key.
    expect(bothLanguages('LBL_OF_SERVER')).toEqual(['服务器', '服务器'])
  })
})

// A label needs an ampersand on both sides. The one in 'R&D' stays text and does not swallow the
// start of the label after it, an unclosed label stays as typed, and an unknown key loses its
// ampersands.
it.each([
  ['王工 &LBL_WORKLOG_JOIN_TASK&', '王工 加入任务'],
  ['R&D &LBL_WORKLOG_JOIN_TASK&', 'R&D 加入任务'],
  ['R&D checked', 'R&D checked'],
  ['A & B & C', 'A & B & C'],
  ['&LBL_AM&&LBL_PM&', '上午下午'],
  ['&LBL_NOBODY_KNOWS&', 'LBL_NOBODY_KNOWS'],
  ['&tova.justNow& &LBL_AM', '刚刚 &LBL_AM'],
  ['&LBL_WORKLOG_COMPLETED_TASK_FAILURE_MATL&', '已报告完工，请补充完整故障信息，请确认未完成的物料需求如何处理，'],
  ['', ''],
])('shows the log text "%s" as "%s"', (text, shown) => {
  expect(languageTransform(text)).toBe(shown)
})

// In Chinese, adjacent labels join without a gap, as '上午下午' above; in English exactly one space
// must part them.
it('keeps two English labels of a log text apart', () => {
  setCatalogueLocale('en')
  expect(languageTransform('&LBL_PROGRESS_RELEASE_WO&&LBL_THIS_TASK&')).toBe('Release This task')
})

// An empty English name falls back to the Chinese one. Plain values become text, while null and an
// object without names give ''.
it('shows a name of the server in the current language', () => {
  const values = [{ zh_CN: '泵', en_US: 'Pump' }, { zh_CN: '阀', en_US: '' }, 'P-1', 7, null, {}]
  expect(values.map(multilingual)).toEqual(['泵', '阀', 'P-1', '7', '', ''])
  setCatalogueLocale('en')
  expect(values.map(multilingual)).toEqual(['Pump', '阀', 'P-1', '7', '', ''])
  expect(locale.value).toBe('en')
})
