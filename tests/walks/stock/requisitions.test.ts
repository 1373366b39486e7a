/*
 * Follows a material from an open demand to a requisition, its cancellation, and what happens when
 * the save is refused or its answer is lost. The inventory page and the task page both lead to the
 * same form, whose body is read from saveMaterialreqbiInfo. Much of the checking concerns lists
 * that are already loaded: they have to learn of a change made elsewhere, without more requests
 * than needed.
 */
import { expect, test } from 'vitest'
import { confirm, openFor, pump, row, tap, type } from '../materials/steps'
import { sheet } from '../steps'
import { sandbox } from '../support'
import { press, openInventory, refresh, shown, touch } from './steps'

const demands = 'getWoopAndMaterialsPage'
const submit = '确认创建申请单'

test('the demands follow their window and filter, and only lines that wait can be ticked', async () => {
  const page = await openInventory({ timezone: 'America/New_York' })
  // `expect.anything()` matches neither null nor undefined, so this passes when the start time is
  // absent or null: at first no window applies.
  expect(await sandbox.sent(demands)).toEqual([
    expect.not.objectContaining({ woopSchedualedStartTime: expect.anything() }),
  ])
  const card = shown(page, '.demand-card', pump)
  await touch(card.locator('.material-row', { hasText: '深沟球轴承' }))
  // This line does not wait for stock, so the touch ticks nothing and the button stays disabled.
  expect(await page.getByRole('button', { name: '创建申请单' }).isDisabled()).toBe(true)
  await touch(card.locator('.material-row', { hasText: '机械密封' }))
  // With one of its lines ticked and others not, the box of the whole card is in between.
  expect(await card.getByRole('checkbox', { name: pump }).getAttribute('aria-checked')).toBe('mixed')
  await tap(page, '全选', 'checkbox')
  expect(await shown(page, '.material-row [aria-checked=true]').count()).toBe(await page.getByText('待出库').count())

  await tap(page, '筛选')
  await touch(sheet(page).getByRole('group', { name: '优先级' }).getByRole('button').first())
  await tap(sheet(page), '取消')
  expect(await shown(page, '.count').count()).toBe(0)

  // Monday for the user, and still Sunday for his phone.
  await page.clock.setFixedTime(new Date('2026-03-01T20:00:00Z'))
  await tap(page, '全部需求')
  await tap(page, '本周任务相关')
  // 20:00 UTC on 1 March 2026 is 15:00 on Sunday in New York, but already Monday the 2nd where
  // clocks are four or more hours ahead of UTC. The week must thus run from the 2nd to the 8th; by
  // the phone's zone it would end on the 1st. The null shows that the cancelled priority was not
  // kept.
  expect((await sandbox.sent(demands)).at(-1)).toMatchObject({
    woopSchedualedStartTime: '2026-03-02 00:00:00',
    woopSchedualedFinishTime: '2026-03-08 23:59:59',
    woPriorityIds: null,
  })
})

test('what a demand still lacks becomes a requisition, which both lists know at once, as they do when it is cancelled', async () => {
  const page = await openInventory()
  // Both tabs are loaded before anything is saved, so what they show later can only be right if
  // the save makes them read again.
  await tap(page, '申请', 'tab')
  await tap(page, '需求', 'tab')
  const hose = shown(page, '.demand-card', press).locator('.material-row', { hasText: '液压软管' })
  await touch(hose)
  await tap(page, '创建申请单')
  const quantity = page.getByRole('textbox', { name: '数量' })
  // The form proposes what is still lacking, and that is also the most it takes: 3 is fine, 4 is
  // refused.
  expect(await quantity.inputValue()).toBe('3')
  await quantity.fill('4')
  await quantity.blur()
  await page.getByText('超出最大数量').waitFor()
  expect(await page.getByRole('button', { name: submit }).isDisabled()).toBe(true)
  // The zero does not survive: the request below carries a quantity of 1.
  await type(quantity, '0')
  await tap(page, 'back')
  await page.getByText('当前输入的内容将不会被保存').waitFor()
  await tap(page, '取消')
  await tap(page, submit)
  expect(await sandbox.sent('saveMaterialreqbiInfo')).toMatchObject([{ siteId: null, materials: [{ qty: 1 }] }])
  await hose.getByText('已申请').waitFor()

  await tap(page, '申请', 'tab')
  const firstPage = { page: 0, size: 20, orderBys: 'createtime DESC' }
  // One request from the first visit and one after the save, both for the first page in the
  // default order.
  expect(await sandbox.sent('getMaterialreqbiPage')).toEqual([firstPage, firstPage])
  const bill = shown(page, '.requisition-card').first()
  await bill.getByText('液压软管').waitFor()
  expect(await bill.innerText()).toContain('未处理')
  await refresh(page)
  // One request at the opening and one after the save. The pull on the other tab must add none.
  expect(await sandbox.sent(demands)).toHaveLength(2)

  const { id, number, lines } = (await sandbox.rows('requisitions')).at(-1)!
  await tap(bill, '查看详情')
  await page.getByRole('heading', { name: number }).waitFor()
  await tap(page, 'back')
  const line = await openFor(press, 'task-operation/material-demand', { woMaterialId: lines[0]!.demandId })
  await line.getByText(number).waitFor()

  // Ticks another line before the cancellation, to see at the end that the renewed list keeps this
  // tick and does not tick the hose again.
  await tap(page, '需求', 'tab')
  await touch(shown(page, '.material-row.unrequested').first())
  await tap(page, '申请', 'tab')
  await tap(bill, '取消申请')
  await confirm(page, '确定取消领料申请？')
  await bill.getByText('已取消').waitFor()
  expect(await sandbox.sent('deleteMaterialreqbiInfo')).toEqual([{ id, lineIds: [lines[0]!.id], cancelAll: true }])

  await tap(page, '需求', 'tab')
  await hose.getByText('待出库').waitFor()
  expect(await shown(page, '.material-row [aria-checked=true]').count()).toBe(1)
})

