// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, shallowReactive, type Component } from 'vue'
import TovaButton from '../bars/TovaButton.vue'
import NumberBox from './NumberBox.vue'
import TextInput from './TextInput.vue'
import { fitEdit } from './typing'
import WheelColumns from './WheelColumns.vue'

/**
 * `show` puts its teardown here and overwrites the one before, so a test should call it only once.
 */
let unmount = () => {}
afterEach(() => {
  unmount()
  vi.unstubAllGlobals()
})

/** Shows a control with a parent that keeps its model; `changes` are the values that it has sent. */
const show = (control: Component, props: Record<string, unknown>, keep = (value: unknown) => value) => {
  const changes: unknown[] = []
  // Reactive, so that a test changes a prop of the mounted control by assigning to `state`.
  const state = shallowReactive({ ...props })
  const parent = defineComponent(
    () => () =>
      h(control, {
        ...state,
        'onUpdate:modelValue': (value: unknown) => {
          // Recorded as it was sent, before `keep` may turn it into something else.
          changes.push(value)
          state.modelValue = keep(value)
        },
      }),
  )
  const root = document.body.appendChild(document.createElement('div'))
  const app = createApp(parent)
  app.mount(root)
  unmount = () => {
    app.unmount()
    root.remove()
  }
  // Null for a control that draws no `input`; only tests that show one may use `field`.
  return { root, state, changes, field: root.querySelector('input')! }
}

/**
 * Sets the whole text at once, as a paste would. `useTyping` waits a tick for the parent's answer
 * before it writes to the field again, hence the second tick.
 */
const type = async (field: HTMLInputElement, text: string) => {
  field.value = text
  field.dispatchEvent(new Event('input'))
  await nextTick()
  await nextTick()
}

it('takes the keyboard and gives it back as its parent wants', async () => {
  const { field, state } = show(TextInput, { modelValue: '', focus: false })
  // Focus begins as false, so this tests the later change and not the focus that is given on
  // mounting.
  state.focus = true
  await nextTick()
  expect(document.activeElement).toBe(field)
  state.focus = false
  await nextTick()
  expect(document.activeElement).not.toBe(field)
})

it('loses the focus by a tap on a button, which on iOS does not take it; a button keeps it', () => {
  // The app that `show` mounts installs no Pinia, so a store would have to find this one.
  setActivePinia(createPinia())
  const { root } = show(TovaButton, {})
  const button = root.querySelector('button')!
  const field = root.appendChild(document.createElement('textarea'))
  for (const focused of [field, button]) {
    focused.focus()
    // `click()` moves no focus by itself, so the textarea can lose it only through what the button
    // does.
    button.click()
    expect(document.activeElement === focused).toBe(focused === button)
  }
})

describe('the length limit', () => {
  // For the paste into `abcd`, 7 characters exceed 5 by 2. The common start `ab` and end `cd` are
  // kept, and the added `XYZ` is cut to `X`. For the emoji, one of its two code units would fit,
  // so `cut` drops both.
  it.each([
    ['cuts what is added at the end', 'abc', 'abcdef', 5, 'abcde'],
    ['cuts what is pasted into the middle, not what was there', 'abcd', 'abXYZcd', 5, 'abXcd'],
    ['lets a longer text be shortened', 'a longer text', 'a longer tex', 5, 'a longer tex'],
    ['lets a longer text be changed, not lengthened', 'a longer text', 'a LONGEST text', 5, 'a LONGES text'],
    ['leaves no half of an emoji', 'abc', 'abc😀', 4, 'abc'],
  ])('%s', (_what, before, after, limit, text) => {
    expect(fitEdit(before, after, limit).text).toBe(text)
  })

  it('keeps a longer text of the server whole: it may be mended, not lengthened, until it is short', async () => {
    const { field, changes } = show(TextInput, { modelValue: 'North gate pomp', maxlength: 5 })
    await type(field, 'North gate pomps')
    expect(field.value).toBe('North gate pomp')
    expect(changes).toEqual([])
    // 14 characters are still over the limit of 5, so the allowance stays at the 15 that the text
    // came with, and the next edit may grow back to 15.
    await type(field, 'North gate pmp')
    await type(field, 'North gate pump')
    expect(field.value).toBe('North gate pump')
    // Four characters fit the limit, which ends the allowance for good: of ` at` only the space
    // still fits into 5.
    await type(field, 'pump')
    await type(field, 'pump at')
    expect(changes.at(-1)).toBe('pump ')
  })
})

