/*
 * Drives the home page in a browser while the sandbox server answers, and checks both what the
 * user sees and which calls reached the server. Most tests follow one path: rules for the answers
 * are set, the app is opened and signed in, the page is left to finish loading, then taps are
 * followed by a look at the cards or the log. Rules that shape the first load must be in place
 * before the app opens, because the home page asks while it loads. The fake camera's film and the
 * browser arguments are shared by the whole module.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import type { Logged } from '../../../sandbox/testing'
import { filmCode } from '../capture/fake-camera'
import { holdBack, pullDown } from '../steps'
import { atRest, browserArguments, done, openApp, sandbox, signIn, type AppOptions } from '../support'

const folder = mkdtempSync(join(tmpdir(), 'orvane-home-'))
const film = join(folder, 'camera.y4m')
// Added while the module loads, so before a test opens the browser. The film itself need not exist
// yet; the scan test writes it just before it opens the camera.
browserArguments.push(
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
)
afterAll(() => rmSync(folder, { recursive: true }))

const home = '[data-path="pages/main/main"]'
const answer = (path: string, data: unknown) => ({ path, answer: done(data) })
/**
 * The total defaults to the number of rows, meaning that nothing follows. A larger total tells the
 * app that there is more to fetch.
 */
const page = (data: object[], totalSize = data.length) => ({ data, totalSize })

/**
 * The slash makes the operation match as a whole last segment, so a longer name with the same
 * ending is not counted.
 */
const log = async (operation: string) => (await sandbox.log()).filter(({ path }) => path.endsWith(`/${operation}`))
/**
 * Covered pages stay in the document, so presence alone proves nothing; the page has to be the one
 * on top.
 */
const onPage = (app: Page, path: string) => app.waitForSelector(`[data-path="pages/${path}"]:not(.covered)`)
/** It stays in sight no longer than the new page takes to slide over it. */
const isCovered = (app: Page) => app.waitForSelector(`${home}.covered`, { state: 'attached' })
const shownRecord = (app: Page) => app.locator('.page-frame:not(.covered) .object-header h1').innerText()

/**
 * Comes back only when no part of the home page is busy any more, whether it loaded or failed.
 * Helpers that read without waiting, such as `titles`, rely on this.
 */
const openHome = async (user = 'tech', options?: AppOptions) => {
  const app = await openApp(options)
  await signIn(app.page, user)
  await app.page.waitForSelector(`${home}:not(:has([aria-busy="true"]))`)
  return app
}

/**
 * Finds a card by its heading, so the same text elsewhere on the page, or on a page above, does
 * not match.
 */
const card = (app: Page, title: string) =>
  app.locator(`${home} section`, { has: app.getByRole('heading', { name: title }) })
/**
 * Does not wait for headings to appear, so call it once the page has settled.
 */
const titles = (app: Page) => app.locator(`${home} h3`).allInnerTexts()

test('A sign-in leads to the filled home page, and nothing is asked twice', async () => {
  const { page: app } = await openHome()
  await expect.poll(() => log('getWoSlaCommitmentList')).toHaveLength(5)
  // Calls become strings because `indexOf` compares objects by identity. Two calls are the same
  // only if method, path, query and body all agree.
  const sent = (await sandbox.log()).map(({ method, path, query, body }: Logged) =>
    JSON.stringify([method, path, query, body]),
  )
  // A repeated entry finds its first twin at a lower index: in a, b, a the last one sits at 2 but
  // is found at 0. Comparing with an empty list makes a failure print the repeated calls.
  expect(sent.filter((one, at) => sent.indexOf(one) !== at)).toEqual([])
  expect(await titles(app)).toEqual([
    '待接事项',
    '我提报的报修/工作申请单',
    '正在执行中的任务',
    '我提报的工作单',
    '我参与的工单',
    '今日任务',
  ])

  // A later show brings the user's record up to date, too.
  await app.getByLabel('messages').tap()
  // The home page must really have been covered, or going back would not count as a new show.
  await isCovered(app)
  await app.goBack()
  // One call belongs to the sign-in and one to the return, while the registration of the device
  // below stays at one.
  await expect.poll(() => log('getUserInfo')).toHaveLength(2)
  expect(await log('postSaveMDeviceUsers')).toHaveLength(1)
})

