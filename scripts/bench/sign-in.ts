import { accounts } from '../../sandbox/accounts'
import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 5

/** From the tap on the login button to the first tab. */
export const signIn: Measure = async ({ browser, app }) => {
  const { user, password } = accounts[0]!
  const times: number[] = []
  for (let run = 0; run < runs; run++) {
    const ms = await withSlowPhone(browser, async (page) => {
      await page.goto(app)
      await page.fill('input[name=username]', user)
      await page.fill('input[name=password]', password)
      const button = page.locator('form .tova-button:not([disabled])')
      await button.evaluate((element) => element.addEventListener('click', () => performance.mark('start'), true))
      await button.tap()
      return usableAfter(page, '.tab-bar')
    })
    times.push(ms)
  }
  return [{ what: 'From the tap on sign-in to the first tab', value: `${median(times).toFixed(0)} ms` }]
}
