import type { Language } from './values'

const english = new Map<string, string>()
const chinese = new Map<string, string>()

/**
 * A text in both languages. The books keep the Chinese one, by which records and tests find it. Who uses the app in
 * English gets the other, and may send it back.
 */
export const text = (zh: string, en: string) => {
  english.set(zh, en)
  chinese.set(en, zh)
  return zh
}

/** Several choices are joined by ","; a name that travels in both languages stays whole. */
const reworded = <Value>(value: Value, texts: Map<string, string>) => {
  const other = (part: string) => texts.get(part) ?? part
  return JSON.parse(
    JSON.stringify(value, (key, part: unknown) =>
      typeof part !== 'string' || key === 'zh_CN' || key === 'en_US'
        ? part
        : (texts.get(part) ?? part.replace(/[^,]+/g, other)),
    ),
  ) as Value
}

/** What the books hold, as a reader of the language gets it. */
export const inLanguage = <Value>(value: Value, language: Language) =>
  language === 'en_US' ? reworded(value, english) : value

/** What somebody has sent in the language, as the books keep it. */
export const forBooks = <Value>(value: Value, language: Language) =>
  language === 'en_US' ? reworded(value, chinese) : value
