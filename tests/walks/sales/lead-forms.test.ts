/*
 * Drives the forms that enter a lead and turn a lead into an opportunity, and checks the messages
 * on screen along with what reaches the sandbox. A test opens its page with start or openLead,
 * fills lines by their labels and saves with saveAndRead, which also confirms the message. It then
 * reads the last request, the requests sent so far or the stored rows. Both tests that convert
 * through the form share fillOpportunity and use refuseOnce to make the lead's update fail between
 * two saves.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { turn } from '../customers/steps'
import { front, lastSent, onPage } from '../steps'
import { inSalesEdition, sandbox } from '../support'
import {
  dismiss,
  choose,
  openLead,
  pickDay,
  press,
  pumpLead,
  refuseOnce,
  saveAndRead,
  start,
  tap,
  text,
  type,
} from './steps'

inSalesEdition()

test('A new lead in a foreign currency, whose customer is called like it until he has a name of his own', async () => {
  const page = await start('leads/add-lead', { pageFun: 'ADD' })
  await saveAndRead(page, '请选择线索类型')
  await tap(page, '新客户')
  await type(page, '线索名称', '毛利')
  await type(page, '详细描述', '六台堆垛机')
  // The lead is renamed while the customer's line is still untouched, so the check below shows
  // that the customer follows a later edit too, not just the first one.
  await type(page, '线索名称', '毛利50%以上')
  await tap(page, '展会', '华东')
  expect(await front(page).getByLabel('客户名称').inputValue()).toBe('毛利50%以上')
  await type(page, '客户名称', '江南制药')
  // From here on the names must part: the request carries 江南制药 as customer although the lead ends
  // as 毛利60%以上.
  await type(page, '线索名称', '毛利60%以上')
  await choose(page, '客户行业', '医药')
  await choose(page, '预计采购方式', '询价')
  await choose(page, '人民币', '美元 ($)')
  // 1000 at a rate of 0.5 gives a budgetBase of 500, which the detail page shows as ￥500.00. The
  // save between amount and rate shows that a foreign amount is not accepted without a rate.
  await type(page, '预估成交金额', '1000')
  await saveAndRead(page, '请输入汇率')
  await type(page, '汇率', '0.5')
  await pickDay(page, '预计投标/商洽日期')
  await saveAndRead(page, '请选择省/市')
  await turn(page, '省/市/区')
  await saveAndRead(page, '保存成功')
  expect(await lastSent('postLeadSave')).toMatchObject({
    customer: '江南制药',
    ownerName: '孙悦',
    budgetBase: 500,
    addresses: [{ mainFlag: true, countryName: '中国', districId: expect.any(String) }],
  })

  await onPage(page, 'lead-detail')
  await text(page, '人民币: ￥500.00').waitFor()
  await text(page, '已过期').waitFor()
  await press(page, 'pencil')
  expect(await front(page).getByLabel('线索名称').inputValue()).toBe('毛利60%以上')
})

const fillOpportunity = async (page: Page) => {
  await tap(page, '证实为商机', '维保合同')
  await type(page, '项目内容（需求、标的）', '六台堆垛机')
  await choose(page, '客户', '远岭物流有限公司')
  await choose(page, '客户行业', '医药')
  await choose(page, '所处阶段', /方案交流 \(30%\)/)
  await choose(page, '预计采购方式', '询价')
  await pickDay(page, '预计投标/商洽日期')
  await type(page, '下一步关键行动', '报价')
}

test('A lead becomes one opportunity, although its own update is refused once, and keeps what others changed', async () => {
  const page = await openLead()
  await fillOpportunity(page)
  // A colleague's edit lands after the page has read the lead. The stored row must still hold it
  // at the end, so the conversion may not write back the older copy.
  await sandbox.change('leads', { name: pumpLead }, { sourceNote: '老客户介绍' })
  // The opportunity is stored before the lead's update is refused. The second save then has to
  // send the lead alone, which is why a single postOpportunitySave is expected after two saves.
  await refuseOnce('postLeadSave')
  await saveAndRead(page, '已完成：商机。再次提交时只发送其余内容。')
  await dismiss(page, '记录被锁定')
  await saveAndRead(page, '保存成功,返回线索页面')
  await onPage(page, 'lead-detail')
  await text(page, '已证实').waitFor()
  await text(page, '关联商机').waitFor()

  const { id, ownerId, contacts, sourceNote } = await sandbox.row('leads', { name: pumpLead })
  expect(sourceNote).toBe('老客户介绍')
  // Guards the comparison below, which would also hold if both lists of contacts were empty.
  expect(contacts).not.toEqual([])
  expect(await sandbox.sent('postOpportunitySave')).toHaveLength(1)
  expect(await sandbox.rows('opportunities', { leadId: id })).toMatchObject([{ name: pumpLead, ownerId, contacts }])
})

test('A contact that was typed is stored once, also when the form goes again with a change', async () => {
  const page = await openLead()
  await fillOpportunity(page)
  await tap(page, '添加联系人', '添加新联系人')
  // One value fills all five lines, and the stored person is later found by it as the name.
  for (const label of ['姓名', '联系电话', '电子邮箱', '联系人身份', '联系人部门'])
    await type(page, label, 'a@example.com')
  await tap(page, '添加', /^确定\(/)
  await refuseOnce('postLeadSave')
  await saveAndRead(page, '已完成：商机。再次提交时只发送其余内容。')
  await dismiss(page, '记录被锁定')
  // A change between the two saves makes the stored opportunity out of date, so it has to be sent
  // again. That must update the same row and link the same person: a second opportunity or a
  // second contact would show in the checks below.
  await type(page, '下一步关键行动', '再次报价')
  await saveAndRead(page, '保存成功,返回线索页面')

  const typed = await sandbox.rows('contactMen', { name: 'a@example.com' })
  expect(typed).toHaveLength(1)
  const [opportunity, ...others] = await sandbox.rows('opportunities', { name: pumpLead })
  expect(others).toEqual([])
  expect(opportunity).toMatchObject({ nextAction: '再次报价' })
  expect(opportunity!.contacts.filter(({ id }) => id === typed[0]!.id)).toHaveLength(1)
})

test('A lead that was left half converted only gets its status, and no second opportunity', async () => {
  const { id: leadId } = await sandbox.row('leads', { name: pumpLead })
  const [sold] = await sandbox.rows('opportunities')
  // Tying an existing opportunity to the lead gives the state after a conversion that stopped
  // before the lead's own update. One tap must then finish it, with no form to fill.
  await sandbox.change('opportunities', { id: sold!.id }, { leadId })
  const page = await openLead()
  await tap(page, '证实为商机')
  await text(page, '已证实').waitFor()
  expect(await lastSent('postLeadSave')).toMatchObject({ id: leadId, statusCode: 'QUALIFIED' })
  expect(await sandbox.rows('opportunities', { leadId })).toHaveLength(1)
})

test('A form without its record saves nothing', async () => {
  // A lone brace is not valid JSON, so the form gets no record to edit.
  const page = await start('leads/add-lead', { pageFun: 'EDIT', leadDetail: '{' })
  // Needed before the count below, which does not wait and would also be 0 on a page that is still
  // loading.
  await text(page, '重试').waitFor()
  expect(
    await front(page)
      .getByRole('button', { name: /check|确认提交/ })
      .count(),
  ).toBe(0)
})
