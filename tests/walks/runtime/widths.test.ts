/*
 * Checks that long names, larger letters and wide windows do not spoil the layout. The tests
 * prepare the sandbox or the page's styles, open a page, let it settle, and then measure:
 * `cutTexts` looks for text beyond the right edge, `edges` gives the positions of bars to compare,
 * and labels are tested for text wider than themselves.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { ownRepair } from '../creation/form'
import { curtain } from '../requests/request-page'
import { front, onPage } from '../steps'
import { atRest, openApp, sandbox } from '../support'

const pump = '一号循环水泵轴承异响'

/** Texts that go on beyond the right edge. One that ends there in dots, or can be scrolled, is none. */
const cutTexts = (page: Page) =>
  front(page).evaluate((frame) => {
    // Climbs from the text's element through its parents. It stops at `.page-scroller`, whose own
    // overflow would otherwise excuse everything inside it; running out of parents also means no.
    const holds = (element: Element | null): boolean => {
      if (!element || element.matches('.page-scroller')) return false
      const { overflowX, textOverflow } = getComputedStyle(element)
      return /auto|scroll/.test(overflowX) || textOverflow === 'ellipsis' || holds(element.parentElement)
    }
    const cut = new Set<string>()
    const texts = document.createTreeWalker(frame, NodeFilter.SHOW_TEXT)
    const range = document.createRange()
    while (texts.nextNode()) {
      // The range measures the text itself; the element's box may be narrower than the text that
      // spills out of it.
      range.selectNodeContents(texts.currentNode)
      const place = texts.currentNode.parentElement!
      if (range.getBoundingClientRect().right > innerWidth && !holds(place)) cut.add(place.outerHTML.slice(0, 150))
    }
    return [...cut]
  })

/**
 * 17 letters twelve times make 204, without a place where a line would break by itself.
 */
const name = 'NameWithoutBlanks'.repeat(12)

const lengthenNames = async () => {
  const tables = ['sites', 'locations', 'assets', 'materials', 'storerooms'] as const
  const more = ['people', 'workCentres', 'workOrderTypes', 'classes'] as const
  for (const table of [...tables, ...more]) await sandbox.change(table, {}, { name: { zh_CN: name, en_US: name } })
  await sandbox.change('solutions', {}, { wsInvMaterialData: [{ itemName: name, totalAmount: 1 }] })
}

const taskPage = async (path: string, query: object = {}) => {
  // The row's `id` goes into the address as `woopId`, beside the work order's `woId`. Entries of
  // `query` are spread last and would win over these two.
  const { id: woopId, woId } = await sandbox.row('tasks', { name: pump })
  return { as: 'tech', at: `/pages/task-detail/view/${path}`, query: { woId, woopId, ...query } }
}

test.each([
  ['a task', () => taskPage('task-detail')],
  [
    'a demand',
    async () => {
      const { id: woMaterialId } = (await sandbox.rows('demands'))[0]!
      return taskPage('task-operation/material-demand', { woMaterialId })
    },
  ],
  ['materials to ask for', () => taskPage('task-operation/apply-picking')],
  [
    'a work order',
    async () => {
      const { woId } = await sandbox.row('tasks', { name: pump })
      return { as: 'manager', at: '/pages/wo-detail/view/wo-detail', query: { woId } }
    },
  ],
  [
    'a request',
    async () => {
      const { id: srId } = await sandbox.row('requests', { name: curtain })
      return { as: 'manager', at: '/pages/sr-detail/view/sr-detail', query: { srId } }
    },
  ],
  [
    'a solution',
    async () => {
      const { id: solutionId } = (await sandbox.rows('solutions'))[0]!
      return { as: 'manager', at: '/pages/maint-scheme/view/maint-scheme', query: { solutionId } }
    },
  ],
  [
    'a new work order',
    async () => {
      const query = { sourceData: await ownRepair() }
      return { as: 'tech', at: '/pages/tova-create/view/create-wo', query }
    },
  ],
])('Long names without a blank stay on the screen: %s', async (_, place) => {
  const options = await place()
  await lengthenNames()
  const { page } = await openApp(options)
  await atRest(page)
  // Proves that the long name is on the page at all; without it the empty list of cut texts would
  // say nothing.
  await front(page).getByText(name.slice(0, 30)).first().waitFor()
  await atRest(page)
  expect(await cutTexts(page)).toEqual([])
})

