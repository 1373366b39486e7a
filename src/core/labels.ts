import { readonly, shallowRef } from 'vue'
import { storage } from '@/runtime/storage'
import loginLabels from './login-labels.tsv?raw'

/**
 * The label catalogue: every fixed text of the app, by key, in Chinese and English. It is our own small one because
 * the server's labels may hold "{", "@" and "|", which the message compilers of the usual libraries trip over.
 */
export type CatalogueLocale = 'zh-Hans' | 'en'
export type Catalogue = ReadonlyMap<string, string>
export type LabelValues = Readonly<Record<string, string | number | null | undefined>>

/** A row of the server's own labels. */
export interface ServerLabelRow {
  languageLabel?: string | null
  stdName?: ServerTexts | null
  customName?: ServerTexts | null
}
interface ServerTexts {
  zh_CN?: string | null
  en_US?: string | null
}

export const labelCatalogZhHans = new Map<string, string>()
export const labelCatalogEn = new Map<string, string>()

const live = { 'zh-Hans': shallowRef<Catalogue>(new Map()), en: shallowRef<Catalogue>(new Map()) }

/** Takes in a table of built-in labels: that of the login page at the start, all others with the first page after it. */
export const addLabels = (table: string) => {
  // Blanks at the ends belong to the texts, since callers join them; an empty cell is a key that the language lacks.
  for (const line of table.split(/\r?\n/).slice(1)) {
    const [key = '', chinese, english] = line.split('\t')
    if (chinese) labelCatalogZhHans.set(key, chinese)
    if (english) labelCatalogEn.set(key, english)
  }
  // The server's labels may have come first, and stay on top.
  live['zh-Hans'].value = new Map([...labelCatalogZhHans, ...live['zh-Hans'].value])
  live.en.value = new Map([...labelCatalogEn, ...live.en.value])
}

addLabels(loginLabels)

/** The fallback for keys that the user's language lacks: the server's labels in the other one. */
const lent = shallowRef<Catalogue>(new Map())

const current = shallowRef<CatalogueLocale>('zh-Hans')
export const locale = readonly(current)

/** A code that names no catalogue gives the Chinese texts. */
export const setCatalogueLocale = (code: string | null | undefined) => {
  current.value = code === 'en' ? 'en' : 'zh-Hans'
}

/** Takes up the stored locale; the first start stores the language of the device. */
export const startLocale = (): CatalogueLocale => {
  let code = storage.get<string>('locale')
  if (!code) {
    code = /^(zh|$)/i.test(navigator.language ?? '') ? 'zh-Hans' : 'en'
    void storage.set('locale', code)
  }
  setCatalogueLocale(code)
  return current.value
}

export const serverLanguage = (localeCode: string | null | undefined) => (localeCode === 'en' ? 'en_US' : 'zh_CN')

/** The locale that belongs to the language of the user record. */
export const localeOfUser = (userLang: string | null | undefined): CatalogueLocale =>
  userLang === 'zh_CN' ? 'zh-Hans' : 'en'

const textOf = (key: string) => live[current.value].value.get(key) ?? lent.value.get(key)

// One pass, so that a value which holds "{B}" itself stays as it is.
const fill = (text: string, values: LabelValues = {}) =>
  text.replace(/\{(\w+)\}/g, (hole, name: string) => (Object.hasOwn(values, name) ? String(values[name] ?? '') : hole))

export const hasLabel = (key: string) => textOf(key) !== undefined

/** The text of a key in the current language; a key without a text shows as itself. */
export const t = (key: string, values?: LabelValues) => fill(textOf(key) ?? key, values)

/** For texts that the catalogue lacks. */
export const inLanguage = (chinese: string, english: string) => (current.value === 'en' ? english : chinese)

export interface LabelRun {
  text: string
  color?: string
}

const colouredRun = /<span style="color:([^"]+)">([^<]*)<\/span>/

/**
 * The search labels show what was typed in a colour of the theme. The catalogue writes these runs as spans; this
 * takes them apart before the values come in, so that views render plain texts and nothing typed is read as markup.
 */
export const labelRuns = (key: string, values?: LabelValues): LabelRun[] => {
  const pieces = (textOf(key) ?? key).split(colouredRun)
  const runs: LabelRun[] = []
  for (let at = 0; at < pieces.length; at += 3) {
    runs.push({ text: fill(pieces[at] ?? '', values) })
    if (at + 2 < pieces.length) runs.push({ text: fill(pieces[at + 2] ?? '', values), color: pieces[at + 1] })
  }
  return runs.filter((run) => run.text)
}

export const mergeLabels = (localeCode: CatalogueLocale, pairs: Catalogue | Readonly<Record<string, string>>) => {
  const laidOver = pairs instanceof Map ? pairs : new Map(Object.entries(pairs))
  live[localeCode].value = new Map([...live[localeCode].value, ...laidOver])
}

/**
 * Lays the server's labels over the built-in ones, after every sign-in. Starting from the built-in texts each time
 * brings back a text that an earlier server had replaced and this one has not.
 */
export const layServerLabels = (serverRows: readonly ServerLabelRow[]) => {
  const textsIn = (language: keyof ServerTexts): Catalogue =>
    new Map(
      serverRows.flatMap(({ languageLabel, customName, stdName }) => {
        const text = customName?.[language] || stdName?.[language]
        return languageLabel && text ? [[languageLabel, String(text).trim()] as const] : []
      }),
    )
  const chinese = textsIn('zh_CN')
  const english = textsIn('en_US')
  mergeLabels('zh-Hans', new Map([...labelCatalogZhHans, ...chinese]))
  mergeLabels('en', new Map([...labelCatalogEn, ...english]))
  lent.value = new Map([...lent.value, ...chinese, ...english])
}

const completedTask = 'LBL_WORKLOG_COMPLETED_TASK'

/** A completion lists what is still open behind its key: …_FAILURE_MATL reads "completed", "failure", "material". */
const markedText = (key: string) => {
  if (!key.startsWith(`${completedTask}_`)) return t(key)
  const open = key
    .slice(completedTask.length + 1)
    .split('_')
    .filter(Boolean)
  return [completedTask, ...open.map((part) => `${completedTask}_${part}`)].map((part) => t(part)).join('')
}

/**
 * Log texts of the server name labels between two "&". People write "&" too: only a stretch that is a label counts,
 * and the "&" that ends any other stretch may begin the next one.
 */
export const languageTransform = (text: string | null | undefined): string => {
  const [start = '', ...stretches] = (text ?? '').split('&')
  let shown = start
  for (let at = 0; at < stretches.length; at++) {
    const stretch = stretches[at] ?? ''
    const after = stretches[at + 1]
    if (after !== undefined && (stretch.startsWith('LBL_') || hasLabel(stretch))) {
      const label = markedText(stretch)
      // Chinese labels join without a blank, English ones need it.
      const glued = /[a-z]$/i.test(shown) && /^[a-z]/i.test(label)
      shown += (glued ? ' ' : '') + label + after
      at++
    } else {
      shown += `&${stretch}`
    }
  }
  return shown
}

/** The text of a server value: names come as {zh_CN, en_US}, or as plain texts. */
export const multilingual = (value: unknown): string => {
  if (value === null || value === undefined) return ''
  if (typeof value !== 'object') return String(value)
  const { zh_CN: chinese, en_US: english } = value as ServerTexts
  // A name that nobody translated is better than none.
  return String((current.value === 'en' ? english || chinese : chinese || english) ?? '')
}
