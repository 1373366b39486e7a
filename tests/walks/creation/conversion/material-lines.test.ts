/*
 * Checks what a material line needs before it is accepted, and what is sent for it. Both tests
 * start from the finished-work form, use lacks to prove that a missing entry holds the page back,
 * fill it in and end with submit. That one returns the posted order.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { choose, lines, row, stockOf, tap, type } from '../../materials/steps'
import { press, sheet } from '../../steps'
import { sandbox } from '../../support'
import { textOf } from '../form'
import { conversions } from './conversion'
import { openFinishedWork, pickOne } from './finished-work'

const lacks = async (page: Page, what: string) => {
  await press(page, '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe(`请选择 ${what} 确定`)
  // The alert is closed here, so the caller can go on with the same line.
  await press(page, '确定')
}

const submit = async (page: Page) => {
  // The first press confirms the lines, the second sends the order.
  await press(page, '确认提交', '确认提交')
  await page.getByText('创建成功').waitFor()
  return (await conversions())[0]!.workOrder
}

test('An issue needs its lot, and as many serial numbers as its quantity', async () => {
  const page = await openFinishedWork()
  await press(page, '添加物料投入', '领用', '添加库存编码物料')
  await pickOne(page, '液压油')
  await lacks(page, '批次')
  await row(lines(page), '批次').tap()
  await tap(sheet(page), 'HO-2409', 'radio')

  await press(page, '添加库存编码物料')
  await pickOne(page, '振动传感器')
  await lacks(page, '输入序列号')
  await row(lines(page).last(), '序列号').tap()
  // One serial number is enough, as the quantity is 1.
  await sheet(page).getByRole('checkbox').first().tap()
  await tap(sheet(page), '确认提交')

  // Read before the submit, because that books the issue.
  const before = await stockOf('M-3002', 'WH-01')
  expect((await submit(page)).woMaterials).toMatchObject([
    { lot: 'HO-2409', needQty: 1 },
    { serials: [{ serialId: expect.any(String), number: expect.stringMatching(/^VS-20/) }] },
  ])
  expect(await stockOf('M-3002', 'WH-01')).toBe(before - 1)
})

test("A return goes to one of its type's storerooms, and keeps its quantity with another material", async () => {
  const page = await openFinishedWork()
  await press(page, '添加物料退回', '退料', '添加库存编码物料')
  await pickOne(page, '叶轮')
  // The quantity is typed for the first material; needQty: 3 beside M-1002 below shows that it
  // outlasts the exchange.
  await type(lines(page).getByLabel('数量'), '3')
  await row(lines(page), '叶轮').tap()
  await pickOne(page, '机械密封')
  await lacks(page, '仓库')
  await choose(lines(page), '退回仓库', '机修班组库')

  const { id: warehouseId } = await sandbox.row('storerooms', { number: 'WH-03' })
  expect(await submit(page)).toMatchObject({
    woMaterials: [],
    woReturnMaterials: [{ materialNumber: 'M-1002', needQty: 3, warehouseId, returnCtl: 'WO_TO_INV' }],
  })
})
