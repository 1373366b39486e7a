/*
 * Plans an order in a fixed time slot and follows what start and duration bring about: a computed
 * finish, a refusal of overlong durations, and a report when the finish comes too late. Both walks
 * begin with ownRepair, so nothing but the plan can hold up the order.
 */
import { expect, test } from 'vitest'
import { clock, daysFrom } from '../../../sandbox/data/values'
import { press } from '../steps'
import { atRest, sandbox } from '../support'
import { field, front, openForm, ownRepair, saves, textOf, turnTo } from './form'

test('A start and a duration give the finish, and a hundred years are the most', async () => {
  const tomorrow = clock(daysFrom(new Date(), 1)).slice(0, 10)
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '安排在计划时段')
  await field(page, 'schedualedStart').tap()
  // The date splits into year, month and day, which with hour and minute makes five wheels. 09:00
  // and two hours must then give 11:00 on the same day.
  await turnTo(page, [...tomorrow.split('-'), '09', '00'])
  await press(page, '2 小时')
  expect(await textOf(field(page, 'schedualedFinish'))).toContain(`${tomorrow} 11:00`)

  await press(page, '小时')
  await page.getByRole('menuitem', { name: '天' }).tap()
  // A hundred years of 365 days are 36500 days, so 36501 is the first number beyond the limit.
  await page.getByLabel('计划工期').fill('36501')
  await page.keyboard.press('Enter')
  await page.getByText('计划工期太长了').waitFor()
  expect(await textOf(field(page, 'schedualedStart'))).toContain('请选择')
})

test('A finish beyond the service time asks for a report, which goes with the order', async () => {
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '安排在计划时段')
  await field(page, 'schedualedStart').tap()
  // The start proposed by the picker is taken as it is. Three hours from there need no report,
  // while five hours do.
  await press(page, '确定', '3 小时')
  expect(await field(page, 'overtimeReport').count()).toBe(0)

  await page.getByLabel('计划工期').tap()
  await press(page, '5 小时', '确认提交')
  expect(await textOf(page.getByRole('alertdialog'))).toBe('请选择 故障报备 确定')
  await press(page, '确定', '故障报备', '等待备件')
  const sheet = page.getByRole('dialog')
  for (const name of ['reasons', 'predictEffect'])
    await sheet.locator(`[data-field=${name}] :is(textarea, input)`).fill('缺件')
  await sheet.getByRole('button', { name: '确认提交' }).tap()
  await atRest(page)

  // Leaving the fixed slot and coming back must not lose the report already written.
  await press(page, '尽快执行', '安排在计划时段')
  await field(page, 'overtimeReport').getByText('缺件').tap()
  expect(await sheet.locator('[data-field=predictEffect] :is(textarea, input)').inputValue()).toBe('缺件')
  await press(page, '确认提交')
  await front(page).getByRole('switch').tap()
  await press(page, '确认提交')
  await page.getByText('创建成功').waitFor()
  expect(await saves()).toMatchObject([
    { skdStatus: 'FIXED', durationSchedualed: 5, abnormalRptDTO: { reasons: '缺件' } },
  ])
  expect(await sandbox.rows('reports', { reasons: '缺件' })).toHaveLength(1)
})
