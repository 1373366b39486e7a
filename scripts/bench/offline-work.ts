/*
 * Measures offline work on a slowed phone: how soon the login form and the offline home are
 * usable, and how long one answer takes to be stored, with few and with many tasks on the device.
 * One phone goes through all steps in a fixed order, since each step leaves the browser's
 * databases in the state that the next one measures. Functions handed to the page run in the
 * browser, so they reach only their arguments and browser globals.
 */
import type { Browser, Page } from 'playwright-core'
import { median, usableAfter, withSlowPhone, type Measure } from './stage'

const runs = 5
const many = 200
const items = 100
const homeWithin = 1000
const savedWithin = 100
/** What two runs of the same thing differ by. */
const noise = 30

/**
 * Where several buttons carry the name, the last one in document order is tapped.
 */
const tap = async (page: Page, name: string | RegExp) => {
  // The app ignores a click right after another, as the second of a double tap.
  await page.waitForTimeout(600)
  await page.getByRole('button', { name }).last().tap()
}

/**
 * A flat list whose names, Item 0 to Item 99, are what saveOne later finds its rows by.
 */
const tree = Array.from({ length: items }, (_, n) => ({
  woChecklistId: `i${n}`,
  sourceStdChecklistId: `s${n}`,
  name: `Item ${n}`,
  valueType: 'Y/N',
  method: 'Look, listen and feel',
}))

const bend = (address: string, list: object[]) =>
  fetch(`${address}/sandbox/rules`, {
    method: 'PUT',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(list),
  })

/** One task in progress, by the app's own download. */
const takeAlong = async (page: Page, address: string) => {
  await page.goto(`${address}/?as=tech&at=/pages/offline-mode/view/offline-download`)
  await page.getByRole('search').getByRole('textbox').fill('一号循环水泵轴承异响')
  // Until the search has narrowed the list to one row, the tap below could select another task.
  await page.waitForFunction(() => document.querySelectorAll('.ribbon-row').length === 1)
  await page.tap('.ribbon-row')
  for (const name of ['下载数据', '开始下载']) await tap(page, name)
  await page.getByText('已下载').waitFor()
  for (const name of [/进入离线模式/, '确定']) await tap(page, name)
  await page.waitForSelector('.offline-home .ribbon-row', { timeout: 120_000 })
}

/** Runs in the browser: stores copies of the first task, with its journal and answers, until there are `count`. */
const multiply = async (count: number) => {
  const result = <Value>(request: IDBRequest<Value>) =>
    new Promise<Value>((resolve) => (request.onsuccess = () => resolve(request.result)))
  const database = await result(indexedDB.open('orvane-offline'))
  // One transaction spans all stores. Only its own requests may be awaited before the last put,
  // because IndexedDB commits a transaction by itself once none are pending.
  const changes = database.transaction([...database.objectStoreNames], 'readwrite')
  const lists = changes.objectStore('lists')
  const listKey = String((await result(lists.getAllKeys())).find((key) => String(key).startsWith('local_task_list')))
  const [first] = (await result(lists.get(listKey))) as { woopId: string }[]
  // Rebuilt from the first task alone: a count of 200 gives copy0 to copy198 beside it. A second
  // call with a higher count therefore overwrites the earlier copies instead of adding to them.
  const copies = Array.from({ length: count - 1 }, (_, n) => ({ ...first, woopId: `copy${n}` }))
  lists.put([first, ...copies], listKey)
  for (const name of ['packs', 'journals', 'answers']) {
    const store = changes.objectStore(name)
    const value: unknown = await result(store.get(`${listKey}/${first!.woopId}`))
    // A store that has nothing for the first task gets nothing for the copies either.
    if (value) copies.forEach(({ woopId }) => store.put(value, `${listKey}/${woopId}`))
  }
  await new Promise((resolve) => (changes.oncomplete = resolve))
}

/** From the tap until the transaction with the answers has completed. */
const saveOne = async (page: Page, n: number) => {
  await page.waitForTimeout(600)
  await page.locator('.check-line button.title').first().tap()
  await page.waitForTimeout(1000)
  await page.locator(`[aria-label="Item ${n}"] button`, { hasText: '正常' }).first().tap()
  await page.waitForTimeout(600)
  // The clock runs inside the page, so the driver's own round trips are not part of the time.
  return page.getByRole('button', { name: '确认提交' }).evaluate(
    (button: HTMLElement) =>
      new Promise<number>((resolve) => {
        const start = performance.now()
        const { put } = IDBObjectStore.prototype
        // Catches the first put after the click, then restores the original at once, so later puts
        // run unwrapped. It must be a plain function, since `this` is the store whose transaction
        // is timed. Without any put the promise stays pending.
        IDBObjectStore.prototype.put = function (...values) {
          IDBObjectStore.prototype.put = put
          this.transaction.addEventListener('complete', () => resolve(performance.now() - start))
          return put.apply(this, values)
        }
        button.click()
      }),
  )
}

