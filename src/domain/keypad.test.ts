/*
 * Types keys one by one after the opening text and checks the text and its number.
 */
import { expect, test } from 'vitest'
import { keypadText, keypadValue, typeKey } from './keypad'

// 0.001 rounds to "0.00" and so opens empty; "12.50" is full and ignores the 7.
test.each([
  [0.001, '', '', 0],
  [0.5, '', '0.50', 0.5],
  [12.5, '7', '12.50', 12.5],
  [10, '3.', '103.', 103],
  [0, '.', '.', 0],
  [0, '007', '007', 7],
  [0, '.5.25', '.52', 0.52],
])('Opened with %d, the keys "%s" show "%s" and give %d', (value, keys, shown, result) => {
  const text = [...keys].reduce(typeKey, keypadText(value, 2))
  expect([text, keypadValue(text)]).toEqual([shown, result])
})
