/**
 * Decides whether a text is a plain colour. Lower-case words are left to the browser, except CSS
 * keywords that name no fixed colour; all else must match the hex form or an rgb or hsl call whose
 * values are checked one by one.
 */
const hex = /^#([\da-fA-F]{3}|[\da-fA-F]{6})$/
const call = /^(rgb|hsl)(a?)\((.*)\)$/
const opacity = /^(0|1|1\.0|0\.\d)$/
const notColours = /^(transparent|currentcolor|inherit|initial|unset|revert)$/

const whole = (text: string, most: number) => /^\d{1,3}$/.test(text) && Number(text) <= most
const share = (text: string) => text === '0' || (text.endsWith('%') && whole(text.slice(0, -1), 100))

/** Whether a text of the server names a plain colour, and so may go into a style. */
export const checkIsColor = (text: string) => {
  if (/^[a-z]+$/.test(text)) return !notColours.test(text) && CSS.supports('color', text)
  const [, space, alpha, list] = call.exec(text) ?? []
  if (list === undefined) return hex.test(text)
  const values = list.split(',').map((value) => value.trim())
  // Taking the opacity off here leaves just the three channels for the checks below.
  if (values.length !== (alpha ? 4 : 3) || (alpha && !opacity.test(values.pop()!))) return false
  if (space === 'rgb') return values.every((value) => whole(value, 255))
  return whole(values[0]!, 360) && values.slice(1).every(share)
}
