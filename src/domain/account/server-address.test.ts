/*
 * Holds isServerAddress to the verdicts of one large pattern, on chosen addresses and on random
 * short ones. Long texts go to the function alone, because the pattern could take too long over
 * them. The last test covers the trimming of typed addresses.
 */
import { describe, expect, it } from 'vitest'
import { cleanAddress, isServerAddress } from './server-address'

/** The form as one pattern: exact, but a text that nearly fits keeps it busy for ever. */
const pattern = new RegExp(
  "^((https|http|ftp|rtsp|mms)?://)?(([0-9a-z_!~*'().&=+$%-]+: )?[0-9a-z_!~*'().&=+$%-]+@)?" +
    "(([0-9]{1,3}.){3}[0-9]{1,3}|([0-9a-z_!~*'()-]+.)*([0-9a-z][0-9a-z-]{0,61})?[0-9a-z].[a-z]{2,6})" +
    "(:[0-9]{1,4})?((/?)|(/[0-9a-z_!~*'().;?:@&=+$,%#-]+)+/?)$",
)

describe('a server address', () => {
  // A port has at most four digits, so :18080 fails at the end. With /ierp behind it the text
  // passes, because the slash may stand for a dot and "0/ierp" then ends a named host.
  it.each([
    ['http://192.168.1.10', true],
    ['http://192.168.1.10/ierp', true],
    ['http://192.168.1.10:18080/ierp', true],
    ['https://login.clearbrook.example/zolapi', true],
    ['http://localhost:6150/ierp', true],
    ['http://192.168.1.10:18080', false],
    ['Http://192.168.1.10', false],
    ['192.168.1.10/ierp', false],
    ['http://', false],
    ['ftp.clearbrook.example', false],
    ['', false],
  ])('%s: %s', (address, fits) => {
    expect(isServerAddress(address)).toBe(fits)
  })

  it('gets the verdict of the pattern, however odd it is', () => {
    const pieces = 'http :// / . : @ - _ + ; \\ A 0 19 808 1234 a b1 com'.split(' ').concat('\n')
    let seed = 7
    // The fixed seed gives the same texts on each run, and the product stays below 2^53, so it is
    // exact.
    const next = () => (seed = (seed * 48_271) % 2_147_483_647)
    for (let n = 0; n < 20_000; n++) {
      const tail = Array.from({ length: 1 + (next() % 8) }, () => pieces[next() % pieces.length]).join('')
      const text = (n % 3 ? 'http://' : '') + tail
      // The function also demands "http" somewhere, which the pattern doesn't. The text is on both
      // sides so that a failure shows it.
      expect([text, isServerAddress(text)]).toEqual([text, text.includes('http') && pattern.test(text)])
    }
  })

  it.each([
    `http://${'a'.repeat(60)}/A`,
    `http://${'a'.repeat(200_000)}/A`,
    `http://${'a.bc/'.repeat(40_000)}A`,
    `http://${'a-'.repeat(100_000)}@`,
    `${'/'.repeat(200_000)}http`,
  ])('is refused at once', (text) => {
    // Time of the processor: other work on the machine doesn't count.
    const start = process.cpuUsage()
    expect(isServerAddress(text)).toBe(false)
    // In microseconds: a fifth of a second.
    expect(process.cpuUsage(start).user).toBeLessThan(200_000)
  })

  it('loses its blanks and one slash at the end', () => {
    expect(cleanAddress(' http://192.168.1.10/ierp/')).toBe('http://192.168.1.10/ierp')
    // Blanks go first, wherever they are, then a single slash: "ierp//" keeps one.
    expect(cleanAddress('http://192.168.1.10/ ierp//')).toBe('http://192.168.1.10/ierp/')
  })
})
