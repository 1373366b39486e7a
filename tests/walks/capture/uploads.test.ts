/*
 * Covers uploads at their limits: size, type, a slow line, failures and empty files. Files go in
 * through pick, and the tiles and dialogs tell what became of them. Where a failure is needed,
 * sandbox rules are set beforehand, and the sandbox log afterwards shows which calls were
 * repeated.
 */
import { expect, test } from 'vitest'
import { sandbox } from '../support'
import { emptyFile, form, order, tiles, names, dialog, close, openTrial, pick, photo } from './attachments'

test('A document of 30 MB uploads over a slow line, and tells how far it is', async () => {
  const page = await openTrial()
  // 30 x 1024 x 1024 is 31,457,280, so this file is one byte over the limit. The manual further
  // down has exactly that size and passes.
  await pick(form(page), emptyFile('large.pdf', 31_457_281), '文件')
  await page.getByText('单个文件请勿超过30M,请重新上传').waitFor()
  await page.goBack()
  await pick(form(page), emptyFile('SHOUTED.PDF', 10), '文件')
  await page.getByText('不支持该类型文件').waitFor()
  await page.goBack()

  const line = await page.context().newCDPSession(page)
  await line.send('Network.enable')
  // Throughput is in bytes per second, so the manual needs about three seconds and its progress
  // can be seen; -1 leaves downloads unlimited.
  const slow = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 10_000_000 }
  await line.send('Network.emulateNetworkConditions', slow)
  // Percentages may show too briefly for polling, so an observer in the page collects them. The
  // handle keeps hold of the array while it fills, and it has to exist before the upload starts.
  const told = await page.evaluateHandle(() => {
    const texts: string[] = []
    const look = () => texts.push(...(/上传中 \d+%/.exec(document.body.innerText) ?? []))
    new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true })
    return texts
  })
  await pick(form(page), emptyFile('manual.pdf', 31_457_280), '文件')
  await expect.poll(() => names(page), { timeout: 60_000 }).toEqual(['manual.pdf'])
  expect(await told.jsonValue()).toContain('上传中 100%')
}, 120_000)

test('A file that fails keeps its tile until a tap sends it again; the others go on', async () => {
  const page = await openTrial()
  const logged: string[] = []
  page.on('console', (line) => line.type() === 'error' && logged.push(line.text()))
  const refusal = { success: false, message: '工作单已锁定' }
  // Two kinds of failure, once each: an upload that breaks with status 500, and an answer that
  // arrives but reports no success. Of three photos one fails each way and one gets through.
  await sandbox.rules(
    { path: 'uploadFile.do', times: 1, status: 500 },
    { path: 'postAttachmentUpload', times: 1, answer: refusal },
  )
  await pick(order(page), [await photo(page, 'a.jpg'), await photo(page, 'b.jpg'), await photo(page, 'c.jpg')])
  await Promise.all(['上传失败', '工作单已锁定'].map((text) => dialog(page, text).waitFor()))
  // Two dialogs are open; after each one closed, one and then none must be left.
  for (let left = 1; left >= 0; left--) {
    await close(page.getByRole('alertdialog').last())
    await expect.poll(() => page.getByRole('alertdialog').count()).toBe(left)
  }
  await expect.poll(() => tiles(order(page)).filter({ hasText: '上传失败' }).count()).toBe(2)
  expect(await tiles(order(page)).count()).toBe(3)
  // The browser itself logs the refused request.
  expect(logged.filter((text) => !text.startsWith('Failed to load resource'))).toEqual([])

  // Each retry takes the first tile that still shows the failure, so the number falls from two to
  // one to none.
  for (let left = 2; left > 0; left--) {
    await tiles(order(page)).filter({ hasText: '上传失败' }).first().getByRole('button').first().tap()
    await expect.poll(() => tiles(order(page)).filter({ hasText: '上传失败' }).count()).toBe(left - 1)
  }
  const calls = (await sandbox.log()).map(({ path }) => path.split('/').at(-1))
  // Three uploads and one repeat make four: the photo that was refused later isn't uploaded again.
  // The second call ran for two photos at first and once more for each retry, also four.
  expect(calls.filter((name) => name === 'uploadFile.do')).toHaveLength(4)
  expect(calls.filter((name) => name === 'postAttachmentUpload')).toHaveLength(4)

  // The order's own list brings its other files, and those just linked once.
  await page.getByRole('button', { name: 'Load its files' }).tap()
  // Three photos and two files from before make five; a photo listed twice would raise the count.
  await expect.poll(() => tiles(order(page)).count()).toBe(5)
})

test('An empty file is refused, and the others go on', async () => {
  const page = await openTrial()
  const empty = { name: 'empty.jpg', mimeType: 'image/jpeg', buffer: Buffer.alloc(0) }
  await pick(form(page), [empty, await photo(page, 'a.jpg')])
  await close(dialog(page, 'empty.jpg'))
  await expect.poll(() => names(page)).toHaveLength(1)
  await pick(form(page), emptyFile('empty.pdf', 0), '文件')
  // An empty document gets a message of its own, and the one tile from before stays alone.
  await close(dialog(page, '不能上传空文件'))
  expect(await tiles(form(page)).count()).toBe(1)
})
