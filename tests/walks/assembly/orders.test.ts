/*
 * Walks the ways an assembly order is created, ended and deleted: from a material, with a new
 * serial number, and from an asset of the tree. Where a case depends on data, the test first
 * changes rows of the sandbox, then taps through the app and compares requests, lists and tables.
 * The user matters as well, since a technician is not offered the end of an order.
 */
import { expect, test } from 'vitest'
import { names, openList, row } from '../lists/steps'
import { front, lastSent, onPage, refusal } from '../steps'
import { atRest, openApp, sandbox } from '../support'
import { answer, listPage, markOf, openSeeded, orderPage, seeded, tap } from './steps'

/**
 * Leads from the list to the open choice of equipment or part; the caller goes on by picking a
 * material.
 */
const byHand = async () => {
  const page = await openList(listPage, { as: 'tech' })
  await page.getByRole('button', { name: 'plus' }).tap()
  await tap(page, '手工填写')
  await onPage(page, 'view/assemble-wo')
  await tap(page, '部件')
  await tap(page, '设备/部件')
  return page
}

test('A material with one serial number becomes an order at once, and the arrow then leads home', async () => {
  const motor = await sandbox.row('materials', { number: 'M-3003' })
  const [unit, ...others] = await sandbox.rows('serials', { materialId: motor.id })
  // Moves the other serial numbers to another material, so the motor is left with one and the app
  // has nothing to ask.
  for (const { id } of others) await sandbox.change('serials', { id }, { materialId: '0' })
  const page = await byHand()
  await page.getByPlaceholder('按名称/编码搜索').fill('电机')
  await tap(page, '三相电机')
  await answer(page, '创建成功')
  expect(await lastSent('GetMaterialInfoLikeApi')).toEqual({ page: '0', pageSize: '20', keyword: '电机' })
  expect(await sandbox.sent('PutAssemblyWorkOrderApi')).toMatchObject([{ materialId: motor.id, keyword: unit!.number }])
  expect(await markOf(page, '前轴承').innerText()).toBe('未安装')
  await front(page).getByRole('button', { name: 'back' }).tap()
  await onPage(page, 'main')
})

test('A serial number that nobody knows is created with the order, and outlasts a refusal', async () => {
  const page = await byHand()
  await sandbox.rules(refusal('PutAssemblyWorkOrderApi', '稍后再试'))
  await tap(page, '压力变送器')
  await page.getByRole('dialog', { name: '序列号' }).getByRole('textbox').fill('新/7')
  await tap(page, '添加序列号')
  await answer(page, '稍后再试')
  // The refused form must still hold the material and the new number, so the second attempt needs
  // no typing.
  for (const text of ['压力变送器', '新/7']) await front(page).locator('.edit-line', { hasText: text }).waitFor()
  await tap(page, '确认提交')
  await answer(page, '创建成功')
  expect(await lastSent('PutAssemblyWorkOrderApi')).toMatchObject({ needCreateSn: '新/7' })
  await front(page).getByText('新/7').waitFor()
})

test('Only a planner of the work centre ends an order, which then stands among the ended ones', async () => {
  expect(await (await openSeeded()).getByText('结束工单').count()).toBe(0)

  const { id: workCentreId } = await sandbox.row('workCentres', { number: 'WC-ME' })
  // In this work centre the order can be ended by the user of openList.
  await sandbox.change('workOrders', { name: seeded }, { workCentreId })
  const page = await openList(listPage)
  await page.getByRole('button', { name: '反向排序' }).tap()
  expect(await lastSent('getGoingAssembleWorkPage')).toMatchObject({ orderField: 'name', orderDirection: 'ASC' })
  await row(page, seeded).tap()
  await tap(page, '结束工单')
  await answer(page, '是否结束该工单')
  await answer(page, '工单已结束')
  expect(await names(page)).not.toContain(seeded)
  await page.locator('.head.status').tap()
  await tap(page, '已结束')
  await row(page, seeded).tap()
  // Wait for the tree before counting: a page that has not loaded would also give 0 buttons.
  await markOf(page, '前轴承').waitFor()
  expect(
    await front(page)
      .getByText(/手动添加|结束工单|删除工单/)
      .count(),
  ).toBe(0)
})

test('A planner creates an order for an asset of the tree and deletes it again', async () => {
  const { page } = await openApp({ as: 'manager', at: orderPage })
  for (const text of ['设备/部件', '办公楼', '一层大厅']) await tap(page, text)
  await page.getByRole('dialog').getByText('客梯').first().tap()
  await atRest(page)
  await page
    .getByRole('button', { name: /确定|继续创建/ })
    .last()
    .tap()
  await answer(page, '创建成功')
  await tap(page, '删除工单')
  await answer(page, '是否删除该工单')
  // The app is back on the main page before the last message is answered.
  await onPage(page, 'main')
  await answer(page, '工单已删除')
  // The message alone does not prove the deletion, so the table is read too.
  expect(await sandbox.rows('workOrders', { name: '客梯装配' })).toEqual([])
})
