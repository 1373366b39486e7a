/*
 * Times a sign-in on a slowed phone, from the tap to the tab bar and on to the filled home, and
 * checks that no request goes out twice. Every run has a new browser context, while the sandbox's
 * log goes on across runs, so its length before the tap marks where a run's requests begin.
 */
import { accounts } from '../../sandbox/accounts'
import type { Logged } from '../../sandbox/testing'
import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 5
/**
 * Matches only once nothing inside the home page is marked busy any more.
 */
const filledHome = '[data-path="pages/main/main"]:not(:has([aria-busy="true"]))'

/** From the tap on the login button to the first tab, and to all that it shows. */
export const signIn: Measure = async ({ browser, app }) => {
  const { user, password } = accounts[0]!
  const log = async (after: number) => (await (await fetch(`${app}/sandbox/log?after=${after}`)).json()) as Logged[]

  const times: { tab: number; home: number }[] = []
  let sent: string[] = []
  for (let run = 0; run < runs; run++) {
    await withSlowPhone(browser, async (page) => {
      await page.goto(app)
      await page.fill('input[name=username]', user)
      await page.fill('input[name=password]', password)
      const button = page.locator('form .tova-button:not([disabled])')
      // Listens in the capture phase, so the mark that usableAfter counts from is set before
      // bubbling handlers do their work.
      await button.evaluate((element) => element.addEventListener('click', () => performance.mark('start'), true))
      const before = (await log(0)).length
      await button.tap()
      const tab = await usableAfter(page, '.tab-bar')
      times.push({ tab, home: await usableAfter(page, filledHome) })
      // Replaced on each run, so the last one is judged. As strings, equal requests collapse in
      // the Set below.
      sent = (await log(before)).map(({ method, path, query, body }) => JSON.stringify([method, path, query, body]))
    })
  }

  const ms = (values: number[]) => `${median(values).toFixed(0)} ms`
  return [
    { what: 'From the tap on sign-in to the first tab', value: ms(times.map(({ tab }) => tab)) },
    { what: 'From the tap on sign-in to the filled home', value: ms(times.map(({ home }) => home)) },
    {
      what: 'Requests behind it',
      value: String(sent.length),
      target: 'none sent twice',
      met: new Set(sent).size === sent.length,
    },
  ]
}
