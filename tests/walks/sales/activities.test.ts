/*
 * Walks through sales activities: who leads them, what they relate to, their text and their costs.
 * Apart from the first test, each works on the one activity named in `call`, opens it through
 * `openCall`, and compares what was sent, stored or shown.
 */
import { expect, test } from 'vitest'
import { front, lastSent, onPage } from '../steps'
import { atRest, inSalesEdition, sandbox } from '../support'
import { choose, dismiss, openLead, press, refuseOnce, saveAndRead, start, tap, text, type } from './steps'

inSalesEdition()

const call = { name: '电话确认远岭物流设备清单' }
/**
 * The id is looked up at each call. Changes to the sandbox have to be made before, so that the
 * page reads them when it opens.
 */
const openCall = async () => start('actions/action-detail', { actionId: (await sandbox.row('marketings', call)).id })

test('An activity on a lead is led by one of its sales team', async () => {
  const page = await openLead()
  await tap(page, '添加活动', '拜访')
  await type(page, '活动名称', '现场勘查')
  await saveAndRead(page, '请选择负责人')
  await tap(page, '负责人*')
  expect(await front(page).getByRole('radio').allInnerTexts()).toEqual(['陈静', '孙悦'])
  await tap(page, '陈静', '确认提交')
  await choose(page, '责任部门', '销售部')
  await saveAndRead(page, '保存成功')
  await onPage(page, 'lead-detail')
  await text(page, /进行活动: 现场勘查/).waitFor()
  expect(await lastSent('postMarketingSave')).toMatchObject({ creatorName: '孙悦' })
})

test("A lead on the picker's third page stays related, and every object keeps its kind", async () => {
  const last = (await sandbox.rows('leads')).at(-1)!
  await sandbox.change('marketings', call, {
    marketingBus: [{ businessType: 'tova_leads', businessId: last.id, mainBusiness: true }],
  })
  const page = await openCall()
  await press(page, 'pencil')
  await tap(page, '修改关联对象')
  // The picker has not loaded the related lead yet, so its choice must be kept without a checkbox
  // to show it. That is why the button below counts 2: this lead and the opportunity just picked.
  expect(await front(page).getByRole('checkbox').filter({ hasText: last.name }).count()).toBe(0)
  await tap(page, '商机', '远岭物流三年维保合同', '客户', '确定(2)')
  await front(page).getByRole('button', { name: 'more' }).last().tap()
  await page.getByText('设为主要对象').tap()
  await atRest(page)
  await saveAndRead(page, '保存成功')
  // The main mark moves to the opportunity, and each entry keeps its own `businessType` though the
  // picker was last on the customers.
  expect(await lastSent('postMarketingSave')).toMatchObject({
    marketingBus: [
      { businessType: 'tova_leads', businessId: last.id, mainBusiness: false },
      { businessType: 'tova_opportunities', mainBusiness: true },
    ],
  })
})

test('A description is formatted and runs nothing; an unreadable object locks nothing; no initials are saved', async () => {
  // Two probes, because a script put in through `innerHTML` would not run anyway, whereas the
  // picture's `onerror` would.
  await sandbox.change('marketings', call, {
    description: '<b>带图纸</b><script>window.ran = 1</script><img src="x" onerror="window.ran = 1">',
  })
  await refuseOnce('getLeadOne')
  const page = await openCall()
  await dismiss(page, '记录被锁定')
  await front(page).locator('b', { hasText: '带图纸' }).waitFor()

  await tap(page, '增加参与人员', '王芳', '确定(1)', '追加反馈')
  await page.getByPlaceholder('在此输入...').fill('清单已收到')
  await tap(page, '确定')
  expect(await lastSent('postMarketingSave')).toMatchObject({
    feedback: '清单已收到',
    principalPicture: '',
    marketingPartis: [{ name: '王芳', picturefield: '' }],
  })
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)
})

test('The sales people of a lead that could not be read are read again', async () => {
  const page = await openCall()
  // Set up only once the activity is open, so the failure meets the form's reading of the lead and
  // the retry succeeds.
  await refuseOnce('getLeadOne')
  await press(page, 'pencil')
  await dismiss(page, '记录被锁定')
  await tap(page, '加载失败，点击重试', '负责人*')
  expect(await front(page).getByRole('radio').allInnerTexts()).toEqual(['孙悦', '陈静'])
})

test('An activity that is about a customer alone shows who is in charge, and has no budget without costs', async () => {
  const { id: businessId } = await sandbox.row('customers', { shortName: '晨湖机械' })
  // The customer stands alone here, without a lead whose sales team could be offered.
  const marketingBus = [{ businessType: 'tova_bd_customer_inh' as const, businessId, mainBusiness: true }]
  await sandbox.change('marketings', call, { cost: true, costBudget: 800, marketingBus })
  const page = await openCall()
  await press(page, 'pencil')
  await front(page).locator('.edit-line', { hasText: '负责人' }).getByText('孙悦').waitFor()
  // `cost` was set to true above, so this tap switches it off, and the budget of 800 must go with
  // it.
  await front(page).getByLabel('是否涉及费用').tap()
  await saveAndRead(page, '保存成功')
  expect(await sandbox.row('marketings', call)).toMatchObject({ cost: false, costBudget: '' })
})
