/*
 * Signs in, lays two scrollable boxes over the main page and drags a finger across them through
 * the DevTools protocol of Chrome. Both boxes start scrolled to 500, and the test passes once each
 * has followed its drag to below 400.
 */
import { expect, test } from 'vitest'
import { openApp } from './support'

const home = '[data-path="pages/main/main"]'

test('On a page that can be pulled down, a strip and an inner list still scroll under the finger', async () => {
  const { page } = await openApp()
  await page.fill('input[name=username]', 'tech')
  await page.fill('input[name=password]', 'orvane123')
  await page.tap('.tova-button.primary')
  const scroller = page.locator(`${home} .page-scroller`)
  await scroller.evaluate((element) => {
    const box = (id: string, inside: string) =>
      `<div id="${id}" style="position:fixed;top:${id === 'strip' ? 100 : 300}px;width:100%;height:200px;overflow:auto">${inside}</div>`
    element.insertAdjacentHTML(
      'beforeend',
      box('strip', '<div style="width:2000px;height:9px"></div>') + box('list', '<div style="height:2000px"></div>'),
    )
    element.querySelector('#strip')!.scrollLeft = 500
    element.querySelector('#list')!.scrollTop = 500
  })

  const finger = await page.context().newCDPSession(page)
  // A drag is cut into ten equal moves, as a finger would make them. The protocol wants an empty
  // list of points at touchEnd.
  const drag = async (fromY: number, acrossX: number, alongY: number) => {
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', step = 0) => {
      const point = { x: 100 + (acrossX * step) / 10, y: fromY + (alongY * step) / 10 }
      return finger.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [point] })
    }
    await touch('touchStart')
    for (let step = 1; step <= 10; step++) await touch('touchMove', step)
    await touch('touchEnd')
  }
  // Starts inside the strip, which spans 100 to 300. Moving 200 to the right pulls scrollLeft from
  // 500 towards 300; the limit of 400 leaves room for the distance lost before scrolling begins.
  await drag(200, 200, 20)
  await expect.poll(() => page.locator('#strip').evaluate((element) => element.scrollLeft)).toBeLessThan(400)
  // From 320 to 480 the finger stays inside the list, which spans 300 to 500.
  await drag(320, 0, 160)
  await expect.poll(() => page.locator('#list').evaluate((element) => element.scrollTop)).toBeLessThan(400)
})
