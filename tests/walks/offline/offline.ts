/*
 * Holds the moves that the offline walks share: choosing and downloading tasks, going offline,
 * working on a stored task, uploading, and reading from the sandbox what the server was sent. The
 * usual order is download, confirmEntering, openStored, some work, back to the list, then upload;
 * takeAlong does the first two in one go. Most moves end by waiting for a text or for the page to
 * rest, so that the next one meets a settled page.
 */
import type { Page } from 'playwright-core'
import type { UploadDatas } from '../../../src/domain/offline/journal'
import { front, item, press, tap } from '../checks/checks'
import { atRest, openApp, sandbox, type AppOptions } from '../support'

export const downloadPage = '/pages/offline-mode/view/offline-download'

/**
 * hasText matches a part of the row's text, so the name alone finds the row whatever state is
 * written beside it.
 */
export const row = (page: Page, name: string) => front(page).locator('.ribbon-row', { hasText: name })
/**
 * Takes the last visible match, since the same text may also stand further up, and fails by
 * timeout if none appears.
 */
export const sees = (page: Page, text: string) => page.getByText(text).filter({ visible: true }).last().waitFor()
export const atHome = (page: Page) => page.getByRole('heading', { name: '离线数据' }).waitFor()
export const idOf = async (name: string) => (await sandbox.row('tasks', { name })).id
/**
 * A task without `more` counts as not locked.
 */
export const isLocked = async (name: string) => (await sandbox.row('tasks', { name })).more?.offlineStatus === 'OFFLINE'

/** The inspection of the press is one that people travel to. */
export const askForTravel = () => sandbox.change('tasks', { name: press }, { more: { isLeaveSign: true } })

/**
 * Each search replaces the one before, while the rows tapped so far stay chosen.
 */
export const choose = async (page: Page, ...names: string[]) => {
  for (const name of names) {
    await page.getByRole('search').getByRole('textbox').fill(name)
    await atRest(page)
    await row(page, name).first().tap()
  }
}

export const download = async (page: Page, ...names: string[]) => {
  await choose(page, ...names)
  await tap(page, '下载数据')
  await tap(page, '开始下载')
}

/** A browser that keeps no files says so first. */
export const confirmEntering = async (page: Page, count: number, keepsFiles = false) => {
  await tap(page, `进入离线模式（${count}）`)
  await sees(page, '离线模式下，将停用所有网络请求')
  await tap(page, '确定')
  if (keepsFiles) return
  await sees(page, '请勿关闭或刷新页面')
  await tap(page, '确定')
}

/**
 * Resolves when the offline home is shown, and hands back the whole app, since some walks need its
 * context or address too.
 */
export const takeAlong = async (names: string[], options: AppOptions = {}) => {
  const app = await openApp({ as: 'tech', at: downloadPage, ...options })
  await download(app.page, ...names)
  await confirmEntering(app.page, names.length)
  await atHome(app.page)
  return app
}

/**
 * Expects the list of stored tasks to be in front, and returns when the task's status card has
 * come and the page rests.
 */
export const openStored = async (page: Page, name: string) => {
  await atRest(page)
  await row(page, name).tap()
  await page.locator('.offline-task .status-card').waitFor()
  await atRest(page)
}

export const back = async (page: Page) => {
  await page.keyboard.press('Escape')
  await atRest(page)
}

/**
 * The headline may as well be the message of a refusal; the walks use this for both.
 */
export const step = async (page: Page, button: string, headline: string) => {
  await tap(page, button)
  await sees(page, headline)
}

export const verdict = (page: Page, name: string, text: string) =>
  item(page, name).getByRole('button', { name: text, exact: true }).first().tap()

/**
 * Waits for the check rows to go away, so it suits saves that succeed. Where a failure is
 * expected, tap the button directly.
 */
export const save = async (page: Page) => {
  await tap(page, '确认提交')
  await page.locator('.check-row').first().waitFor({ state: 'detached' })
  await atRest(page)
}

/**
 * Does not wait for the note to appear; a caller that closes the page next must do so itself.
 */
export const writeNote = async (page: Page, text: string) => {
  await tap(page, '在这里添加任务日志及备注...')
  await page.getByRole('dialog').getByRole('textbox').fill(text)
  await tap(page, '确定')
}

export const beginUpload = async (page: Page) => {
  await tap(page, '上传离线数据')
  await tap(page, '上传')
}

/**
 * The result must be given in full, such as 成功1条，失败0条, because it is what tells that the upload is
 * over.
 */
export const upload = async (page: Page, result: string) => {
  await beginUpload(page)
  await sees(page, result)
  await tap(page, 'close')
}

/**
 * `after` is a number from the sandbox's log, as lastRequest gives it, and limits the result to
 * later requests.
 */
export const queues = (after = 0) => sandbox.sent<UploadDatas>('offlineWoSave', after)

/** The uploads and the changes of locks, in their order. */
export const writes = async (after = 0) =>
  (await sandbox.log(after)).flatMap(({ path, body }) => {
    // Other requests yield an empty array and drop out, so a lock, an upload and an unlock read as
    // OFFLINE, queue, ONLINE.
    if (path.endsWith('/offlineWoSave')) return ['queue']
    return path.endsWith('/postWoopOfflineStatusApi') ? [(body as { offlineStatus: string }).offlineStatus] : []
  })

/**
 * Take this before an action and pass it on as `after` to see that action's requests alone. An
 * empty log makes it throw.
 */
export const lastRequest = async () => (await sandbox.log()).at(-1)!.n
