/*
 * Checks how pages and their contents move under the finger, the Back key and the focus. Open
 * pages are counted by their `.page-frame` elements, covered ones included, and a count that
 * should change is polled until it does. The drags give their start and end points in pixels.
 */
import { expect, test } from 'vitest'
import { drag } from '../steps'
import { atRest, openApp } from '../support'

test('On a page that can be pulled down, a strip and an inner list still scroll under the finger', async () => {
  const { page } = await openApp({ as: 'tech' })
  await page.locator('[data-path="pages/main/main"] .page-scroller').evaluate((scroller) => {
    const add = (id: string, top: number, inside: string) =>
      scroller.insertAdjacentHTML(
        'beforeend',
        `<div id="${id}" style="position:fixed;top:${top}px;width:100%;height:200px;overflow:auto">
          <div style="${inside}"></div>
        </div>`,
      )
    add('strip', 100, 'width:2000px;height:9px')
    add('list', 300, 'height:2000px')
    scroller.querySelector('#strip')!.scrollLeft = 500
    scroller.querySelector('#list')!.scrollTop = 500
  })

  // A pull of 200 px to the right should bring the strip from 500 to about 300; the limit of 400
  // leaves room for an inexact drag. The list's 160 px downwards give about 340.
  await drag(page, [100, 200], [300, 220])
  await expect.poll(() => page.locator('#strip').evaluate((strip) => strip.scrollLeft)).toBeLessThan(400)
  await drag(page, [100, 320], [100, 480])
  await expect.poll(() => page.locator('#list').evaluate((list) => list.scrollTop)).toBeLessThan(400)
})

test('A drag from the left edge goes back; from the middle of the page it does not, in the browser neither', async () => {
  const { page } = await openApp({ path: '/?trial=Pages,Content,Inputs,Lines' })
  const frames = page.locator('.page-frame')
  for (const depth of [2, 3]) {
    await page.locator('.page-frame:not(.covered)').getByRole('button', { name: 'Open a page', exact: true }).tap()
    await expect.poll(() => frames.count()).toBe(depth)
    await atRest(page)
  }
  // This drag is longer than the one below, 300 px against 200, so it is the start at x = 60
  // instead of 5 that keeps it from going back.
  await drag(page, [60, 500], [360, 510])
  expect(await frames.count()).toBe(3)
  await drag(page, [5, 500], [205, 510])
  await expect.poll(() => frames.count()).toBe(2)
})

test('Two quick presses of Back on a busy phone go back two pages, and the last one leaves the app', async () => {
  const { page, address } = await openApp({ path: '/?trial=Pages,Content,Inputs,Lines' })
  const frames = page.locator('.page-frame')
  for (const depth of [2, 3]) {
    await page.locator('.page-frame:not(.covered)').getByRole('button', { name: 'Open a page', exact: true }).tap()
    await expect.poll(() => frames.count()).toBe(depth)
    await atRest(page)
  }
  await page.evaluate(() => {
    // Both calls run in one task, so the second comes before the app can answer the first.
    history.back()
    history.back()
  })
  await expect.poll(() => frames.count()).toBe(1)
  expect(page.url()).toContain(address)
  await page.goBack()
  await page.waitForURL('about:blank')
})

test('A field that takes the focus while its page slides in does not push the screen aside', async () => {
  const { page } = await openApp()
  await page.waitForSelector('input[name=username]')
  // Not awaited yet: the observer must be watching before the tap that brings the page in.
  const pushedBy = page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const watch = new MutationObserver(() => {
          const field = document.querySelector<HTMLElement>('[data-path="pages/setup/setup"] button')
          if (!field) return
          watch.disconnect()
          requestAnimationFrame(() => {
            field.focus()
            // Focusing scrolls a field into view; had the browser moved the stack for that,
            // `scrollLeft` would no longer be 0.
            resolve(document.querySelector('.page-stack')!.scrollLeft)
          })
        })
        watch.observe(document.body, { childList: true, subtree: true })
      }),
  )
  await page.getByText('设置').tap()
  expect(await pushedBy).toBe(0)
})
