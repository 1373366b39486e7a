/*
 * Changes the parts of a lead in place on its detail page (status, products, sales team, contacts,
 * addresses) and checks what postLeadSave carries or what the row holds afterwards. Rules set on
 * the sandbox make a save refused, lose its answer or fail the reading after it, while
 * sandbox.change plays a colleague. They have to be set before the tap that causes the request.
 * Two helpers differ by their source: press takes an icon of the title bar, and answer is the
 * general press from the outer steps.
 */
import { expect, test } from 'vitest'
import { press as answer, front, lastSent, onPage } from '../steps'
import { atRest, inSalesEdition, sandbox } from '../support'
import { comeBack, dismiss, openLead, press, pumpLead, refuseOnce, tap, text, type } from './steps'

inSalesEdition()

test('A refused change stays out of the next save; the same products save nothing', async () => {
  const page = await openLead()
  // The refused status must not linger in the page's copy of the lead: the last save of this test
  // still carries FOLLOWING.
  await refuseOnce('postLeadSave')
  await tap(page, '暂时冻结')
  await dismiss(page, '记录被锁定')
  await text(page, '暂时冻结').waitFor()

  // The second tap on 泵 undoes the first, so the picker closes with the two products it opened
  // with. The count stays at 1, which is the refused request from above.
  await tap(page, '添加产品服务', '泵', '泵', '确定(2)')
  expect(await sandbox.sent('postLeadSave')).toHaveLength(1)

  await tap(page, '添加产品服务', '压缩机')
  await front(page).getByRole('button', { name: '已选' }).tap()
  await atRest(page)
  // With 压缩机 ticked there are three products; taking 年度维保 out of the list of chosen ones leaves
  // two, hence the 2 on the button.
  await front(page).getByRole('listitem').filter({ hasText: '年度维保' }).getByRole('button').tap()
  await tap(page, '确定(2)')
  expect(await lastSent('postLeadSave')).toMatchObject({
    statusCode: 'FOLLOWING',
    products: [{ productName: '泵' }, { productName: '压缩机' }],
  })
})

test('The sales team gains a member, and loses one although the lead is read again meanwhile', async () => {
  const page = await openLead()
  await tap(page, '添加销售成员', '王芳', '确认提交', '商务支持', '确定')
  await tap(page, /陈静\(技术支持\)/)
  // The lead is read again while 陈静 is open for editing. The deletion must still hit that member,
  // and 王芳, added just before, must stay.
  await comeBack(page)
  await tap(page, '删除', '确定')
  expect(await lastSent('postLeadSave')).toMatchObject({
    sales: [{ userName: '孙悦' }, { userName: '王芳', roleName: '商务支持' }],
  })
})

test('A contact typed into the picker outlasts a refusal, and is saved as the one main contact', async () => {
  const page = await openLead()
  await tap(page, '添加联系人', '添加新联系人')
  // The telephone number holds a blank and a hash on purpose of the link checked below: they must
  // become %20 and %23, since a bare hash would cut the number off as a fragment.
  const contact = {
    姓名: '高远',
    联系电话: '139 0000#1',
    电子邮箱: 'gao@example.com',
    联系人身份: '厂长',
    联系人部门: '厂办',
  }
  for (const [label, value] of Object.entries(contact)) await type(page, label, value)
  await refuseOnce('postLeadSave')
  await tap(page, '添加', '确定(2)')
  await dismiss(page, '记录被锁定')
  // The button still counts two after the refusal, so the typed contact is kept in the picker and
  // goes out again without being retyped. Its contId is null because the refused save has given it
  // no id.
  await tap(page, '确定(2)')
  expect(await lastSent('postLeadSave')).toMatchObject({
    contacts: [{ contId: null, contactName: '高远', mainContactFlag: true }, { mainContactFlag: false }],
  })
  expect(await front(page).getByRole('link', { name: '拨打电话' }).first().getAttribute('href')).toBe(
    'tel:139%200000%231',
  )
  await tap(page, '高远')
  await onPage(page, 'contact-detail')
  await text(page, pumpLead).waitFor()
})

