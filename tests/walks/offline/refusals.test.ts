/*
 * Lets the server, the phone's storage or the login fail at chosen moments of a download, a save
 * or an upload. Each walk sets the failure up, expects a message, removes the failure and goes on
 * with the same data. What counts in the end is the sandbox's log: work that was taken once is not
 * sent again, and work that was not taken is still on the phone.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enter, front, item, press, pump, round, tap, type } from '../checks/checks'
import { atRest, done, openApp, sandbox } from '../support'
import * as offline from './offline'

const { back, openStored, row, save, sees, verdict } = offline
const refused = { success: false, errorCode: 'fail', message: '不行' }

/** From now on the phone's offline storage is full, or has room again. */
const fill = (page: Page, full: boolean) =>
  page.evaluate((isFull) => {
    // The change sits on the prototype of this one page, so it covers all its stores and is gone
    // after a reload.
    const store = IDBObjectStore.prototype as IDBObjectStore & { sound?: IDBObjectStore['put'] }
    // Keeps the real put at the first call only. Without ??= a second call would keep the replaced
    // one, and put would end up calling itself.
    store.sound ??= store.put
    store.put = function (this: IDBObjectStore, ...values) {
      // The store called 'storage' still takes writes, so the failure hits the others alone.
      if (isFull && this.name !== 'storage') throw new DOMException('Full', 'QuotaExceededError')
      return store.sound!.apply(this, values)
    }
  }, full)

test(
  'After a refused unlock only what is missing follows, and the task waits on the phone',
  { timeout: 150_000 },
  async () => {
    const { page, address } = await offline.takeAlong([pump])
    const woopId = await offline.idOf(pump)
    await openStored(page, pump)
    await enter(page, '水泵运行检查')
    await verdict(page, '轴封无泄漏', '正常')
    await type(item(page, '出口压力'), '4')
    await save(page)
    await offline.writeNote(page, '第一条')
    await back(page)

    // Two refusals, one for each of the two uploads that follow.
    await sandbox.rules({ path: 'postWoopOfflineStatusApi', times: 2, answer: refused })
    await offline.upload(page, '成功0条，失败1条')
    await row(page, pump).getByText('上传失败').waitFor()
    const first = await offline.lastRequest()
    await offline.upload(page, '成功0条，失败1条')
    // The server took the queue at the first attempt, so the second sends the unlock alone.
    expect(await offline.writes(first)).toEqual(['ONLINE'])

    // The first tap brings up a question about data not yet uploaded; the second, on the same
    // words, confirms leaving.
    await tap(page, '退出离线模式')
    await sees(page, '检测到本地存在未上传的数据，是否继续退出？')
    await tap(page, '退出离线模式')
    await page.locator('.offline-home').waitFor({ state: 'detached' })
    await page.goto(`${address}/?as=tech&at=${offline.downloadPage}`)
    await offline.choose(page, pump)
    // The task and its unsent state have outlived leaving offline mode, so it can be entered again
    // without a download.
    await row(page, pump).getByText('已缓存').waitFor()
    const second = await offline.lastRequest()
    await offline.confirmEntering(page, 1)

    // Taking back an answer that the server has is a change, though the download had none either.
    await openStored(page, pump)
    await enter(page, '水泵运行检查')
    await verdict(page, '轴封无泄漏', '正常')
    await save(page)
    await back(page)
    await offline.upload(page, '成功1条，失败0条')
    expect(await offline.writes(second)).toEqual(['queue', 'ONLINE'])
    // toMatchObject still compares the length of arrays, so the queue holds this one emptied
    // answer and neither the '4' nor the note that went before.
    expect(await offline.queues(second)).toMatchObject([
      { woLogs: [], woCheckListRecMap: { [woopId]: [{ checklistRecLines: [{ value: '', normalFlag: '' }] }] } },
    ])
  },
)

test('A rule that is no JSON and a tree that is missing fail their tasks alone, and the next run fetches only those', async () => {
  const { page } = await openApp({ as: 'tech', at: offline.downloadPage })
  const [first] = await sandbox.rows('checkGroups', { taskId: await offline.idOf(pump) })
  // Each rule spoils one request and is then used up, so the next run gets good answers.
  await sandbox.rules(
    { path: 'getStdCheckRuleList', times: 1, answer: done([{ rule: '{{' }]) },
    { path: `GetWoCheckListTreeApi?woChecklistGroupId=${first!.id}`, times: 1, answer: done(null) },
  )
  await offline.download(page, press, pump, round)
  await sees(page, '已下载')
  // The states stand in the order of choosing: press, pump, round. The two failures do not keep
  // the round from being downloaded.
  expect(await page.locator('.selection .state').allInnerTexts()).toEqual([
    expect.stringContaining('下载失败'),
    expect.stringContaining('下载失败'),
    '已下载',
  ])
  const before = await offline.lastRequest()
  await tap(page, '开始下载')
  await sees(page, '进入离线模式（3）')
  // The round is already on the phone, so the second run asks for the press and the pump alone.
  expect(await sandbox.sent('getWoOperationDetailList', before)).toEqual([
    { woopId: await offline.idOf(press) },
    { woopId: await offline.idOf(pump) },
  ])
})

