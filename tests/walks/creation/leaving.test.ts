/*
 * Tries to leave a filled repair form by browser history, a drag from the left edge and a double
 * tap on the back button, expecting one question each time and the form still standing after
 * Escape.
 */
import { expect, test } from 'vitest'
import { button, drag, press, tapTwice } from '../steps'
import { openForm, sourceOf } from './form'

test('No way back leaves a filled form unasked, and who stays is asked again', async () => {
  const page = await openForm({ sourceData: await sourceOf('REPAIR') })
  const form = page.locator('[data-path$=create-wo]')
  const questions = page.getByRole('alertdialog')
  await press(page, '输入条码', '取消')
  const ways = [
    () => page.goBack(),
    () => page.goBack(),
    () => page.goBack(),
    () => drag(page, [5, 500], [205, 510]),
    () => tapTwice(button(page, 'back')),
  ]
  for (const goBack of ways) {
    await goBack()
    expect(await questions.allInnerTexts()).toEqual([expect.stringContaining('如果退出，当前输入的内容将不会被保存')])
    // Back again takes the question away, not the form.
    await page.keyboard.press('Escape')
    expect([await questions.count(), await form.count()]).toEqual([0, 1])
  }
  // No question is open at this point, so Escape is itself a way back and raises the question that
  // 确定 then answers by closing the form.
  await page.keyboard.press('Escape')
  await press(page, '确定')
  expect(await form.count()).toBe(0)
})
