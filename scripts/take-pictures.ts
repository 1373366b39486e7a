import type { Page } from 'playwright-core'
import { build } from 'vite'
import { launchChromium, newPhone, serveBuild } from './phone'

const open = (name: string) => (page: Page) => page.getByText(name).first().tap()
const myTasks = '/pages/woop-list/view/woop-list'

/** Each picture with the page that it starts on, and the taps that follow. */
const pictures: Record<string, [at: string, ...taps: ((page: Page) => Promise<void>)[]]> = {
  home: ['/pages/main/main'],
  'my-tasks': [myTasks],
  task: [myTasks, open('一号循环水泵轴承异响')],
  checks: [myTasks, open('冲压线点检'), open('录入结果')],
  'work-order': ['/pages/tova-create/view/create-wo', open('澄川一厂'), open('故障维修')],
}

export const takePictures = async () => {
  await build({ mode: 'trial', logLevel: 'warn' })
  const [server, browser] = await Promise.all([serveBuild('trial'), launchChromium()])
  try {
    for (const [name, [at, ...taps]] of Object.entries(pictures)) {
      const page = await (await newPhone(browser, { deviceScaleFactor: 1 })).newPage()
      await page.goto(`${server.address}/?${new URLSearchParams({ as: 'tech', at })}`)
      for (const tap of taps) await tap(page)
      // Rows, icons and the page's slide.
      await page.waitForTimeout(4000)
      await page.screenshot({ path: `docs/pictures/${name}.png` })
    }
  } finally {
    await Promise.all([browser.close(), server.close()])
  }
}
