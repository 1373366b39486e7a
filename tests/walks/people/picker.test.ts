/*
 * Walks through the picker of centres and people, mostly on the trial page, where openPicker sets
 * the options and the JSON that the page prints is the picker's answer. Rules and rows of the
 * sandbox are changed before the app opens, so that the picker loads with them. Besides the
 * answer, the tests check which requests went out, since some settings must keep the picker from
 * asking at all.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { CenterPeopleSelection } from '../../../src/domain/people/centres'
import { row } from '../objects/trial'
import { openTask, pump } from '../on-site/on-site'
import { button, press, sheet } from '../steps'
import { openApp, sandbox } from '../support'

/** Opens the picker of the trial page, with these switches turned over and these codes chosen. */
const openPicker = async (flags: string[] = [], codes: Record<string, string> = {}) => {
  const { page } = await openApp({ path: '/?trial=People' })
  for (const name of flags) await page.getByRole('checkbox', { name }).tap()
  // The select is found by the title around it, and the option by its visible text, not by its
  // value.
  for (const [name, label] of Object.entries(codes))
    await page.getByTitle(name).locator('select').selectOption({ label })
  await page.getByText('centerPeoplePicker').tap()
  return page
}

/**
 * Holds the picker's answer only after a confirming tap has handed the choice over, so read it
 * last.
 */
const answered = async (page: Page) =>
  JSON.parse(await page.locator('#People output').innerText()) as CenterPeopleSelection[]
const titles = (page: Page) => sheet(page).locator('.drill-row .title').allInnerTexts()

test('Who is chosen stays so in list, tree and search; Back goes up before it closes', async () => {
  const page = await openPicker()
  await row(page, '设备维修部').tap()
  await row(page, '机械维修班').tap()
  // The trade filter leaves one person. It has to be lifted again, because the person tapped next
  // is not among those it shows.
  await button(page, '焊工').tap()
  await expect.poll(() => titles(page)).toEqual(['马骏'])
  await button(page, '全部工种').tap()
  await row(page, '王芳').tap()
  // Inside a centre, Back only climbs one level: the sheet must still be there for the tab tapped
  // next.
  await page.goBack()

  await sheet(page).getByRole('tab', { name: '层次树' }).tap()
  await row(page, '电气维修班').tap()
  await row(page, '黄涛').tap()
  await sheet(page).getByRole('textbox').fill('电工')
  await sheet(page).getByText('在全局范围内搜索').tap()
  await expect.poll(() => titles(page)).toEqual(['黄涛', '郑凯'])
  // This person was ticked in the tree. Seeing the tick in the search results proves that the
  // views share one choice.
  expect(await row(page, '黄涛').getAttribute('aria-checked')).toBe('true')
  await row(page, '郑凯').tap()

  await button(page, '已选').tap()
  // Three people are chosen by now, one each from list, tree and search. nth counts from zero, so
  // this removes the one from the tree and the confirm button goes down to 2.
  await sheet(page).getByRole('button', { name: '移除' }).nth(1).tap()
  await button(page, '确定(2)').tap()
  expect(await answered(page)).toMatchObject([
    { workCenterPeopleName: '王芳', selected: true, endTime: '' },
    { workCenterPeopleName: '郑凯', userPicture: '郑凯' },
  ])
})

test('The map gathers centres that stand close, and a pin lists its people', async () => {
  const page = await openPicker([], { workCenterByGis: 'GIS_Hierarchy' })
  await sheet(page).locator('select').selectOption({ label: '地图' })
  // The cluster that shows 3 has to come apart at a tap, or the pin sought next would not be
  // there.
  await page.locator('.map-cluster', { hasText: '3' }).tap()
  await page.locator('.map-pin', { hasText: '电气维修班' }).tap()
  await page.locator('.map-box').getByText('湖南省长沙市岳麓区泵站路5号').waitFor()
  await row(page, '黄涛').tap()
  await button(page, '确定(1)').tap()
  expect(await answered(page)).toMatchObject([{ workCenterPeopleName: '黄涛', workCenterName: '电气维修班' }])
})

test.each([
  ['a list', (siteId: string) => ['9', siteId]],
  ['one text', (siteId: string) => `9,${siteId}`],
])(
  'A leader who reassigns is offered the planners of his site alone; its centres name sites in %s',
  async (_, named) => {
    const tech = await sandbox.row('people', { login: 'tech' })
    const crew = await sandbox.row('workCentres', { number: 'WC-P2' })
    // The user must lead the crew before the picker opens, as this range is what makes him a
    // leader.
    await sandbox.change('members', { personId: tech.id, workCentreId: crew.id }, { range: 'LEADER' })
    // Site 9 stands beside the crew's own site, once as a list and once as text with a comma. Both
    // forms must lead to the same two centres.
    await sandbox.rules({ path: 'getWorkCenterListByDispatchRange', merge: { siteIds: named(crew.siteId) } })
    const page = await openPicker(['reassignModal'])
    await expect.poll(() => titles(page)).toEqual(['机械维修班', '二厂维修班'])
    await row(page, '二厂维修班').tap()
    await expect.poll(() => titles(page)).toEqual(['何平'])
  },
)

