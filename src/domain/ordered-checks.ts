import { holdsRefusedNumber } from './typed-numbers'

type Text<Form> = string | ((form: Form) => string)

/** One thing a form may lack. Texts are label keys or the words themselves. */
export interface Check<Form> {
  missing: (form: Form) => unknown
  title?: Text<Form>
  text?: Text<Form>
  /** What is marked and scrolled to: the element whose `data-field` says so. */
  field?: Text<Form>
  /** Told in passing, not in a dialog that waits for a tap. */
  toast?: boolean
  /** How long that toast stays, in ms, where it is not the usual time. */
  duration?: number
  /** The dialog's glyph and the words of its button, where they are not the usual ones. */
  icon?: string
  confirmText?: string
}

export interface Gap extends Pick<Check<never>, 'toast' | 'duration' | 'icon' | 'confirmText'> {
  title?: string
  text?: string
  field?: string
}

/** For forms with typed numbers that nobody has to fill: it comes after the form's own checks. */
export const numbersCheck: Check<object> = {
  missing: holdsRefusedNumber,
  text: 'LBL_CHECKLIST_INPUT_NUMBER_HINT',
  toast: true,
}

/** The first thing that the form lacks. Later checks are not asked, so they may rely on the earlier ones. */
export const firstGap = <Form>(form: Form, checks: readonly Check<Form>[]): Gap | undefined => {
  const check = checks.find(({ missing }) => missing(form))
  if (!check) return undefined
  const { missing: _, title, text, field, ...look } = check
  const read = (value?: Text<Form>) => (typeof value === 'function' ? value(form) : value)
  return { ...look, title: read(title), text: read(text), field: read(field) }
}
