/*
 * Fills in the form by which materials are requested for a task or returned from it, and checks
 * what is saved. A test opens the form, chooses issue or return, picks materials from a sheet and
 * then edits the lines that result. Saving may be held up by a question, a missing entry, an
 * approval or the server's refusal, and the lines must outlast each of these. The log of saves
 * shows whether anything was sent, and the sandbox's tables or the page show the outcome.
 */
import { expect, test } from 'vitest'
import { sheet } from '../steps'
import { done, sandbox } from '../support'
import { addMaterials, choose, confirm, lines, openFor, pick, pump, row, tap, type } from './steps'

type Saved = { materialDemandDTOList: Record<string, unknown>[]; participantIds?: string }

/**
 * Serves both as the server's answer and as the source of the text expected on the page.
 */
const refusal = { success: false, errorCode: 'fail', message: '仓库正在盘点' }

test('from the panel of a task to its new lines, past a doubt and a refusal', async () => {
  for (const type of await sandbox.rows('materialTypes')) {
    // The old controls are spread in first, so one setting per type changes and the others stay.
    // Inside this loop `type` is the row and hides the imported step of that name.
    const controls = type.number === '01' ? { tova_text_item: false } : { tova_base_type: 'RETURN' }
    await sandbox.change('materialTypes', { id: type.id }, { controls: { ...type.controls, ...controls } })
  }
  const page = await openFor(pump, 'task-detail')
  await tap(page, '添加物料投入')
  await sheet(page).getByText('骨架油封').waitFor()
  expect(await lines(page).count()).toBe(1)

  await pick(page, '骨架油封', '三角带', '液压软管')
  // The form already had one line. Picking three materials gives three lines and not four, so no
  // empty line is left over.
  expect(await lines(page).count()).toBe(3)
  const hose = lines(page).last().getByLabel('数量')
  await type(hose, '2.346')
  // Quantities are rounded to two decimals: 2.346 becomes 2.35.
  expect(await hose.inputValue()).toBe('2.35')

  await tap(page, '添加库存编码物料')
  // The belt is picked a second time on purpose. It gets a line of its own, the fourth, and causes
  // the question about equal materials on submitting.
  await pick(page, '三角带')
  // The refusal holds for one save. The question comes before the request, so the log has exactly
  // one save after both messages, and the four lines remain.
  await sandbox.rules({ path: 'postMaterialDemandSave', times: 1, answer: refusal })
  await tap(page, '确认提交')
  await confirm(page, '选择了两个相同的物料/备件，确认提交？')
  await confirm(page, refusal.message)
  expect(await lines(page).count()).toBe(4)
  expect(await sandbox.sent('postMaterialDemandSave')).toHaveLength(1)

  await tap(page, '确认提交')
  await confirm(page, '选择了两个相同的物料/备件，确认提交？')
  await lines(page).first().waitFor({ state: 'detached' })
  await page.getByText('液压软管').waitFor()
  const [first, second] = await sandbox.sent<Saved>('postMaterialDemandSave')
  // The second attempt must send just what the first did. A refusal may not alter quantities or
  // add to the lines.
  expect(second).toEqual(first)
  // The quantities go out as numbers, in the order of the lines, with the belt's two lines kept
  // apart and not summed.
  expect(second!.materialDemandDTOList.map(({ needQty }) => needQty)).toEqual([1, 1, 2.35, 1])
})

test('the storeroom follows the quantity, and a dear request asks who approves', async () => {
  const page = await openFor('液压机更换密封件', addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '机械密封')
  const quantity = lines(page).getByLabel('数量')
  // A function, because the text has to be read anew after each change of quantity. The first
  // storeroom stands for 1, another for 6, and for 30 none is proposed and the user has to choose.
  const storeroom = () => row(lines(page), '申请仓库').innerText()
  expect(await storeroom()).toContain('二厂备件库')
  await type(quantity, '6')
  expect(await storeroom()).toContain('机修班组库')
  await type(quantity, '30')
  expect(await storeroom()).toContain('请选择')

  // 0.2 is treated like a missing quantity, and the log shows that nothing was sent.
  await type(quantity, '0.2')
  await tap(page, '确认提交')
  await confirm(page, '请填写数量')
  expect(await sandbox.sent('postMaterialDemandSave')).toEqual([])

  await type(quantity, '15')
  await tap(page, '确认提交')
  // Cancelling the question about approval leaves the form usable, and the next submit asks again.
  await tap(sheet(page), '取消')
  await tap(page, '确认提交')
  await sheet(page).getByRole('button', { name: '确认提交' }).tap()
  await page.getByText('已提交审批').waitFor()
  const manager = await sandbox.row('people', { login: 'manager' })
  // The sheet was confirmed without choosing anybody, so the manager is proposed by the form. The
  // id is sent as plain text, not as a list.
  expect((await sandbox.sent<Saved>('postMaterialDemandSave')).at(-1)!.participantIds).toBe(manager.id)
})

