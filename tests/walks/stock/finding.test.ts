/*
 * Checks how stock and its papers are found: by a bare id, by words, and by filters and orders.
 * The first two tests look at what is listed, the last at the query that the server gets.
 */
import { expect, test } from 'vitest'
import { confirm, row, tap } from '../materials/steps'
import { lastSent, refusal, sheet } from '../steps'
import { sandbox } from '../support'
import { openAt, openInventory, shown, touch } from './steps'

test('a material opens by its id alone, with its name and its lots', async () => {
  const { id: materialId } = await sandbox.row('materials', { number: 'M-2002' })
  const page = await openAt('inventory/view/material-detail', { query: { materialId } })
  await page.getByText('液压油').waitFor()
  await tap(page, '二厂备件库')
  await page.getByText('HO-2403').waitFor()
})

test('a search that leaves one storeroom lists its stock, keeps what has come, and can be taken back', async () => {
  const page = await openAt('transfer/transfer-list', { as: 'both' })
  await tap(page, '库存量', 'tab')
  // Only one location of the storeroom is refused, and only once. The two rows of the rest must
  // therefore stay, and the retry must bring the list to four.
  const boot = await sandbox.row('locators', { number: 'V-02' })
  await sandbox.rules(refusal(`locationId=${boot.id}`, '货位盘点中'))
  await page.getByRole('textbox').fill('服务车')
  await tap(page, '搜索')
  await confirm(page, '货位盘点中')
  expect(await shown(page, '.material-row .name').allInnerTexts()).toEqual(['深沟球轴承', '熔断器'])
  await tap(page, /重试/)
  expect(await shown(page, '.material-row').count()).toBe(4)

  // New words replace the stock with the places they match, so a search that went straight into
  // one storeroom is no dead end.
  await page.getByRole('textbox').fill('赵强')
  await tap(page, '搜索')
  expect(await shown(page, '.place-row').count()).toBe(2)
})

test('filters and orders of demands and requisitions reach the server', async () => {
  const page = await openInventory()
  await tap(page, '筛选')
  await tap(sheet(page), '澄川一厂')
  await touch(row(sheet(page), '专业归类'))
  await touch(sheet(page).getByRole('radio').first())
  await tap(sheet(page), '确认提交')
  await sheet(page).getByRole('textbox').fill('WO')
  await tap(sheet(page), '确定')
  await tap(page, '排序')
  await tap(page, '最后更新时间')
  const anId = expect.stringMatching(/^\d+$/)
  // Ids are sent as strings of digits, and a filter left alone goes as null. The order is compared
  // literally, with both of its blanks.
  expect(await lastSent('getWoopAndMaterialsPage')).toMatchObject({
    siteId: anId,
    professionalClassId: anId,
    billno: 'WO',
    woTypeIds: null,
    orderList: ['WOOP_MODIFY_TIME  ASC'],
  })

  await tap(page, '申请', 'tab')
  await tap(page, '全部需求')
  await tap(page, '待领料的申请')
  await tap(page, '计划开始时间')
  expect(await lastSent('getMaterialreqbiPage')).toMatchObject({ billstatus: 'C', orderBys: 'createtime ASC' })
})