// Eight is the highest count that still gets a card of its own; from nine on the records are
// summed up under 重点关注. Counts that the answer leaves out produce no card.
test.each([
  [8, ['我参与的工单', '今日任务']],
  [9, ['重点关注', '今日任务']],
])('%i waiting records show as %j', async (woopParticipantsNum, expected) => {
  await sandbox.rules(answer('getCardSumNum', { woopParticipantsNum }))
  const { page: app } = await openHome()
  expect(await titles(app)).toEqual(expected)
})

test('Counts above 99 are cut short unless the user wants them whole; each leads to its list', async () => {
  // One count comes as text and one as a number, and both must work. 100 is over the limit for a
  // card and for the short form, while 3 still gets its own card.
  await sandbox.rules(answer('getCardSumNum', { selfNum: '100', woopGoingNum: 3 }))
  const { page: app } = await openHome()
  expect(await card(app, '重点关注').innerText()).toContain('99+')
  expect(await card(app, '正在执行中的任务').count()).toBe(1)
  await app.getByText('待接事项').tap()
  await onPage(app, 'classification-task-list/view/classification-task-list')
  // The array has one element, so exactly one list call may have been sent.
  await expect.poll(() => sandbox.sent('getWoopBeacceptedList')).toMatchObject([{ assignMethod: 'SELF', size: '20' }])

  // The rule still holds for this second app, so only the stored setting differs. The word
  // boundaries keep 100 from matching inside a longer number.
  const { page: whole } = await openHome('tech', { storage: { is99: false } })
  expect(await card(whole, '重点关注').innerText()).toMatch(/\b100\b/)
})

test('The day adds up its counts, and "more" goes on behind the first eight tasks', async () => {
  const task = (id: number) => ({ woopId: String(id), woId: '', woopName: `Task ${id}`, woStatus: 'APPROVED' })
  // The total of 99 is deliberately more than the eleven tasks that will ever be delivered.
  const tasks = (from: number, count: number) =>
    page(
      Array.from({ length: count }, (_, at) => task(from + at)),
      99,
    )
  // The rule with `times: 1` serves the first page with tasks 1 to 8 and is then used up, so the
  // next request gets tasks 9 to 11.
  await sandbox.rules(
    answer('getWoopTodayCount', { total: '', delayFinish: 2, unfinished: 3, finished: '4' }),
    { ...answer('getWoopTodayPage', tasks(1, 8)), times: 1 },
    answer('getWoopTodayPage', tasks(9, 3)),
  )
  const { page: app } = await openHome()
  const today = card(app, '今日任务')
  // The first tab shows 2 + 3 + 4 = 9, for which the textual '4' must be converted: plain addition
  // would give '54'. Count and label stand on separate lines, hence the folding of white space.
  expect((await today.getByRole('tab').allInnerTexts()).map((text) => text.replace(/\s+/g, ' '))).toEqual([
    '9 任务总数',
    '2 前期遗留',
    '3 今日待办',
    '4 今日完成',
  ])
  // Set up before the double click, so that the second click lands while the first request is
  // still under way.
  const more = await holdBack(app, /getWoopTodayPage/)
  await today.getByText('查看更多').dblclick()
  more.release()
  await today.getByText('Task 11').waitFor()
  // Page 2 with size 4 skips 2 × 4 = 8 tasks, so it begins right behind the eight already shown.
  // Just two entries also prove that the second click asked for nothing.
  expect((await log('getWoopTodayPage')).map(({ body }) => body)).toMatchObject([
    { page: 0, size: 8, type: 'ALL' },
    { page: 2, size: 4, type: 'ALL' },
  ])
  expect(await today.getByText(/^Task \d+$/).count()).toBe(11)
  // The button goes although the total says 99: the last answer held three tasks where four were
  // asked for.
  expect(await today.getByText('查看更多').count()).toBe(0)
})