/**
 * One run after the other, as they share a page. The run's number is passed on so that each can
 * act on something else; of five times the third smallest counts.
 */
const several = async (measure: (run: number) => Promise<number>) => {
  const times: number[] = []
  for (let run = 0; run < runs; run++) times.push(await measure(run))
  return median(times)
}

/** Runs in the browser: the phone is no longer in offline mode, and nobody is signed in. */
const leaveOffline = () =>
  new Promise((resolve) => {
    const opening = indexedDB.open('orvane')
    opening.onsuccess = () => {
      const changes = opening.result.transaction('storage', 'readwrite')
      changes.objectStore('storage').clear()
      // Resolves on the commit, so the next start already finds the storage empty.
      changes.oncomplete = resolve
    }
  })

const onOnePhone = (browser: Browser, address: string) =>
  withSlowPhone(
    browser,
    async (page) => {
      const starts = (selector: string) =>
        several(async () => {
          // Returns as soon as the navigation is committed, so that usableAfter begins to look
          // early in the load. Its time counts from the page's start.
          await page.goto(address, { waitUntil: 'commit' })
          const ms = await usableAfter(page, selector)
          await page.waitForTimeout(500)
          return ms
        })
      // Each run answers another item: 0 to 4 with two tasks, 5 to 9 with many.
      const saves = async (from: number) => {
        await page.goto(address)
        await page.locator('.ribbon-row').first().tap()
        return several((run) => saveOne(page, from + run))
      }
      const loginForm = 'input[type=password]'

      await page.goto(address)
      // The measured starts are meant to come from the cache, so the worker has to be active
      // first. The plain `true` spares sending its registration out of the page.
      await page.evaluate(() => navigator.serviceWorker.ready.then(() => true))
      const emptyLogin = await starts(loginForm)

      await takeAlong(page, address)
      await page.evaluate(multiply, 2)
      const savedOfTwo = await saves(0)
      await page.evaluate(multiply, many)
      const savedOfMany = await saves(runs)
      const home = await starts('.offline-home .ribbon-row')

      // This empties only the app's general storage. The tasks in the offline database stay, and
      // they are what the last login start is compared by.
      await page.evaluate(leaveOffline)
      return { emptyLogin, savedOfTwo, savedOfMany, home, fullLogin: await starts(loginForm) }
    },
    { serviceWorkers: 'allow' },
  )

/** 200 tasks of 100 check items on the slow phone. All starts are from the service worker's cache. */
export const offlineWork: Measure = async ({ browser, trial }) => {
  // Has to be in place before the phone downloads the task, as the download fetches this list.
  await bend(trial, [{ path: 'GetWoCheckListTreeApi', answer: { success: true, errorCode: 'success', data: tree } }])
  const { emptyLogin, savedOfTwo, savedOfMany, home, fullLogin } = await onOnePhone(browser, trial)
  await fetch(`${trial}/sandbox/reset`, { method: 'POST' })

  // Without `most` the line is only reported, with neither target nor verdict.
  const line = (what: string, ms: number, most?: number) => ({
    what,
    value: `${ms.toFixed(0)} ms`,
    ...(most && { target: `at most ${most.toFixed(0)} ms`, met: ms <= most }),
  })
  // The limits follow from this phone's own base times. An empty login of 400 ms allows 470 ms
  // with many tasks and 1400 ms for the home; a save of 40 ms with two tasks allows 70 ms with
  // many, and one of 90 ms allows 100 ms.
  return [
    line('Login form from cached files', emptyLogin),
    line(`The same with ${many} tasks stored`, fullLogin, emptyLogin * 1.1 + noise),
    line(`Offline home with ${many} tasks`, home, emptyLogin + homeWithin),
    line('Tap to answer stored, 2 tasks', savedOfTwo, savedWithin),
    line(`Tap to answer stored, ${many} tasks`, savedOfMany, Math.min(savedWithin, savedOfTwo + noise)),
  ]
}
