/*
 * Builds the app in trial mode, serves it and saves a screenshot for each entry of a table, which
 * gives the language, the first page and the taps from there. Server and browser are shared by all
 * pictures and closed even when one fails.
 */
import type { Page } from 'playwright-core'
import { build } from 'vite'
import { launchChromium, newPhone, serveBuild } from './phone'

/**
 * The text may match several elements, of which the first is tapped.
 */
const open = (name: string) => (page: Page) => page.getByText(name).first().tap()
const myTasks = '/pages/woop-list/view/woop-list'

/** Each picture with its language, the page that it starts on, and the taps that follow. */
const pictures: Record<string, [lang: 'en' | 'zh', at: string, ...taps: ((page: Page) => Promise<void>)[]]> = {
  home: ['en', '/pages/main/main'],
  'my-tasks': ['en', myTasks],
  task: ['en', myTasks, open('Noisy bearing in circulation pump 1')],
  checks: ['en', myTasks, open('Press line inspection'), open('Enter')],
  'work-order': ['zh', '/pages/tova-create/view/create-wo', open('澄川一厂'), open('故障维修')],
}

export const takePictures = async () => {
  await build({ mode: 'trial', logLevel: 'warn' })
  const [server, browser] = await Promise.all([serveBuild('trial'), launchChromium()])
  try {
    for (const [name, [lang, at, ...taps]] of Object.entries(pictures)) {
      // A new context for each picture, so that nothing stored by the one before shows. At a scale
      // of 1 the file measures 390 by 844 pixels.
      const page = await (await newPhone(browser, { deviceScaleFactor: 1 })).newPage()
      await page.goto(`${server.address}/?${new URLSearchParams({ as: 'tech', lang, at })}`)
      for (const tap of taps) await tap(page)
      // Rows, icons and the page's slide.
      await page.waitForTimeout(4000)
      await page.screenshot({ path: `docs/pictures/${name}.png` })
    }
  } finally {
    await Promise.all([browser.close(), server.close()])
  }
}
