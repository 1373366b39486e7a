import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 15

/** From the address to a login form that can be used, beside the same for a plain HTML page. */
export const firstScreen: Measure = async ({ browser, app, plain }) => {
  const open = (address: string, field: string) =>
    withSlowPhone(browser, async (page, scriptBytes) => {
      await page.goto(address, { waitUntil: 'commit' })
      const ms = await usableAfter(page, field)
      return { ms, kB: scriptBytes() / 1000 }
    })

  const times: { app: number; plain: number }[] = []
  let kB = 0
  // In turns, so that whatever else the machine does slows both.
  for (let run = 0; run < runs; run++) {
    const ours = await open(app, 'input[type=password]')
    const least = await open(plain, 'input')
    times.push({ app: ours.ms, plain: least.ms })
    kB = Math.max(kB, ours.kB)
  }
  const ours = median(times.map((time) => time.app))
  const least = median(times.map((time) => time.plain))

  return [
    { what: 'Login form can be used after', value: `${ours.toFixed(0)} ms` },
    { what: 'Plain HTML page can be used after', value: `${least.toFixed(0)} ms` },
    { what: 'Ratio of the two', value: (ours / least).toFixed(2), target: 'at most 1.8', met: ours <= 1.8 * least },
    { what: 'JavaScript until then, gzipped', value: `${kB.toFixed(0)} kB`, target: 'at most 65 kB', met: kB <= 65 },
  ]
}
