/*
 * Works an opportunity from its detail page: its progress, edit form, win analysis, status and
 * contacts. Tests find a record by name through openOpportunity, act on the page and check the
 * last postOpportunitySave or the stored row. Several cover values that the page adds, converts or
 * must leave out, so the expected request differs from what was typed or shown.
 */
import { expect, test } from 'vitest'
import { front, lastSent, onPage } from '../steps'
import { inSalesEdition, sandbox } from '../support'
import { choose, dismiss, openOpportunity, press, refuseOnce, saveAndRead, tap, text, type } from './steps'

inSalesEdition()

test('A probability off that of the stage demands its reason', async () => {
  const page = await openOpportunity('远岭物流三年维保合同')
  await tap(page, '更新商机进展')
  await choose(page, '当前阶段', /方案交流 \(30%\)/)
  // Typed as 50 and sent as 0.5, against the 0.3 of the chosen stage. It is this gap that makes
  // the form ask for a reason, and the detail page then shows 高于参考.
  await type(page, '预计成交概率', '50')
  await choose(page, '商机重要性', '战略')
  // Choosing 战略 settles the follow-up mark by itself: the switch is locked, and focusFollow goes
  // out as true though nobody tapped it.
  expect(await front(page).getByLabel('重点跟进').isDisabled()).toBe(true)
  await saveAndRead(page, '请输入偏差说明')
  await type(page, '偏差说明', '老客户')
  await saveAndRead(page, '保存成功')
  expect(await lastSent('postOpportunitySave')).toMatchObject({
    probability: 0.5,
    progressRate: 0.3,
    focusFollow: true,
    changeRate: 1,
  })
  await onPage(page, 'opportunitie-detail')
  await text(page, '高于参考').waitFor()
})

test('A budget is taken as people write it, and refused where it is no number', async () => {
  const name = '远岭物流三年维保合同'
  // A function, so that each call reads the stored value afresh: once after the refusal and once
  // after the save.
  const budget = async () => (await sandbox.row('opportunities', { name })).budget
  const page = await openOpportunity(name)
  await press(page, 'pencil')
  await type(page, '客户预算', '1.2.3')
  await press(page, 'check')
  await page.getByText('请输入数字').waitFor()
  // A refused text stays in the box for correction, and the stored budget keeps its 500,000.
  expect([await front(page).getByLabel('客户预算').inputValue(), await budget()]).toEqual(['1.2.3', 500_000])
  // The currency sign, the blank and the commas are dropped, which leaves 600000.
  await type(page, '客户预算', '¥ 600,000.00')
  await saveAndRead(page, '保存成功')
  expect(await budget()).toBe(600_000)
})

test('A won opportunity is analysed, and keeps a factor that is not offered', async () => {
  const name = '青禾食品循环水泵备件'
  const page = await openOpportunity(name)
  expect(await front(page).locator('.action-buttons').innerText()).toBe('赢单分析')
  await tap(page, '赢单分析', '确认提交')
  await dismiss(page, '请输入最终结果')
  await type(page, '最终结果', '已签约')
  await type(page, '分析说明', '现货')
  await tap(page, '服务及时', '确认提交')

  // The next list of factors offers 品牌 alone, so 服务及时 from the save before is no longer on offer.
  // Both must still be sent. The rule has to stand before the analysis is opened again, because
  // that is when the list is asked for.
  await sandbox.rules({
    path: 'getCommonDataList',
    times: 1,
    answer: { success: true, data: [{ id: '9', name: '品牌' }] },
  })
  await tap(page, '编辑赢单分析', '品牌', '确认提交')
  expect(await lastSent('postOpportunitySave')).toMatchObject({
    result: '已签约',
    successElementsDTOS: [{ name: '品牌' }, { name: '服务及时' }],
  })
})

test("The lead's activities show and are never saved; without them the page still works", async () => {
  const page = await openOpportunity('晨湖机械两台变频空压机')
  await text(page, /预防性维护研讨会/).waitFor()
  await tap(page, '暂时冻结')
  // An array in toMatchObject must match in length, so the seminar taken from the lead would fail
  // this check if it were sent along with the opportunity's own activity.
  expect(await lastSent('postOpportunitySave')).toMatchObject({
    tovaStatus: '1',
    salesActivity: [{ marketingsName: '拜访晨湖机械设备部' }],
  })

  await press(page, 'pencil')
  // Choosing the kind again empties the stage, so the save asks for it and the form is left
  // unsaved.
  await tap(page, '重新选择', '维保合同')
  await saveAndRead(page, '请选择所处阶段')
  // Refuses the lead that the detail page reads on return. The page must still be able to change
  // the status after that message.
  await refuseOnce('getLeadOne')
  await press(page, 'back')
  await dismiss(page, '记录被锁定')
  await tap(page, '终止')
  expect(await lastSent('postOpportunitySave')).toMatchObject({ tovaStatus: '2' })
})

test('A contact that is added leaves the main one that the user has chosen', async () => {
  const name = '晨湖机械两台变频空压机'
  const { id, contacts } = await sandbox.row('opportunities', { name })
  const [, chosen] = (await sandbox.rows('contactMen')).filter((man) => man.id !== contacts[0]!.id)
  // Moves the main mark to the second contact. A save that falls back on the first contact, or
  // favours the newest one, would then be caught.
  await sandbox.change(
    'opportunities',
    { id },
    {
      contacts: [
        { ...contacts[0]!, main: false },
        { id: chosen!.id, main: true },
      ],
    },
  )
  const page = await openOpportunity(name)
  await tap(page, '添加联系人')
  await front(page).locator('[role=checkbox][aria-checked=false]').first().tap()
  await tap(page, '确定(3)')
  const { concatMans } = (await lastSent('postOpportunitySave')) as {
    concatMans: { contactId: string; contactFlag: boolean }[]
  }
  // The one expected entry also fixes the number of main contacts at one.
  expect(concatMans.filter(({ contactFlag }) => contactFlag)).toMatchObject([{ contactId: chosen!.id }])
})

test('In a frame of the host the page has neither bar nor tabs', async () => {
  const page = await openOpportunity('海川船务压载泵出口', { hideHead: 'true' })
  // Shows that the page is filled before the count below, which would be 0 on a blank page as
  // well.
  await text(page, '美元: $42,000.00').waitFor()
  expect(await front(page).locator('.nav-bar, [role=tab]').count()).toBe(0)
})
