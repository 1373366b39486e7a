/*
 * Opens the task list five times on a slowed phone and reports the median time and round trips. A
 * `start` mark, set in the page by the tap, is where the browser's request timings are counted
 * from, while the sandbox's log shows what was sent. Only the last run's requests are checked for
 * repeats.
 */
import type { Page } from 'playwright-core'
import type { Logged } from '../../sandbox/testing'
import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 5
const twentiethRow = '[data-path="pages/task-list/view/task-list"] .block > :nth-child(20)'

/** How many requests for data had to wait for one another within so many ms of the start. */
const roundTrips = (page: Page, ms: number) =>
  page.evaluate((within) => {
    const start = performance.getEntriesByName('start').at(-1)!.startTime
    const requests = (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(
        ({ name, startTime, responseEnd }) =>
          name.includes('/kapi/') && startTime >= start && responseEnd <= start + within,
      )
      // The rows don't wait for their tags.
      .filter(({ name }) => !name.includes('getWoSlaCommitmentList'))
      .sort((one, other) => one.responseEnd - other.responseEnd)
    // Requests come sorted by their end, and one counts only if it starts after the last counted
    // one ended. With 110–200, 120–250 and 260–400 the first and third count: 2 trips.
    let free = start
    return requests.filter(({ startTime, responseEnd }) => startTime >= free && (free = responseEnd)).length
  }, ms)

/** From the tap in the user centre to the first 20 rows of the task list. */
export const listOpening: Measure = async ({ browser, trial }) => {
  const log = async (after: number) => (await (await fetch(`${trial}/sandbox/log?after=${after}`)).json()) as Logged[]

  const times: number[] = []
  const trips: number[] = []
  let sent: string[] = []
  for (let run = 0; run < runs; run++) {
    await withSlowPhone(browser, async (page) => {
      await page.goto(`${trial}/?as=manager&at=/pages/mine/mine`)
      const tile = page.getByText('工作单', { exact: true })
      // Capturing on the window sets the mark before the app's own handlers run.
      await tile.evaluate(() => addEventListener('click', () => performance.mark('start'), true))
      await page.waitForLoadState('networkidle')
      const before = (await log(0)).length
      // Listening starts before the tap, or a quick response could be missed.
      const tagged = page.waitForResponse(/getWoSlaCommitmentList/)
      await tile.tap()
      const ms = await usableAfter(page, twentiethRow)
      await tagged
      times.push(ms)
      trips.push(await roundTrips(page, ms))
      // `n` is left out, since it would make equal requests differ.
      sent = (await log(before)).map(({ method, path, query, body }) => JSON.stringify([method, path, query, body]))
    })
  }

  return [
    { what: 'From the tap on the task list to 20 rows', value: `${median(times).toFixed(0)} ms` },
    { what: 'Round trips for data until then', value: String(median(trips)) },
    {
      what: 'Requests behind it',
      value: String(sent.length),
      target: 'none sent twice',
      met: new Set(sent).size === sent.length,
    },
  ]
}
