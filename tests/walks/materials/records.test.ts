/*
 * Opens single material records of a task, such as demands, issues, returns and requisitions, and
 * carries each through change, cancellation or a failed request. The ids are looked up by material
 * number just before the page opens, and afterwards the tables or the stock are read again to see
 * what was really stored. Several actions consist of more than one request, so the tests also
 * check what stays done when a later one fails. The page's messages are dealt with in the order in
 * which they appear.
 */
import { expect, test } from 'vitest'
import { refusal } from '../steps'
import { sandbox } from '../support'
import { confirm, openFor, pick, pump, row, stockOf, tap, type } from './steps'

const lineOf = async <Table extends 'demands' | 'issues' | 'materialReturns'>(table: Table, number: string) => {
  const material = await sandbox.row('materials', { number })
  // Gives the first line of the material. The `!` only quiets the type checker: when there is no
  // such line the result is undefined, which the cancellation test relies on.
  return (await sandbox.rows(table)).find(({ materialId }) => materialId === material.id)!
}

const openDemand = async (task: string, number: string) =>
  openFor(task, 'task-operation/material-demand', { woMaterialId: (await lineOf('demands', number)).id })

test('a demand that is partly issued cannot be cancelled, and gets the rest from the van', async () => {
  const page = await openDemand(pump, 'M-1001')
  await tap(page, '取消需求')
  await confirm(page, '物料已被投入不允许取消')

  // The 7 is only typed, not saved. It has to stay in its field through the issue from the van,
  // until 保存 stores it at the end.
  await type(page.getByLabel('需要数量'), '7')
  await tap(page, '打开随身库')
  await tap(page, '深沟球轴承', 'radio')
  expect(await page.locator('.number-box input').inputValue()).toBe('3')
  await tap(page, '确认提交')
  await confirm(page, '已提交')
  // The 3 from the van come on top of the 2 issued before, which makes 5.
  expect(await row(page, '已投入数量').innerText()).toContain('5 个')
  expect(await stockOf('M-1001', 'VAN-01')).toBe(3)

  await tap(page, '保存')
  await confirm(page, '保存成功')
  expect((await lineOf('demands', 'M-1001')).qty).toBe(7)
})

test('an issue whose answer is lost shows on its demand, which can do without a side list', async () => {
  // The side list fails each time, so the page has to do without it. The issue loses its answer
  // once, so the page cannot know the outcome and says that it may have been saved.
  await sandbox.rules({ path: 'getOnhandApi', status: 500 }, { path: 'SaveInvOutInfoApi', times: 1, lose: true })
  const page = await openDemand(pump, 'M-1001')
  await tap(page, '打开随身库')
  await tap(page, '深沟球轴承', 'radio')
  await tap(page, '确认提交')
  await confirm(page, '可能已经保存')
  await page.keyboard.press('Escape')
  // The 5 shows that the issue did arrive and that the demand was read again. Offering the van
  // once more would invite a second issue, so its button is gone.
  await expect.poll(() => row(page, '已投入数量').innerText()).toContain('5 个')
  expect(await page.getByRole('button', { name: '打开随身库' }).count()).toBe(0)
})

test('a cancellation that is tried again leaves out the bill that has gone', async () => {
  const page = await openDemand('冷却塔风机更换皮带', 'M-1007')
  await sandbox.rules(refusal('DeleteWoMaterialInput', '需求已锁定'))
  await tap(page, '取消需求')
  await confirm(page, '确认取消物料投入？')
  // Cancelling takes two steps. The requisition is deleted first, and when the demand is then
  // refused, the message tells which part is already done.
  await confirm(page, '已完成：取消领料申请')
  await confirm(page, '需求已锁定')
  await tap(page, '取消需求')
  await confirm(page, '确认取消物料投入？')
  // Two attempts, but one deletion of the requisition: the second try starts with the step that
  // failed. Deleting the bill again would ask for something that no longer exists.
  expect(await sandbox.sent('deleteMaterialreqbiInfo')).toHaveLength(1)
  expect(await lineOf('demands', 'M-1007')).toBeUndefined()
})

