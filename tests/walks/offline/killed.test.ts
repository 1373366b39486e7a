/*
 * Closes the page after each step of an offline trip and goes on in a new one, to show that
 * progress lives in the browser's storage and not in the page. The variable page is shared: kill
 * replaces it, so the later calls act on the newest page. To stop in the middle of a request, hang
 * is set first, then the action runs, then killHanging waits for the request and closes the page.
 * The sandbox's log proves at the end what was sent and how often.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enter, front, line, press, pump } from '../checks/checks'
import { atRest, openApp, sandbox } from '../support'
import * as offline from './offline'

const { atHome, openStored, row, save, sees, step, verdict } = offline

test('Killed after each single step, the app loses nothing and sends nothing twice', { timeout: 240_000 }, async () => {
  await offline.askForTravel()
  const app = await openApp({ as: 'tech', at: offline.downloadPage })
  let page: Page = app.page
  const toDownloads = `/?as=tech&at=${offline.downloadPage}`

  // The new page belongs to the same context and so finds the same storage, while a fetch replaced
  // by hang is gone with the old page.
  const kill = async (path = '/') => {
    await page.close()
    page = await app.context.newPage()
    await page.goto(app.address + path)
  }
  const killAndReturn = async (name = press) => {
    await kill()
    await openStored(page, name)
  }
  /** The page gets no answer from this operation, and the server never hears of it, unless `heard`. */
  const hang = (operation: string, heard = false) =>
    page.evaluate(
      ([name, sends]) => {
        // The working fetch is kept, because requests for other operations still go through it.
        const ask = fetch
        window.fetch = async (address, call) => {
          if (!String(address).includes(name)) return ask(address, call)
          // With `heard`, the title changes after the server has answered, so a kill that waits
          // for the title comes when the lock is already set.
          if (sends) await ask(address, call)
          document.title = 'hanging'
          return new Promise(() => {})
        }
      },
      [operation, heard] as const,
    )
  const killHanging = async (path?: string) => {
    await page.waitForFunction(() => document.title === 'hanging')
    await kill(path)
  }

  // While it downloads; when it has downloaded; when the server has locked.
  await hang('GetWoCheckListTreeApi')
  await offline.download(page, press)
  await killHanging(toDownloads)
  await offline.download(page, press)
  await sees(page, '已下载')
  await kill(toDownloads)
  // Downloading alone does not lock a task; that happens on entering offline mode.
  expect(await offline.isLocked(press)).toBe(false)
  await hang('postWoopOfflineStatusApi', true)
  await offline.download(page, press)
  await offline.confirmEntering(page, 1)
  await killHanging('/?as=tech')
  // The server has locked the task but the page never knew. The next start lifts the lock by
  // itself, some time after loading, hence the poll.
  await expect.poll(() => offline.isLocked(press), { timeout: 30_000 }).toBe(false)
  await atRest(page)
  await kill(toDownloads)
  await offline.download(page, press, pump)
  await offline.confirmEntering(page, 2)
  await atHome(page)

  await killAndReturn()
  // The index counts the answers kept so far: after the first (at = 0) the line says 完成1项, after
  // the second 完成2项.
  for (const [at, name] of ['已通知操作人员', '防护用品齐全'].entries()) {
    await enter(page, '开工前安全确认')
    await verdict(page, name, '正常')
    await save(page)
    await killAndReturn()
    expect(await line(page, '开工前安全确认').innerText()).toContain(`完成${at + 1}项`)
  }
  for (const [button, headline] of [
    ['标记为已出发', '正在前往现场'],
    ['开始任务', '已经开始处理任务'],
  ] as const) {
    await step(page, button, headline)
    await killAndReturn()
    await sees(page, headline)
  }
  await offline.writeNote(page, '第一条')
  // writeNote returns without waiting for the note, so a kill right after it could come before the
  // note is stored.
  await front(page).locator('blockquote', { hasText: '第一条' }).waitFor()
  await killAndReturn(pump)
  await offline.writeNote(page, '水泵的一条')
  await front(page).locator('blockquote', { hasText: '水泵的一条' }).waitFor()
  await kill()

  // Before the server has the first queue; between that queue and its unlock; between the two tasks.
  for (const operation of ['offlineWoSave', 'postWoopOfflineStatusApi', 'offlineWoSave']) {
    // The first pass stops before anything is sent. The second sends the press's queue and stops
    // at its unlock. The third sends that unlock and stops at the pump's queue.
    await hang(operation)
    await offline.beginUpload(page)
    await killHanging()
  }
  await row(page, press).getByText('已上传').waitFor()
  await offline.upload(page, '成功2条，失败0条')
  await kill()
  await row(page, pump).getByText('已上传').waitFor()

  // The first ONLINE is the lock lifted at the start. After the second OFFLINE, each task has one
  // queue followed by one ONLINE, in spite of three broken uploads.
  expect(await offline.writes()).toEqual(['OFFLINE', 'ONLINE', 'OFFLINE', 'queue', 'ONLINE', 'queue', 'ONLINE'])
  // Reduces each queue to its steps, the number of answers per record and its notes. The pump got
  // a note and nothing else, so its other lists are empty.
  expect(
    (await offline.queues()).map(({ woOperationList, woCheckListRecMap, woLogs }) => [
      woOperationList.map(({ type }) => type),
      Object.values(woCheckListRecMap)[0]!.map(({ checklistRecLines }) => checklistRecLines.length),
      woLogs.map(({ description }) => description),
    ]),
  ).toEqual([
    [['depart', 'start'], [2], ['第一条']],
    [[], [], ['水泵的一条']],
  ])
  expect(await sandbox.rows('workLogs', { description: '第一条' })).toHaveLength(1)
})
