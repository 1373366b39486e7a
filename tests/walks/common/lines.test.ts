/*
 * Reads the task lines of a trial page and checks their wording, relative times and styles while
 * language, theme and style are switched in place. The clock is fixed first, since the times shown
 * depend on the present moment.
 */
import { expect, it } from 'vitest'
import { openApp } from '../support'

it('tells a task in the language, the time and the colours of its reader', async () => {
  const { page } = await openApp({ path: '/?trial=TaskLines,States', timezone: 'America/New_York' })
  // One in the morning at +08:00 is still 13:00 of the day before on the phone's New York clock,
  // so the two disagree about which day is yesterday.
  await page.clock.setFixedTime('2024-05-10T01:00:00+08:00')
  // The lines were first drawn by the real time; loading again draws them by the fixed one.
  await page.reload()

  const texts = (part: string) => page.locator(`#TaskLines .task ${part}`).allInnerTexts()
  await page.waitForSelector('#TaskLines .task')
  expect(await texts('.pill')).toContain('处理中')
  expect(await texts('.end')).toEqual(expect.arrayContaining(['59 分钟前', '昨天 23:00']))

  await page.selectOption('[aria-label=language]', 'en')
  expect(await texts('.pill')).toContain('INPRG')
  expect(await texts('.end')).toEqual(expect.arrayContaining(['59 min ago', 'YD 23:00']))

  // The function runs inside the page and cannot see variables of the test, so the property is
  // handed over as an argument.
  const look = (selector: string, property: 'backgroundColor' | 'borderRadius') =>
    page
      .locator(selector)
      .first()
      .evaluate((element, name) => getComputedStyle(element)[name], property)
  expect(await look('#TaskLines .pill', 'backgroundColor')).toBe('rgb(222, 243, 230)')
  expect(await look('#States .tova-tag', 'borderRadius')).toBe('16px')
  // Theme and style are separate switches: the first changes the pill's colour, the second the
  // tag's corners from 16 to 8 pixels.
  await page.selectOption('[aria-label=theme]', 'TEST_ONLY')
  await page.selectOption('[aria-label=style]', 'FLAT')
  expect(await look('#TaskLines .pill', 'backgroundColor')).toBe('rgb(134, 198, 158)')
  expect(await look('#States .tova-tag', 'borderRadius')).toBe('8px')
})
