/*
 * Takes along a pump task whose order has its asset set to '0', checks what the picker offers, and
 * uploads with an expired login. The answer must survive signing in again and arrive with the next
 * upload.
 */
import { expect, test } from 'vitest'
import { enter, front, pump, tap } from '../checks/checks'
import { atRest, sandbox, signIn } from '../support'
import * as offline from './offline'

test('A task at a place picks from that place alone, and an expired login costs no answer', async () => {
  const { woId } = await sandbox.row('tasks', { name: pump })
  // Has to happen before takeAlong, because the offline picker works from what the download
  // brought.
  await sandbox.change('workOrders', { id: woId }, { assetId: '0' })
  const { page } = await offline.takeAlong([pump])
  await offline.openStored(page, pump)
  await enter(page, '水泵运行检查')
  expect(await front(page).locator('.about .count').innerText()).toBe('共4项内容需要确认，尚未录入任何值')
  await front(page).locator('.about').getByText('设备/资产').tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByText('A-2004').first().tap()
  await sheet.getByText('位置导览').first().tap()
  // Names from outside the task's place must not turn up, even when browsing by location.
  expect(await sheet.innerText()).not.toMatch(/厂房|办公楼/)
  await tap(sheet, '确定')
  await offline.save(page)
  await offline.back(page)

  // One refusal is enough: the upload after signing in meets a valid login.
  await sandbox.rules({ path: 'offlineWoSave', times: 1, answer: { success: false, error_code: 1 } })
  await offline.beginUpload(page)
  await offline.sees(page, '登录已失效')
  await tap(page, '确定')
  await page.locator('input[name=username]').waitFor()
  await atRest(page)
  await signIn(page)
  // The app comes back to the stored tasks after the login, with this one marked as failed and
  // ready for another upload.
  await offline.row(page, pump).getByText('上传失败').waitFor()
  await offline.upload(page, '成功1条，失败0条')
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2004' })
  // The last queue is the one sent after signing in, and it still carries the asset chosen before.
  expect(Object.values((await offline.queues()).at(-1)!.woCheckListRecMap)).toMatchObject([[{ assetId }]])
})