test('A draft opens in its form with its whole description, any other task in its detail page', async () => {
  const { page: app } = await openHome()
  await card(app, '我提报的工作单').getByRole('link').tap()
  // An ampersand ends a value that is put unescaped into a query string, so finding one here shows
  // that the text was not cut off there.
  expect(await app.getByLabel('详细描述').inputValue()).toContain('&')
  // Who has only looked at it leaves unasked.
  await app.goBack()

  await card(app, '正在执行中的任务').getByRole('link').first().tap()
  await app.locator('.task-detail .status-card').waitFor()
})

test('A part that fails says so, holds up nothing else and loads when asked again', async () => {
  // Two kinds of failure: an HTTP error, and a regular answer that reports no success and brings
  // its own message. Each happens once, so asking again succeeds.
  await sandbox.rules(
    { path: 'getCardSumNum', times: 1, status: 500 },
    { path: 'getWoopBeacceptedList', times: 1, answer: { success: false, message: '工作中心已停用' } },
  )
  const { page: app } = await openHome()
  // Without the counts no single card can be chosen, so 重点关注 stands in for them and carries the
  // offer to reload.
  expect(await titles(app)).toEqual(['重点关注', '今日任务'])
  expect(await card(app, '今日任务').getByRole('link').count()).toBe(8)
  // Loading the counts brings up the card 待接事项, whose list is asked for only now and uses up the
  // second failure.
  await card(app, '重点关注').getByText('加载失败，点击重新加载').tap()
  await app.getByText('工作中心已停用').waitFor()
  // The message lies above the page and has to be confirmed before the card can be tapped.
  await app.locator('.modal-confirm').tap()
  await card(app, '待接事项').getByText('加载失败，点击重新加载').tap()
  await card(app, '待接事项').getByRole('link').first().waitFor()
  expect(await app.getByText('加载失败').count()).toBe(0)
})

test('The automatic refresh reads the day anew, but not under another page or in the background', async () => {
  // `openHome` will not do here: the clock has to be replaced before the sign-in, so that the
  // timer of the home page starts on the fake one.
  const { page: app } = await openApp({ storage: { autoRefresh: true } })
  await app.clock.install()
  await signIn(app, 'manager')
  await app.waitForSelector(`${home}:not(:has([aria-busy="true"]))`)
  const counted = async () => (await log('getWoopTodayCount')).length
  const before = await counted()
  // 301 seconds of fake time bring exactly one more reading of the day.
  await app.clock.runFor(301_000)
  await expect.poll(counted).toBe(before + 1)
  // The refresh covers the day only; the counts of the other cards are not asked for again.
  expect(await log('getCardSumNum')).toHaveLength(1)

  await app.getByText('设备/资产监控异常').tap()
  await isCovered(app)
  // More than twice the span that caused a refresh above, yet under another page the number must
  // not move.
  await app.clock.runFor(700_000)
  expect(await counted()).toBe(before + 1)
})

test('The header leads to the search, to what a code stands for and to the user', async () => {
  const { page: app } = await openHome()
  await app.getByRole('button', { name: '搜索' }).tap()
  await onPage(app, 'comprehensive-search/view/comprehensive-search')
  await app.getByRole('search').getByRole('textbox').fill('泵')
  await expect
    .poll(() => app.locator('.scope').allInnerTexts())
    .toEqual(['设备/资产', '位置', '物料', '任务'].map((kind) => `在${kind}中搜索：泵`))
  await app.goBack()

  // Returns what one scan asked of the server. The length of the log beforehand marks where its
  // calls begin, so an earlier scan does not count.
  const scan = async (code: string) => {
    const before = (await sandbox.log()).length
    // The film must show the new code before the tap opens the camera.
    await filmCode(film, code)
    await app.locator(home).getByRole('button', { name: 'scan' }).tap()
    await app.getByText('未查询到数据').waitFor()
    await app.goBack()
    // The old result page also carries the text waited for above. If it were still there, the next
    // scan would take it for its own.
    await app.locator('[data-path="pages/scan-result/scan-result"]').waitFor({ state: 'detached' })
    return [await sandbox.sent('getMaterialSumPage', before), await sandbox.sent('getAssetDetailOne', before)]
  }
  // A plain code is tried as a material number, an asset number and a nameplate. Its & and / also
  // show that it arrives unharmed. The order of the asset calls is left open.
  expect(await scan('A&1/2')).toEqual([
    [{ materialNumber: 'A&1/2' }],
    expect.arrayContaining([{ number: 'A&1/2' }, { nameplate: 'A&1/2' }]),
  ])
  // A code that names its field is looked up there alone: no material call, and a single one for
  // the asset.
  expect(await scan('asset_number:P1')).toEqual([[], [{ number: 'P1' }]])

  // Limited to the header, as the tab bar has an entry of the same name.
  await app.locator(`${home} header`).getByRole('button', { name: '我的' }).tap()
  await onPage(app, 'mine/mine')
  expect(await app.locator('.tab-bar .selected').innerText()).toContain('我的')
})

