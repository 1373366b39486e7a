/*
 * Changes the customer or the type of a form that is partly filled, and checks which entries give
 * way. Proposals of a customer or a type may be replaced, while what was typed has to stay. The
 * tests therefore mix both kinds in one form and repeat the change. Each step builds on the values
 * left by the one before, so their order can't be altered.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { photo, pick } from '../capture/attachments'
import { tap } from '../materials/steps'
import { located, press, sheet } from '../steps'
import { atRest, sandbox } from '../support'
import { field, front, openForm, saves, sourceOf, textOf, turnTo } from './form'
import { fillContact, openRequestForm } from './request-form'

/**
 * Picks a customer and returns its first contact and address, which are the values the form is
 * expected to propose.
 */
const chooseCustomer = async (page: Page, number: string) => {
  const { name, contacts, addresses } = await sandbox.row('customers', { number })
  await field(page, 'customer').tap()
  const picker = page.getByRole('dialog')
  await picker.getByText(name.zh_CN, { exact: true }).tap()
  // The confirming button is found by its first character, so 确定 and 确认 both fit.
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
  // Typed over the customer's own phone. Choosing the same customer again leaves it alone, but
  // C0004 then replaces name and phone together.
  await phone.fill('13700000009')
  await chooseCustomer(page, 'C0002')
  expect(await contact()).toEqual([first.contactName, '13700000009'])
  const { contactName, contactPhone, address } = await chooseCustomer(page, 'C0004')
  expect(await contact()).toEqual([contactName, contactPhone])
  expect(await textOf(field(page, 'address'))).toContain(address)
  expect(await floor.inputValue()).toBe('二楼')

  // Now name and phone are both typed, and from here on neither another customer nor another type
  // may change them.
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
  // The typed address is sent as such; with customerAddId null it doesn't point to one of the
  // customer's addresses.
  expect(await saves()).toMatchObject([{ city: '宁波市', addressName: '港口路 1 号', customerAddId: null }])
})

test('Another type takes over what was entered, but no proposal of the last one, and asks before a photo goes', async () => {
  await sandbox.change('workOrderTypes', { number: 'MAINT' }, { rules: { professionalConfig: 'NOT_REQUIRED' } })
  const page = await openForm({}, located)
  const again = () => page.getByRole('group', { name: '类型' }).getByText('重新选择').tap()
  const description = front(page).getByLabel('详细描述')
  await press(page, (await sandbox.row('sites', { number: 'S1' })).name.zh_CN, '巡检', '机械')
  expect(await description.inputValue()).toBe('按巡检路线逐点检查')
  await again()
  await press(page, '故障维修')
  // The text proposed for 巡检 was never edited, so it goes with its type.
  expect(await description.inputValue()).toBe('')

  await description.fill('夜里漏水')
  await front(page).getByLabel('运行小时数').fill('1200')
  await page.getByText('费用归属项目').tap()
  await tap(sheet(page), '年度大修', 'radio')
  await tap(sheet(page), '确认提交')
  await again()
  // The same type is chosen once more, and the added field and the running hours must survive that
  // too.
  await press(page, '故障维修')
  expect(await front(page).getByLabel('运行小时数').inputValue()).toBe('1200')
  expect(await textOf(front(page).locator('.edit-line', { hasText: '费用归属项目' }))).toContain('年度大修')

  const photos = front(page).locator('.tova-attachment')
  // One upload fails, which leaves a tile marked 上传失败 in the form.
  await sandbox.rules({ path: 'uploadFile.do', times: 1, status: 500 })
  await pick(photos, await photo(page, 'leak.jpg'))
  await press(page, '确定')
  await again()
  // Cancelling the question keeps the form as it was, so the failed tile is still there to be
  // removed by hand.
  await press(page, '取消')
  const failed = photos.locator('.tile', { hasText: '上传失败' })
  await failed.getByRole('button').first().tap()
  await expect.poll(() => failed.count()).toBe(0)
  await again()
  await press(page, '确定', '巡检', '机械')
  // 巡检 would propose its own text again, but the description was typed and wins.
  expect(await description.inputValue()).toBe('夜里漏水')

  // A type that only may have a class has no fields, and what can't be seen is not sent.
  await again()
  await press(page, '计划保养', '存为草稿', '确定')
  await page.getByText('保存成功').waitFor()
  // The saves are searched as one string, so the text is found under whatever key it might have
  // been sent.
  expect(JSON.stringify(await saves())).not.toContain('夜里漏水')
})