test(
  'A full phone gives the tasks back, and later shows nothing as saved that is not',
  { timeout: 150_000 },
  async () => {
    const { page, context } = await openApp({ as: 'tech', at: offline.downloadPage })
    await offline.download(page, pump)
    // Set after the download, so that the lock succeeds on the server and storing fails
    // afterwards; the app then has to give the lock back.
    await fill(page, true)
    await offline.confirmEntering(page, 1)
    await sees(page, '所选任务已解除锁定')
    expect(await offline.writes()).toEqual(['OFFLINE', 'ONLINE'])
    await tap(page, '确定')

    await fill(page, false)
    await tap(page, '已选')
    await offline.confirmEntering(page, 1)
    await openStored(page, pump)
    await fill(page, true)
    await enter(page, '水泵运行检查')
    await verdict(page, '轴封无泄漏', '正常')
    // The save helper would wait for the check rows to go, but a failed save stays in the group.
    await tap(page, '确认提交')
    await sees(page, '未能保存到手机')
    await tap(page, '确定')
    await fill(page, false)
    // The verdict is not given again: the failed save has left it on the page, and with room again
    // the same button stores it.
    await save(page)

    // Nor does a photo that can't be uploaded cost the note its text.
    await offline.writeNote(page, '已到现场')
    await offline.step(page, '标记任务完成', '等待确认工作完成')
    await front(page).getByText('查看完整日志').tap()
    await tap(page, '在这里添加任务日志及备注...')
    const dialog = page.getByRole('dialog', { name: '添加工作日志' })
    await dialog.getByRole('textbox').fill('轴承温度偏高')
    await atRest(page)
    // The network goes when the dialog is already filled in, so the photo fails while the text is
    // there to be kept.
    await context.setOffline(true)
    await dialog.locator('.add-tile').tap()
    await sees(page, '无法上传照片或视频')
    await tap(dialog, '确定')
    await front(page).locator('.written', { hasText: '轴承温度偏高' }).waitFor()
  },
)

/** Runs in the browser: writes what can't be compressed until not a byte more fits in. */
const fillStorage = async () => {
  // The function is handed to page.evaluate, so it can't use anything from this module.
  const opening = indexedDB.open('filling')
  opening.onupgradeneeded = () => opening.result.createObjectStore('all')
  await new Promise((resolve) => (opening.onsuccess = resolve))
  const fits = (size: number) =>
    new Promise<boolean>((resolve) => {
      const writing = opening.result.transaction('all', 'readwrite')
      // Random bytes don't shrink when stored, and a random key makes each put a new entry instead
      // of replacing one.
      writing.objectStore('all').put(crypto.getRandomValues(new Uint8Array(size)), Math.random())
      writing.oncomplete = () => resolve(true)
      // A write that no longer fits aborts its transaction, and this is what reports a full
      // storage.
      writing.onabort = () => resolve(false)
    })
  // Repeats a size until it fails, then tries a quarter: 60000, 15000, 3750, 937, 234, 58, 14, 3,
  // and 0 ends the loop. The start stays below the 65536 bytes that getRandomValues fills at most
  // in one call.
  for (let size = 60_000; size;) if (!(await fits(size))) size >>= 2
}

test('What the server has taken is never sent again, though the phone was full before or after', async () => {
  // A page without the app comes first, so that the quota can be set before the app writes
  // anything.
  const { page: blank, context, address } = await openApp({ path: '/static/icon.svg' })
  const storage = await context.newCDPSession(blank)
  // The browser looks at this before the first write only.
  await storage.send('Storage.overrideQuotaForOrigin', { origin: address, quotaSize: 4_000_000 })
  let page = await context.newPage()
  await page.goto(`${address}/?as=tech&at=${offline.downloadPage}`)
  await offline.download(page, pump)
  await offline.confirmEntering(page, 1)
  await openStored(page, pump)
  await offline.writeNote(page, '第一条')
  await sees(page, '第一条')
  await back(page)

  // Full before the upload: the app can't store what it is about to do, so it says so and sends no
  // queue.
  await page.evaluate(fillStorage)
  await offline.beginUpload(page)
  await sees(page, '未能保存到手机')
  await page.close()
  // Without a quotaSize the override is lifted, and the next page has room again.
  await storage.send('Storage.overrideQuotaForOrigin', { origin: address })
  page = await context.newPage()
  await page.goto(address)

  await page.route(
    '**/offlineWoSave',
    async (route) => {
      // The storage fills up while the queue is on its way, so the server takes it but the phone
      // can't store that it did.
      await fill(page, true)
      await route.continue()
    },
    { times: 1 },
  )
  await offline.beginUpload(page)
  await sees(page, '未能保存到手机')
  await tap(page, '确定')
  await tap(page, 'close')
  await fill(page, false)
  await offline.upload(page, '成功1条，失败0条')
  // One queue over all three attempts: the first never sent it, the second did, and the third
  // finished without it.
  expect(await offline.queues()).toHaveLength(1)
})

test('A login that expires at the upload keeps nobody from his tasks while there is no network to sign in by', async () => {
  const { page, context } = await offline.takeAlong([press])
  // Without `times` the rule is not limited to one request.
  await sandbox.rules({ path: 'offlineWoSave', answer: { success: false, error_code: 1 } })
  await openStored(page, press)
  await offline.writeNote(page, '第一条')
  await back(page)
  await offline.beginUpload(page)
  await sees(page, '登录已失效')
  await context.setOffline(true)
  await tap(page, '确定')
  // The expired login has been confirmed, yet the stored task still opens without a network.
  await openStored(page, press)
})