test('a requisition whose answer was lost shows in the demands below, which offer it no second time', async () => {
  const page = await openInventory()
  const hose = shown(page, '.demand-card', press).locator('.material-row', { hasText: '液压软管' })
  await touch(hose)
  await tap(page, '创建申请单')
  // The server carries out the save and only the answer goes missing, as the demand's new state
  // below shows.
  await sandbox.rules({ path: 'saveMaterialreqbiInfo', times: 1, lose: true })
  await tap(page, submit)
  await confirm(page, '可能已经保存')
  await tap(page, 'back')
  await hose.getByText('已申请').waitFor()
  expect(await page.getByRole('button', { name: '创建申请单' }).isDisabled()).toBe(true)
})

test('the sheet of a task closes once its requisition is saved, whatever the task can show of it', async () => {
  const page = await openFor(press, 'task-detail')
  await touch(page.locator('.material-tab header button'))
  await touch(sheet(page).getByText('液压软管'))
  await touch(sheet(page).locator('footer button').last())
  // The task's material list fails for good, so the sheet must close on the strength of the save
  // alone.
  await sandbox.rules(
    { path: 'saveMaterialreqbiInfo', times: 1, delayMs: 1 },
    { path: 'GetWoMaterialList', status: 502 },
  )
  await tap(page, submit)
  await page.getByText('已提交成功').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('a task asks for a material with its type, storeroom and serials, and a refusal loses nothing', async () => {
  const page = await openFor(press, 'task-detail')
  await touch(page.locator('.material-tab header button'))
  await touch(sheet(page).getByText('压力变送器'))
  await touch(sheet(page).locator('footer button').last())

  await tap(page, '重新选择')
  await tap(page, '班组库领用')
  await touch(row(page, '申请仓库'))
  // The chosen type narrows the storerooms on offer: the central one is gone, the team's is there.
  expect(await sheet(page).getByText('中心备件库').count()).toBe(0)
  await tap(sheet(page), '机修班组库')
  await touch(row(page, '序列号'))
  await touch(sheet(page).getByRole('checkbox').first())
  await tap(sheet(page), '确认提交')
  // Two pieces are asked for and one serial is chosen, so the form is still incomplete.
  expect(await page.getByRole('button', { name: submit }).isDisabled()).toBe(true)
  await tap(page, '输入序列号')
  // A typed serial has no id and goes by its number alone; the slash, blanks and ampersand must
  // arrive unchanged.
  await type(sheet(page).getByRole('textbox'), 'PT/7 & 8')
  await tap(page, '添加')

  await sandbox.rules({ path: 'saveMaterialreqbiInfo', times: 1, answer: { success: false, message: '仓库盘点中' } })
  await tap(page, submit)
  await confirm(page, '仓库盘点中')
  await tap(page, submit)
  const [first, second] = await sandbox.sent('saveMaterialreqbiInfo')
  // Equal bodies prove that the refusal has cost none of the entries.
  expect(second).toEqual(first)
  expect(second).toMatchObject({
    siteId: expect.stringMatching(/^\d+$/),
    materials: [
      {
        qty: 2,
        warehouseId: (await sandbox.row('storerooms', { number: 'WH-03' })).id,
        serials: [{ serialId: expect.stringMatching(/^\d+$/) }, { serialId: '', number: 'PT/7 & 8' }],
      },
    ],
  })
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  await page.locator('.material-tab').getByText('压力变送器').waitFor()
})
