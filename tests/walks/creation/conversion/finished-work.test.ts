/*
 * Enters materials and rework parts on a conversion form that is already set to finished work,
 * then submits it. Entries are confirmed on a page of their own before the order is sent, so 确认提交
 * is pressed once for each of the two. The results are read from the payload and from the
 * sandbox's stock and demands.
 */
import { expect, test } from 'vitest'
import { choose, lines, row, stockOf, type } from '../../materials/steps'
import { press } from '../../steps'
import { sandbox } from '../../support'
import { front, textOf } from '../form'
import { conversions } from './conversion'
import { openFinishedWork, pickOne } from './finished-work'

test('From 08:00 to 09:20 is 1.3 hours; of stocks of 5 and 12, eight come from the second, and leave it', async () => {
  const { id: materialId } = await sandbox.row('materials', { number: 'M-1002' })
  // The row is found by its quantity of 20 and set to 12, which gives the stocks of 5 and 12.
  await sandbox.change('stock', { materialId, qty: 20 }, { qty: 12 })
  const page = await openFinishedWork()
  // 80 minutes are 1.33 hours, shown with one decimal.
  expect(await page.getByLabel('实际工期').inputValue()).toBe('1.3')

  await press(page, '添加物料投入', '领用', '添加库存编码物料')
  await pickOne(page, '机械密封')
  expect(await textOf(row(lines(page), '申请仓库'))).toContain('二厂备件库')
  await type(lines(page).getByLabel('数量'), '8')
  // Eight are more than the first storeroom's 5, so the line moves to the one with 12.
  expect(await textOf(row(lines(page), '申请仓库'))).toContain('机修班组库')
  await lines(page).getByRole('switch').tap()
  await press(page, '确认提交')
  expect(await textOf(front(page).locator('.held-line', { hasText: '机械密封' }))).toBe('机械密封 M-1002 8 套')

  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  expect((await conversions())[0]!.workOrder).toMatchObject({
    status: 'COMPLETED',
    woopStatus: 'COMPLETED',
    durationSchedualed: 1.3,
    woMaterials: [{ needReturn: false }, { needReturn: true }],
  })
  // 12 - 8 = 4 are left.
  expect(await stockOf('M-1002', 'WH-03')).toBe(4)
})

test('A rework part is chosen or only named, and goes with the order in a list of its own', async () => {
  const page = await openFinishedWork()
  await press(page, '添加物料投入', '返修件换装', '添加在库返修件')
  await pickOne(page, '修复电机')
  await press(page, '新增返修件')
  await lines(page).last().getByLabel('返修件').fill('旧阀门')
  await press(page, '确认提交')
  // A part that is only named has no code yet, and the page refuses it until code and unit are
  // given.
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 编码 确定')
  await press(page, '确定')
  await lines(page).last().getByLabel('编码').fill('V-1')
  await choose(lines(page).last(), '单位', '套')
  await press(page, '确认提交', '确认提交')
  await page.getByText('创建成功').waitFor()
  expect((await conversions())[0]!.workOrder).toMatchObject({
    woMaterials: [],
    reworkPartList: [{ warehouseStatusNumber: 'OUT' }, { warehouseStatusNumber: 'IN', name: '旧阀门', number: 'V-1' }],
  })
  const { id: woId } = await sandbox.row('workOrders', { name: '二号螺杆空压机：计划保养' })
  // woMaterials went out empty, yet both rework parts are stored as demands of the order.
  expect(await sandbox.rows('demands', { woId })).toHaveLength(2)
})
