/*
 * Follows photos through the making of a solution from a task. A step is saved with a photo,
 * opened again and changed, and then the solution gets a photo of its own. The final checks look
 * for the solution on the task's page and for both attachments in the single request that was
 * sent.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick, tiles } from '../capture/attachments'
import { pump } from '../on-site/on-site'
import { front, located, press, sheet } from '../steps'
import { atRest, openApp, sandbox } from '../support'

/**
 * A tile shows a percentage while its photo is uploading, so a tile without one means the upload
 * is over. Submitting earlier could leave the photo out.
 */
const addPhoto = async (place: Locator) => {
  await pick(place, await photo(place.page(), 'pump.jpg'))
  await tiles(place).filter({ hasNotText: '%' }).waitFor()
  await atRest(place.page())
}

test('An edited step keeps its photo, and after photos the task still lists the new solution', async () => {
  const task = await sandbox.row('tasks', { name: pump })
  const at = '/pages/task-detail/view/task-detail'
  const { page } = await openApp({ as: 'tech', at, query: { woopId: task.id }, ...located })
  await press(page, '创建维修方案', '添加工序步骤')
  await page.getByLabel('工步名称').fill('拆联轴器')
  await page.getByLabel('预估工期').fill('1')
  await addPhoto(sheet(page))
  await press(page, '确认提交')

  await page.getByText('拆联轴器').tap()
  // Polled because the count does not wait, and the tile may appear after the sheet has opened.
  await expect.poll(() => tiles(sheet(page)).count()).toBe(1)
  // Changes the step so that it is saved a second time; the request must then hold the new 2
  // together with the photo from the first time.
  await page.getByLabel('预估工期').fill('2')
  await press(page, '确认提交')

  await page.getByLabel('方案名称').fill('换联轴器')
  for (const [field, name] of Object.entries({ outsourceReq: '无需委外', priceListId: '标准价目表' })) {
    await page.locator(`[data-field=${field}]`).tap()
    await page.getByRole('radio', { name }).tap()
    // The pickers of the two fields may close with different words, so either is accepted.
    await press(page, /确认提交|确定/)
  }
  await addPhoto(front(page))
  await press(page, '确认提交', '确定')
  await front(page).getByText('换联轴器').waitFor()
  // An empty object matches any entry, but the array must have exactly one, so a lost or doubled
  // photo would fail.
  const oneFile = { attachmentInfo: [{}] }
  expect(await sandbox.sent('postCreateAndUpdateWoSolutionInfo')).toMatchObject([
    { attachment: oneFile, wsStepData: [{ stepWorkLabor: '2', attachment: oneFile }] },
  ])
})
