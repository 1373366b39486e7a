/*
 * Walks through one long visit to the app inside the installed shell: signing in, a photo in a
 * task's log, a document, and a task kept for offline use. The steps share one page and its
 * history, so each `pressBack` must fit what was opened before it.
 */
import { expect, test } from 'vitest'
import { press as inspection } from '../checks/checks'
import { atHome, confirmEntering, download, row } from '../offline/offline'
import { onPage, press, seen } from '../steps'
import { atRest, openApp, sandbox, signIn } from '../support'
import { pump } from '../tasks/task'
import { installShell, shellAddress } from './native-half'

test('In its Android shell the app signs in, sends a photo, opens a document and keeps a task for the cellar', async () => {
  // A static picture is opened first, which gives the server's address and a screenshot to use as
  // the photo before the app starts.
  const { page, context, address } = await openApp({
    path: '/static/icon.svg',
    permissions: ['local-network-access'],
  })
  // Stored settings point the app at the test server, because its own origin is now
  // `shellAddress`.
  const server = { 'deployment-way': 'private', 'login-type': 'unify', 'unify-api': `${address}/zolapi` }
  const { pressBack } = await installShell(context, server, await page.screenshot({ type: 'jpeg' }))
  await page.goto(shellAddress)
  await signIn(page)

  await press(page, '任务')
  await page.getByRole('link').filter({ hasText: pump }).last().tap()
  await seen(page, '在这里添加任务日志及备注...')
  await page.getByText('在这里添加任务日志及备注...').tap()
  await page.getByRole('dialog').getByRole('textbox').fill('轴承已更换')
  await page.getByRole('dialog').locator('.add-tile').tap()
  await press(page, '拍照', '确定')
  const [upload] = await sandbox.sent<{ file: { name: string; size: number } }>('uploadFile.do')
  expect(upload!.file).toMatchObject({ name: '_.png', size: expect.any(Number) as number })
  expect(JSON.stringify(await sandbox.sent('postWoLogSaveOne'))).toContain('来源图片.png')

  await pressBack(page)
  await press(page, '我的')
  await page.getByText('值班表').tap()
  await page.frameLocator('iframe').getByText('打开文档').tap()
  await onPage(page, 'pdf-preview')
  await atRest(page)
  await pressBack(page)
  await atRest(page)
  await pressBack(page)

  await press(page, '离线模式')
  await download(page, inspection)
  await confirmEntering(page, 1, true)
  await atHome(page)
  // The reload empties the page's memory, so the row has to come from what was stored.
  await page.reload()
  await row(page, inspection).waitFor()
})