test('An address is changed although the lead is read again meanwhile, and a refusal keeps its sheet', async () => {
  const page = await openLead()
  await tap(page, '(主地址)')
  await type(page, '详细地址', '码头路 2 号')
  // The new reading arrives while the sheet is open and must not overwrite the typed address.
  await comeBack(page)
  await refuseOnce('postLeadSave')
  await tap(page, '提交修改')
  await dismiss(page, '记录被锁定')
  // Works without typing again, which shows that the refusal left both the sheet and its text in
  // place.
  await tap(page, '提交修改')
  expect(await sandbox.row('leads', { name: pumpLead })).toMatchObject({
    addresses: [{ address: '码头路 2 号', mainFlag: true }],
  })
})

test('Products are searched by the button, and the ticks outlast the search', async () => {
  const page = await openLead()
  await tap(page, '添加产品服务')
  await type(page, '按名称搜索', '压缩')
  // Gives the page time to react to the typing. The list must still offer 泵 afterwards, as the
  // search starts with the button.
  await atRest(page)
  const offered = () => front(page).getByRole('checkbox').allInnerTexts()
  expect(await offered()).toContain('泵')
  await tap(page, '搜索')
  expect(await offered()).toEqual(['压缩机'])
  // The count of 3 includes two products that the search has hidden from view; their ticks have to
  // survive for all three to be stored.
  await tap(page, '压缩机', '确定(3)')
  expect((await sandbox.row('leads', { name: pumpLead })).products).toHaveLength(3)
})

/** The record as others have left it comes well. */
const readBeforeSaving = { path: 'getLeadOne', times: 1, delayMs: 1 }

test('After a save that could not be read again, the next one and the pencil build on what was stored', async () => {
  const page = await openLead()
  // The readings of the lead run in this order: the one before the save succeeds, the one after it
  // fails, the first pencil's fails, and the second pencil's succeeds. Hence the first pencil
  // opens no form and the second one does.
  await sandbox.rules(readBeforeSaving, { path: 'getLeadOne', times: 2, status: 502 })
  await tap(page, '暂时冻结')
  await page.getByText('已提交成功').waitFor()
  await press(page, 'pencil')
  expect(await page.locator('[data-path$="add-lead"]').count()).toBe(0)
  await press(page, 'pencil')
  await onPage(page, 'leads/add-lead')
  await press(page, 'check')
  await dismiss(page, '保存成功')
  const sent = await sandbox.sent('postLeadSave')
  // The form's save repeats the status of the first save. Had the form been built on the lead as
  // it was before that, the freeze would be undone here.
  expect(sent[1]).toMatchObject({ statusCode: sent[0]!.statusCode })
})

test('After such a save its lists are changed as they were stored', async () => {
  const page = await openLead()
  await sandbox.rules(readBeforeSaving, { path: 'getLeadOne', times: 1, status: 502 })
  await tap(page, '添加销售成员', '王芳', '确认提交', '商务支持', '确定')
  await page.getByText('已提交成功').waitFor()
  // The page could not read the lead after adding 王芳, yet the deletion has to start from the list
  // with that member in it, or the next save would drop the newcomer.
  await tap(page, /陈静\(技术支持\)/, '删除', '确定')
  expect(await lastSent('postLeadSave')).toMatchObject({ sales: [{ userName: '孙悦' }, { userName: '王芳' }] })

  // The earlier rules were used up by the previous save, so the same failure is set up again for
  // the address.
  await sandbox.rules(readBeforeSaving, { path: 'getLeadOne', times: 1, status: 502 })
  await tap(page, '(主地址)')
  await type(page, '详细地址', '码头路 2 号')
  await tap(page, '提交修改')
  await page.getByText('已提交成功').waitFor()
  // The first tap shows what was stored, the second edits it.
  await tap(page, '(主地址)', '(主地址)')
  expect(await front(page).getByLabel('详细地址', { exact: true }).last().inputValue()).toBe('码头路 2 号')
})

