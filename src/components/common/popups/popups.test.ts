// @vitest-environment happy-dom
import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref, type Component } from 'vue'
import { dialogs, showModal } from '@/runtime/dialogs'
import { appLayer } from '@/runtime/overlays'
import TovaButton from '../bars/TovaButton.vue'
import InputDialog from './InputDialog.vue'
import OverlayDialog from './OverlayDialog.vue'
import OverlayPopup from './OverlayPopup.vue'
import TovaDialogPrompt from './TovaDialogPrompt.vue'

/**
 * Filled by `stand` and called after each test, so every test has to stand a component, even one
 * that needs only the layer.
 */
let close: () => void

/** Stands a component on an empty page of its own and answers with what it exposes. */
const stand = <Exposed>(component: Component, props: object = {}, content?: () => unknown) => {
  // Overlays get an element of their own beside the mounted component, and the layer knows it
  // before anything is mounted.
  const root = document.createElement('div')
  document.body.append(root)
  appLayer.root.value = root
  const place = document.createElement('div')
  document.body.append(place)
  // Mounting is synchronous and fills this ref, so what the component exposes can be handed out
  // right after `mount`.
  const exposed = ref<Exposed>()
  const app = createApp(() => h(component, { ref: exposed, ...props }, content && { default: content }))
  app.use(createPinia()).mount(place)
  // Has to bear a second call: the prompt's test closes its page itself, and `afterEach` closes it
  // again.
  close = () => {
    app.unmount()
    document.body.replaceChildren()
  }
  return exposed.value!
}

/**
 * As much of what the popup exposes as the tests call.
 */
interface Popup {
  open: (popup?: unknown) => void
  close: () => void
}

/**
 * Moves the fake clock, letting promises settle between timers, then waits for Vue to render;
 * without the last step the page would still show the old state.
 */
const pass = async (ms: number) => {
  await vi.advanceTimersByTimeAsync(ms)
  await nextTick()
}
/**
 * Counts in document order. In the dialogs here 0 cancels and 1 confirms.
 */
const button = (at: number) => document.querySelectorAll('button')[at]!
/**
 * Setting `value` from code fires no event, so the input event is sent by hand for the component
 * to notice the text.
 */
const type = async (text: string) => {
  const field = document.querySelector('input')!
  field.value = text
  field.dispatchEvent(new Event('input'))
  await nextTick()
}

beforeEach(() => void vi.useFakeTimers())
// Unmounting comes first, so that the check proves that no popup leaves an entry in the shared
// list, where it would reach the next test.
afterEach(() => {
  close()
  expect(appLayer.overlays).toEqual([])
  vi.useRealTimers()
})

// On the clock: taps at 0 and 200 give one call at 250 and still one at 550; the tap at 550 gives
// the second at 800.
it('counts a double tap once, a quarter of a second after its first half', async () => {
  const clickBtn = vi.fn()
  stand(TovaButton, { onClickBtn: clickBtn })
  button(0).click()
  await pass(200)
  button(0).click()
  expect(clickBtn).not.toHaveBeenCalled()
  await pass(50)
  expect(clickBtn).toHaveBeenCalledTimes(1)
  await pass(300)
  expect(clickBtn).toHaveBeenCalledTimes(1)
  button(0).click()
  await pass(250)
  expect(clickBtn).toHaveBeenCalledTimes(2)
})

// Three openings build the content twice, because the third comes 250 ms after a close, when the
// old content is still on its way out; 300 ms after a close it is gone.
it('builds its content at each opening, and keeps it for one that comes while it goes', async () => {
  const change = vi.fn()
  let built = 0
  const Content = { setup: () => (built++, () => 'content') }
  const popup = stand<Popup>(OverlayPopup, { onChange: change }, () => h(Content))

  popup.open(popup)
  popup.close()
  await pass(1000)
  // Closed before any time has passed, an opening is not reported; only the close is.
  expect(change.mock.calls).toEqual([[{ show: false, type: 'center' }]])

  popup.open(popup)
  await pass(50)
  expect(change).toHaveBeenLastCalledWith({ show: true, type: 'center' })
  popup.close()
  await pass(250)
  popup.open(popup)
  await pass(1000)
  expect(document.body.textContent).toContain('content')
  expect(built).toBe(2)
  popup.close()
  await pass(300)
  expect(document.body.textContent).not.toContain('content')
})

// The foreign entry lies on top of the popup's own, so a close that simply took the last one would
// remove the wrong entry.
it('leaves the entries of other popups alone, however often it is closed', async () => {
  const other = { back: () => {} }
  const popup = stand<Popup>(OverlayPopup)
  popup.open()
  appLayer.overlays.push(other)
  popup.close()
  popup.close()
  expect(appLayer.overlays).toEqual([other])
  // The popup does not own this entry, so the test takes it away before `afterEach` expects an
  // empty list.
  appLayer.overlays.pop()
})

