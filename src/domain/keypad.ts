/** What the keypad shows of the amount that it is opened with: nothing for 0, and no places that are all zeros. */
export const keypadText = (value: number, decimals: number) =>
  value.toFixed(decimals).replace(/\.0+$/, '').replace(/^0$/, '')

/** The text after one more key: it takes one point, and two figures behind it. */
export const typeKey = (text: string, key: string) =>
  (key === '.' && text.includes('.')) || text.at(-3) === '.' ? text : text + key

export const keypadValue = (text: string) => Number(text) || 0
