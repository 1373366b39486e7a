export { deepClone } from '@/runtime/clone'

/** What the server and the forms mean by "nothing": 0, false and the words "null" and "undefined" count too. */
export const isEmpty = (value: unknown): boolean => {
  if (typeof value === 'string') return value === 'null' || value === 'undefined' || !value.trim()
  if (typeof value === 'object' && value !== null) return 'length' in value && value.length === 0
  return value === undefined || value === null || value === 0 || value === false
}

const wide = '\\u00a0-\\ud7ff\\uf900-\\ufdcf\\ufdf0-\\uffef'
const atom = `[\\w!#$%&'*+\\-/=?^\`{|}~${wide}]+`
const quotable = `[^ "\\\\\\t\\n\\r\\u0080-\\u009f\\ud800-\\uf8ff\\ufdd0-\\ufdef\\ufff0-\\uffff]`
const escaped = `\\\\[^\\0\\n\\u0080-\\u009f\\ud800-\\uf8ff\\ufdd0-\\ufdef\\ufff0-\\uffff]`
const mailbox = new RegExp(`^(?:${atom}(?:\\.${atom})*|"(?:${quotable}|${escaped}|(?:\\r\\n)?[ \\t])*")$`)
const domain = new RegExp(`^[a-z\\d${wide}][\\w.~${wide}-]*$`, 'i')
const topLevel = new RegExp(`[a-z\\d${wide}]\\.[a-z${wide}]`, 'i')
const lastLetter = new RegExp(`[a-z${wide}]$`, 'i')

/** Each regular expression takes linear time: no address, however odd, can freeze the app. */
export const isEmail = (text: string): boolean => {
  const at = text.lastIndexOf('@')
  const host = text.slice(at + 1)
  return at > 0 && mailbox.test(text.slice(0, at)) && domain.test(host) && topLevel.test(host) && lastLetter.test(host)
}

/** As decodeURIComponent, but a text that is not valid encoding stays as it is. */
export const decoded = (text: unknown) => {
  try {
    return decodeURIComponent(String(text ?? ''))
  } catch {
    return String(text ?? '')
  }
}

const run = `${Date.now().toString(36)}${Math.random().toString(36).slice(2, 10)}`
let ids = 0
/**
 * A key for list items, elements and new files. Stored lists hold keys of earlier runs, and the server gets those of
 * many phones, so each run has a random prefix.
 */
export const guid = () => `${run}-${(ids++).toString(36)}`

const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
export const randomString = (length = 6) =>
  Array.from({ length: length || 6 }, () => characters[Math.floor(Math.random() * characters.length)]).join('')
