import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 7

/** From the address to a login form that can be used, beside the same for a near-empty page. */
export const firstScreen: Measure = async ({ browser, app, empty }) => {
  const open = (address: string, field: string) =>
    withSlowPhone(browser, async (page, scriptBytes) => {
      await page.goto(address, { waitUntil: 'commit' })
      const ms = await usableAfter(page, field)
      return { ms, kB: scriptBytes() / 1000 }
    })

  const times: { app: number; empty: number }[] = []
  let kB = 0
  // In turns, so that whatever else the machine does slows both.
  for (let run = 0; run < runs; run++) {
    const ours = await open(app, 'input[type=password]')
    const least = await open(empty, 'input')
    times.push({ app: ours.ms, empty: least.ms })
    kB = Math.max(kB, ours.kB)
  }
  const ours = median(times.map((time) => time.app))
  const least = median(times.map((time) => time.empty))

  return [
    { what: 'Login form can be used after', value: `${ours.toFixed(0)} ms` },
    { what: 'Near-empty page can be used after', value: `${least.toFixed(0)} ms` },
    { what: 'Ratio of the two', value: (ours / least).toFixed(2), target: 'at most 2', met: ours <= 2 * least },
    { what: 'JavaScript until then, gzipped', value: `${kB.toFixed(0)} kB`, target: 'at most 130 kB', met: kB <= 130 },
  ]
}
