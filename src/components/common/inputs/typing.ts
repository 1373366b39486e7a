import { nextTick, onMounted, shallowRef, watch, type Ref, type ShallowRef } from 'vue'

type Field = HTMLInputElement | HTMLTextAreaElement

/** Never cuts a surrogate pair, such as an emoji, in half. */
const cut = (text: string, length: number) =>
  text.slice(0, /[\ud800-\udbff]/.test(text[length - 1] ?? '') ? length - 1 : length)

/** What a limit leaves of an edit, and where the caret then stands. Only what the user adds is cut. */
export const fitEdit = (before: string, after: string, limit: number): { text: string; caret?: number } => {
  const room = Math.max(limit, before.length) - after.length
  if (room >= 0) return { text: after }
  const shorter = Math.min(before.length, after.length)
  let start = 0
  while (start < shorter && before[start] === after[start]) start++
  let end = 0
  while (end < shorter - start && before.at(-1 - end) === after.at(-1 - end)) end++
  const rest = after.slice(after.length - end)
  const text = after.slice(0, start) + cut(after.slice(start, after.length - end), after.length - end - start + room)
  return { text: text + rest, caret: text.length }
}

/**
 * Android's keyboards compose every word, and a button that only waits for some text must not wait for the word's end.
 * Elsewhere a composition is the pinyin of a Chinese word, which no search should run for.
 */
const composesEveryWord = () => /Android/i.test(navigator.userAgent)

/** The enter key, unless it only takes over the word that is being composed. */
export const isEnter = (event: KeyboardEvent) =>
  event.key === 'Enter' && !event.isComposing && event.keyCode !== composingKey

/** Safari ends the composition before it sends `keydown`. */
const composingKey = 229

/** The attributes for the inner field: all but class and style. */
export const withoutLook = ({ class: _class, style: _style, ...others }: Record<string, unknown>) => others

interface Typing {
  field: Readonly<ShallowRef<Field | null>>
  /** The text as the parent has it. */
  model: Ref<string | number | null | undefined>
  limit: () => number | undefined
  /** The field takes the keyboard as soon as this is true. */
  focus: () => boolean | undefined
}

/** Keeps a field and its parent's text alike, and never writes into the field while a word is being composed. */
export const useTyping = ({ field, model, limit, focus }: Typing) => {
  const text = () => String(model.value ?? '')
  /** What the field shows, also while that is not yet the parent's text. */
  const shown = shallowRef(text())
  let before = shown.value
  let composing = false
  /** A text that came longer than the limit may be edited within its own length, until it has once become short. */
  let ownLength = before.length
  let sent: string | undefined

  const show = (wanted: string, caret?: number) => {
    shown.value = wanted
    const element = field.value
    if (!element || element.value === wanted) return
    const place = caret ?? Math.max(0, (element.selectionEnd ?? 0) + wanted.length - element.value.length)
    element.value = wanted
    if (element === document.activeElement) element.setSelectionRange(place, place)
  }

  const take = async () => {
    const typed = field.value?.value ?? ''
    const most = limit() ?? Infinity
    const fitted = fitEdit(before, typed, Math.max(most, ownLength))
    if (fitted.text.length <= most) ownLength = 0
    if (composing) shown.value = typed
    else show((before = fitted.text), fitted.caret)
    if (fitted.text !== text()) model.value = sent = fitted.text
    await nextTick()
    // The parent may have refused or mended it.
    if (!composing) show((before = text()))
  }

  const input = () => {
    if (!composing || composesEveryWord()) void take()
    else shown.value = field.value?.value ?? ''
  }
  const endComposing = () => {
    if (!composing) return
    composing = false
    void take()
  }

  const takeFocus = () => field.value?.focus({ preventScroll: true })

  watch(text, (wanted) => {
    if (wanted !== sent) ownLength = wanted.length
    if (!composing) show((before = wanted))
  })
  watch(focus, (wanted) => (wanted ? takeFocus() : field.value?.blur()), { flush: 'post' })
  onMounted(() => focus() && takeFocus())

  return {
    shown,
    takeFocus,
    clear: () => {
      composing = false
      ownLength = 0
      show((before = ''))
      model.value = sent = ''
    },
    listeners: {
      input,
      compositionstart: () => (composing = true),
      compositionend: endComposing,
      // Some keyboards leave the field without ending the word.
      blur: endComposing,
    },
  }
}
