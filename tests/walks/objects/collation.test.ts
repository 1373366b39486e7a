/*
 * Follows the asset of a task from the task page: creating, correcting and deleting it, extending
 * its bill, reaching another by a typed code and choosing a backup. openTask turns an order's name
 * into the open task page and also returns the order, whose id later checks need. Several tests
 * disturb the exchange with the server on purpose, with rules for lost or failed answers, by
 * holding a request back, or by changing a record while a form is open. They then check the
 * screen, and what the sandbox stored or received.
 */
import { expect, test } from 'vitest'
import { answer, tap } from '../assembly/steps'
import { front, holdBack, lastSent, onPage, sheet } from '../steps'
import { atRest, done, openApp, sandbox } from '../support'

const name = '一号循环水泵轴承异响'

const openTask = async (orderName = name) => {
  const order = await sandbox.row('workOrders', { name: orderName })
  const { id: woopId } = await sandbox.row('tasks', { woId: order.id })
  const { page } = await openApp({ as: 'tech', at: '/pages/task-detail/view/task-detail', query: { woopId } })
  await page.locator('.task-detail .status-card').waitFor()
  return { page, order }
}

test('A task without asset gets a new one, which can be deleted again', async () => {
  const { page, order } = await openTask('水泵房未登记的排污泵漏水')
  await tap(page, '核对设备安装信息')
  await page.locator('.ways').waitFor()
  expect(await front(page).locator('.ways .tova-button').allInnerTexts()).toEqual(
    ['扫码', '输入条码', '直接创建'].map((text) => expect.stringContaining(text)),
  )
  await tap(page, '直接创建')
  const chooseCategory = async (...path: string[]) => {
    await front(page).locator('.edit-line', { hasText: '类别' }).tap()
    for (const text of [...path, '确定']) await tap(page, text)
  }
  await chooseCategory('仪表')
  await page.getByLabel('设备名称').fill('压力表')
  await chooseCategory('通用设备', '泵')
  // Changing the category clears the name typed before, which is why the button is disabled until
  // the name is filled in again.
  await answer(page, '更改类别将清空已有数据')
  expect(await front(page).getByRole('button', { name: '确认提交' }).isDisabled()).toBe(true)
  await page.getByLabel('设备名称').fill('三号循环水泵')
  await page.goBack()
  await front(page).locator('.ways').waitFor()
  await page.goBack()
  await answer(page, '当前输入的内容将不会被保存', '取消')
  // The draft outlives two steps back: the form opens again with name and category in place and is
  // submitted without more typing.
  await tap(page, '直接创建')
  await tap(page, '确认提交')
  // Taking two entries from the list shows that there was one request, since the second must be
  // undefined. The id must be missing too, because the asset is new.
  const [sent, again] = await sandbox.sent('postAssetSaveOne')
  expect(sent).toMatchObject({ sourceWoId: order.id, name: '三号循环水泵', diy: 1 })
  expect([sent!.id, again]).toEqual([undefined, undefined])
  await tap(page, '取消')
  await front(page).getByText('三号循环水泵').waitFor()

  await tap(page, '核对设备安装信息')
  await tap(page, '删除/移除设备')
  await page.goBack()
  await atRest(page)
  await tap(page, '删除/移除设备')
  await tap(page, '删除设备')
  await onPage(page, 'task-detail')
  expect(await sandbox.sent('deleteAssetApi')).toEqual([{ type: 'wo', woId: order.id, id: expect.any(String) }])
})

test('A new asset whose answer was lost shows once its form is closed', async () => {
  const { page } = await openTask('水泵房未登记的排污泵漏水')
  for (const text of ['核对设备安装信息', '直接创建']) await tap(page, text)
  await front(page).locator('.edit-line', { hasText: '类别' }).tap()
  for (const text of ['通用设备', '泵', '确定']) await tap(page, text)
  await page.getByLabel('设备名称').fill('三号循环水泵')
  // The answer is lost although the asset is saved, so the form cannot know the outcome. It must
  // keep its input, and once it is closed the task must show the asset that now exists.
  await sandbox.rules({ path: 'postAssetSaveOne', times: 1, lose: true })
  await tap(page, '确认提交')
  await answer(page, '可能已经保存')
  expect(await page.getByLabel('设备名称').inputValue()).toBe('三号循环水泵')
  await tap(page, '取消')
  await front(page).getByText('更新设备信息').waitFor()
})

test('A new asset keeps its category while the task is read again, once the network is back', async () => {
  const { page } = await openTask('水泵房未登记的排污泵漏水')
  for (const text of ['核对设备安装信息', '直接创建']) await tap(page, text)
  const category = front(page).locator('.edit-line', { hasText: '类别' })
  await sandbox.rules({ path: 'getAssetCategoryTree', times: 1, status: 502 })
  await category.tap()
  await atRest(page)
  await page.goBack()
  await tap(page, '取消')

  // The online event makes the page read the task again, and the answer is held until the new form
  // is filled in. Waiting for asked ensures that this read has begun before the form opens.
  const task = await holdBack(page, /getWoOperationDetailList/)
  await page.evaluate(() => void dispatchEvent(new Event('online')))
  await task.asked
  // Presses without waiting for the page to settle, since the held request stays open until
  // release().
  const press = (text: string) => page.getByRole('button', { name: text, exact: true }).last().tap()
  await press('直接创建')
  await category.tap()
  for (const text of ['通用设备', '泵', '确定']) await press(text)
  await page.getByLabel('设备名称').fill('三号循环水泵')
  task.release()
  await atRest(page)
  await category.getByText('泵').waitFor()
  await tap(page, '确认提交')
  expect(await sandbox.sent('postAssetSaveOne')).toMatchObject([{ name: '三号循环水泵' }])
})