test('A pull reads everything anew once the server has cleared its cache, and nothing before', async () => {
  const { page: app } = await openHome('manager')
  await atRest(app)
  // Keeps the last segment of each path, so `userCache/remove` appears as `remove`.
  const calls = async () => (await sandbox.log()).map(({ path }) => path.split('/').at(-1)!)
  const before = (await calls()).length
  // The first pull fails to clear the cache. It may add only that one call to the log.
  await sandbox.rules({ path: 'userCache/remove', times: 1, status: 500 })
  await pullDown(app)
  await expect.poll(calls).toHaveLength(before + 1)
  // The second pull waits until the first has visibly ended.
  await expect.poll(() => app.locator('.pull-indicator').count()).toBe(0)
  await pullDown(app)
  // The calls may arrive in any order, so they are sorted; capitals sort before small letters,
  // which puts `UnreadMessageCount` first.
  await expect
    .poll(async () => (await calls()).slice(before + 1).sort())
    .toEqual([
      'UnreadMessageCount',
      'getAppGlobalConfig',
      'getCardSumNum',
      'getUserInfo',
      'getWoopTodayCount',
      'getWoopTodayPage',
      'getWorkOrderType',
      'remove',
    ])
  // The unsorted log shows the two clearings side by side: nothing was read after the failed one,
  // and the second came before all reading.
  expect((await calls()).slice(before, before + 2)).toEqual(['remove', 'remove'])
})

test('The page comes back from another tab as it was left', async () => {
  const { page: app } = await openHome()
  const scroller = app.locator(`${home} .page-scroller`)
  await atRest(app)
  await scroller.evaluate((element) => (element.scrollTop = 600))
  await atRest(app)
  await app.locator('.tab-bar .tab').last().tap()
  await app.waitForSelector('.version')
  await app.locator('.tab-bar .tab').first().tap()
  // A precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(() => scroller.last().evaluate((element) => element.scrollTop)).toBeCloseTo(600, -1)
})

test('An answer that hangs neither holds up the next one nor undoes it', async () => {
  const { page: app } = await openHome()
  await sandbox.rules(answer('getCardSumNum', { woopParticipantsNum: 1 }))
  // Holds the request of the first return before it reaches the server; the one of the second
  // return goes through.
  const hanging = await holdBack(app, /getCardSumNum/)
  // The first round waits until the request hangs, the second until the log holds two calls: the
  // initial load and the second return. The hanging one is not logged yet.
  for (const asked of [() => hanging.asked, () => expect.poll(() => log('getCardSumNum')).toHaveLength(2)]) {
    await app.getByLabel('messages').tap()
    await isCovered(app)
    await app.goBack()
    await asked()
  }
  await app.waitForSelector(`${home}:not(:has([aria-busy="true"]))`)
  // Changed before the release, so the late request is answered with 20. If that answer won, the
  // card 我参与的工单 would give way to 重点关注.
  await sandbox.rules(answer('getCardSumNum', { woopParticipantsNum: 20 }))
  hanging.release()
  expect(await titles(app)).toEqual(['我参与的工单', '今日任务'])
})

test('The app follows the language that the user has chosen elsewhere', async () => {
  const { page: app, stored } = await openHome('tech', { locale: 'en-US' })
  expect(await titles(app)).toContain('Today')
  // The next show of the home page reads the user's record again and finds the other language
  // there.
  await sandbox.rules(answer('getUserInfo', { id: '1', userLang: 'zh_CN' }))
  await app.getByLabel('messages').tap()
  await isCovered(app)
  await app.goBack()
  await app.getByRole('heading', { name: '今日任务' }).waitFor()
  // The server's `zh_CN` is stored under the app's own name for the language.
  await expect.poll(() => stored('locale')).toBe('zh-Hans')
})

