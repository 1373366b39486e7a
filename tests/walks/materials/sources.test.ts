/*
 * Drives the page for adding materials through several of its sources, among them the bill of
 * materials, price lists and rework parts. Each test opens the page with openFor, works it by its
 * visible labels with tap, pick and choose, and submits. The outcome is then read from the
 * sandbox: sent() gives the request bodies, row() and rows() the stored records. toMatchObject
 * also compares array lengths, so an expected list of one body proves that no second request went
 * out.
 */
import { expect, test } from 'vitest'
import { refusal, sheet } from '../steps'
import { sandbox } from '../support'
import { addMaterials, choose, confirm, lines, openFor, pick, pump, row, tap, type } from './steps'

test('parts of the bill of materials; a second try sends only what was not taken', async () => {
  const page = await openFor(pump, addMaterials, { returnSwitch: true }, { as: 'manager' })
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await tap(sheet(page), '从设备材料清单选择')
  await tap(sheet(page), /^驱动端/)
  await tap(sheet(page), '联轴器弹性体', 'checkbox')
  await tap(sheet(page), '下一步')
  await type(sheet(page).getByRole('textbox'), '3')
  await tap(sheet(page), '确认提交')
  expect(await lines(page).getByLabel('数量').inputValue()).toBe('3')
  expect(await row(lines(page), '安装配置点').innerText()).toContain('驱动端 / 联轴器弹性体')

  // One submission makes two saves: the bill is updated, then the demand is refused. The second
  // 确认提交 must repeat only the demand, which is why a single UpdateBomWoByMaterialOpApi body is
  // expected after two submissions.
  await sandbox.rules(refusal('postMaterialDemandSave', '库存已锁定'))
  await tap(page, '确认提交')
  await confirm(page, '已完成：更新构型')
  await confirm(page, '库存已锁定')
  await tap(page, '确认提交')
  await lines(page).waitFor({ state: 'detached' })
  expect(await sandbox.sent('UpdateBomWoByMaterialOpApi')).toMatchObject([{ quantity: 3, input: true }])
  const { id: materialId } = await sandbox.row('materials', { number: 'M-1004' })
  expect(await sandbox.rows('demands', { materialId, qty: 3 })).toHaveLength(1)
  expect(await sandbox.rows('materialReturns', { materialId, qty: 3 })).toHaveLength(1)
})

test('lines of a price list give way to another type only after a question', async () => {
  const page = await openFor(pump, addMaterials)
  await tap(page, '价目表')
  await tap(page, '添加价目表内容')
  await tap(sheet(page), '轴承（含安装）', 'checkbox')
  await tap(sheet(page), '协议价目表')
  expect(await sheet(page).getByRole('checkbox').count()).toBe(2)
  await pick(page, '油滤芯')
  // One line is the row ticked before the switch to 协议价目表, the other comes from pick, so a tick
  // has to survive a change of list.
  expect(await lines(page).count()).toBe(2)

  await tap(page, '重新选择')
  await tap(page, '班组库领用')
  await tap(page.getByRole('alertdialog'), '取消')
  await tap(page, '价目表')
  expect(await lines(page).count()).toBe(2)

  await tap(page, '重新选择')
  await tap(page, '班组库领用')
  await confirm(page, '物料来源控制策略将变化，需要重新选择物料')
  await tap(page, '添加库存编码物料')
  await pick(page, '骨架油封')
  await tap(page, '确认提交')
  await confirm(page, '请填写用途')
  await choose(lines(page), '用途', '抢修')
  await tap(page, '确认提交')
  expect((await sandbox.rows('demands')).at(-1)!.fields).toMatchObject({ tova_ext_use: '抢修' })
})

test('two rework parts that replace others keep their own choices', async () => {
  const page = await openFor('液压机更换密封件', addMaterials)
  await tap(page, '返修件换装')
  await tap(page, '选择返修件')
  await tap(sheet(page), '修复柱塞泵', 'checkbox')
  await tap(sheet(page), '修复电机', 'checkbox')
  await tap(sheet(page), '确认提交')

  // Locators are resolved anew at each use, so these two keep pointing at the outer lines while
  // the contents of the lines change.
  const [first, second] = [lines(page).first(), lines(page).last()]
  for (const [line, asset, storeroom] of [
    [first, '主油泵', '旧件回收库'],
    [second, '主电机', '机修班组库'],
  ] as const) {
    await tap(line, '节点')
    await tap(sheet(page), asset, 'radio')
    await tap(sheet(page), '更换')
    await choose(line, '原设备处理方式', '退回仓库')
    await choose(line, '换下设备入库库房', storeroom)
  }
  await choose(first, '换下设备入库仓位', '待修区')
  // The loop gave this line a storeroom. With 留在现场 that storeroom must be dropped again, so its
  // body carries warehouseId null, while the first line keeps its locator.
  await choose(second, '原设备处理方式', '留在现场')
  await choose(second, '换下设备状态', '待报废')
  await tap(page, '确认提交')

  const locator = await sandbox.row('locators', { number: 'R-01' })
  expect(await sandbox.sent('PostReworkPartSaveApi')).toMatchObject([
    {
      0: { rwType: 'REPLACE', rpAssetHandle: 'INV', locationId: locator.id, targetStatusId: '' },
      1: { rwType: 'REPLACE', rpAssetHandle: 'NONE', warehouseId: null, targetStatusId: expect.stringMatching(/\d/) },
    },
  ])
})

test('a built-in part finds its node for the return, and a new one gets its serial number from the server', async () => {
  const page = await openFor('液压机更换密封件', addMaterials, { entryCode: 'addReturnBtn' })
  await tap(page, '返修件送修')
  await tap(page, '选择返修件')
  await tap(sheet(page), '主电机', 'checkbox')
  await tap(sheet(page), '确认提交')

  await tap(page, '新增返修件')
  const part = lines(page).last()
  await part.getByLabel('返修件').fill('备用泵')
  await choose(part, '序列号规则', '按编码规则生成')
  await tap(part, /^物料/)
  await sheet(page).getByText('柱塞泵').tap()
  await tap(part, '退回仓库')
  await tap(sheet(page), '机修班组库')
  await tap(page, '确认提交')

  // The test never picks a node or an asset to replace for the motor. Both ids must come from the
  // asset's own record, with its parentId as the node.
  const motor = await sandbox.row('assets', { number: 'A-1003' })
  expect(await sandbox.sent('postReworkPartReturn')).toMatchObject([
    {
      0: { rwType: 'REPLACE', replaceAssetId: motor.id, parentAssetId: motor.parentId, rpAssetHandle: 'INV' },
      1: { name: '备用泵', serialRule: 'SNUMBER', serialNumber: expect.stringMatching(/^SN/) },
    },
  ])
})
