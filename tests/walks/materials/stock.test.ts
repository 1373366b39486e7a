/*
 * Moves materials between carried storerooms, a task and other storerooms: issue, return, and the
 * refusals on the way. The tests tick rows in a list, go on with 下一步 to one .operation-card per
 * line, set quantities, lots or serial numbers there, and submit. Results are checked in the
 * requests and with stockOf, which adds up the stock rows of a material in a storeroom. Stock is
 * therefore compared as one total, however many rows hold it.
 */
import { expect, test } from 'vitest'
import { sheet, tapTwice } from '../steps'
import { sandbox } from '../support'
import { addMaterials, choose, confirm, openFor, pick, pump, stockOf, tap, type } from './steps'

const cards = '.operation-card'

test('carried stock is issued with its lot and serial numbers, and then costs the task', async () => {
  const page = await openFor(pump, 'task-detail')
  await tap(page, '添加物料投入')
  await tap(page, '随身库', 'tab')
  await page.getByText('六角螺栓 M20×80').waitFor()
  await tap(page, '液压油', 'checkbox')
  await tap(page, '振动传感器', 'checkbox')
  await tap(page, '下一步')
  await type(page.locator(cards).last().getByRole('textbox'), '2')

  await tap(page, '确认提交')
  await confirm(page, '请选择物料批次！')
  await tap(page, '选择批次')
  await tap(sheet(page), 'HO-2409', 'radio')
  await type(page.locator(cards).first().getByRole('textbox'), '')
  // Going back to the list and forward again must keep the chosen lot: HO-2409 is not picked a
  // second time, and the later submissions do not ask for it.
  await tap(page, 'back')
  await tap(page, '下一步')

  await tap(page, '选择序列号')
  const inVan = sheet(page).getByRole('checkbox', { name: '李伟的服务车' })
  // One serial number for a quantity of 2 is refused. The sheet is then opened again for the other
  // one, and the first tick must have been kept for the count to reach 2.
  await inVan.first().tap()
  await tap(sheet(page), '确认提交')
  await tap(page, '确认提交')
  await confirm(page, '序列号与投入数量不符！')
  await tap(page, '选择序列号')
  await inVan.last().tap()
  await tap(sheet(page), '确认提交')
  await tap(page, '确认提交')

  await page.getByRole('tab', { name: '随身库' }).waitFor({ state: 'detached' })
  expect([await stockOf('M-2002', 'VAN-01'), await stockOf('M-3002', 'VAN-01')]).toEqual([19, 0])
  await tap(page, '物料成本')
  await page.getByText('¥1080.00').waitFor()
})

test.each([
  ['需求', '随身库'],
  ['随身库', '需求'],
])('what is saved on the tab %s leaves what is entered on the tab %s to be saved next', async (first, second) => {
  const page = await openFor(pump, addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '三角带')
  await tap(page, '随身库', 'tab')
  await tap(page, '联轴器弹性体', 'checkbox')
  // Entries on either tab count as unsaved input. 取消 stays on the page, so both are still there
  // for the loop below.
  await tap(page, 'back')
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await tap(page, '取消')
  for (const name of [first, second]) {
    await tap(page, name, 'tab')
    // Carried stock was left at its list, so it needs 下一步 before it can be submitted, while the
    // demand line is ready as picked. The first save must leave the page open for the other tab,
    // and the second closes it.
    if (name === '随身库') await tap(page, '下一步')
    await tap(page, '确认提交')
    if (name === first) await page.getByText('已保存。').waitFor()
  }
  await page.getByRole('tab', { name: '随身库' }).waitFor({ state: 'detached' })
  expect(await sandbox.sent('postMaterialDemandSave')).toMatchObject([{ materialDemandDTOList: [{}] }])
  expect(await sandbox.sent('saveMaterialreqoInfo')).toMatchObject([{ materials: [{}] }])
})

test('more than a line may take is refused, and not cut to what it may', async () => {
  const page = await openFor(pump, addMaterials)
  await tap(page, '随身库', 'tab')
  await tap(page, '深沟球轴承', 'checkbox')
  await tap(page, '下一步')
  const quantity = page.locator(cards).getByRole('textbox')
  await type(quantity, '2')
  await page.getByText('超出最大数量').waitFor()
  expect(await page.getByRole('button', { name: '确认提交' }).last().isDisabled()).toBe(true)
  // One step down from 2 gives 1. Had the entry been cut to 1, the same step would not leave 1
  // here.
  await tap(page.locator(cards), 'less')
  expect(await quantity.inputValue()).toBe('1')
  await tap(page, '确认提交')
  expect(await sandbox.sent('saveMaterialreqoInfo')).toMatchObject([{ materials: [{ qty: 1 }] }])
})

