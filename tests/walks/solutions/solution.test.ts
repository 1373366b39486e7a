/*
 * Covers repair solutions from both sides: a technician composes and prices one for a task, and
 * the creator of a request rejects one. Forms are filled through `pick`, and `refused` checks the
 * message that answers a button. Each test then reads the bodies that the sandbox has logged, or
 * what the page shows. The last test breaks a lookup by a rule and lifts it again to see the form
 * recover.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openTask, press, pump } from '../on-site/on-site'
import { meter, openRequest } from '../requests/request-page'
import { front } from '../steps'
import { openApp, sandbox } from '../support'

/**
 * Pages below stay in the document, so the last field of that name is the one on the newest page.
 * The pattern accepts either label that a picker may close with.
 */
const pick = async (page: Page, field: string, name: string) => {
  await page.locator(`[data-field=${field}]`).last().tap()
  await page.getByRole('radio', { name }).tap()
  await press(page, /确认提交|确定/)
}

/**
 * Waits for the message before closing it, so a missing or differently worded one fails here. It
 * serves any message closed by 确定, even that of success.
 */
const refused = async (page: Page, button: string, text: string) => {
  await press(page, button)
  await page.getByText(text, { exact: true }).last().waitFor()
  await press(page, '确定')
}

test('A solution is checked, priced and summed, and its task lists it', async () => {
  const { page, task } = await openTask(pump)
  await press(page, '创建维修方案')
  await front(page).locator('.source', { hasText: pump }).waitFor()
  await refused(page, '确认提交', '请填写方案名称')
  await page.getByLabel('方案名称').fill('换泵 & 对中 #2')
  await pick(page, 'outsourceReq', '单一服务商')
  // The provider becomes compulsory through the choice of a single provider just made.
  await refused(page, '确认提交', '请选择委外服务商')
  await pick(page, 'supllierId', '迅捷轴承')
  await pick(page, 'priceListId', '标准价目表')

  await press(page, '添加外购物料')
  await page.locator('[data-field=itemNumber]').tap()
  await page.locator('.choice-sheet').getByText('M-1001').tap()
  await page.getByLabel('预估单价').fill('3.456')
  // 3.456 is rounded to 3.46 on the line itself, and the sum below builds on the rounded figure.
  await page.locator('[data-field=totalAmount]', { hasText: '3.46' }).waitFor()
  await press(page, '确认提交')
  await front(page).locator('.total', { hasText: '3.46' }).waitFor()

  await press(page, '添加服务及其它费用')
  await press(page, '采购服务')
  await pick(page, 'serviceItemName', '设备清洗')
  await press(page, '确认提交')
  // 3.46 for the material and 180 for the service, an amount that is never typed here, make
  // 183.46.
  await front(page).locator('.total', { hasText: '183.46' }).waitFor()

  await refused(page, '确认提交', '创建成功')
  await front(page).getByText('换泵 & 对中 #2').waitFor()
  // One entry means that neither refusal has sent anything. The source is the task's `woId`, not
  // its `id`.
  expect(await sandbox.sent('postCreateAndUpdateWoSolutionInfo')).toMatchObject([
    { totalAmount: 183.46, wsSourceData: [{ source: 'tova_workorders_bd', sourceId: task.woId }] },
  ])
})

test('Steps and stock materials are added and edited in place', async () => {
  const task = await sandbox.row('tasks', { name: pump })
  const { page } = await openApp({
    as: 'tech',
    at: '/pages/tova-create/view/create-wo-solution',
    query: { sourceId: task.id, sourceType: 'WOOP' },
  })
  await press(page, '添加工序步骤')
  await page.getByLabel('工步名称').fill('拆联轴器')
  await page.getByLabel('预估工期').fill('1.5')
  await pick(page, 'stepDurationUomName', '天')
  await press(page, '确认提交')
  await page.getByText('预估工期：1.5 天').tap()
  await page.getByLabel('预估工期').fill('2.')
  await press(page, '确认提交')
  // A single line with the new value proves that the step was changed in place; a second one would
  // make the lists differ. The unfinished number "2." is read as 2.
  expect(await page.locator('[data-field=wsStepData] .line').allInnerTexts()).toEqual([expect.stringContaining('2 天')])

  await press(page, '添加库存物料')
  await page.locator('.choice-sheet').getByText('M-1001').tap()
  await press(page, '下一步')
  await press(page.locator('.choice-footer'), '确认提交')
  await page.getByLabel('需要数量').fill('3')
  await page.getByLabel('单价').fill('0.1')
  await press(page, '确认提交')
  // In binary floating point 3 × 0.1 gives 0.30000000000000004, so the exact match holds only if
  // the product is rounded.
  await page.getByText('总金额：0.3', { exact: true }).waitFor()
})

test('Only the creator of the request decides, and a rejection names how the equipment comes back', async () => {
  const other = await openRequest(meter, 'tech')
  await other.page.getByText('方案详情').tap()
  await other.page.getByText('1、带压开孔').waitFor()
  // Another user can read the solution but gets nothing to choose with.
  expect(await other.page.getByRole('radio').count()).toBe(0)

  const { page } = await openRequest(meter, 'clerk')
  await page.getByText('方案详情').tap()
  await page.getByText('已确认以上方案').waitFor()
  await page.getByText('拒绝以上方案').tap()
  await refused(page, '确定', '请选择设备回收方式')
  await page.getByText('邮寄').tap()
  await page.getByPlaceholder('请输入邮寄地址').fill('泵站路1号')
  await press(page, '确定')
  expect(await sandbox.sent('saveWoSolutionInfo')).toMatchObject([
    { status: 'REJECTED', receivedMethod: 'send', sendAddress: '泵站路1号' },
  ])
  await page.goBack()
  await front(page).getByText('已拒绝').waitFor()
})

test('While the line types cannot be read, no solution is saved; one tap brings its lists, and Back asks first', async () => {
  // Without `times` the failure lasts until the rules are emptied below, so the form cannot
  // recover on its own before the tap on retry.
  await sandbox.rules({ path: 'getCommonDataList', status: 502 })
  const { page } = await openTask(pump)
  await press(page, '创建维修方案')
  await page.getByLabel('方案名称').fill('换泵')
  await press(page, '确认提交')
  expect(await sandbox.sent('postCreateAndUpdateWoSolutionInfo')).toEqual([])
  await sandbox.rules()
  await press(page, '加载失败，点击重试')
  await page.getByRole('button', { name: '添加外购物料' }).waitFor()

  await page.goBack()
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await press(page, '取消')
  // The name has outlived the failed lookup, the retry and the cancelled way back.
  expect(await page.getByLabel('方案名称').inputValue()).toBe('换泵')
})
