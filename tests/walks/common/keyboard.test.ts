/*
 * Checks where the focus goes when overlays and dialogs open and close. Keys are sent one at a
 * time with a rest after each, so that the next one meets a settled focus; the focused element is
 * then recognised by its text. The first test uses no taps at all, the second mixes touch and
 * typing.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { button, front } from '../steps'
import { atRest, openApp } from '../support'

const focused = (page: Page) => page.locator(':focus').innerText()

const press = async (page: Page, ...keys: string[]) => {
  for (const key of keys) {
    await page.keyboard.press(key)
    await atRest(page)
  }
}

test('By the keyboard alone: each dialog holds the focus, and gives it back when it closes', async () => {
  const { page } = await openApp({ path: '/?trial=Pages' })
  await front(page).getByText('Page 1').waitFor()
  await button(page, 'Open an overlay').focus()
  // The second one acts on nothing: not on the button behind, nor on any that the user has not chosen.
  await press(page, 'Enter', 'Enter')
  // Forwards or backwards, the focus comes round to the same button and never reaches the page
  // behind.
  for (const key of ['Tab', 'Tab', 'Shift+Tab']) {
    await press(page, key)
    expect(await focused(page)).toBe('Open another')
  }
  await press(page, 'Enter', 'Tab')
  expect(await page.locator('.overlay').count()).toBe(2)
  // Closing the upper overlay returns the focus to the button in the lower one that opened it, and
  // the next Escape does the same one level down.
  await press(page, 'Escape')
  expect(await focused(page)).toBe('Open another')
  await press(page, 'Escape')
  expect(await focused(page)).toBe('Open an overlay')

  await button(page, 'Modal').focus()
  await press(page, 'Enter', 'Tab', 'Tab')
  expect(await focused(page)).toBe('确定')
  // One more Tab moves on from the confirm button, and Enter there answers false.
  await press(page, 'Tab', 'Enter')
  await front(page).getByText('answer: false').waitFor()
  expect(await focused(page)).toBe('Modal')
})

test('After Back out of a text, what was tapped to open it shows no ring', async () => {
  const { page } = await openApp({ path: '/?trial=Pages' })
  await button(page, 'Open an overlay').tap()
  await atRest(page)
  // Typing makes the browser treat the keyboard as the last input, so focus returned by script
  // would normally be drawn with a ring.
  await page.keyboard.type('text')
  await page.goBack()
  await atRest(page)
  // The focus itself must still return; just its ring is unwanted.
  expect(await focused(page)).toBe('Open an overlay')
  expect(await page.locator(':focus-visible').count()).toBe(0)
})
