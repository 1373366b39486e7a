import type { Page } from 'playwright-core'

/** From now on frames of more than 50 ms are noted; the browser reports no others. */
export const watchFrames = (page: Page) =>
  page.evaluate(() => {
    const longFrames: number[] = []
    const note = (list: PerformanceObserverEntryList) =>
      longFrames.push(...list.getEntries().map(({ duration }) => duration))
    new PerformanceObserver(note).observe({ type: 'long-animation-frame' })
    Object.assign(window, { longFrames })
  })

/** The longest frame since this was last asked; 0 when none was long. */
export const longestFrame = (page: Page) =>
  page.evaluate(() => Math.max(0, ...(window as unknown as { longFrames: number[] }).longFrames.splice(0)))

/** A finger throws the page through, so many times. */
export const scrollThrough = async (page: Page, drags: number) => {
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 200, y }] })
  for (let drag = 0; drag < drags; drag++) {
    await touch('touchStart', 750)
    for (let y = 720; y > 150; y -= 50) {
      await touch('touchMove', y)
      await page.waitForTimeout(14)
    }
    await touch('touchEnd')
    await page.waitForTimeout(400)
  }
  await page.evaluate(() => {
    if (![...document.querySelectorAll('.page-scroller')].at(-1)!.scrollTop) throw new Error('The page did not scroll')
  })
}
