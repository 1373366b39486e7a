/*
 * Works the filters, tags and search of the lead and opportunity lists. Most tests compare the
 * query of the last page request with what was chosen, since that request shows which filters are
 * in force; others compare the names of the rows that remain. Panels are opened with openPanel and
 * their entries tapped by their words.
 */
import { expect, test } from 'vitest'
import { clock } from '../../../sandbox/data/values'
import { names, openPanel, row } from '../lists/steps'
import { front, holdBack, lastSent, onPage } from '../steps'
import { inSalesEdition, sandbox } from '../support'
import { press, pumpLead, start, tap, text } from './steps'

inSalesEdition()

test('Leads: status, tag and the mark of a change today', async () => {
  // Stamped with the present moment before the list is opened, so the mark is due on whatever day
  // the test runs.
  await sandbox.change('leads', { name: pumpLead }, { updateTime: clock(new Date()) })
  const page = await start('leads/lead-list')
  expect(await row(page, pumpLead).innerText()).toContain('今日更新')
  // Compared as a whole, so an extra filter such as a tag in the first request would fail here.
  expect(await lastSent('getLeadPage')).toEqual({
    oppStageCode: '',
    orderBy: 'modifytime desc',
    organizationId: '',
    ownerId: '',
    page: 0,
    size: 20,
  })

  await openPanel(page, 'status')
  await tap(page, '已证实跟进中', '与我相关')
  expect(await lastSent('getLeadPage')).toMatchObject({ oppStageCode: 'FOLLOWING', tag: 'RELATE' })
  expect(await names(page)).toEqual(['晨湖机械空压站节能改造'])
})

test('An owner outlasts Cancel, chips do not; removing all waits for the confirmation', async () => {
  const page = await start('leads/lead-list')
  await openPanel(page, 'more')
  // The source 展会 is a chip and the owner comes from a picker with its own confirmation. The tap
  // on 与我相关 after the cancel causes a new request, which reveals what survived: the owner did, the
  // source did not.
  await tap(page, '展会', '跟进负责人', '周敏', '确认提交', '取消', '与我相关')
  const { id } = await sandbox.row('people', { login: 'clerk' })
  expect(await lastSent('getLeadPage')).toMatchObject({ ownerId: id })
  expect(await lastSent('getLeadPage')).not.toHaveProperty('sourceIds')

  await openPanel(page, 'more')
  await tap(page, '清除已有筛选条件')
  // The last request is still the old one, so clearing alone changes nothing until it is
  // confirmed.
  expect(await lastSent('getLeadPage')).toMatchObject({ ownerId: id })
  await tap(page, '确定')
  expect(await lastSent('getLeadPage')).toMatchObject({ ownerId: '' })
})

test('A hidden tag of the opportunities keeps its mark and is not sent', async () => {
  const page = await start('opportunities/opportunitie-list')
  expect(await row(page, '变频空压机').innerText()).toContain('29%')
  await tap(page, '已被选定', '与我相关')
  expect(await lastSent('getOpportunityPage')).toMatchObject({ tag: 'RELATE,PICK' })
  await openPanel(page, 'status')
  await tap(page, '暂停')
  // PICK is missing from the request while the status is 暂停, although nobody has untapped 已被选定.
  expect(await lastSent('getOpportunityPage')).toMatchObject({ stageCode: 'HOLD', tag: 'RELATE' })
  await openPanel(page, 'status')
  await tap(page, '跟进中')
  // The mark was not tapped again, so the single row left shows that it came back into force with
  // the status.
  expect(await names(page)).toEqual(['远岭物流三年维保合同'])
})

test('Of words typed fast only the last one has its rows shown', async () => {
  const page = await start('leads/lead-list')
  await press(page, 'search')
  await text(page, '搜索线索').waitFor()
  // Holds back the answer for the first word. Waiting for asked makes sure that its request has
  // left before the second word is typed; releasing it last lets the old rows arrive late, when
  // they must be ignored.
  const slow = await holdBack(page, /getLeadPage/)
  const box = front(page).locator('input')
  await box.fill('晨湖')
  await slow.asked
  await box.fill('堆垛机')
  await row(page, pumpLead).waitFor()
  slow.release()
  expect(await names(page)).toEqual([pumpLead])
  await row(page, pumpLead).tap()
  await onPage(page, 'lead-detail')
})

test('In English a line shows the code of its status; the magnifier acts over an open panel', async () => {
  const page = await start('leads/lead-list', {}, { locale: 'en-US' })
  expect(await row(page, 'Yuanling Logistics').first().innerText()).toContain('FOLLOWING')
  await tap(page, 'Filter')
  // The filter panel is still open at this point, and the tap must reach the title bar all the
  // same.
  await press(page, 'search')
  await onPage(page, 'crm-search')
})