test('several carried storerooms are a tree, and a line stepped to 0 is gone', async () => {
  const page = await openFor('加工中心刀库卡刀', 'task-operation/onhand-materials', {}, { as: 'both' })
  await tap(page, '赵强的服务车')
  for (const locator of ['左侧抽屉', '后备箱']) {
    await tap(page, locator)
    await tap(page, '深沟球轴承', 'checkbox')
  }
  await tap(page, '下一步')
  expect(await page.locator(cards).count()).toBe(2)
  // Both taps are meant for the first card. The line that is left must still have quantity 1, so
  // neither tap may count against the card that follows once the first is gone.
  await tapTwice(page.locator(cards).first().getByRole('button', { name: 'less' }))
  // The pattern is anchored because a plain string would also match inside longer names such as
  // 确认提交.
  await tap(page, /^提交/)
  const boot = await sandbox.row('locators', { number: 'V-02' })
  expect(await sandbox.sent('saveMaterialreqoInfo')).toMatchObject([{ materials: [{ qty: 1, locationId: boot.id }] }])
})

test('what was issued goes back, under the serial numbers that it came with', async () => {
  const page = await openFor(pump, 'task-operation/onhand-materials')
  await tap(page, '退回', 'tab')
  await tap(page, '振动传感器', 'checkbox')
  await tap(page, '下一步')
  await tap(page, /^提交/)
  await confirm(page, '请选择退回仓库！')
  await tap(page, '退回仓库')
  await tap(sheet(page), '旧件回收库')
  await tap(sheet(page), '待修区')

  await tap(page, '序列号')
  expect(await sheet(page).getByRole('checkbox').allInnerTexts()).toEqual(['VS-20-0901', 'VS-20-0902', 'VS-20-0903'])
  await tap(sheet(page), 'VS-20-0901', 'checkbox')
  await tap(sheet(page), 'VS-20-0903', 'checkbox')
  await tap(sheet(page), '确认提交')
  await tap(page, /^提交/)
  expect(await stockOf('M-3002', 'WH-09')).toBe(1)
  expect(await sandbox.row('serials', { number: 'VS-20-0902' })).toMatchObject({ status: 'B' })
})

test('the return page gives back any material, with serial numbers that the server draws', async () => {
  const page = await openFor(pump, 'add-materials-return/add-materials-return')
  await tap(page, '随身库', 'tab')
  await tap(page, '全部', 'radio')
  await tap(page, '三相电机', 'checkbox')
  await tap(page, '下一步')
  await tap(page, '退回仓库')
  await tap(sheet(page), '机修班组库')
  await tap(page, '生成序列号')
  await tap(page, /^提交/)
  expect(await stockOf('M-3003', 'WH-03')).toBe(1)
  expect(await sandbox.sent('saveMaterialReturnList')).toMatchObject([
    { 0: { serials: [{ id: '', key: expect.any(String) }] } },
  ])
})

test('lines of the bill of materials take the place of what was marked, and say where they come from', async () => {
  const page = await openFor(pump, 'task-operation/onhand-materials')
  await tap(page, '李伟的服务车')
  await tap(page, '三角带', 'checkbox')
  await tap(page, '从设备材料清单选择')
  await tap(sheet(page), /^驱动端/)
  await pick(page, '联轴器弹性体')
  await choose(page.locator(cards), '来源仓库', '李伟的服务车')
  await tap(page, /^提交/)
  const [request] = await sandbox.sent<{ materials: object[] }>('saveMaterialreqoInfo')
  // A single line proves that the earlier tick on 三角带 was dropped. The configuration, a string of
  // digits, tells where in the bill the line comes from.
  expect(request!.materials).toMatchObject([{ qty: 1, configuration: expect.stringMatching(/^\d+$/) }])
  expect(request!.materials[0]).not.toHaveProperty('materialName')
  expect([await stockOf('M-1004', 'VAN-01'), await stockOf('M-1007', 'VAN-01')]).toEqual([3, 2])
})

test('a refusal because a colleague has taken the stock shows what is left of it', async () => {
  const page = await openFor(pump, addMaterials)
  await tap(page, '随身库', 'tab')
  const bolt = '六角螺栓 M20×80'
  const materialId = (await sandbox.rows('materials')).find(({ name }) => name.zh_CN === bolt)!.id
  const { id: storeroomId } = await sandbox.row('storerooms', { number: 'VAN-01' })
  await tap(page, bolt, 'checkbox')
  await tap(page, '下一步')
  // The stock falls after the page has read it, so the form works with an outdated figure until it
  // is submitted. Leaving with 取消 must then show the new 0.5 in the list, not the figure loaded
  // before.
  await sandbox.change('stock', { materialId, storeroomId }, { qty: 0.5 })
  await tap(page, '确认提交')
  await confirm(page, '不足')
  await tap(page, '取消')
  expect(await page.getByRole('checkbox', { name: bolt }).innerText()).toContain('0.5')
})