test('A warranty is there when the form opens again, and two people who correct an asset undo nothing', async () => {
  const term = { warrantyDuration: '1', warrantyUniTofTime: 'YEAR', effectiveStartDate: '2024-03-15 00:00:00' }
  const pump = { number: 'A-2003' }
  await sandbox.change('assets', pump, { more: { assetWarrantyTermsList: [term] } })
  const { page } = await openTask()
  for (const text of ['核对设备安装信息', '更新设备信息']) await tap(page, text)
  expect(await page.getByLabel('保修时长').inputValue()).toBe('1')
  // Stands for a colleague's change while the form is open. Saving the corrected warranty must not
  // put the older model back.
  await sandbox.change('assets', pump, { model: 'CP-250' })
  await page.getByLabel('保修时长').fill('3')
  await tap(page, '确认提交')
  const { model, more } = await sandbox.row('assets', pump)
  // Three years from 2024-03-15 00:00:00, less one second, give 2027-03-14 23:59:59.
  expect([model, more!.assetWarrantyTermsList]).toEqual([
    'CP-250',
    [{ ...term, warrantyDuration: '3', endDate: '2027-03-14 23:59:59' }],
  ])

  await tap(page, '更新设备信息')
  expect(await page.getByLabel('规格型号').inputValue()).toBe('CP-250')
  await page.getByLabel('标签号').fill('')
  await tap(page, '确认提交')
  expect(await sandbox.row('assets', pump)).toMatchObject({ nameplate: '', more })
})

test('Materials join the bill with their quantities, and a typed code brings another asset', async () => {
  const { page } = await openTask()
  for (const text of ['核对设备安装信息', '添加配置项', '交流接触器', '限位开关']) await tap(page, text)
  await sheet(page).locator('.choice-footer').tap()
  await page.locator('.review input').first().fill('3')
  // Only the read after the save fails, so the materials are already stored and the retry has just
  // the bill to load.
  await sandbox.rules({ path: 'getAssetBomDetailOne', times: 1, status: 502 })
  await tap(page, '下一步')
  await tap(page, '已提交成功，但最新内容未能加载，点击重试')
  expect(await lastSent('postAssetBomSaveWithWoop')).toMatchObject({
    assetBomLineList: [
      { quantitys: 3, uomId: expect.any(String) },
      { quantitys: 1, uomId: expect.any(String) },
    ],
  })
  expect(await page.locator('.bill').innerText()).toMatch(/交流接触器[^]*限位开关/)

  for (const text of ['移除设备', '核对设备安装信息', '输入条码']) await tap(page, text)
  await page.getByRole('dialog', { name: '输入条码' }).getByRole('textbox').fill('A-2008')
  await tap(page, '确定')
  await tap(page, '确定')
  await page.getByLabel('规格型号').fill('BP-45')
  await tap(page, '确认提交')
  const pump = await sandbox.row('assets', { number: 'A-2008' })
  expect(pump.model).toBe('BP-45')
  expect((await sandbox.row('workOrders', { name })).assetId).toBe(pump.id)
})

test('Backup assets stand by their places, and the chosen one shows on the task', async () => {
  const { id: assetId } = await sandbox.row('assets', { number: 'A-2008' })
  const backup = (locationId: string, assetNumber: string) => ({
    id: assetNumber,
    assetId,
    assetNumber,
    assetName: '泵',
    locationId,
    locationName: `位置${locationId}`,
  })
  await sandbox.rules({
    path: 'getBackUpAssetList',
    answer: done([backup('12', 'P-a'), backup('3', 'P-b'), backup('12', 'P-c')]),
  })
  const { page } = await openTask()
  await tap(page, '引入备份设备')
  await page.getByText('P-a').waitFor()
  // Places must come in number order: as text, 12 would stand before 3. Within a place the order
  // of the answer is kept, so P-a comes before P-c.
  expect((await page.locator('.backups').innerText()).match(/位置\d+|P-./g)).toEqual([
    '位置3',
    'P-b',
    '位置12',
    'P-a',
    'P-c',
  ])
  // The second tap on P-a takes the choice back, hence the request to choose an asset.
  for (const text of ['P-a', 'P-a', '确认提交']) await tap(page, text)
  await answer(page, '请选择设备')
  for (const text of ['P-b', '确认提交']) await tap(page, text)
  expect(await sandbox.sent('saveBackUpAssetSwitchInfo')).toMatchObject([{ upAssetId: assetId, upLocationId: '3' }])
  // 补水泵 cannot come from the list answered above, where the name is 泵, so it has to come from the
  // task's own data.
  await front(page).locator('.backup', { hasText: '补水泵' }).waitFor()
})
