/*
 * Takes two tasks through three browser starts on one profile directory: with a network to
 * download and lock them, without one to work on the press, and with one again to upload. Between
 * the starts nothing carries over but that directory and the sandbox's rows, so each phase checks
 * what the phase before has stored. The steps build on each other: the ids are read before the
 * download, and the answers given offline are compared with the uploaded queue at the end.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { startPhone } from '../../../scripts/phone'
import { enter, front, item, line, openTask, press, pump, tap, type } from '../checks/checks'
import { atRest, guard, openApp, sandbox } from '../support'
import * as offline from './offline'

const { atHome, back, openStored, row, save, sees, step, verdict } = offline

test(
  'Two tasks go into a cellar, where the browser starts anew, and come back whole',
  { timeout: 240_000 },
  async () => {
    // The directory outlives each browser context, so what a closed browser has stored is there at
    // the next start. It goes when the test has finished, whether it passed or not.
    const profile = mkdtempSync(join(tmpdir(), 'phone-'))
    onTestFinished(() => rmSync(profile, { recursive: true, force: true }))
    // Nothing but the address is taken from here; the walk itself runs in the pages that switchOn
    // opens.
    const { address } = await openApp({ path: '/static/icon.svg' })
    // Starts a browser on the shared profile, with or without a network. The walk closes the
    // former context before it calls this again.
    const switchOn = async (path: string, network: boolean) => {
      const context = await startPhone(profile, { network })
      await guard(context)
      const page = context.pages()[0]!
      await page.goto(address + path)
      return page
    }
    await offline.askForTravel()
    const ids = [await offline.idOf(press), await offline.idOf(pump)]

    let page = await switchOn('/?as=tech&at=/pages/mine/mine', true)
    await page.getByText('离线模式').tap()
    await offline.download(page, press, pump)
    await offline.confirmEntering(page, 2, true)
    await page.getByRole('heading', { name: '离线数据' }).waitFor({ timeout: 60_000 })
    expect(await row(page, press).innerText()).toContain('尽快')
    expect(await sandbox.sent('postWoopOfflineStatusApi')).toEqual([{ woopIds: ids, offlineStatus: 'OFFLINE' }])
    // Collects the addresses of all requests kept in the caches of this origin, whatever the
    // caches are called.
    const kept = await page.evaluate(async () => {
      const all = await Promise.all((await caches.keys()).map(async (name) => (await caches.open(name)).keys()))
      return all.flat().map(({ url }) => url)
    })
    // Without a network, fonts and the reader can come from nowhere but the caches. Answers to
    // data requests must not be among them.
    expect(kept.join()).toMatch(/woff2/)
    expect(kept.join()).toMatch(/zxing_reader/)
    expect(kept.join()).not.toMatch(/kapi|\/ierp/)
    await page.context().close()

    // The phone's browser is closed by now, so this page learns of the lock from the server.
    const elsewhere = await openTask(press)
    await sees(elsewhere, '离线中')
    await elsewhere.close()

    page = await switchOn('/', false)
    // Filled from here on, after the start page has loaded, and compared with an empty list once
    // the offline work is done.
    const asked: string[] = []
    page.on('request', (request) => /\/ierp|\/zolapi/.test(request.url()) && asked.push(request.url()))
    await atHome(page)
    await openStored(page, press)
    // In these two calls the awaited text is a refusal: neither step goes through until the safety
    // check is answered.
    await step(page, '开始任务', '存在未检的开工前检查项')
    await step(page, '标记为已出发', '需要将开工前检查项都确认完成')
    // The group is entered again for each answer because save leaves it.
    for (const name of ['已通知操作人员', '防护用品齐全']) {
      await enter(page, '开工前安全确认')
      await verdict(page, name, '正常')
      await save(page)
    }
    await step(page, '标记为已出发', '正在前往现场')
    await step(page, '开始任务', '已经开始处理任务')
    await step(page, '标记任务完成', '存在未检的完工前检查项')

    await enter(page, '液压机点检')
    await front(page).locator('.about').getByText('设备/资产').tap()
    await atRest(page)
    await page.getByRole('dialog').getByRole('textbox').fill('A-1002')
    await page.keyboard.press('Enter')
    await page.getByRole('dialog').locator('.results').getByText('A-1002').first().tap()
    await tap(page, '确定')
    await verdict(page, '设备状态', '停机')
    await type(item(page, '停机原因'), '换模 100%')
    await verdict(page, '管路无渗漏', '异常')
    await save(page)
    expect(await line(page, '液压机点检').innerText()).toContain('异常1项')
    // No item is touched here, yet the upload below holds 'Y' and '整洁' for this group: saving it
    // as it stands is enough for a record.
    await enter(page, '完工清场')
    await save(page)

    await offline.writeNote(page, '地下室无信号')
    await sees(page, '地下室无信号')
    await step(page, '标记任务完成', '等待确认工作完成')
    await front(page).getByText('累计工时').tap()
    await sees(page, '已离开')
    await back(page)
    await back(page)
    expect(await row(page, press).innerText()).toContain('离线标记完工')
    await back(page)
    await atHome(page)
    expect(asked).toEqual([])

    await tap(page, '退出离线模式')
    await sees(page, '当前环境网络异常，请转移到正常网络环境再操作')
    await page.context().close()

    page = await switchOn('/', true)
    await offline.upload(page, '成功2条，失败0条')
    // One OFFLINE locked both tasks. The pump was not worked on, so it adds an ONLINE but no
    // queue.
    expect(await offline.writes()).toEqual(['OFFLINE', 'queue', 'ONLINE', 'ONLINE'])
    const [queue] = await offline.queues()
    // Each step goes with the status the task had before it: APPROVED, then depart; DEPART, then
    // start; INPRG, then complete. The two refused attempts leave no trace.
    expect(queue!.woOperationList.map(({ type, woopNowStatus }) => [woopNowStatus, type])).toEqual([
      ['APPROVED', 'depart'],
      ['DEPART', 'start'],
      ['INPRG', 'complete'],
    ])
    const records = queue!.woCheckListRecMap[ids[0]!]!
    // '正常' arrives as 'Y' and '异常' as 'N'. The safety group was saved twice, but makes one record
    // with both answers.
    expect(records.map(({ checklistRecLines }) => checklistRecLines.map(({ value }) => value))).toEqual([
      ['Y', 'Y'],
      ['停机', '换模 100%', 'N'],
      ['Y', '整洁'],
    ])
    const asset = await sandbox.row('assets', { number: 'A-1002' })
    // An asset was chosen in the second group alone, so the other two records carry none.
    expect(records.map(({ assetId }) => assetId)).toEqual([undefined, asset.id, undefined])

    await openStored(page, press)
    // Once uploaded, the stored task can still be opened, but it no longer offers a place to add a
    // note.
    expect(await front(page).innerText()).not.toMatch(/查看详细|查看异常项|在这里添加/)
    await back(page)
    await tap(page, '退出离线模式')
    await page.locator('.offline-home').waitFor({ state: 'detached' })

    const online = await openTask(press)
    await sees(online, '异常1项')
    await sees(online, '累计工时')
    expect(await front(online).innerText()).not.toContain('离线中')
    expect((await sandbox.row('tasks', { name: press })).status).toMatch(/COMPLETED|CLOSED/)
    await front(online).getByText('查看完整日志').tap()
    await sees(online, '地下室无信号')
  },
)