describe('a word that is being composed', () => {
  const compose = async (field: HTMLInputElement) => {
    field.dispatchEvent(new Event('compositionstart'))
    await type(field, 'beng')
    const meanwhile = field.value
    // No `input` event follows, so outside Android the word is reported by `compositionend` alone.
    field.value = '水泵'
    field.dispatchEvent(new Event('compositionend'))
    await nextTick()
    return meanwhile
  }

  it('is reported once it stands, and only then held against the limit', async () => {
    const { field, changes } = show(TextInput, { modelValue: '', maxlength: 2 })
    expect(await compose(field)).toBe('beng')
    expect(changes).toEqual(['水泵'])
  })

  it('is reported at every letter on Android, where all words are composed', async () => {
    // The user agent is read at each input during a composition, so the stub has to last until the
    // word ends; `afterEach` removes it.
    vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Linux; Android 14)' })
    const { field, changes } = show(TextInput, { modelValue: '' })
    expect(await compose(field)).toBe('beng')
    expect(changes).toEqual(['beng', '水泵'])
  })
})

it('shows what the parent makes of a text, also when that is the text from before', async () => {
  // The parent turns `12a` back into `12`, the value it already had. Nothing changes for a watcher
  // to see, so the field itself must be put right after the tick.
  const { field } = show(TextInput, { modelValue: '12' }, (text) => String(text).replace(/\D/g, ''))
  await type(field, '12a')
  expect(field.value).toBe('12')
})

describe('a number box', () => {
  const leave = async (field: HTMLInputElement) => {
    field.dispatchEvent(new Event('blur'))
    await nextTick()
  }
  const press = async (root: HTMLElement, label: string) => {
    root.querySelector<HTMLElement>(`[aria-label=${label}]`)!.click()
    await nextTick()
  }

  it('steps without the traces of binary fractions, up to its limits', async () => {
    // Plain addition would give 0.30000000000000004 after two steps. The third would reach 0.4 and
    // is held at 0.35, which also disables the button.
    const { root, field, state } = show(NumberBox, { modelValue: 0.1, step: 0.1, max: 0.35 })
    await press(root, 'more')
    await press(root, 'more')
    expect(field.value).toBe('0.3')
    await press(root, 'more')
    expect(state.modelValue).toBe(0.35)
    expect(root.querySelector<HTMLButtonElement>('[aria-label=more]')!.disabled).toBe(true)
  })

  it('stays empty or unfinished while the user types, and keeps what it refuses', async () => {
    const { root, field, state } = show(NumberBox, { modelValue: 15, min: 10, max: 99, decimals: 1 })
    await type(field, '')
    expect([field.value, state.modelValue]).toEqual(['', 15])
    await type(field, '2')
    expect([field.value, state.modelValue]).toEqual(['2', NaN])
    await type(field, '23.46')
    expect([field.value, state.modelValue]).toEqual(['23.46', 23.5])
    await leave(field)
    expect(field.value).toBe('23.5')
    // Refused for a second point, for being below 10, and for being above 99 once the comma is
    // dropped. `1,000` must stay last, because the step down below starts from it and lands on the
    // maximum.
    for (const refused of ['1.2.3', '9.5', '1,000']) {
      await type(field, refused)
      await leave(field)
      expect([field.value, state.modelValue]).toEqual([refused.replace(',', ''), NaN])
    }
    await press(root, 'less')
    expect([field.value, state.modelValue]).toEqual(['99', 99])
    // Clearing alone leaves the model as it was; leaving the empty field sets the minimum.
    await type(field, '')
    await leave(field)
    expect([field.value, state.modelValue]).toEqual(['10', 10])
  })
})

describe('wheels', () => {
  const days = (count: number) => Array.from({ length: count }, (_, day) => String(day + 1))

  it('tell which column was turned, with the model already there', async () => {
    const turns: unknown[] = []
    const { root, state } = show(WheelColumns, {
      modelValue: [0, 30],
      columns: [['January', 'February'], days(31)],
      // Copies the model at the moment of the event, which shows that the update was sent first.
      onChangeColumn: (...turn: number[]) => turns.push([...turn, state.modelValue]),
    })
    // The second `li` is February, index 1 of column 0.
    root.querySelectorAll('li')[1]!.click()
    await nextTick()
    await nextTick()
    expect(turns).toEqual([[0, 1, [1, 30]]])
  })

  it('end on the last text when a column becomes shorter', async () => {
    const { state } = show(WheelColumns, { modelValue: [0, 30], columns: [['January', 'February'], days(31)] })
    state.columns = [['January', 'February'], days(28)]
    await nextTick()
    await nextTick()
    expect(state.modelValue).toEqual([0, 27])
  })

  it('let Tab stop at each column, not at its texts, also at those that come later', async () => {
    const { root, state } = show(WheelColumns, { columns: [['January', 'February'], days(28)] })
    // An `li` has a `tabIndex` of -1 unless given one, so two stops mean one for each column.
    const stops = () => [...root.querySelectorAll<HTMLElement>('*')].filter(({ tabIndex }) => tabIndex === 0).length
    expect(stops()).toBe(2)
    // Three days are added, and these new texts must not become stops either.
    state.columns = [['January', 'February'], days(31)]
    await nextTick()
    expect(stops()).toBe(2)
  })
})