test('Who is at his limit of running tasks blocks the choice until he has an end time', async () => {
  // With a limit of 1, whoever already has a running task would go over it with one more.
  await sandbox.rules({ path: 'getUserInfo', merge: { limit_inprg_woop: 1 } })
  const page = await openPicker(['needCheckInprgStatus', 'timeEdit'])
  for (const name of ['设备维修部', '机械维修班', '刘洋', '马骏']) await row(page, name).tap()
  await button(page, '确定(2)').tap()
  const warning = page.getByText('将超出可同时执行任务数！')
  await sheet(page).locator('li', { hasText: '刘洋' }).locator(warning).waitFor()
  // Two people are chosen but only one is warned about, so the limit is counted for each person by
  // himself.
  expect(await warning.count()).toBe(1)
  const start = await sheet(page).locator('.times button').first().innerText()
  // The start is shown without a zone and is read here as UTC+8. It may differ from now by up to
  // ten minutes.
  expect(Math.abs(Date.parse(`${start} +0800`) - Date.now())).toBeLessThan(600_000)

  await sheet(page).getByRole('button', { name: '请选择' }).first().tap()
  await button(page, '确定').tap()
  await warning.waitFor({ state: 'detached' })
  await button(page, '确定(2)').tap()
  // The end time was set for the first person alone. The second goes out with an empty one, which
  // is allowed as long as the limit does not concern him.
  expect((await answered(page)).map(({ endTime }) => endTime)).toEqual([
    expect.stringMatching(/^\d{4}-.* \d\d:\d\d$/),
    '',
  ])
})

test('With a required end time nobody is handed over without one, and no limit is checked', async () => {
  const page = await openPicker(['needCheckInprgStatus', 'timeEdit', 'leaveTimeRequired'])
  for (const name of ['设备维修部', '机械维修班', '刘洋']) await row(page, name).tap()
  // The second tap finds the button still there, so the first has not closed the picker.
  await press(page, '确定(1)', '确定(1)')
  await page.getByText('请选择工作时间!').waitFor()
  await press(page, '请选择', '确定', '确定(1)')
  expect(await answered(page)).toMatchObject([{ workCenterPeopleName: '刘洋', endTime: expect.stringMatching(/\d/) }])
  // The check of running tasks is switched on too, yet a required end time makes its request
  // needless.
  expect(await sandbox.sent('getWorkCenterPeopleWoopNum')).toEqual([])
})

test("A company that assigns by rule offers the rule's centres; who is on the task can't be chosen", async () => {
  await sandbox.rules({ path: 'getUserInfo', merge: { woSelectWc: 'RULE' } })
  const { page } = await openTask(pump)
  await press(page, /记录人员入场/)
  await row(page, '李伟').getByText('已工作').tap()
  await row(page, '赵强').tap()
  // Two rows were tapped but the button counts 1: the person already at work was not taken.
  await button(page, '确定(1)').waitFor()

  await sheet(page).getByRole('textbox').fill('电工')
  await sheet(page).getByText('在全局范围内搜索').tap()
  await sheet(page).getByText('未查询到相关数据').waitFor()
  const { id: workCenters } = await sandbox.row('workCentres', { number: 'WC-ME' })
  // Both requests for centres carry the id of the rule's centre, so the wider search stays within
  // the rule as well.
  expect(await sandbox.sent('getWorkCenterListByDispatchRange')).toMatchObject([{ workCenters }, { workCenters }])
})

test('Where centres alone are chosen, no people are asked for and the choice follows the way up', async () => {
  const page = await openPicker(['multiFlag', 'centerEnable'], { workCenterControl: 'ORG_REQUIRED' })
  for (const name of ['设备维修部', '电气维修班', '仪控组']) await row(page, name).tap()
  await sheet(page).locator('.choice-footer', { hasText: '仪控组' }).getByText('具体人员待定').waitFor()
  await sheet(page).getByText('返回上级').tap()
  await button(page, '确定').tap()
  // The group was tapped last, but after one step up the answer is the department. The id of the
  // person is null because nobody was picked.
  expect(await answered(page)).toMatchObject([{ workCenterName: '设备维修部', workCenterPeopleId: null }])
  expect(await sandbox.sent('getWorkCenterPeopleList')).toEqual([])
})
