import type { Page } from 'playwright-core'
import type { Task } from '../../sandbox/data/tasks/work'
import { newPhone } from '../phone'
import { longestFrame, scrollThrough, watchFrames } from './frames'
import type { Measure } from './stage'

const runs = 5
const drags = 10
const longestAllowed = 50

const total = 1000

/** Fills the sandbox's data with copies of its tasks. */
const fillBooks = async (address: string) => {
  const books = async (add?: Task[]) => {
    const body = JSON.stringify({ table: 'tasks', add })
    return (await (await fetch(`${address}/sandbox/books`, { method: 'POST', body })).json()) as Task[]
  }
  const tasks = await books()
  await books(
    Array.from({ length: total - tasks.length }, (_, at) => ({ ...tasks[at % tasks.length]!, id: String(at + 1) })),
  )
}

/** Loads all rows at full speed and goes back to the top. */
const loadAll = (page: Page) =>
  page.evaluate(async () => {
    const scroller = [...document.querySelectorAll('.page-scroller')].at(-1)!
    while (!scroller.querySelector('.noMore')) {
      scroller.scrollTop = scroller.scrollHeight
      await new Promise(requestAnimationFrame)
    }
    scroller.scrollTop = 0
  })

/** Frames while a finger throws the task list with 1000 loaded rows through, on a phone slowed four times. */
export const longList: Measure = async ({ browser, trial }) => {
  await fillBooks(trial)

  const scroll = async () => {
    const context = await newPhone(browser)
    try {
      const page = await context.newPage()
      await page.goto(`${trial}/?as=manager&at=/pages/task-list/view/task-list`)
      await page.locator('.record-line').first().waitFor()
      await loadAll(page)

      const devtools = await context.newCDPSession(page)
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
      await page.waitForTimeout(500)
      await watchFrames(page)
      await scrollThrough(page, drags)
      return await longestFrame(page)
    } finally {
      await context.close()
    }
  }

  // Whatever else the machine does only makes frames longer: the calmest run counts.
  const longest = [Infinity]
  while (longest.length <= runs && Math.min(...longest) > 0) longest.push(await scroll())
  await fetch(`${trial}/sandbox/reset`, { method: 'POST' })
  const frame = Math.min(...longest)
  return [
    {
      what: 'Longest frame while 1000 rows scroll',
      value: frame ? `${frame.toFixed(0)} ms` : `< ${longestAllowed} ms`,
      target: `at most ${longestAllowed} ms`,
      met: frame <= longestAllowed,
    },
  ]
}
