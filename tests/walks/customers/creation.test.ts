/*
 * Creates a customer in the picker, running into the checks for region and contact name on the
 * way, and compares the saved data with the answer to the opener.
 */
import { expect, test } from 'vitest'
import { answer } from '../steps'
import { sandbox } from '../support'
import { dismiss, field, start, tap, turn } from './steps'

test('A contact and an address typed into the form are saved as the main ones of a new customer', async () => {
  const page = await start('Customer')
  await tap(page, '新建')
  await field(page, '客户名称').fill('江畔造纸')
  await tap(page, '确认提交')
  await dismiss(page, '请选择省/市')
  // Two wheels are turned and the district follows by itself, as 北仑区 below shows.
  await turn(page, '省/市/区', '浙江省', '宁波市')
  await field(page, '详细地址').fill('港前路 1 号')
  await tap(page, '添加联系人')
  await dismiss(page, '请输入联系人姓名')
  await field(page, '姓名').fill('何川')
  await tap(page, '确认提交')
  await dismiss(page, '保存成功')

  expect(await sandbox.sent('saveCustomerInfo')).toMatchObject([
    {
      status: 'C',
      shortName: null,
      contacts: [{ contactName: '何川', contactPhone: null, mainContactFlag: true }],
      addresses: [
        { countryName: '中国', cityName: '宁波市', districtName: '北仑区', address: '港前路 1 号', mainFlag: true },
      ],
      extFieldList: [{ id: null }],
    },
  ])
  const { id } = (await sandbox.rows('customers')).at(-1)!
  expect((await answer(page)).customer).toEqual({ id, name: '江畔造纸', isNewCustomer: true })
  // Saving closes the form and the picker behind it.
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
})
