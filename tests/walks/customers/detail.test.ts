/*
 * Changes a customer on its detail page, where each sheet saves the customer as a whole. The walks
 * therefore look at what else travels with a change: cancelled names, refused contacts, deleted
 * addresses or the work of another user. Most of them read the last request sent; the one with two
 * pages reads the stored row, because the outcome depends on both.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { sandbox } from '../support'
import { dismiss, field, start, tap, turn, wheels } from './steps'

const openDetail = async () => {
  const page = await start('Customer')
  await page.getByRole('radio', { name: '晨湖机械有限公司' }).tap()
  await tap(page, '查看详细')
  await page.getByText('详细信息').waitFor()
  return page
}

test('A cancelled name does not travel with an address, whose wheels hold the regions of its own country', async () => {
  const page = await openDetail()
  await tap(page, '编辑')
  await field(page, '客户名称').fill('改过的名字')
  await tap(page, '取消')
  await field(page, '客户名称').waitFor({ state: 'detached' })

  await tap(page, '添加地址')
  // Makes the new address the main one, so the two older ones must be sent with the flag off.
  await page.getByRole('switch').tap()
  await turn(page, '国家', '德国')
  // Turning to the state is enough: its city 莱比锡 follows. There is no district, which is sent as
  // '0'.
  await turn(page, '省/市/区', '萨克森州')
  await tap(page, '添加')
  await expect.poll(() => page.locator('.entry-line').first().innerText()).toBe('德国萨克森州莱比锡')
  expect(await sandbox.sent('saveCustomerInfo')).toMatchObject([
    {
      name: '晨湖机械有限公司',
      addresses: [{ mainFlag: false }, { mainFlag: false }, { mainFlag: true, districtId: '0' }],
    },
  ])

  await tap(page, '德国萨克森州莱比锡')
  await page.locator('.edit-line', { hasText: '省/市/区' }).tap()
  await wheels(page, '省/市/区').getByText('莱比锡').waitFor()
  // The wheels may show neither a province of another country nor a city of another state.
  expect(await wheels(page, '省/市/区').innerText()).not.toMatch(/江苏省|慕尼黑/)
})

test('A refused contact stays in its sheet and does not travel with the next change', async () => {
  const page = await openDetail()
  await tap(page, '添加联系人')
  await field(page, '姓名').fill('何川')
  await tap(page, '添加')
  await dismiss(page, '请输入联系人电话')
  await field(page, '联系电话').fill('13700000000')
  // Refuses one save with a message of the server; the next save is answered normally.
  await sandbox.rules({ path: 'saveCustomerInfo', times: 1, answer: { success: false, message: '客户已被锁定' } })
  await tap(page, '添加')
  await dismiss(page, '客户已被锁定')
  expect(await field(page, '姓名').inputValue()).toBe('何川')
  // Leaves the refused contact and deletes an address instead, which sends the whole customer
  // again.
  await tap(page, '取消', /仓库，从东门进入/, '删除', '确定')
  await page.getByText('仓库，从东门进入').waitFor({ state: 'detached' })
  expect(JSON.stringify((await sandbox.sent('saveCustomerInfo')).at(-1))).not.toContain('何川')
})

test('An organisation whose id is a number goes back as it came; an address without a country keeps its region', async () => {
  // Has a province and a city but no country, the case in which the form has to show 中国 without
  // losing the region.
  const address = { addressId: '7', provinceId: '3', provinceName: '江苏省', cityId: '4', cityName: '苏州市' }
  await sandbox.rules({ path: 'getCustomerInfo', merge: { businessOrgId: 1042, addresses: [address] } })
  const page = await openDetail()
  await tap(page, '江苏省苏州市')
  await page.getByText('中国', { exact: true }).last().waitFor()
  expect(await page.locator('.edit-line', { hasText: '省/市/区' }).last().innerText()).toContain('江苏省苏州市')
  await tap(page, '取消', '编辑')
  await field(page, '客户简称').fill('晨湖')
  await tap(page, '提交修改')
  // The pattern tells 1042 from '1042', so an id that became text on its way through the form
  // would fail.
  await expect.poll(() => sandbox.sent('saveCustomerInfo')).toMatchObject([{ businessOrgId: 1042, shortName: '晨湖' }])
})

test('A change whose answer was lost shows as the server has it, and the next change keeps it', async () => {
  const page = await openDetail()
  await sandbox.rules({ path: 'saveCustomerInfo', times: 1, lose: true })
  await tap(page, /仓库，从东门进入/, '删除', '确定')
  await page.getByText('可能已经保存').waitFor()
  await tap(page, '确定', '取消')
  // Nothing was reloaded by hand: the deletion did reach the server, and the page has to find that
  // out.
  await page.getByText('仓库，从东门进入').waitFor({ state: 'detached' })
  await tap(page, '添加联系人')
  await field(page, '姓名').fill('何川')
  await field(page, '联系电话').fill('13700000000')
  await tap(page, '添加', '仍要提交')
  await expect.poll(() => sandbox.sent('saveCustomerInfo')).toHaveLength(2)
  // The second save has to start from the customer without the address; an old copy would bring
  // the address back.
  expect(JSON.stringify((await sandbox.sent('saveCustomerInfo'))[1])).not.toContain('仓库，从东门进入')
})

test('Two people have one customer open, and the changes of both are kept', async () => {
  // Both pages are opened before either changes anything, so each starts from the same customer.
  const [one, other] = [await openDetail(), await openDetail()]
  const add = async (page: Page, name: string) => {
    await tap(page, '添加联系人')
    await field(page, '姓名').fill(name)
    await field(page, '联系电话').fill('13700000000')
    await tap(page, '添加')
    await page.getByText(name).waitFor()
  }
  await add(one, '何川')
  await add(other, '何山')

  // The edit sheet is opened before the other user deletes the address and submitted after it, so
  // it holds an outdated customer.
  await tap(one, '编辑')
  await field(one, '客户简称').fill('晨湖')
  await tap(other, /仓库，从东门进入/, '删除', '确定')
  await other.getByText('仓库，从东门进入').waitFor({ state: 'detached' })
  await tap(one, '提交修改')
  await dismiss(one, '保存成功')

  const { shortName, contacts, addresses } = await sandbox.row('customers', { number: 'C0001' })
  expect(shortName).toBe('晨湖')
  expect(contacts.map(({ contactName }) => contactName)).toEqual(expect.arrayContaining(['何川', '何山']))
  // The customer starts with two addresses. A second one here would mean that the late submit had
  // restored it.
  expect(addresses).toHaveLength(1)
})