/**
 * Sends a message through the sandbox, as already tapped by the user unless told otherwise. A
 * refused push fails here and not later as a missing page.
 */
const push = async (address: string, message: object, tapped = true) => {
  const sent = await fetch(`${address}/sandbox/push?tapped=${tapped}`, {
    method: 'POST',
    body: JSON.stringify(message),
  })
  expect(sent.ok).toBe(true)
}

test('A tapped notification opens its record once, however often the user has been on the home page', async () => {
  const { page: app, address } = await openHome()
  // Every return through the tab bar sets up the home page again, so a listener left behind by a
  // visit would react as well.
  for (let visit = 0; visit < 2; visit++) {
    await app.locator('.tab-bar .tab').last().tap()
    await app.waitForSelector('.version')
    await app.locator('.tab-bar .tab').first().tap()
    await app.waitForSelector(`${home}:not(:has([aria-busy="true"]))`)
  }
  // One registration from the sign-in and one from each of the two returns.
  await expect.poll(() => log('postSaveMDeviceUsers')).toHaveLength(3)
  const request = await sandbox.row('requests', { name: '水泵房漏水' })
  await push(address, { bizType: 'tova_servicerequest', bizDataId: request.id, messageId: '5' })
  expect(await shownRecord(app)).toBe(request.name)
  // A second listener would show up as a second change of status or as a second detail page.
  await expect.poll(() => log('ChangeMessageStatus')).toHaveLength(1)
  expect(await app.locator('[data-path="pages/sr-detail/view/sr-detail"]').count()).toBe(1)
  await app.goBack()
  await onPage(app, 'main/main')
})

test('The tap that starts the app leads to its record, above the home page', async () => {
  const { page: app, context, address } = await openHome()
  // The number of phones that the sandbox can currently push to. It has to reach 1 and, after
  // closing, 0, so that the message meets no running app.
  const listening = async () => (await fetch(`${address}/sandbox/push/phones`)).json()
  await expect.poll(listening, { timeout: 30_000 }).toBe(1)
  await app.close()
  await expect.poll(listening, { timeout: 30_000 }).toBe(0)
  const task = await sandbox.row('tasks', { name: '一号循环水泵轴承异响' })
  await push(address, { bizType: 'workorder_operations', bizDataId: task.id })
  // A new page in the same context keeps the stored login, so the app starts signed in.
  const started = await context.newPage()
  await started.goto(address)
  expect(await shownRecord(started)).toBe(task.name)
  // The record was opened first, yet the home page must lie beneath it.
  await started.goBack()
  await onPage(started, 'main/main')
})

test('A message that comes while the app runs shows a notice and the new count', async () => {
  const { page: app, address } = await openHome()
  // The message is sent only after the device has been registered.
  await expect.poll(() => log('postSaveMDeviceUsers')).toHaveLength(1)
  await sandbox.rules(answer('UnreadMessageCount', 12))
  await push(address, { title: '新任务', body: '真空泵' }, false)
  await app.getByText('真空泵').waitFor()
  await push(address, { bizType: 'tova_workorders', bizDataId: '7', title: '新工作单', body: '循环泵' }, false)
  await app.getByText('循环泵').waitFor()
  // A new notice replaces the one before it; they do not pile up.
  expect(await app.getByText('真空泵').count()).toBe(0)
  await app.getByText('循环泵').tap()
  await onPage(app, 'wo-detail/view/wo-detail')
  expect(await app.getByText('循环泵').count()).toBe(0)
  await app.goBack()
  await app.getByLabel('messages').getByText('12').waitFor()

  // This message names no record. Closing its notice must leave the user where he is.
  await push(address, { title: '新任务', body: '真空泵' }, false)
  await app.locator('.notice').getByLabel('close').tap()
  expect(await app.locator('.notice').count()).toBe(0)
  await onPage(app, 'main/main')
})
