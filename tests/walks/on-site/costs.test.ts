import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick as attach, tiles } from '../capture/attachments'
import { front, located, tapTwice } from '../steps'
import { atRest, done, openApp, sandbox } from '../support'
import { openTask, press, pump } from './on-site'

const typePrice = async (page: Page, keys: string) => {
  await page.locator('[data-field=unitPrice]').tap()
  for (const key of keys) await page.locator('.keypad').getByRole('button', { name: key, exact: true }).tap()
  await press(page.locator('.keypad'), '完成')
}

const pick = async (page: Page, field: string, name: string) => {
  await page.locator(`[data-field=${field}]`).tap()
  await page.getByRole('radio', { name }).tap()
  await press(page, '确认提交')
}

test('A cost needs its type, is worked out from price and quantity, and is on the task afterwards', async () => {
  const { page, task } = await openTask(pump)
  await press(page.locator('.cost-tab'), '添加费用')
  await front(page).getByRole('button', { name: '确认提交' }).tap()
  await expect.poll(() => page.getByText('请选择费用类型').count()).toBe(2)

  await press(front(page), '差旅费')
  await typePrice(page, '12.5')
  await page.locator('[data-field=qty] input').fill('3')
  await page.getByText('￥37.5').waitFor()
  await page.getByLabel('详细描述').fill('A&B 100% #1')

  await sandbox.rules({ path: 'postWoCostOne', times: 1, answer: { success: false, message: '预算不足' } })
  await press(front(page), '确认提交')
  await press(page, '确定')
  await press(front(page), '确认提交')
  await press(page, '确定')
  const saved = (await sandbox.sent('postWoCostOne'))[1]!
  expect(saved).toMatchObject({ woopId: task.id, qty: 3, unitPrice: 12.5, total: 37.5, timeFinish: saved.timeStart })

  await page.locator('.cost-tab .panel-row', { hasText: '¥37.50' }).tap()
  expect(await page.getByLabel('详细描述').inputValue()).toBe('A&B 100% #1')
  await page.locator('[data-field=qty]').getByLabel('more').tap()
  await press(front(page), '确认提交')
  await press(page, '确定')
  expect(await sandbox.sent('putWoCostOne')).toMatchObject([{ total: 50, coUomId: saved.uomId }])
})

test('Returned material comes off the total, and shows so in the table', async () => {
  await sandbox.rules(
    { path: 'getWoCostList', answer: done([{ id: '1', typeName: '差旅费', total: 50 }]) },
    {
      path: 'getWoopMaterialSum',
      answer: done([
        { qty: 2, price: 60, type: '1' },
        { qty: 1, price: 20, type: '2' },
      ]),
    },
  )
  const { page } = await openTask(pump)
  await page.locator('.cost-tab .panel-row', { hasText: '共2项物料' }).getByText('¥100.00').waitFor()
  await page.locator('.cost-tab .sum').getByText('¥150.00').waitFor()

  const { page: wide } = await openApp({ path: '/?trial=OnSite' })
  await press(wide, 'Running task')
  expect(await wide.locator('.cost-tab td:last-child').allInnerTexts()).toEqual(['120.00', '-20.00', '50.00', '150.00'])
})

test('The sheet asks for what its type needs, and begins anew also when the types fail to load', async () => {
  const { page } = await openApp({ path: '/?trial=OnSite' })
  await press(page, 'Cost sheet')
  await press(page, '外协服务费')
  await pick(page, 'serviceItemName', '起重吊装')
  await pick(page, 'supplierName', '迅捷轴承')
  await page.getByRole('button', { name: '确认提交' }).tap()
  await page.getByText('请选择结束日期').waitFor()
  await page.locator('[data-field=timeFinish]').tap()
  await press(page, '确定')
  await press(page, '确认提交')
  const line = JSON.parse(await page.getByLabel('handed back').innerText()) as object
  expect(line).toMatchObject({ id: null, total: 450, timeFinish: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) })
  expect(line).not.toHaveProperty('fileLogDTO')

  await sandbox.rules({ path: 'getCommonDataList', answer: { success: false, message: '服务繁忙' } })
  await press(page, 'Cost sheet')
  expect(await page.locator('[data-field=total]').count()).toBe(0)
})

