/*
 * Walks through accounts and contacts in the sales edition, filling the forms as a user would, and
 * then compares the request sent, the row left in the sandbox or the text on the page.
 * `saveAndRead` is given the message a save should bring, so some forms are filled bit by bit to
 * meet one refusal after another. `refuseOnce` comes just before the step whose request should
 * fail.
 */
import { expect, test } from 'vitest'
import { turn } from '../customers/steps'
import { front, lastSent, onPage } from '../steps'
import { inSalesEdition, sandbox } from '../support'
import { choose, dismiss, press, refuseOnce, saveAndRead, start, tap, text, type } from './steps'

inSalesEdition()

test('A new account, and a second main address', async () => {
  const page = await start('accounts/account-list')
  await press(page, 'plus')
  await type(page, '客户名称', '东湾纸业')
  // Each save stops at the next thing lacking: first the region, then the contact's name, and the
  // third goes through.
  await saveAndRead(page, '请选择省/市')
  await turn(page, '省/市/区')
  await saveAndRead(page, '请输入联系人姓名')
  const contact = { 姓名: '高远', 部门: '设备部', 职务: '经理', 联系电话: '13900001234', 电子邮箱: 'gao@example.com' }
  for (const [label, value] of Object.entries(contact)) await front(page).getByLabel(label).first().fill(value)
  await saveAndRead(page, '保存成功')
  await onPage(page, 'account-detail')
  expect((await sandbox.rows('customers')).at(-1)).toMatchObject({ status: 'C' })

  await tap(page, '添加地址')
  await front(page).getByLabel('设置为主地址').tap()
  await turn(page, '省/市/区')
  await type(page, '详细地址', '码头路 2 号')
  await tap(page, '添加')
  await text(page, '码头路 2 号').waitFor()
  // Marking the new address as the main one has to take the mark from the first, so that one main
  // address is left.
  expect(await lastSent('saveCustomerInfo')).toMatchObject({ addresses: [{ mainFlag: false }, { mainFlag: true }] })

  await page.goBack()
  await onPage(page, 'account-list')
})

test('Who has typed is asked on every way out; Cancel takes a change of a stored account back unasked', async () => {
  const page = await start('accounts/account-list')
  await press(page, 'plus')
  await page.goBack()
  await onPage(page, 'account-list')

  await press(page, 'plus')
  await type(page, '客户名称', '东湾纸业')
  const question = page.getByRole('alertdialog')
  // Escape turns the question down and keeps the form open, so the next way out starts from the
  // same input. Comparing the whole list also shows that one dialog stands there, not several.
  for (const leave of [() => page.goBack(), () => press(page, 'back'), () => tap(page, '取消')]) {
    await leave()
    expect(await question.allInnerTexts()).toEqual([expect.stringContaining('当前输入的内容将不会被保存')])
    await page.keyboard.press('Escape')
  }
  await page.goBack()
  await question.getByText('确定').tap()
  await onPage(page, 'account-list')

  await tap(page, '晨湖物流有限公司')
  await press(page, 'pencil')
  await type(page, '客户简称', '晨湖')
  await tap(page, '取消')
  await onPage(page, 'account-detail')
})

test('An account keeps its extra values when their definitions do not come', async () => {
  const { id } = await sandbox.row('customers', { shortName: '晨湖机械' })
  const page = await start('accounts/account-detail', { accountId: id })
  await press(page, 'pencil')
  await choose(page, '所属行业', '医药')
  await saveAndRead(page, '保存成功')

  // From here the form opens without the definitions of the extra fields; the industry saved above
  // must still survive a save of another field.
  await refuseOnce('GetExtFeildByFormApi')
  await press(page, 'pencil')
  await dismiss(page, '记录被锁定')
  await type(page, '客户简称', '晨湖')
  await saveAndRead(page, '保存成功')
  await text(page, '晨湖').waitFor()
  await text(page, '医药').waitFor()
})

test('Opened from a task, the page gives the work order another customer', async () => {
  const order = await sandbox.row('workOrders', { name: '新风机组安装' })
  const task = await sandbox.row('tasks', { woId: order.id })
  const page = await start(
    'accounts/account-detail',
    { accountId: order.customerId, fromWoopId: task.id },
    { as: 'manager' },
  )
  await choose(page, '重新选择', '晨湖物流有限公司')
  const { id } = await sandbox.row('customers', { shortName: '晨湖物流' })
  expect(await sandbox.row('workOrders', { id: order.id })).toMatchObject({ customerId: id })
})

test('A contact is linked to an offered account until another name is typed', async () => {
  const page = await start('contacts/contact-list')
  await press(page, 'plus')
  for (const [label, value] of Object.entries({ 姓名: '高远', 部门: '设备部', 联系电话: '139' }))
    await type(page, label, value)
  // No mail address has been typed yet, and that is refused as a wrong format.
  await saveAndRead(page, '邮箱格式不符合要求')
  await type(page, '电子邮箱', 'gao@example.com')
  await type(page, '客户', '白石食')
  await tap(page, '白石食品有限公司')
  // The refused save leaves the form open with the account linked, so the same contact can be sent
  // again under another name. Both requests are recorded, and the first still has the id.
  await refuseOnce('postContactManSaveOne')
  await saveAndRead(page, '记录被锁定')
  await type(page, '客户', '白石食品二厂')
  await press(page, 'check')
  await onPage(page, 'contact-list')
  const { id } = await sandbox.row('customers', { shortName: '白石食品' })
  expect(await sandbox.sent('postContactManSaveOne')).toMatchObject([
    { customerId: id },
    { customerId: null, customerName: '白石食品二厂' },
  ])
})

test("A contact's account is replaced by a typed name, and removed", async () => {
  const { id } = (await sandbox.rows('contactMen'))[0]!
  const page = await start('contacts/contact-detail', { contactId: id })
  for (const name of ['白石食品二厂', '']) {
    await press(page, 'pencil')
    await type(page, '客户', name)
    await press(page, 'check')
    await onPage(page, 'contact-detail')
    // The stored row has the string '0' for no linked account, where the request in the test above
    // carries null.
    expect(await sandbox.row('contactMen', { id })).toMatchObject({ customerId: '0', customerName: name })
  }
})