test('a quantity that is no number is asked for, also once its sheet is closed over it', async () => {
  const page = await openFor(pump, addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await tap(sheet(page), '三角带', 'checkbox')
  // Opens the chosen materials in a sheet above the first. `quantity` is looked up at each use, so
  // it finds the field again after the sheet was closed and reopened.
  await tap(sheet(page), '已选')
  const quantity = sheet(page).getByLabel('数量')
  await type(quantity, '1.2.3')
  await tap(sheet(page), 'close')
  // Closing the sheet does not drop the bad quantity. The next step stops at it and shows the
  // field again, where 3 puts it right.
  await tap(sheet(page), '下一步')
  await page.getByText('请输入数字').waitFor()
  await type(quantity, '3')
  await tap(sheet(page), '确认提交')
  expect(await lines(page).getByLabel('数量').inputValue()).toBe('3')
})

test('a return names its storeroom, and a typed serial number', async () => {
  const page = await openFor(pump, addMaterials, { entryCode: 'addReturnBtn' })
  await tap(page, /^退料$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '压力变送器')
  // A return cannot be submitted until its storeroom is chosen; the button stays disabled instead
  // of asking afterwards.
  expect(await page.getByRole('button', { name: '确认提交' }).isDisabled()).toBe(true)
  await choose(lines(page), '退回仓库', '机修班组库')
  await tap(page, '输入序列号')
  expect(await sheet(page).getByRole('button', { name: '添加' }).isDisabled()).toBe(true)
  // The keys go to whatever has the focus, so this also proves that the field is focused when the
  // sheet opens. The "&" and the space must reach the saved return unchanged.
  await page.keyboard.type('A&B 7')
  await tap(sheet(page), '添加')
  await tap(page, '确认提交')
  expect((await sandbox.rows('materialReturns')).at(-1)).toMatchObject({
    qty: 1,
    serials: [{ id: '', number: 'A&B 7' }],
  })
})

test('in the newer stock module a line asks once for its serial numbers, and searches them itself', async () => {
  // `merge` changes this one field of the user's data and leaves the others as they are.
  await sandbox.rules({ path: 'getUserInfo', merge: { newInv: true } })
  const page = await openFor(pump, addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '压力变送器')
  await tap(lines(page), /^序列号/)
  const serials = sheet(page).getByRole('checkbox')
  expect(await serials.count()).toBeGreaterThan(1)

  await sheet(page).getByRole('textbox').fill('PT-16-1002')
  expect(await serials.allInnerTexts()).toEqual(['PT-16-1002'])
  const { inventoryId: itemId } = await sandbox.row('materials', { number: 'M-3001' })
  const { id: warehouseId } = await sandbox.row('storerooms', { number: 'WH-01' })
  // Checked after the search, so the single request shows that the numbers were narrowed on the
  // page without asking the server again.
  expect(await sandbox.sent('getSeqInfo')).toEqual([{ type: 'exist', itemId, warehouseId }])
})

test('a storeroom that comes with an empty list of locators is asked for them', async () => {
  const storeroom = await sandbox.row('storerooms', { number: 'WH-01' })
  const [locator] = await sandbox.rows('locators', { storeroomId: storeroom.id })
  const { id, number, name } = storeroom
  // The storeroom says that it uses locators but brings an empty list. The form must not read that
  // as having none: it has to ask for them, and the second tap finds one.
  const row = { id, number, name: name.zh_CN, isopenlocation: true, avbbaseqty: 0, wareLocationList: [] }
  await sandbox.rules({ path: 'getWarehouseList', answer: done({ data: [row], totalSize: 1 }) })
  const page = await openFor(pump, addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '骨架油封')
  await tap(lines(page), '申请仓库')
  // A regular expression finds the number within a longer label.
  await tap(sheet(page), new RegExp(number))
  await tap(sheet(page), new RegExp(locator!.number))
  expect(await lines(page).innerText()).toContain(locator!.number)
})

test('a user without work centres fills the form and opens a demand', async () => {
  // The list is null, not empty, so code that walks it without a check would fail. Both the form
  // and the demand page have to bear it, which is why a second page is opened below.
  await sandbox.rules({ path: 'getUserInfo', merge: { workcenters: null } })
  const page = await openFor(pump, addMaterials)
  await tap(page, /^领用$/)
  await tap(page, '添加库存编码物料')
  await pick(page, '骨架油封')
  expect(await lines(page).count()).toBe(1)

  const { id } = await sandbox.row('materials', { number: 'M-1001' })
  const demand = await sandbox.row('demands', { materialId: id })
  const other = await openFor(pump, 'task-operation/material-demand', { woMaterialId: demand.id })
  await other.getByLabel('需要数量').waitFor()
})