test('A tap on the page takes back nothing of a sheet whose answer was lost', async () => {
  const page = await openLead()
  await tap(page, '(主地址)')
  await type(page, '详细地址', '码头路 2 号')
  // The save's answer is lost and the reading that could settle the matter fails as well, so the
  // page can merely say that the change may have been stored.
  await sandbox.rules({ path: 'postLeadSave', times: 1, lose: true }, readBeforeSaving, {
    path: 'getLeadOne',
    times: 1,
    status: 502,
  })
  await tap(page, '提交修改')
  await page.getByText('可能已经保存').waitFor()
  await answer(page, '确定')
  // Leaves the sheet without sending it again. The following freeze must keep the new address, not
  // put back the one the page had before.
  await page.goBack()
  await tap(page, '暂时冻结')
  await answer(page, '仍要提交')
  expect(await sandbox.row('leads', { name: pumpLead })).toMatchObject({
    statusCode: 'HOLD',
    addresses: [{ address: '码头路 2 号' }],
  })
})

test('A product that is taken back after a lost answer is gone on the server, too', async () => {
  const page = await openLead()
  // Kept from before the change, as the row has to end with exactly these products.
  const { products } = await sandbox.row('leads', { name: pumpLead })
  await sandbox.rules({ path: 'postLeadSave', times: 1, lose: true }, readBeforeSaving, {
    path: 'getLeadOne',
    times: 1,
    status: 502,
  })
  await tap(page, '添加产品服务', '压缩机', '确定(3)')
  await answer(page, '确定')
  // Unticking 压缩机 brings the picker back to its first two products. Normally an unchanged choice
  // sends nothing, but after a lost answer the server may hold three, so this one has to be sent.
  await tap(page, '压缩机', '确定(2)')
  await answer(page, '仍要提交')
  expect(await sandbox.row('leads', { name: pumpLead })).toMatchObject({ products })
})

test('While a list of the lead is being changed, a colleague changes it too, and both are kept', async () => {
  const page = await openLead()
  const lead = await sandbox.row('leads', { name: pumpLead })
  // Writes straight to the stored row while a picker or sheet is open, so the page works on an
  // outdated copy. The values derive from the lead as it was at the start, which suffices because
  // each list is changed by the colleague once.
  const meanwhile = (set: Partial<typeof lead>) => sandbox.change('leads', { name: pumpLead }, set)

  await tap(page, '添加产品服务', '压缩机')
  // The colleague removes the first product while the user adds one. The row must end with the
  // former second product and the new one; sending the page's whole list would bring the first
  // back.
  await meanwhile({ products: lead.products.slice(1) })
  await tap(page, '确定(3)')

  await tap(page, '添加销售成员', '王芳', '确认提交', '商务支持')
  await meanwhile({ sales: lead.sales.slice(1) })
  await tap(page, '确定')

  await tap(page, '(主地址)')
  await type(page, '详细地址', '码头路 2 号')
  // The colleague's address goes in front, so the edited one moves from place 0 to place 1. An
  // edit applied by position would overwrite 东门仓库.
  await meanwhile({ addresses: [{ ...lead.addresses[0]!, mainFlag: false, address: '东门仓库' }, ...lead.addresses] })
  await tap(page, '提交修改')

  const men = await sandbox.rows('contactMen')
  // Someone not yet on the lead, taken from the end of the list to stay apart from the first
  // unticked row, which the user takes. The expected growth by two depends on these being
  // different people.
  const [other] = men.filter(({ id }) => lead.contacts.every((contact) => contact.id !== id)).reverse()
  await tap(page, '添加联系人')
  await front(page).locator('[role=checkbox][aria-checked=false]').first().tap()
  await meanwhile({ contacts: [...lead.contacts, { id: other!.id, main: false }] })
  await tap(page, /^确定\(/)

  const { products, sales, addresses, contacts } = await sandbox.row('leads', { name: pumpLead })
  expect(products).toMatchObject([lead.products[1]!, {}])
  expect(sales).toMatchObject([{ userId: lead.sales[1]!.userId }, {}])
  // Sorted because the order of the two addresses is not part of what is checked.
  expect(addresses.map(({ address }) => address).sort()).toEqual(['东门仓库', '码头路 2 号'])
  expect(contacts).toHaveLength(lead.contacts.length + 2)
  expect(contacts.filter(({ main }) => main)).toHaveLength(1)
})