test('A stored line keeps its receipt when it is changed, and the token stays out of what is sent', async () => {
  const { page } = await openTask(pump, located)
  const change = async (work: () => Promise<unknown>) => {
    await page.locator('.cost-tab .panel-row', { hasText: '往返备件库' }).tap()
    await page.getByLabel('详细描述').waitFor()
    await work()
    await press(front(page), '确认提交')
    await press(page, '确定')
  }
  await change(async () => {
    await attach(front(page), [await photo(page, 'receipt.jpg')])
    await tiles(front(page)).locator('img').tap()
    // Below the cross lies the arrow of the form.
    await tapTwice(page.getByRole('dialog', { name: 'pictures' }).getByLabel('close'))
    await atRest(page)
  })
  await change(() => tiles(front(page)).locator('img').waitFor())
  const [, again] = await sandbox.sent('putWoCostOne')
  expect(again).toMatchObject({ fileLogDTO: { attachmentInfo: [{ url: expect.not.stringContaining('token') }] } })
})

test('Two people have one cost open, and the changes and receipts of both are kept', async () => {
  const open = async () => {
    const { page } = await openTask(pump, located)
    await page.locator('.cost-tab .panel-row', { hasText: '往返备件库' }).tap()
    await page.getByLabel('详细描述').waitFor()
    await attach(front(page), [await photo(page, 'receipt.jpg')])
    await tiles(front(page)).locator('img').waitFor()
    await atRest(page)
    return page
  }
  const [one, other] = [await open(), await open()]
  await one.locator('[data-field=qty]').getByLabel('more').tap()
  await one.getByLabel('详细描述').fill('往返两趟')
  await press(front(one), '确认提交')
  await press(one, '确定')
  await typePrice(other, '0')
  await press(front(other), '确认提交')
  await press(other, '确定')

  const cost = await sandbox.row('costs', { description: '往返两趟' })
  expect(cost).toMatchObject({ qty: 3, unitPrice: 250, total: 750 })
  expect(await sandbox.rows('fileLinks', { pkId: cost.id })).toHaveLength(2)
})

test('Hours that are corrected keep their fraction', async () => {
  const { page } = await openTask(pump)
  await page.locator('.cost-tab .panel-row', { hasText: '吊出泵体' }).tap()
  await page.locator('[data-field=qty] input').fill('3,5')
  await press(front(page), '确认提交')
  await press(page, '确定')
  expect(await sandbox.row('costs', { description: '吊出泵体' })).toMatchObject({ qty: 3.5, total: 1575 })
})

test('The end of a period has a label in English too', async () => {
  const { page } = await openTask(pump, { locale: 'en-US' })
  await page.locator('.cost-tab .panel-row', { hasText: 'Lifting the pump out' }).tap()
  await page.locator('[data-field=timeFinish]').getByText('End Date').waitFor()
})

test('A quantity is set back although the save that changed it got no answer', async () => {
  const { page } = await openTask(pump)
  await page.locator('.cost-tab .panel-row', { hasText: '往返备件库' }).tap()
  const quantity = page.locator('[data-field=qty]')
  const stored = async () => (await sandbox.rows('costs')).map(({ qty }) => qty)
  const before = await stored()
  await quantity.getByLabel('more').tap()
  await sandbox.rules({ path: 'putWoCostOne', times: 1, lose: true })
  await press(front(page), '确认提交')
  await press(page, '确定')
  expect(await stored()).not.toEqual(before)

  await quantity.getByLabel('less').tap()
  await press(front(page), '确认提交')
  await press(page, '仍要提交')
  await press(page, '确定')
  expect(await stored()).toEqual(before)
})
