import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press } from '../steps'
import { atRest, sandbox } from '../support'
import { field, front, openForm, saves, sourceOf, textOf, turnTo } from './form'
import { fillContact, openRequestForm } from './request-form'

const chooseCustomer = async (page: Page, number: string) => {
  const { name, contacts, addresses } = await sandbox.row('customers', { number })
  await field(page, 'customer').tap()
  const picker = page.getByRole('dialog')
  await picker.getByText(name.zh_CN, { exact: true }).tap()
  await picker.getByRole('button', { name: /^确/ }).tap()
  await atRest(page)
  return { ...contacts[0]!, address: addresses[0]!.address }
}

test('A customer brings contact and address in place of those of the last one; a caller and a floor that were typed stay', async () => {
  const page = await openRequestForm()
  await press(page, (await sandbox.row('sites', { number: 'S1' })).name.zh_CN, '故障报修')
  const [name, phone, floor] = ['联系人', '联系电话', '楼层/位置明细'].map((label) =>
    front(page).getByLabel(label, { exact: true }),
  ) as [Locator, Locator, Locator]
  const contact = async () => [await name.inputValue(), await phone.inputValue()]
  await floor.fill('二楼')
  const first = await chooseCustomer(page, 'C0002')
  await phone.fill('13700000009')
  await chooseCustomer(page, 'C0002')
  expect(await contact()).toEqual([first.contactName, '13700000009'])
  const { contactName, contactPhone, address } = await chooseCustomer(page, 'C0004')
  expect(await contact()).toEqual([contactName, contactPhone])
  expect(await textOf(field(page, 'address'))).toContain(address)
  expect(await floor.inputValue()).toBe('二楼')

  await fillContact(page)
  await chooseCustomer(page, 'C0002')
  expect(await contact()).toEqual(['钱工', '13700000001'])
  await page.getByRole('group', { name: '类型' }).getByText('重新选择').tap()
  await press(page, '搬迁安装', '机械')
  expect(await contact()).toEqual(['钱工', '13700000001'])
})

test('An order goes to the region and the street that were typed, whichever customer is chosen afterwards', async () => {
  const page = await openForm({ sourceData: await sourceOf('INSTALL') })
  await page.getByText('所在地区').tap()
  await turnTo(page, ['中国', '浙江省', '宁波市'])
  await page.getByLabel('详细地址').fill('港口路 1 号')
  await chooseCustomer(page, 'C0002')
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  expect(await saves()).toMatchObject([{ city: '宁波市', addressName: '港口路 1 号', customerAddId: null }])
})
