/**
 * Which addresses the setup takes for a server's. The form is an old and generous one: any character may stand for a
 * dot. People have such addresses stored, so it stays; only the work is bounded, whatever is typed.
 */
const letter = `[\\da-z_!~*'()-]`
const notOther = `[\\da-z_!~*'()\\n\\r\\u2028\\u2029-]`
const other = notOther.replace('[', '[^')

const scheme = /^((https?|ftp|rtsp|mms)?:\/\/)?/
const userPart = /^[\da-z_!~*'().&=+$%-]+@/
const inPath = /[\da-z_!~*'().;?:@&=+$,%#/-]/

/** A host holds no two characters in a row that are no letters of it. */
const hostFrame = new RegExp(`^(?:${letter}+${other})*${letter}*`)
const port = '(?::\\d{1,4})?$'
const numbers = new RegExp(`^(?:\\d{1,3}.){3}\\d{1,3}${port}`)
/** How a named host ends. A single mark before its last part is no label. */
const named = new RegExp(`(?:^|[^_!~*'()-]|${notOther}[_!~*'()-])[\\da-z].[a-z]{2,6}${port}`)

const longestNumbers = 'xxx.xxx.xxx.xxx:xxxx'.length

/** Where the path may begin: each "/" of the part at the end that a path could be, and the end itself. */
const pathStarts = (text: string) => {
  let tail = text.length
  while (tail && inPath.test(text[tail - 1]!)) tail--
  const from = Math.max(tail, text.lastIndexOf('//') + 1)
  const starts = [text.length]
  for (let at = text.indexOf('/', from); at >= 0; at = text.indexOf('/', at + 1)) starts.push(at)
  return starts
}

const holdsHost = (text: string) => {
  const frame = hostFrame.exec(text)![0].length
  return pathStarts(text).some((end) => {
    if (end > frame) return false
    const ending = text.slice(Math.max(0, end - longestNumbers), end)
    return named.test(ending) || (end <= longestNumbers && numbers.test(ending))
  })
}

export const isServerAddress = (text: string) => {
  if (!text.includes('http')) return false
  const rest = text.replace(scheme, '')
  return holdsHost(rest) || (userPart.test(rest) && holdsHost(rest.replace(userPart, '')))
}

/** An address as typed, without blanks and without its last "/". */
export const cleanAddress = (typed: string) => typed.replaceAll(' ', '').replace(/\/$/, '')

/** The login servers that list everybody's data centres have this in their addresses. */
export const isUnifiedServer = (address: string) => address.includes('/zolapi')