// The tap at 250 ms counts as the second half of the opening one and is ignored; the one at 500 ms
// closes. The popup's entry in the layer stands for its being open.
it('stays open when the tap that opened it was a double one, and closes at a later tap on the mask', async () => {
  const popup = stand<Popup>(OverlayPopup)
  const tapMask = () => document.querySelector<HTMLElement>('.overlay-place')!.click()
  popup.open()
  await pass(250)
  tapMask()
  expect(appLayer.overlays).toHaveLength(1)
  await pass(250)
  tapMask()
  expect(appLayer.overlays).toEqual([])
})

it('does not close a new dialog with the answer to an old one', async () => {
  // Keeps each `done` instead of calling it, as a holder would whose work is still running.
  const confirmed: (() => void)[] = []
  const popup = stand<Popup>(OverlayPopup, {}, () =>
    h(OverlayDialog, { mode: 'input', onConfirm: (done: () => void) => confirmed.push(done) }),
  )
  popup.open()
  await pass(50)
  button(1).click()
  await pass(250)
  popup.close()
  await pass(300)
  popup.open()
  await pass(50)

  // This answer belongs to the first opening. Had it closed the second, 300 ms would be enough for
  // the input to vanish.
  confirmed[0]!()
  await pass(300)
  expect(document.querySelectorAll('input')).toHaveLength(1)
})

it('awaits a typed text, and stays open until its work has succeeded', async () => {
  const dialog = stand<InstanceType<typeof InputDialog>>(InputDialog)
  // The first attempt fails and the second succeeds, both under the one promise that `ask` has
  // returned.
  const work = vi.fn().mockRejectedValueOnce('no network').mockResolvedValueOnce(undefined)
  const errors = vi.spyOn(console, 'error').mockReturnValue()
  const answer = dialog.ask({ inputEmptyCheck: true }, work)
  await pass(50)
  // With `inputEmptyCheck`, an empty field keeps the confirming button disabled.
  expect(button(1).disabled).toBe(true)
  await type('leaking')
  button(1).click()
  await pass(1000)
  // He has read why.
  expect(errors).not.toHaveBeenCalled()
  expect(document.querySelector('input')?.value).toBe('leaking')

  button(1).click()
  await pass(1000)
  expect(await answer).toEqual({ text: 'leaking' })
  expect(document.querySelector('input')).toBeNull()
})

it('answers who awaits a prompt, also when its page closes', async () => {
  const cancelMethod = vi.fn()
  const prompt = stand<InstanceType<typeof TovaDialogPrompt>>(TovaDialogPrompt, { cancelMethod })
  const asked = prompt.openPopup()
  await pass(50)
  button(1).click()
  await pass(250)
  expect(await asked).toBe(true)

  const closedByBack = prompt.openPopup()
  await pass(50)
  // Calls the topmost entry's `back`, which answers false but leaves `cancelMethod` alone; that
  // one belongs to the cancel button.
  appLayer.overlays.at(-1)!.back()
  expect(await closedByBack).toBe(false)
  expect(cancelMethod).not.toHaveBeenCalled()

  const left = prompt.openPopup()
  // Unmounts while the question is open; a promise left pending here would hang its caller.
  close()
  expect(await left).toBe(false)
})

// Confirm is hit 100 ms after cancel, before the quarter second of the first tap is over, and is
// dropped.
it('hears only the first of two buttons that a broad finger hits', async () => {
  const cancelMethod = vi.fn()
  const confirmMethod = vi.fn()
  const prompt = stand<InstanceType<typeof TovaDialogPrompt>>(TovaDialogPrompt, { cancelMethod, confirmMethod })
  const asked = prompt.openPopup()
  await pass(350)
  button(0).click()
  await pass(100)
  button(1).click()
  await pass(1000)
  expect(await asked).toBe(false)
  expect(cancelMethod).toHaveBeenCalledOnce()
  expect(confirmMethod).not.toHaveBeenCalled()
})

it('leaves the dialog below to Back when the upper one is answered twice', async () => {
  // Nothing is done with the button; standing it provides the layer's root and the `close` for
  // afterwards.
  stand(TovaButton)
  const answers = [showModal({ title: 'Lower' }), showModal({ title: 'Upper' })]
  const upper = dialogs.modals[1]!
  upper.answer(true)
  // A second answer must not take the lower dialog's entry along, which is why one has to remain.
  upper.answer(true)
  expect(appLayer.overlays).toHaveLength(1)
  appLayer.overlays[0]!.back()
  expect(await Promise.all(answers)).toEqual([false, true])
})