/** As Android's web view does it for people who have chosen larger letters. */
const enlargeLetters = (scale: number) => {
  // Runs inside the page, so it can use nothing from this module but its argument; a scale of 1.3
  // gives 130%.
  const style = document.createElement('style')
  style.textContent = `html, body { text-size-adjust: ${scale * 100}% !important }`
  // An init script runs before the document has a head, so the style waits for one and is added
  // once.
  new MutationObserver((_, observer) => {
    if (!document.head) return
    observer.disconnect()
    document.head.append(style)
  }).observe(document, { childList: true, subtree: true })
}

test.each([1.3, 2])('With letters %s times as large the bars hold their texts', async (scale) => {
  const { page, context } = await openApp({ as: 'clerk', at: '/pages/sr-list/view/sr-list' })
  await context.addInitScript(enlargeLetters, scale)
  // The init script takes effect only with the next document, hence the reload.
  await page.reload()
  const edges = async (selector: string) => {
    const { y, height } = (await front(page).locator(selector).first().boundingBox())!
    return { top: y, bottom: y + height }
  }
  await front(page).locator('.filter-head').first().waitFor()
  const bar = await edges('.nav-bar')
  // Three neighbours are checked: the small text starts below the bar, the texts end above the
  // quick row, and less than 10 px remain under that row's first entry.
  expect((await edges('.filter-head small')).top).toBeGreaterThanOrEqual(bar.bottom)
  expect((await edges('.filter-head .texts')).bottom).toBeLessThanOrEqual((await edges('.quick')).top)
  expect((await edges('.secondary-bar')).bottom - (await edges('.quick > *')).bottom).toBeLessThan(10)

  await front(page).getByRole('button', { name: 'plus' }).tap()
  await onPage(page, 'create-sr')
  await atRest(page)
  const title = await edges('h1')
  expect(title.top).toBeGreaterThanOrEqual(0)
  expect(title.bottom).toBeLessThanOrEqual((await edges('.nav-bar')).bottom)
})

test.each(['setup/setup', 'sr-detail/view/sr-detail'])(
  'With letters twice as large English buttons and labels stay whole: %s',
  async (path) => {
    const { id: srId } = await sandbox.row('requests', { name: '水泵房漏水' })
    // `at` has a query of its own. URLSearchParams encodes its `?` and `=`, so it arrives as one
    // value.
    const at = `/pages/${path}?srId=${srId}`
    const { page, context } = await openApp({ path: `/?${new URLSearchParams({ as: 'clerk', lang: 'en', at })}` })
    await context.addInitScript(enlargeLetters, 2)
    await page.reload()
    await front(page).locator('.edit-line, .props-line').first().waitFor()
    await atRest(page)
    expect(await cutTexts(page)).toEqual([])
    const labels = front(page).locator('.props-line > .label')
    // `cutTexts` passes over text that ends in dots, so labels cut inside their own box are
    // counted here.
    expect(await labels.evaluateAll((all) => all.filter((one) => one.scrollWidth > one.clientWidth).length)).toBe(0)
  },
)

test("In a wide window a row's end stays near its name", async () => {
  const { page } = await openApp({
    as: 'tech',
    at: '/pages/woop-list/view/woop-list',
    viewport: { width: 1600, height: 800 },
  })
  const row = front(page).getByRole('link').first()
  await row.waitFor()
  expect((await row.boundingBox())!.width).toBeLessThan(1000)
})
