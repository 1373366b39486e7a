/*
 * Checks the parsed colour table: its columns are complete, its values well formed, and its style
 * text keeps the row order.
 */
import { expect, it } from 'vitest'
import { themeColors, themeList, themeText } from './themes'

it.each(themeList)('colours every variable in $name', ({ code }) => {
  const names = Object.keys(themeColors[code])
  expect(names).toEqual(Object.keys(themeColors.DEFAULT_BLUE))
  expect(Object.values(themeColors[code]).filter((colour) => !/^(#[\da-f]{6}|transparent)$/i.test(colour))).toEqual([])
})

it('writes a theme as one style text, the default one for an unknown code', () => {
  expect(themeText('DEFAULT_BLUE')).toMatch(/^--Shell:#5582f3;--Brand:#5582f3;.*;--color_doc_status_SR:#def3e6$/)
  expect(themeText('CONSTR_YELLOW')).toContain('--Shell:#161616;')
  // "toString" is inherited by every plain object, so a mere lookup would find a function instead
  // of no theme.
  expect(themeText('toString')).toBe(themeText('DEFAULT_BLUE'))
})