test('open lines become one requisition, whose chart opens', async () => {
  const page = await openFor(pump, 'task-operation/apply-picking', { woopAssetId: 'null' })
  await tap(page, '新增')
  await pick(page, '三角带')
  await tap(page, '全选', 'checkbox')
  // The lines are read again after it, and stay ticked.
  await sandbox.rules({ path: 'saveMaterialreqbiInfo', times: 1, status: 500 })
  await tap(page, '创建申请单')
  await confirm(page, '可能已经保存')
  // After an unclear outcome, a second submit is not sent at once. The user is warned and must
  // insist, as the first one might have been saved.
  await tap(page, '创建申请单')
  await tap(page, '仍要提交')
  const bill = (await sandbox.rows('requisitions')).at(-1)!
  // All three ticked lines are in the newest bill, each with its own quantity.
  expect(bill.lines.map(({ qty }) => qty)).toEqual([1, 4, 1])
  await page.getByRole('heading', { name: bill.number }).waitFor()

  await tap(page, '查看流程图')
  expect(await page.locator('iframe').getAttribute('src')).toContain(`tova_viewflowchartmobile?id=${bill.id}`)
})

test('a return request shows its application, and is cancelled by one tap', async () => {
  const { id, number } = await lineOf('materialReturns', 'M-1003')
  const page = await openFor(pump, 'task-operation/material-return', { materialReturnId: id })
  await tap(page, '退料申请单编号')
  await page.getByRole('heading', { name: number }).waitFor()
  await page.getByText('退料人 李伟').waitFor()
  await tap(page, 'back')
  await tap(page, '取消退回')
  // The success notice follows the tap directly; no question comes between, unlike when an issue
  // is deleted.
  await confirm(page, '取消成功')
  expect(await sandbox.rows('materialReturns', { id })).toEqual([])
})

test('a direct issue that is deleted is back in stock', async () => {
  const { id } = await lineOf('issues', 'M-2001')
  const page = await openFor(pump, 'task-operation/material-input', { woMaterialInputId: id })
  await tap(page, '删除')
  await confirm(page, '确定删除投料记录？')
  // The stock is read after the deletion and counts the returned pieces again.
  expect(await stockOf('M-2001', 'VAN-01')).toBe(7)
})

// The ids in these queries belong to no record. Each view has its own notice, and once that is
// dealt with the view closes by itself, which is seen by its back button leaving the page.
test.each([
  ['material-demand', { woMaterialId: '1' }, '物料需求不存在或已被取消'],
  ['materials-requisition', { woMaterialId: '1', type: 'materReqBill', billId: '2' }, '未查询到相应出库申请单'],
  ['onhand-materials', { woopId: '1' }, '任务不存在或已被删除'],
])('%s tells of a record that is gone, and closes', async (view, query, notice) => {
  const page = await openFor(pump, `task-operation/${view}`, query)
  await confirm(page, notice)
  await page.getByRole('button', { name: 'back' }).waitFor({ state: 'detached' })
})

test('a demand whose quantity is changed keeps the storeroom that somebody else has chosen meanwhile', async () => {
  const { id, storeroomId: before } = await lineOf('demands', 'M-1001')
  // Picks any storeroom but the present one, so that a change can be told from the old value.
  const storeroomId = (await sandbox.rows('storerooms')).find((room) => room.id !== before)!.id
  const page = await openDemand(pump, 'M-1001')
  await type(page.getByLabel('需要数量'), '7')
  // This happens after the page has read the demand, so the page still holds the old storeroom.
  // Saving must pass on the new quantity without writing that stale value back.
  await sandbox.change('demands', { id }, { storeroomId, locatorId: '' })
  await tap(page, '保存')
  await confirm(page, '保存成功')
  expect(await sandbox.row('demands', { id })).toMatchObject({ qty: 7, storeroomId })
})
